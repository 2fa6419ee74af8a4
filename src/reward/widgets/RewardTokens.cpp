/*
 * Shows won amounts as tokens that rise into place and later burst into particles bound for the
 * header. The Show of a kind sets picture and title, then hands count and type to UIGoldReward,
 * which picks the flight, writes the number and starts the movement. The flight waits in `flight`
 * until FlyParticlesToObj gives it to HeaderFlight::Burst. Tokens can be shown again, so ShowAnew
 * first undoes what an earlier burst or move has changed. UIResource uses the same table of
 * flights without a token.
 */
#include "reward/widgets/RewardTokens.h"

#include <algorithm>

#include "app/hud/CommonPanelHeader.h"
#include "app/hud/HeaderResources.h"
#include "app/hud/UIParticles.h"
#include "data/CardDataCollection.h"
#include "data/ResourceTags.h"
#include "engine/layout/Layout.h"
#include "reward/screen/Tokens.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/labels/IntLabel.h"
#include "ui/toolkit/objects/GameTools.h"

LAYOUT_COMPONENT(ReplayTweenOnEnable)

HeaderFlight HeaderFlight::Of(std::string_view tag) {
  Ref<CommonPanelHeader> header = CommonPanelHeader::Instance();
  Ref<UIParticles> flying = PanelOf<UIParticles>();
  // The flight stays empty without a header or a particle panel; Burst then logs a line and sends
  // nothing.
  if (!header || !flying) return {};
  const HeaderResources& counters = *header->headerResources;
  Ref<Object> avatar = header->avatar_sprite->object(), buff = header->buff_ico->object();
  // Built anew on each call from the widgets of the present header. A row without a third value
  // has no counter label. "diamond" has an empty row on purpose: without it the search would end
  // in the gold fallback below.
  const std::pair<std::string_view, HeaderFlight> flights[] = {
      {"gold", {header->GoldTargetIcon, flying->Gold, counters.goldLabel}},
      {"silver", {header->SilverTargetIcon, flying->Silver, counters.silverLabel}},
      {"keys", {header->KeyTargetIcon, flying->Keys, counters.keysLabel}},
      {"exp", {header->ExpTargetIcon, flying->Exp}},
      {"energy", {header->EnergyTargetIcon, flying->Energy}},
      {"diamond", {}},
      {"pumpkin", {avatar, flying->Pumpkin}},
      {"snowflake", {avatar, flying->Snowflakes}},
      {"heart", {avatar, flying->Hearts}},
      {"ornament", {avatar, flying->Ornaments}},
      {"heroism", {buff, flying->Exp}},
      {"brave", {buff, flying->Exp}},
      {"particle", {avatar, flying->Exp}},
      {"item", {avatar, flying->Exp}},
      {"gem", {avatar, flying->Exp}},
  };
  for (const auto& [name, flight] : flights)
    if (name == tag) return flight;
  // Unlike the "gold" row, this one names no counter label.
  return {header->GoldTargetIcon, flying->Gold};
}

// `flight` is taken by value because the routine goes on after its caller has returned, and the
// token may be given another flight in the meantime.
Routine HeaderFlight::Burst(FlyingResource& flying, HeaderFlight flight, int count) {
  flying.icon_tween_scale->Restart();
  // The firework starts 0.05 s before the swelling ends: a tween of 0.4 s is waited on for 0.35 s.
  // Firework and vanishing icon come even when there is no target to fly to.
  co_await Seconds{flying.icon_tween_scale->duration - 0.05f};
  flying.firework->Play();
  flying.icon_tween_scale->SetActive(false);
  if (!flight.target || !flight.particles) co_return Log::Write("target and particles not set: {0}", count);
  // Set before Play, so that the label is in place when the particles start.
  flying.another_target_label = flight.label;
  flying.Play(count, flight.particles, flight.target);
}

// What all tokens do --------------------------------------------------------------------------------------------------

void UIGoldReward::Show(int count, Vec2 pos, std::string_view type, Vec2 scale, bool custom_pos) {
  InitFlyingAnimation(type);
  SetCount(count, type);
  ConfigureGeometry(pos, scale, custom_pos);
  ShowValue();
}

void UIGoldReward::Show(Vec2 pos, const ITokens& token, Vec2 scale, bool custom_pos) {
  Show(token.Amount, pos, "", scale, custom_pos);
  // Has to come second: the Show above has already set a flight by type, and the token's own
  // target and particles replace it.
  InitFlyingAnimation(token);
}

void UIGoldReward::ShowInstant(int count, std::string_view type, Vec2 pos, Vec2 scale) {
  InitFlyingAnimation(type);
  ShowAnew();
  SetCount(count, type);
  MoveInstant(pos, scale);
  // ShowAnew has just reset these two tweens with the opposite flag, so this must stay after it.
  GameTools::SetTweensToNull(false, {gold_tween_alpha(), alpha_group});
}

void UIGoldReward::SetCount(int count, std::string_view type) {
  if (type == "custom") return;
  // Whole days only: 72 hours give 3, and 36 give 1. The number is used for the two premium types
  // alone; others show `count` itself.
  int days = count / 24;
  bool isPremium = type == ResourceTags::Heroism || type == ResourceTags::Brave;
  value->SetText(isPremium ? std::to_string(days) + " " + StringTools::GetProperNumeralString_Days(days)
                           : FormatStringTool::ToStringWithSpaces(count));
}

// Hide resets the tweens of the last showing. The rest brings back what other methods switch off
// or play: ShardPile::MoveDown hides the background, Burst the icon, and FlyParticlesToObj runs
// data_tween_alpha.
void UIGoldReward::ShowAnew() {
  Hide();
  gold_tween_alpha().from = 0;
  gold_tween_alpha().duration = duration;
  SetActive(true);
  background->SetActive(true);
  flying_resource->icon_tween_scale->SetActive(true);
  flying_resource->data_tween_alpha->ToStart();
}

// ShowAnew comes first because it resets the very tweens that are begun here. With `pos` (0, 0)
// the token rises from (0, -270) to (0, 210) while it grows from half its scale. With `custom_pos`
// the last line replaces the rise by a move of no length to `pos` itself, without the 210; growing
// and fading in still play.
void UIGoldReward::ConfigureGeometry(Vec2 pos, Vec2 scale, bool custom_pos) {
  constexpr Vec2 kFromBelow{0, -270}, kRise{0, 210};
  ShowAnew();
  object().position = kFromBelow;
  object().scale = scale * 0.5f;
  gold_tween_pos().curve = gold_tween_scale().curve = Curves::Get("jumping");
  Move(pos + kRise, scale, duration);
  gold_tween_alpha().Restart();
  if (custom_pos) TweenPosition::Begin(object(), 0, pos);
}

void UIGoldReward::Move(Vec2 pos, Vec2 scale, float seconds) {
  TweenPosition::Begin(object(), seconds, pos);
  TweenScale::Begin(object(), seconds, scale);
}

void UIGoldReward::Hide() {
  SetActive(false);
  flying_resource->firework->Clear();
  GameTools::SetTweensToNull(
      true, {gold_tween_alpha(), gold_tween_pos(), gold_tween_scale(), alpha_group, flying_resource->icon_tween_scale});
}

void UIGoldReward::InitFlyingAnimation(const ITokens& token) {
  // No label is given, so Burst hands on an empty one for such tokens.
  flight = {token.ResourceFlyTarget(), token.ResourceFlyParticleSystem()};
}

// Uses the flight that the last Show or InitFlyingAnimation left, so one of them has to run
// before.
void UIGoldReward::FlyParticlesToObj(int count) {
  alpha_group->Restart(false);
  flying_resource->data_tween_alpha->Restart();
  HeaderFlight::Burst(*flying_resource, flight, count);
}

// The kinds -----------------------------------------------------------------------------------------------------------

void UIResourcesReward::Show(int count, Vec2 pos, std::string_view type, Vec2 scale, bool custom_pos) {
  art->Set(type);
  title->SetText(ResourceTags::GetNameOfResource(type));
  // The class name is needed: a plain Show with these arguments would call this same method
  // without end.
  UIGoldReward::Show(count, pos, type, scale, custom_pos);
}

void UIResourcesReward::Show(const ITokens& token, Vec2 pos, Vec2 scale, bool custom_pos) {
  art->Set(token);
  title->SetText(token.Title());
  UIGoldReward::Show(pos, token, scale, custom_pos);
}

void UIItemReward::Show(const ItemData::ShortData& item, Vec2 pos, Vec2 scale, bool custom_pos) {
  // An item without data gets an empty title and is still shown with its count.
  title->SetText(item.Data() ? item.Data()->name : "");
  art->Set(item);
  UIGoldReward::Show(item.count, pos, "item", scale, custom_pos);
}

void UIGemReward::SetGem(const GemData& gem) {
  art->Set(gem);
  title->SetText(Gems::GetGemName(gem.type));
  shardsLabel->SetText(Loc::Get("Осколки"));
  // A gem of size 0 stands for shards; any other size is a whole gem and hides the word.
  shardsLabel->SetActive(gem.size == 0);
}

void UIGemReward::Show(const GemData& gem, Vec2 pos, Vec2 scale, bool custom_pos) {
  SetGem(gem);
  UIGoldReward::Show(gem.count, pos, "gem", scale, custom_pos);
}

void UIGemReward::ShowInstant(const GemData& gem, Vec2 pos, Vec2 scale) {
  SetGem(gem);
  UIGoldReward::ShowInstant(gem.count, "gem", pos, scale);
}

void UIParticleReward::Show(const CardParticleData& particle, Vec2 pos, Vec2 scale, bool custom_pos) {
  title->SetText(CardDataCollection::GetCard(particle.cardId, 0, 1, 0, 0).name);
  art->Set(particle);
  // From a bonus of 1 on, the token turns into silver: the type "silver" picks the flight, and the
  // compensation label replaces the plain number, which is hidden. The count of shards isn't shown
  // then.
  bool isSilver = particle.silverBonus >= 1;
  maxLabel->SetActive(isSilver);
  silverCompensationLabel->SetActive(isSilver);
  shardsLabel->SetActive(!isSilver);
  value->SetActive(!isSilver);
  if (!isSilver) return UIGoldReward::Show(particle.count, pos, "particle", scale, custom_pos);
  UIGoldReward::Show(particle.silverBonus, pos, "silver", scale, custom_pos);
  silverCompensationLabel->GenerateLabelObjects(Format("[center][img=50]#SILVER#[/img][img=4]#SPACE#[/img]{0}[/center]",
                                                       FormatStringTool::ToStringWithSpaces(particle.silverBonus)));
}

void UIResource::Set(std::string_view type) {
  // Any type but gold and silver flies as experience.
  flight = HeaderFlight::Of(type == ResourceTags::Gold || type == ResourceTags::Silver ? type : ResourceTags::Exp);
  SetActive(true);
}

void UIResource::FlyParticlesToObj(int count, std::string_view type) {
  Set(type);
  // Goes off at once, without the swelling icon that Burst waits for, and hands on no counter
  // label.
  flying_resource->firework->Play();
  flying_resource->Play(count, flight.particles, flight.target);
}

void ReplayTweenOnEnable::OnEnabled() {
  // The tweens are looked up at each showing, so no reference to them is kept.
  GameTools::JustPlayTweenAnimationForward({object().Get<TweenAlpha>(), object().Get<TweenScale>()});
}
