#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "net/Exchange.h"
#include "shell/PanelPool.h"

/// Brings back a deleted topic, forum message or letter by its id.
class UIRestoreSocial : public Component, public UIRootNode {
public:
  Ref<TextInput> ThreadID, MessageID, MailMessageID;
  Ref<Toggle> ThreadClan, MessageClan;  // it was in a clan's forum
  FIELDS(UIRestoreSocial, ThreadID, MessageID, MailMessageID, ThreadClan, MessageClan, OnRestoreThread,
         OnRestoreThreadMessage, OnRestoreMailMessage, OnClose)

  /// Empties the forms.
  void Set();

  void OnRestoreThread();
  void OnRestoreThreadMessage();
  void OnRestoreMailMessage();
  void OnClose();
  static void RequestIsSuccess(int error);

private:
  /// With the click; without an id, a hint at the input asks for one.
  static bool CanRestore(TextInput& input, const char* hint, int& id);
};

/// Sends one of its forms, and tells how that ended.
class RestoreSocialRequest : public Component {
public:
  void SendRestoreThread(int threadID, bool clan);
  void SendRestoreThreadMessage(int messageID, bool clan);
  void SendRestoreMailMessage(int messageID);

private:
  Routine Restore(ApiCall call);
};
