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
#include "net/session/Reports.h"
#include "shell/StateMachine.h"
#include "text/VUI_Localization.h"

namespace {

bool AreAllCardsThere(const JSONObject& answer) {
  int count = answer.GetInt("cardsSize");
  return CardDataCollection::IsLoaded() && count != 0 && count == CardDataCollection::CardList->Count();
}

/// Takes the cards over and looks whether all are there. The list may stem from an older answer in the same language:
/// before it is given up, this answer has its own try.
bool TakeCards(const JSONObject& answer, int langCode) {
  CardDataCollection::Init(answer, langCode);
  if (AreAllCardsThere(answer)) return true;
  CardDataCollection::CardList.reset();
  CardDataCollection::Init(answer, langCode);
  if (AreAllCardsThere(answer)) return true;
  CardDataCollection::CardList.reset();
  return false;
}

/// Loads something of the player's, again while the line is broken: without cards and map the game would take anybody
/// for a beginner.
Task<> LoadOwn(const Hook<void()>& load, const Hook<bool()>& isLoading) {
  do {
    load();
    do co_await NextFrame();
    while (isLoading());
  } while (ActionManager::is_request_failed);
}

}  // namespace

void CardDataRequest::SendForce() {
  int code = VUI_Localization::currentLangCode();
  if (code < 0) Load({}, 0);
  else Load({{"language", VUI_Localization::currentLangServName()}}, code);
}

Routine CardDataRequest::Load(HttpForm query, int langCode) {
  Raised loading{is_loading};
  Answer answer = co_await Exchange(Get("/api/main/cards", query), kRead,
                                    {.beside = true,
                                     .answered = Frees::Nothing,
                                     .unanswered = Frees::Nothing,
                                     .late = ExchangeOptions::Late::Welcome});
  if (!answer) co_return;

  bool isWhole = TakeCards(answer, langCode);
  ItemData::SetList(answer.GetArray("items"));
  Gems::SetGemStages(answer.GetArray("gemsInfo"));
  CardParticleData::SetPrices(answer.GetArray("evolutionsStages"));
  Crit::SetCritInfo(answer.GetObject("criticalValues"));
  GameValues::Set(answer.GetObject("prices"));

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
  while (!CardDataCollection::IsLoaded()) {
    RequestOf<CardDataRequest>()->Send();
    while (CardDataRequest::is_loading) co_await NextFrame();
    if (!CardDataCollection::IsLoaded()) co_await RealSeconds{1};
  }

  DataPool::MyCards.cards.clear();
  co_await LoadOwn(hooks.loadCollection, hooks.isCollectionLoading);
  co_await LoadOwn(hooks.loadExploration, hooks.isExplorationLoading);

  ActionManager::is_request_wait = false;
  dataLoaded = true;
  while (hooks.isDeveloperPanelShown()) co_await NextFrame();
  hooks.updateHeader();

  if (Bosses::areKnown && Bosses::beaten == 0) {
    Queue(RequestTypes::FightWaitBotJoin, 3);
  } else if (Player::inFight) {
    NetHooks::answers.returnToFight();
  } else if (!Lessons::IsComplete(Lesson::MainMenu)) {
    Queue("exploration", [] { NetHooks::start.openExploration(); });
  } else if (!hooks.offerStarterPack()) {
    StateMachine::SetState(GameState::MainMenu);
  }
}
