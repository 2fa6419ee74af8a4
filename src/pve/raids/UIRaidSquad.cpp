/*
 * Shows the squad that will raid a boss and sends the raid request. Open stores the boss and
 * switches the state; enabling the panel runs Set, which redraws the slots, the buttons and the
 * multiplier. SetCards fills `squad` from the deck that the static squadNumber names, and both the
 * bonus texts and the request are built from that list, so after a change of squad SetCards has to
 * run before RunRaid. The multiplier lives in the panel and is sent with the longest raid alone.
 */
#include "pve/raids/UIRaidSquad.h"

#include <algorithm>

#include "base/SafeMath.h"
#include "cards/collection/CollectionRequest.h"
#include "cards/collection/SquadRequests.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/collection/screen/UICardColl.h"
#include "data/CardDataCollection.h"
#include "net/Queue.h"
#include "pve/exploration/UIBossPreview.h"
#include "pve/raids/RaidRequest.h"
#include "pve/raids/RaidTexts.h"
#include "pve/raids/UIRaid.h"
#include "shell/AudioManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

constexpr int kLongestRaid = 3;  // hours; only its reward can be multiplied

RaidData::BoostPrice PriceOfMultiplier(int boost) {
  // If the raid data has no longest case, or that case has no entry for this multiplier, the
  // result is a default-constructed price.
  if (const RaidData::RaidCase* longest = UIRaid::raidData.CaseOf(kLongestRaid))
    for (const RaidData::BoostPrice& price : longest->boosts)
      if (price.boost == boost) return price;
  return {};
}

}  // namespace

void UIRaidSquad::Open(BossPtr boss) {
  if (!boss) return StateMachine::SetState(GameState::Exploration);
  // The boss goes in before the state changes, because Set reads bossData as soon as the panel is
  // enabled.
  PanelOf<UIRaidSquad>()->SetData(std::move(boss));
  StateMachine::SetState(GameState::RaidSquad);
}

void UIRaidSquad::Set() {
  SetCards();
  bool hasMultiplier = UIRaid::raidData.countRaid > 1;
  multiplyButton->SetActive(hasMultiplier);
  button4h->SetWidth(hasMultiplier ? 440 : 340);  // together they are as wide as the row above
  button4h->object().position.x = hasMultiplier ? -54 : 0;
  // Passing the current value changes nothing in it, but redraws the labels and the price from the
  // present raid data.
  SetMultiply(multiply);
}

// The squad.

void UIRaidSquad::SetCards() {
  std::vector<DataPool::Card> entries = DataPool::MyDeck.GetDeck(squadNumber)->cards;
  squad.clear();
  for (int slot = 0; slot < std::ssize(plusButtons); ++slot) {
    // Deck positions count from 1 and slots from 0, so slot 0 takes the card with position 1. Null
    // cards and cards with id 0 leave the slot empty; of two cards with the same position the
    // first one wins.
    auto entry = std::ranges::find_if(
        entries, [slot](const DataPool::Card& card) { return card && card->id != 0 && card->position == slot + 1; });
    ShowCard(slot, entry == entries.end() ? nullptr : *entry);
  }
  // The slots are drawn even without a boss, but the texts below all need one.
  if (!bossData) return;
  bossLabel->SetText(Format("{0}: {1}", Loc::Get("Босс"), bossData->name));
  std::string card = CardDataCollection::GetCard(bossData->raidCardId, 0, 1, 0, 0).name;
  bonusInfoLabel->SetText(
      RaidTexts::HasRaidCard(squad, *bossData)
          ? Format(Loc::Get("Бонус за карту 0 1 к выпадению предметов!"), card, bossData->raidBonus)
          : Format(Loc::Get("Бонус 0 к выпадению предметов, если 1 в команде"), bossData->raidBonus, card));
  footerInfo->SetText(RaidTexts::Bonus(bossData->itemsDropBonus, bossData->raidBonusAll, squad, *bossData));
}

void UIRaidSquad::ShowCard(int slot, const DataPool::Card& card) {
  // A view is made the first time its slot is reached, also when that slot is empty. This relies
  // on SetCards going through the slots in order from 0, so that a missing view is always the next
  // one to append; later calls reuse it.
  if (slot == std::ssize(cards)) {
    Object& made = cards.emplace_back(SmallCard::Make(*cardsRoot))->object();
    made.name = "card" + std::to_string(slot + 1);
    made.position = plusButtons[slot]->object().position;
    made.scale = {0.9f, 0.9f};
  }
  SmallCard& view = *cards[slot];
  view.SetActive(card != nullptr);
  plusButtons[slot]->SetActive(card == nullptr);
  // An empty slot adds nothing to `squad`, so the list can be shorter than the row of slots and
  // its index is not a slot number.
  if (!card) return;
  squad.push_back(card);
  view.show_lvlup_shine = false;
  view.Set(card);
  view.on_click = SmallCard::OnClickActions::custom;
  view.customAction = [card] {
    Ref<UIBigCardInfo> info = PanelOf<UIBigCardInfo>();
    info->Set(card, SmallCard::OnClickActions::custom);
    info->SetCustomButton(Loc::Get("Заменить"), [position = card->position] { EditSquad(position); });
  };
}

std::string UIRaidSquad::GetDeckJSON() const {
  JSONArray list;
  for (const DataPool::Card& card : squad)
    list.Add(JSONObject().Add("position", card->position).Add("cardId", card->id));
  return list.ToString();
}

void UIRaidSquad::EditSquad(int position) {
  PlayClick();
  Queue("COLLECTION_IN_RAIDSQUAD", &CollectionRequest::SendAndOpen, [position] {
    UICardColl::IsChangingForRaid = true;
    UICardColl::inst()->SelectSquadTab(squadNumber, false);
    if (position != 0) UICardColl::inst()->SquadCard_Add(position);
  });
}

void UIRaidSquad::SetRaidDeck(int squadId, bool saveToServer) {
  squadNumber = squadId;
  if (saveToServer)
    RequestOf<SquadSaveRequest>()->Send(squadId, UICardColl::GetDeckJSON(squadId),
                                        {.changeDeck = false, .raidSquad = true});
}

void UIRaidSquad::GenerateAutoTeam(int squadId, int excludeId, std::function<void()> callBack) {
  PlayClick();
  // squadNumber changes inside this continuation and not at the click, so until it runs the old
  // squad stays chosen. The cards are redrawn before the callback, which therefore finds the new
  // squad in place.
  auto show = [screen = Ref(this), squadId, callBack] {
    squadNumber = squadId;
    screen->SetCards();
    if (callBack) callBack();
  };
  Queue(Format("Auto_Team {0}", squadId), &AutoTeamRequest::Send, squadId, show, excludeId);
}

// Duration and multiplier.

void UIRaidSquad::SetMultiply(int value) {
  multiply = value;
  multiplyLabel->SetText(Format("X{0}", value));
  discountLabel->SetActive(UIRaid::raidData.isDiscount() && value > 1);
  multiplyInfoLabel->SetActive(value != 1);
  if (value == 1)
    return customButtonLabel->GenerateLabelObjects("[center]" + Format(Loc::Get("В Набег на 2 часа"), kLongestRaid) +
                                                   "[/center]");
  multiplyInfoLabel->SetText(Format(Loc::Get("Награда увеличена в 0 раз!"), value));
  RaidData::BoostPrice price = PriceOfMultiplier(value);
  customButtonLabel->GenerateLabelObjects(
      RaidTexts::WithPrice(Loc::Get("На 4 часа за 0"), price.gold, price.oldGold, kLongestRaid));
}

bool UIRaidSquad::isMultiplyUnlock(int boost) {
  return UIRaid::raidData.CaseOf(kLongestRaid) && Bosses::lastBeatenId >= PriceOfMultiplier(boost).bossIdUnlock;
}

void UIRaidSquad::OnMultiply() {
  PlayClick();
  // The clicks go 1, 5, 25, 100 and back to 1. While 100 is locked, 25 goes straight back to 1.
  SetMultiply(multiply == 1 ? 5 : multiply == 5 ? 25 : multiply == 25 && isMultiplyUnlock(100) ? 100 : 1);
}

void UIRaidSquad::On1h() {
  PlayClick();
  RunRaid(1, 0);
}

void UIRaidSquad::On2h() {
  PlayClick();
  const RaidData& raid = UIRaid::raidData;
  // Raids still to be done before the second case opens: if it asks for 5 and 3 are done, need is
  // 2 and a hint appears in place of the raid. Zero or less starts the raid, as does a list
  // without a second case.
  int need = raid.raidCases.size() > 1 ? SafeSub(raid.raidCases[1].countRaid, raid.countRaid) : 0;
  if (need <= 0) return RunRaid(2, 0);
  std::string raids =
      StringTools::GetProperNumeralString(need, Loc::Get("1 набег"), Loc::Get("2 набега"), Loc::Get("5 набегов"));
  Bubble::Set(button2h, Format(Loc::Get("Чтобы увеличить длительность, проведите: 0"), Format(raids, need)), 3,
              Bubble::UpLeft);
}

void UIRaidSquad::On4h() {
  PlayClick();
  RunRaid(kLongestRaid, multiply);
}

void UIRaidSquad::RunRaid(int hours, int boost) {
  // The short raids pass 0 and an unmultiplied long one passes 1, so neither is held back by the
  // prices; only a real multiplier is.
  if (!bossData || (boost > 1 && UIRaid::raidData.prices.AreOver())) return;
  Queue("RAID_REQUEST", &RaidRequest::Send, bossData->boss_id, hours, boost, GetDeckJSON());
}

void UIRaidSquad::OnInfo() { Taps::Help("information_raid", "СПРАВКА_НАБЕГ", HelpData::RaidInfoServer); }

void UIRaidSquad::OnClose() {
  PlayClose();
  // Whichever of the two states was visited last decides: the boss preview is filled again and
  // returned to only if the player came through it and there is a boss to show.
  if (!bossData ||
      StateHistory::GetLastState({GameState::Exploration, GameState::BossPreview}) != GameState::BossPreview)
    return StateMachine::SetState(GameState::Exploration);
  PanelOf<UIBossPreview>()->Set(bossData);
  StateMachine::CloseTo(GameState::BossPreview);
}
