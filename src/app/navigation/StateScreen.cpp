/*
 * Carries out a state's row of the table, step by step, on the panel pool, the music and the
 * screen format. A condition may skip a step, and an End step stops the whole change. Opened
 * screens bring the header along, and the footer's tab is chosen last, from what shows by then.
 */
#include "app/navigation/StateScreen.h"

#include <algorithm>

#include "app/hud/CommonPanelFooter_v05.h"
#include "app/hud/CommonPanelHeader.h"
#include "app/navigation/StateTable.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/dialogs/ScreenChanger.h"
#include "ui/toolkit/layout/ScreenResizer.h"

namespace {

void BringHeader(const std::vector<std::string>& screens, PanelPool& panels) {
  for (const std::string& name : screens) {
    const ScreenHeader* header = HeaderOf(name);
    // Panels without a row in the header table leave the header alone.
    if (!header) continue;
    Component& screen = *panels.GetByName(name);
    CommonPanelHeader::ServeOver(screen, header->depth);
    if (header->isShort) CommonPanelHeader::ServeShort(screen);
  }
}

/// Windows leave the tab to the screen that they lie over, and another player's clan to the screen before.
void SelectTab(const PanelPool& panels) {
  if (!panels.IsShown("CommonPanelFooter_v05")) return;
  if (!panels.IsShown("UIClan") && !panels.IsShown("UIClanHeader"))
    return CommonPanelFooter_v05::SelectMenuItem(panels.IsShown("UIMainMenu") ? CommonPanelFooter_v05::MainMenu
                                                                              : CommonPanelFooter_v05::None);
  // In a clan that isn't the player's own, the selection stays untouched.
  if (StateCalls::all.isMyClan()) CommonPanelFooter_v05::SelectMenuItem(CommonPanelFooter_v05::Clan);
}

/// False when the change of the screen ends with this step.
bool CarryOut(const StateStep& step, PanelPool& panels) {
  using Kind = StateStep::Kind;
  StateCalls& calls = StateCalls::all;
  // A skipped step doesn't end the row. In a tournament fight the condition is true, so an Unless
  // step, which wants false, is passed over.
  if (step.condition && (calls.*step.condition)() != step.wanted) return true;

  switch (step.kind) {
    case Kind::Keep: panels.DoNotDeactivate(step.panels); break;
    case Kind::NoAnimation: panels.DoNotAnimate(step.panels); break;
    case Kind::Show:
      panels.Activate(step.panels);
      BringHeader(step.panels, panels);
      break;
    case Kind::ShowOnTop:
      panels.ActivateOnTop(step.panels.front());
      BringHeader(step.panels, panels);
      // The window may still be closing from before; opened again, it must not finish that.
      if (panels.IsShown(step.panels.front()))
        ScreenChanger::UndoClosing(panels.GetByName(step.panels.front())->object());
      break;
    case Kind::Ground:
      // The first name is the fallback, shown only if none of the list shows. The list must not be
      // empty.
      if (std::ranges::none_of(step.panels, [&](const std::string& name) { return panels.IsShown(name); }))
        panels.ActivateOnTop(step.panels.front());
      break;
    case Kind::Music: AudioManager::PlayBackground(*panels.GetByName(step.panels.front()), step.name); break;
    case Kind::Format:
      if (step.isLong) ScreenResizer::UseLongScreenFormat();
      else ScreenResizer::UseDefaultScreenFormat();
      break;
    case Kind::Call: (calls.*step.call)(); break;
    // Earlier steps of the row are not undone, so an End step belongs at its start.
    case Kind::End: (calls.*step.call)(); return false;
  }
  return true;
}

}  // namespace

bool ConfigureScreen(GameState state) {
  const StateRow* row = RowOf(state);
  Ref<PanelPool> panels = StateMachine::PanelPool();
  // A state without a row changes no panel, yet the change of state goes on.
  if (!row || !panels) return true;
  for (const StateStep& step : row->steps)
    if (!CarryOut(step, *panels)) return false;
  // Comes after the steps because it asks which panels show now.
  SelectTab(*panels);
  return true;
}
