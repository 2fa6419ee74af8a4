#pragma once

#include <string>
#include <string_view>

class Object;

/// The attributes that put a tween on an object: `tweenScale="0 0 to 1 1 in 0.35 after 0.1 jumping"`. The tween rests
/// until code plays it. Answers as `LayoutWords::Set` does: empty, what was expected, or "?" for another attribute.
std::string SetTweenAttribute(Object& object, std::string_view name, const std::string& text);
