/*
 * Shows one card's shared record on its widgets. Set binds a record and runs it through the single
 * setters, each of which lets the IFightCard base take the value and then redraws what depends on
 * it. Several setters end in the same few places: UpdateRoot chooses face, back or empty place,
 * ShowGlow the frames, and ShowHealthBar the bars. These read the record afresh, along with
 * isDying, showsGlow, isInDanger and barTint, so a value has to be stored before they are called.
 */
#include "fight/screen/cards/UIFightCard.h"

#include <algorithm>

#include "base/SafeMath.h"
#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "data/Gems.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/panels/UIFightSettings.h"
#include "fight/screen/table/UIFight.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/effects/idle/AnimationIdleController.h"

namespace {

constexpr Color kWhite{}, kRaisedInk{120, 255, 110}, kLoweredInk{255, 105, 90};
constexpr Color kWell = Color::Hex(0x6ccf4a), kHurt = Color::Hex(0xf0a63a), kDying = Color::Hex(0xe8483a);
constexpr Color kPoison = Color::Hex(0x8a4fd0), kInHand = Color::Hex(0xffd56b);
constexpr float kArtPart = 0.921875f;  // of the picture's own size
constexpr int kPhoenix = 48;           // rises by itself, once
constexpr int kAlchemist = 26, kTwoFaced = 58;

/// Frames by a card's quality; golden cards have their own.
std::string FrameOf(const FightCardData& card) {
  constexpr const char* kFrames[] = {"cards/frame-common", "cards/frame-uncommon", "cards/frame-rare",
                                     "cards/frame-epic", "cards/frame-legendary"};
  // Both ends of the index are guarded: quality below 1 leaves here, and min caps the rest, so 1
  // takes the uncommon frame and 7 the legendary one.
  if (card.isGold || card.quality < 1) return ArtCollection::GetFightCardBaseForm(card.isGold);
  return kFrames[std::min(card.quality, 4)];
}

// Multiplies channel by channel, so a tint of 255 changes nothing. A red of 108 under a tint of
// 193 becomes 108 * 193 / 255 = 81. A bar without a "fill" child is left as it is.
void Paint(ProgressBar& bar, Color color, Color tint) {
  auto times = [](int a, int b) { return static_cast<std::uint8_t>(a * b / 255); };
  if (Ref<Object> fill = bar.object().Find("fill"))
    fill->widget()->color = {times(color.r, tint.r), times(color.g, tint.g), times(color.b, tint.b)};
}

// Goes the given part of the way to 255 and cuts off the fraction: 102 with 0.6 gives 102 + 91.8,
// so 193. The koef must lie between 0 and 1 for the result to fit a byte.
std::uint8_t CorrectColorByteBrightness(int channel, float koef) {
  return static_cast<std::uint8_t>(channel + (255 - channel) * koef);
}

bool HidesAttack(int id) { return id == UIFightCard::kMirrorPhantom || id == UIFightCard::kReflected; }

}  // namespace

void UIFightCard::OnEnabled() { EndMotions(); }

void UIFightCard::OnChoose() {
  if (on_select) on_select(*this);
}

// The order matters. `card` below refers to the live record, so what SetDead clears, health and
// shield, is already cleared when the later lines read it. SetEnabled comes before SetHealth
// because it sets the tint that the bars are painted with.
void UIFightCard::Set(std::shared_ptr<FightCardData> data) {
  card_data = std::move(data);
  // Comes before the check for an empty place, so the crit info gets the new record in either
  // case.
  AdmCritInfo->Set(*this);
  bool isThere = card_data->id != 0;
  object().SetActive(isThere);
  if (!isThere) return;

  FightCardData& card = *card_data;
  EndMotions();
  ResetTextAnimations();
  SetAdvancedVisualization(UIFightSettings::TokenVisualization());
  form->SetArt(FrameOf(card));
  SetHidden(card.is_hidden);
  SetEnemyHighlighting(false);
  SetSelected(card.is_selected);
  SetEnabled(card.is_enabled);
  // A first assumption, until SetInDanger says otherwise. It has to stand before SetCanBeTargeted
  // and SetGlow, which choose the frame's color by it.
  isInDanger = !Friendly();
  SetCanBeTargeted(card.can_be_targeted);
  SetDead(card.is_dead);
  // ShowShield makes a shield only while none is held, so the former card's has to go before
  // SetShield.
  RemoveShieldVisualization();
  SetShield(card.is_shield);
  SetAttack(card.damage);
  SetHealth(card.health);
  SetSkill(card.skill);
  SetCritK(card.critK);
  SetGlow(card.glow);

  level_value->SetText(std::to_string(CardDataCollection::CalculateLevel(static_cast<int>(card.exp_))));
  test_position->SetText(std::to_string(card.position));
  art_top_sprite->SetArt(ArtCollection::GetTopSprite(card.id, card.skinId));
  // Brings the picture back to its own size before it is scaled, or each new binding would shrink
  // it further. A picture 256 wide ends at 236.
  art_top_sprite->MakePixelPerfect();
  Vec2 size = art_top_sprite->Size() * kArtPart;
  art_top_sprite->SetSize(static_cast<int>(size.x), static_cast<int>(size.y));
  art_top_sprite->mirror = card.fliped_art ? Mirror::Horizontal : Mirror::None;
  // Our pictures fill their frame, so a mirrored one stays in its place.
  Vec3 place = ArtCollection::GetFullTopPosition(card.id, false);
  art_top_sprite->object().position = {place.x, place.y};
  unknown_root->SetArt(ArtCollection::GetCardBack(card.cardBackId));

  quality_sprite->SetActive(card.quality > 0);
  quality_sprite->SetArt(ArtCollection::GetCardQualityGem(card.quality));
  quality_particle->color = Gems::GetGemColor(card.quality);
  cardStars->Set(card.evolution);
  show_bubble->boardPosition = card.place_id % 2 == 0 ? 0 : 2;  // it leans toward the middle of the table
  show_bubble->DropSpeachText();
  SetSkullMark(false);

  // The idle animation was made for the former card's id and mirroring, so it is replaced. The new
  // one is given is_enabled directly, because SetEnabled above could reach only the old one.
  if (animIdle) animIdle->object().Destroy();
  if (card.isGold)
    animIdle =
        AnimationIdleController::SetIdleAnimation(art_top_sprite->object(), card.id, card.fliped_art, card.is_enabled);

  AttackParticles(false);
  HealthParticles(false);
  SetCardHardcoded();
}

/// What only certain cards show.
void UIFightCard::SetCardHardcoded() {
  cardUniqueElements->ClearAll();
  // The one place that also takes the blanket away; SetAttack only puts it on.
  blanket_attack->SetActive(HidesAttack(card_data->id));
  cardUniqueElements->SetElement("alchemy", card_data->change_card_id);
}

// Also the place of rest to which EndMotions returns the card and on which a fall ends.
void UIFightCard::SetDefaultPosition(Vec2 place) { object().position = card_default_pos = place; }

// Places 0 to 3 are the bottom side. If someone other than the player sits there, no card counts
// as friendly.
bool UIFightCard::Friendly() const { return FightFacts::BottomPlayerId() == Player::id && card_data->place_id < 4; }

// Face and back ------------------------------------------------------------------------------------------------------

bool UIFightCard::IsFaceShown() const { return Friendly() || !Hidden() || FightFacts::fightView.isPlayback; }

// A dead card gets neither back nor bars, so ShowFace(false) leaves its place empty.
void UIFightCard::ShowFace(bool face) {
  unknown_root->SetActive(!face && !Dead());
  card_root->SetActive(face);
  bars->SetActive(face && !Dead());
  unknown_label->SetActive(face && Hidden() && !Dead());
}

void UIFightCard::UpdateRoot() {
  // The record already says dead while the face must still be seen fading. Dying and EndMotions
  // clear the flag and call this again.
  if (isDying) return;
  // A dead card that can be targeted is not gone: it keeps its face at half alpha so that it can
  // be chosen.
  bool isGone = Dead() && !CanBeTargeted();
  ShowFace(IsFaceShown() && !isGone);
  card_root->alpha = Dead() ? 0.5f : 1;
  unknown_shadow->SetActive(!Dead());
  SetChangable(IsFaceShown() && isGone);
}

void UIFightCard::SetHidden(bool value) {
  IFightCard::SetHidden(value);
  UpdateRoot();
  ShowGlow();
}

void UIFightCard::SetDead(bool value) {
  IFightCard::SetDead(value);
  if (value) {
    // Death changes the numbers too, not just the look. Coming back to life restores neither
    // health nor shield, so the caller has to set them.
    SetHealth(0);
    SetShield(false);
  } else {
    // Has to be cleared before UpdateRoot, which does nothing while it is set. A running Dying
    // also stops changing the card once it sees this.
    isDying = false;
  }
  UpdateRoot();
  ShowGlow();
}

// Two answers come out of this: `allowed` shows the button at all, and `isNow` makes it usable. On
// the opponent's turn the button stays in view but grey.
void UIFightCard::SetChangable(bool value) {
  const FightCardData& card = Shown();
  bool allowed = value && card.id != 0 && FightFacts::fight_status.isResurectAllowed() && Friendly() &&
                 FightFacts::fightView.isNormalView();
  allowed = allowed && FightKind::Current().HasCardToSummon();
  bool isCopy = card.change_card_id == kPhoenix && (card.id == kAlchemist || card.id == kTwoFaced);
  // The phoenix, and the two cards that have changed into it, get the button only once their skill
  // is down to 0.
  if (card.id == kPhoenix || isCopy) allowed = allowed && card.skill < 1;

  Ref<UIFight> fight = PanelOf<UIFight>();
  bool isNow = allowed && fight && fight->MyTurn();
  IFightCard::SetChangable(isNow);
  changeCardButton->SetActive(allowed);
  changeCardButton->color = isNow ? kWhite : Color{150, 150, 150};
}

void UIFightCard::SetAlpha(float alpha) { object().GetOrAdd<Panel>().alpha = alpha; }

void UIFightCard::SetAdvancedVisualization(bool value) {
  statsObject->SetActive(value);
  level_sprite->SetActive(!value);
}

// Marks --------------------------------------------------------------------------------------------------------------

void UIFightCard::SetSelected(bool value) {
  IFightCard::SetSelected(value);
  ShowLift(value);
  ShowGlow();
}

bool UIFightCard::TopMost() const { return Depth() > 0; }

void UIFightCard::SetTopMost(bool value) { SetDepth(value ? kLiftedDepth : 0); }

void UIFightCard::SetEnabled(bool value) {
  IFightCard::SetEnabled(value);
  // DefaultColor reads is_enabled from the record, so the base setter has to run first.
  SetTokenColor(DefaultColor());
  resting->SetActive(!value);
  if (animIdle) animIdle->Enable(value);
  cardStars->SetCritBoostParticles(Shown().critK > 0, value);
}

// Moves the card by one frame's step, so it must be called every frame. At 0.05 seconds a frame
// the step is 3, and the card rises to 3, 6 and then 7, where the clamp holds it; a card that
// isn't ready sinks the same way.
void UIFightCard::SetReady(bool value) {
  constexpr float kHigher = 7, kSpeed = 60;  // units, units a second
  bool isReady = value && !Dead();
  ready_glow->SetActive(isReady);
  float step = static_cast<float>(Clock::Delta()) * kSpeed;
  raised->position.y = std::clamp(raised->position.y + (isReady ? step : -step), 0.f, kHigher);
}

void UIFightCard::SetTokenColor(Color color) {
  for (const Ref<Sprite>& sprite : {form, art_top_sprite, unknown_root, quality_sprite, level_sprite})
    sprite->color = color;
  cardStars->SetColor(color);
  level_value->alpha = color == kWhite ? 1 : 0.4f;
  barTint = CorrectColorBrightness(color, 0.6f);
  // Takes the values that the bars show now rather than the record's, so a new tint doesn't make a
  // sliding bar jump.
  ShowHealthBar(healthbar->Value(), poisonbar->Value());
}

Color UIFightCard::CorrectColorBrightness(Color color, float koef) {
  return {CorrectColorByteBrightness(color.r, koef), CorrectColorByteBrightness(color.g, koef),
          CorrectColorByteBrightness(color.b, koef), color.a};
}

void UIFightCard::SetCanBeTargeted(bool value) {
  // Asked before the base setter, while CanBeTargeted still gives the old answer. A card that
  // neither was nor becomes a target is skipped, since Tremble(false) would also cut off a shock
  // in progress.
  if (value || CanBeTargeted()) Tremble(value);
  IFightCard::SetCanBeTargeted(value);
  UpdateRoot();
  ShowGlow();
}

void UIFightCard::SetSkullMark(bool value) {
  IFightCard::SetSkullMark(value);
  skull_mark->SetActive(value);
}

void UIFightCard::SetGlow(bool value) {
  IFightCard::SetGlow(value);
  // ShowGlow looks at this copy and not at the record, which lets SetGlowAnimated change the
  // record first and the view later.
  showsGlow = value;
  ShowGlow();
}

/// In hand golden, and so is a target once it is chosen; before, it is red when it would be hurt and green when helped.
void UIFightCard::ShowGlow() {
  // A selected card is golden whatever showsGlow says. With showsGlow set, an opponent's card in
  // danger lights glow_red; as a target without it, the same card has a red glow_target, which
  // turns golden when showsGlow is set.
  glow_green->SetActive(Selected() || (showsGlow && !isInDanger));
  glow_green->widget()->color = Selected() ? kInHand : kWell;
  glow_red->SetActive(showsGlow && isInDanger && !Dead());
  glow_target->SetActive(CanBeTargeted());
  glow_target->widget()->color = showsGlow ? kInHand : isInDanger ? kDying : kWell;
}

void UIFightCard::SetEnemyHighlighting(bool value) { enemy_highlight->SetActive(value && Friendly()); }

void UIFightCard::SetShield(bool value) {
  IFightCard::SetShield(value);
  ShowShield(value);
}

void UIFightCard::CrateCritIcon(int id) {
  // An id without an icon keeps the picture that was there.
  std::string icon = ArtCollection::GetCritIconFight(id);
  if (!icon.empty()) CritIcon->SetArt(icon);
}

// Numbers ------------------------------------------------------------------------------------------------------------

void UIFightCard::SetAttack(int value) {
  IFightCard::SetAttack(std::max(0, value));
  const FightCardData& card = Shown();
  // The color is chosen against damage_ori as it stands now: with an original of 5, an attack of 7
  // is raised and one of 3 lowered.
  damage_value->color = card.damage > card.damage_ori   ? kRaisedInk
                        : card.damage < card.damage_ori ? kLoweredInk
                                                        : kWhite;
  bool isSecret = card.id == kMirrorPhantom;
  damage_value->SetText(isSecret ? "" : std::to_string(card.damage));
  if (isSecret) blanket_attack->SetActive(true);
}

// A lower maximum is booked as poison while health_max stays. With health_max 20, a value of 15
// adds 5 to the poison. Nothing is redrawn here; the bars follow with the next change of health.
void UIFightCard::SetHealthMax(int value) {
  // Life that a poison has taken away leaves its place on the bar.
  if (value < card_data->health_max)
    card_data->poison = SafeAdd(card_data->poison, SafeSub(card_data->health_max, value));
  else card_data->health_max = value;
}

void UIFightCard::SetHealth(int value, int healthMax, int poison) {
  // Both go in before the health, which is limited by the maximum and drawn together with the
  // poison.
  card_data->poison = poison;
  card_data->health_max = healthMax;
  SetHealth(value);
}

void UIFightCard::SetHealth(int value) {
  // A count still running would write its older numbers over the new one.
  StopHealth();
  IFightCard::SetHealth(std::max(0, std::min(value, HealthMax())));
  health_value->SetText(std::to_string(Health()));
  // The second bar reaches as far as health and poison together, so the part past the first bar is
  // the poison. With 12 health, 5 poison and a maximum of 20 the bars stand at 0.6 and 0.85.
  ShowHealthBar(PartOfHealth(Health()), PartOfHealth(SafeAdd(Health(), Shown().poison)));
}

float UIFightCard::PartOfHealth(int value) const {
  // A maximum of 0 gives an empty bar instead of a division by zero.
  return HealthMax() > 0 ? static_cast<float>(value) / static_cast<float>(HealthMax()) : 0;
}

void UIFightCard::ShowHealthBar(float health, float healthAndPoison) {
  healthbar->SetValue(health);
  poisonbar->SetValue(healthAndPoison);
  // The limits belong to the lower color: 10 of 20 is already orange, and 5 of 20 is red and turns
  // on the danger mark as well.
  Paint(*healthbar, health > 0.5f ? kWell : health > 0.25f ? kHurt : kDying, barTint);
  Paint(*poisonbar, kPoison, barTint);
  danger->SetActive(health <= 0.25f && !Dead());
}

void UIFightCard::SetSkill(int value) {
  IFightCard::SetSkill(value);
  skill_value->SetText(std::to_string(value));
  skill_sprite->SetActive(value >= 1 && !Shown().is_hidePower);
}

void UIFightCard::SetCritK(int value) {
  card_data->critK = value;
  cardStars->SetCritBoostParticles(value > 0, Enabled());
}
