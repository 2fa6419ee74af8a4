/*
 * Turns a JSON answer into a damaged one and says in words what was done. The constructor picks
 * one of three ways: cutting the text, making a share of the numbers extreme, or one to four
 * single faults placed by a random walk. All draws come from the caller's generator, so the same
 * generator state and answer give the same damage.
 */
#include "harness/Damage.h"

#include <algorithm>
#include <climits>
#include <optional>

#include "base/Json.h"

namespace {

constexpr int kHugeList = 300;

/// With nonsense here the game seldom gets to the numbers beside it.
bool IsSignpost(std::string_view key) {
  constexpr std::string_view kEndings[] = {"id", "Id", "ype", "tate", "tatus", "tage", "position", "user"};
  return std::ranges::any_of(kEndings, [key](std::string_view ending) { return key.ends_with(ending); });
}

class Damager {
public:
  Damager(std::mt19937& chance, std::string& what) : chance(chance), what(what) {}

  /// Goes down by chance and damages one thing. None: the value is to be left out.
  std::optional<JSONValue> Somewhere(const JSONValue& value, bool isTop = false) {
    // The top object is always entered, so for it the result is never none; further down, one
    // object in eight is damaged as a whole.
    if (value.IsObject() && (isTop || Below(8) != 0)) {
      JSONObject object(value);
      std::vector<std::string> keys = object.GetKeys();
      std::erase(keys, "token");  // with another one it is simply somebody else's game
      if (keys.empty()) return value;
      // What has much inside is chosen more often.
      std::string key = keys[Below(keys.size())];
      // Two more draws, and each takes over only if it lands on an object or list other than user.
      for (int again = 0; again < 2; ++again)
        if (const std::string& other = keys[Below(keys.size())]; IsNested(object.Get(other)) && other != "user")
          key = other;
      what += "/" + key;
      if (std::optional<JSONValue> changed = Somewhere(object.Get(key))) object.Add(key, *changed);
      else object.Remove(key);
      return object;
    }
    if (JSONArray list = ListIn(value); list.Length() > 0 && Below(3) != 0) {
      JSONArray changed;
      int index = 0, chosen = Below(list.Length());
      what += "/" + std::to_string(chosen);
      for (const JSONValue& element : list)
        if (std::optional<JSONValue> kept = index++ == chosen ? Somewhere(element) : element) changed.Add(*kept);
      return changed;
    }
    return Here(value);
  }

  /// So many in a hundred of all numbers are extreme: arithmetic fails where two of them meet.
  JSONValue Everywhere(const JSONValue& value, int share) {
    if (value.IsNumber()) return Below(100) < share ? Extreme() : value;
    if (value.IsList()) {
      JSONArray changed;
      for (const JSONValue& element : ListIn(value)) changed.Add(Everywhere(element, share));
      return changed;
    }
    if (!value.IsObject()) return value;
    JSONObject changed;
    // The lower share goes down with the recursion: under user a share of 24 becomes 2, and a
    // signpost inside it gets 2 / 10 = 0, which leaves its numbers alone.
    for (const JSONMember& member : JSONObject(value))
      changed.Add(member.key, Everywhere(member.value, IsSignpost(member.key) ? share / 10 : share));
    return changed;
  }

private:
  static bool IsNested(const JSONValue& value) { return value.IsObject() || value.IsList(); }
  static JSONArray ListIn(const JSONValue& value) { return JSONObject().Add("list", value).GetArray("list"); }
  int Below(std::size_t count) { return static_cast<int>(chance() % count); }

  JSONValue Extreme() {
    const JSONValue extremes[] = {INT_MAX, INT_MIN, INT64_MAX, INT64_MIN, -1, 0, 1000, 1e300};
    return extremes[Below(std::size(extremes))];
  }

  std::optional<JSONValue> Here(const JSONValue& value) {
    const JSONValue others[] = {nullptr, "", "text", true, 7, JSONObject(), JSONArray()};
    // One roll decides: 0 leaves the value out and 1 swaps in another; a filled list is emptied on
    // 2 or 3 and blown up on 4 or 5, and a number turns extreme on 2 to 5.
    const int die = Below(6);
    if (die == 0) return what += " is missing; ", std::nullopt;
    if (JSONArray list = ListIn(value); die > 1 && list.Length() > 0) {
      JSONArray changed;
      // Repeats the elements in turn, up to 300 or one more than there were: 7 become 300, 400
      // become 401.
      for (int i = 0; die > 3 && i < std::max(kHugeList, list.Length() + 1); ++i)
        changed.Add(list.begin()[i % list.Length()]);
      what += die > 3 ? " is huge; " : " is empty; ";
      return changed;
    }
    JSONValue changed = die > 1 && value.IsNumber() ? Extreme() : others[Below(std::size(others))];
    what += " is " + changed.ToString() + "; ";
    return changed;
  }

  std::mt19937& chance;
  std::string& what;
};

}  // namespace

Damage::Damage(const std::string& answer, std::mt19937& chance) : text(answer) {
  JSONValue value = JSONValue::Parse(answer);
  if (!value.IsObject() || chance() % 20 == 0) {
    text.resize(chance() % (answer.size() + 1));
    what = "cut";
    return;
  }
  if (chance() % 2 == 0) {
    // The shift gives 12, 24, 48 or 96, as % binds before <<.
    const int share = 12 << chance() % 4;
    text = Damager(chance, what).Everywhere(value, share).ToString();
    what = std::to_string(share) + "% of the numbers are extreme";
    return;
  }
  // Each round damages the result of the last. The dereference holds because value is an object
  // here and stays one from round to round.
  for (int count = 1 + chance() % 4; count > 0; --count) value = *Damager(chance, what).Somewhere(value, true);
  text = value.ToString();
}
