#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/widgets/Controls.h"
#include "shell/StateMachine.h"
#include "social/forum/ForumView.h"
#include "ui/toolkit/lists/VandrelUnlimitedList.h"

/// The general forum and the clan's: the list of forums, a forum's topics, or a topic's messages. It knows the way
/// back, also along links, and remembers how far each topic was read.
class UIForum : public Component, public UIPopUpWindow {
public:
  using PanelData = ForumView;

  /// A link that the player has followed.
  struct LinkData {
    ForumType forumType = ForumType::Main;             // of the topic to come back to
    int forumId = -1, threadId = -1, lastClanId = -1;  // what it opened
    int lastThreadId = -1;                             // the topic that it stood in
    bool isClosed = false;                             // the player has gone back along it
    GameState gameState = GameState::Forum;
  };

  static inline std::vector<LinkData> linkData;
  /// From where the player came straight to one forum: going back from it leads there, not to the list of forums.
  static inline std::optional<GameState> entrance;

  Ref<VandrelUnlimitedList> VUL;
  Ref<Label> labelTitle, labelPaging, labelEmpty, objFooterCantWriteMessage;
  Ref<Widget> listGround, scenery, btnCopyURL, objFooterForum, objFooterThread;
  Ref<Object> pagingLine, pageUpBtn, pageDownBtn, objButtonReturn, objFooterRules;
  Ref<Object> forumWrite, button_pool, forumMarkAsRead, forumWriteInterview;
  Ref<Object> topicWrite, topicClose, topicPin, topicProtect, topicDelete;
  Ref<Grid> topicButtons;
  FIELDS(UIForum, VUL, labelTitle, labelPaging, labelEmpty, objFooterCantWriteMessage, listGround, scenery, btnCopyURL,
         objFooterForum, objFooterThread, pagingLine, pageUpBtn, pageDownBtn, objButtonReturn, objFooterRules,
         forumWrite, button_pool, forumMarkAsRead, forumWriteInterview, topicWrite, topicClose, topicPin, topicProtect,
         topicDelete, topicButtons, OnMarkAsRead, OnCreateInterview, OnClose, OnReturn, OnCopyURL, OnCreateTopic,
         OnCreatePoll, OnCreatePost, OnTopicClose, OnTopicPin, OnTopicProtect, OnTopicDelete, OnPagingButton,
         OnPageUpButton, OnPageDownButton, OnGameRules, OnCommunionRules, OnModeratorsList)

  std::optional<ForumView> lastPanelData;       // what shows
  std::optional<ForumView> lastPanelDataSaved;  // the list from which the present topic was opened

  static Ref<UIForum> inst() { return PanelOf<UIForum>(); }
  /// Null before the first answer.
  static const ForumView* View();
  /// The page of a topic at which the player stopped reading; -1 for one that they haven't read.
  static int PageReadOf(int threadId);
  /// Before a link is followed.
  static void NoteLink(LinkData link);
  /// Back to the topic in which a link led to this clan; false when none did.
  static bool ReturnFromClan(int clanId);

  void OnCreated() override;
  void OnFrame() override;

  // What the answers do.
  bool CheckCurrentForumPosition(const ForumView& view) const;
  void ShowAfresh(const ForumView& view);
  bool CanRestore(const ForumView& view) const;
  void Load(const ForumView& view);
  void ShowMore(const ForumView& read, bool wayDown);
  void SendJump(const ForumView& view, bool isToStart);
  void ShowVotes(const ForumView& view);
  void ShowTopicState(const ForumView& view);
  void ShowEdit(const ForumView& view, int msgId);
  void ShowDeletion(const ForumView& view, int msgId);
  void ShowCantWriteMessage(const std::string& message);
  /// The list asks for no more.
  void CloseEnds();
  void Forget();

  void OnReturnAction();

private:
  void Set(const ForumView& view, bool isLoadingFromSave = false);
  static std::string defaultTitle();
  void Save();
  void SetEnds(const ForumView& view);
  void UpdatePoll(const ForumView& view);
  void Realign(const ForumView& view);
  void SetTopicFooterButtons(const ForumView& view);
  void UpdateSizeOfPanel();
  void ResizePanel(int newSize);
  void UpdatePaging();
  void UpdateTopElement();
  void LoadForumAdditional(bool isDown);
  bool ReturnAlongLink();
  bool MayDo(bool ForumView::* right, float hintAt);

  void OnClose();
  void OnReturn();
  void OnCopyURL();
  void OnCreateTopic();
  void OnCreatePoll();
  void OnCreatePost();
  void OnMarkAsRead() {}
  void OnCreateInterview() {}
  void OnTopicClose();
  void OnTopicPin();
  void OnTopicProtect();
  void OnTopicDelete();
  void OnPagingButton();
  void OnPageUpButton();
  void OnPageDownButton();
  void OnGameRules();
  void OnCommunionRules();
  void OnModeratorsList();
};
