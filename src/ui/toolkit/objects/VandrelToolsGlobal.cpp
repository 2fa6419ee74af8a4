/*
 * Helpers for message screens, built around one text form for a squad: AddCardBBCodes appends the
 * deck as card codes, and FindSquads later recognises such blocks by their opening and closing
 * codes and gives each a short label. The two must agree on that form, so a change to SquadTag
 * needs one to the constants too. The other functions stand alone and keep no state.
 */
#include "ui/toolkit/objects/VandrelToolsGlobal.h"

#include <algorithm>
#include <ranges>

#include "base/Format.h"
#include "base/Utf8.h"
#include "data/DataPool.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"

namespace {

constexpr int kLongestMessage = 1000;  // characters, where an input has no limit of its own

constexpr std::string_view kSquadBegins = "[br][center][card=", kSquadEnds = "[/center]";

/// Two cards a row.
std::string SquadTag() {
  std::string tag = "[br][center]";
  int count = 0;
  for (const DataPool::Card& card : DataPool::MyDeck.GetDeck()->cards) {
    // The break comes before the third card only, so four cards make two rows of two.
    if (count++ == 2) tag += "[br]";
    tag += Format("[card={0},{1},{2},{3}]", card->id, card->level, card->evolution, card->quality);
  }
  return tag.append(kSquadEnds);
}

}  // namespace

void VandrelToolsGlobal::InputSelectToEnd(TextInput& input) {
  input.Select(true);
  input.selectionEnd = utf8text::Length(input.Text());
  // Selects the last character: a length of 5 gives 4 to 5, an empty text 0 to 0.
  input.selectionStart = std::max(input.selectionEnd - 1, 0);
  if (Ref<Collider> collider = input.object().Get<Collider>()) collider->SetEnabled(true);
}

std::string VandrelToolsGlobal::AddCardBBCodes(TextInput& input, bool withSound) {
  if (withSound) PlayClick();
  // Also true for a deck without any entries.
  if (std::ranges::all_of(DataPool::MyDeck.GetDeck()->cards, [](const DataPool::Card& card) { return card->id == 0; }))
    return Loc::Get("В Команде нет карт");
  std::string tag = SquadTag();
  // Only an identical tag counts as a repeat; after a change to the deck the new one can be added.
  if (input.Text().find(tag) != std::string::npos) return Loc::Get("Вы уже добавили свою колоду в данное сообщение");
  int limit = input.limit > 0 ? input.limit : kLongestMessage;
  // With a tag of 90, a text of 950 and a limit of 1000, the player must cut 40.
  int excess = utf8text::Length(tag) + utf8text::Length(input.Text()) - limit;
  if (excess > 0)
    return Format("{0}: {1}", Loc::Get("Недостаточно доступных символов требуется сократить текст на"), excess);
  input.SetText(input.Text() + tag);
  return "";
}

std::vector<TextInput::Code> VandrelToolsGlobal::FindSquads(std::string_view text) {
  std::vector<TextInput::Code> squads;
  std::size_t end = 0;
  for (auto at = text.find(kSquadBegins); at != text.npos; at = text.find(kSquadBegins, end)) {
    end = text.find(kSquadEnds, at);
    // A squad whose closing code is missing ends the search, as no later one can be closed either.
    if (end == text.npos) break;
    end += kSquadEnds.size();
    squads.push_back({at, end, Format(" [{0}] ", Loc::Get("Команда"))});
  }
  return squads;
}

std::string VandrelToolsGlobal::GetObjectId(std::string_view name) {
  // A slash or dot at the very start is kept: ".png" stays whole, while "a.b.png" becomes "a.b".
  if (std::size_t slash = name.rfind('/'); slash != std::string_view::npos && slash > 0) name.remove_prefix(slash + 1);
  if (std::size_t dot = name.rfind('.'); dot != std::string_view::npos && dot > 0) name = name.substr(0, dot);
  return std::string(name);
}

JSONArray VandrelToolsGlobal::RevetJson(const JSONArray& array) {
  JSONArray reversed;
  for (const JSONValue& item : std::ranges::subrange(array.begin(), array.end()) | std::views::reverse)
    reversed.Add(item);
  return reversed;
}

std::string VandrelToolsGlobal::SetTime(DateTime time, DateTime now) {
  // A message dated one hour after `now` is thus two hours old: 10800 - 3600 = 7200.
  std::int64_t seconds = now + 3 * 3600 - time;
  if (seconds >= 86400) return Format(Loc::Get("0 дн. назад"), seconds / 86400);
  if (seconds >= 3600) return Format(Loc::Get("0 ч. назад"), seconds / 3600);
  if (seconds >= 60) return Format(Loc::Get("0 мин. назад"), seconds / 60);
  return "";
}
