/*
 * Creates a component's widgets from its field list, without reading a layout file.
 */
#include "engine/Layout.h"

#include "engine/Widget.h"

void Layout::Fill(Component& component, const FieldList& fields) {
  // Lists are skipped, as the field list doesn't say how many children they have.
  for (const FieldList::Child& child : fields.children)
    if (!child.isList) child.take(component, component.object().AddChild(child.name));
}
