#include "net/session/StartUp.h"

#include "data/Bosses.h"
#include "data/CardDataCollection.h"
#include "data/CardParticleData.h"
#include "data/DataPool.h"
#include "data/GameValues.h"
#include "data/Gems.h"
#include "data/ItemData.h"
#include "data/Lessons.h"
#include "data/Player.h"
#include "fight/engine/Crit.h"
#include "net/ActionManager.h"
#include "net/Hooks.h"
#include "net/Queue.h"
#include "net/Raised.h"
#include "net/Retry.h"
#include "net/session/Reports.h"
#include "shell/StateMachine.h"
#include "text/VUI_Localization.h"

namespace {

constexpr double kAskAgain = 1, kEnterAgain = 3;  // seconds

bool AreAllCardsThere(int count) {
  return CardDataCollection::IsLoaded() && count != 0 && count == CardDataCollection::CardList->Count();
}

/// Takes the cards over and looks whether all are there. The list may stem from an older answer in the same language:
/// before it is given up, this answer has its own try.
bool TakeCards(const JSONObject& answer, int langCode) {
  int count = answer.GetInt("cardsSize");
  CardDataCollection::Init(answer, langCode);
  if (AreAllCardsThere(count)) return true;
  CardDataCollection::CardList.reset();
  CardDataCollection::Init(answer, langCode);
  if (AreAllCardsThere(count)) return true;
  CardDataCollection::CardList.reset();
  return false;
}

/// Loads something until it is there: without cards and map the game would take anybody for a beginner.
Task<> LoadUntil(std::function<void()> load, std::function<bool()> isLoading, bool (*isThere)()) {
  for (Retry retry(kAskAgain); !isThere();) {
    load();
    do co_await NextFrame();
    while (isLoading());
    co_await retry.Pause(isThere);
  }
}

bool HasLeftLogin() { return StateMachine::State() != GameState::Login; }

/// False when the server has yet to answer for it.
bool OpenFirstScreen() {
  if (Bosses::areKnown && Bosses::beaten == 0) {
    Queue(RequestTypes::FightWaitBotJoin, 3);
  } else if (Player::inFight) {
    NetHooks::answers.returnToFight();
  } else if (!Lessons::IsComplete(Lesson::MainMenu)) {
    Queue("exploration", [] { NetHooks::start.openExploration(); });
  } else {
    if (!NetHooks::start.offerStarterPack()) StateMachine::SetState(GameState::MainMenu);
    return true;
  }
  return false;
}

}  // namespace

void CardDataRequest::SendForce() {
  int code = VUI_Localization::currentLangCode();
  if (code < 0) Load({}, 0);
  else Load({{"language", VUI_Localization::currentLangServName()}}, code);
}

Routine CardDataRequest::FollowLanguage() {
  co_await LoadUntil([this] { SendForce(); }, [] { return is_loading; },
                     [] { return CardDataCollection::currentLang == VUI_Localization::currentLangCode(); });
}

Routine CardDataRequest::Load(HttpForm query, int langCode) {
  Raised loading{is_loading};
  Answer answer = co_await Exchange(Get("/api/main/cards", query), kRead,
                                    {.beside = true,
                                     .answered = Frees::Nothing,
                                     .unanswered = Frees::Nothing,
                                     .late = ExchangeOptions::Late::Welcome});
  if (!answer.Succeeded()) co_return;  // a refusal holds no tables: the present ones stay

  // The cards come last: once they are there the definitions count as loaded, so no table may fail after them.
  ItemData::SetList(answer.GetArray("items"));
  Gems::SetGemStages(answer.GetArray("gemsInfo"));
  CardParticleData::SetPrices(answer.GetArray("evolutionsStages"));
  Crit::SetCritInfo(answer.GetObject("criticalValues"));
  GameValues::Set(answer.GetObject("prices"));
  bool isWhole = TakeCards(answer, langCode);

  static bool wasReported = false;
  if (isWhole || wasReported) co_return;
  wasReported = true;
  ExceptionManager::SendExeptionRequest("CardDataRequest_IntegrityFail", answer.ToString());
}

void BaseDataRequest::Send() {
  StopRoutines();  // a start that is still under way begins anew
  Load();
}

Routine BaseDataRequest::Load() {
  const NetHooks::Start& hooks = NetHooks::start;
  Raised running{isRunning};
  co_await LoadUntil([] { RequestOf<CardDataRequest>()->Send(); }, [] { return CardDataRequest::is_loading; },
                     CardDataCollection::IsLoaded);
  DataPool::MyCards.cards.clear();
  if (hooks.loadCollection)
    co_await LoadUntil([&] { hooks.loadCollection(); }, [&] { return hooks.isCollectionLoading(); },
                       [] { return !DataPool::MyCards.cards.empty(); });
  if (hooks.loadExploration) {
    Bosses::areKnown = false;
    co_await LoadUntil([&] { hooks.loadExploration(); }, [&] { return hooks.isExplorationLoading(); },
                       [] { return Bosses::areKnown; });
  }

  ActionManager::Free(Frees::Wait);
  dataLoaded = true;
  while (hooks.isDeveloperPanelShown()) co_await NextFrame();
  hooks.updateHeader();

  for (Retry retry(kEnterAgain); !OpenFirstScreen();) {
    co_await retry.Pause(HasLeftLogin);
    while (ActionManager::RequestsInList() > 0 && !HasLeftLogin()) co_await NextFrame();
    if (HasLeftLogin()) break;
  }
}
