/*
 * Runs the lobby between fights, where the player completes a deck card by card and waits for an
 * opponent. `Set` fills the views from an answer, and the status decides which of them are
 * visible. A pick flies to its slot at once while its request is under way; an answer that arrives
 * during the flight is stored and shown after the landing. `OnFrame` keeps asking for the state
 * while the player waits, and `Set` starts the way to the fight as soon as it is ready.
 */
#include "competitions/championship/UIFightChampionship.h"

#include "cards/collection/views/SmallCard.h"
#include "competitions/championship/ChampionshipRequest.h"
#include "engine/layout/Layout.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "net/Queue.h"
#include "reward/widgets/UICardBase.h"
#include "shell/AudioManager.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/effects/MaterialsCollection.h"

namespace {

// Both names are used to queue a request and to ask whether it is still pending, so the two uses
// must match.
constexpr const char *kPick = "championship_choose_card", *kGoToFight = "try_find_pvp";
constexpr double kLongestWayToFight = 5;  // then the line has broken, and the lobby asks again
constexpr Vec2 kOfferScale{0.66f, 0.66f};

// The card starts inactive; whoever uses it has to show it.
UICardBase& MakeOffer(Object& parent) {
  auto& card = parent.AddInactiveChild("card").Add<UICardBase>();
  card.object().scale = kOfferScale;
  return card;
}

}  // namespace

// The flight ---------------------------------------------------------------------------------------------------------

void Championship_AnimSetCard::Play(UICardBase& card_from, SmallCard& card_to, std::function<void()> handler) {
  constexpr Vec2 kLandedScale{0.43f, 0.43f};
  // Made at the first flight and reused afterwards.
  if (!card) card = MakeOffer(object());
  OnComplete = std::move(handler);
  in_play = true;
  // The timer, both tweens and the title share one duration, so the handler runs as the card
  // lands.
  timer = title_block->duration = duration;

  Object& flying = card->object();
  flying.SetActive(true);
  card->Set(card_from.card_data_short);
  card->SetIsShowExpText(false);
  card_from.SetActive(false);
  // The cards sit inside anchors, so the flight goes from one parent's position to the other's.
  flying.position = card_from.object().Parent()->position;
  flying.scale = card_from.object().scale;
  TweenPosition::Begin(flying, duration, card_to.object().Parent()->position);
  TweenScale::Begin(flying, duration, kLandedScale);
  title_block->Restart();
}

void Championship_AnimSetCard::OnFrame() {
  if (!in_play || timer > 0) return;
  // Cleared before the handler runs, because the handler may be `Set`, which would otherwise put
  // itself off again. The handler is called through a copy, as `Hide` empties `OnComplete` while
  // it is running.
  in_play = false;
  if (auto handler = OnComplete) handler();
}

void Championship_AnimSetCard::Hide() {
  in_play = false;
  OnComplete = nullptr;
  if (card) card->SetActive(false);
  if (title_block) title_block->ToStart();
}

// The lobby ----------------------------------------------------------------------------------------------------------

UIFightChampionship::PanelData::PanelData(const JSONObject& champ)
    : ChampionshipProgress(champ),
      cards_to_choose(DataPool::ReadCards(champ.GetArray("chooseCards"))),
      cards_in_deck(DataPool::ReadCards(champ.GetArray("myCards"))),
      timeToChoose(static_cast<float>(champ.GetInt("timeToChoose"))),
      status(champ.GetInt("status")) {
  while (cards_in_deck.size() < kDeckSize) cards_in_deck.push_back(std::make_shared<DataPool::CardDataShort>());
}

std::string UIFightChampionship::GetRoundText() {
  Ref<UIFightChampionship> lobby = BuiltPanelOf<UIFightChampionship>();
  if (!lobby || !lobby->panel_data) return "";
  int round = lobby->panel_data->round();
  // The number is halved for `PartOfFinal`: 8 gives `PartOfFinal(4)`, while 4 and anything below 3
  // have words of their own.
  return round < 3 ? Loc::Get("ФИНАЛ") : round == 4 ? Loc::Get("ПОЛУФИНАЛ") : PartOfFinal(round / 2);
}

void UIFightChampionship::Set(PanelData data) {
  panel_data = std::move(data);
  // Showing the data now would hide the flying card halfway. The handler reads `panel_data` when
  // it runs, so the newest of several answers is shown.
  if (anim_setcard->in_play) return anim_setcard->SetOnComplete([this] { Set(*panel_data); });
  MakeViews();
  cardsLeftLabel->SetText(std::to_string(panel_data->cardsLeft));
  choose_card_object_root->SetActive(true);
  player_deck_object_root->SetActive(true);
  players_counter_label->SetText(panel_data->CountersText("b9c3ea", "7fd35a", "ff8a7a"));
  anim_setcard->Hide();

  int status = panel_data->status;
  // With a status outside this range the deck's views stay as they were.
  if (status >= PanelData::kDeck && status <= PanelData::kWaiting) ShowDeck();
  choose_card_object->SetActive(status == PanelData::kChoosing);
  if (status == PanelData::kChoosing) {
    choose_timer->OnTimeout = [this] { OnTimeout(); };
    choose_timer->delimeter = "\n";
    choose_timer->Set(panel_data->timeToChoose, !IsActive());
    SetCardsToChoose(NextEmptySlot(), IsActive());
  } else {
    for (const Ref<UICardBase>& offer : cards_to_choose) offer->SetActive(false);
  }
  wait_for_fight_object->SetActive(status == PanelData::kWaiting);
  round_label->SetText(GetRoundText());
  if (status != PanelData::kFightReady) return;
  // Holds back the polling in `OnFrame` while the fight is being fetched. If the lobby is still
  // there after five seconds, it asks for the state again.
  timer_request_fight = kLongestWayToFight;
  Queue(kGoToFight, &FightPvPRequest::SendPVP);
}

void UIFightChampionship::MakeViews() {
  constexpr Vec2 kDeckScale{0.74f, 0.74f};
  if (cards_list.empty()) return Log::Write("UIFightChampionship InitCardList error : cards_list is empty");
  // The views are built once; later answers only refill them.
  if (!cards_to_choose.empty()) return;
  for (const Ref<Object>& anchor : cards_list) {
    cards_to_choose.emplace_back(MakeOffer(*anchor));
    // The anchors are animated, not the cards, so the card's own scale stays untouched.
    anim_show3->tweens_alpha.push_back(anchor->Get<TweenAlpha>());
    anim_show3->tweens_scale.push_back(anchor->Get<TweenScale>());
  }
  for (const Ref<Object>& anchor : deck_list) {
    Object& slot = Layout::Make(*anchor, "UIFightChampionship", "slot");
    slots_in_deck.emplace_back(slot);
    slots_glow_in_deck.push_back(slot.Find("glow"));
    SmallCard& card = SmallCard::Make(*anchor);
    card.object().scale = kDeckScale;
    card.on_click = SmallCard::OnClickActions::null_action;
    card.SetActive(false);
    cards_in_deck.emplace_back(card);
  }
}

void UIFightChampionship::ShowDeck() {
  for (int i = 0; i < kDeckSize; ++i) {
    // The constructor of `PanelData` pads the deck with blank cards up to `kDeckSize`, so each
    // index exists. An id of 0 marks an empty slot.
    const DataPool::Card& card = panel_data->cards_in_deck[i];
    cards_in_deck[i]->SetActive(card->id != 0);
    if (card->id != 0) cards_in_deck[i]->Set(card, true);
    slots_in_deck[i]->SetActive(card->id == 0);
    // Marks where the next pick will land. A full deck gives `kDeckSize`, which no `i` reaches, so
    // nothing glows.
    slots_glow_in_deck[i]->SetActive(i == NextEmptySlot());
  }
}

void UIFightChampionship::SetCardsToChoose(int index, bool is_animated) {
  // The index only checks that a slot is still free; it doesn't affect which offers are shown.
  if (index < 0 || index >= std::ssize(cards_in_deck))
    return Log::WriteError("UIFightChampionship error: SetCardsToChoose with wrong index");
  const std::vector<DataPool::Card>& offers = panel_data->cards_to_choose;
  for (std::size_t i = 0; i < cards_to_choose.size(); ++i) {
    // There may be fewer offers than anchors; the cards left over are hidden, which also keeps
    // `OnChooseCard` from picking them.
    cards_to_choose[i]->SetActive(i < offers.size());
    if (i >= offers.size()) continue;
    cards_to_choose[i]->Set(*offers[i]);
    cards_list[i]->GetBelow<Button>()->choice = std::to_string(offers[i]->id);
    cards_to_choose[i]->SetIsShowExpText(false);
  }
  is_animated ? anim_show3->Play() : anim_show3->Skip();
}

void UIFightChampionship::SetCardInDeck(int index, DataPool::Card card) {
  if (index < 0 || index >= kDeckSize) return Log::WriteError("SetCardInDeck wrong index {0}", index);
  // Changes the local data ahead of the server's answer, so `NextEmptySlot` already points to the
  // following slot.
  panel_data->cards_in_deck[index] = std::move(card);
  ShowDeck();
}

int UIFightChampionship::NextEmptySlot() const {
  // Slots fill from the front: with ids 7, 9, 0 the result is 2. Without data it is 0.
  int slot = 0;
  while (panel_data && slot < kDeckSize && panel_data->cards_in_deck[slot]->id != 0) ++slot;
  return slot;
}

void UIFightChampionship::OnChooseCard(int index) {
  Log::Write("OnChooseCard index = {0}", index);
  // Ignores taps once the deck is ready, while an earlier pick is unfinished, and on hidden
  // offers, which may have no card in the data.
  if (IsReadyForFight() || IsPickOnItsWay() || !cards_to_choose.at(index)->IsActive()) return;
  PlayClick();
  int slot = NextEmptySlot();
  // Kept in the handler as well, since a new answer may replace the list before the card lands.
  DataPool::Card card = panel_data->cards_to_choose.at(index);
  anim_setcard->Play(*cards_to_choose[index], *cards_in_deck[slot], [this, slot, card] {
    SetCardInDeck(slot, card);
    anim_setcard->Hide();
  });
  Queue(kPick, &ChampionshipRequest::SendCardChoose, card->id);
}

// Both tests are needed: the answer may come before the card lands, or the card may land before
// the answer.
bool UIFightChampionship::IsPickOnItsWay() const { return anim_setcard->in_play || ActionManager::HasRequest(kPick); }

void UIFightChampionship::OnTimeout() { Queue("championship_main_timeout", &ChampionshipRequest::SendTimeout); }

void UIFightChampionship::OnCloseReward() { ChampionshipRequest::Open(); }

void UIFightChampionship::OnPause(bool paused) {
  // The championship has gone on during the pause, so the state is asked for afresh.
  if (!paused) ChampionshipRequest::Open();
}

void UIFightChampionship::OnFrame() {
  constexpr double kPollSeconds = 0.5;
  // The offers are grey while a pick is unfinished, and this same loop gives them their colour
  // back.
  for (const Ref<UICardBase>& offer : cards_to_choose)
    MaterialsCollection::SetGrayScale({offer->art, offer->form_card}, IsPickOnItsWay());
  // Polling covers the wait and also a fight that is ready, but not while the request for that
  // fight is pending.
  if (!panel_data || panel_data->status < PanelData::kWaiting || ActionManager::HasRequest(kGoToFight)) return;
  if (timer_request_fight.Every(kPollSeconds)) Queue("championship_wait_fight", &ChampionshipRequest::Send);
}
