#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "shell/PanelPool.h"

/// Chat, forum, mail, news and support, each with the number of what the player hasn't read.
class UICommunicationPanel : public Component, public UIPopUpWindow {
public:
  Ref<Label> labelMailsNew, labelChatNew, labelForumNew, labelNewsNew, labelSupportNew, labelFacebookNew;
  Ref<Object> RestoreButton;  // for moderators
  FIELDS(UICommunicationPanel, labelMailsNew, labelChatNew, labelForumNew, labelNewsNew, labelSupportNew,
         labelFacebookNew, RestoreButton, OnChat, OnForum, OnMail, OnNews, OnSupport, OnFriends, OnRestore, OnClose)

  void OnEnabled() override;
  void SetNewCommunicationNumber(Label& label, int n);

  void OnChat();
  void OnForum();
  void OnMail();
  void OnNews();
  void OnSupport();
  void OnFriends();
  void OnRestore();
  void OnClose();

private:
  bool MayTalk();
  bool MayRead();
};
