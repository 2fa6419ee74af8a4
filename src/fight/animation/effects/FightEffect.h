#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/scene/Routine.h"

class Object;

/// The top of one effect on the table, built from a template of `assets/layouts/fight/effects`. It is destroyed when
/// its seconds are over, or earlier when the fight's animation is stopped.
class FightEffect : public Component {
public:
  /// The layouts with templates.
  static constexpr const char *kShots = "EffectShots", *kEnchants = "EffectEnchants", *kWeapons = "EffectWeapons",
                              *kTexts = "EffectTexts", *kMarks = "EffectMarks", *kLoops = "EffectLoops";

  static bool Exists(const char* layout, std::string_view tag);
  /// The tag itself where there is such a template, else any of the layout; empty when that has none.
  static std::string OrAny(const char* layout, std::string_view tag);
  /// `prepare` places it and adds what the template's top element sets values of. With 0 seconds it stays.
  static Object& Spawn(Object& parent, const char* layout, std::string_view tag, float seconds,
                       const std::function<void(Object&)>& prepare = nullptr);
  static void DestroyAfter(Object& object, float seconds);

  void OnFrame() override;

private:
  float left = 0;  // seconds
};
