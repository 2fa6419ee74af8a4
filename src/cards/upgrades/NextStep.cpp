/*
 * Works out what a card's next upgrade changes, costs and lacks, and starts the purchase. Gains
 * are differences between two records one level apart, while prices and experience are looked up
 * for the level after the given one. `ConfirmUpgradePrice` only settles how to pay and calls back;
 * `QueueUpgrade` is the step that sends, and its `isGoldAgreed` carries the player's consent.
 */
#include "cards/upgrades/NextStep.h"

#include <algorithm>

#include "base/Format.h"
#include "base/SafeMath.h"
#include "cards/upgrades/UpgradeRequests.h"
#include "data/CardDataCollection.h"
#include "data/PanelData.h"
#include "net/Queue.h"
#include "shop/UINeedResources.h"
#include "text/Emphasis.h"
#include "text/Loc.h"
#include "text/Times.h"

// The two records differ in nothing but the level, so their differences show what the level alone
// brings.
NextLevel::NextLevel(const DataPool::CardDataShort& card)
    : old_state(CardDataCollection::GetCard(card.id, card.exp, card.level, 0, 0)),
      new_state(CardDataCollection::GetCard(card.id, card.exp, SafeAdd(card.level, 1), 0, 0)) {}

int NextLevel::Attack() const { return SafeSub(new_state.baseAttack, old_state.baseAttack); }
int NextLevel::Skill() const { return SafeSub(new_state.castPower, old_state.castPower); }
int NextLevel::Health() const { return SafeSub(new_state.baseHealth, old_state.baseHealth); }

// Labels fill from the front without gaps: if skill doesn't grow, attack takes the second one. The
// index isn't checked, so the list needs a label for each of up to three growing values.
int NextLevel::ShowLines(const std::vector<Ref<Label>>& labels) const {
  for (const Ref<Label>& label : labels) label->SetActive(false);
  int lines = 0;
  auto add = [&](const std::string& name, int value, int growth) {
    if (growth <= 0) return;
    labels[lines]->SetText(Format("[91b1fb]{0}: {1}[-]{2}", name, value, Emphasis::Gain(Format("+{0}", growth))));
    labels[lines++]->SetActive(true);
  };
  add(Loc::Get("Здоровье"), old_state.baseHealth, Health());
  add(Loc::Get("Умение"), old_state.castPower, Skill());
  add(Loc::Get("Атака"), old_state.baseAttack, Attack());
  return lines;
}

DataPool::CardDataShort OwnedCard(int cardId) {
  // Returns a copy, so a caller can change it without touching the collection.
  DataPool::Card owned = DataPool::MyCards.GetCard(cardId);
  return owned ? *owned : DataPool::CardDataShort(cardId, 0, 1);
}

LevelUpPrice PriceAfterLevel(int level) {
  return CardDataCollection::ReturnPriceForLevel(SafeAdd(level, 1)).value_or(LevelUpPrice());
}

bool HasExpForNextLevel(const DataPool::CardDataShort& card) {
  // The exact amount is enough: where 100 is asked, 100 passes and 99 doesn't.
  return card.exp >= CardDataCollection::ReturnExpToLevel(SafeAdd(card.level, 1));
}

bool IsAtMaximum(const DataPool::CardDataShort& card, UpgradeKind kind) {
  // A kind that is neither level nor evolution is judged by quality, `NONE` included.
  return kind == UpgradeKind::LEVELUP     ? card.IsLevelMax()
         : kind == UpgradeKind::EVOLUTION ? card.IsEvolutionMax()
                                          : card.IsQualityMax();
}

// The result points into the given list and is valid only as long as that list is alive and
// unchanged.
const ItemData::ShortData* FirstLacking(const std::vector<ItemData::ShortData>& items) {
  auto found = std::ranges::find_if(items, [](const auto& item) { return item.count < item.require; });
  return found == items.end() ? nullptr : &*found;
}

const GemData* FirstLacking(const std::vector<GemData>& gems) {
  auto found = std::ranges::find_if(gems, [](const GemData& gem) { return gem.count < gem.need; });
  return found == gems.end() ? nullptr : &*found;
}

void ConfirmUpgradePrice(int silver, int gold, std::function<void()> buy, std::function<void()> paysInGold) {
  // A silver price hides the gold price: 500 silver and 20 gold are checked as 500 silver alone, 0
  // silver and 20 gold as 20 gold.
  ResourceCostCheck::Perform([=](bool isSilverPaidInGold) { isSilverPaidInGold ? paysInGold() : buy(); },
                             silver == 0 ? gold : 0, silver);
}

void QueueUpgrade(UpgradeKind kind, int cardId, int silver, bool isGoldAgreed) {
  Queue(TraitsOf(kind).buyFilter, [=] {
    // The balance is read when the queue runs this, not when the upgrade is queued. With a price
    // of 500 and consent given, 300 silver sends true and 600 sends false.
    RequestOf<UpgradeTimerRequest>()->SendCardUpgrade(kind, cardId, isGoldAgreed && PanelData::current.silver < silver);
  });
}

std::string PricedCaption(const std::string& term, const std::string& icon, const std::string& price) {
  return Format("[center]{0} [img=28]#{1}#[/img][img=4]#SPACE#[/img]{2}[/center]", Loc::Get(term), icon, price);
}

std::string TimeLine(const std::string& term, float seconds) {
  // Clamped before the cast, because converting a float beyond the integer's range is undefined.
  // Negative time becomes 0, and fractions are dropped: 307.9 gives 307.
  auto whole = static_cast<std::int64_t>(std::clamp<double>(seconds, 0, kLargestAmount));
  return Format("{0}: {1}", Loc::Get(term), StringTools::SecondsToCooldownTwoShortWord(whole));
}
