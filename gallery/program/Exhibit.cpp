/*
 * Makes the steps and exhibits that rooms are written with. A step wraps an action on the game,
 * and Hurried marks it as one after which the game needn't settle. The exhibit's modifiers return
 * changed copies, so they can be chained, and each Room adds its exhibits to one common list.
 */
#include "gallery/Exhibit.h"

#include <filesystem>

#include "gallery/program/Camera.h"

namespace gallery {

Step Type(std::string path, std::string text) {
  return [=](HeadlessGame& game) { game.Type(path, text); };
}

Step Drag(std::string path, Vec2 way) {
  return [=](HeadlessGame& game) { game.Drag(path, way); };
}

Step Back() {
  return [](HeadlessGame& game) { game.Back(); };
}

Step Wait(double seconds) {
  return Hurried([=](HeadlessGame& game) { game.Run(seconds); });
}

Step Hurried(Step step) {
  step.settles = false;
  return step;
}

Step Film(double every) {
  return Hurried([=] { Camera::StartFilm(every); });
}

Exhibit::Exhibit(std::string name, std::string situation, std::vector<Step> steps, std::source_location file)
    : name(std::move(name)),
      room(std::filesystem::path(file.file_name()).stem()),
      situation(std::move(situation)),
      steps(std::move(steps)) {}

Exhibit Exhibit::Allowing(std::string finding) const {
  Exhibit changed = *this;
  changed.allowed.push_back(std::move(finding));
  return changed;
}

Exhibit Exhibit::FromLaunch() const {
  Exhibit changed = *this;
  changed.fromLaunch = true;
  return changed;
}

Exhibit Exhibit::DeadEnd() const {
  Exhibit changed = *this;
  changed.isDeadEnd = true;
  return changed;
}

Exhibit Exhibit::OnlyByName() const {
  Exhibit changed = *this;
  changed.onlyByName = true;
  return changed;
}

Room::Room(const std::vector<Exhibit>& exhibits) { All().insert(All().end(), exhibits.begin(), exhibits.end()); }

std::vector<Exhibit>& Room::All() {
  // Created at the first call, so that a Room built during static initialisation finds the list,
  // whichever source file is initialised first.
  static std::vector<Exhibit> all;
  return all;
}

}  // namespace gallery
