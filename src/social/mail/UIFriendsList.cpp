/*
 * Shows one of two lists of players at a time and lets the player take somebody off it. A tab just
 * asks FriendsListRequest for its list; Set then fills the panel with the rows that come and
 * remembers which list they belong to. A confirmed removal is sent and announced without waiting
 * for the answer, and TakeBack withdraws the announcement when the server refuses.
 */
#include "social/mail/UIFriendsList.h"

#include "data/ArtCollection.h"
#include "engine/widgets/Tween.h"
#include "profile/ProfileRequest.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "social/Messages.h"
#include "social/mail/UIMail.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/dialogs/UIDIalogYesNo.h"

void UIFriendsList::OnCreated() {
  VUL->SetTemplate<UIFriendsList_Item>("UIFriendsList", "player");
  VUL->SetLoadingTemplate("", "");  // the lists come whole
}

void UIFriendsList::Set(const PanelData& pdata, FriendsListRequest::ListType type) {
  typeList = type;
  VUL->SetNull();
  for (const VandrelUnlimitedList::Element& element : pdata.listOfElements) VUL->AddElement(element);
  labelEmptyList->SetTerm(FriendsListRequest::WordsOf(type).empty);
  labelEmptyList->SetActive(pdata.listOfElements.empty());

  Ref<Object> chosen = type == FriendsListRequest::FRIEND ? buttonFriendList : buttonBlackList;
  for (const Ref<Object>& tab : {buttonFriendList, buttonBlackList})
    tab->Find("title")->widget()->color = tab == chosen ? disableColor : defaultLblColor;
  TweenPosition::Begin(*buttonGlow, 0.15f, {chosen->position.x, buttonGlow->position.y});
}

void UIFriendsList::OnDelitePlayer(const std::string& userName) {
  DialogAutoClose(FriendsListRequest::About(FriendsListRequest::WordsOf(typeList).removed, userName), 2);
}

void UIFriendsList::TakeBack() {
  StopRoutines();  // the good news may still be on its way
  UICommonDialog::Tell(Loc::Get("invalid_id"));
}

Routine UIFriendsList::DialogAutoClose(std::string text, float time) {
  // A refusal that comes within these 0.2 seconds stops the notice before the player sees it.
  co_await Seconds{0.2};
  UICommonDialog::Notice(text, time);
}

void UIFriendsList::OnFriendList() {
  PlayClick();
  FriendsListRequest::Open(FriendsListRequest::FRIEND);
}

void UIFriendsList::OnBlackList() {
  PlayClick();
  FriendsListRequest::Open(FriendsListRequest::BLACKLISTED);
}

void UIFriendsList::OnClose() { UIMail::CloseToHub(); }
void UIFriendsList::OnReturn() { Taps::CloseTo(); }

void UIFriendsList_Item::Fill() {
  const JSONObject& record = elementData->response;
  if (JSONObject user = record.GetObject("user")) {
    avatar->SetArt(ArtCollection::GetPlayerAvatar(user.GetInt("avatarId")));
    userId = user.GetLong("id");
    userName = user.GetString("name");
    namePlayer->SetText(Messages::OneLine(userName));
  }
  // The record names its list by the same word as the request path; a word that fits neither
  // leaves listType as it was.
  for (auto type : {FriendsListRequest::FRIEND, FriendsListRequest::BLACKLISTED})
    if (record.GetString("type") == FriendsListRequest::WordsOf(type).path) listType = type;
}

void UIFriendsList_Item::OnDelite() {
  PlayClick();
  // userId stays -1 until a record with a user has been filled in, and until then there is nobody
  // to remove.
  if (userId < 0) return;
  // The answer works on copies of the list, id and name, so the row may show another player or be
  // gone by then.
  UIDIalogYesNo::Ask(Loc::Get(FriendsListRequest::WordsOf(listType).askRemove),
                     [list = listType, id = userId, name = userName] {
                       FriendsListRequest::Remove(list, id, FriendsListRequest::Main);
                       PanelOf<UIFriendsList>()->OnDelitePlayer(name);
                     });
}

void UIFriendsList_Item::OnProfile() { ProfileRequest::OnTap(userId); }
