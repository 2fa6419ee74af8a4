/*
 * Checks the layouts against the code in two ways: by reading the source and layout files as text,
 * and by walking a running game through its states. The text search also reaches buttons that no
 * state shows by itself, while the walk finds buttons that stay without an action once their panel
 * is up. The state table is checked as well, since a panel is named there by a string that nothing
 * else verifies. The paths are relative, so the tests have to run from the folder that holds the
 * sources and assets.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <set>
#include <sstream>

#include "GameWorld.h"
#include "app/navigation/StateTable.h"
#include "engine/layout/Layout.h"
#include "engine/system/Files.h"
#include "engine/widgets/Controls.h"
#include "harness/Wanderer.h"
#include "shell/StateMachine.h"

using testing::IsEmpty;

namespace {

struct Passage {
  std::string file, text;
};

/// Whatever stands between `begin` and the next `end` in the files below a folder.
std::vector<Passage> PassagesIn(const char* folder, std::string_view begin, char end) {
  std::vector<Passage> found;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (!entry.is_regular_file() || entry.path().extension() == ".md") continue;
    std::string text = Files::Read(entry.path()).value();
    for (std::size_t at = text.find(begin); at != text.npos; at = text.find(begin, at)) {
      // Stepping past the beginning makes the next search start behind it, or the same place would
      // be found for ever. Without an end sign the passage runs to the end of the file.
      at += begin.size();
      found.push_back({entry.path().stem(), text.substr(at, text.find(end, at) - at)});
    }
  }
  return found;
}

}  // namespace

/// Also those that show only with certain data, and those in the templates of rows.
TEST(Screens, EveryButtonOfALayoutHasATapOrIsAFieldThatCodeCanBind) {
  std::set<std::string> fields, loose;
  for (const Passage& list : PassagesIn("src", "FIELDS(", ')')) {
    std::istringstream names(list.text);
    // The white space before each name is dropped, so a list of fields may run over several lines.
    for (std::string name; std::getline(names >> std::ws, name, ',');) fields.insert(name);
  }
  for (const auto& [layout, button] : PassagesIn("assets/layouts", "<button ", '>')) {
    // Only a name that comes first in the tag is read; a button that starts with something else
    // gets an empty one.
    std::string name = button.starts_with("name=\"") ? button.substr(6, button.find('"', 6) - 6) : "";
    // A field may stand for a numbered row: for "buttons5" the last sign that is no digit is at 6,
    // so the first 7 signs, "buttons", are looked up too. An empty name stays empty, because npos
    // plus 1 is 0.
    bool isField = fields.contains(name) || fields.contains(name.substr(0, name.find_last_not_of("0123456789") + 1));
    if (!isField && button.find("tap=") == button.npos) loose.insert(layout + "/" + name);
  }
  // Code finds these in other ways.
  EXPECT_THAT(loose,
              testing::ElementsAre("UICollectionCustomization/", "UISwitchLang/english", "UISwitchLang/russian"));
}

TEST(Screens, AllHaveTheirLayoutsTextsAndWorkingButtons) {
  GameWorld world;
  for (const std::string& name : PanelPool::AnnouncedNames()) EXPECT_TRUE(StateMachine::PanelPool()->GetByName(name));
  for (int number = 0; number < kGameStateCount; ++number) {
    auto state = static_cast<GameState>(number);
    if (state == GameState::Login) continue;
    StateMachine::SetState(state);
    // The buttons are bound by code that runs with the panels, so a few frames pass before they
    // are checked.
    world.Frames(10);
    EXPECT_THAT(UnboundButtons(), IsEmpty()) << NameOf(state);
  }
  EXPECT_THAT(Layout::Unplaced(), IsEmpty());
}

TEST(Screens, EveryStateNamesOnlyPanelsThatExistAndHaveSomethingToShow) {
  GameWorld world;
  std::vector<std::string_view> withoutScreen;
  for (int number = 0; number < kGameStateCount; ++number) {
    auto state = static_cast<GameState>(number);
    bool showsPanel = false;
    const StateRow* row = RowOf(state);
    // A state without a row gets an empty list and so counts as one without a screen, like a row
    // whose steps show nothing.
    for (const StateStep& step : row ? row->steps : std::vector<StateStep>())
      for (const std::string& name : step.panels) {
        Ref<Component> panel = StateMachine::PanelPool()->GetByName(name);
        ASSERT_TRUE(panel) << NameOf(state) << " names " << name << ", which no room announces";
        // Panels named in other kinds of steps, such as those that hide, must exist too, but they
        // don't give the state a screen.
        if (step.kind != StateStep::Kind::Show && step.kind != StateStep::Kind::ShowOnTop) continue;
        EXPECT_FALSE(panel->object().GetAllBelow<Widget>().empty()) << name;
        showsPanel = true;
      }
    if (!showsPanel) withoutScreen.push_back(NameOf(state));
  }
  // These only hold their numbers: entering one leaves the screen as it is.
  EXPECT_THAT(withoutScreen, testing::ElementsAre("FightPvPWait", "RewardFight", "RewardQuest", "Error", "ClanHeader",
                                                  "ValentineRating", "TestGachaReward"));
}
