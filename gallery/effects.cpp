/*
 * Makes contact sheets of up to sixteen small pictures, one for each card or spell. Sheets() only
 * prepares the exhibits; the fights are played when a sheet's step runs. ShowSheet then calls
 * Photograph for each id, which plays the same fight twice, once to find the frame where the cards
 * change and once to stop near it. This needs both runs to take the same number of frames.
 */
#include <algorithm>

#include <fmt/format.h>

#include "data/CardDescription.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/Picture.h"
#include "engine/system/SettingsStore.h"
#include "fight/screen/table/UIFight.h"
#include "gallery/Exhibit.h"
#include "harness/FightStage.h"
#include "shell/SaveManager.h"

// Contact sheets: every card and every spell just before or as it hits.

namespace gallery {
namespace {

// Four by four cells of 160 by 284, which fill 640 by 1136 exactly.
constexpr int kColumns = 4, kOnASheet = kColumns * kColumns, kWidth = 640 / kColumns, kHeight = 1136 / kColumns;

/// All that a move may change of the cards, in one number.
int Digest(const UIFight& table) {
  int sum = 0;
  // The factor of the place tells cards apart: 3 health lost at place_id 4 lowers the sum by 15,
  // at place_id 0 by 3.
  for (const Ref<UIFightCard>& card : table.card_objects)
    sum += (card->Health() + card->Attack() * 7 + card->Shield() + card->ID() + card->Data()->critK) *
           (card->Data()->place_id + 1);
  return sum;
}

/// Frames from the first change of a card to the moment when there is most to see.
int Moment(int spell) {
  // Negative values stop before the change, positive ones after it.
  switch (spell) {
    case 12: return 0;
    case 15:
    case 17: return 18;
    case 16:
    case 18: return -45;
    case 20: return -22;
    default: return -7;
  }
}

PictureRef Photograph(HeadlessGame& game, const FightStage::Setup& setup) {
  FightStage stage(game);
  auto begin = [&] {
    stage.Deal(setup);
    game.Run(3.2);  // the banner of the round is gone
    stage.Use(setup.spell ? 0 : 1);
  };
  begin();
  int frames = 0;
  // Counts frames until the digest changes and gives up at 200.
  for (int before = Digest(stage.Table()); Digest(stage.Table()) == before && frames < 200; ++frames) game.Frames(1);
  bool strikes = !setup.spell && CardDescription::GetTag(setup.own[0]) == "MELEE";
  begin();
  // At 200 nothing was seen to change, and 25 frames are taken. A melee card that hits at frame 30
  // is shown at 34, another card at 23. Spell 16 hitting at 50 would give 5 and is lifted to 12.
  game.Frames(frames == 200 ? 25 : strikes ? frames + 4 : std::max(12, frames + Moment(setup.spell)));

  MemoryCanvas canvas;
  DrawScene(canvas, kWidth * 2, kHeight * 2);
  auto picture = std::make_shared<Picture>();
  picture->photo = canvas.Drawn();
  picture->width = kWidth * 2;
  picture->height = kHeight * 2;
  return Pictures::Scaled(*picture, kWidth * 2, kHeight * 2);
}

void ShowSheet(HeadlessGame& game, bool ofSpells, int first, int last) {
  SettingsStore::SetInt(SaveManager::Keys::ShowSpellScroll, 0);
  // Stays inactive while the photographs are taken, so that it does not get into them.
  Object& sheet = UIRoot::First()->object().AddInactiveChild("sheet");
  sheet.Add<Panel>().depth = 9000;
  for (int id = first; id <= last; ++id) {
    int column = (id - first) % kColumns, row = (id - first) / kColumns;
    Object& cell = sheet.AddChild("cell");
    // Centres the grid on the sheet: the sixth id has column 1 and row 1 and lies at (-80, 142).
    cell.position = {(column - 1.5f) * kWidth, (1.5f - row) * kHeight};
    auto& picture = cell.Add<Sprite>();
    picture.SetPicture(Photograph(game, ofSpells ? FightStage::WithSpell(id) : FightStage::WithCard(id)));
    picture.SetSize(kWidth, kHeight);
    auto& number = cell.AddChild("number").Add<Label>();
    number.object().position = {0, kHeight / 2 - 12};
    number.SetOutline(2);
    number.SetText(std::to_string(id));
  }
  FightStage(game).Table().object().SetActive(false);
  sheet.SetActive(true);
}

std::vector<Exhibit> Sheets() {
  std::vector<Exhibit> sheets;
  for (bool ofSpells : {false, true})
    for (int first = 1, all = ofSpells ? FightStage::kSpells : FightStage::kCards; first <= all; first += kOnASheet) {
      int last = std::min(all, first + kOnASheet - 1);
      // The step copies its values, since the loop variables are gone when it runs. emplace_back
      // constructs inside the library, so the source location is taken here.
      sheets.emplace_back(fmt::format("effects-{}-{:02}-{:02}", ofSpells ? "spells" : "cards", first, last), "veteran",
                          std::vector<Step>{[=](HeadlessGame& game) { ShowSheet(game, ofSpells, first, last); }},
                          std::source_location::current());
    }
  return sheets;
}

const Room room(Sheets());

}  // namespace
}  // namespace gallery
