/*
 * Covers how the table looks: its background, the sliding bars, the prompts and descriptions, and
 * the cards' shine, fading and marks. In each late frame the table is fitted to the screen, the
 * cards that may act are lit, the reward curtain is drawn, and then the waiting taps are taken.
 * Views 0 to 3 stand below and 4 to 7 above, and gm_my answers for the cards of both sides.
 * ShowWhatDiffers brings the views back in line with the rules.
 */
#include <algorithm>
#include <utility>

#include "base/Format.h"
#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "data/CardDescription.h"
#include "engine/drawing/Picture.h"
#include "engine/scene/Clock.h"
#include "engine/widgets/Dock.h"
#include "fight/animation/Motion.h"
#include "fight/engine/Crit.h"
#include "fight/lobby/result/UIFightVictory.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/panels/UIFightSettings.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"

// The room -----------------------------------------------------------------------------------------------------------

UIFight::FightBackgrounds UIFight::GetCurrentBackground(const EnemyData* enemy) const {
  bool isComputer = enemy && enemy->is_bot;
  // A background set by the kind of fight wins; without one, only a known bot opponent leads to
  // Exploration.
  return FightKind::Current().traits.background.value_or(isComputer ? FightBackgrounds::Exploration
                                                                    : FightBackgrounds::Arena);
}

void UIFight::SetBackground(FightBackgrounds back) {
  using Names = ArtCollection::FightBackgrounds;
  // Indexed by the value of the enum, so the order here must follow it.
  constexpr const char* kNames[] = {Names::Exploration, Names::Arena,  Names::Tournament, Names::Championship,
                                    Names::ClanWar,     Names::Towers, Names::IceArena};
  auto place = static_cast<std::size_t>(back);
  // A negative value becomes a huge size_t, so the single comparison catches both ends and falls
  // back to the first name.
  std::string art = ArtCollection::GetFightBackGround(kNames[place < std::size(kNames) ? place : 0]);
  // The same art again needs neither a new picture nor a release of unused ones.
  if (background->Art() == art) return;
  background->SetArt(art);
  Pictures::ReleaseUnused();
}

void UIFight::InitAsBackground(FightBackgrounds back) {
  Log::Write("INIT AS BACKGROUND");
  // While this is set, OnCardSelect lets a tap choose neither an actor nor a target.
  is_preview = true;
  running = {};
  AudioManager::StopBackground(*this);
  previewButtons->SetActive(false);
  NoteAnswer(true);
  SetBackground(back);
  InitCards();
  SetAllEmpty();
  SetAllDisabled();
  fight_animation->Stop();
  HideHeaderFooter();
  SetCurrentPlayer();
  fight_emotions->ClosePanel(true);
  fight_emotions->talk_btn->SetActive(false);
  ClearSelectedCards(false);
  text_center_animator->line->SetActive(false);
  animation_timer->Show(false);
  for (FightKind* kind : FightKind::All()) kind->ClearTable(*this);
  adminTools->SetActive(false);
  autofightButton->SetActive(false);
  resurrectCardsPanel->SetActive(false, false);
  SetSpellsStats(false, true);
  victory_screen->Hide();
  fightPlayback->Hide();
}

/// The players' bars slide in from beyond the screen.
void UIFight::WithBars(std::function<void(TweenPosition&)> act) {
  constexpr float kAway = 160;
  header->from = {0, kAway};
  footer->from = {0, -kAway};
  for (const Ref<TweenPosition>& bar : {header, footer}) {
    // What sticks to the edge must find it while the bar is in its place.
    Vec2 place = std::exchange(bar->object().position, bar->to);
    for (const Ref<Dock>& dock : bar->object().GetAllBelow<Dock>()) dock->Place();
    bar->object().position = place;
    // Set before act, which may start the slide straight away.
    bar->duration = 0.35f;
    bar->curve = Curves::Get("fast_to_slow");
    act(*bar);
  }
}

// Hiding also closes the emotions and their button; showing the bars leaves the button as it is.
void UIFight::ShowHideHeaderFooter(bool show) {
  WithBars([show](TweenPosition& bar) { bar.Restart(show); });
  if (show) return;
  fight_emotions->ClosePanel(true);
  fight_emotions->talk_btn->SetActive(false);
}

void UIFight::ResetHeaderFooter() { WithBars(&Tween::ToEnd); }
void UIFight::HideHeaderFooter() { WithBars(&Tween::ToStart); }

// Words --------------------------------------------------------------------------------------------------------------

std::string UIFight::FirstChoice() const {
  if (!FightKind::Current().HasTimeLeft()) return Loc::Get("Ваш ход");
  // Without rules nobody counts as fallen, and the prompt asks for a move.
  bool hasNobody = gm_my && GameRound::getAlive(gm_my->getMyDeck()) == 0;
  return Loc::Get(hasNobody ? "Выберите карту вместо погибшей" : "Выберите кем ходить");
}

// Goes from the earliest stage of a choice to the latest: no actor, an actor with nobody to aim
// at, no target yet, targets still missing. The test for an empty targeted_cards has to precede
// TargetsLeft, which reads its first element.
void UIFight::UpdateCentralText(bool) {
  auto say = [this](const std::string& text) { text_center_animator->SetPrimaryText(text, true); };
  if (!selected_card) {
    if (!waiting_starting) say(FirstChoice());
    return;
  }
  if (std::string why = WhyNobody(); !why.empty()) return say(why);
  if (targeted_cards.empty())
    return say(Loc::Get(selected_card->DrawsItsTargets(*gm_my) ? "Цель выберет случай: коснитесь любой"
                        : selected_card->HealsEveryone(*gm_my) ? "Лечит всех: коснитесь раненой"
                                                               : "Выберите цель"));
  int left = TargetsLeft();
  if (left < 1) return;
  say(Format(Loc::Get(StringTools::GetProperNumeralString(left, "Выберите еще 1 цель", "Выберите еще 2 цели",
                                                          "Выберите еще 5 целей")),
             left));
}

void UIFight::UpdateDescriptionText(IFightCard* card) {
  Log::Write("UpdateDescriptionText");
  // With nothing to describe, both panels leave. Otherwise just one side's panel is up at a time,
  // and showing it sends the other away.
  if (!card || card->Dead() || !card->Data() || !gm_my) {
    help_text->HideMy();
    return help_text->HideEnemy();
  }
  if (auto* slot = dynamic_cast<UIFightSpell*>(card)) {
    const GameManager& side = slot->isFriendly ? *gm_my : *gm_enemy;
    std::string text = SpellInfo::GetSpellDescription(side.getSpellCard(), true);
    slot->isFriendly ? help_text->ShowMySpell(text, slot->spellData.get())
                     : help_text->ShowEnemySpell(text, slot->spellData.get());
    return slot->isFriendly ? help_text->HideEnemy() : help_text->HideMy();
  }
  DescribeCard(*card->Data());
}

void UIFight::DescribeCard(const FightCardData& card) {
  constexpr int kAlchemist = 26, kNecromancer = 64, kSkeleton = 65;
  bool isBelow = card.place_id < 4;
  // May be null; then the numbers from the rules below are skipped and those of the view stand.
  const UserPvpCard* inRules = isBelow ? gm_my->getMyCard(card.position) : gm_my->getEnemyCard(card.position);

  // A card that has taken another's shape is described as that other card: id 26 with
  // change_card_id 40 reads the definition of 40.
  int shown = card.change_card_id != 0 ? card.change_card_id : card.id;
  CardData definition =
      CardDataCollection::GetCard(shown, static_cast<int>(card.exp_), static_cast<int>(card.level), 0, 0);
  // The text should speak of the damage on the table, not of the definition's own attack.
  definition.baseAttack = card.damage;
  // This card's text is about what it raises, so the attack and health come from the creature that
  // the rules would raise for it.
  if (shown == kNecromancer && inRules) {
    UserPvpCard raised = GameManager::getTournamentSkeleton(*inRules, current_enemy_data.tournament_type);
    definition.baseAttack = raised.getAttackOri();
    definition.baseHealth = raised.getHealthOri();
  }
  // The second argument tells that the shape was taken on by card 26; for other cards it is 0.
  auto descriptions =
      CardDescription::GetDescription(definition, card.change_card_id != 0 && card.id == kAlchemist ? kAlchemist : 0);

  DataPool::CardDataShort summary = Summary(card);
  // The numbers of this card come from the rules' copy instead of being worked out from its id and
  // level.
  if (card.id == kSkeleton && inRules) {
    summary.overrideAttack = inRules->getAttackOri();
    summary.overrideHealth = inRules->getHealthOri();
  }
  isBelow ? help_text->ShowMy(descriptions, summary) : help_text->ShowEnemy(descriptions, summary);
  isBelow ? help_text->HideEnemy() : help_text->HideMy();
}

DataPool::CardDataShort UIFight::Summary(const FightCardData& card) {
  DataPool::CardDataShort summary(card.id, static_cast<int>(card.exp_), static_cast<int>(card.level), card.evolution,
                                  card.quality, card.isGold);
  // The constructor doesn't take the critical's numbers, so they are added here; DescribeCard and
  // UpdateCritIcon both read them from the summary.
  summary.critValue = card.critValue;
  summary.critChance = card.critChance;
  summary.critK = card.critK;
  return summary;
}

// The cards ----------------------------------------------------------------------------------------------------------

void UIFight::OnLateFrame() {
  FitTable();
  ShowWhoMayAct();
  DrawCurtain();
  TakeEarlyTaps();
}

/// Rewards bring their own shade, and take it away again: between two of them the table must not shine through.
void UIFight::DrawCurtain() {
  constexpr float kDarkest = 0.85f, kSeconds = 2;
  bool isDrawn = StateMachine::State() == GameState::RewardTemp;
  // Darkens slowly and clears at once. Alpha grows by 0.5 a second and stops at 0.85 after 1.7
  // seconds; in any other state it is 0 in the same frame, so the next reward starts from clear
  // again.
  curtain->alpha = isDrawn ? std::min(kDarkest, curtain->alpha + static_cast<float>(Clock::Delta()) / kSeconds) : 0;
  curtain->SetActive(isDrawn);
}

/// As large as the players' bars and the buttons at its sides allow; the mat grows with the cards.
void UIFight::FitTable() {
  constexpr float kHalfHeight = 519, kBar = 86, kWidest = 1.25f;
  constexpr float kMat = 0.93f;  // up to this size of the cards the mat is as wide as the screen
  Ref<UIRoot> root = UIRoot::First();
  // Until there is a root, the table keeps its present scale.
  if (!root) return;
  Area screen = root->ScreenArea();
  // The nearer of the upper and lower edges decides. With both 605 away from the centre, (605 -
  // 86) / 519 gives a size of 1.
  float size = std::min(kWidest, (std::min(screen.top, -screen.bottom) - kBar) / kHalfHeight);
  table_root->scale = {size, size};
  // At a size of 1.116 the mat grows to 1.2; at 0.9 it stays at 1, so it doesn't shrink with the
  // cards.
  float mat = std::max(1.f, size / kMat);
  background->object().scale = {mat, mat};
}

/// Those that the player may move shine.
void UIFight::ShowWhoMayAct() {
  // Both the turn by the rules and the turn on show must be the player's, because the rules may
  // run ahead of the animation.
  bool isMyMove = MyTurn() && TurnWeSeeMy && !selected_card && !waiting_starting && !fight_animation->IsPlaying() &&
                  fightView.isNormalView() && !IsRoundFinished() && !FightWasFinishedActualy;
  for (const Ref<UIFightCard>& card : card_objects)
    if (card->object().IsActive()) card->SetReady(isMyMove && card->Friendly() && card->CanMove(*gm_my));
}

// Needs gm_my and filled card data in all eight views. Views whose card is missing from the rules
// are left alone.
void UIFight::ShowWhatDiffers() {
  for (int view = 0; view < 8; ++view) {
    UIFightCard& card = *card_objects[view];
    const UserPvpCard* rules =
        view < 4 ? gm_my->getMyCard(card_pos_transition[view]) : gm_my->getEnemyCard(card_pos_transition[view]);
    if (!rules) continue;
    // The rules are laid over a copy, so that what is on show remains there to compare with.
    FightCardData now = *card.card_data;
    now.Set(*rules, view);
    const FightCardData& seen = *card.card_data;
    // Only these fields call for a full Set. If they agree, a changed is_enabled is passed on by
    // itself and the card isn't built anew.
    if (seen.id == now.id && seen.position == now.position && seen.damage == now.damage && seen.health == now.health &&
        seen.is_dead == now.is_dead && seen.is_hidden == now.is_hidden && seen.is_shield == now.is_shield) {
      if (seen.is_enabled != now.is_enabled) card.SetEnabled(now.is_enabled);
      continue;
    }
    *card.card_data = now;
    card.Set(card.card_data);
  }
}

void UIFight::HideAllCards(bool immediate, float duration) {
  RemoveShieldsVisualization();
  RemoveIdleVisualization();
  if (immediate) return SetCardsAlpha(0);
  // The first card stands for all eight. Once a fade has lowered its alpha, another call doesn't
  // start a second fade over the first.
  if (card_objects[0]->Alpha() == 1) FadeCards(duration);
}

Routine UIFight::FadeCards(float duration) {
  // At a part of 0.25 the cards stand at an alpha of 0.75.
  co_await Motion::Play(duration, [this](float part) {
    for (const Ref<UIFightCard>& card : card_objects) card->SetAlpha(1 - part);
  });
}

void UIFight::SetCardsAlpha(float alpha) {
  // Zero does more than hide: shields go and each card is made ready to fall before it vanishes.
  // Other values change the alpha alone.
  if (alpha == 0) RemoveShieldsVisualization();
  for (const Ref<UIFightCard>& card : card_objects) {
    if (alpha == 0) card->PrepareCardToFall();
    card->SetAlpha(alpha);
  }
}

void UIFight::RemoveShieldsVisualization() {
  for (const Ref<UIFightCard>& card : card_objects) card->RemoveShieldVisualization();
}

void UIFight::RemoveIdleVisualization() {
  for (const Ref<UIFightCard>& card : card_objects)
    if (card->animIdle) card->animIdle->Hidden(true);
}

void UIFight::ShowCards(const CardViews& cards) {
  for (const Ref<UIFightCard>& card : cards) card->SetActive(true);
}

void UIFight::HideCards(const CardViews& cards) {
  for (const Ref<UIFightCard>& card : cards) card->SetActive(false);
}

void UIFight::UpdateCritIcon(bool active) {
  for (const Ref<UIFightCard>& card : card_objects) {
    // A card with explainsCritical above 0 keeps its icon even when the icons are switched off for
    // the rest.
    bool isShown = active || card->explainsCritical > 0;
    // Has to come before the art is tested, since a card without art for its critical must show no
    // icon.
    if (isShown) card->CrateCritIcon(Crit::GetCritIcon(Summary(*card->card_data)));
    card->CritIcon->SetActive(isShown && !card->CritIcon->Art().empty());
  }
}

void UIFight::SetSpellsStats(bool isActive, bool isHidden) {
  for (const Ref<TweenAlpha>& holder : {spellStatsHolder, enemySpellStatsHolder}) {
    holder->from = 0;
    holder->SetActive(isActive);
    // Being active and being transparent are set apart: a holder can be active at its start, at
    // alpha 0, ready for PlaySpellsStatsHolderAnimation to reveal it.
    isHidden ? holder->ToStart() : holder->ToEnd();
  }
}

void UIFight::PlaySpellsStatsHolderAnimation(bool reveal) {
  spellStatsHolder->Restart(reveal);
  enemySpellStatsHolder->Restart(reveal);
}

// Buttons ------------------------------------------------------------------------------------------------------------

void UIFight::OnMainPanel() { Queue(RequestTypes::MainMenu); }

void UIFight::OnLeave() {
  PlayClick();
  Queue(RequestTypes::FightPvP_Leave);
}

void UIFight::OnSettings() {
  if (FightWasFinishedActualy) return;
  PlayClick();
  ShowPanel<UIFightSettings>();
}

// The player's settings and the admin's are separate panels, and either may be open.
void UIFight::CloseSettings() {
  if (auto settings = ShownPanelOf<UIFightSettings>()) settings->SetActive(false);
  if (auto settings = ShownPanelOf<UIFightSettingsAdmin>()) settings->SetActive(false);
}

void UIFight::OnFightLog() {
  if (FightWasFinishedActualy) return;
  PlayClick();
  if (fight_log) fight_log->Show();
}
