/*
 * Sends reads and changes of the friends list and the black list, and deals with the answers. The
 * static methods queue a call and the `Send` methods make it, all of them ending in
 * `ProcessRequest`. A failed change is taken back on the panel concerned, and an answer that has
 * been overtaken by a newer change isn't shown. `changes` is shared by all instances, which is
 * what lets the static methods record a change there.
 */
#include "social/mail/FriendsListRequest.h"

#include "net/Queue.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "social/Messages.h"
#include "social/mail/UIFriendsList.h"
#include "social/mail/UIMail.h"
#include "text/Loc.h"
#include "ui/toolkit/effects/ColorsCollection.h"

namespace {

std::string PathOfList(FriendsListRequest::ListType type) {
  return std::string("/api/relationship/") + FriendsListRequest::WordsOf(type).path;
}

// Adding and removing build the same key for the same list and player, such as "Player_FriendsList
// FRIEND 42", so the two can replace each other in the queue. Other players and the other list
// have keys of their own.
std::string FilterOfChange(FriendsListRequest::ListType type, std::int64_t userId) {
  return Format("Player_FriendsList {0} {1}", FriendsListRequest::WordsOf(type).path, userId);
}

}  // namespace

const FriendsListRequest::Words& FriendsListRequest::WordsOf(ListType type) {
  static constexpr Words kFriends{"FRIEND",
                                  "friends_list_empty",
                                  "add_to_friends_list",
                                  "remove_from_friends_list",
                                  "added_to_friends_list_{0}",
                                  "removed_from_friends_list_{0}"};
  static constexpr Words kBlackList{"BLACKLISTED",
                                    "black_list_empty",
                                    "add_to_black_list",
                                    "remove_from_black_list",
                                    "added_to__black_list_{0}",
                                    "removed_from_black_list_{0}"};
  // The tables are static, so the returned reference stays valid. Whatever isn't `FRIEND` gets the
  // black list's words.
  return type == FRIEND ? kFriends : kBlackList;
}

std::string FriendsListRequest::About(const char* term, const std::string& name) {
  return Format(Loc::Get(term), ColorsCollection::ConvertColorToHex(UIMail::colorFriendsListBBName, true) +
                                    Messages::OneLine(name) + "[-]");
}

void FriendsListRequest::Open(ListType type) { QueueChoice("Player_FriendsList", &FriendsListRequest::Send, type); }

void FriendsListRequest::Add(ListType type, std::int64_t userId) {
  // Noted before queueing, so that an answer to a read already under way counts as outdated from
  // this moment, not from when the change is sent.
  changes.Note();
  QueueChoice(FilterOfChange(type, userId), &FriendsListRequest::SendAdd, type, userId);
}

void FriendsListRequest::Remove(ListType type, std::int64_t userId, RequestType rType) {
  changes.Note();
  QueueChoice(FilterOfChange(type, userId), &FriendsListRequest::SendRemove, type, userId, rType);
}

void FriendsListRequest::Send(ListType type) { ProcessRequest(Get(PathOfList(type)), Main, type); }

void FriendsListRequest::SendAdd(ListType type, std::int64_t userId) {
  // `false` is what the player goes back to if adding fails: not listed.
  ProcessRequest(Get(PathOfList(type) + "/add", {{"userId", userId}}), ChangeList, type, Change{userId, false});
}

void FriendsListRequest::SendRemove(ListType type, std::int64_t userId, RequestType rType) {
  // With `Main` the answer is shown as the new list; with `ChangeList` a success needs nothing
  // more.
  ProcessRequest(Get(PathOfList(type) + "/remove", {{"userId", userId}}), rType, type, Change{userId, true});
}

Routine FriendsListRequest::ProcessRequest(ApiCall call, RequestType requestType, ListType listType,
                                           std::optional<Change> change) {
  // The address has to be logged before the call is moved away below.
  Log::Write(call.address);
  Answer answer = co_await Exchange(std::move(call), change ? kWrite : kRead, {.refusalsToo = change.has_value()});
  // Refusals are asked for along with changes, since a refused change must be undone too.
  // `ChangeList` is undone in the mail window, for that player alone; the other kind in the
  // friends list.
  if (change && answer.HasFailed()) {
    if (requestType == ChangeList) PanelOf<UIMail>()->TakeBack(listType, change->userId, change->wasListed);
    else PanelOf<UIFriendsList>()->TakeBack();
    co_return;
  }
  if (!answer.ContainsKey("relationship") || requestType == ChangeList) co_return;
  if (changes.WereMadeSince(answer)) co_return;  // the next answer tells how the list stands
  if (!StateMachine::Show(GameState::FriendsList, listType == PanelOf<UIFriendsList>()->typeList)) co_return;
  UIFriendsList::PanelData page;
  for (const JSONValue& record : answer.GetArray("relationship"))
    page.listOfElements.push_back(
        std::make_shared<UnlimitedListData>(static_cast<int>(page.listOfElements.size()), 0, JSONObject(record)));
  PanelOf<UIFriendsList>()->Set(page, listType);
}
