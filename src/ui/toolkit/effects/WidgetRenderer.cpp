/*
 * Carries the depth of one widget over to those below it late in each frame, and caps the alpha of
 * particles by that of a chosen widget. The widgets that follow are gathered once at the start, so
 * one added later isn't moved along.
 */
#include "ui/toolkit/effects/WidgetRenderer.h"

#include "engine/layout/Layout.h"

LAYOUT_COMPONENT(WidgetRenderer)
LAYOUT_COMPONENT(ParticlesAlphaFollower)
static const Layout::Registered<WidgetRenderer> otherNames[] = {
    Layout::Registered<WidgetRenderer>{"WidgetParticle"}, Layout::Registered<WidgetRenderer>{"WidgetSprite"},
    Layout::Registered<WidgetRenderer>{"WidgetMeshRenderer"},
    Layout::Registered<WidgetRenderer>{"WidgetSkinnedMeshRenderer"}};

void WidgetRenderer::OnStart() {
  widget = object().Get<Widget>();
  // A widget that is already there keeps its depth; `depth` reaches it only through
  // UpdateParticleDepth.
  if (!widget) {
    widget = object().Add<Widget>();
    widget->SetSize(4, 4);
    UpdateParticleDepth();
  }
  for (const Ref<Object>& child : object().Children())
    for (const Ref<Widget>& found : include_childs ? child->GetAllBelow<Widget>() : child->GetAll<Widget>())
      followers.push_back(found);
}

void WidgetRenderer::OnLateFrame() {
  if (!widget) return;
  for (const Ref<Widget>& follower : followers)
    if (follower) follower->depth = widget->depth;
}

void WidgetRenderer::UpdateParticleDepth() {
  if (widget) widget->depth = depth;
}

void ParticlesAlphaFollower::OnCreated() {
  particles = object().Get<ParticleEffect>();
  if (particles) initAlpha = particles->alpha;
}

void ParticlesAlphaFollower::OnFrame() {
  // The alpha only falls: from 1, a target at 0.4 and then 0.8 leaves 0.4. A target at 0 is passed
  // over.
  if (particles && alphaTarget && alphaTarget->alpha > 0)
    particles->alpha = std::min(particles->alpha, alphaTarget->alpha);
}

void ParticlesAlphaFollower::OnDisabled() {
  if (particles) particles->alpha = initAlpha;
}
