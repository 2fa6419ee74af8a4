/*
 * Decides once a frame what the banner shows, by walking through the phases in `actual_string`.
 * `SetRoundText` starts the plate, whose timer leads on to ChooseCards; the opponent's turn sets
 * EnemyTurn, and from there the player's turn passes through MyTurn to ChooseCards. `OnFrame` asks
 * in a fixed order: whether everything must hide, whether the plate is up, and only then whose
 * turn it is.
 */
#include "fight/screen/table/FightCentralText_v3.h"

#include "base/Format.h"
#include "base/SafeMath.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "fight/lobby/result/UIFightVictory.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/table/UIFight.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace {

constexpr Color kOwn = Color::Hex(0xf7e8c6), kOnGold = Color::Hex(0x3a1e05), kOnRed = Color::Hex(0xfff6e0);
constexpr Color kGold = Color::Hex(0xffd56b), kRed = Color::Hex(0xff9d84);
constexpr float kPatience = -15;  // seconds after which a player who hesitates is reminded

std::string Moves(bool isBelow) {
  const FightFacts::EnemyData& below = FightFacts::bottom_enemy_data;
  std::string name = !isBelow ? FightFacts::current_enemy_data.name : below.Exists() ? below.name : Player::name();
  return Format(Loc::Get("Ходит 0"), name);
}

}  // namespace

// Texts are set before the banner is seen for the first time.

TweenScale& FightCentralText_v3::PlateTween() {
  auto& tween = big_round_obj->GetOrAdd<TweenScale>();
  tween.from = {0.4f, 0.4f};
  tween.curve = Curves::Get("jumping");
  tween.duration = 0.35f;
  return tween;
}

TweenScale& FightCentralText_v3::AttentionTween() {
  auto& tween = line->GetOrAdd<TweenScale>();
  tween.to = {1.1f, 1.1f};
  tween.duration = 0.4f;
  tween.style = Tween::Style::PingPong;
  return tween;
}

void FightCentralText_v3::OnEnabled() {
  Show(false, false);
  turnPlaybackLabel->SetActive(false);
}

void FightCentralText_v3::SetRoundText(int round, bool my_turn) {
  Ref<UIFight> fight = PanelOf<UIFight>();
  // The finish round itself is never played: if it is 11, round 10 is already the last. Without
  // the rules' state no round counts as last.
  bool isLast = fight->gm_my && round >= SafeSub(fight->gm_my->getGameRound()->getFinishRound(), 1);
  round_text->SetText(isLast ? Loc::Get("Последний раунд") : Format(Loc::Get("Раунд N"), round));
  saysTurn = !isLast && FightFacts::fightView.isNormalView();
  // Sets the colour too, so it runs even when one of the next lines replaces its words. Outside
  // one's own fight the mover's name comes after the goal and wins over it.
  SayTurn(my_turn);
  if (isLast) turn_under_round_text->SetText(Loc::Get(FightKind::Current().traits.lastRoundGoal));
  if (!FightFacts::fightView.isNormalView()) turn_under_round_text->SetText(Moves(my_turn));
  PlateTween().Restart();
  actual_string = StringType::Round;
  show_round_timer = show_round_time;
}

void FightCentralText_v3::SayTurn(bool isMine) {
  turn_under_round_text->SetText(Loc::Get(isMine ? "Ваш ход" : "Ход соперника"));
  turn_under_round_text->color = saysTurn ? (isMine ? kGold : kRed) : kOwn;
}

void FightCentralText_v3::SetPrimaryText(const std::string& text, bool force) {
  usual_text->SetText(text);
  is_force_text = force;
  // An unforced text changes the words alone. A forced one also takes the plate down and goes
  // straight to ChooseCards, with no time spent on MyTurn.
  if (!force) return;
  actual_string = StringType::ChooseCards;
  big_round_obj->SetActive(false);
  EndAttention();
  show_my_turn_timer = 0;
}

void FightCentralText_v3::ChangeDepth(int depth) { object().GetOrAdd<Panel>().depth = depth; }

void FightCentralText_v3::Show(bool plate, bool text) {
  big_round_obj->SetActive(plate);
  line->SetActive(text);
}

void FightCentralText_v3::EndAttention() { AttentionTween().ToStart(); }

void FightCentralText_v3::OnFrame() {
  Ref<UIFight> fight = PanelOf<UIFight>();
  // `is_my_turn` still holds the last frame's value, so its opposite is the new turn; it may be
  // updated only after this.
  if (is_my_turn != FightFacts::TurnWeSeeMy && saysTurn) SayTurn(!is_my_turn);
  is_my_turn = FightFacts::TurnWeSeeMy;
  ShowPlaybackTurn(*fight);
  // Comes before the plate's check, because that one runs the plate's timer: while the banner is
  // hidden, the plate loses none of its time.
  if (MustHide(*fight)) return Show(false, false);
  if (IsPlateUp()) return;
  usual_text->color = is_my_turn ? kOnGold : kOnRed;
  line->Get<Sprite>()->SetArt(is_my_turn ? "fight/turn-own" : "fight/turn-other");
  is_my_turn ? PlayMyTurn(*fight) : PlayEnemyTurn();
  if (!FightFacts::fightView.isNormalView()) line->SetActive(false);
}

void FightCentralText_v3::ShowPlaybackTurn(const UIFight& fight) {
  bool isShown = !FightFacts::fightView.isNormalView() && actual_string != StringType::Round &&
                 !fight.waiting_starting && !fight.is_preview && !FightFacts::FightWasFinishedActualy;
  turnPlaybackLabel->SetActive(isShown);
  if (isShown) turnPlaybackLabel->SetText(Moves(is_my_turn));
}

bool FightCentralText_v3::MustHide(const UIFight& fight) {
  if (fight.fightTutorials->IsShown() || fight.waiting_starting || fight.is_preview) return true;
  if (is_my_turn && fight.fight_animation->Count() >= 1 && actual_string != StringType::Round) return true;
  GameState state = StateMachine::State();
  if (fight.victory_screen->IsShown() || state == GameState::RewardTemp || state == GameState::ChampionshipReward ||
      state == GameState::TowerReward)
    return true;
  bool isReplay = FightFacts::fightView.isPlayback;
  // Outside a recording, a finished round hides the banner at once on the player's turn, but on
  // the opponent's only when no animation plays any more.
  if (fight.IsRoundFinished() && !isReplay && (is_my_turn || !fight.fight_animation->IsPlaying())) return true;
  return is_my_turn && (fight.animation_timer->IsFuseShown() || AnimationFightTimer::is_boom_animation);
}

bool FightCentralText_v3::IsPlateUp() {
  if (actual_string != StringType::Round) return false;
  if (show_round_timer <= 0) {
    // This frame still counts as the plate's, so the line appears in the next one.
    actual_string = StringType::ChooseCards;
    big_round_obj->SetActive(false);
  } else {
    show_round_timer -= static_cast<float>(Clock::Delta());
    Show(true, false);
  }
  return true;
}

void FightCentralText_v3::PlayMyTurn(const UIFight& fight) {
  auto passed = static_cast<float>(Clock::Delta());
  if (actual_string == StringType::EnemyTurn) {
    EndAttention();
    actual_string = StringType::MyTurn;
    show_my_turn_timer = show_my_turn_time;
    SetPrimaryText(Loc::Get("Ваш ход"), false);
  } else {
    line->SetActive(true);
    if (!is_force_text) {
      show_my_turn_timer -= passed;
      if (show_my_turn_timer <= 0) actual_string = StringType::ChooseCards;
    }
  }
  if (actual_string != StringType::ChooseCards) return;
  if (!fight.selected_card) usual_text->SetText(fight.FirstChoice());
  show_my_turn_timer -= passed;
  // The timer falls on below zero: from 2 to -15 it takes about 17 seconds in which the banner
  // isn't hidden, or 15 after a forced text. The check for a playing tween matters, since a
  // restart in every frame would hold the pulse at its beginning.
  if (show_my_turn_timer <= kPatience && !AttentionTween().IsPlaying()) AttentionTween().Restart();
}

void FightCentralText_v3::PlayEnemyTurn() {
  // The words are set only on the way into this phase; later frames just keep the line visible.
  if (actual_string == StringType::EnemyTurn) return line->SetActive(true);
  EndAttention();
  actual_string = StringType::EnemyTurn;
  SetPrimaryText(Loc::Get("Ход соперника"), false);
}
