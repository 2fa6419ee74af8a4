/*
 * Builds an idle animation from a table of templates, if the player's settings allow it. The three
 * makers differ in their own switch and art width, and meet in Create, which checks the main
 * switch, fills the holder from the layout and sets its first state. Each may return null, so
 * callers have to check.
 */
#include "ui/toolkit/effects/idle/AnimationIdleController.h"

#include <map>
#include <sstream>

#include "engine/layout/Layout.h"
#include "engine/system/Resources.h"
#include "engine/system/SettingsStore.h"
#include "shell/SaveManager.h"

namespace {

using Keys = SaveManager::Keys;

// Widths of the art on the three kinds of card. The templates are drawn for the first.
constexpr float kBaseArt = 243, kSmallArt = 181, kFightArt = 116;

// A setting that isn't stored counts as on; a stored value other than 1 is off.
bool IsOn(const char* key) { return SettingsStore::GetInt(key, 1) == 1; }

/// A line is a template and the cards that have it.
std::map<int, std::string> ReadTemplates() {
  std::map<int, std::string> templates;
  std::istringstream lines(Resources::Text("tables/idle_animations.txt").value_or(""));
  for (std::string line; std::getline(lines, line);) {
    std::istringstream words(line);
    std::string name;
    words >> name;
    // Ids are read up to the first word that isn't a number. An id that stands on two lines keeps
    // the template of the earlier one.
    for (int id = 0; words >> id;) templates.try_emplace(id, name);
  }
  return templates;
}

Ref<AnimationIdle> Create(Object& target, int id, float artWidth, bool isFlipped = false, bool isEnabled = true) {
  // Read on the first call and kept, so a later change to the table isn't seen while the program
  // runs.
  static const std::map<int, std::string> templates = ReadTemplates();
  auto found = templates.find(id);
  if (!IsOn(Keys::AnimationPerformance) || found == templates.end()) return nullptr;
  AnimationIdle& idle = target.AddChild("idle").Add<AnimationIdle>(id);
  Object& parts = Layout::Make(idle.object(), "IdleAnimations", found->second);
  // Art in a fight gives 116 / 243, so about 0.48 of the drawn size.
  parts.scale = Vec2{1, 1} * (artWidth / kBaseArt);
  // The depths from the template give way to that of the widget above, if there is one.
  if (Ref<Widget> ground = target.GetAbove<Widget>())
    for (const Ref<Widget>& part : parts.GetAllBelow<Widget>()) part->depth = ground->depth;
  // Comes after the layout is built, because this call makes the holder collect its parts.
  idle.Set(isFlipped, isEnabled, false, 1);
  return idle;
}

}  // namespace

Ref<AnimationIdle> AnimationIdleController::SetIdleAnimation(Object& target, int id, bool isFlipped, bool isEnabled) {
  return IsOn(Keys::AnimationIdleBattleCards) ? Create(target, id, kFightArt, isFlipped, isEnabled) : nullptr;
}

Ref<AnimationIdle> AnimationIdleController::SetSmallCardIdleAnimation(Object& target, int id) {
  // Checks the main switch only; the one for small cards is in AreSmallCardsAnimated, which the
  // caller has to ask.
  return Create(target, id, kSmallArt);
}

Ref<AnimationIdle> AnimationIdleController::SetBaseCardIdleAnimation(Object& target, int id, Vec2 position,
                                                                     bool ignoreSettings, float artSize) {
  if (!ignoreSettings && !IsOn(Keys::AnimationIdleBaseCards)) return nullptr;
  Ref<AnimationIdle> idle = Create(target, id, kBaseArt);
  if (!idle) return nullptr;
  idle->object().position = position;
  idle->object().scale = Vec2{1, 1} * (artSize / kBaseArt);
  return idle;
}

bool AnimationIdleController::AreSmallCardsAnimated() {
  return IsOn(Keys::AnimationPerformance) && IsOn(Keys::AnimationIdleSmallCards);
}
