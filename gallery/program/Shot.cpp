#include "gallery/program/Shot.h"

#include <algorithm>
#include <filesystem>

#include <fmt/format.h>

#include "engine/layout/Layout.h"
#include "engine/system/Window.h"
#include "gallery/program/Camera.h"
#include "harness/Inspection.h"
#include "harness/Problems.h"
#include "practice/Game.h"

namespace gallery {

std::string Shot::Name() const { return fmt::format("{}.{}.{}", exhibit->name, language, shape.name); }

std::vector<std::string> Shot::Take() const {
  Window::Open({.width = shape.width, .height = shape.height, .hidden = true});
  HeadlessGame game(exhibit->situation, {.language = language, .start = false});
  std::vector<std::string> findings;
  try {
    if (exhibit->fromLaunch) game.Launch();
    else game.Start();
    for (const Step& step : exhibit->steps) {
      step.act(game);
      if (step.settles) game.Settle();
    }
    std::vector<std::string> names;
    for (const auto& [id, player] : game.Practice().Players()) names.push_back(player.name);
    findings = InspectScreen(language == "en", names);
  } catch (const std::exception& error) {
    findings = {std::string("the way there ended: ") + error.what()};
  }

  ImageRef picture = Camera::Take();  // also when nobody keeps it: drawing may fail
  std::string strips = std::filesystem::path(file).replace_extension("film");
  if (!file.empty() && !(Camera::Save(picture, file) && Camera::SaveSheets(Camera::Filmed(), strips)))
    findings.push_back("can't write " + file);

  Problems::Finish();
  for (const std::string& problem : Problems::Take()) findings.push_back(problem);
  for (const std::string& field : Layout::Unplaced()) findings.push_back("field without a place: " + field);
  for (const std::string& allowed : exhibit->allowed)
    std::erase_if(findings, [&](const std::string& finding) { return finding.find(allowed) != finding.npos; });
  return findings;
}

}  // namespace gallery
