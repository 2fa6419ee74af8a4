#pragma once

#include <string>

#include "engine/layout/Layout.h"
#include "social/MessagePost.h"
#include "social/support/Attachments.h"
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
  FIELDS(VULE_SupportTicket, wgtMainElement, sprMainAvatar, labelMainText, labelMainDate, labelMainUserName, unreadMark,
         additionalPanel, wgtMyPost, wgtOtherPost, OnTicketPress, OnMessageClick)

private:
  void Fill() override;
  void ShowTicketLine(const std::string& avatar, const std::string& date);
  void ShowMessageLine(MessagePost& post);
  /// Gives the room that they take.
  Vec2 ShowAttachments();
  Vec2 ShowRatingRequest();
  void OnTicketPress();
  void OnMessageClick();

  Rows<UIRemoteAttachment> files;
  Ref<UIRateInlineElement> RateRequest;
};
