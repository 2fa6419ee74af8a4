/*
 * Finds visual faults in the UI as it stands by walking the tree below the UI root and gathering
 * the enabled widgets that are visible enough. They are sorted by depth and examined from the
 * topmost down, until one turns out to shade what lies below it. Text is judged by letting a
 * widget draw into a painter that records instead of painting; controls are judged by asking the
 * touch code what a tap on their middle would hit. Both checks add lines to one shared list, which
 * is the result.
 */
#include "harness/Inspection.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>

#include <fmt/format.h>

#include "base/Utf8.h"
#include "engine/drawing/Painter.h"
#include "engine/system/Window.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"
#include "engine/widgets/Touch.h"
#include "engine/widgets/Tween.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

constexpr float kSmallestText = 14;
constexpr float kSlack = 3;         // units that may hang over an edge
constexpr float kInvisible = 0.1f;  // alpha

/// A widget in sight. Places are in UI units.
struct Seen {
  Widget* widget;
  Transform place;
  std::array<int, 3> depth;  // of its panel, its own, and its place in the tree
  // Empty while no clipping panel has been met; the text check then takes the screen instead.
  std::optional<Area> clip;  // of the panels around it
  bool scrolls = false;
};

// Taking the smaller and larger of both corners keeps left below right under a mirroring
// transform: a scale of -1 turns 0..10 into 0..-10, which comes out as -10..0.
Area Placed(const Transform& place, const Area& area) {
  Vec2 one = place.Apply({area.left, area.bottom}), other = place.Apply({area.right, area.top});
  return {std::min(one.x, other.x), std::min(one.y, other.y), std::max(one.x, other.x), std::max(one.y, other.y)};
}

// With an outer right edge of 320, an inner one at 323 still passes and one at 324 does not.
bool Holds(const Area& outer, const Area& inner) {
  return inner.left >= outer.left - kSlack && inner.right <= outer.right + kSlack &&
         inner.bottom >= outer.bottom - kSlack && inner.top <= outer.top + kSlack;
}

// Goes depth first. `seen` begins as a copy of what surrounds the object, so a panel's depth, clip
// and alpha reach its subtree but not its siblings.
void Collect(const Object& parent, const Seen& around, float alphaAround, std::vector<Seen>& all) {
  for (const auto& object : parent.RawChildren()) {
    if (!object->IsActive()) continue;
    Seen seen = around;
    float alpha = alphaAround;
    seen.place = around.place * object->LocalTransform();
    if (const Panel* panel = object->panel(); panel && panel->IsEnabled()) {
      seen.depth[0] = panel->depth;
      alpha *= panel->alpha;
      Area clip = Placed(seen.place, panel->ClipArea());
      // Nested clipping panels narrow each other: what remains is the part that lies in both.
      if (panel->clips) seen.clip = seen.clip ? seen.clip->Cut(clip) : clip;
    }
    seen.scrolls |= static_cast<bool>(object->Get<ScrollView>());
    seen.widget = object->widget();
    if (seen.widget) alpha *= seen.widget->alpha * seen.widget->color.a / 255;
    // Leaves out the whole subtree, since the alpha is passed down as a product: a panel at 0.3
    // with a widget at 0.3 gives 0.09, which is under the limit.
    if (alpha < kInvisible) continue;
    if (seen.widget && seen.widget->IsEnabled()) {
      // The running number makes every depth unique; of two widgets otherwise equal, the one met
      // later in the walk counts as higher.
      seen.depth = {seen.depth[0], seen.widget->depth, static_cast<int>(all.size())};
      all.push_back(seen);
    }
    Collect(*object, seen, alpha, all);
  }
}

/// Reads what a widget would draw.
struct Reader : Painter {
  std::string text;
  float size = 0;  // of the smallest letters
  // Unset until the first run that isn't empty, and so also the mark by which `DrawText` knows
  // that run.
  std::optional<Area> area;
  bool hasPicture = false;

  void DrawPicture(const PictureRef& picture, const Area&, const PictureLook&) override { hasPicture |= bool(picture); }
  void FillArea(const Area&, Color) override { hasPicture = true; }
  void DrawText(std::string_view run, Vec2 at, std::string_view font, float runSize, Color, int, Color) override {
    if (run.empty()) return;
    // The box rises 0.7 of the size above `at.y`: 14 units for size 20.
    Area letters{at.x, at.y, at.x + Fonts::Width(run, font, runSize), at.y + runSize * 0.7f};
    size = area ? std::min(size, runSize) : runSize;
    text.append(area ? " " : "").append(run);
    // Must come last, as the two steps before it still ask whether this is the first run.
    area = area ? area->Joined(letters) : letters;
  }
};

// Skips spaces and line breaks, so wrapping a text doesn't change its count. It counts bytes,
// which is enough to compare two readings of the same text.
std::ptrdiff_t Letters(std::string_view text) {
  return std::ranges::count_if(text, [](char c) { return static_cast<unsigned char>(c) > ' '; });
}

bool HasCyrillic(std::string text, const std::vector<std::string>& except) {
  for (const std::string& name : except)
    if (std::size_t at = text.find(name); at != text.npos) text.erase(at, name.size());
  // In UTF-8 these bytes begin the letters U+0400 to U+047F, which include the Russian alphabet.
  // They can't occur inside another character, where the bytes are 80 to BF.
  return text.find_first_of("\xD0\xD1") != text.npos;
}

class Inspection {
public:
  Inspection(bool isEnglish, const std::vector<std::string>& names) : isEnglish(isEnglish), names(names) {}

  std::vector<std::string> Run() {
    std::vector<Seen> all;
    Collect(root->object(), {}, 1, all);
    // Depths compare from left to right: {2, 0, 5} lies above {1, 9, 7}, because the panel decides
    // first. Hence the walk from the back.
    std::ranges::sort(all, {}, &Seen::depth);
    for (auto seen = all.rbegin(); seen != all.rend() && !IsShade(*seen); ++seen) {
      LookAtText(*seen);
      LookAtControl(*seen);
    }
    return findings;
  }

private:
  /// The middle column, in which the controls stay however wide the window is.
  Area Column() const { return screen.Cut({-320, screen.bottom, 320, screen.top}); }

  // Measured against the middle column rather than the screen, so a blocker that leaves the sides
  // of a wide window free still counts.
  bool CatchesAllTouches(const Object& object) const {
    Ref<Collider> collider = object.Get<Collider>();
    Transform place = root->object().WorldTransform().Inverse() * object.WorldTransform();
    return collider && collider->IsEnabled() && Holds(Placed(place, collider->LocalArea()), Column());
  }

  // A collider that catches all touches but draws no picture is no shade; what lies below it can
  // still be seen and is examined.
  bool IsShade(const Seen& seen) const {
    if (!CatchesAllTouches(seen.widget->object())) return false;
    if (seen.widget->object().name == "blockCollider") return true;  // a lesson's; its veil is a widget of its own
    Reader drawn;
    seen.widget->Draw(drawn);
    return drawn.hasPicture;
  }

  void LookAtText(const Seen& seen) {
    Reader read;
    seen.widget->Draw(read);
    if (!read.area) return;
    Area area = Placed(seen.place, *read.area);
    // Text wholly outside its clip, or the screen if it has none, isn't in sight and can't be at
    // fault.
    if (area.Cut(seen.clip.value_or(screen)).IsEmpty()) return;
    auto say = [&](std::string_view what) { Say(what, seen, fmt::format(" \"{}\"", utf8text::Sub(read.text, 0, 40))); };

    // The drawn size is scaled by the length of (c, d): size 20 with (0, 0.65) gives 13 and is
    // reported, while 13.5 rounds to 14 and passes.
    float size = read.size * std::hypot(seen.place.c, seen.place.d);
    if (std::round(size) < kSmallestText) say(fmt::format("text of size {:.0f}", size));
    if (isEnglish && HasCyrillic(read.text, names)) say("Russian");
    auto* label = dynamic_cast<Label*>(seen.widget);
    // A label has lost text if it draws fewer letters than it holds, or draws wider than itself.
    // Failing that, the letters must fit the visible area, except in a scroll view, where hanging
    // over is normal.
    if (label && (Letters(read.text) < Letters(label->PlainText()) || read.area->Width() > label->Size().x + kSlack))
      say("text cut off");
    else if (!seen.scrolls && !Holds(seen.clip.value_or(screen).Cut(screen), area)) say("text cut off");
  }

  void LookAtControl(const Seen& seen) {
    Object& object = seen.widget->object();
    Ref<Collider> collider = object.Get<Collider>();
    bool isControl = object.Get<Button>() || object.Get<Toggle>() || object.Get<TextInput>() || object.Get<Slider>();
    if (!isControl || !collider || !collider->IsEnabled()) return;
    Area area = Placed(seen.place, collider->LocalArea());
    // A control whose middle is clipped away can't be tapped there, so being covered means nothing
    // for it.
    if (area.IsEmpty() || (seen.clip && !seen.clip->Contains(area.Middle()))) return;
    if (area.Cut(screen).IsEmpty() && object.GetAbove<TweenPosition>()) return;  // a bar that has slid away
    if (!seen.scrolls && !Holds(screen, area)) return Say("control off the screen", seen);

    Ref<Object> hit = Touch::Hit(Window::SceneToPixel(root->object().ToWorld(area.Middle())));
    // A hit on the control or its own child is right, and one on something that catches all
    // touches counts as a deliberate block.
    if (!hit || hit == &object || hit->IsBelow(object) || CatchesAllTouches(*hit)) return;
    if (hit->GetAbove<Bubble>()) return;  // a hint goes with the next touch
    // A list may run on under a bar: the player scrolls it out from there.
    if (seen.scrolls && hit->GetAbove<ScrollView>() != object.GetAbove<ScrollView>()) return;
    Say("control covered", seen, " by " + PathOf(*hit));
  }

  std::string PathOf(const Object& object) const { return object.Path().substr(root->object().Path().size() + 1); }
  void Say(std::string_view what, const Seen& seen, std::string_view more = "") {
    findings.push_back(fmt::format("{}: {}{}", what, PathOf(seen.widget->object()), more));
  }

  // Must stay before `screen`, whose initializer uses it; members are initialized in the order of
  // their declaration.
  Ref<UIRoot> root = UIRoot::First();
  Area screen = root->ScreenArea();
  bool isEnglish;
  // A reference, so the caller's vector must outlive the inspection.
  const std::vector<std::string>& names;
  std::vector<std::string> findings;
};

}  // namespace

std::vector<std::string> InspectScreen(bool isEnglish, const std::vector<std::string>& names) {
  return Inspection(isEnglish, names).Run();
}
