#pragma once

#include "social/MessagePost.h"
#include "ui/toolkit/lists/VandrelUnlimitedListElement.h"

/// A conversation in the list: with whom, its last letter, and whether something in it is unread.
class MailTalkLine : public Component {
public:
  Ref<Sprite> sprMainAvatar;
  Ref<Label> labelMainUserName, labelMainText, labelMainDate, labelMainNewMessages;
  Ref<Object> onlineMain;
  FIELDS(MailTalkLine, sprMainAvatar, labelMainUserName, labelMainText, labelMainDate, labelMainNewMessages, onlineMain)

  void Set(const JSONObject& record);
};

/// A row of the mail: a conversation, or a letter of one.
class VULE_MailElement : public VandrelUnlimitedListElement {
public:
  FIELDS(VULE_MailElement, OnOpen, OnProfile, OnMessageClick)

  void OnOpen();
  void OnProfile();
  void OnMessageClick();

protected:
  void Fill() override;

private:
  /// The other player of a conversation; the author of a letter.
  std::int64_t userId() const { return elementData->response.GetLong("userTalkId"); }
  void ShowLetter(const JSONObject& record);

  Ref<MailTalkLine> talk;  // one of these two
  Ref<MessagePost> post;
};
