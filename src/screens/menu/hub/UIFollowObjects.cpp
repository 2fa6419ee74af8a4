/*
 * Shifts a list of objects by as much as the component's own object has moved. OnStart records all
 * starting places, and OnFrame calls MoveObjects only when the position has changed.
 */
#include "screens/menu/hub/UIFollowObjects.h"

#include "engine/layout/Layout.h"
#include "screens/menu/hub/UIMainBackground.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/objects/Neighbours.h"

LAYOUT_COMPONENT(UIFollowObjects)

void UIFollowObjects::OnStart() {
  root_pos = last_pos = object().position;
  Neighbours::AddAll(object(), objects, attachedObjects);
  // Index 1 belongs to the background, so the list needs at least two entries.
  if (attachedObjects.size() < 2) attachedObjects.resize(2);
  attachedObjects[1] = PanelOf<UIMainBackground>()->visualRoot;
  // Empty entries get a place too, which keeps both lists in step.
  for (const Ref<Object>& attached : attachedObjects) objectsRootPos.push_back(attached ? attached->position : Vec2());
}

void UIFollowObjects::OnFrame() {
  if (object().position != last_pos) MoveObjects(object().position);
}

void UIFollowObjects::MoveObjects(Vec2 position) {
  last_pos = position;
  // Reckoned from the start, so nothing adds up: a move from 0 to 30 takes an object from 100 to
  // 130.
  for (std::size_t i = 0; i < attachedObjects.size(); ++i)
    if (attachedObjects[i]) attachedObjects[i]->position = objectsRootPos[i] + (position - root_pos);
}
