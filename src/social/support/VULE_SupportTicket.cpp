/*
 * Draws one row of the support lists from its JSON record. Fill chooses between three layouts, a
 * ticket, the player's own message or the support's, and activates only that one. For a message,
 * the attachments or the rating request are measured first, because the post needs their size to
 * leave room for them. Both paths end by setting the height of the main widget.
 */
#include "social/support/VULE_SupportTicket.h"

#include <algorithm>

#include "base/Utf8.h"
#include "data/ArtCollection.h"
#include "profile/ProfileRequest.h"
#include "shell/AudioManager.h"
#include "social/Messages.h"
#include "social/support/SupportRequest.h"
#include "text/StringTools.h"
#include "text/TimeTools.h"
#include "ui/text/VUI_BBcodes.h"
#include "ui/toolkit/effects/ColorsCollection.h"

void VULE_SupportTicket::Fill() {
  const JSONObject& record = elementData->response;
  RateRequestDialogLine line(record);
  bool isTicket = record.ContainsKey("TicketList"), isMine = line.IsMyMessage;
  wgtMainElement->SetActive(isTicket);
  wgtMyPost->SetActive(!isTicket && isMine);
  wgtOtherPost->SetActive(!isTicket && !isMine);
  std::string avatar = ArtCollection::GetPlayerAvatar(isMine ? line.UserAva : line.SupportAva);
  std::string date = StringTools::GetTimeByTimesatmps(line.Date, TimeTools::ServerTime);
  if (isTicket) return ShowTicketLine(TicketLine(record), avatar, date);

  MessagePost& post = isMine ? *wgtMyPost : *wgtOtherPost;
  post.avatar->SetArt(avatar);
  post.time->SetText(date);
  ShowMessageLine(line, post);
}

void VULE_SupportTicket::ShowTicketLine(const TicketLine& line, const std::string& avatar, const std::string& date) {
  // The cut counts characters through the utf8 helpers, since a Cyrillic letter takes two bytes. A
  // text of 70 characters becomes its first 62 plus "…", while one of exactly 62 stays whole.
  constexpr int kShownCharacters = 62, kSupportRights = 2;
  std::string text = Messages::Preview(line.Message);
  if (utf8text::Length(text) > kShownCharacters) text = utf8text::Sub(text, 0, kShownCharacters) + "…";
  sprMainAvatar->SetArt(avatar);
  labelMainText->SetText(Messages::OneLine(text));
  labelMainDate->SetText(date);
  unreadMark->SetActive(line.NotRead);
  Messages::ShowName(*labelMainUserName, line.IsMyMessage ? 0 : kSupportRights, "",
                     line.IsMyMessage ? line.UserName : line.SupportName);
  GetMainWidget().SetHeight(wgtMainElement->Height() + 5);
}

void VULE_SupportTicket::ShowMessageLine(const RateRequestDialogLine& line, MessagePost& post) {
  constexpr int kEmptyLine = 40, additionalPanelOffset = 17;
  const std::string& text = line.Message;
  Vec2 panel = ShowAttachments(line);
  // The rating element is kept between fills, so it is hidden first; otherwise a refilled row
  // could still show the rating of its previous message.
  if (RateRequest) RateRequest->SetActive(false);
  // Attachments take precedence: the rating request appears only when they take no height.
  if (panel.y == 0 && line.IsRateRequest) panel = ShowRatingRequest();

  MessagePost::Room room{.leastWidth = static_cast<int>(panel.x)};
  // A panel of 120 by 60 gives a least width of 120 and 60 + 17 = 77 below the text. If the text
  // is empty, the 40 of its blank line are taken off above.
  if (panel.y > 0) room.below = static_cast<int>(panel.y) + additionalPanelOffset;
  if (panel.y > 0 && text.empty()) room.above = -kEmptyLine;
  post.Show(text, VUI_BBcodes::CheckBBCode(text, true, true), ColorsCollection::ColorCommunicationsMain, room);
  additionalPanel->position = {post.Inside().left,
                               post.Inside().bottom + static_cast<float>(post.time->Height()) + panel.y};
  GetMainWidget().SetHeight(post.Height());
}

// Stacks the files downwards with a gap of 4. Files of 100x50 and 150x30 are placed at 0 and -54,
// and the result is 150x88. The width is at least 120 once there is a file; without files the size
// stays zero.
Vec2 VULE_SupportTicket::ShowAttachments(const DialogLine& line) {
  Vec2 size;
  files.Show(line.Attachments, [&](UIRemoteAttachment& file, const DialogLine::Attachment& attachment) {
    file.Init(attachment.FileName, attachment.FileUrl);
    file.object().position.y = -size.y;
    Vec2 own = file.object().widget()->Size();
    size = {std::max({size.x, own.x, 120.f}), size.y + own.y + 4};
  });
  return size;
}

Vec2 VULE_SupportTicket::ShowRatingRequest() {
  // Made on first need and then reused, so rows that never ask for a rating don't build one.
  if (!RateRequest) RateRequest = Layout::Make<UIRateInlineElement>(*additionalPanel, "SupportParts", "rating");
  RateRequest->SetActive(true);
  RateRequest->Set(elementData->response);
  return RateRequest->object().widget()->Size();
}

void VULE_SupportTicket::OnTicketPress() {
  PlayClick();
  SupportRequest::OpenTicket(TicketLine(elementData->response).TicketId);
}

void VULE_SupportTicket::OnProfile() { ProfileRequest::OnTap(userId); }

void VULE_SupportTicket::OnMessageClick() {
  DialogLine line(elementData->response);
  // The same test as in Fill, so the offer is attached to the post that is visible.
  Messages::OfferToCopy(line.Message, (line.IsMyMessage ? wgtMyPost : wgtOtherPost)->ground);
}
