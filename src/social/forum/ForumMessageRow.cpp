/*
 * Fills a forum row from the JSON record of its list element and handles the taps on it.
 * ShowMessage sets author, date and buttons, then lets ShowText pick a label and measure it, so
 * that the derived row can lay out what follows. The author's name and id are kept from there for
 * the answer, the profile and the online mark, so ShowMessage has to run before those are used.
 */
#include "social/forum/ForumMessageRow.h"

#include "data/ArtCollection.h"
#include "data/Player.h"
#include "profile/ProfileRequest.h"
#include "shell/AudioManager.h"
#include "social/Messages.h"
#include "social/forum/ForumRequest.h"
#include "social/forum/UIForum.h"
#include "social/forum/UIForumCreationPanel.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "text/Times.h"
#include "ui/text/VUI_BBcodes.h"

void ForumMessageRow::OnEnabled() {
  HearWhileShown(VandrelUnlimitedList::RefreshOnline, [this](const Data& element) { RefreshOnline(element); });
}

int ForumMessageRow::ShowMessage() {
  const JSONObject& record = elementData->response;
  JSONObject user = record.GetObject("user");
  userName = user.GetString("name");
  userId = user.GetLong("id");
  Messages::ShowName(*messageName, user.GetInt("rights"), user.GetString("playerRatingLocale"), userName);
  messageDate->SetText(record.ContainsKey("dateAdded")
                           ? StringTools::ReturnDate(record.GetLong("dateAdded"), TimeTools::ServerTime)
                           : "");
  sprAvatar->SetArt(ArtCollection::GetPlayerAvatar(record.GetInt("avatarId")));
  // The player's own messages get neither an answer button nor an online mark.
  objButtonAnswer->SetActive(userId != Player::id);
  online->SetActive(userId != Player::id && user.GetBoolean("online"));
  copySquad->SetActive(Messages::HasSquad(Text()));
  wgtMessage->SetActive(true);
  return ShowText();
}

int ForumMessageRow::ShowText() {
  constexpr int kBelowText = 15;
  std::string text = Text();
  // Only the presence of both brackets is tested, not their order, so "a] [b" goes to the BBCode
  // label too.
  bool hasTags = text.find('[') != text.npos && text.find(']', 1) != text.npos;
  bool isRich = hasTags || VUI_BBcodes::CheckSmiles(text);
  messageText->SetActive(!isRich);
  messageTextBBCodes->SetActive(isRich);
  if (isRich) messageTextBBCodes->GenerateLabelObjects(text);
  else messageText->SetText(Messages::AsWritten(text));
  Widget& shown = isRich ? *messageTextBBCodes->object().widget() : *messageText;
  // Positions below the top are negative, so subtracting y adds the offset: a label 40 high at y =
  // -30 gives 40 + 30 + 15 = 85.
  return shown.Height() - static_cast<int>(shown.object().position.y) + kBelowText;
}

void ForumMessageRow::ShowEditorLine(const std::string& text) {
  messageEditor->SetActive(!text.empty());
  messageEditor->SetText(Messages::OneLine(text));
}

std::optional<std::string> ForumMessageRow::Editor() const {
  const JSONObject& record = elementData->response;
  if (!record.ContainsKey("editor") || record.ContainsKey("deleted")) return std::nullopt;
  return record.GetObject("editor").GetString("name");
}

bool ForumMessageRow::ShowClosedNote(const ForumView& view) {
  // Element ids count from 0 here: of 12 elements the last has id 11.
  bool shows = view.isClosed && elementData->id == view.elementsCount - 1;
  closedTopic->SetActive(shows);
  closedName->SetText(
      Format(Loc::Get(view.HasPoll() ? "close_poll" : "закрыл топик"), Messages::OneLine(view.closerName)));
  return shows;
}

void ForumMessageRow::RefreshOnline(const Data& element) {
  JSONObject user = element->response.GetObject("user");
  // The event may be about another element. Comparing authors rather than messages updates each
  // shown row of the same user.
  if (user && user.GetLong("id") == userId && userId != Player::id) online->SetActive(user.GetBoolean("online"));
}

void ForumMessageRow::OpenTopic() {
  PlayClick();
  const ForumView* view = UIForum::View();
  if (!view) return;
  int id = elementData->response.GetInt("id");
  // Without a forum id the view lists forums, so the record's id is a forum's; otherwise it is a
  // topic's. Reading starts one page before the one read last, and a 0 from page 1 is raised to 1
  // by the request.
  if (view->forumId < 1) ForumRequest::OpenForum(id, view->forumType);
  else ForumRequest::OpenTopic(id, view->forumType, UIForum::PageReadOf(id) - 1);
}

void ForumMessageRow::OnAnswer() { UIForumCreationPanel::inst()->OnWriteMessageWithText(userName + ", "); }

void ForumMessageRow::OnProfile() { ProfileRequest::OnTap(userId); }

void ForumMessageRow::OnEdit() {
  const ForumView* view = UIForum::View();
  // Without the right to edit, the tap offers to copy the text instead.
  if (!view || !elementData->response.GetObject("acl").GetBoolean("canEditMessage")) return OnMessageClick();
  PlayClick();
  OpenEditor(*view);
}

void ForumMessageRow::OnMessageClick() { Messages::OfferToCopy(Text(), wgtMessage); }

void ForumMessageRow::OnCopySquad() {
  PlayClick();
  Messages::CopySquad(Text(), false, copySquad);
}
