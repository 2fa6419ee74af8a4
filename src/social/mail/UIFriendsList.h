#pragma once

#include <cstdint>
#include <string>

#include "engine/widgets/Controls.h"
#include "shell/PanelPool.h"
#include "social/mail/FriendsListRequest.h"
#include "ui/toolkit/lists/VandrelUnlimitedList.h"

/// The player's friends and black list, a tab each. Players get onto them from a conversation in the mail.
class UIFriendsList : public Component, public UIPopUpWindow {
public:
  struct PanelData {
    VandrelUnlimitedList::Elements listOfElements;
  };
  static constexpr Color defaultLblColor = Color::Hex(0x8799bf), disableColor = Color::Hex(0x333238);

  Ref<VandrelUnlimitedList> VUL;
  Ref<Object> buttonGlow, buttonFriendList, buttonBlackList;
  Ref<Label> labelEmptyList;
  FIELDS(UIFriendsList, VUL, buttonGlow, buttonFriendList, buttonBlackList, labelEmptyList, OnFriendList, OnBlackList,
         OnClose, OnReturn)

  FriendsListRequest::ListType typeList = FriendsListRequest::FRIEND;

  void OnCreated() override;
  void Set(const PanelData& pdata, FriendsListRequest::ListType type);
  /// Says that this player is off the list.
  void OnDelitePlayer(const std::string& userName);
  /// The server has refused to take a player off.
  void TakeBack();

  void OnFriendList();
  void OnBlackList();
  void OnClose();
  void OnReturn();

private:
  Routine DialogAutoClose(std::string text, float time);
};

/// A player on one of the lists.
class UIFriendsList_Item : public VandrelUnlimitedListElement {
public:
  Ref<Label> namePlayer;
  Ref<Sprite> avatar;
  FIELDS(UIFriendsList_Item, namePlayer, avatar, OnDelite, OnProfile)

  void OnDelite();
  void OnProfile();

protected:
  void Fill() override;

private:
  std::string userName;
  std::int64_t userId = -1;
  FriendsListRequest::ListType listType = FriendsListRequest::FRIEND;
};
