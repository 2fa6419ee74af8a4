#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "shell/PanelPool.h"

/// Chat, forum, mail, news and support, each with the number of what the player hasn't read.
class UICommunicationPanel : public Component, public UIPopUpWindow {
public:
  Ref<Label> labelMailsNew, labelChatNew, labelForumNew, labelNewsNew, labelSupportNew;
  Ref<Object> RestoreButton;  // for moderators
  FIELDS(UICommunicationPanel, labelMailsNew, labelChatNew, labelForumNew, labelNewsNew, labelSupportNew, RestoreButton,
         OnChat, OnForum, OnMail, OnNews, OnSupport, OnRestore, OnClose)

  void OnEnabled() override;
  void SetNewCommunicationNumber(Label& label, int n);

  void OnChat();
  void OnForum();
  void OnMail();
  void OnNews();
  void OnSupport();
  void OnRestore();
  void OnClose();

private:
  bool MayTalk();
  bool MayRead();
};
