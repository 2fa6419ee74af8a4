/*
 * Fills the rows of a chat from the JSON record that each row carries. ChatElement makes its
 * content when first filled, a speech bubble or the card of a duel, and hands the record on to it;
 * VULE_Chat runs name and text together in one label. Both finish Fill by setting the height of
 * the row, which depends on the text. Taps on the profile, the message and the edit button first
 * ask UIChatV2 whether actions are allowed.
 */
#include "social/chat/ChatElement.h"

#include <algorithm>

#include "data/ArtCollection.h"
#include "data/Player.h"
#include "engine/layout/Layout.h"
#include "profile/ProfileRequest.h"
#include "shell/AudioManager.h"
#include "social/Messages.h"
#include "social/chat/ChatRequestV2.h"
#include "social/chat/FriendlyFightItem.h"
#include "social/chat/UIChatV2.h"
#include "social/forum/UIForumCreationPanel.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "text/Times.h"
#include "ui/text/VUI_BBcodes.h"
#include "ui/toolkit/dialogs/UIDIalogYesNo.h"
#include "ui/toolkit/effects/ColorsCollection.h"

namespace {

/// Links to the web stay plain text.
bool IsRichInChat(const std::string& text) {
  // A card or a smile makes the text rich whatever else it holds; "www" and "html" only outweigh a
  // link. So "[url=7]" is rich, with "www" anywhere in the text it isn't, and with a smile added
  // it is again.
  auto holds = [&](const char* part) { return text.find(part) != text.npos; };
  return MessagePost::ShowsCards(text) || VUI_BBcodes::CheckSmiles(text) ||
         (holds("[url=") && !holds("www") && !holds("html"));
}

/// As wide as its text, and cut off beyond that width.
void FitAtMost(Label& label, int widest) {
  // The natural width has to be measured before clamping. With a limit of 150, a label of 200 is
  // cut to 150 and one of 90 stays at 90.
  label.SetFit(Label::Fit::Free);
  int width = std::min(label.Width(), widest);
  label.SetFit(Label::Fit::Clamp);
  label.SetSize(width, label.FontSize() * 3 / 2);
}

}  // namespace

bool ChatRow::isMyPost() const { return userId() == Player::id; }

Color ChatRow::TextColor() const {
  // The player's own posts keep the main colour even when the record has "msgForMe" set.
  return Record().GetBoolean("msgForMe") && !isMyPost() ? ColorsCollection::ColorCommunicationsPrivate
                                                        : ColorsCollection::ColorCommunicationsMain;
}

void ChatRow::UpdateTimer() {
  Ref<Label> label = TimeLabel();
  std::int64_t written = Record().GetLong("timeStamp");
  // Without a time of writing the label keeps the text it has.
  if (!label || written < 1) return;
  label->color = ColorsCollection::ColorCommunicationsAdditionalDark;
  // "timeServer" is the time at which the page was answered. Taking the later of it and the
  // running server time lets the age go on growing while the row stays on the screen.
  label->SetText(
      StringTools::GetTimeByTimesatmpsFormat(written, std::max(Record().GetLong("timeServer"), TimeTools::ServerTime)));
}

void ChatRow::OnResend() { UIChatV2::inst()->BeginAnswer(userId(), Record().GetString("name")); }

void ChatRow::OnEdit() {
  if (!UIChatV2::CanActiveActions() || !Messages::HasDeleteRights()) return;
  PlayClick();
  UIForumCreationPanel::inst()->OnEditMessage(Record().GetString("name"), Record().GetString("msg"), elementData->id,
                                              Record().GetInt("rights"));
}

void ChatPost::Set(const JSONObject& record, Color color) {
  constexpr int kNameLine = 30, kButtonLine = 72;
  std::string text = record.GetString("msg");
  bool hasSquad = ShowsCards(text) && Messages::HasSquad(text);
  avatar->SetArt(ArtCollection::GetPlayerAvatar(record.GetInt("avatarId")));
  copySquad->SetActive(hasSquad);
  btnEdit->SetActive(Messages::HasDeleteRights());
  // ShowAuthor fills the labels of name and rank as well as measuring them. The player's own post
  // has no such labels, so it must not be called there.
  Show(text, IsRichInChat(text), color,
       {.leastWidth = isMine ? 0 : ShowAuthor(record),
        .above = isMine ? 0 : kNameLine,
        .below = hasSquad ? kButtonLine : 0});

  // The buttons can be placed only now, since Show has just worked out the area.
  const Area& box = Inside();
  copySquad->position = {box.Middle().x, box.bottom + 58};
  btnEdit->position = {isMine ? box.left - 30 : box.right + 40, box.Middle().y};
  if (isMine) return;
  labelRank->object().position = {box.left, box.bottom};
  btnAnswer->position = {box.right - 14, box.top - 12};
}

int ChatPost::ShowAuthor(const JSONObject& record) {
  constexpr int kWidestRank = 150;
  Messages::ShowName(*labelName, record.GetInt("rights"), record.GetString("playerRatingLocale"),
                     record.GetString("name"));
  labelRank->SetText(StringTools::GetClanRankName(record.GetString("clanRank")));
  online->SetActive(record.GetBoolean("online"));
  FitAtMost(*labelName, ChatElement::maxNameWidth);
  FitAtMost(*labelRank, kWidestRank);
  // The bubble must hold the wider of two lines. A rank of 100, a time of 60 and a name of 130
  // give max(180, 200) = 200.
  return std::max(labelRank->Width() + time->Width() + 20, labelName->Width() + 70);
}

void ChatElement::OnEnabled() {
  HearWhileShown(MessageList::RefreshOnline, [this](const Data& element) { RefreshOnline(element); });
}

void ChatElement::Fill() {
  if (Record().ContainsKey("fight")) {
    // A record that has become a duel since the last Fill takes the bubble away.
    if (post) post->object().Destroy();
    if (!friendlyFight) friendlyFight = Layout::Make<FriendlyFightItem>(object(), "UIChatV2", "duel");
    friendlyFight->Set(Record());
    return GetMainWidget().SetHeight(friendlyFight->object().widget()->Height());
  }
  if (!post) post = Layout::Make<ChatPost>(object(), "UIChatV2", isMyPost() ? "myPost" : "otherPost");
  // The order matters: TimeLabel takes its label from the bubble, so that must exist, and Set
  // measures the label, so its text must be there.
  UpdateTimer();
  post->Set(Record(), TextColor());
  GetMainWidget().SetHeight(post->Height());
}

void ChatElement::RefreshOnline(const Data& element) {
  // The news may concern another player, so the row compares the author's id first. The player's
  // own bubble has no online mark to switch.
  if (post && !post->isMine && element->response.GetLong("userId") == userId())
    post->online->SetActive(element->response.GetBoolean("online"));
}

void ChatElement::OnProfile() {
  if (!UIChatV2::CanActiveActions() || userId() < 0) return;
  // While a duel is waiting, a tap brings the alert in place of the profile.
  if (UIFriendlyFight::WaitingProcess()) return UIChatV2::ShowDuelAlert();
  ProfileRequest::OnTap(userId());
}

void ChatElement::OnMessageClick() {
  if (!UIChatV2::CanActiveActions()) return;
  std::function<void()> onDelete;
  // The lambda holds the message's data and not the row, which may be gone when the player
  // chooses. Without the rights onDelete stays empty.
  if (Messages::HasDeleteRights()) onDelete = [message = elementData] { Delete(*message); };
  // The player's own bubble has no name label, so the hint points at its background.
  Ref<Widget> hintAt = post->isMine ? Ref<Widget>(post->ground) : post->labelName;
  Messages::OfferToCopy(Record().GetString("msg"), hintAt, onDelete);
}

void ChatElement::OnCopySquad() {
  PlayClick();
  Messages::CopySquad(Record().GetString("msg"), isMyPost(), post->copySquad);
}

void ChatElement::Delete(const UnlimitedListData& message) {
  // The rank is checked before the question, so nobody confirms a deletion that is then refused.
  if (!Messages::MayDelete(message.response.GetInt("rights"), message.response.GetString("name"))) return;
  UIDIalogYesNo::inst()->Set(Loc::Get("Вы действительно хотите удалить данное сообщение?"),
                             [id = message.id] { ChatRequestV2::Delete(id); });
}

void VULE_Chat::Fill() {
  constexpr int kAroundText = 30;
  std::string text = Record().GetString("msg"), name = Record().GetString("name");
  ColorsCollection::SetNameColor(*labelName, Record().GetInt("rights"), Messages::OneLine(name));
  if (Record().ContainsKey("avatarId")) sprAvatar->SetArt(ArtCollection::GetPlayerAvatar(Record().GetInt("avatarId")));
  btnAnswer->SetActive(!isMyPost());
  UpdateTimer();

  bool isRich = MessagePost::ShowsCards(text);
  labelText->SetActive(!isRich);
  labelBBCodes->SetActive(isRich);
  // Both labels are handled as widgets from here on, so colour and height need no second case.
  Widget& shown = isRich ? *labelBBCodes->object().widget() : *labelText;
  shown.color = TextColor();
  // The name label serves as the source of the coloured name, so it must be set before this; "[-]"
  // ends that colour ahead of the message. Only the message goes through AsWritten, for the codes
  // in the name have to work.
  if (isRich) labelBBCodes->GenerateLabelObjects(labelName->Text() + ":[-]\t " + text);
  else labelText->SetText(labelName->Text() + ":[-] " + Messages::AsWritten(text));
  // The row has room for at least two lines: with a font of 20, a text 24 high gives 40 + 30 = 70.
  GetMainWidget().SetHeight(std::max(shown.Height(), 2 * labelText->FontSize()) + kAroundText);
}

void VULE_Chat::OnProfile() {
  if (UIChatV2::CanActiveActions()) ProfileRequest::OnTap(userId());
}
