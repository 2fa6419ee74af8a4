/*
 * Holds what the message screens share. Some functions turn a stranger's text into something a
 * label can show: OneLine builds on AsWritten, and ShowName on OneLine. Others serve the line in
 * which one writes; ClearSent notes when it emptied that line, and IsLongEnough reads this time to
 * keep quiet about taps that follow at once. The rest copies texts and squads, and decides by rank
 * who may delete.
 */
#include "social/Messages.h"

#include <algorithm>
#include <vector>

#include "base/Utf8.h"
#include "cards/collection/UICopySquad.h"
#include "data/DataPool.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "engine/system/Http.h"
#include "engine/widgets/Controls.h"
#include "platform/Device.h"
#include "shell/Log.h"
#include "text/Loc.h"
#include "text/ParseTools.h"
#include "text/StringTools.h"
#include "text/Times.h"
#include "text/VUI_Localization.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/dialogs/UICustomPanel.h"
#include "ui/toolkit/effects/ColorsCollection.h"
#include "ui/toolkit/objects/VandrelToolsGlobal.h"
#include "ui/toolkit/widgets/UISmiles.h"

namespace {

constexpr double kTapsOn = 2;  // seconds
// The start at -2 lets an empty line get its hint even at clock time 0, since 0 + 2 isn't less
// than 2.
double cleared = -kTapsOn;     // by the real clock

}  // namespace

HttpForm Messages::WithPages(HttpForm fields, int page) {
  fields.AddField("page", page);
  fields.AddField("pageCount", pagesPerRequest);
  return fields;
}

std::string Messages::AsWritten(std::string_view text) {
  std::string shown;
  for (char character : text) {
    // Text such as "[red]" becomes "[[b]red]".
    shown += character;
    if (character == '[') shown += "[b]";  // a label reads over it, and the bracket opens no code any more
  }
  return shown;
}

std::string Messages::OneLine(std::string_view text) {
  std::string line = AsWritten(text);
  // The character must be unsigned: the bytes of Cyrillic letters in UTF-8 are above 127, and
  // where char is signed they would be negative, count as less than a space and be wiped out.
  std::ranges::replace_if(line, [](unsigned char character) { return character < ' '; }, ' ');
  return line;
}

std::string Messages::Preview(std::string_view message) {
  std::string text = StringTools::ReplaceCardBBCode(message);
  for (std::string_view tag : {"[url=", "[/url]"})
    for (std::size_t from = text.find(tag); from != text.npos; from = text.find(tag, from)) {
      std::size_t end = text.find(']', from);
      // An unclosed tag stays as it is. Without this check the length would wrap round: the rest
      // of the text would be erased or, for a tag at position 0, nothing at all, and the loop
      // would never end.
      if (end == text.npos) break;
      // The next search starts at the same position, because the remaining text has moved up to
      // it. "[url=7]here[/url]" ends as "here".
      text.erase(from, end + 1 - from);
    }
  return text;
}

void Messages::ShowName(Label& label, int rights, std::string_view rightsLocale, std::string_view name) {
  ColorsCollection::SetNameColor(label, rights, rightsLocale, OneLine(name));
}

bool Messages::ClearSent(TextInput& input, const std::string& sent) {
  if (input.Text() != sent) return false;
  input.SetText("");
  input.Select(false);
  cleared = Clock::Real();
  return true;
}

bool Messages::IsLongEnough(const std::string& text, Bubble::Target button, float seconds) {
  // Characters count, not bytes: a single Cyrillic letter takes two bytes in UTF-8 and would
  // otherwise pass.
  if (utf8text::Length(text) > 1) return true;
  if (text.empty() && Clock::Real() - cleared < kTapsOn) return false;
  Bubble::Set(button, Loc::Get("Текст сообщения должен содержать не менее двух символов"), seconds,
              Bubble::Up_HorizontalAuto, {0, -40});
  return false;
}

void Messages::TellRefusal(const std::string& reason, Bubble::Target button, float seconds, Vec2 offset) {
  std::string text = reason;
  if (Player::ban.ban) text += ".[br]" + Loc::Get("Длительность") + ": " + StringTools::BanCooldown(Player::ban.time);
  Bubble::Set(button, text, seconds, Bubble::Up_HorizontalAuto, offset);
}

void Messages::AddSquad(TextInput& input, Bubble::Target button, float hintAt) {
  std::string refusal = VandrelToolsGlobal::AddCardBBCodes(input, true);
  if (!refusal.empty()) Bubble::Set(button, refusal, 5, Bubble::Up_HorizontalAuto, {0, hintAt});
}

void Messages::AddSmile(TextInput& input) {
  // The smile is chosen after this call has returned, so the lambda holds a Ref and checks it in
  // case the input is gone by then.
  UISmiles::instance()->Set([input = Ref<TextInput>(input)](const std::string& smile) {
    if (input) input->SetText(input->Text() + smile);
  });
}

bool Messages::HasSquad(std::string_view text) {
  std::vector<int> cards;
  return ParseTools::TryParseSquad(text, cards);
}

void Messages::CopySquad(std::string_view text, bool isOwn, Bubble::Target button) {
  std::vector<int> cards;
  if (!ParseTools::TryParseSquad(text, cards)) return;
  if (!isOwn && !ParseTools::CheckEnemyDeck(cards))
    return Bubble::Set(button, Loc::Get("У вас не хватает карт"), 5, Bubble::Up_HorizontalAuto, {0, -20});
  DataPool::MyCardsClass squad;
  for (int id : cards) {
    DataPool::Card own = DataPool::MyCards.GetCard(id);
    // A copy, because the position set below must not change the card in the player's collection.
    // The player's own message skips the ownership check above, so a card may be missing here and
    // gets a new record.
    auto card = std::make_shared<DataPool::CardDataShort>(own ? *own : DataPool::CardDataShort(id, 0, 1));
    // Positions count from 1: the first card is numbered while the squad is still empty.
    card->position = static_cast<int>(squad.cards.size()) + 1;
    squad.cards.push_back(card);
  }
  UICopySquad::instance()->Set(squad);
}

void Messages::CopyText(const std::string& text, Bubble::Target at) {
  Log::Write("Copied a message of {0} bytes", text.size());
  Bubble::Set(at, Loc::Get("Сообщение скопировано"), 2, Bubble::Up_HorizontalAuto);
  Device::SetClipboard(text);
}

void Messages::OfferToCopy(const std::string& text, Ref<Widget> at, std::function<void()> onDelete) {
  UICustomPanel::inst()->Set(Loc::Get("Скопировать"), [=] { CopyText(text, at); }, Loc::Get("Удалить"), onDelete);
}

bool Messages::HasDeleteRights() {
  // Rights from 2 up hold in every language, rights of 1 only in the language they were given for.
  return Player::rights >= 2 ||
         (Player::rights == 1 && Player::rightsLocale == VUI_Localization::currentLangServName());
}

bool Messages::MayDelete(int authorRights, std::string_view authorName) {
  // The name tells the player from a colleague: with rights of 1 on both sides, one's own message
  // can go and another's can't. Between two players with rights of 2 this exception doesn't apply.
  bool isColleague = Player::rights == 1 && authorRights == 1 && Player::name() != authorName;
  if (Player::rights >= authorRights && !isColleague) return true;
  UICommonDialog::Notice(Loc::Get("Вы не можете удалять сообщения игроков с уровнем прав выше вашего"));
  return false;
}
