#pragma once

#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Particles.h"

/// Keeps the particles and pictures of an effect at the depth of the widget on its object, so that the whole effect
/// moves between other widgets with one number. Layouts also know it as `WidgetParticle`, `WidgetSprite`,
/// `WidgetMeshRenderer` and `WidgetSkinnedMeshRenderer`: the painter draws all of these alike.
class WidgetRenderer : public Component {
public:
  int depth = 0;                // of the widget that it makes when its object has none
  bool include_childs = false;  // all that is below, not only its own children
  FIELDS(WidgetRenderer, depth, include_childs)

  /// After `depth` was changed.
  void UpdateParticleDepth();

  void OnStart() override;
  void OnLateFrame() override;

private:
  Ref<Widget> widget;
  std::vector<Ref<Widget>> followers;  // as found at the start
};

/// Particles fade with a widget that they aren't inside of. They stay faint until they are switched off.
class ParticlesAlphaFollower : public Component {
public:
  Ref<Widget> alphaTarget;

  void OnCreated() override;
  void OnFrame() override;
  void OnDisabled() override;

private:
  Ref<ParticleEffect> particles;
  float initAlpha = 1;
};
