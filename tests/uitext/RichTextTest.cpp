/*
 * Checks how marked-up text turns into lines and pieces on a label, and how the helpers around it
 * behave: links, downloaded pictures, terms, color names, the character limit and the loading
 * dots. The RichText tests build a Message, hand text to GenerateLabelObjects, directly or through
 * Shown, and then read the lines, the height or the calls that came out of it. Layout is read
 * straight after the call, while taps, downloads and dots need time, so those tests advance the
 * World with Frames or Run before they look. Links report through LocalURL::calls, which the tap
 * test replaces with recorders.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "World.h"
#include "data/CardDataCollection.h"
#include "engine/drawing/Painter.h"
#include "engine/system/Console.h"
#include "engine/widgets/Controls.h"
#include "net/ActionManager.h"
#include "platform/Device.h"
#include "platform/StandIn.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "text/VUI_Localization.h"
#include "ui/text/CutStringForLabel.h"
#include "ui/text/ImageLoader.h"
#include "ui/text/LocalURL.h"
#include "ui/text/MessagePictures.h"
#include "ui/text/StringLoadingDots.h"
#include "ui/text/VUILabel.h"
#include "ui/text/VUILabel_Text.h"
#include "ui/text/VUI_BBcodes.h"
#include "ui/text/VUI_Localize.h"
#include "ui/text/VandrelCharLimitText.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// A message on a label as wide as a phone shows it.
struct Message : World {
  // Must stay declared before rich: members are initialised in the order of their declaration, and
  // rich is added to the object that host sits on.
  Label& host;
  VUILabel& rich;

  Message() : host(root.AddChild("message").Add<Label>()), rich(host.object().Add<VUILabel>()) {
    // With the pivot at the top left the label keeps its corner when its size changes; 500 units
    // from x = -250 reach to x = 250.
    host.pivot = Pivot::TopLeft;
    host.object().position = {-250, 300};
    host.SetFontSize(20);
    host.SetSize(500, 40);
    rich.V_spacing = 5;
    // Starts a fresh list, so 12 is the one card id that the markup can find here; that is why
    // [card=99] stays plain text in the table below.
    CardDataCollection::CardList.emplace();
    CardData card;
    card.id = 12;
    CardDataCollection::CardList->Add(card);
  }

  // The pointers lead into the line objects below the label, so ask again after each
  // GenerateLabelObjects instead of keeping them.
  std::vector<const TextLine*> Lines() {
    std::vector<const TextLine*> lines;
    for (auto& line : host.object().GetAllBelow<VUILabel_Text>()) lines.push_back(&line->Line());
    return lines;
  }

  /// What shows, piece by piece: "<FF0000 b>text" and "(28x28)" for a picture; lines are parted by "/".
  std::string Shown(const std::string& text) {
    rich.GenerateLabelObjects(text);
    std::string all;
    for (const TextLine* line : Lines()) {
      // The separator is written only once there is some text, so an empty first line would leave
      // no trace in the result.
      if (!all.empty()) all += " / ";
      float end = 0;
      for (const TextPiece& piece : line->pieces) {
        // A gap of more than one unit to the right edge of the piece before is written as '_'.
        // Pieces that touch, as in "na[b]me[/b]", follow each other without it. A centered line
        // gets no leading '_', because its shift is kept in indent and not in the x of its pieces.
        if (piece.x > end + 1) all += '_';
        all += piece.IsPicture() ? fmt::format("({}x{})", piece.width, piece.height) : Look(piece.style) + piece.text;
        end = piece.x + piece.width;
      }
    }
    return all;
  }

  // Writes the color first with a space after it, then one sign for each trait in a fixed order.
  // Red alone gives "<FF0000 >", red and bold "<FF0000 b>", and a plain style nothing at all, so
  // expected strings must keep that space.
  static std::string Look(const TextContent::Style& style) {
    std::string look;
    if (style.color) look += fmt::format("{:02X}{:02X}{:02X} ", style.color->r, style.color->g, style.color->b);
    // Only the first entry names std::pair: the element type is deduced from it, and the braces
    // after it are converted to that type.
    for (auto [is, sign] : {std::pair(style.bold, 'b'),
                            {style.italic, 'i'},
                            {style.underline, 'u'},
                            {style.strike, 's'},
                            {style.size > 0, '+'},
                            {style.size < 0, '-'}})
      if (is) look += sign;
    return look.empty() ? "" : "<" + look + ">";
  }
};

// Tags work in either case, except that [BR] stays text while [br] and [Br] break the line. Colors
// nest: after [ffc601] and [00ff00] the first [-] returns to FFC601 and the second to no color. A
// color that isn't known, such as blue or #zz, leaves the one before it in force, so "abc" comes
// out as a single piece.
TEST(RichText, TagsSayHowATextLooks) {
  // What can't be used stays in the text as it was typed: a picture of size 12345, card 99, a tag
  // without its end, a link to "nowhere" or to a web page. Sizes are cut to what fits: a particle
  // asked for at 600 is shown at 500, the width of the label, and so moves to a line of its own.
  // Of two spaces in a row one is shown, of three two.
  const std::pair<const char*, const char*> cases[] = {
      {"one two", "one two"},
      {"one  two   three", "one two  three"},
      {"[B]bold[/b] x", "<b>bold_x"},
      {"[b][i]both[/i][/b]", "<bi>both"},
      {"[u]x[/u] [U]y[/U]", "x_<u>y"},
      {"na[b]me[/b]: hello", "na<b>me: hello"},
      {"[color=Red]a[/color] b", "<FF0000 >a_b"},
      {"[color=#12ab34]a[color=blue]b[color=#zz]c", "<12AB34 >abc"},
      {"[ffc601]a [00ff00]b[-] c[-] d", "<FFC601 >a_<00FF00 >b_<FFC601 >c_d"},
      {"a [font=large]b[/font] [font=small]c [font=Large]d", "a_<+>b_<->c_d"},
      {"a[br]b\nc[Br]d[BR]e", "a / b / c / d[BR]e"},
      {"a[center]b[/center]c", "a / b / c"},
      {"[ul]so:[li]one[li]two[/ul]end", "  •  one /   •  two / end"},
      {"[img=28]#GOLD#[/img][img=4]#SPACE#[/img]500", "(28x28)(4x4)500"},
      {"[img=12345]#GOLD#[/img]", "[img=12345]#GOLD#[/img]"},
      {"Hi :) there", "Hi_(48x48)_there"},
      {"[card=12] [card=12,5,2,3,scale=10] [particle=12,600]", "(101x128)_(24x24) / (500x500)"},
      {"[card=99] [card=x] [card=12", "[card=99] [card=x] [card=12"},
      {"[url=player=5]Bob the [b]Great[/b][/url] wins", "<457DFF u>Bob the Great_wins"},
      {"[url=nowhere=5]Bob[/url] [url=https://a.b]x[/url]", "[url=nowhere=5]Bob[/url] [url=https://a.b]x[/url]"},
      {"[url=player=5]no end", "[url=player=5]no end"},
      {"a[url=player=5]Bob[[/url]b", "ab"},
      {"one two[hr]x", "one two / (480x20) / x"},
      {"cat_tail T_t", "cat_tail_(48x48)"},
      {"~a[space]b[/s][unknown]", "  a b[unknown]"},
  };
  // One label serves all rows, so each text must also clear away what the row before it has left.
  Message message;
  for (auto [text, shown] : cases) EXPECT_EQ(message.Shown(text), shown) << text;
}

TEST(RichText, ALabelMayReadLess) {
  Message message;
  // Smiles and [img] now stay as typed, while cards and lists are still built.
  message.rich.Is_only_cards = true;
  EXPECT_EQ(message.Shown(":) [img=9]#GOLD#[/img][card=12][ul][li]x"), ":) [img=9]#GOLD#[/img](101x128) /   •  x");
  // The flags stay on the label from text to text, so each has to be taken back before the next is
  // tried.
  message.rich.Is_only_cards = false;
  // A resized smile takes the font size, 20x20 instead of the usual 48x48.
  message.rich.Is_only_smiles = message.rich.isResizeSmilesToText = true;
  EXPECT_EQ(message.Shown("[card=12] :)"), "[card=12]_(20x20)");
  message.rich.Is_only_smiles = false;
  message.rich.right = VUILabel::None;
  EXPECT_EQ(message.Shown("[img=9]a.png[/img]"), "[img=9]a.png[/img]");
}

TEST(RichText, FillsLinesAndMeasuresItself) {
  Message message;
  message.host.SetWidth(200);
  message.rich.GenerateLabelObjects("Всем привет, сегодня вечером берём старую башню");
  for (const TextLine* line : message.Lines()) EXPECT_LE(line->width, 200);
  EXPECT_EQ(message.rich.PlainText(), "Всем привет,\nсегодня вечером\nберём старую\nбашню");
  // Four lines of 20 with a spacing of 5 each make 100.
  EXPECT_EQ(message.host.Height(), 4 * 25);

  // A word wider than the line goes on below; a comma doesn't begin a line.
  message.rich.GenerateLabelObjects(std::string(40, 'w') + ",");
  for (const TextLine* line : message.Lines()) {
    EXPECT_LE(line->width, 200);
    EXPECT_NE(line->pieces[0].text, ",");
  }
  message.rich.GenerateLabelObjects("[center]abc[/center][right]abc[/right]");
  EXPECT_NEAR(message.Lines()[0]->indent, (200 - message.Lines()[0]->width) / 2, 0.01);
  EXPECT_NEAR(message.Lines()[1]->indent, 200 - message.Lines()[1]->width, 0.01);

  // An item's further lines stand under its first word, and items keep apart.
  message.rich.GenerateLabelObjects("[ul][li]лекарь и два щитоносца[li]x[/ul]");
  auto lines = message.Lines();
  ASSERT_EQ(lines.size(), 3u);
  // The item begins with its bullet, so its second line is shifted by exactly the width of that
  // bullet in the bold font.
  EXPECT_NEAR(lines[1]->indent, Fonts::Width("  •  ", "bold", 20), 0.01);
  // The second item lies one line of 25 below, plus 12 that only parts items.
  EXPECT_EQ(lines[2]->top - lines[1]->top, 25 + 12);

  message.rich.V_spacing = 0;
  message.rich.GenerateLabelObjects("a\nb :)");
  // Spoils the height first, so that the check passes only if SetHeight works it out afresh: 20
  // for "a", 48 for the line that its smile makes taller, and 5 that remain although V_spacing is
  // 0.
  message.host.SetHeight(1);
  message.rich.SetHeight();
  EXPECT_EQ(message.host.Height(), 20 + 48 + 5);

  message.rich.Is_need_width = true;
  message.rich.GenerateLabelObjects("abc");
  EXPECT_LT(message.host.Width(), 60);
  // The label has just shrunk to fit "abc". If that narrow width still counted as the limit, this
  // longer text would be broken into two lines.
  message.rich.GenerateLabelObjects("Всем привет");
  EXPECT_EQ(message.rich.LineCount(), 1);
}

TEST(RichText, WhateverPlayersSendStaysFast) {
  Message message;
  // At width 0 no word fits, so a layout that waits for room would never end.
  message.host.SetWidth(0);
  for (const char* part :
       {"[", "[url=", "[url=a]", "[img=1][/img]", "[ffc601]", "[ul]", "~", "\xff", "[center]a[right]b", ":)"}) {
    std::string text;
    while (text.size() < 20'000) text += part;
    message.rich.GenerateLabelObjects(text);
    // Each text is about 20'000 bytes long, and the bound allows little more than one line for
    // each byte. The byte 0xff is never valid in UTF-8 and has to be got through as well.
    EXPECT_LE(message.rich.LineCount(), 20'010) << part;
  }
}

TEST(RichText, ATapOpensWhatALinkNames) {
  Message message;
  std::vector<std::string> opened;
  LocalURL::calls.player.Replace([&](std::int64_t id) { opened.push_back(fmt::format("player {}", id)); });
  LocalURL::calls.forum.Replace(
      [&](std::int64_t id, bool ofClan) { opened.push_back(fmt::format("forum {} {}", id, ofClan)); });
  LocalURL::calls.card.Replace([&](const DataPool::CardDataShort& card) {
    opened.push_back(fmt::format("card {} {} {} {}", card.id, card.level, card.evolution, card.quality));
  });
  // Lays out the text, gives it a frame, taps the named child of the label and waits a second for
  // the call. The list is emptied first and returned by value, so each result holds the calls of
  // one tap only.
  auto tap = [&](const std::string& text, const char* what) {
    opened.clear();
    ActionManager::UnActualizeRequests();
    message.rich.GenerateLabelObjects(text);
    message.Frames(1).Tap(std::string("message/") + what).Run(1);
    return opened;
  };
  // This id is too large for 32 bits, so it has to be read and passed on as a 64-bit number.
  EXPECT_THAT(tap("[url=player=9000000000]Bob[/url]", "link1"), ElementsAre("player 9000000000"));
  EXPECT_THAT(tap("[url=forum=7=clan]Clan forum[/url]", "link1"), ElementsAre("forum 7 true"));
  // Without "=clan" the same forum link reports false for its second value.
  EXPECT_THAT(tap("[url=forum=7]Forum[/url]", "link1"), ElementsAre("forum 7 false"));
  EXPECT_THAT(tap("[url=player=x]Bob[/url]", "link1"), IsEmpty());
  // The numbers in the tag arrive in the order id, level, evolution, quality.
  EXPECT_THAT(tap("[card=12,5,2,3]", "card1"), ElementsAre("card 12 5 2 3"));

  message.rich.GenerateLabelObjects("plain");
  // The link object of an earlier text must not outlive that text.
  EXPECT_FALSE(message.Find("message/link1"));
}

TEST(RichText, OnlyPagesOfTheWebOpen) {
  Message message;
  // Without this flag a web link stays plain text, as the table of tags shows.
  message.rich.Allow_urls = true;
  message.rich.GenerateLabelObjects("[url=https://a.b/?x=1]page[/url]");
  message.Frames(1).Tap("message/link1");
  EXPECT_EQ(StandIn::Asked().back(), "open https://a.b/?x=1");
  for (const char* address : {"file:///etc/passwd", "javascript:x", "tel:+7", "https://a b", "vbscript:https://"})
    EXPECT_EQ(message.Shown(fmt::format("[url={}]x[/url]", address)), fmt::format("[url={}]x[/url]", address));
}

TEST(RichText, PicturesComeFromTheGameServerAlone) {
  Message message;
  // The delay leaves time to look at the layout before the picture has come.
  message.server.delay = 0.5;
  message.server.Answer("/map.png", Pictures::EncodePng(*Pictures::Plain(60, 30, {})));
  // Until the real size is known, a square of the asked height keeps the place.
  EXPECT_EQ(message.Shown("[img=40]map.png[/img]"), "(40x40)");
  // Another label, and a text that has gone, share the download.
  message.rich.GenerateLabelObjects("[img=40]map.png[/img] [img=-1]map.png[/img]");
  message.Run(1);
  auto line = message.Lines()[0];
  // The picture is 60x30, so at a height of 40 it becomes 40 * 60 / 30 = 80 wide. The size -1
  // takes the picture's own 60.
  EXPECT_EQ(line->pieces[0].width, 80);
  EXPECT_EQ(line->pieces[1].width, 60);
  EXPECT_TRUE(line->pieces[0].picture);
  // The picture was named three times in two texts, yet it was asked for once.
  EXPECT_THAT(message.server.asked, ElementsAre("/map.png"));

  Problems::Expect("no script answers");
  message.rich.GenerateLabelObjects(
      "[img=1]@evil.test/a[/img][img=1].evil.test/b[/img][img=1]//evil.test/c[/img][img=1]\\evil d[/img]");
  message.Run(1);
  // Whatever the text holds becomes a path on the game's own server: the doubled slash shrinks to
  // one, a backslash turns into %5C and a blank into %20.
  EXPECT_THAT(message.server.asked,
              ElementsAre("/map.png", "/@evil.test/a", "/.evil.test/b", "/evil.test/c", "/%5Cevil%20d"));
}

TEST(RichText, ShowsMorePicturesThanAreKept) {
  Message message;
  message.server.delay = 0.5;
  std::string text;
  // The blanks after the picture's data bring each answer to a little over 1 MiB, about 60 MiB for
  // the sixty, while the pictures themselves are tiny.
  std::string large = Pictures::EncodePng(*Pictures::Plain(8, 8, {})) + std::string(1 << 20, ' ');
  for (int i = 0; i < 60; ++i) {
    message.server.Answer(fmt::format("/{}.png", i), large);
    text += fmt::format("[img=8]{}.png[/img]", i);
  }
  message.rich.GenerateLabelObjects(text);
  message.Run(1);
  // Each piece must still have its picture at the end, including those that were loaded first.
  for (const TextLine* line : message.Lines())
    for (const TextPiece& piece : line->pieces) EXPECT_TRUE(piece.picture);
}

TEST(RichText, AVeryLongTextIsLaidOutOnceForEachWidth) {
  Message message;
  // The blanks alone are as many as charsNeedToSave, so with the smiles and "end" the text is
  // longer than that.
  std::string text = ":) :) :) :) :) :) " + std::string(VUILabel::charsNeedToSave, ' ') + "end";
  auto wasReused = [&] {
    // Puts a line of its own at the end of the log. If the layout is done anew, the last line
    // can't be a "loaded" message left from the call before.
    Console::Log("next");
    message.rich.GenerateLabelObjects(text);
    EXPECT_THAT(message.rich.PlainText(), testing::EndsWith("end"));
    return Console::LastLines().back().text == "GenerateLabelObjects: loaded saved objects";
  };
  EXPECT_FALSE(wasReused());
  EXPECT_TRUE(wasReused());
  message.host.SetWidth(200);
  // The text is the same but the width went from 500 to 200, so the saved lines no longer fit.
  EXPECT_FALSE(wasReused());
}

TEST(ImageLoader, SharesAPictureAndFreesItAfterItsLastSprite) {
  World world;
  const std::string address = MessagePictures::Address("map.png");
  world.server.Answer("/map.png", Pictures::EncodePng(*Pictures::Plain(60, 30, {})));
  ImageLoader& loader = ImageLoader::inst();
  Sprite& sprite = world.root.AddChild("map").Add<Sprite>();
  loader.LoadImageToSprite(sprite, address);
  // A long wait shows that time alone doesn't free a picture while a sprite still shows it.
  world.Run(100);
  EXPECT_TRUE(sprite.picture());
  EXPECT_TRUE(loader.CheckSpriteLoaded(address));
  sprite.object().Destroy();
  world.Run(100);
  EXPECT_FALSE(loader.CheckSpriteLoaded(address));

  const std::string broken = MessagePictures::Address("none.png");
  world.server.Answer("/none.png", "no picture");
  loader.LoadImage(broken);
  // An answer that isn't a picture must not count as loaded.
  world.Run(1);
  EXPECT_FALSE(loader.CheckSpriteLoaded(broken));
}

TEST(Labels, ATermWithValuesAndACutText) {
  World world;
  Loc::AddTable("Russian", "проба = Раз {0}\\nдва {1} {2}");
  // The object stays inactive until the fields of localize are set, because activating it is what
  // fills the label.
  Object& object = world.root.AddInactiveChild("label");
  Label& label = object.Add<Label>();
  auto& localize = object.Add<VUI_Localize>();
  localize.key = "проба\r";
  // The values are split at "|", so {0} becomes "{1}" and {1} becomes "б\nв". An inserted "{1}"
  // isn't filled a second time, {2} has no value and stays, and the written "\n" is removed from
  // the term and from the values alike. The "\r" after the key must not keep the term from being
  // found.
  localize.params = "{1}|б\\nв";
  localize.postString = "!";
  localize.isToUppercase = localize.isRemoveNewLinetag = true;
  object.SetActive(true);
  EXPECT_EQ(label.Text(), "РАЗ {1}ДВА БВ {2}!");

  label.SetSize(130, 30);
  // The three dots count towards the width, and the cut falls between words.
  EXPECT_EQ(StringTools::CutStringForLabel(label, "one two three four"), "one two...");
}

TEST(RichText, ALabelShowsPlainTextsAgain) {
  Message message;
  message.host.SetFit(Label::Fit::Height);
  message.rich.GenerateLabelObjects("[card=12]");
  // Takes away the generated lines; without it the card would still lie under the plain text.
  message.rich.SetNull();
  message.host.SetText("plain");
  EXPECT_THAT(message.Lines(), IsEmpty());
  EXPECT_EQ(message.Text("message"), "plain");
  // The height follows the single plain line again and not the card, which was 128 high.
  EXPECT_EQ(message.host.Height(), 25);
}

TEST(Links, GoToTheClipboardOnTheirOwnScreen) {
  World world;
  LocalURL::OnCopyPlayerInfoURL(17, "Bob", nullptr);
  // Outside the profile the call must leave the clipboard alone.
  EXPECT_EQ(Device::Clipboard(), "");
  StateMachine::SetState(GameState::Profile);
  LocalURL::OnCopyPlayerInfoURL(17, "Bob", nullptr);
  EXPECT_EQ(Device::Clipboard(), "[url=player=17]Bob[/url]");
}

TEST(MarkupNames, ColorsSmilesAndLinks) {
  EXPECT_EQ(VUI_BBcodes::GetHtmlColorByName("GOLD"), Color::Hex(0xffd700));
  EXPECT_EQ(VUI_BBcodes::GetHtmlColorByName("yellowgreen"), Color::Hex(0x9acd32));
  // Only whole names count, so "gol" doesn't find gold.
  for (const char* none : {"blue", "grey", "", "gol"}) EXPECT_FALSE(VUI_BBcodes::GetHtmlColorByName(none)) << none;
  EXPECT_TRUE(VUI_BBcodes::CheckBBCode("[url=x]y[/url]", false, false));
  // A link counts with both flags off. The second argument lets smiles count and the third lets
  // cards count, which is why the same card is found here and not on the next line.
  EXPECT_TRUE(VUI_BBcodes::CheckBBCode("a [card=1]", false, true));
  EXPECT_FALSE(VUI_BBcodes::CheckBBCode("a [card=1] :)", false, false));
  EXPECT_TRUE(VUI_BBcodes::CheckBBCode("a :)", true, false));
}

TEST(Language, LabelsAndHintsFollowTheServer) {
  World world;
  Loc::AddTable("English", "Чат = Chat");
  VUI_Localization::SwitchLanguage(1);
  Label& label = world.root.AddChild("label").Add<Label>();
  TextInput& input = world.root.AddChild("input").Add<TextInput>();
  // The terms are set before the language changes and not again afterwards, so label and hint have
  // to renew themselves.
  label.SetTerm("Чат");
  input.SetHintTerm("Чат");
  VUI_Localization::AuthSwitching("EN");
  EXPECT_EQ(label.Text(), "Chat");
  EXPECT_EQ(input.label().PlainText(), "Chat");
}

TEST(CharLimit, SpeaksWhenFewAreLeft) {
  World world;
  TextInput& input = world.root.AddChild("input").Add<TextInput>();
  input.limit = 100;
  auto& left = input.object().AddChild("left").Add<VandrelCharLimitText>();
  left.hideTextIfGreaterThen = 10;
  // 100 - 80 leaves 20, more than the 10 from which the text speaks. With 99 typed one is left,
  // and the word takes its singular form.
  input.SetText(std::string(80, 'x'));
  EXPECT_EQ(world.Frames(1).Text("left"), "");
  input.SetText(std::string(99, 'x'));
  EXPECT_EQ(world.Frames(1).Text("left"), "Остался 1 символ");
}

TEST(LoadingDots, ComeAndGo) {
  World world;
  Object& title = world.root.AddChild("title");
  title.Add<Label>().SetText("Идет бой");
  auto& dots = title.Add<StringLoadingDots>();
  std::vector<std::string> shown{world.Frames(2).Text("title")};
  // The dots go round from none to three. The first step here passes two stages, each later one a
  // single stage.
  for (int i = 0; i < 5; ++i) shown.push_back(world.Run(1.02).Text("title"));
  EXPECT_THAT(shown, ElementsAre("Идет бой", "Идет бой..", "Идет бой...", "Идет бой", "Идет бой.", "Идет бой.."));
  // The text changes from outside while the dots run. Switching them off must leave the new text
  // and not bring back the old title.
  title.Get<Label>()->SetText("Готово");
  world.Frames(1);
  dots.SetEnabled(false);
  EXPECT_EQ(world.Text("title"), "Готово");
}

}  // namespace
