/*
 * Fills a popup with one or two buttons, each bound to its own action, and opens it. Set picks the
 * frame width by whether both actions exist, then SetButton hides a button whose action is empty.
 */
#include "ui/toolkit/dialogs/UICustomPanel.h"

#include "shell/AudioManager.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {
constexpr int kWideFrame = 569, kNarrowFrame = 369;
constexpr float kPanelButtonPlace = 132;
}  // namespace

void UICustomPanel::Set(const std::string& greenBtnLabel, Action greenBtnAction, const std::string& redBtnLabel,
                        Action redBtnAction) {
  if (!greenBtnAction && !redBtnAction) return;
  // Worked out before the calls below move the actions away. With both, the buttons stand at -132
  // and 132; a lone one at 0.
  bool both = greenBtnAction && redBtnAction;
  frame->SetWidth(both ? kWideFrame : kNarrowFrame);
  SetButton(*buttonGreen, *labelGreen, greenBtnLabel, std::move(greenBtnAction), both ? -kPanelButtonPlace : 0);
  SetButton(*buttonRed, *labelRed, redBtnLabel, std::move(redBtnAction), both ? kPanelButtonPlace : 0);
  Open();
}

void UICustomPanel::SetButton(Button& button, Label& label, const std::string& text, Action action, float place) {
  GameTools::SetObjActive(button.object(), static_cast<bool>(action));
  label.SetText(text);
  button.object().position = {place, 0};
  button.onTap.Set([this, action = std::move(action)] {
    PlayClick();
    if (action) action();
    Deactivate();
  });
}
