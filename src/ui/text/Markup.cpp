/*
 * Reads a text from left to right into a list of parts: words, pictures and line breaks. Read
 * tries a tag, then a smile, and otherwise takes one letter. Letters gather in word and blanks in
 * spaces, until EndWord or AddPicture makes a part of them with the style and alignment held in
 * now. So whatever changes now has to end the word first. A tag reader either moves at behind its
 * tag or returns false with nothing changed, which lets the next one try and in the end leaves the
 * tag as text.
 */
#include "ui/text/Markup.h"

#include <algorithm>
#include <array>

#include "base/Lines.h"
#include "base/Numbers.h"
#include "base/Utf8.h"
#include "data/ArtCollection.h"
#include "data/DataPool.h"
#include "engine/system/Console.h"
#include "shell/Log.h"
#include "text/LinkMarkup.h"
#include "text/ParseTools.h"
#include "ui/text/LocalURL.h"
#include "ui/text/MessagePictures.h"
#include "ui/text/VUI_BBcodes.h"

namespace {

constexpr int kMostImages = 200;
constexpr int kPictureHeight = 128;
constexpr Color kLinkColor = Color::Hex(0x457dff);

class Reader {
public:
  Reader(std::string_view text, const MarkupRules& rules) : text(text), rules(rules) {}

  std::vector<TextContent> Read() {
    while (at < text.size()) {
      if ((text[at] == '[' && ReadTag()) || (!rules.onlyCards && ParseSmiles())) ++tags;
      else ReadLetter(text[at++]);
    }
    EndWord();
    return std::move(parts);
  }

  int tags = 0;  // and smiles

private:
  /// Style and alignment of what comes next.
  struct Now {
    TextContent::Style style;
    std::vector<std::optional<Color>> outerColors;  // around a colour that "[-]" ends
    TextContent::Align align = TextContent::Left;
  };
  struct Switch {
    std::string_view tag;
    void (*turn)(Now& now);
  };

  // Letters and words.

  void ReadLetter(char c) {
    if (c == '\r') return;
    if (c == ' ' || c == '\t') {
      EndWord();
      ++spaces;
    } else if (c == '\n') {
      BreakLine();
    } else if (c == '~') {
      word += "  ";  // these two hold together
    } else {
      word += c;
    }
  }

  /// One space shows as one; of several, all but one.
  int TakeSpaces() {
    // "a b" gives 1, three spaces between words give 2, and a single one after a break gives 0.
    // Add calls this for breaks too, so spaces at a line's end don't reach the next line.
    bool isLineStart = parts.empty() || parts.back().kind == TextContent::Kind::Break;
    int shown = spaces > 1 || isLineStart ? std::max(spaces - 1, 0) : spaces;
    spaces = 0;
    return shown;
  }

  TextContent& Add(TextContent::Kind kind, std::string what) {
    TextContent part{
        .kind = kind, .align = now.align, .spaces = TakeSpaces(), .word = std::move(what), .style = now.style};
    return parts.emplace_back(std::move(part));
  }

  void EndWord() {
    // Word and mark are emptied as they are taken, so the bullet goes to the first part of the
    // item only.
    if (!word.empty()) Add(TextContent::Kind::Word, std::exchange(word, "")).showsBullet = std::exchange(isItem, false);
  }

  void BreakLine() {
    EndWord();
    Add(TextContent::Kind::Break, "");
    spaces = 0;
  }

  void AddPicture(std::string art, int height) {
    EndWord();
    // -1 stands for the picture's own height and must not be scaled. Otherwise 28 at a scale of
    // 0.5 becomes 14, and a negative height becomes 0.
    if (height != -1) height = std::max(ToInt(static_cast<double>(rules.imageScale) * height), 0);
    Add(TextContent::Kind::Art, std::move(art)).height = height;
  }

  bool ParseSmiles() {
    const VUI_BBcodes::Picture* smile = VUI_BBcodes::FindSmile(text, at);
    if (!smile) return false;
    AddPicture(smile->art, rules.smileHeight);
    parts.back().animation = smile->animation;
    at += smile->name.size();
    return true;
  }

  // Tags. Each reader moves on behind its tag, or says that there is none.

  bool ReadTag() {
    // Shorthand goes first, so a small "[u]" is swallowed there and never reaches kStyles.
    // Shorthand and styles work under onlySmiles and onlyCards too; the latter also lets cards,
    // shards, alignment and lists through.
    if (ReadShorthand()) return true;
    if (!rules.onlySmiles && (ParseCardsImages() || ParseParticlesImages() || ParseAligment())) return true;
    if (!rules.onlySmiles && !rules.onlyCards && (ParseImg() || ParseColor() || ParseFont() || ParseURL())) return true;
    return ParseTags();
  }

  bool ParseAligment() { return ReadSwitch(kAlignment) || ReadList(); }
  bool ParseTags() { return ReadSwitch(kStyles) || ReadInlineColor(); }

  bool Skip(std::string_view tag) {
    if (!ParseTools::IsTag(text, at, tag)) return false;
    at += tag.size();
    return true;
  }

  /// These are known in small letters only.
  bool ReadShorthand() {
    auto is = [&](std::string_view tag) { return text.substr(at).starts_with(tag); };
    if (is("[li]") || is("[Li]")) {
      BreakLine();
      word = "  •  ";
      isItem = true;
      at += 4;
    } else if (is("[/li]") || is("[/Li]")) {
      at += 5;
    } else if (is("[br]") || is("[Br]")) {
      BreakLine();
      at += 4;
    } else if (is("[hr]") || is("[Hr]")) {
      EndWord();
      // Only the line itself is centred. A list goes on behind it, while centred or right text
      // falls back to the left.
      TextContent::Align outer = std::exchange(now.align, TextContent::Center);
      if (const VUI_BBcodes::Picture* line = VUI_BBcodes::FindIcon("hr")) AddPicture(line->art, 20);
      now.align = outer == TextContent::List ? outer : TextContent::Left;
      at += 4;
    } else if (is("[space]")) {
      word += ' ';  // at which no line breaks
      at += 7;
    } else if (is("[u]")) {
      at += 3;
    } else if (is("[/u]")) {
      at += 4;
    } else {
      return false;
    }
    return true;
  }

  // Alignments don't nest: each closing tag goes back to the left, whatever was set before its
  // opening one.
  static constexpr std::array<Switch, 6> kAlignment = {{
      {"[center]", [](Now& now) { now.align = TextContent::Center; }},
      {"[left]", [](Now& now) { now.align = TextContent::Left; }},
      {"[right]", [](Now& now) { now.align = TextContent::Right; }},
      {"[/center]", [](Now& now) { now.align = TextContent::Left; }},
      {"[/left]", [](Now& now) { now.align = TextContent::Left; }},
      {"[/right]", [](Now& now) { now.align = TextContent::Left; }},
  }};
  static constexpr std::array<Switch, 9> kStyles = {{
      {"[b]", [](Now& now) { now.style.bold = true; }},
      {"[/b]", [](Now& now) { now.style.bold = false; }},
      {"[i]", [](Now& now) { now.style.italic = true; }},
      {"[/i]", [](Now& now) { now.style.italic = false; }},
      {"[u]", [](Now& now) { now.style.underline = true; }},
      {"[/u]", [](Now& now) { now.style.underline = false; }},
      {"[s]", [](Now& now) { now.style.strike = true; }},
      {"[/s]", [](Now& now) { now.style.strike = false; }},
      {"[-]",
       [](Now& now) {
         if (now.outerColors.empty()) return;
         now.style.color = now.outerColors.back();
         now.outerColors.pop_back();
       }},
  }};

  template <std::size_t N>
  bool ReadSwitch(const std::array<Switch, N>& switches) {
    for (const Switch& one : switches)
      if (Skip(one.tag)) {
        // What was read so far keeps the old style: "a[b]c" makes two words with no space between
        // them.
        EndWord();
        one.turn(now);
        return true;
      }
    return false;
  }

  /// Between "[ul]" and its first item nothing shows.
  bool ReadList() {
    constexpr int kToFirstItem = 20;
    if (Skip("[/ul]")) {
      EndWord();
      now.align = TextContent::Left;
      return true;
    }
    if (!Skip("[ul]")) return false;
    EndWord();
    now.align = TextContent::List;
    // npos is the largest value, so min picks the nearer item, or npos when neither is in reach;
    // then reading goes on right behind "[ul]".
    std::size_t item = std::min(Find("[li]", at, kToFirstItem), Find("[Li]", at, kToFirstItem));
    if (item != text.npos) at = item;
    return true;
  }

  /// Where `end` stands, if it comes within so many characters.
  std::size_t Find(std::string_view end, std::size_t from, int reach) const {
    // A character takes up to four bytes in UTF-8, so this window holds enough of them and spares
    // a search through the whole text. The check below counts characters: with a reach of 20, at
    // most 19 may stand before the end tag.
    std::string_view near = text.substr(from, 4 * static_cast<std::size_t>(reach) + end.size());
    for (std::size_t found = near.find(end[0]); found != near.npos; found = near.find(end[0], found + 1))
      if (ParseTools::IsTag(near, found, end))
        return utf8text::Length(near.substr(0, found)) < reach ? from + found : text.npos;
    return text.npos;
  }

  /// "12,5" of "[card=12,5]", when the bracket closes within so many characters from the tag's beginning.
  std::optional<std::string_view> ValueOf(std::string_view tag, int reach) const {
    if (!ParseTools::IsTag(text, at, tag)) return std::nullopt;
    // The bracket counts towards the reach: "[card=" with 30 leaves 24 for Find, so a value of 23
    // characters still fits.
    std::size_t from = at + tag.size(), end = Find("]", from, reach - static_cast<int>(tag.size()));
    if (end == text.npos) return std::nullopt;
    return text.substr(from, end - from);
  }

  /// A card's picture in its frame; a tap opens it.
  void AddCard(std::string art, std::string_view frame, int scale, int largest, const DataPool::CardDataShort& card) {
    AddPicture(std::move(art), kPictureHeight);
    TextContent& added = parts.back();
    added.frame = frame;
    // A scale of 0 leaves the box unset. Others are brought into range: with 300 as the largest,
    // 10 becomes 24, 200 stays and 400 becomes 300.
    if (scale != 0) added.box = std::clamp(scale, 24, largest);
    // The card is copied into the tap, which outlives the reader. The hook is looked up at the
    // tap, so it may be filled after the text is read.
    added.tap = std::make_shared<const std::function<void()>>([card] {
      if (card.id != 0 && LocalURL::calls.card) LocalURL::calls.card(card);
      else Console::Error("No ACTION");
    });
  }

  bool ParseCardsImages() {
    auto value = ValueOf("[card=", 30);
    if (!value) return false;
    // "12,5,2,3,scale=200" fills these with 12, 5, 2 and 3 and sets scale to 200. A scale takes no
    // place of its own, so it may stand anywhere after the id; missing or broken numbers count as
    // 0.
    int numbers[4] = {}, scale = 0;  // id, level, evolution, quality
    std::size_t field = 0;
    bool hasId = false;
    for (std::string_view part : Split(*value, ',')) {
      bool isScale = field > 0 && part.starts_with("scale=");
      if (isScale) part.remove_prefix(6);
      std::optional<int> number = ParseInt(part);
      if (field == 0) hasId = number.has_value();
      if (isScale) scale = number.value_or(0);
      else if (field < std::size(numbers)) numbers[field++] = number.value_or(0);
      else Log::WriteError("incorrect comma count in parse card");
    }
    int id = numbers[0];
    if (!hasId || !ArtCollection::CheckCardId(id)) return false;
    AddCard(ArtCollection::GetBigSprite(id), "frames/message-card", scale, 300,
            {id, 0, std::max(numbers[1], 1), numbers[2], numbers[3], false});
    MoveBehind(*value);
    return true;
  }

  bool ParseParticlesImages() {
    auto value = ValueOf("[particle=", 18);
    if (!value) return false;
    auto parts = Split(*value, ',');
    std::optional<int> id = ParseInt(parts[0]);
    if (!id || !ArtCollection::CheckCardId(*id)) return false;
    int scale = parts.size() > 1 ? ParseInt(parts[1]).value_or(0) : 0;
    AddCard(ArtCollection::GetCardAvatar(*id), "frames/message-shards", scale, 500, {*id, 0, 1});
    MoveBehind(*value);
    return true;
  }

  bool ParseImg() {
    auto size = ValueOf("[img=", 10);
    if (!size) return false;
    std::size_t from = static_cast<std::size_t>(size->end() - text.begin()) + 1, end = Find("[/img]", from, 100);
    if (end == text.npos) return false;
    std::string_view name = text.substr(from, end - from);
    const VUI_BBcodes::Picture* icon = VUI_BBcodes::FindIcon(name);
    // Icons show even where images are off or the 200 are used up; a refused picture leaves its
    // tag as text.
    if (!icon && (name.empty() || !rules.images || images == kMostImages)) return false;
    std::optional<int> height = ParseInt(*size);
    if (!height) Console::Log("Input string is not a sequence of digits.");
    AddPicture(icon ? icon->art : MessagePictures::Address(name), height.value_or(0));
    if (!icon) {
      parts.back().kind = TextContent::Kind::Image;
      ++images;
    }
    at = end + 6;
    return true;
  }

  bool ParseColor() {
    if (Skip("[/color]")) {
      SetColor(std::nullopt);
      return true;
    }
    auto value = ValueOf("[color=", 26);
    if (!value) return false;
    SetColor(value->starts_with('#') ? VUI_BBcodes::ReadColor(value->substr(1))
                                     : VUI_BBcodes::GetHtmlColorByName(*value));
    MoveBehind(*value);
    return true;
  }

  void SetColor(std::optional<Color> color) {
    EndWord();
    now.style.color = color;
    // Forgetting the saved colours ends the inline ones too: after "[ff0000]a[color=red]b" a "[-]"
    // changes nothing.
    now.outerColors.clear();
  }

  /// "[ffc601]", until "[-]".
  bool ReadInlineColor() {
    // A bracket within ten characters leaves room for eight digits. For "[ffc601]" end is 7, six
    // digits are read and at moves on by 8.
    std::size_t end = text.substr(at, 10).find(']');
    if (end == text.npos) return false;
    std::optional<Color> color = VUI_BBcodes::ReadColor(text.substr(at + 1, end - 1));
    if (!color) return false;
    EndWord();
    // Saved even when no colour was set, so that each "[-]" has its counterpart: in
    // "[ff0000]a[00ff00]b[-]c" the c is ff0000 again.
    now.outerColors.push_back(now.style.color);
    now.style.color = color;
    at += end + 1;
    return true;
  }

  bool ParseFont() {
    auto value = ValueOf("[font=", 26);
    if (!value && !ParseTools::IsTag(text, at, "[/font]")) return false;
    EndWord();
    now.style.size = !value ? 0 : *value == "large" ? 1 : *value == "small" ? -1 : 0;
    if (value) MoveBehind(*value);
    else at += 7;
    return true;
  }

  bool ParseURL() {
    constexpr int kReach = 500;
    auto target = ValueOf("[url=", kReach);
    if (!target) return false;
    std::size_t from = static_cast<std::size_t>(target->end() - text.begin()) + 1, end = Find("[/url]", from, kReach);
    if (end == text.npos) return false;
    // What the link shows goes to ReadLetter alone, so smiles and tags inside it aren't read as
    // such.
    std::string shown = LinkMarkup::ClearTextBBcode(text.substr(from, end - from));
    // The game's own links go first; a web page counts only if the rules allow it, and with
    // neither the tag stays text.
    TextContent::Tap tap = end > from ? LocalURL::CheckURLTag(*target) : nullptr;
    if (!tap && rules.webLinks) {
      if (!ParseInt(*target)) Console::Log("Input string is not a sequence of digits.");
      tap = LocalURL::WebPage(*target);
    }
    if (!tap) return false;

    EndWord();
    TextContent::Style outer = std::exchange(now.style, {.color = kLinkColor, .underline = true});
    // A link of several words becomes several parts, which share one tap. Their count starts after
    // EndWord, so that the word before the link gets none.
    std::size_t first = parts.size();
    for (char c : shown) ReadLetter(c == '\n' ? ' ' : c);
    EndWord();
    for (; first < parts.size(); ++first) parts[first].tap = tap;
    now.style = outer;
    at = end + 6;
    return true;
  }

  // The value has to be a view into text, as ValueOf returns it: for "[card=12,5]" at the very
  // start it ends at 10, and reading goes on at 11.
  void MoveBehind(std::string_view value) { at = static_cast<std::size_t>(value.end() - text.begin()) + 1; }

  std::string_view text;
  const MarkupRules& rules;
  std::size_t at = 0;
  Now now;
  std::string word;     // as far as it is read
  bool isItem = false;  // the word begins an item of a list
  int spaces = 0;       // before it
  int images = 0;
  std::vector<TextContent> parts;
};

}  // namespace

std::vector<TextContent> ReadMarkup(std::string_view text, const MarkupRules& rules, int* tags) {
  // A reader serves one text: Read gives its parts away, and the count of tags is complete only
  // after it.
  Reader reader(text, rules);
  std::vector<TextContent> parts = reader.Read();
  if (tags) *tags = reader.tags;
  return parts;
}
