/*
 * Wraps the Facebook SDK for login, logout, names, friends, invitations and statistics. `Login`
 * starts the SDK if necessary and goes on in `OnInitCompete`; `Logout` ends in `LeaveNow`, which
 * hands the callback to `SocialLogoutWait` instead of calling it. `UpdateName` fills the shared
 * `fbUserName`, and `Logout` empties it so that the next account doesn't appear under the former
 * name.
 */
#include "screens/menu/accounts/SocialWrapperFB.h"

#include "app/services/SocialPlatforms.h"
#include "data/Conf.h"
#include "net/ActionManager.h"
#include "platform/Accounts.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

void OnInitCompete(const std::function<void(bool)>& callback) {
  // Also reached when `Init` has finished without success. The player then sees an error, and the
  // callback isn't called, not even with false.
  if (!Facebook::IsInitialized())
    return ActionManager::ShowError(Loc::Get("Ошибка инициализации социальной сети Facebook"));
  if (Facebook::IsLoggedIn()) return callback(true);
  Facebook::Login({"public_profile", "user_friends"}, [callback](const Facebook::LoginResult& result) {
    Facebook::ReportEvent("login_fb");
    // A cancelled login may carry no error text, so both are checked.
    callback(!result.cancelled && result.error.empty());
  });
}

void LeaveNow(const std::function<void()>& callback) {
  if (Facebook::IsInitialized()) Facebook::ReportEvent("logout_fb");
  Facebook::Logout();
  // There is room for one callback only: a second logout replaces that of the first. It is stored
  // before the wait is switched on, so that the wait finds it.
  SocialLogoutWait::OnLogoutComplete = callback;
  SocialLogoutWait::SetLogoutInProcess(true);
}

}  // namespace

// A login without a token counts as none, since the server can't be asked to link the account
// without it.
bool SocialWrapperFB::isLoggedIn() { return Facebook::IsLoggedIn() && !token().empty(); }
std::string SocialWrapperFB::user_id() { return Facebook::UserId(); }
std::string SocialWrapperFB::token() { return Facebook::AccessToken(); }

void SocialWrapperFB::Login(std::function<void(bool)> callback) {
  if (Facebook::IsInitialized()) OnInitCompete(callback);
  else Facebook::Init([callback] { OnInitCompete(callback); });
}

void SocialWrapperFB::Logout(bool isForced, std::function<void()> callback) {
  // Emptied even before the player has agreed. If they stay logged in, `UpdateName` simply asks
  // for the name again.
  fbUserName.clear();
  if (isForced) return LeaveNow(callback);
  // Nothing to leave here, but the callback still runs, so the server is told to detach the
  // account all the same.
  if (!Facebook::IsLoggedIn()) return callback();
  UICommonDialog::ShowDialog({.text = Loc::Get("Выйти из Facebook?"),
                              .OnOK = [callback] { LeaveNow(callback); },
                              .OnCancel = UICommonDialog::HideDialog,
                              .text_ok = Loc::Get("Выйти"),
                              .text_cancel = Loc::Get("Отмена")});
}

void SocialWrapperFB::UpdateName(std::function<void(const std::string&)> callback) {
  // A known name is given back at once, within this call; otherwise the callback runs later, or
  // not at all if the answer has no name.
  if (!fbUserName.empty()) return callback(fbUserName);
  Facebook::Query("/me", [callback](const JSONObject& me) {
    if (!me.ContainsKey("name")) return;
    fbUserName = me.GetString("name");
    callback(fbUserName);
  });
}

void SocialWrapperFB::GetFriendlist(std::function<void(const Friends&)> callback) {
  // Without a login there is no id for the path, and the callback isn't called.
  if (!Facebook::IsLoggedIn()) return;
  Facebook::Query("/" + user_id() + "/friends", [callback](const JSONObject& answer) {
    if (!answer.ContainsKey("data")) return;
    Friends friends;
    // Entries without an id or a name are skipped, which keeps the promise that each friend has
    // both keys.
    for (const JSONValue& value : answer.GetArray("data"))
      if (JSONObject one(value); one.ContainsKey("id") && one.ContainsKey("name"))
        friends.push_back({{"id", one.GetString("id")}, {"name", one.GetString("name")}});
    callback(friends);
  });
}

void SocialWrapperFB::InviteFriendsDialog(std::function<void()> callback) {
  auto config = Conf::LoadAppDataToDictionary();
  Facebook::InviteFriends(config["invite_link"], config["invite_picture"], [callback](bool success) {
    if (success) callback();
  });
}

void SocialWrapperFB::TrackNewLevel(int level) {
  if (Facebook::IsInitialized()) Facebook::ReportEvent("fb_mobile_level_achieved", {{"LEVEL", std::to_string(level)}});
}

void SocialWrapperFB::TrackPlayerSave(const std::string& name, std::int64_t userId) {
  if (!Facebook::IsInitialized()) return;
  Facebook::ReportEvent("fb_mobile_complete_registration",
                        {{"REGISTRATION_METHOD", name + "_" + std::to_string(userId)}});
}

void SocialWrapperFB::TrackSuccessPurchase(float count, const std::string& currency) {
  if (Facebook::IsInitialized()) Facebook::ReportPurchase(count, currency);
}

void SocialFBActivityTracker::OnCreated() {
  // Called on creation and on each return from a pause. The second check inside `Init` is needed
  // because it may finish without success.
  if (Facebook::IsInitialized()) Facebook::ReportActive();
  else
    Facebook::Init([] {
      if (Facebook::IsInitialized()) Facebook::ReportActive();
    });
}
