#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "net/Exchange.h"
#include "social/forum/ForumView.h"

/// Reads and writes in the general forum and in the clan's.
class ForumRequest : public Component {
public:
  using ForumType = ::ForumType;
  using Options = std::vector<std::string>;

  // The ways in: each queues its read.
  static void Open(ForumType type = ForumType::Main);
  static void OpenForum(int id, ForumType type = ForumType::Main, int page = 1);
  static void OpenTopic(int id, ForumType type = ForumType::Main, int page = 1);

  void Send(ForumType type = ForumType::Main);
  /// The pages that begin at `from`, or upwards those that end there. An update adds them to what is shown.
  /// `dontLoad`: the list doesn't come back to where the player left it.
  void SendForum(int id, int from, bool wayDown, bool isUpdateRequest = false, ForumType type = ForumType::Main,
                 bool dontLoad = false);
  void SendThread(int id, int from, bool wayDown, bool isUpdateRequest = false, ForumType type = ForumType::Main);

  // What the player does in a view goes there, though another one may show when its turn comes.
  void SendJumpStart(const ForumView& view);
  void SendJumpEnd(const ForumView& view);

  void SendAddTopic(const ForumView& forum, const std::string& name, const std::string& text);
  void SendAddPoll(const ForumView& forum, const std::string& name, const std::string& text, const Options& options);
  void SendAddMessage(const ForumView& topic, const std::string& text);
  void SendAddVote(const ForumView& topic, int optionId);
  void SendTopicClose(const ForumView& topic, bool isClose);
  void SendTopicAttach(const ForumView& topic, bool isAttach);

  void SendEditMessage(const ForumView& topic, int msgId, const std::string& text);
  void SendEditTopic(const ForumView& topic, int msgId, const std::string& text, const std::string& name);
  void SendEditPoll(const ForumView& topic, int msgId, const std::string& name, const std::string& text,
                    const Options& options);
  void SendDeleteMessage(const ForumView& topic, int msgId);
  void SendDeleteTopic(const ForumView& topic);

private:
  enum class RequestType {
    Main,
    Forum,
    Topic,
    AddPoll,
    AddTopic,
    AddMessage,
    AddVote,
    UpdatingList,
    JumpToStart,
    JumpToEnd,
    TopicAction,
    EditMessage,
    DeleteMessage,
    DeleteTopic,
  };
  struct Reading {
    RequestType mode;
    ForumType type;
    int startPage = 1;
    bool wayDown = true, dontLoad = false;
    std::optional<HttpForm> sent = {};  // of a post
  };

  /// For operations whose answer is a view.
  Routine ProcessRequest(ApiCall call, ExchangeKind kind, Reading reading);
  /// For those that change the list where it stands.
  Routine ProcessRequestEdit(ApiCall call, RequestType mode, int msgId, ForumType type);
  void SendTopicAction(const ForumView& topic, const char* action);
  static void ShowAnswer(const JSONObject& answer, Reading reading);
  static void TellRefusal(RequestType mode, const std::string& reason = "");
};
