/*
 * Prepares the flying resource for its type once, replays the pop on each enabling and releases
 * the particles on request.
 */
#include "app/popups/UINewLevelReward.h"

#include "ui/toolkit/objects/GameTools.h"

void UINewLevelReward::OnCreated() {
  // "keys" alone loses its plural; "gold" simply becomes "icons/gold".
  icon->SetArt(type == "keys" ? "icons/key" : "icons/" + type);
  flying_resource->type = type;
  flying_resource->data_tween_alpha->to = 0;
  flying_resource->icon_tween_scale->to = {1.5f, 1.5f};

  pop = flying_resource->object().GetOrAdd<TweenScale>();
  pop->from = {0.3f, 0.3f};
  pop->curve = Curves::Get("jumping");
  pop->duration = GameTools::anim_duration_const_medium;
}

void UINewLevelReward::OnEnabled() {
  flying_resource->Reset();
  Show();
}

void UINewLevelReward::FlyParticlesToObj(int count) {
  // Nothing flies for an amount of 0 or from a hidden object.
  if (count != 0 && object().IsActiveInScene()) flying_resource->PlayWithExplosion(count, false);
}
