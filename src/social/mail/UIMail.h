#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "shell/PanelPool.h"
#include "social/MessageList.h"
#include "social/mail/FriendsListRequest.h"

/// The player's mail: the list of conversations, or the letters of one of them with the line to write in.
class UIMail : public Component, public UIPopUpWindow {
public:
  struct PanelData {
    std::int64_t currentTimestamp = 0;
    std::int64_t targetId = -1;  // the other player; below 0 this is the list of conversations
    std::string targetName;
    int targetRights = 0;
    bool isOnline = false, isFriend = false, isBlackList = false;
    int currentPage = 1, pageSize = 1, totalElements = 0;
    bool cantMessage = false;
    std::string cantMessageReason;
    VandrelUnlimitedList::Elements listOfElements;

    bool IsConversation() const { return targetId >= 0; }
    /// The server's page that holds the letter before this one; its first page has the newest.
    int PageBefore(int letterId) const { return (totalElements - letterId + 1) / pageSize + 1; }
  };

  static constexpr const char* strDefaultTitle = "Моя почта";
  static constexpr Color colorFriendsListBBName = Color::Hex(0xe9b44c);
  static Ref<UIMail> inst();
  /// Back to the place from which the player came to the mail or the friends.
  static void CloseToHub();

  Ref<MessageList> VUL;
  Ref<Object> objFooterMain, objFooterChat, downScrollBtn, upScrollBtn, online, btnShareDeck, emptyNote;
  Ref<Label> labelTitle, labelEmpty, labelFriend, labelBlackList;
  Ref<Sprite> scenery;
  Ref<TextInput> inputChat;
  Ref<Button> btnChat, btnBlackList, btnDeleteAll;
  FIELDS(UIMail, VUL, objFooterMain, objFooterChat, downScrollBtn, upScrollBtn, online, btnShareDeck, emptyNote,
         labelTitle, labelEmpty, labelFriend, labelBlackList, scenery, inputChat, btnChat, btnBlackList, btnDeleteAll,
         OnBackButton, OnClose, OnScrollBtnDown, OnScrollBtnUp, OnCheckAsRead, OnDeleteReaded, OnOpenFriendList,
         OnSubmit, OnChatDelete, OnChatFriendList, OnChatBlackList, OnShareDeck, OnSmiles)

  std::optional<PanelData> lastPanelData;
  std::optional<PanelData> lastPanelDataSaved;  // the list that was left for a conversation

  void OnCreated() override;
  void OnFrame() override;

  /// The server's time now, for the dates of letters.
  std::int64_t lastTimestamp() const;
  /// The conversation with this player shows; below 0, the list of them.
  bool IsWith(std::int64_t playerId) const { return lastPanelData && lastPanelData->targetId == playerId; }
  bool CheckCurrentPosition(const PanelData& newData) const { return IsWith(newData.targetId); }
  /// `isLoading`: all but the list.
  void Set(const PanelData& pdata, bool isLoading = false);
  void SetJump(const PanelData& pdata, bool isForced);
  void OnSetNull();
  void LoadAdditional(bool isDown);
  /// Remembers the list of conversations; and brings it back, as it is now.
  void Save();
  void Load(const PanelData& pdata);
  /// After a letter with these words: what has been typed since stays.
  void ClearWriteLine(std::int64_t addressee, const std::string& sent);
  /// This list couldn't be changed.
  void TakeBack(FriendsListRequest::ListType list, std::int64_t userId, bool wasOn);
  /// The server has refused a letter.
  void BarWriting(const std::string& reason);
  static void SetAlphaButton(Sprite& btn, bool isActive);

  void OnBackButton();
  void OnClose() { CloseToHub(); }
  void OnScrollBtnDown();
  void OnScrollBtnUp();

  void OnCheckAsRead();
  void OnDeleteReaded();
  void OnOpenFriendList();

  void OnSubmit();
  void OnShareDeck();
  void OnSmiles();
  void OnChatDelete();
  void OnChatFriendList() { AskToChange(FriendsListRequest::FRIEND); }
  void OnChatBlackList();

private:
  bool IsConversation() const { return lastPanelData && lastPanelData->IsConversation(); }
  void ShowFrame();
  bool& IsOn(FriendsListRequest::ListType list);
  bool checkMessage();
  void AskToChange(FriendsListRequest::ListType list);
  void Change(FriendsListRequest::ListType list, bool wasOn);
  Routine DialogAutoClose(std::string text, float time);

  std::map<std::int64_t, std::string> begun;  // letters in the conversations that aren't open, by their addressee
};
