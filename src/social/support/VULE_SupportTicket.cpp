#include "social/support/VULE_SupportTicket.h"

#include <algorithm>

#include "base/Utf8.h"
#include "data/ArtCollection.h"
#include "shell/AudioManager.h"
#include "social/Messages.h"
#include "social/support/SupportRequest.h"
#include "text/Loc.h"
#include "text/StringTools.h"
#include "text/TimeTools.h"
#include "ui/text/VUI_BBcodes.h"
#include "ui/toolkit/dialogs/UICustomPanel.h"
#include "ui/toolkit/effects/ColorsCollection.h"

void VULE_SupportTicket::Fill() {
  const JSONObject& record = elementData->response;
  bool isTicket = record.ContainsKey("TicketList"), isMine = record.GetBoolean("my");
  wgtMainElement->SetActive(isTicket);
  wgtMyPost->SetActive(!isTicket && isMine);
  wgtOtherPost->SetActive(!isTicket && !isMine);
  std::string avatar = ArtCollection::GetPlayerAvatar(record.GetInt(isMine ? "userAvatarId" : "userTalkAvatarId"));
  std::string date = StringTools::GetTimeByTimesatmps(record.GetLong("date"), TimeTools::ServerTime);
  if (isTicket) return ShowTicketLine(avatar, date);

  MessagePost& post = isMine ? *wgtMyPost : *wgtOtherPost;
  post.avatar->SetArt(avatar);
  post.time->SetText(date);
  ShowMessageLine(post);
}

void VULE_SupportTicket::ShowTicketLine(const std::string& avatar, const std::string& date) {
  constexpr int kShownCharacters = 62, kSupportRights = 2;
  const JSONObject& record = elementData->response;
  bool isMine = record.GetBoolean("my");
  std::string text = StringTools::ReplaceCardBBCode(record.GetString("text"));
  if (utf8text::Length(text) > kShownCharacters) text = utf8text::Sub(text, 0, kShownCharacters) + "…";
  sprMainAvatar->SetArt(avatar);
  labelMainText->SetText(text.empty() ? Loc::Get("Вложение") : Messages::OneLine(text));
  labelMainDate->SetText(date);
  unreadMark->SetActive(record.GetBoolean("notRead"));
  Messages::ShowName(*labelMainUserName, isMine ? 0 : kSupportRights, "",
                     record.GetString(isMine ? "userName" : "userTalkName"));
  GetMainWidget().SetHeight(wgtMainElement->Height() + 5);
}

void VULE_SupportTicket::ShowMessageLine(MessagePost& post) {
  constexpr int kRatingRequest = 2, kEmptyLine = 40, additionalPanelOffset = 17;
  const JSONObject& record = elementData->response;
  std::string text = record.GetString("text");
  Vec2 panel = ShowAttachments();
  if (RateRequest) RateRequest->SetActive(false);
  if (panel.y == 0 && record.GetInt("type") == kRatingRequest) panel = ShowRatingRequest();

  MessagePost::Room room{.leastWidth = static_cast<int>(panel.x)};
  if (panel.y > 0) room.below = static_cast<int>(panel.y) + additionalPanelOffset;
  if (panel.y > 0 && text.empty()) room.above = -kEmptyLine;
  post.Show(text, VUI_BBcodes::CheckBBCode(text, true, true), ColorsCollection::ColorCommunicationsMain, room);
  additionalPanel->position = {post.Inside().left,
                               post.Inside().bottom + static_cast<float>(post.time->Height()) + panel.y};
  GetMainWidget().SetHeight(post.Height());
}

Vec2 VULE_SupportTicket::ShowAttachments() {
  if (files.Count() == 0) files = {*additionalPanel, "SupportParts", "file"};
  Vec2 size;
  files.Show(ReadList<JSONObject>(elementData->response.GetArray("attachments")),
             [&](UIRemoteAttachment& file, const JSONObject& record) {
               file.Init(record.GetString("name"), record.GetString("url"));
               file.object().position.y = -size.y;
               Vec2 own = file.object().widget()->Size();
               size = {std::max({size.x, own.x, 120.f}), size.y + own.y + 4};
             });
  return size;
}

Vec2 VULE_SupportTicket::ShowRatingRequest() {
  if (!RateRequest) RateRequest = Layout::Make<UIRateInlineElement>(*additionalPanel, "SupportParts", "rating");
  RateRequest->SetActive(true);
  RateRequest->Set(elementData->response);
  return RateRequest->object().widget()->Size();
}

void VULE_SupportTicket::OnTicketPress() {
  PlayClick();
  SupportRequest::OpenTicket(elementData->response.GetInt("ticketId"));
}

void VULE_SupportTicket::OnMessageClick() {
  const JSONObject& record = elementData->response;
  auto copy = [text = record.GetString("text"), at = (record.GetBoolean("my") ? wgtMyPost : wgtOtherPost)->ground] {
    Messages::CopyText(text, at);
  };
  UICustomPanel::inst()->Set(Loc::Get("Скопировать"), copy, "", nullptr);
}
