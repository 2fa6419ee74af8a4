/*
 * Plays a fight by itself and saves what the screen shows. Shoot waits for the login and for a
 * fight with a bot, then runs the game frame by frame through Film, which takes a picture every 60
 * frames and hands it to Strip for the contact sheets. Between frames the Choose functions read
 * the table and pick what to tap, so moves go through the same touch input as a player's.
 */
#include "fight/screen/FightFilm.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <thread>

#include <fmt/format.h>

#include "app/startup/ScreenShots.h"
#include "engine/drawing/Image.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/system/Files.h"
#include "engine/system/Window.h"
#include "engine/widgets/Touch.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "fight/screen/spells/UISpellSelection.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "shell/StateMachine.h"

namespace {

constexpr int kFramesASecond = 60, kTouchFrames = 6;
// Three quarters of a second at 60 frames a second.
constexpr int kPatience = 45;                    // frames between two taps
constexpr int kLongest = 300, kAfterTheEnd = 6;  // pictures

/// Small copies side by side, as many as one looks at in one go.
class Strip {
public:
  static constexpr int kColumns = 6, kRows = 2, kWidth = 240;

  void Add(const Picture& picture) {
    // The height follows the picture's proportions, rounded down: 1080 by 1920 becomes 240 by 426.
    int height = kWidth * picture.height / picture.width;
    // The first picture sets the size of the sheet, so the later ones on it must have the same
    // proportions.
    if (!sheet) sheet = std::make_shared<Image>(kColumns * kWidth, kRows * height);
    ImageRef small = Pictures::Scaled(picture, kWidth, height)->At(kWidth, height);
    // Fills row by row: with seven pictures already there, the next goes to column 1 of row 1, at
    // left 240 and top `height`.
    int left = count % kColumns * kWidth, top = count / kColumns * height;
    for (int y = 0; y < height; ++y) std::copy_n(small->Row(y), kWidth, sheet->Row(top + y) + left);
    ++count;
  }
  bool IsFull() const { return count == kColumns * kRows; }
  // An empty strip writes no file. After saving, the strip starts over with no sheet and a count
  // of zero.
  void Save(const std::string& file) {
    if (!sheet) return;
    Picture whole;
    whole.width = sheet->width;
    whole.height = sheet->height;
    whole.photo = sheet;
    Files::Write(file, Pictures::EncodePng(whole));
    *this = {};
  }

private:
  std::shared_ptr<Image> sheet;
  int count = 0;
};

/// The game's clock keeps to the real one, because the server thinks in real time.
class Film {
public:
  explicit Film(std::string folder) : folder(std::move(folder)), next(std::chrono::steady_clock::now()) {}

  void Frame() {
    // `next` moves on by a fixed step and not from the present moment, so a late frame is made up
    // for by shorter sleeps after it.
    next += std::chrono::microseconds(1'000'000 / kFramesASecond);
    std::this_thread::sleep_until(next);
    Clock::Advance(1.0 / kFramesASecond);
    Scene::Step();
    Scene::Clean();
    if (++frames % kFramesASecond == 0) Take();
  }

  // Holds the finger down for six frames, a tenth of a second, so that the scene can notice the
  // press before the release. The place is worked out once, and the release lands there even if
  // the object has moved meanwhile. These frames count like the others and may take a picture.
  void Tap(const Object& object) {
    Vec2 place = Window::SceneToPixel(object.WorldPosition());
    Touch::ReportDown(place);
    for (int i = 0; i < kTouchFrames; ++i) Frame();
    Touch::ReportUp(place);
  }

  int Pictures() const { return pictures; }
  void SaveStrip() { strip.Save(fmt::format("{}/strip-{:02}.png", folder, ++strips)); }

private:
  void Take() {
    std::string file = fmt::format("{}/{:03}.png", folder, ++pictures);
    Window::Draw();
    Window::Save(file);
    // The strip gets its copy from the saved file. If that can't be read or decoded, the picture
    // still counts but is left out of the strip.
    if (auto bytes = Files::Read(file))
      if (PictureRef picture = Pictures::Decode(*bytes)) strip.Add(*picture);
    if (strip.IsFull()) SaveStrip();
    next = std::chrono::steady_clock::now();  // drawing takes no time of the fight
  }

  std::string folder;
  Strip strip;
  std::chrono::steady_clock::time_point next;
  int frames = 0, pictures = 0, strips = 0;
};

/// A card that can act, a strong one first.
Ref<UIFightCard> ChooseCard(const UIFight& fight) {
  // Cards without an allowed target are passed over, since choosing one would lead to no move.
  // Among equal attacks the earlier card stays.
  Ref<UIFightCard> best;
  for (const Ref<UIFightCard>& card : fight.card_objects)
    if (card->Friendly() && !card->Dead() && card->Enabled() && !card->GetAllowedEnemyTargets(*fight.gm_my).empty() &&
        (!best || card->Attack() > best->Attack()))
      best = card;
  return best;
}

/// The spell when there is mana for it, else a card.
Ref<IFightCard> ChooseActor(const UIFight& fight) {
  const UIFightSpell& spell = *fight.spellBlock;
  if (spell.CanCast() && !spell.GetAllowedEnemyTargets(*fight.gm_my).empty()) return fight.spellBlock;
  return ChooseCard(fight);
}

/// Whom it would kill, else the weakest.
Ref<UIFightCard> ChooseTarget(const UIFight& fight) {
  Ref<UIFightCard> best;
  for (const Ref<UIFightCard>& card : fight.card_objects) {
    if (!card->CanBeTargeted() || card->Glow() || card->Friendly()) continue;
    // A skull mark ends the search at once, so it wins over a weaker card that was already found.
    if (card->Data()->skull_mark) return card;
    if (!best || card->Health() < best->Health()) best = card;
  }
  return best;
}

}  // namespace

bool FightFilm::Shoot(const std::string& folder) {
  // One limit of 40 seconds covers both waits, for the login and for the fight.
  double end = Clock::Real() + 40;
  ScreenShots::Settle();
  while (StateMachine::State() == GameState::Login && Clock::Real() < end) ScreenShots::Settle(1);
  Queue("FILM", &FightPvPRequest::SendPVPWithBot);
  while (StateMachine::State() != GameState::FightPvP && Clock::Real() < end) ScreenShots::Settle(0.02);
  Ref<UIFight> fight = PanelOf<UIFight>();
  if (!fight || !fight->gm_my) return false;

  std::filesystem::create_directories(folder);
  Film film(folder);
  int patience = 0, last = kLongest;
  while (film.Pictures() < last) {
    film.Frame();
    // The end of the fight brings the limit forward so that the result is filmed too: after 80
    // pictures the last becomes 86.
    if (FightFacts::FightWasFinishedActualy && last == kLongest) last = film.Pictures() + kAfterTheEnd;
    bool choosesSpell = StateMachine::State() == GameState::SpellSelectionInFight;
    bool isMyMove = fight->MyTurn() && !fight->waiting_starting && !fight->fight_animation->IsPlaying();
    // Patience grows only in frames where a tap is possible, because it stands last in the
    // condition. It isn't reset when the turn passes, so frames counted earlier still shorten the
    // next wait.
    if ((!isMyMove && !choosesSpell) || FightFacts::FightWasFinishedActualy || ++patience < kPatience) continue;
    patience = 0;
    if (choosesSpell) {
      if (Ref<Button> take = PanelOf<UISpellSelection>()->object().GetBelow<Button>(false)) film.Tap(take->object());
      continue;
    }
    Ref<IFightCard> choice = ChooseActor(*fight);
    // A move takes two taps: the first selects who acts, and with something selected the next goes
    // to a target. If nothing suits, no tap is made and the count begins again.
    if (fight->selected_card) choice = ChooseTarget(*fight);
    if (choice) film.Tap(choice->CurrentTransform());
  }
  // Saves the last sheet even when it is only partly filled.
  film.SaveStrip();
  return true;
}
