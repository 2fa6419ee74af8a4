/*
 * Turns the text of a tween attribute into settings of a tween component, which is added if the
 * object lacks it. The attribute's name picks the kind, and one template reads them all.
 */
#include "engine/layout/LayoutTweens.h"

#include <sstream>

#include "engine/scene/Object.h"
#include "engine/widgets/Tween.h"

namespace {

void ReadEnd(std::istream& words, auto& number) { words >> number; }
void ReadEnd(std::istream& words, Vec2& pair) { words >> pair.x >> pair.y; }
// Reads one number, the turn about z; x and y keep what they had.
void ReadEnd(std::istream& words, Vec3& turn) { words >> turn.z; }

template <class Kind>
std::string ReadTween(Object& object, const std::string& text) {
  constexpr const char* kForm = "FROM to TO, then if you like: in SECONDS, after SECONDS, a curve";
  Kind& tween = object.GetOrAdd<Kind>();
  std::istringstream words(text);
  std::string word;
  ReadEnd(words, tween.from);
  words >> word;
  ReadEnd(words, tween.to);
  // One test covers both ends, since after a failed read the later ones fail too.
  if (!words || word != "to") return kForm;
  while (words >> word) {
    if (word == "in") words >> tween.duration;
    else if (word == "after") words >> tween.delay;
    else if (Curves::Has(word)) tween.curve = Curves::Get(word);
    else return kForm;
    // Without this test, a text that ends in a bare "in" would just end the loop and count as
    // read.
    if (!words) return kForm;
  }
  return "";
}

}  // namespace

std::string SetTweenAttribute(Object& object, std::string_view name, const std::string& text) {
  if (name == "tweenAlpha") return ReadTween<TweenAlpha>(object, text);
  if (name == "tweenScale") return ReadTween<TweenScale>(object, text);
  if (name == "tweenPosition") return ReadTween<TweenPosition>(object, text);
  if (name == "tweenRotation") return ReadTween<TweenRotation>(object, text);
  if (name == "tweenWidth") return ReadTween<TweenWidth>(object, text);
  if (name == "tweenHeight") return ReadTween<TweenHeight>(object, text);
  return "?";
}
