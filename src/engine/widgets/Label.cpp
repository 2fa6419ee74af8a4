/*
 * Turns text with codes in brackets into lines of coloured and slanted runs, and draws them.
 * Measure does the layout: Take cuts the text into pieces, SplitLongWords cuts words that are too
 * wide, Wrap fills the lines and WrapWell balances them. The result stays in `lines` until Changed
 * drops it, and whoever needs it calls Measure first. Widths are kept at font size 1 and
 * multiplied by the size, so trying another size needs no new measuring of the letters.
 */
#include "engine/widgets/Label.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <vector>

#include "base/Utf8.h"
#include "engine/drawing/Painter.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Controls.h"

namespace {

constexpr float kEndless = 1e9f;
constexpr int kSmallest = 8;  // a text that has to shrink stays readable

/// Letters of one look: a word, a part of one, blanks, or a line break.
struct Piece {
  enum Kind { Word, Blank, Break } kind;
  std::string text;
  std::optional<Color> color;  // none: the label's own
  bool isSlanted = false;
  float width = 0;  // at font size 1
};

/// What a "[...]" at this place says; none when it is plain text.
struct Code {
  std::size_t length = 0;
  bool endsColor = false;
  std::optional<Color> color;
  std::optional<bool> slants;
};

// `at` has to be the place of a "[", as both callers check; the digits are looked for right behind
// it.
std::optional<Code> CodeAt(std::string_view text, std::size_t at) {
  for (std::string_view plain : {"[b]", "[/b]"})
    if (text.substr(at).starts_with(plain)) return Code{plain.size()};
  if (text.substr(at).starts_with("[i]")) return Code{.length = 3, .slants = true};
  if (text.substr(at).starts_with("[/i]")) return Code{.length = 4, .slants = false};
  if (text.substr(at).starts_with("[-]")) return Code{3, true};
  // Nine characters are room for eight digits and the closing bracket. If there is none, `find`
  // gives npos, which fails the next test as well, so "[ok]" or a lone "[" stays plain text.
  std::size_t digits = text.substr(at + 1, 9).find(']');
  if (digits != 6 && digits != 8) return std::nullopt;
  std::uint32_t rgba = 0;
  for (char c : text.substr(at + 1, digits)) {
    if (!std::isxdigit(static_cast<unsigned char>(c))) return std::nullopt;
    // Setting bit 32 makes a capital letter small: 'F' becomes 'f', and 'f' - 'a' + 10 is 15.
    rgba = rgba << 4 | static_cast<std::uint32_t>(c <= '9' ? c - '0' : (c | 32) - 'a' + 10);
  }
  return Code{digits + 2, false, digits == 6 ? Color::Hex(rgba) : Color::Hex(rgba >> 8, rgba & 0xff)};
}

// Colours lie on a stack, so "[-]" returns to the colour that held before, and one too many does
// nothing. A change of look inside a word gives two Word pieces with no Blank between them, which
// Wrap puts together again.
std::vector<Piece> Take(std::string_view text, std::string_view font) {
  std::vector<Piece> pieces;
  std::vector<Color> colors;
  bool isNew = true, isSlanted = false;
  auto add = [&](Piece::Kind kind, char c) {
    // `isNew` starts as true, which keeps `back()` from being called while there are no pieces.
    // Breaks are never merged, so two in a row make an empty line.
    if (isNew || pieces.back().kind != kind || kind == Piece::Break)
      pieces.push_back({kind, "", colors.empty() ? std::nullopt : std::optional(colors.back()), isSlanted});
    pieces.back().text += c;
    isNew = false;
  };
  for (std::size_t i = 0; i < text.size();) {
    if (text[i] == '[') {
      if (auto code = CodeAt(text, i)) {
        if (code->endsColor && !colors.empty()) colors.pop_back();
        if (code->color) colors.push_back(*code->color);
        isSlanted = code->slants.value_or(isSlanted);
        // What counts is whether the code says something about slanting, not what: "[/i]" starts a
        // new piece too, while "[b]" doesn't.
        isNew |= code->endsColor || code->color || code->slants;
        i += code->length;
        continue;
      }
    }
    char c = text[i++];
    if (c == '\r') continue;
    add(c == '\n' ? Piece::Break : c == ' ' || c == '\t' ? Piece::Blank : Piece::Word, c == '\t' ? ' ' : c);
  }
  for (Piece& piece : pieces)
    if (piece.kind != Piece::Break) piece.width = Fonts::Width(piece.text, font, 1);
  return pieces;
}

/// Cuts words that are wider than a line.
void SplitLongWords(std::vector<Piece>& pieces, std::string_view font, float room) {
  // The rest goes in right behind its beginning and is looked at in the next round, so a very long
  // word is cut as often as needed. At least one character stays in front, even where none fits;
  // otherwise this would never end.
  for (std::size_t i = 0; i < pieces.size(); ++i) {
    if (pieces[i].kind != Piece::Word || pieces[i].width <= room) continue;
    int fitting = 1, length = utf8text::Length(pieces[i].text);
    while (fitting + 1 < length && Fonts::Width(utf8text::Sub(pieces[i].text, 0, fitting + 1), font, 1) <= room)
      ++fitting;
    if (fitting >= length) continue;
    Piece rest = pieces[i];
    rest.text = utf8text::Sub(pieces[i].text, fitting);
    rest.width = Fonts::Width(rest.text, font, 1);
    pieces[i].text = utf8text::Sub(pieces[i].text, 0, fitting);
    pieces[i].width = Fonts::Width(pieces[i].text, font, 1);
    pieces.insert(pieces.begin() + static_cast<std::ptrdiff_t>(i) + 1, std::move(rest));
  }
}

struct Line {
  std::vector<Piece> runs;
  float width = 0;  // at font size 1

  void Add(const Piece& piece) {
    width += piece.width;
    // Neighbours of the same look become one run, blanks included. So a run can hold several
    // words, and its `kind` is merely that of its first piece.
    if (!runs.empty() && runs.back().color == piece.color && runs.back().isSlanted == piece.isSlanted) {
      runs.back().text += piece.text;
      runs.back().width += piece.width;
    } else {
      runs.push_back(piece);
    }
  }
};

/// Fills lines word by word; `room` at font size 1. Blanks around a line's end fall away.
std::vector<Line> Wrap(const std::vector<Piece>& pieces, float room) {
  std::vector<Line> lines(1);
  std::vector<Piece> blanks;
  for (std::size_t i = 0; i < pieces.size();) {
    if (pieces[i].kind == Piece::Break) {
      lines.emplace_back();
      blanks.clear();
      ++i;
    } else if (pieces[i].kind == Piece::Blank) {
      blanks.push_back(pieces[i++]);
    } else {
      std::size_t end = i;
      float word = 0, gap = 0;
      // The first piece is taken even if it is too wide, so that `i` moves on. Further Word pieces
      // join only while they fit; that keeps the parts of a cut word on separate lines.
      do word += pieces[end++].width;
      while (end < pieces.size() && pieces[end].kind == Piece::Word && word + pieces[end].width <= room);
      for (const Piece& blank : blanks) gap += blank.width;
      // With room 10, a line of 6, a gap of 1 and a word of 4 make 11, so the word starts a new
      // line and the gap is dropped. Blanks at the start of a paragraph are kept, because there
      // the line is still empty.
      if (!lines.back().runs.empty() && lines.back().width + gap + word > room) lines.emplace_back();
      else
        for (const Piece& blank : blanks) lines.back().Add(blank);
      blanks.clear();
      for (; i < end; ++i) lines.back().Add(pieces[i]);
    }
  }
  return lines;
}

/// The same number of lines, but no word stands alone in the last. With `isEven` they are of like length.
std::vector<Line> WrapWell(const std::vector<Piece>& pieces, float room, bool isEven) {
  auto isOneWord = [](const Line& line) {
    return std::ranges::all_of(line.runs, [](const Piece& run) { return run.text.find(' ') == run.text.npos; });
  };
  std::vector<Line> lines;
  // Each paragraph is balanced on its own. `++from` steps over the Break; a text that ends with
  // one gets an empty last line.
  for (auto from = pieces.begin();; ++from) {
    auto end = std::ranges::find(from, pieces.end(), Piece::Break, &Piece::kind);
    const std::vector<Piece> paragraph(from, end);
    std::vector<Line> best = Wrap(paragraph, room);
    // Each round makes the room a little narrower than the widest line, which must then give up a
    // word, and stops when that costs another line. Take four words of width 2, blanks of 1 and
    // room 8: three words and one become two and two, both 5 wide. An even narrower room would
    // need four lines, so that stays.
    while (best.size() > 1 && (isEven || isOneWord(best.back()))) {
      const Line& widest = *std::ranges::max_element(best, {}, &Line::width);
      if (isOneWord(widest)) break;
      std::vector<Line> narrower = Wrap(paragraph, widest.width * 0.999f);
      if (narrower.size() > best.size()) break;
      best = std::move(narrower);
    }
    std::ranges::move(best, std::back_inserter(lines));
    if (end == pieces.end()) return lines;
    from = end;
  }
}

}  // namespace

struct Label::Lines {
  std::vector<Line> lines;
  float size = 0;  // of the font, after shrinking
  float step = 0;  // from line to line
  int width = 0, height = 0;

  float Widest() const {
    float widest = 0;
    for (const Line& line : lines) widest = std::max(widest, line.width);
    return widest * size;
  }
  /// A line may stand in a box that is only as high as its letters.
  float NeededHeight() const { return static_cast<float>(lines.size() - 1) * step + size; }
};

void Label::SetText(std::string_view newText) {
  // Before the comparison, so that a plain text ends the tie to a term even if it reads the same.
  term.clear();
  if (text == newText) return;
  text = newText;
  Changed();
}

void Label::SetTerm(std::string_view key) {
  std::string wanted(key);
  SetText(Layout::translate ? Layout::translate(wanted) : wanted);
  // Only now, since SetText clears `term`. The copy in `wanted` also keeps the key alive if it was
  // a view of `term`.
  term = std::move(wanted);
}

void Label::LanguageChanged() {
  for (Ref<Label>& label : Scene::Root().GetAllBelow<Label>()) label->FollowLanguage();
  for (Ref<TextInput>& input : Scene::Root().GetAllBelow<TextInput>())
    if (!input->HintTerm().empty()) input->SetHintTerm(std::string(input->HintTerm()));
}

void Label::FollowLanguage() {
  if (!term.empty()) SetTerm(std::string(term));
}

std::string Label::PlainText() const {
  std::string plain;
  for (std::size_t i = 0; i < text.size();) {
    auto code = text[i] == '[' ? CodeAt(text, i) : std::nullopt;
    if (code) i += code->length;
    else plain += text[i++];
  }
  return plain;
}

void Label::SetFontSize(int size) {
  fontSize = std::max(1, size);
  Changed();
}

void Label::SetFont(std::string_view name) {
  font = name;
  Changed();
}

void Label::SetFit(Fit rule) {
  fit = rule;
  Changed();
}

void Label::SetAlign(Align newAlign) {
  // The alignment matters to the layout because WrapWell evens out centred lines only.
  if (align != newAlign) Changed();
  align = newAlign;
}

void Label::SetOutline(int newWidth, Color color) {
  outline = newWidth;
  outlineColor = color;
}

void Label::SetLineSpacing(int units) {
  lineSpacing = units;
  Changed();
}

void Label::Resized() {
  // A free label is laid out without regard to its box, so its lines stay valid.
  if (fit != Fit::Free) Changed();
}

int Label::Width() const {
  if (fit != Fit::Free) return width;
  Measure();
  return lines->width;
}

int Label::Height() const {
  if (fit == Fit::Shrink || fit == Fit::Clamp) return height;
  Measure();
  return lines->height;
}

int Label::LineCount() const {
  Measure();
  return static_cast<int>(lines->lines.size());
}

void Label::Measure() const {
  if (lines) return;
  auto made = std::make_shared<Lines>();
  std::vector<Piece> pieces = Take(text, font);
  // Outlives `wrap`, because WrapWell below needs the room that belongs to the size chosen last.
  float room = 0;  // at font size 1
  auto wrap = [&](int size, float wide) {
    made->size = static_cast<float>(size);
    made->step = Fonts::LineHeight(font, made->size) + static_cast<float>(lineSpacing);
    // Half a unit of slack, so that rounding doesn't push out a word that just fits; the check in
    // Shrink allows the same.
    room = (wide + 0.5f) / made->size;
    made->lines = Wrap(pieces, room);
  };
  // The fields, not Width() and Height(): where those measure, they would call back into here
  // without end, as `lines` is set last.
  float roomWide = static_cast<float>(width), roomHigh = static_cast<float>(height);
  switch (fit) {
    case Fit::Free: wrap(fontSize, kEndless); break;
    case Fit::Height:
      SplitLongWords(pieces, font, roomWide / static_cast<float>(fontSize));
      wrap(fontSize, roomWide);
      break;
    // Lines are dropped from the end until the rest fits; the first one stays even in a box that
    // is too low for it.
    case Fit::Clamp:
      SplitLongWords(pieces, font, roomWide / static_cast<float>(fontSize));
      wrap(fontSize, roomWide);
      while (made->lines.size() > 1 && made->NeededHeight() > roomHigh) made->lines.pop_back();
      break;
    case Fit::Shrink:
      // Words aren't cut here, so a long one makes the whole text smaller. If nothing fits, the
      // smallest size stays and the text sticks out. A font size already below `kSmallest` is
      // tried just once.
      for (int size = fontSize; size >= std::min(fontSize, kSmallest); --size) {
        wrap(size, roomWide);
        if (made->Widest() <= roomWide + 0.5f && made->NeededHeight() <= roomHigh) break;
      }
      break;
  }
  // Words that are being typed stay where they are.
  if (made->lines.size() > 1 && fit != Fit::Clamp) made->lines = WrapWell(pieces, room, align == Align::Center);
  made->width = static_cast<int>(std::ceil(made->Widest()));
  // Wrap makes one line even of an empty text, hence the special case.
  made->height = text.empty() ? 0 : static_cast<int>(std::ceil(static_cast<float>(made->lines.size()) * made->step));
  lines = std::move(made);
}

void Label::Draw(Painter& painter) {
  if (text.empty()) return;
  Measure();
  Area area = LocalArea();
  float block = static_cast<float>(lines->lines.size()) * lines->step;
  // The pivot also says where the block lies in the area. With 100 of height and a block of 60, a
  // factor of 1 puts it at the top, 0.5 puts it 20 lower and 0 puts it 40 lower, at the bottom.
  float y = area.top - (area.Height() - block) * (1 - PivotFactor(pivot).y) - Fonts::Ascent(font, lines->size);
  for (const Line& line : lines->lines) {
    float free = area.Width() - line.width * lines->size;
    float x = area.left + (align == Align::Left ? 0 : align == Align::Center ? free / 2 : free);
    for (const Piece& run : line.runs) {
      // A coloured run takes its alpha from the label, so that it fades along with the rest.
      Color tint = run.color ? Color{run.color->r, run.color->g, run.color->b, color.a} : color;
      painter.DrawText(run.text, {x, y}, run.isSlanted ? font + " slanted" : font, lines->size, tint, outline,
                       outlineColor);
      x += run.width * lines->size;
    }
    y -= lines->step;
  }
}
