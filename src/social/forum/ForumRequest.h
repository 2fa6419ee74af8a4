#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "net/Exchange.h"
#include "social/UnansweredPost.h"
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
  void SendJumpStart(bool isTopic, int id, ForumType type);
  void SendJumpEnd(bool isTopic, int id, int endPage, ForumType type);

  void SendAddTopic(int forumId, std::string topicName, std::string topicText, ForumType type);
  void SendAddPoll(int forumId, std::string pollName, std::string pollText, Options options, ForumType type);
  void SendAddMessage(int threadId, std::string topicText, int maxPage, ForumType type);
  void SendAddVote(int threadId, int optionId, int maxPage, ForumType type);
  void SendTopicClose(int threadId, bool isClose, ForumType type);
  void SendTopicAttach(int threadId, bool isAttach, ForumType type);

  void SendEditMessage(int threadId, int msgId, std::string topicText, int maxPage, ForumType type);
  void SendEditTopic(int threadId, int msgId, std::string topicText, std::string topicName, int maxPage,
                     ForumType type);
  void SendEditPoll(int threadId, int msgId, std::string pollName, std::string pollText, Options options, int maxPage,
                    ForumType type);
  void SendDeleteMessage(int threadId, int msgId, int maxPage, ForumType type);
  void SendDeleteTopic(int threadId, ForumType type);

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
  static void ShowAnswer(const JSONObject& answer, Reading reading);
  static void TellRefusal(RequestType mode, const std::string& reason = "");

  UnansweredPost lastPost;
};
