/*
 * Lays out what was won as a row of tokens, then sends them flying to the header and counts the
 * header up. CreateToken copies the resources into a shared token, ShowResources builds the row
 * from it, and MoveResourcesToHeader starts the flight. The header's numbers come from the same
 * token 1.5 s later, so whatever is taken out of it before then isn't counted. Tokens of plain
 * resources are kept by tag and reused from row to row.
 */
#include "reward/widgets/UIRewardsController.h"

#include <algorithm>

#include "app/hud/CommonPanelHeader.h"
#include "app/hud/HeaderResources.h"
#include "base/SafeMath.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/widgets/TokenPool.h"
#include "reward/widgets/UIFloatingCard.h"
#include "shell/AudioManager.h"
#include "shell/Deferred.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"

namespace {

// The member pointer lets one table serve both for showing an amount and for setting it to zero.
// safeID is compared with the one given to MoveResourcesToHeader.
struct PlainResource {
  std::string_view tag;
  int RewardResources::* amount;
  int safeID = -1;
};
/// In the order of the row.
constexpr PlainResource kPlainResources[] = {
    {"silver", &RewardResources::silver, 2},    {"gold", &RewardResources::gold, 1},
    {"diamond", &RewardResources::diamond},     {"pumpkin", &RewardResources::pumpkin},
    {"snowflake", &RewardResources::snowflake}, {"heart", &RewardResources::hearts},
    {"ornament", &RewardResources::ornament},   {"keys", &RewardResources::keys, 3},
    {"energy", &RewardResources::energy},
};
constexpr std::string_view kEventTokensTag = "eventTokens";

// Any premium other than kHeroism gets the second tag.
std::string_view PremiumTag(const RewardPremium& premium) {
  return premium.premiumId == RewardPremium::kHeroism ? "heroism" : "brave";
}

// The token is held by value, which keeps it alive until the header has been counted, even if its
// owner has dropped it.
Routine UpdateHeaderAfterFlight(Component&, std::shared_ptr<UIRewardControllerToken> token, RewardSource source) {
  co_await Seconds{1.5};
  token->Skip();
  // The arena's lobby counts its experience itself: a new level would cut off the stars there.
  if (source != RewardSource::Arena) CommonPanelHeader::AnimatedExpUpdate();
}

Routine WaitForLanding(Component&, Ref<UIRewardsController> row, std::function<void()> action) {
  // Only resource_rewards is looked at, so items, shards and gems may still be in the air when the
  // action runs.
  auto isFlying = [&row](const auto& entry) { return row->isResourceFlying(entry.first); };
  // The first look comes after 1 s, then one every 0.5 s: a landing at 1.2 s is noticed at 1.5 s.
  // If the row is gone, the wait ends and the action still runs.
  co_await Seconds{1};
  while (row && std::ranges::any_of(row->resource_rewards, isFlying)) co_await Seconds{0.5};
  action();
}

}  // namespace

void ResourceUpdateTransaction::ExecuteTransaction() {
  constexpr float kCountingTime = 0.5f;
  Ref<CommonPanelHeader> header = CommonPanelHeader::Instance();
  // Without a header isComplete stays false, so a later call can still do the counting.
  if (isComplete || !header) return;
  isComplete = true;
  int silver = resources.silver;
  // Silver that comes with shards is added here: 100 silver and two heaps with a bonus of 20 and 5
  // count up 125.
  for (const CardParticleData& shards : resources.particles) silver = SafeAdd(silver, shards.silverBonus);
  header->headerResources->IncrementGold(resources.gold, kCountingTime);
  header->headerResources->IncrementSilver(silver, kCountingTime);
  header->headerResources->IncrementKeys(resources.keys, kCountingTime);
}

UIRewardControllerToken::UIRewardControllerToken(UIRewardsController& controller, const RewardResources& resources)
    : controller(controller) {
  // The transaction gets its own copy, so setting an amount to zero for the safe doesn't touch the
  // caller's resources.
  transaction.Set(resources);
}

void UIRewardControllerToken::ShowResources() { controller->ShowResources(*this); }

Ref<UIResourcesReward> UIRewardControllerToken::MoveResourcesToHeader(bool close_after, int safeID) {
  return controller->MoveResourcesToHeader(*this, close_after, safeID);
}

std::shared_ptr<UIRewardControllerToken> UIRewardsController::CreateToken(const RewardResources& resources) {
  // It has to be a shared_ptr, because MoveResourcesToHeader calls shared_from_this on the token.
  return std::make_shared<UIRewardControllerToken>(*this, resources);
}

// The row -------------------------------------------------------------------------------------------------------------

float UIRewardsController::SlotScale(int count) {
  // Past one full row the scale is 3 divided by the length of the upper line: 7 or 8 tokens give 3
  // / 4 = 0.75, and 9 give 3 / 5 = 0.6.
  return count <= RewardResources::kInARow ? 1 : 3 / static_cast<float>((count + 1) / 2);
}

Vec2 UIRewardsController::SlotPlace(int index, int count) {
  // Up to three tokens stand in one line at height 0. More make two lines, and the upper one takes
  // the odd token.
  int upper = count <= 3 ? count : (count + 1) / 2;
  bool isUpper = index < upper;
  int inLine = isUpper ? upper : count - upper, place = isUpper ? index : index - upper;
  // A line of two stands wider apart. Five tokens put three at -205, 0 and 205 above, and two at
  // -105 and 105 below; four put both pairs at -130 and 130.
  float step = inLine != 2 ? 205 * SlotScale(count) : count == 5 ? 210 : 260;
  float y = count <= 3 ? 0 : isUpper ? 145 : -145;
  return {step * (static_cast<float>(place) - static_cast<float>(inLine - 1) / 2), y * SlotScale(count)};
}

/// Hands out the places of one row.
struct UIRewardsController::Slots {
  // One Slots goes by reference through all the groups, so places run on from one group to the
  // next. The count must match the tokens shown, or the row is off centre.
  int count, current = 0;
  Vec2 Next() { return SlotPlace(current++, count); }
  Vec2 Scale() const { return Vec2{0.8f, 0.8f} * SlotScale(count); }
};

void UIRewardsController::ShowResources(UIRewardControllerToken& token) {
  // Tokens are reused, so those of the last row must be hidden before new ones show.
  Clear();
  const RewardResources& resources = token.resources();
  Slots slots{resources.Count()};
  Log::Write("RewardCount = {0}", slots.count);
  // This is only logged: the row is still built, with smaller tokens.
  if (slots.count > RewardResources::kInARow) Log::WriteError("Не хватило места для ресурсов");
  if (Ref<RewardStage> stage = object().GetAbove<RewardStage>()) stage->card_floating->StartState();

  const ResourceSequence& order = resourceSequence;
  using Row = UIRewardsController;
  // The order is copied into the map here, which is why the static sequence can be reset before
  // the groups are shown. A multimap keeps groups with equal numbers, in the order listed.
  const std::multimap<int, decltype(&Row::Premium)> groups{
      {order.PremiumOrder, &Row::Premium},     {order.ExpirienceOrder, &Row::Expirience},
      {order.ResourcesOrder, &Row::Resources}, {order.ItemsOrder, &Row::Items},
      {order.ParticlesOrder, &Row::Particles}, {order.GemsOrder, &Row::Gems},
  };
  resourceSequence.SetToDefault();
  for (const auto& [place, show] : groups) (this->*show)(resources, slots);
  res_background->Restart();
}

void UIRewardsController::Premium(const RewardResources& resources, Slots& slots) {
  // The number shown on this token is the premium's time, so a time below 1 shows none.
  if (resources.premium) ShowResourceReward(PremiumTag(*resources.premium), resources.premium->premiumTime, slots);
}

void UIRewardsController::Expirience(const RewardResources& resources, Slots& slots) {
  if (resources.exp < 1) return;
  if (auto header = CommonPanelHeader::Instance()) header->lvl_prog_txt_tween->Restart();
  ShowResourceReward("exp", resources.exp, slots);
}

void UIRewardsController::Resources(const RewardResources& resources, Slots& slots) {
  // The whole table is offered, and amounts below 1 drop out in ShowResourceReward.
  for (const PlainResource& kind : kPlainResources) ShowResourceReward(kind.tag, resources.*kind.amount, slots);
  if (resources.eventTokens && resources.eventTokens->Amount > 0)
    InitResourceReward(kEventTokensTag).Show(*resources.eventTokens, slots.Next(), slots.Scale(), false);
}

void UIRewardsController::Items(const RewardResources& resources, Slots& slots) {
  // The index starts at zero for each kind, as each has its own list, while the slots go on
  // counting.
  for (std::size_t i = 0; const ItemData::ShortData& item : resources.items) {
    Log::Write("ShowItemReward id={0}, count={1}", item.id, item.count);
    Pooled(item_rewards, i++, object(), "item").Show(item, slots.Next(), slots.Scale(), false);
  }
}

void UIRewardsController::Particles(const RewardResources& resources, Slots& slots) {
  for (std::size_t i = 0; const CardParticleData& shards : resources.particles)
    Pooled(particle_rewards, i++, object(), "particle").Show(shards, slots.Next(), slots.Scale(), false);
}

void UIRewardsController::Gems(const RewardResources& resources, Slots& slots) {
  for (std::size_t i = 0; const GemData& gem : resources.gems)
    Pooled(gem_rewards, i++, object(), "gem").Show(gem, slots.Next(), slots.Scale(), false);
}

void UIRewardsController::ShowResourceReward(std::string_view tag, int count, Slots& slots) {
  // Returning before slots.Next() keeps an absent resource from leaving a gap in the row.
  if (count < 1) return;
  Log::Write("rewards_count = {0}, reward_current = {1}", slots.count, slots.current);
  InitResourceReward(tag).Show(count, slots.Next(), tag, slots.Scale(), false);
}

UIResourcesReward& UIRewardsController::InitResourceReward(std::string_view tag) {
  // The reference points into the map, so a token made below is stored under its tag and found
  // again next time.
  Ref<UIResourcesReward>& token = resource_rewards[std::string(tag)];
  if (!token) token = object().AddInactiveChild(std::string(tag)).Add<UIResourcesReward>();
  return *token;
}

void UIRewardsController::ShowGoldLimit(Vec2 pos, Vec2 scale) { ShowLimit(*gold_limit, "gold", pos, scale); }
void UIRewardsController::ShowSilverLimit(Vec2 pos, Vec2 scale) { ShowLimit(*silver_limit, "silver", pos, scale); }

void UIRewardsController::ShowLimit(UIResourcesReward& marker, std::string_view tag, Vec2 pos, Vec2 scale) {
  if (Ref<RewardStage> stage = object().GetAbove<RewardStage>()) stage->card_floating->StartState();
  // Show gets 0 as there is no amount to tell; the text of the limit is set after it.
  marker.Show(0, pos, tag, scale, false);
  marker.value->SetTerm("reward_limit_reached");
}

void UIRewardsController::Clear() {
  res_background->ToStart();
  // Hidden tokens stay in their lists, ready for the next row.
  for (const Ref<UIGoldReward>& token : object().GetAllBelow<UIGoldReward>()) token->Hide();
}

// The flight ----------------------------------------------------------------------------------------------------------

Ref<UIResourcesReward> UIRewardsController::MoveResourcesToHeader(UIRewardControllerToken& token, bool close_after,
                                                                  int safeID) {
  constexpr int kAHandful = 100;
  // This is the token's own bundle and not a copy, so changes made here reach the header's
  // transaction.
  RewardResources& resources = token.resources();
  if (resources.HasResources()) {
    AudioManager::DumpOnlyEffects(0.1);
    AudioManager::Play(AudioList::RewardResourcesPick);
  }
  res_background->Restart(false);

  auto fly = [this](std::string_view tag, int count) {
    if (count > 0) InitResourceReward(tag).FlyParticlesToObj(count);
  };
  Ref<UIResourcesReward> forSafe;
  for (const PlainResource& kind : kPlainResources) {
    int& amount = resources.*kind.amount;
    if (amount > 0 && kind.safeID == safeID) {
      // Zero before the call to fly keeps the token in place and out of the header's count. With
      // 50 gold and safeID 1, no gold flies, the header adds none, and the gold token is returned.
      amount = 0;
      forSafe = InitResourceReward(kind.tag);
    }
    fly(kind.tag, amount);
  }
  fly("exp", resources.exp);
  if (resources.eventTokens) fly(kEventTokensTag, resources.eventTokens->Amount);
  // A premium flies as a single piece, since its number is a time and not an amount.
  if (resources.premium && resources.premium->premiumTime > 0) fly(PremiumTag(*resources.premium), 1);
  auto flyShown = [](const auto& pool) {
    for (const auto& shown : pool)
      if (shown->object().IsActive()) shown->FlyParticlesToObj(kAHandful);
  };
  flyShown(particle_rewards);
  flyShown(item_rewards);
  flyShown(gem_rewards);

  // The count runs on the static container and not on this row, and shared_from_this hands it a
  // share in the token.
  UpdateHeaderAfterFlight(StaticRoutineContainer::Instance(), token.shared_from_this(),
                          PanelOf<UIReward_v03>()->initiator_type);
  // With a token left for the safe the screen stays open, whatever close_after says.
  if (!forSafe && close_after) ActionAfterResourcesProcess(*this, [] { PanelOf<UIReward_v03>()->OnCloseReward(); });
  return forSafe;
}

void UIRewardsController::ActionAfterResourcesProcess(Component& host, std::function<void()> action) {
  // The row is passed as a Ref, which the routine tests before each look.
  WaitForLanding(host, this, std::move(action));
}

bool UIRewardsController::isResourceFlying(std::string_view tag) const {
  auto found = resource_rewards.find(tag);
  // A tag that was never shown counts as not flying.
  return found != resource_rewards.end() && found->second && found->second->flying_resource->is_flying;
}
