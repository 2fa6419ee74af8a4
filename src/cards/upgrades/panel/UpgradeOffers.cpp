/*
 * Fills the upgrade panel with what a card's next level, quality or evolution gives and costs, and
 * runs the check behind its button. `Set` keeps the offer in `panelData`, works out the price and
 * hands it to `ShowCosts`; the checks read those fields later, so `Set` has to come first. A check
 * ends at once on a free choice, else shows the first obstacle it meets, else goes on to `Buy`.
 * `Buy` queues the upgrade directly, or asks about the price first and passes along a way to run
 * the whole check again with `with_check` false.
 */
#include "cards/upgrades/panel/UpgradeOffers.h"

#include "base/Format.h"
#include "base/SafeMath.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/upgrades/NextStep.h"
#include "cards/upgrades/WaysToGet.h"
#include "cards/upgrades/items/UIItems.h"
#include "cards/upgrades/panel/UICardInfoUpgradeBase.h"
#include "data/CardDataCollection.h"
#include "data/Lessons.h"
#include "data/PanelData.h"
#include "shell/AudioManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "shop/UINeedResources.h"
#include "text/Emphasis.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"
#include "ui/toolkit/timers/UpgradeTimerHelper.h"

namespace {

constexpr Color kPlain = Color::Hex(0xe6dcc3), kWarning = Color::Hex(0xff8a7a);

/// None while a lesson keeps that part of the shop shut.
std::function<void()> UnlessLocked(TutorialMenuBlocker::BlockType section, std::function<void()> way) {
  // The null becomes an empty function, so whoever receives the way must test it before calling.
  return TutorialMenuBlocker::IsBlocked(section) ? nullptr : way;
}

/// A reward pays for it: its step is told the choice, and nothing is checked.
bool PickIfFree(const BigCardSettings& settings, int cardId, UpgradeKind kind) {
  // The local copy keeps the function alive through the call, even if the call replaces the
  // settings it came from.
  auto pick = settings.freeUpgrade;
  if (pick) pick(cardId, static_cast<int>(kind));
  return pick != nullptr;
}

}  // namespace

UICardInfoUpgradeBase& UpgradeOffer::upgradePanel() const { return *object().GetAbove<UICardInfoUpgradeBase>(); }

void UpgradeOffer::ShowCosts(const CardInfoRequiredResources::PanelData& costs, float seconds) {
  requiredResources->Set(costs);
  // A free step shows no discount, even when an old price came with it.
  discountLabel->SetActive(costs.isDiscount() && !costs.isFree);
  requireTitle->color2 = requireTitle->glowColor = Color::Hex(0xffe39a);
  requireTitle->Set(!costs.isFree, costs.isFree);
  underButtonLabel->color = kPlain;
  // A step of less than a second counts as instant and gets no time line: 0.5 leaves the label
  // empty.
  underButtonLabel->SetText(seconds < 1 || costs.isFree ? "" : TimeLine("Время", seconds));
}

void UpgradeOffer::Buy(const Purchase& purchase, bool with_check, std::function<void()> checkAgain) {
  // The timer is looked at before the price, so with an upgrade running no question about money
  // appears.
  if (upgradePanel().timerData.IsActive) return UpgradeTimerHelper::ShowActiveTimer();
  if (upgradePanel().IsPriceOver()) return;
  // The purchase is captured by value, because the confirmation may call this after `Buy` has
  // returned and its argument is gone.
  auto buy = [purchase, with_check] {
    AudioManager::Play(AudioList::ShopBuy);
    // The last argument is true only on the second round, once the player has agreed to pay silver
    // in gold.
    QueueUpgrade(purchase.kind, purchase.cardId, purchase.silver, !with_check);
    if (purchase.kind == UpgradeKind::EVOLUTION && StateHistory::HasState(GameState::ItemsList)) UIItems::Actualize();
  };
  if (with_check) ConfirmUpgradePrice(purchase.silver, purchase.gold, buy, std::move(checkAgain));
  else buy();
}

// Level.

void UICardInfoUpgradeLevelUp::Set(const PanelData& data) {
  panelData = data;
  // Gold, time and required quality come from the table of levels and overwrite what the caller
  // sent. The time line below still shows `data.time_cost`, not the time from the table.
  LevelUpPrice price = PriceAfterLevel(data.level);
  panelData.gold_cost = price.gold;
  panelData.old_gold_cost = price.oldGold;
  panelData.time_cost = static_cast<float>(price.time);
  panelData.required_quality = price.requiredQuality;

  ShowGrowth();
  ShowCosts({.requiredItems = data.resources_cost,
             .silver_cost = data.silver_cost,
             .old_silver_cost = data.old_silver_cost,
             .gold_cost = price.gold,
             .old_gold_cost = price.oldGold,
             .isFree = data.IsFree()},
            data.time_cost);
  // This has to follow `ShowCosts`, which sets the same label without knowing about quality. A
  // card whose quality is too low shows the warning instead of a discount.
  discountLabel->SetActive(panelData.isDiscount() && EnoughQuality() && !data.IsFree());
  if (EnoughQuality()) return;
  underButtonLabel->color = kWarning;
  underButtonLabel->SetText(Loc::Get("Требуется повышение качества"));
}

void UICardInfoUpgradeLevelUp::ShowGrowth() {
  NextLevel next(OwnedCard(panelData.cardId));
  // A card that hides its power reports a growth of 0, which keeps the skill out of the sentence
  // of gains below.
  int skill = next.new_state.hidePower ? 0 : next.Skill();
  PanelOf<UIBigCardInfo>()->upgradeStats->Set(next.Attack(), skill, next.Health());

  std::string gains;
  // Joins only the stats that grow. With attack +5, skill 0 and health +7, the skill is passed
  // over and one separator stands between the two parts, because it is added only when something
  // is already there.
  auto add = [&](const std::string& words, int growth) {
    if (growth < 1) return;
    if (!gains.empty()) gains += Loc::Get("запятая_с_пробелом") + " ";  // a text can't end in a space
    gains += Format(words, Emphasis::Gain(Format("+{0}", growth)));
  };
  add(Loc::Get("к Атаке"), next.Attack());
  add(Loc::Get("к Умению"), skill);
  add(Loc::Get("к Здоровью"), next.Health());
  upgradePanel().title2->SetText(Format(Loc::Get("Даст 0"), gains));
}

void UICardInfoUpgradeLevelUp::OnLevelUpCheck(bool with_check) {
  // A free choice comes before the other tests, so a card that lacks quality, experience or items
  // can still be picked.
  if (PickIfFree(panelData.settings, panelData.cardId, UpgradeKind::LEVELUP)) return;
  // Quality is asked for before experience and items, so a player who lacks several things is told
  // about the quality first.
  if (!EnoughQuality())
    return Bubble::Set(upgradePanel().buttonSprite,
                       Loc::Get("Для повышения уровня требуется сначала поднять качество карты"), 3, Bubble::UpRight);
  if (!IsExpToNextLevel())
    return UINeedResources::INeedCardExpirience(UnlessLocked(TutorialMenuBlocker::ShopExperience, GoToChestInShop));
  // The id is copied into the action, so a later tap doesn't depend on the pointer or on
  // `panelData` staying as it is.
  if (const ItemData::ShortData* item = NeededResource())
    return UINeedResources::INeedItems([id = item->id] { WaysToGet::Item(id); });
  Buy({UpgradeKind::LEVELUP, panelData.cardId, panelData.silver_cost, panelData.gold_cost}, with_check,
      [this] { OnLevelUpCheck(false); });
}

int UICardInfoUpgradeLevelUp::CurrentCardQuality() const { return OwnedCard(panelData.cardId).quality; }
bool UICardInfoUpgradeLevelUp::IsExpToNextLevel() const { return HasExpForNextLevel(OwnedCard(panelData.cardId)); }
bool UICardInfoUpgradeLevelUp::IsMaxLevel() const { return CardDataCollection::IsLevelMax(panelData.level); }

const ItemData::ShortData* UICardInfoUpgradeLevelUp::NeededResource() const {
  return FirstLacking(panelData.resources_cost);
}

void UICardInfoUpgradeLevelUp::GoToChestInShop() {
  WaysToGet::Chests(Loc::Get("Опыт картам можно получить в сундуках"));
}

// Quality.

void UICardInfoUpgradeQuality::Set(const PanelData& data) {
  panelData = data;
  // The time is that of the quality being bought: a card of quality 2 looks up stage 3. Without
  // such a stage the time that came with the data stays. `OnQuality` works out the gold price from
  // this field.
  if (auto stage = Gems::GetStage(SafeAdd(data.cardData.quality, 1)))
    panelData.time_cost = static_cast<float>(stage->time);
  upgradePanel().title2->SetText(Format(Loc::Get("Даст 0 к мане за ход"), Emphasis::Gain("+1")));
  ShowCosts({.requiredGems = data.requiredGems,
             .silver_cost = data.silver_cost,
             .old_silver_cost = data.old_silver_cost,
             .isFree = data.IsFree()},
            data.time_cost);
}

void UICardInfoUpgradeQuality::OnQuality(bool with_check) {
  PlayClick();
  if (PickIfFree(panelData.settings, panelData.cardData.id, UpgradeKind::QUALITY)) return;
  // The maximum is tested before the gems, so a finished card is never sent to look for more of
  // them.
  if (QualityIsMax())
    return Bubble::Set(upgradePanel().buttonSprite, Loc::Get("Качество карты на максимальном уровне"), 3,
                       Bubble::UpLeft);
  if (const GemData* gem = NeededGem())
    return UINeedResources::INeedGems(
        gem->type, gem->size, UnlessLocked(TutorialMenuBlocker::ShopResources, [gem = *gem] { WaysToGet::Gems(gem); }));
  Buy({UpgradeKind::QUALITY, panelData.cardData.id, panelData.silver_cost,
       UpgradeTimerHelper::GetGoldPrice(panelData.time_cost)},
      with_check, [this] { OnQuality(false); });
}

const GemData* UICardInfoUpgradeQuality::NeededGem() const { return FirstLacking(panelData.requiredGems); }
// The leading `::` is needed: inside this class `PanelData` alone means the nested struct, not the
// player's purse.
bool UICardInfoUpgradeQuality::EnoughMoney() const { return ::PanelData::current.silver >= panelData.silver_cost; }

// Evolution.

void UICardInfoUpgradeEvolution::Set(const PanelData& data) {
  panelData = data;
  // A copy moved one evolution on serves for both the price and the critical text; `panelData`
  // keeps the present evolution, which `EvolutionIsMax` tests.
  DataPool::CardDataShort evolved = data.cardData;
  evolved.evolution = SafeAdd(evolved.evolution, 1);
  // Evolution n has its price at index n - 1, so going from 0 to 1 writes entry 0. The range test
  // keeps an evolution beyond the list from writing outside it.
  if (data.silver && evolved.evolution >= 1 && evolved.evolution <= std::ssize(CardParticleData::priceList)) {
    CardParticleData::Price& listed = CardParticleData::priceList[evolved.evolution - 1];
    listed.silver = *data.silver;
    listed.oldSilver = data.oldSilver;
  }
  // Read after the entry above is written. `EnoughParticles`, `EnoughMoney` and `OnEvolve` all
  // rely on `m_price`, so they mean something only after `Set`.
  m_price = CardParticleData::GetPrice(evolved.evolution);
  upgradePanel().title2->SetText(
      Crit::GetCritDescription(evolved, true, {std::string(Emphasis::kGain), std::string(Emphasis::kGain)}));

  CardParticleData shards;
  shards.cardId = evolved.id;
  shards.count = evolved.particlesCount;
  shards.required = m_price.particles;
  ShowCosts({.requiredCardParticle = shards,
             .onParticleClickAction = GoToChestInShop,
             .silver_cost = m_price.silver,
             .old_silver_cost = m_price.oldSilver,
             .isFree = data.IsFree()},
            data.time_cost);
}

void UICardInfoUpgradeEvolution::OnEvolve(bool with_check) {
  int cardId = panelData.cardData.id;
  PlayClick();
  if (PickIfFree(panelData.settings, cardId, UpgradeKind::EVOLUTION)) return;
  if (EvolutionIsMax())
    return Bubble::Set(upgradePanel().buttonSprite, Loc::Get("Эволюция карты на максимальном уровне"), 3,
                       Bubble::UpLeft);
  if (!EnoughParticles())
    return UINeedResources::INeedCardParticles(cardId,
                                               UnlessLocked(TutorialMenuBlocker::ShopExperience, GoToChestInShop));
  // Silver and gold both come from `m_price`; the gold is worked out from its time, not from the
  // seconds shown on the panel.
  Buy({UpgradeKind::EVOLUTION, cardId, m_price.silver,
       UpgradeTimerHelper::GetGoldPrice(static_cast<float>(m_price.time))},
      with_check, [this] { OnEvolve(false); });
}

bool UICardInfoUpgradeEvolution::EnoughMoney() const { return ::PanelData::current.silver >= m_price.silver; }
void UICardInfoUpgradeEvolution::GoToChestInShop() { WaysToGet::Chests(Loc::Get("Частицы можно получить в сундуках")); }
