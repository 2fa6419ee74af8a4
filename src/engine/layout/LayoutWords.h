#pragma once

#include <string>
#include <string_view>

#include "engine/scene/Object.h"

/// The vocabulary of layout files: what each element brings along and what each attribute sets.
namespace LayoutWords {

/// Gives an object the component of an element, `<sprite>` or `<scroll>`; false for an unknown element.
bool AddKind(Object& object, std::string_view element);
/// Whether a component is at least what the element brings: a price label is a label.
bool IsKind(const Component& component, std::string_view element);

/// Sets one attribute of an object with all its components. Gives an empty text when all went well, else what was
/// expected; "?" for an attribute that means nothing on this object.
std::string Set(Object& object, std::string_view attribute, const std::string& text);
/// The attributes in the order in which they are to be set; the first to be set is 0.
int Turn(std::string_view attribute);

}  // namespace LayoutWords
