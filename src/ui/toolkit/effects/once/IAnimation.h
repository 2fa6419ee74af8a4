#pragma once

#include <string>

#include "engine/layout/Fields.h"

/// An effect that plays once.
class IAnimation {
public:
  virtual ~IAnimation() = default;
  virtual void Play() = 0;
  virtual void Stop() = 0;
};

/// Builds an effect from a template each time that it plays: `<object add="EffectInitializer" effect="level_up"/>`.
class EffectInitializer : public Component, public IAnimation {
public:
  std::string layout = "EffectTemplates", effect;
  FIELDS(EffectInitializer, layout, effect)
  void Play() override;
  /// Each copy ends by itself.
  void Stop() override {}
};

/// Destroys its object some seconds after its first frame.
class DestroyThisTimed : public Component {
public:
  float time = 1;
  FIELDS(DestroyThisTimed, time)
  void OnStart() override;
};
