/*
 * Walks two object trees side by side and hands missing pictures from the first to the second,
 * pairing children by index.
 */
#include "app/startup/PrefabRestorator.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "engine/widgets/Sprite.h"

void PrefabRestorator::RestoreClone(const Object& prefab, Object& clone) {
  // Surplus children on either side are left alone.
  for (int i = 0; i < std::min(prefab.ChildCount(), clone.ChildCount()); ++i)
    RestoreClone2(prefab.Child(i), clone.Child(i));
}

void PrefabRestorator::RestoreClone2(const Object& prefab, Object& clone) {
  Ref<Sprite> original = prefab.Get<Sprite>(), copy = clone.Get<Sprite>();
  if (original && copy && !copy->picture()) copy->SetPicture(original->picture());
  RestoreClone(prefab, clone);
}
