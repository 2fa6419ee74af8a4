#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/system/Http.h"
#include "engine/widgets/Controls.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/dialogs/PopUp.h"

/// What the windows for topics, messages and polls have in common. What is there already is first shown, and can be
/// changed after a tap on the send button.
class ForumEditor : public PopUp, public UIRootNode {
public:
  static constexpr int limitPost = 2000, limitTopicPost = 10'000;  // characters

  Ref<Widget> frame;
  Ref<Label> labelCreationPanelTitle;
  Ref<Button> buttonSend;
  FIELDS(ForumEditor, frame, labelCreationPanelTitle, buttonSend)

  void OnEnabled() override { PopUp::OnCreated(); }
  /// Unless the player has opened it anew since, or has written more than was sent.
  void Close(const std::optional<HttpForm>& sent = {});
  /// Where in the forum the player writes; empty while they only read.
  static const std::string& Place() { return place; }
  /// What was written there has arrived, though something may have broken in meanwhile.
  static void Forget(const std::string& writtenAt) { drafts.erase(writtenAt); }

protected:
  void Show(const std::string& title, const char* sendTerm);
  /// From here on the player writes. When a fight or a reward breaks in, the text is kept, and it is there again when
  /// they write the same at the same place of the forum.
  void BeginWriting(const std::string& what);
  static void ShowInput(TextInput& input, const std::string& text, bool isEditable);
  static void SetEditable(TextInput& input, bool isEditable);
  /// The staff has none to speak of.
  static int LimitOf(int forPlayers);
  /// A hint at a footer of the forum: the server's reason, or `otherwise` when it gave none.
  static void ShowCantMessage(const std::string& reason, const char* otherwise, float seconds, Widget& footer,
                              Vec2 offset);
  /// When it doesn't hold, a hint at the send button says so.
  bool Check(bool holds, const char* complaint);
  static bool IsWritten(const TextInput& input);

private:
  void OnScreenChange() override;

  static inline std::string place;
  static inline std::map<std::string, std::vector<std::string>> drafts;  // by their place: the texts of all inputs
};
