/*
 * Fills the face of a won card and animates what it gains. Set stores the new data, stops the
 * effects of the previous card, and then writes texts, pictures and the idle animation.
 * SmallCardLevelProgressor sits on the same object and moves the bar by calling SetExp frame by
 * frame. Both share card_data_short, which SetLevel and SetExp keep up to date, and the bar is
 * worked out from the level stored there.
 */
#include "reward/widgets/UICardBase.h"

#include <algorithm>

#include "app/hud/CommonPanelHeader.h"
#include "base/SafeMath.h"
#include "cards/collection/views/ShownCard.h"
#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "reward/widgets/RewardStage.h"
#include "reward/widgets/UIFloatingCard.h"
#include "reward/widgets/UIRewardTopTape.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/effects/idle/AnimationIdle.h"
#include "ui/toolkit/effects/idle/AnimationIdleController.h"
#include "ui/toolkit/effects/once/AnimationBonusXP.h"
#include "ui/toolkit/effects/once/IAnimation.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {
std::string ShortAmount(int amount) { return StringTools::CookNumStringShort(amount, "", 10000); }
}  // namespace

std::string GainInWords(const char* term, int amount) {
  return Format(Loc::Get(term), "+" + FormatStringTool::ToStringWithSpaces(amount));
}

std::string ShortGainInWords(const char* term, int amount) { return Format(Loc::Get(term), "+" + ShortAmount(amount)); }

void UICardBase::Set(const RewardCard& data, std::optional<NotFoundCard> nfCard) {
  Set(*data.GetCardDataShort(), {data.silver, std::move(nfCard)});
}

void UICardBase::Set(const DataPool::CardDataShort& data, PanelData additional_data) {
  // This comes first because IsUnassembled reads it, and the blocks and the art below depend on
  // that answer.
  panel_data = std::move(additional_data);
  // Running effects are stopped before the data changes, or an old bar run would go on writing its
  // experience into the new card.
  Clear();
  card_data_short = data;
  CardData card = CardDataCollection::GetCard(data);
  // With no card data the texts and pictures stay as they were, though card_data_short already
  // holds the new values.
  if (card.id == 0) return;

  name->SetText(card.name);
  // The level goes before the experience: SetExp measures the bar and its text against the current
  // level.
  SetLevel(data.level);
  SetExp(data.exp);
  stat_damage->SetText(std::to_string(card.baseAttack));
  stat_health->SetText(std::to_string(card.baseHealth));
  stat_skill->SetText(std::to_string(card.castPower));
  // A power of 0 or a hidden power swaps the number and icon for the no_skill cap.
  bool hasSkill = card.castPower >= 1 && !card.hidePower;
  stat_skill->SetActive(hasSkill);
  skill_icon->SetActive(hasSkill);
  no_skill->SetActive(!hasSkill);
  blanket_attack->SetActive(data.id == kCardWithoutAttack);

  unassembledBlock->Set(panel_data.unassembledCard);
  unassembledBlock->SetActive(IsUnassembled());
  level_progress_cap->SetActive(IsUnassembled());
  ShowLooks();
  ShowIdleAnimation();
}

void UICardBase::ShowLooks() {
  const DataPool::CardDataShort& card = card_data_short;
  // A card that isn't assembled yet gets picture 0 in place of its own, while its frame and stars
  // still follow its data.
  art->SetArt(ArtCollection::GetBigSprite(IsUnassembled() ? 0 : card.id));
  form_card->SetArt(ArtCollection::GetBaseCardForm(card.is_gold));
  no_skill->SetArt(ArtCollection::GetBaseCardSkillCap(card.is_gold));
  level_frame->SetArt(ArtCollection::GetBaseCardLevelFrame(card.is_gold));
  stars->Set(card.evolution);
  quality_nest->SetActive(card.quality > 0);
  if (card.quality > 0) quality_sprite->SetArt(ArtCollection::GetCardQualityGem(card.quality));
}

void UICardBase::ShowIdleAnimation() {
  bool isGold = card_data_short.is_gold;
  // The same gold card keeps its running animation, so filling the face again doesn't start it
  // over. In other cases the old one is destroyed first, and only gold cards get a new one.
  if (animIdle && isGold && animIdle->CardId() == card_data_short.id) return;
  if (animIdle) animIdle->object().Destroy();
  if (!isGold) return;
  animIdle = AnimationIdleController::SetBaseCardIdleAnimation(art_panel->object(), card_data_short.id,
                                                               art->object().position, false, art->Size().x);
}

void UICardBase::Clear() {
  StopRoutines();
  // The progressor is a component of its own, so stopping this one's routines doesn't reach its
  // run.
  if (auto progressor = object().Get<SmallCardLevelProgressor>()) progressor->StopRoutines();
  // Flash may have left scale and colour tweens on these labels.
  for (const Ref<Label>& stat : {stat_damage, stat_health, stat_skill})
    GameTools::SetTweensToNull(false, {stat->object().GetAll<Tween>()});
  GameTools::SetTweensToNull(true, {level_up_glow, experience_label, shine_position});
  shine_scale->ToEnd();
  level_up_particle->Clear();
  level_up_explosion->Clear();
}

void UICardBase::SetLevel(int value) {
  card_data_short.level = value;
  level->SetText(std::to_string(value));
}

void UICardBase::SetExp(int value) {
  card_data_short.exp = value;
  // The value is the card's total experience, while the bar and text show only the part within the
  // level. If the level began at 500 and the next at 900, a total of 620 would read 120 / 400.
  level_progress->SetValue(CardDataCollection::GetLevelProgress(value, Level()));
  shine_animation->SetActive(level_progress->Value() == 1 && show_lvlup_shine);
  // The highest level has no next threshold to count towards, so a fixed text is set before the
  // lookup of level + 1.
  if (CardDataCollection::IsLevelMax(Level()))
    return exp_text->SetText(is_small_size ? Loc::Get("Макс. уровень") : Loc::Get("Максимальный уровень"));
  int reached = CardDataCollection::ReturnExpToLevel(Level());
  int next = CardDataCollection::ReturnExpToLevel(SafeAdd(Level(), 1));
  exp_text->SetText(Format(Loc::Get("Опыт") + ": {0} / {1}", ShortAmount(SafeSub(value, reached)),
                           ShortAmount(SafeSub(next, reached))));
}

void UICardBase::Flash(Label& stat, int value) {
  stat.SetText(std::to_string(value));
  // The colour to return to is a constant and not read from the label, which may still be tinted
  // by an earlier flash.
  Color rest = Color::Hex(0xfff6e0);
  stat.object().scale = {1.6f, 1.6f};
  stat.color = Color::Hex(0x6cff5a);
  TweenScale::Begin(stat.object(), 0.5f, {1, 1});
  TweenColor::Begin(stat.object(), 0.8f, rest);
}

std::string UICardBase::GainText(int exp) const {
  // Experience goes before silver, and silver before the note on maximum experience. With 0
  // experience and 300 silver the text is about the silver; an empty result means there is nothing
  // to tell.
  if (exp != 0) return GainInWords("0 опыта", exp);
  if (panel_data.silver > 0) return GainInWords("0 серебра", panel_data.silver);
  return card_data_short.exp == CardDataCollection::ReturnMaxExp() ? Loc::Get("Максимум опыта") : "";
}

void UICardBase::ShowExperienceLabel(bool show, int exp, bool with_particle) {
  if (!show) {
    // The tween's factor serves as the label's state, 1 for shown and 0 for hidden. Hiding works
    // only once the label is fully out; a call during its entrance is ignored.
    if (experience_label->Factor() != 1) return;
    experience_label->Restart(false);
    return new_exp_particle->Stop();
  }
  // This guard also keeps a repeated call from running the silver update below again while the
  // label is out or moving.
  if (experience_label->Factor() != 0 || experience_label->IsPlaying()) return;
  std::string text = GainText(exp);
  if (exp == 0 && panel_data.silver > 0) CommonPanelHeader::AnimatedSilverUpdate(panel_data.silver, true);
  experience_label->object().GetBelow<Label>()->SetText(text);
  if (text.empty()) return;
  experience_label->Restart();
  if (with_particle && panel_data.silver < 1) new_exp_particle->Play();
}

void UICardBase::LevelUp(float dur) {
  Ref<UIFloatingCard> floating = object().GetAbove<UIFloatingCard>();
  // A new card on a UIFloatingCard gets no level-up effect.
  if (!floating || !floating->is_new_card_tmp) LevelUpProcess(dur);
}

Routine UICardBase::LevelUpProcess(float dur) {
  // The duration only chooses between two forms: above 0.5 the explosion follows particles and
  // glow after one second, otherwise it plays at once.
  if (dur > 0.5f) {
    level_up_particle->Play();
    co_await Seconds{0.6};
    level_up_glow->Restart();
    co_await Seconds{0.4};
    level_up_glow->ToStart();
  }
  level_up_explosion->Play();
}

void UICardBase::ShowNewCardAnimation(bool show) { GameTools::SetObjActive(booster_radiance, show); }

void UICardBase::ChangeDepth(int count) {
  // Three neighbouring depths are taken, so 10 gives 10, 11 and 12. Other panels must keep clear
  // of all three.
  art_panel->depth = count;
  card_panel->depth = count + 1;
  particles_panel->depth = count + 2;
}

void UICardBase::IncrementParticlesCount() {
  if (IsUnassembled()) unassembledBlock->IncrementCounter(false);
}

// The bar -------------------------------------------------------------------------------------------------------------

Routine SmallCardLevelProgressor::ProgressTo(int exp, float duration, bool isBonusXP, int difExp) {
  UICardBase& view = card();
  // Both are read before the run, because SetExp overwrites the stored experience on each frame.
  const int before = view.card_data_short.exp, levelBefore = view.Level();
  // Under a UIFloatingCard the gain is worked out here and difExp is ignored; the other two
  // branches show difExp as a rising number.
  if (object().GetAbove<UIFloatingCard>()) {
    view.ShowExperienceLabel(true, SafeSub(exp, before), true);
  } else if (isBonusXP) {
    co_await BonusXP(difExp, 0.4f);
  } else {
    if (exp > before) view.new_exp_particle->Play();
    ProcessNumber(difExp, false);
  }

  // The bar moves for half the duration. With 0.6 it takes 0.3 seconds, and going from 100 to 300
  // it stands at 200 after 0.15. A duration of 0 skips the loop and so avoids dividing by zero.
  for (double passed = 0, time = duration / 2; passed < time;) {
    co_await NextFrame();
    passed += Clock::Delta();
    view.SetExp(static_cast<int>(std::lerp(before, exp, std::min(passed / time, 1.0))));
    // SetExp doesn't touch the level, so this passes only when something else has called SetLevel
    // during the run.
    if (view.Level() == levelBefore) continue;
    if (Ref<RewardStage> stage = object().GetAbove<RewardStage>()) stage->top_tape->Show_NewLevel();
  }
  // Sets the exact end value, also when the loop never ran.
  view.SetExp(exp);

  if (view.level_progress->Value() != 1) co_return;
  view.shine_animation->SetActive(true);
  GameTools::JustPlayTweenAnimationForward({view.shine_scale, view.shine_position});
  co_await Seconds{view.shine_position->duration};
  view.shine_animation->SetActive(false);
}

// The caller awaits this task, so the bar starts to move only after the delay, when the number is
// already rising.
Task<> SmallCardLevelProgressor::BonusXP(int difExp, float duration) {
  Object& sparks = card().new_exp_particle->object();
  AnimationBonusXP::ShowTripleXP(*sparks.Parent(), {0, sparks.position.y});
  co_await Seconds{duration};
  card().new_exp_particle_bonus->Play();
  ProcessNumber(difExp, true);
}

void SmallCardLevelProgressor::ProcessNumber(int value, bool isBonusXP) {
  // Each call makes a new label, so numbers from quick successive gains don't overwrite each
  // other.
  Label& number = Layout::Make<Label>(card().level_progress->object(), "UICardBase", "number");
  number.SetText(GainInWords("0 опыта", value));
  number.SetFontSize(isBonusXP ? 48 : 40);
  FloatUp(number, 130);
}

Routine FloatUp(Label& gain, float top) {
  for (float t = 0; t < 1; t += static_cast<float>(Clock::Delta())) {
    gain.object().position = {0, Mix(10.f, top, t)};
    // The rise is even but the fade starts slowly: halfway, with top at 130, the label is at 70
    // and still has 0.75 of its alpha.
    gain.alpha = 1 - t * t;
    co_await NextFrame();
  }
}
