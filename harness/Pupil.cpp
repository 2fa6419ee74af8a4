/*
 * Plays the game through taps, as someone following the tutorial would. `PlayUntil` lets frames
 * pass, checks its condition and then calls `Act` for one move, over and over. A move goes to a
 * shown reward first, then to what a lesson asks for, and otherwise to plain play, which answers
 * what is on the screen or travels on. Taps outside lessons mostly go through `TapIfFree`, which
 * first asks the touch code whether the target can be reached. A pupil who makes no progress is
 * reported as a problem.
 */
#include "harness/Pupil.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>

#include <fmt/format.h>

#include "app/popups/UINewLevel.h"
#include "data/Bosses.h"
#include "engine/scene/Clock.h"
#include "engine/system/Window.h"
#include "engine/widgets/Touch.h"
#include "fight/screen/table/UIFight.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/BackKey.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "tutorial/UITutorial.h"
#include "tutorial/lessons/CardWalk.h"

namespace {

// Also the measure of progress: `PlayUntil` compares this string between moves, and a change in
// any part of it restarts the clock for being stuck.
std::string WhereThePupilIs() {
  Ref<UITutorial> overlay = PanelOf<UITutorial>();
  const RewardAnimationState* step = overlay->CurrentStep();
  std::string stages;
  for (auto [lesson, stage] : Lessons::stages)
    if (stage > 0) stages += fmt::format(" {}:{}", static_cast<int>(lesson), stage);
  return fmt::format("{}, {} bosses, lesson {} at {}, stages{}", NameOf(StateMachine::State()), Bosses::beaten,
                     static_cast<int>(Lessons::running), step ? TypeName(typeid(*step)) : "no step", stages);
}

/// In the order of reading: of several wares, the first is the free one.
bool ComesFirst(const Object& a, const Object& b) {
  // Larger y comes first, then smaller x. Rounding puts objects at 100.2 and 99.8 into one row,
  // where x decides.
  return std::pair(-std::lround(a.position.y), a.position.x) < std::pair(-std::lround(b.position.y), b.position.x);
}

Ref<Object> HitAt(Vec2 scenePlace) { return Touch::Hit(Window::SceneToPixel(scenePlace)); }

}  // namespace

Pupil::Pupil(HeadlessGame& game) : game(game) {
  failed = EventList::TutorialFailed.Subscribe([this](std::string reason) {
    failures.push_back(fmt::format("{}: {}", static_cast<int>(Lessons::running), reason));
  });
}

bool Pupil::PlayUntil(const Driver::Condition& condition, double seconds) {
  constexpr double kLongestFight = 240;
  const double start = Clock::Real();
  std::string place;
  // Ends when the whole time is up or when nothing has changed for 240 seconds, whichever is
  // sooner. As `Act` is the loop's step, the condition has been looked at before every move.
  for (double since = start; Clock::Real() < std::min(start + seconds, since + kLongestFight); Act()) {
    // With the default pause of 0.5 and frame of 0.1, five frames pass before a move.
    for (double looked = 0; looked < pause; looked += frame) {
      if (condition()) return true;
      game.Frames(1, frame);
    }
    if (condition()) return true;
    if (std::string now = WhereThePupilIs(); now != place) {
      place = now;
      since = Clock::Real();
      if (std::getenv("TELL")) std::printf("%6.1f %s\n", since, place.c_str());
    }
  }
  Problems::Report(fmt::format("the pupil is stuck after {:.0f} seconds: {}", Clock::Real() - start, place));
  return false;
}

bool Pupil::PlayUntil(Lesson lesson, int stage, double seconds) {
  auto isReached = [=] {
    return Lessons::IsComplete(lesson, stage) && (stage < Lessons::kComplete || Lessons::running != lesson);
  };
  return PlayUntil(isReached, seconds);
}

bool Pupil::PlayUntilSaid(const std::string& key, double seconds) {
  std::string text = Loc::Get(key);
  // Keeps what precedes the first placeholder, as the screen shows that filled in: "Well done,
  // {0}!" becomes "Well done, ". Without a brace, `min` turns `npos` into the length and nothing
  // is erased.
  text.erase(std::min(text.find('{'), text.size()));
  Ref<UITutorialNarrator> narrator = PanelOf<UITutorial>()->narrator;
  bool isSaid =
      PlayUntil([&] { return narrator->isBubbleOpen && narrator->textLabel->PlainText().starts_with(text); }, seconds);
  game.Run(0.6);
  return isSaid;
}

void Pupil::Act() {
  Ref<UITutorial> overlay = PanelOf<UITutorial>();
  if (ShownPanelOf<UIReward_v03>()) return PlayPlainly();  // no lesson lies over it
  if (FollowLesson(*overlay)) return;
  if (StateMachine::State() == GameState::CardInfo && CardWalk::IsResultShown()) return TapAt({0, -0.9f});
  // While this collider is active and no lesson asks for a tap, the pupil just waits.
  if (!overlay->blockCollider->IsActive()) PlayPlainly();
}

// True means that this move belongs to the lesson, even if nothing was tapped; `Act` then leaves
// plain play alone.
bool Pupil::FollowLesson(UITutorial& overlay) {
  Ref<UITutorialHighlightHole> hole;
  for (const auto& open : overlay.shadow->object().GetAllBelow<UITutorialHighlightHole>(false))
    if (open->TakesTaps() && (!hole || ComesFirst(open->object(), hole->object()))) hole = open;
  if (hole && hole->object().scale.x < 0.99f) return true;  // it is still opening
  // Past this line, a case that is neither the name nor a tap anywhere must have a hole, which the
  // last branch relies on.
  if (!hole && !overlay.nameScroll->IsShown() && !overlay.WaitsForTapAnywhere()) return false;

  if (beforeLessonTap) beforeLessonTap();
  if (overlay.nameScroll->IsShown()) {
    game.Run(0.5).Write("nameScroll/input", name).Tap("nameScroll/ok").Run(0.5);
  } else if (overlay.WaitsForTapAnywhere()) {
    TapAt(overlay.narrator->bubbleSprite->WorldPosition());
  } else {
    // A visible hand takes precedence over the hole.
    Vec2 place = (overlay.hand->IsActive() ? overlay.hand->object() : hole->object()).WorldPosition();
    Vec2 pixel = Window::SceneToPixel(place), screen = Window::PixelSize();
    bool isInSight = pixel.x >= 0 && pixel.y >= 0 && pixel.x <= screen.x && pixel.y <= screen.y;
    // A place outside the window gets no tap; the pupil looks again at the next move.
    if (isInSight) TapAt(place);
  }
  return true;
}

void Pupil::PlayPlainly() {
  if (!GoOnHere()) Travel();
}

bool Pupil::GoOnHere() {
  if (UINewLevel::IsShown()) {
    if (!TapIfFree(TutorialTarget::CloseButtonOf(PanelOf<UINewLevel>()).object)) TapAt({0, 0});
    return true;
  }
  // The first free button in this order is tapped, so a dialog's `button_1` goes before its
  // `button_2`.
  for (const char* path :
       {"UICommonDialog/button_1", "UICommonDialog/button_2", "UISpellSelection/choose",
        "UICardSelectionCommon/m_Button", "UIPrivacyPolicy/ok", "chests_unlock_splash/take", "footer_gacha_ok"})
    if (TapIfFree(path)) return true;
  switch (StateMachine::State()) {
    case GameState::FightPvP: return Fight(), true;
    case GameState::RewardTemp: return TapAt({0, 0}), true;
    default: return false;
  }
}

/// The auto fight waits while a lesson that explains moves is on.
void Pupil::Fight() {
  Ref<UIFight> fight = PanelOf<UIFight>();
  if (fight->waiting_starting || fight->autofightButton->Value()) return;
  // The auto button is tried last: if it can't be tapped, the pupil makes the move by hand as
  // well.
  if (movesByHand || Lessons::running == Lesson::UpgradeCard || !TapIfFree("autofightButton/button")) MoveByHand();
}

// Makes one tap per call, so a move takes several: first a card of one's own that can act, then,
// once it is selected, a target.
void Pupil::MoveByHand() {
  Ref<UIFight> fight = PanelOf<UIFight>();
  if (!fight->MyTurn() || !fight->WeSeeMyTurn() || fight->fight_animation->IsPlaying()) return;
  for (const Ref<UIFightCard>& card : fight->card_objects) {
    if (card->card_data && card->Friendly() && card->IsChangable()) return TapAt(card->object().WorldPosition());
    if (!card->card_data || card->Dead()) continue;
    bool isActor = card->Friendly() && card->Enabled();
    // Leaves out cards already chosen, so a move with several targets goes on to the next one.
    bool isTarget = !card->Friendly() && card->CanBeTargeted() &&
                    std::ranges::none_of(fight->targeted_cards, [&](const auto& chosen) { return chosen == card; });
    if (fight->selected_card ? isTarget : isActor) return TapAt(card->object().WorldPosition());
  }
}

void Pupil::Travel() {
  bool isMenuOpen = Lessons::IsComplete(Lesson::MainMenu);
  switch (StateMachine::State()) {
    case GameState::BossPreview: TapIfFree("UIBossPreview/buttonFight"); return;
    case GameState::MainMenu: TapIfFree("UIMainMenu/arena_btn"); return;
    case GameState::FightPvPWait_v02:
      if (Lessons::IsComplete(Lesson::Arena) && !Lessons::IsComplete(Lesson::Quest))
        TapIfFree("CommonPanelFooter_v05/sectors2");
      else TapIfFree("UIFightWait_v02/locker");
      return;
    case GameState::Exploration:
      // The first boss tried is 3: a last beaten id of 0 gives max(0, 2) + 1 = 3, and 5 gives 6.
      // If it can't be tapped, the close buttons below get their turn.
      if (!isMenuOpen && TapIfFree(fmt::format("UIExploration/boss{}", std::max(Bosses::lastBeatenId, 2) + 1))) return;
      break;
    default: break;
  }
  // The exploration screen is closed only once the main menu is open to the player; other panels
  // may be closed at any time.
  for (const auto& close : game.Root().GetAllBelow<HardButtonsCloseButton>(false))
    if (close->object().GetAbove<Panel>()->object().name != "UIExploration" || isMenuOpen)
      if (TapIfFree(close->object())) return;
}

bool Pupil::TapIfFree(const std::string& path) { return TapIfFree(game.Find(path)); }

bool Pupil::TapIfFree(Ref<Object> object) {
  Ref<Collider> collider = object && object->IsActiveInScene() ? object->GetBelow<Collider>(false) : nullptr;
  if (!collider) return false;
  Vec2 place = collider->object().ToWorld(collider->LocalArea().Middle());
  Ref<Object> hit = HitAt(place);
  // Something else lying over the middle of the collider takes the touch, and then no tap is made.
  if (!hit || !hit->IsBelow(*object)) return false;
  TapAt(place);
  return true;
}

void Pupil::TapAt(Vec2 scenePlace) { game.PressAt(Window::SceneToPixel(scenePlace)).Release(); }
