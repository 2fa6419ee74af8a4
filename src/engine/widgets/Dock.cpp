/*
 * Ties an object's position to the surroundings' area, and its size too where it fills. Place sums
 * up the positions of the objects in between, gets the area in the parent's coordinates and stops
 * there if it equals `last`. Otherwise the edge moves the object by a difference, while a filled
 * axis gets its position set outright.
 */
#include "engine/widgets/Dock.h"

#include "engine/widgets/Scroll.h"

void Dock::PlaceNow(Object& object) {
  // Outermost first: a child's area is read from a parent that has to have its final size.
  if (object.Parent()) PlaceNow(*object.Parent());
  if (Ref<Dock> dock = object.Get<Dock>()) dock->Place();
}

void Dock::Place() {
  Vec2 between;  // from the surroundings' object to this one's parent
  const Object* around = object().Parent();
  for (; around && !around->widget() && !around->Get<UIRoot>(); around = around->Parent()) between += around->position;
  if (!around) return;
  Area area = around->widget() ? around->widget()->LocalArea() : around->Get<UIRoot>()->ScreenArea();
  if (area.left == last.left && area.right == last.right && area.bottom == last.bottom && area.top == last.top) return;
  last = area;

  Vec2 half{area.Width() / 2, area.Height() / 2};
  Vec2 wanted = edge * half;
  if (edge.x != 0) wanted.x += area.Middle().x - between.x;
  if (edge.y != 0) wanted.y += area.Middle().y - between.y;
  Vec2& place = object().position;
  // Only the change since last time is added, so the object's own offset survives. With edge.x 1
  // and a centred area that grows from 1000 to 1200, `wanted.x` goes from 500 to 600 and the
  // object moves by 100.
  place += wanted - added;
  added = wanted;

  if (!fillsWidth && !fillsHeight) return;
  Area free{area.left + margins.left - between.x, area.bottom + margins.bottom - between.y,
            area.right - margins.right - between.x, area.top - margins.top - between.y};
  if (Widget* widget = object().widget()) {
    widget->SetSize(fillsWidth ? static_cast<int>(free.Width()) : widget->Width(),
                    fillsHeight ? static_cast<int>(free.Height()) : widget->Height());
    Vec2 pivot = PivotFactor(widget->pivot);
    if (fillsWidth) place.x = free.left + free.Width() * pivot.x;
    if (fillsHeight) place.y = free.bottom + free.Height() * pivot.y;
  } else if (Ref<Panel> panel = object().Get<Panel>()) {
    // The clip fills the room; a list that was scrolled stays as far from its beginning as it was.
    Vec2 before = panel->clipSize;
    if (fillsWidth) panel->clipSize.x = free.Width(), place.x = free.Middle().x - panel->clipOffset.x;
    if (fillsHeight) panel->clipSize.y = free.Height(), place.y = free.Middle().y - panel->clipOffset.y;
    if (Ref<ScrollView> scroll = object().Get<ScrollView>()) scroll->FollowClip(panel->clipSize - before);
  }
}
