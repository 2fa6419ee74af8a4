/*
 * Rebuilds the whole text at each change of the lines, and hides the label when none are left.
 */
#include "app/debug/ScreenLog.h"

#include "shell/Log.h"

void ScreenLog::OnCreated() {
  Hear(Log::OnScreenLinesChanged, [this] { Redraw(); });
  Redraw();
}

void ScreenLog::Redraw() {
  std::string text;
  for (const std::string& line : Log::ScreenLines()) text += line + "\n";
  lines->SetText(text);
  lines->object().SetActive(!text.empty());
}
