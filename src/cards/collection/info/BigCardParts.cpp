/*
 * Fills and moves the parts around a big card: the description scroll, the shard counter and a
 * two-line footer. The scroll stacks its lines upwards from a fixed lowest place, and their number
 * sets how far it slides out. `Set` therefore has to run before `Play` or `SetScroll` can show the
 * right length. The shard counter keeps its own two numbers, so that flying shards can raise it
 * one by one.
 */
#include "cards/collection/info/BigCardParts.h"

#include "base/Format.h"
#include "base/SafeMath.h"
#include "data/ArtCollection.h"
#include "data/CardDescription.h"
#include "shell/AudioManager.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/effects/AnimationCurvesCollection.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {

constexpr Vec2 kLastLine{-150, -50};
constexpr float kLineHeight = 60, kUnrolling = 0.5f;

void Swell(Object& text) {
  text.scale = {1, 1};
  TweenScale::Begin(text, 0.4f, {1.2f, 1.2f}).curve = Curve({{0, 0}, {0.3f, 1}, {1, 0}});
}

}  // namespace

// Labels and icons are indexed by `Line`, so both lists need the order of that enum. A line
// without content stays hidden and takes no room. Data with id 0 leaves the scroll untouched.
void UIBigCardDescription::Set(const CardData& data, const DataPool::CardDataShort& shortData,
                               const Crit::DescriptionParams& evolutionParams, const std::string& qualityColor) {
  if (data.id == 0) return;
  auto [attack, skill] = CardDescription::GetDescription(data, 0);
  stringsCount = 0;
  for (const Ref<Label>& label : labels) label->SetActive(false);

  // From the lowest line up.
  if (shortData.quality >= 1)
    AddLine(Quality, Format(Loc::Get("+0 к мане за ход"), Format("{0}{1}[FFFFFF]", qualityColor, shortData.quality)),
            "");
  if (shortData.evolution >= 1) {
    int icon = Crit::GetCritIcon(shortData);
    AddLine(Evolution, Crit::GetCritDescription(shortData, false, evolutionParams), ArtCollection::GetCritIcon(icon));
    icons[Evolution]->object().position.x = icon == 3 ? -50 : -48;
  }
  if (skill) AddLine(Skill, skill->description, ArtCollection::GetAttackTypeIcon(skill->icon_index));
  // Taken before the attack is added, so that line doesn't count towards the length. With a skill
  // and a quality line `stringsCount` is 2 and the scroll slides to -228; with neither it slides
  // to -108.
  tweenPosScroll->to = {0, -kLineHeight * static_cast<float>(stringsCount) - 108};
  if (attack) AddLine(Attack, attack->description, ArtCollection::GetAttackTypeIcon(attack->icon_index));

  tweenPosScroll->duration = shadowTween->duration = kUnrolling;
  tweenPosScroll->curve = AnimationCurvesCollection::FastToSlow();
  shadowTween->from = 0;
  tweenPosScroll->Sample(tweenPosScroll->Factor());  // an open scroll takes its new length
}

void UIBigCardDescription::AddLine(Line line, const std::string& text, const std::string& icon) {
  labels[line]->SetText(text);
  labels[line]->SetActive(true);
  // The first line added stands at -50, the second at 10 and the third at 70. An empty icon, as
  // for quality, leaves the sprite alone.
  labels[line]->object().position = kLastLine + Vec2{0, kLineHeight * static_cast<float>(stringsCount++)};
  if (!icon.empty()) icons[line]->SetArt(icon);
}

void UIBigCardDescription::OverrideSkill(const CardData& data) {
  // The result of `GetDescription` has the attack at 0 and the skill at 1, as in `Line`. A card
  // without a skill keeps the label's text.
  if (auto skill = CardDescription::GetDescription(data, 0)[Skill]) labels[Skill]->SetText(skill->description);
}

TweenPosition& UIBigCardDescription::tweenPosCard() { return object().Parent()->GetOrAdd<TweenPosition>(); }

// Takes x from where the card stands now, so the card must be in its place before this is called.
// The rise is 52 units, in the same time and curve as the scroll.
void UIBigCardDescription::UpdateCardTweenPosition() {
  TweenPosition& rise = tweenPosCard();
  float x = rise.object().position.x;
  rise.from = {x, 90};
  rise.to = {x, 142};
  rise.duration = kUnrolling;
  rise.curve = AnimationCurvesCollection::FastToSlow();
}

void UIBigCardDescription::Play(bool forward, bool animateCardPos) {
  GameTools::Tweens tweens{tweenPosScroll, shadowTween};
  if (animateCardPos) tweens.emplace_back(tweenPosCard());
  if (forward) GameTools::JustPlayTweenAnimationForward(tweens);
  else GameTools::JustPlayTweenAnimationReverse(tweens);
}

void UIBigCardDescription::Reset(bool topPos) {
  // The card's own tween is set apart from the scroll's, since the card can stand at the top while
  // the scroll is closed.
  GameTools::SetTweensToNull(!topPos, {tweenPosCard()});
  SetScroll(false);
}

void UIBigCardDescription::SetScroll(bool visible) {
  GameTools::SetTweensToNull(!visible, {tweenPosScroll, shadowTween});
}

void UIBigCardDescription::Emphasize(Line line) {
  // A hidden line gives neither sound nor swelling.
  if (!labels[line]->object().IsActive()) return;
  AudioManager::Play(AudioList::CardStatUp);
  Swell(labels[line]->object());
}

void UIBigCardUnassembled::Set(const std::optional<NotFoundCard>& data) {
  // Without data the old numbers stay; `BigCard::Set` hides the block in that case.
  if (!data) return;
  currentParticles = data->currParticles;
  requiredParticles = data->particles;
  if (data->data) cardParticle->SetCard(data->data->id);
  SetCountLabel(currentParticles, requiredParticles);
  // A tween of no duration takes the place of a swell that may still be running and puts the size
  // back.
  TweenScale::Begin(countLabel->object(), 0, {1, 1});
}

// Writes the text alone and leaves the stored counts as they are, so after `SetCountToMax` the
// next increment still goes on from `currentParticles`.
void UIBigCardUnassembled::SetCountLabel(int current, int required) {
  countLabel->SetText(Format(Loc::Get("0 из 1"), FormatStringTool::ToStringWithSpaces(current) + "[BBBBBB]",
                             "[FFFFFF]" + FormatStringTool::ToStringWithSpaces(required)));
}

void UIBigCardUnassembled::IncrementCounter(bool withAnimation) {
  if (withAnimation) Swell(countLabel->object());
  currentParticles = SafeAdd(currentParticles, 1);
  SetCountLabel(currentParticles, requiredParticles);
}

Vec2 UIBigCardUnassembled::GetParticlePosition() const { return cardParticle->object().position; }

void CardInfoFooterDescription::SetDescription(const CardData& card_data) {
  if (card_data.id == 0) return;
  auto lines = CardDescription::GetDescription(card_data, 0);
  for (std::size_t i = 0; i < std::min(lines.size(), descriptionSprites.size()); ++i) {
    descriptionSprites[i]->SetActive(lines[i].has_value());
    // The first sprite's height is decided by the last pass: with a second line it moves up to 16,
    // without one it drops to -11, nearer the middle.
    descriptionSprites[0]->object().position = {-207, lines[i] ? 16.f : -11.f};
    if (!lines[i]) continue;
    descriptionSprites[i]->SetArt(ArtCollection::GetAttackTypeIcon(lines[i]->icon_index));
    descriptionLabels[i]->SetText(lines[i]->description);
  }
}
