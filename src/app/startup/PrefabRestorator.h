#pragma once

class Object;

/// Gives a copy of a row the pictures that its original received after the copy was made. Rows that are built from a
/// layout's template name their own art and don't need it.
namespace PrefabRestorator {

/// Every sprite below `clone` that has no picture takes that of the sprite in the same place below `prefab`.
void RestoreClone(const Object& prefab, Object& clone);
/// The same, the two objects themselves included.
void RestoreClone2(const Object& prefab, Object& clone);

}  // namespace PrefabRestorator
