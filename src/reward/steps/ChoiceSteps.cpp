/*
 * Runs the steps of the reward queue in which the player picks a card, shards, a gem or a free
 * upgrade. A panel of the screen offers the choice, and a pick goes out through ChoiceStep::Send,
 * which takes no other until the server answers. An accepted pick moves the state to WaitReward
 * and runs the step's show callback; from then on Skip hands taps to GoOn, which ends the step or
 * leads it further. RA_CardFreeUp sends its own request instead, and RA_Replacements has no such
 * states: it sends the cards that show when it is skipped.
 */
#include "reward/steps/ChoiceSteps.h"

#include <algorithm>

#include "app/hud/CommonPanelHeader.h"
#include "cards/collection/CollectionRequest.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/upgrades/CardUpRequest.h"
#include "engine/scene/Clock.h"
#include "net/Queue.h"
#include "reward/prepare/PreparatorTool.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/steps/StageWidgets.h"
#include "reward/steps/Steps.h"
#include "shell/AudioManager.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "text/Loc.h"

namespace {

void MakeRoomForChoice(RewardStage& stage) {
  CommonPanelHeader::SlideAway(stage);
  stage.card_floating->StartState();
  // It would ask for a tap, which does nothing now.
  if (stage.footer_controller->CurrentType() == RewardFooterController::Normal) stage.footer_controller->Hide();
}

// Callers must sort out an empty set first: all_of is true for one, so it would be announced as
// new cards. A single card that isn't new leaves the title blank.
void OfferCards(RewardStage& stage, const RewardCards& cards, const OnCardPicked& onPick) {
  stage.choose_card_controller->Set(cards, onPick);
  bool areNew = std::ranges::all_of(cards, [](const CardPtr& card) { return card->is_new; });
  stage.choose_card_controller->Show(areNew ? Loc::Get("Новая карта!") : "");
}

// Hides all three panels, so a step needn't tell which of them it had opened.
void CloseChoice(RewardStage& stage) {
  stage.choose_card_controller->Hide();
  stage.choose_gem_controller->Hide();
  stage.particle_selector->Hide();
  stage.top_tape->Reset();
}

// The card starts at 0.6 of its size, 166 above the middle of its cell, or at {0, 166} when the
// panel has no cell for it. Callers run this before CloseChoice, while the panel still shows.
void FlyFromItsCell(RewardStage& stage, const CardPtr& card) {
  Ref<Object> cell = stage.choose_card_controller->GetCardObject(card);
  stage.card_floating->pos1 = (cell ? cell->position : Vec2()) + Vec2{0, 166};
  stage.card_floating->scale1 = {0.6f, 0.6f};
  stage.card_floating->ShowNext(card);
  if (card->is_new) stage.card_floating->ExpAnimation(0);  // it was picked by its face
}

void ShowPickedCard(RewardStage& stage, const CardPtr& card) {
  // Only a known card that really rises gets the level-up show: level 3 with newLevel 4 does,
  // while newLevel 0 or 3 just flies out.
  if (card->is_new || card->level >= card->newLevel) FlyFromItsCell(stage, card);
  else stage.levelup_helper->LevelUp(card);
  CloseChoice(stage);
}

}  // namespace

// Before a reward shows, a tap counts only when ten seconds have passed since askedAt. Asked at
// 100, a tap at 109 does nothing and one at 110 closes the choice. With askedAt unset nothing is
// awaited, so the player can't dismiss an open choice by accident.
void ChoiceStep::Skip() {
  constexpr double kLongest = 10;
  if (state == State::WaitReward) return GoOn();
  if (!askedAt || Clock::Real() - *askedAt < kLongest) return;
  CloseChoice(screen);
  // Leaving WaitForChoose makes Send's callback drop an answer that comes after this.
  state = State::None;
  is_complete = true;
}

template <class Panel, class Pick>
void ChoiceStep::Send(Ref<Panel> panel, Pick pick, const std::function<void(OnAnswer)>& send,
                      std::function<void()> show) {
  // While the request queue still holds the last pick, it drops the next.
  if (state != State::WaitForChoose || isAsking || ActionManager::Holds(answeredIn)) return;
  // Restarts the ten seconds of Skip with each pick that goes out. A refusal doesn't clear it, so
  // the way out stays open after one.
  askedAt = Clock::Real();
  isAsking = true;
  panel->WaitFor(pick);
  send(Kept([=, this](bool isTaken) {
    // The answer may come after Skip has given up or the queue has moved on; showing it then would
    // draw over another step.
    if (state != State::WaitForChoose || screen.animationQueue->Current() != this) return;
    isAsking = false;
    // Remembered for the check at the top: a quick second pick has to wait until this sending is
    // over.
    answeredIn = ActionManager::Sending();
    panel->WaitFor({});
    // The state is still WaitForChoose here, so the player can pick again.
    if (!isTaken) return;
    // Must come before show(), which may call Skip at once, as RA_ChooseGem::Show does; in any
    // other state that tap would not reach GoOn.
    state = State::WaitReward;
    show();
  }));
}

// Binds the card to the sender, which leaves the one-argument call that Send expects.
void ChoiceStep::SendCard(const CardPtr& card, const CardPick& send, std::function<void()> show) {
  Send(screen.choose_card_controller, card, std::bind_front(send, card), std::move(show));
}

// One of a set --------------------------------------------------------------------------------------------------------

void RA_ChooseCard::Begin() {
  // An empty set ends the step before the chest is opened or the header moved.
  is_complete = cards_to_choose.empty();
  if (is_complete) return;
  MakeRoomForChoice(screen);
  OfferCards(screen, cards_to_choose, Kept([this](CardPtr card) { OnCardChoosen(card); }));
  screen.OpenChest();
}

void RA_ChooseCard::OnCardChoosen(CardPtr card) {
  Log::Write("OnCardChoosen");
  // Doesn't use SendCard, since the screen's own sender takes the card's id and not the card.
  Send(screen.choose_card_controller, card, std::bind_front(&UIReward_v03::OnCardClicked, &screen, card->id),
       [this, card] { Show(card); });
}

void RA_ChooseCard::Show(const CardPtr& card) {
  if (card->silver > 0) CommonPanelHeader::SlideInOver(screen);
  // Any newLevel but 0 counts as a rise here; ShowPickedCard compares it with the current level
  // instead.
  if (card->newLevel != 0) LevelUp(*card);
  else FlyFromItsCell(screen, card);
  CloseChoice(screen);
}

void RA_ChooseCard::LevelUp(RewardCard& data) {
  // Set beforehand so that the Skip at the end of the upgrade completes the step in GoOn, with no
  // experience animation after it.
  is_fast_exp = true;
  CardUpHelper::ShowUpgrade(CardsUpChoose::kLevel, data, Kept([this] { Skip(); }));
}

void RA_ChooseCard::GoOn() {
  if (!screen.card_floating->in_process || std::exchange(is_fast_exp, true)) {
    is_complete = true;
    return;
  }
  AudioManager::DumpOnlyEffects(0.3);
  screen.card_floating->ExpAnimation(0.1f);
  SkipAfter(0.2f);
}

// Sets that the server hands out --------------------------------------------------------------------------------------

void RA_ChooseCardsFromRequest::Begin() {
  MakeRoomForChoice(screen);
  // Sets are polled every frame, because one may arrive at any time. Finish must take this call
  // out again by its number.
  update = screen.executeUpdate->Set(Kept([this] { Update(); }));
  state = State::WaitNextSet;
  // No pick has been sent yet, but the wait for the first set is timed too, so a tap can end it
  // after ten seconds.
  askedAt = Clock::Real();
}

void RA_ChooseCardsFromRequest::Update() {
  // Also cleans up after Skip has given up: that completes the step without removing the call,
  // which goes here once the queue has moved on.
  if (screen.animationQueue->Current() != this) return Finish();
  if (state != State::WaitNextSet) return;
  // No value means the set isn't there yet and the next frame asks again; an empty set means there
  // are no more.
  if (std::optional<RewardCards> set = GetCardSet(currentIndex)) set->empty() ? Finish() : OnNewCardSet(*set);
}

void RA_ChooseCardsFromRequest::OnNewCardSet(const RewardCards& list) {
  OfferCards(screen, list, Kept([this](CardPtr card) { OnCardSelected(card); }));
  screen.OpenChest();
  state = State::WaitForChoose;
  // The wait is over. Until a pick is sent, taps beside the cards are ignored however long the
  // player thinks.
  askedAt.reset();
  ++currentIndex;
}

void RA_ChooseCardsFromRequest::OnCardSelected(CardPtr card) {
  Log::Write("RA_ChooseCardsFromRequest.OnCardSelected id = {0}", card->id);
  SendCard(card, OnChooseCard, [this, card] {
    Log::Write("ShowCardReward");
    ShowPickedCard(screen, card);
  });
}

void RA_ChooseCardsFromRequest::GoOn() {
  screen.card_floating->StartState();
  // The count is asked anew each time. With three sets, currentIndex is 1 after the first pick, so
  // set 1 is awaited; after the third it is 3 and the step finishes.
  if (currentIndex < GetRewardCount()) state = State::WaitNextSet;
  else Finish();
}

void RA_ChooseCardsFromRequest::Finish() {
  state = State::None;
  is_complete = true;
  screen.executeUpdate->Remove(update);
}

// Opens neither the chest nor room on the stage, unlike the other card choices here.
void RA_ChooseCardFromSelector::Begin() {
  is_complete = card_set.empty();
  if (!is_complete) OfferCards(screen, card_set, Kept([this](CardPtr card) { OnCard(card); }));
}

void RA_ChooseCardFromSelector::OnCard(CardPtr card) {
  SendCard(card, OnChooseCard, [this, card] { ShowPickedCard(screen, card); });
}

// A free upgrade ------------------------------------------------------------------------------------------------------

void RA_CardFreeUp::Begin() {
  MakeRoomForChoice(screen);
  screen.jackpot_splash->Hide();
  // MakeRoomForChoice hides just the Normal footer; here any other type has to go as well.
  screen.footer_controller->Hide();
  is_complete = !cardsUpChoose.HaveCards();
  if (is_complete) return;
  screen.choose_card_controller->Set(cardsUpChoose.cardsUp, Kept([this](CardPtr card) { OnSelectCard(card); }));
  screen.choose_card_controller->Show(cardsUpChoose.GetTitle(), Loc::Get("Выберите карту для улучшения"));
  screen.OpenChest();
}

// Sends nothing yet. The big card gets the three permissions copied onto its short data, and the
// upgrade chosen there comes back through freeUpgrade. The state stays WaitForChoose.
void RA_CardFreeUp::OnSelectCard(CardPtr card) {
  UIBigCardInfo::Settings settings;
  settings.data = card->GetCardDataShort();
  settings.data->canLevel = card->canLevel;
  settings.data->canQuality = card->canQuality;
  settings.data->canEvolution = card->canEvolution;
  settings.action = SmallCard::OnClickActions::null_action;
  settings.showedExp = true;
  settings.freeUpgrade = Kept([this](int cardId, int upgradeType) { OnSelectUpgrade(cardId, upgradeType); });
  PanelOf<UIBigCardInfo>()->Set(std::move(settings));
}

void RA_CardFreeUp::OnSelectUpgrade(int cardId, int upgradeType) {
  if (state == State::WaitReward) return;  // it has just been given
  askedAt = Clock::Real();
  auto show = Kept(
      [this](int type, CardPtr card, const std::optional<CardsUpChoose>& next) { ShowCardUpgrade(type, card, next); });
  Queue("SELECT_CARD_UP_FREE_UPGRADE", &CardUpRequest::Send, cardId, cardsUpChoose.upId, upgradeType, show);
}

void RA_CardFreeUp::ShowCardUpgrade(int upgradeType, CardPtr upgradedCard, const std::optional<CardsUpChoose>& next) {
  // Skip may have given up on the answer already.
  if (is_complete) return;
  // Set before the card is checked, so that even with a null card a tap goes to GoOn and the queue
  // isn't stuck.
  state = State::WaitReward;
  CloseChoice(screen);
  if (!upgradedCard) return Log::WriteError("RewardCard is null");
  switch (upgradeType) {
    case CardsUpChoose::kLevel: screen.levelup_helper->LevelUp(upgradedCard); break;
    case CardsUpChoose::kEvolution: screen.evolutionup_helper->EvolutionUp(upgradedCard); break;
    case CardsUpChoose::kQuality: screen.qualityup_helper->QualityUp(upgradedCard); break;
    default: Log::WriteError("неизвестный тип улучшения");
  }
  // The answer may carry a further choice, which is queued as a step of its own; for a gacha, the
  // sound and the splash go in ahead of it.
  if (!next || !next->HaveCards()) return;
  if (screen.initiator_type == RewardSource::Gacha) {
    screen.Add<RA_SetAudioClip>(AudioList::RewardTrophy);
    screen.Add<RA_JackpotSplash>(true);
  }
  PreparatorTool::AddChooseCardChooseUpgrade(screen, *next);
}

// Cards to swap -------------------------------------------------------------------------------------------------------

RA_Replacements::RA_Replacements(UIReward_v03& screen, std::vector<RewardChoose> sets)
    : StageStep(screen), cards(std::move(sets)) {
  // Sets without cards are dropped before the panel gets the list, so index i means the same set
  // in Skip as on the panel.
  std::erase_if(cards, [](const RewardChoose& set) { return set.cards.empty(); });
}

void RA_Replacements::Begin() {
  is_complete = cards.empty();
  screen.replacement_card_controller->Set(cards, nullptr);
  screen.replacement_card_controller->Show();
  screen.card_floating->StartState();
}

void RA_Replacements::Skip() {
  // The exchange lets the picks go out just once, however often the player taps; a step that began
  // without sets sends nothing.
  if (std::exchange(is_complete, true)) return;
  screen.replacement_card_controller->Hide();
  std::vector<int> ids;
  // Takes the card each set shows at this moment, in the order of the sets.
  for (int i = 0; i < std::ssize(cards); ++i) ids.push_back(screen.replacement_card_controller->GetCardData(i)->id);
  Queue("", [ids] { RequestOf<ShopMainRequest>()->SendGetSpecialSaleReward_ChooseCard(ids); });
  // Queued behind the pick, as the collection is wanted as it stands after it.
  Queue("COLLECTION_AFTER_CHOOSE_CARD", [] { RequestOf<CollectionRequest>()->Send(); });
}

// Shards and gems -----------------------------------------------------------------------------------------------------

void RA_ChooseParticle::Begin() {
  is_complete = list.empty();
  if (is_complete) return;
  MakeRoomForChoice(screen);
  screen.particle_selector->Set(list, Kept([this](const CardParticleData& data) { OnParticleChoose(data); }));
  screen.particle_selector->Show();
}

void RA_ChooseParticle::OnParticleChoose(const CardParticleData& data) {
  Log::Write("OnParticleChoose");
  // Wrapped in an optional so that an empty value can release the panel when the answer comes. No
  // tap is awaited afterwards: the shards and a wait of up to three seconds are queued, and the
  // step is complete.
  Send(screen.particle_selector, std::optional(data.cardId),
       std::bind_front(&UIReward_v03::OnCardClicked, &screen, data.cardId), [this, data] {
         CloseChoice(screen);
         screen.Add<RA_ResourceFromChest>(RewardResources{.particles = {data}});
         screen.Add<RA_Wait>(3.f, true);
         is_complete = true;
       });
}

void RA_ChooseGem::Begin() {
  is_complete = list.empty();
  if (is_complete) return;
  MakeRoomForChoice(screen);
  screen.choose_gem_controller->Set(list, Kept([this](int slotId) { OnChooseGem(slotId); }));
  screen.choose_gem_controller->Show();
  screen.OpenChest();
  screen.radiance_big_pos->PlayForward();
  screen.top_tape->Show_ChooseGem();
}

void RA_ChooseGem::OnChooseGem(int slotId) {
  Log::Write("OnChooseGem slot = {0}", slotId);
  // The panel counts slots from 0 and the sender from 1, so the first gem goes out as 1.
  Send(screen.choose_gem_controller, std::optional(slotId), std::bind_front(OnChooseAction, slotId + 1),
       [this, slotId] { Show(slotId); });
}

void RA_ChooseGem::Show(int slotId) {
  UIChooseGem& panel = *screen.choose_gem_controller;
  screen.top_tape->HideAlpha();
  const GemData& gem = list[slotId];
  // A whole gem is just marked as chosen, and a second later GoOn closes the panel.
  if (gem.stock <= 0) {
    panel.Choose(slotId);
    return SkipAfter(1);
  }
  assembly = std::make_shared<RA_GemFromShards>(screen, gem);
  // The shards appear exactly where the picked gem stood, so the change from panel to assembly
  // doesn't jump.
  screen.assemble_gem_particle->ShowInstant(GemData(gem.type, 0, gem.count, false),
                                            panel.GetGemForChoose(slotId)->object().position + panel.object().position,
                                            {1, 1});
  panel.Hide();
  // Stands in for the tap that starts the assembly; the state is WaitReward by now, so it arrives
  // there through GoOn.
  Skip();
}

void RA_ChooseGem::GoOn() {
  // Once there is an assembly it takes every tap, and IsComplete asks it instead of is_complete.
  if (assembly) return assembly->Skip();
  CloseChoice(screen);
  is_complete = true;
}
