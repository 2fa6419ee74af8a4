/*
 * Sends the requests that save a character or tie it to an Apple, phone or Facebook account, and
 * passes the answers on to the windows. The Apple, phone and save requests note `Player::id`
 * before they wait, so that `IsAnother` can compare it with the user in the answer. An answer
 * without a bound character leads to the offer of a new game; one with another character leads to
 * a question or to a reload of the own one. The Facebook button is changed through its `Set`,
 * which can itself queue `SocialMainRequest`.
 */
#include "screens/menu/accounts/AccountRequests.h"

#include <algorithm>

#include "app/hud/CommonPanelHeader.h"
#include "app/services/InstallAttribution.h"
#include "base/Format.h"
#include "data/Conf.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "net/ActionManager.h"
#include "net/JSONWWW.h"
#include "net/QueueWWW.h"
#include "net/session/Session.h"
#include "platform/Accounts.h"
#include "platform/Device.h"
#include "screens/menu/accounts/OtherCharacter.h"
#include "screens/menu/accounts/UISavePlayer.h"
#include "screens/menu/accounts/UISocialPlatform.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "shell/AnalyticManager.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

constexpr auto kUnread = ExchangeOptions::Late::Unread;
constexpr const char* kAppleUserId = "AppleUserId";

// Whatever isn't Android counts as the App Store here. `PhoneIdField` and the paths in the
// requests below split the same way and must stay in step.
SocialNetworkTypes PhoneNetwork() {
  return Device::IsAndroid() ? SocialNetworkTypes::GooglePlay : SocialNetworkTypes::AppStore;
}

// "appleId" is the id of the phone's game account; the Apple sign-in of `SIWARequest` travels
// under "signInWithAppleId".
const char* PhoneIdField() { return Device::IsAndroid() ? "googleId" : "appleId"; }

void SwitchGameServicesOff() { UIMainMenuSettings::inst()->Set_use_GPG(false); }

// `Set` without data can do more than redraw: it ends a Facebook login that doesn't match the
// character, or asks the server for the reward when no account is known.
void RefreshFacebookButton() { UIMainMenuSettings::inst()->socialLoginButton->Set(); }

// Data is passed even for 0 gold. Without it `Set` would queue `SocialMainRequest`, whose answer
// ends here again, and the two would go round in a circle.
void ShowFacebookReward(int gold) {
  UIMainMenuSettings::inst()->socialLoginButton->Set(SocialLoginButton::PanelData{gold});
}

void ShowSaveError(const std::string& text) { PanelOf<UISavePlayer>()->ShowErrorLabel(text); }

/// No character belongs to the account: the player may begin a new one.
void OfferNewGame(const std::string& account, std::function<void()> onOk, std::function<void()> onCancel) {
  UICommonDialog::ShowDialog({.text = Format(Loc::Get("Персонаж, привязанный к аккаунту 0, не найден"), account),
                              .OnOK = std::move(onOk),
                              .OnCancel = std::move(onCancel),
                              .text_ok = Loc::Get("Новая игра"),
                              .text_cancel = Loc::Get("Нет, отмена")});
}

/// Whether an answer tells of another character than the one that asked. `Player::id` may still be that one's: of two
/// answers that are on their way together, only the newer one says who plays.
bool IsAnother(const JSONObject& user, std::int64_t asker) { return user && user.GetLong("id") != asker; }

/// The character that a Facebook account belongs to takes the place of the present one.
void LoadOtherCharacter(const std::string& token, const JSONObject& user) {
  // Without a token the other character can't be loaded, so its name must not reach the header
  // either.
  if (token.empty()) return;
  // The header shows the user from the answer at once, because the requests that `Load` queues are
  // answered later.
  PanelOf<CommonPanelHeader>()->Set(user);
  OtherCharacter::Load(token);
  PanelOf<UISavePlayer>()->OnClose();
  RefreshFacebookButton();
  UIMainMenuSettings::inst()->AppleSignInButton->Set();
  SwitchGameServicesOff();
}

}  // namespace

void SIWARequest::Send(const std::string& userId) {
  Link(Post("/api/auth/saveSignInWithAppleId", {{"signInWithAppleId", userId}}), userId);
}

// Saves the character and links it in one call, where `Send` only links. The face is the one last
// chosen in the save window, which keeps it in a static field.
void SIWARequest::SendSaveCharacter(const std::string& userId) {
  Link(Post("/api/auth/save", {{"signInWithAppleId", userId},
                               {"deviceId", Device::UniqueId()},
                               {"name", Player::name()},
                               {"avatarId", UISavePlayer::selectedAvatarId}}),
       userId);
}

// The parameters are taken by value: the routine goes on after its caller has returned, when
// references could point to nothing.
Routine SIWARequest::Link(ApiCall call, std::string userId) {
  // Taken before the wait, since `Player::id` may already be the other character's when the answer
  // is here. Asker 7 and a user with id 9 make another character; an answer without a user
  // doesn't.
  std::int64_t asker = Player::id;
  Answer answer = co_await Exchange(call, kWrite);
  if (!answer) co_return;

  // This error has a way out, a new game, and so is tested before the general check. For other
  // errors the method adds nothing of its own.
  if (answer.GetInt("error") == ServerError::NoCharacterBound) {
    OfferNewGame(
        "Apple",
        [] {
          // The Apple id is dropped both from memory and from the settings. If only one were
          // emptied, the former character's id would live on in the other.
          Session::StartNewGame();
          Player::apple_user_id.clear();
          SettingsStore::SetString(kAppleUserId, "");
          SettingsStore::Save();
        },
        [] {});
  } else if (!answer.ContainsKey("error")) {
    JSONObject user = answer.GetObject("user");
    UIMainMenuSettings::inst()->SuccesApple(IsAnother(user, asker), answer.GetString("token"), userId,
                                            user.GetString("name"), user.GetInt("level"));
  }
}

// Unlike the Apple request, this one also switches the game account off, on a refusal and when the
// player declines a new game, so that the setting doesn't claim a link that wasn't made.
Routine SaveGoogleIdPlayerRequest::Send(std::string google_id) {
  AnalyticManager::SocialNetworkConnect(PhoneNetwork());
  std::int64_t asker = Player::id;
  // The path and the field name belong together: "googleId" goes to saveGoogleId, "appleId" to
  // saveAppleId.
  const char* path = Device::IsAndroid() ? "/api/auth/saveGoogleId" : "/api/auth/saveAppleId";
  Answer answer = co_await Exchange(Post(path, {{PhoneIdField(), google_id}}), kWrite);
  if (!answer) co_return;

  JSONObject user = answer.GetObject("user");
  // `NoCharacterBound` is an error too, so it must come before the general test, which would
  // switch the game account off without offering a new game.
  if (answer.GetInt("error") == ServerError::NoCharacterBound)
    OfferNewGame(GameServices::UserName(), [] { Session::StartNewGame(); }, SwitchGameServicesOff);
  else if (answer.ContainsKey("error")) SwitchGameServicesOff();
  else
    UIMainMenuSettings::inst()->Succes(IsAnother(user, asker), answer.GetString("token"), user.GetString("name"),
                                       user.GetInt("level"));
}

void SocialLoginRequest::Send(const std::string& access_token, const std::string& user_id) {
  AnalyticManager::SocialNetworkConnect(SocialNetworkTypes::Facebook);
  Link({{"facebookId", user_id}, {"accessToken", access_token}});
}

// Runs in the background and therefore does by hand what concerns the wait and the player's data.
// The sending number noted at the start shows later whether other requests have gone out
// meanwhile.
Routine SocialLoginRequest::Link(HttpForm form) {
  int number = ActionManager::Sending();
  ActionManager::AwaitAnswer();
  BackgroundAnswer answer = co_await WriteInBackground("facebook_attach", Conf::Address("/api/auth/attachFB"), form);
  if (!answer.error.empty()) Log::WriteToScreen("SocialLoginRequest Error {0}", answer.error);
  if (!answer.wasSent || !answer.error.empty()) co_return;
  // With 5 at the start and 6 now, this answer is late: the wait isn't freed, as it may belong to
  // the newer request, and the player's data isn't taken from here.
  bool isLate = number != ActionManager::Sending();
  if (!isLate) ActionManager::Free(Frees::Wait);

  JSONObject user = answer.json.GetObject("user");
  if (!user) co_return;
  // The comparison is with whoever plays now, not with whoever asked, as no id was kept before the
  // wait.
  if (!IsAnother(user, Player::id)) {
    if (user.ContainsKey("facebookId")) {
      // Must be set before the button is refreshed. With the old id the button would find a login
      // that doesn't match the character and log out of Facebook.
      Player::fb_id = user.GetString("facebookId");
      AnalyticManager::ResourceGet(ItemType::Player, "Facebook", Currency::gold,
                                   UIMainMenuSettings::inst()->socialLoginButton->GoldReward, 1, "facebook_connect");
      if (!isLate) {  // otherwise a newer answer brings the reward's gold
        JSONWWW::TakePlayer(answer.json, answer.asked);
        PanelOf<CommonPanelHeader>()->UpdateResources();
      }
    }
    RefreshFacebookButton();
    co_return;
  }
  std::string name = user.GetString("name"), level = std::to_string(user.GetInt("level"));
  // Nothing has been changed yet at this point. On a refusal `Player::fb_id` is still the old one,
  // so the refresh finds a login that doesn't match it and ends that login.
  UICommonDialog::ShowDialog(
      {.text = Format(Loc::Get("Ваш аккаунт 0 уже привязан к персонажу"), "facebook", name, level, name, level),
       .OnOK = [token = answer.json.GetString("token"), user] { LoadOtherCharacter(token, user); },
       .OnCancel = RefreshFacebookButton,
       .text_ok = Loc::Get("Да, загрузить"),
       .text_cancel = Loc::Get("Нет")});
}

Routine SocialLogoutRequest::Send() {
  // A GET by form, but it changes the server's data and so is sent as a write. Detaching twice
  // comes to the same as detaching once, which lets it be repeated when no answer comes.
  Answer answer = co_await Exchange(Get("/api/auth/detachFB"), kWrite, {.repeatUnanswered = true, .late = kUnread});
  if (answer) ShowFacebookReward(0);
}

Routine SocialMainRequest::Send() {
  Answer answer = co_await Exchange(Get("/api/auth/social"), kRead, {.late = kUnread});
  if (answer) ShowFacebookReward(answer.GetObject("facebookReward").GetInt("gold"));
}

Routine SocialFriendListRequest::Send(Friends list) {
  JSONArray ids;
  // Entries that lack an id or a name are left out, so the server sees only friends that can be
  // shown.
  for (const auto& person : list)
    if (person.contains("id") && person.contains("name")) ids.Add(person.at("id"));
  Answer answer =
      co_await Exchange(Post("/api/auth/facebookFriends", {{"friendsIds", ids.ToString()}}), kRead, {.late = kUnread});
  if (!answer) co_return;
  ShowFacebookReward(0);

  std::vector<SocialFriendData> friends;
  for (const JSONValue& value : answer.GetArray("friends")) {
    JSONObject one(value);
    std::string id = one.GetString("facebookId");
    // The server knows the name in the game, the list the name on Facebook; the Facebook id joins
    // the two. A friend who isn't found in the list keeps an empty network name. `list` is the
    // routine's own copy, so the lookup with `[]` may alter it.
    auto person = std::ranges::find_if(list, [&](auto& person) { return person["id"] == id; });
    friends.push_back({id, one.GetLong("id"), one.GetString("name"), person == list.end() ? "" : (*person)["name"],
                       one.GetInt("avatarId")});
  }
  // An empty result leaves the cache as it was, while the open screen still gets the empty list
  // and shows that nobody is there.
  SocialFriendCache::UpdateCache(friends);
  if (auto screen = ShownPanelOf<UISocialPlatform>()) screen->social_friend_list->Set(friends);
}

void SavePlayerRequest::Send(const std::string& name, const std::string& device_id, const std::string& google_id,
                             int avatarId) {
  // The remaining settings keep their defaults: errors are shown by `Save`, and nobody is called
  // back.
  Send(RequestSettings{.name = name, .device_id = device_id, .google_id = google_id, .avatarId = avatarId});
}

void SavePlayerRequest::Send(const RequestSettings& settings) {
  bool hasAccount = !settings.google_id.empty();
  HttpForm form{{"name", settings.name}, {"deviceId", settings.device_id}};
  // An empty id means saving by device alone. With one, the field is named for the phone:
  // "googleId" on Android, "appleId" elsewhere.
  if (hasAccount) {
    AnalyticManager::SocialNetworkConnect(PhoneNetwork());
    form.AddField(PhoneIdField(), settings.google_id);
  }
  form.AddField("avatarId", settings.avatarId);
  // `Save` gets its own copy of the settings, callback included, because it outlives this call.
  Save(std::move(form), settings);
  const char* method = Device::IsAndroid() ? "save_google" : "save_apple";
  AttributionEvents::CompleteRegestration(hasAccount ? method : "save");
}

// Handles refusals itself, so the answer may hold an error instead of a saved character. If there
// is no answer at all, it ends early and `responseAction` isn't called.
Routine SavePlayerRequest::Save(HttpForm form, RequestSettings settings) {
  std::int64_t asker = Player::id;
  Answer answer =
      co_await Exchange(Post("/api/auth/save", form), kWriteResend, {.refusalsToo = true, .unanswered = Frees::Wait});
  if (!answer) co_return;
  // Comes before `Succes`, which returns at once when the save window has been left and then
  // wouldn't ask for the own character.
  if (IsAnother(answer.GetObject("user"), asker)) OtherCharacter::BringBackOwn();  // its window may be closed by now

  std::string token = answer.GetString("token");
  int error = answer.GetInt("error");
  auto dialog = PanelOf<UISavePlayer>();
  auto screen = UIMainMenuSettings::inst();
  if (!answer.ContainsKey("error")) {
    dialog->Succes(token);
    screen->LoadPlayerSuccess(true, token);
    AnalyticManager::SavePlayer(settings.name, settings.avatarId, true);
  } else {
    if (PanelData::current.player_saved) dialog->Succes(token);
    // Only the messages are left to the caller; the callback at the end runs in either case.
    if (settings.dontHandleErrors) {
      // The caller shows them.
    } else if (error == ServerError::NameTaken) {
      ShowSaveError(Loc::Get("Такое имя уже существует"));
      screen->LoadPlayerSuccess(false, "");
    } else if (error == ServerError::NoSavedCharacter) {
      ActionManager::ShowError(Loc::Get("Сохраненных персонажей не найдено"));
    } else if (ServerError::IsAboutTheName(error)) {
      UISavePlayer::ShowWrongName();
    } else {
      ShowSaveError(Loc::Get("Неправильно введён ник"));
    }
  }
  // Called last, when the windows already show the outcome, and after success as well, so the
  // callback must check the code.
  if (settings.responseAction) settings.responseAction(error);
}
