#pragma once

#include <cstdint>
#include <string>

#include "base/Event.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "social/forum/ForumView.h"
#include "ui/text/VUILabel.h"

/// What a message and a poll have in common: author, date and text, and what the player can do with them.
class ForumMessageRow : public VandrelUnlimitedListElement {
public:
  Ref<Widget> wgtMessage;
  Ref<Label> messageName, messageDate, messageText, messageEditor, closedName;
  Ref<VUILabel> messageTextBBCodes;
  Ref<Sprite> sprAvatar;
  Ref<Object> objButtonAnswer, online, copySquad, closedTopic;
  FIELDS(ForumMessageRow, wgtMessage, messageName, messageDate, messageText, messageEditor, closedName,
         messageTextBBCodes, sprAvatar, objButtonAnswer, online, copySquad, closedTopic, OnAnswer, OnProfile, OnEdit,
         OnCopySquad, OpenTopic)

  void OnEnabled() override;

  Widget& GetMainWidget() override { return *wgtMessage; }
  int GetHeight() override { return GetMainWidget().Height() + 4; }

protected:
  static constexpr int kLeastHeight = 90, kEditorLine = 25;

  /// Gives the height down to the end of the text.
  int ShowMessage();
  /// Empty: no such line.
  void ShowEditorLine(const std::string& text);
  /// None for a message that nobody edited, and for a deleted one.
  std::optional<std::string> Editor() const;
  /// It hangs below a closed topic's last message; true when it shows.
  bool ShowClosedNote(const ForumView& view);
  std::string Text() const { return elementData->response.GetString("text"); }
  virtual void OpenEditor(const ForumView& view) = 0;

  std::string userName;
  std::int64_t userId = 0;

private:
  int ShowText();
  void RefreshOnline(const Data& element);
  void OpenTopic();
  void OnAnswer();
  void OnProfile();
  void OnEdit();
  void OnMessageClick();
  void OnCopySquad();
};
