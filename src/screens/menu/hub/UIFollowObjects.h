#pragma once

#include <vector>

#include "engine/layout/Fields.h"
#include "engine/scene/Object.h"

/// Takes other objects along when its own one moves; one of them is the background of the main menu.
class UIFollowObjects : public Component {
public:
  std::vector<Ref<Object>> attachedObjects;
  std::string objects;  // their names, as a layout says them
  FIELDS(UIFollowObjects, objects)

  std::vector<Vec2> objectsRootPos;
  Vec2 root_pos, last_pos;

  void MoveObjects(Vec2 position);

  void OnStart() override;
  void OnFrame() override;
};
