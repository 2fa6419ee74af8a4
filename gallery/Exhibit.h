#pragma once

#include <concepts>
#include <functional>
#include <source_location>
#include <string>
#include <vector>

#include "harness/HeadlessGame.h"

/// The gallery draws every screen as a player reaches it. Each room has a file here:
///
///     const Room room{
///         Exhibit("clan-members", "clan-leader", {"CommonPanelFooter_v05/clan", "UIClan/members"}),
///         Exhibit("clan-leaving", "clan-leader", {[] { UIDialogLeaveClan::Show(); }}),
///     };
namespace gallery {

/// One thing on the way to a picture: a tap on the widget of this path, or code for what no tap reaches. Afterwards the
/// game runs until the server has answered and everything has come to rest.
struct Step {
  Step(const char* path, Driver::Where where = Driver::Where::current()) : Step(std::string(path), where) {}
  Step(std::string path, Driver::Where where = Driver::Where::current())
      : act([path, where](HeadlessGame& game) { game.Tap({path, where}); }), isTap(true) {}
  template <std::invocable<HeadlessGame&> Code>
  Step(Code code) : act(std::move(code)) {}
  template <std::invocable Code>
  Step(Code code) : act([code](HeadlessGame&) { code(); }) {}

  std::function<void(HeadlessGame&)> act;
  bool settles = true, isTap = false;
};

Step Type(std::string path, std::string text);
Step Drag(std::string path, Vec2 way);
Step Back();
/// Goes on after exactly this time, at rest or not.
Step Wait(double seconds);
/// Goes on at once: for a picture in the middle of an animation, `Hurried("UIShop/open"), Wait(0.4)`.
Step Hurried(Step step);
/// From here to the end a picture is taken every so many seconds; they come out twelve to a strip.
Step Film(double every);

/// A situation of the practice server and the way from its first screen to what is to be seen.
struct Exhibit {
  /// The name is that of its files: small letters, digits and dashes. Its room is the file that it stands in.
  Exhibit(std::string name, std::string situation, std::vector<Step> steps = {},
          std::source_location file = std::source_location::current());

  /// Findings that hold this text are meant to be so: a path, or the start of a complaint as "Russian". Say why.
  Exhibit Allowing(std::string finding) const;
  /// The steps begin at the game's first frame, not behind the login.
  Exhibit FromLaunch() const;
  /// Drawn only when it is asked for by its name: for long films.
  Exhibit OnlyByName() const;
  /// Staged so that no way leads from it to the main menu: the wandering player needn't find one.
  Exhibit DeadEnd() const;

  std::string name, room, situation;
  std::vector<Step> steps;
  std::vector<std::string> allowed;
  bool fromLaunch = false, onlyByName = false, isDeadEnd = false;
};

/// Hands exhibits to the gallery; a file may have several.
struct Room {
  Room(std::initializer_list<Exhibit> exhibits) : Room(std::vector<Exhibit>(exhibits)) {}
  explicit Room(const std::vector<Exhibit>& exhibits);
  static std::vector<Exhibit>& All();
};

}  // namespace gallery
