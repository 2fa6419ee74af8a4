#pragma once

#include <string>

#include "engine/layout/Layout.h"
#include "social/MessagePost.h"
#include "social/support/Attachments.h"
#include "social/support/DialogLine.h"
#include "social/support/Rating.h"
#include "ui/toolkit/lists/VandrelUnlimitedListElement.h"

/// A row of the support's lists: a ticket with its last message, or a message with its pictures or its request for a
/// rating.
class VULE_SupportTicket : public VandrelUnlimitedListElement {
public:
  Ref<Widget> wgtMainElement;
  Ref<Sprite> sprMainAvatar;
  Ref<Label> labelMainText, labelMainDate, labelMainUserName;
  Ref<Object> unreadMark, additionalPanel;
  Ref<MessagePost> wgtMyPost, wgtOtherPost;
  int userId = -1;  // whose profile `OnProfile` opens; the server names nobody
  FIELDS(VULE_SupportTicket, wgtMainElement, sprMainAvatar, labelMainText, labelMainDate, labelMainUserName, unreadMark,
         additionalPanel, wgtMyPost, wgtOtherPost, userId, OnProfile, OnTicketPress, OnMessageClick)

private:
  void Fill() override;
  void ShowTicketLine(const TicketLine& line, const std::string& avatar, const std::string& date);
  void ShowMessageLine(const RateRequestDialogLine& line, MessagePost& post);
  /// Gives the room that they take.
  Vec2 ShowAttachments(const DialogLine& line);
  Vec2 ShowRatingRequest();
  void OnTicketPress();
  void OnProfile();
  void OnMessageClick();

  Rows<UIRemoteAttachment> files{additionalPanel, "SupportParts", "file"};
  Ref<UIRateInlineElement> RateRequest;
};
