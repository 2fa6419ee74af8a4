/*
 * Links the player's character to Apple, phone and Facebook accounts, saves it under a name, and
 * tells the server about friends and language. A Send method prepares the request and starts a
 * routine, which waits for the answer and passes the outcome to the hooks in NetHooks::accounts.
 * Facebook linking goes through AskInBackground, the others through Exchange. When an account
 * turns out to have another character, the Apple and phone routines report whether Player::id
 * changed during the wait, while the Facebook one asks the player first.
 */
#include "net/session/Accounts.h"

#include "base/Format.h"
#include "data/Conf.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "net/ActionManager.h"
#include "net/Hooks.h"
#include "net/QueueWWW.h"
#include "net/session/Session.h"
#include "platform/Accounts.h"
#include "platform/Attribution.h"
#include "platform/Device.h"
#include "shell/AnalyticManager.h"
#include "shell/Log.h"
#include "text/Loc.h"

namespace {

// The server's error when no character belongs to the account; both Apple and phone linking answer
// it with the offer of a new game.
constexpr int kNoCharacter = 408;
constexpr const char* kAppleUserId = "AppleUserId";

SocialNetworkTypes PhoneNetwork() {
  return Device::IsAndroid() ? SocialNetworkTypes::GooglePlay : SocialNetworkTypes::AppStore;
}

// Linking and saving share this field name, so the two requests can't drift apart.
const char* PhoneIdField() { return Device::IsAndroid() ? "googleId" : "appleId"; }

/// No character belongs to the account: the player may begin a new one.
void OfferNewGame(const std::string& account, std::function<void()> onOk, std::function<void()> onCancel) {
  NetHooks::windows.showDialog({.text = Format(Loc::Get("Персонаж, привязанный к аккаунту 0, не найден"), account),
                                .ok = Loc::Get("Новая игра"),
                                .onOk = std::move(onOk),
                                .cancel = Loc::Get("Нет, отмена"),
                                .onCancel = std::move(onCancel)});
}

/// The character that a Facebook account belongs to takes the place of the present one.
void LoadOtherCharacter(const std::string& token, const JSONObject& user) {
  // The token comes first: when it isn't adopted, the present character's data and prices stay
  // untouched.
  if (!Session::AdoptToken(token)) return;
  NetHooks::accounts.forgetPrices();
  NetHooks::answers.player(user);
  NetHooks::accounts.closeSaveDialog();
  NetHooks::accounts.refreshFacebookButton();
  NetHooks::accounts.refreshAppleButton();
  NetHooks::accounts.gameServicesOff();
}

}  // namespace

void SIWARequest::Send(const std::string& userId) {
  // The id goes along twice: in the form for the server, and by itself for the hook that reports
  // the link.
  Link(Conf::Address("/api/auth/saveSignInWithAppleId"), {{"signInWithAppleId", userId}}, userId);
}

void SIWARequest::SendSaveCharacter(const std::string& userId) {
  // Saves and links in one request; the answer is handled just as for a plain link.
  Link(Conf::Address("/api/auth/save"),
       {{"signInWithAppleId", userId},
        {"deviceId", Device::UniqueId()},
        {"name", Player::name()},
        {"avatarId", NetHooks::accounts.chosenAvatar()}},
       userId);
}

// The parameters are taken by value because the routine goes on after its caller has returned,
// when references to the caller's strings could dangle.
Routine SIWARequest::Link(std::string url, HttpForm form, std::string userId) {
  // Remembered before the wait, since Player::id may be a different one when the answer is
  // handled.
  std::int64_t idBefore = Player::id;
  // The sign-in takes the player out of the game for a while: one or two later entries of the queue don't matter.
  Answer answer =
      co_await Exchange(url, {.form = form, .answered = Frees::Wait, .unanswered = Frees::Wait, .lateBy = 2});
  if (!answer) co_return;

  if (answer.GetInt("error") == kNoCharacter) {
    OfferNewGame(
        "Apple",
        [] {
          // The Apple id is kept both in Player and in the settings. Both are cleared, or the old
          // account would still be found in one of them.
          Session::StartNewGame();
          Player::apple_user_id.clear();
          SettingsStore::SetString(kAppleUserId, "");
          SettingsStore::Save();
        },
        Dialog::Close);
  } else if (!answer.ContainsKey("error")) {
    // Reached only when the answer has no "error" at all. The first argument tells the hook
    // whether the player's id changed meanwhile.
    JSONObject user = answer.GetObject("user");
    NetHooks::accounts.appleLinked(Player::id != idBefore, answer.GetString("token"), userId, user.GetString("name"),
                                   user.GetInt("level"));
  }
}

void SaveGoogleIdPlayerRequest::Send(const std::string& google_id) {
  // Reported when the request is sent, whatever the server answers later.
  AnalyticManager::SocialNetworkConnect(PhoneNetwork());
  // Address and field must match: Android sends "googleId" to saveGoogleId, other devices send
  // "appleId" to saveAppleId.
  Link(Conf::Address(Device::IsAndroid() ? "/api/auth/saveGoogleId" : "/api/auth/saveAppleId"),
       {{PhoneIdField(), google_id}});
}

Routine SaveGoogleIdPlayerRequest::Link(std::string url, HttpForm form) {
  std::int64_t idBefore = Player::id;
  Answer answer = co_await Exchange(url, {.form = form, .answered = Frees::Wait, .unanswered = Frees::Wait});
  if (!answer) co_return;

  auto switchOff = [] { NetHooks::accounts.gameServicesOff(); };
  // This code has to be tested before the general check, because such an answer contains "error"
  // as well. Cancelling the offer and any other error end alike, with the game services switched
  // off.
  if (answer.GetInt("error") == kNoCharacter)
    OfferNewGame(GameServices::UserName(), [] { Session::StartNewGame(); }, switchOff);
  else if (answer.ContainsKey("error")) switchOff();
  else NetHooks::accounts.gameServicesLinked(Player::id != idBefore, answer.GetString("token"));
}

void SocialLoginRequest::Send(const std::string& access_token, const std::string& user_id) {
  AnalyticManager::SocialNetworkConnect(SocialNetworkTypes::Facebook);
  Link({{"facebookId", user_id}, {"accessToken", access_token}});
}

Routine SocialLoginRequest::Link(HttpForm form) {
  // If the number differs after the wait, the answer belongs to a request that is no longer
  // current, and it is dropped.
  int number = ActionManager::Request_number;
  BackgroundAnswer answer = co_await AskInBackground("facebook_attach", Conf::Address("/api/auth/attachFB"), form);
  if (!answer.error.empty()) Log::WriteToScreen("SocialLoginRequest Error {0}", answer.error);
  if (!answer.wasSent || !answer.error.empty() || number != ActionManager::Request_number) co_return;
  // AskInBackground doesn't free the queue by itself as Exchange does through its options, so it
  // is done here.
  ActionManager::Free(Frees::Wait);

  JSONObject user = answer.json.GetObject("user");
  if (!user) co_return;
  // The same id means that the account now belongs to the present character. A different id means
  // that it already had another one, and nothing changes until the player decides.
  if (user.GetLong("id") == Player::id) {
    if (user.ContainsKey("facebookId")) {
      Player::fb_id = user.GetString("facebookId");
      // The amount is the promised reward known to the hooks, not a number from this answer.
      AnalyticManager::ResourceGet(ItemType::Player, "Facebook", Currency::gold,
                                   NetHooks::accounts.promisedFacebookReward(), 1, "facebook_connect");
    }
    NetHooks::accounts.refreshFacebookButton();
    co_return;
  }
  std::string name = user.GetString("name"), level = std::to_string(user.GetInt("level"));
  // Token and user are captured by value, because this routine has ended long before the player
  // taps a button. Declining just refreshes the Facebook button.
  NetHooks::windows.showDialog(
      {.text = Format(Loc::Get("Ваш аккаунт 0 уже привязан к персонажу"), "facebook", name, level, name, level),
       .ok = Loc::Get("Да, загрузить"),
       .onOk = [token = answer.json.GetString("token"), user] { LoadOtherCharacter(token, user); },
       .cancel = Loc::Get("Нет"),
       .onCancel = [] { NetHooks::accounts.refreshFacebookButton(); }});
}

void SocialLogoutRequest::Send() { Detach(); }

Routine SocialLogoutRequest::Detach() {
  Answer answer = co_await Exchange(Conf::Address("/api/auth/detachFB"), {.answered = Frees::Wait,
                                                                          .unanswered = Frees::Wait,
                                                                          .repeatUnanswered = true,
                                                                          .late = ExchangeOptions::Late::Unread});
  // Nothing is read from the answer; its arrival alone sets the reward to 0.
  if (answer) NetHooks::accounts.facebookReward(0);
}

void SocialMainRequest::Send() { Ask(); }

Routine SocialMainRequest::Ask() {
  Answer answer =
      co_await Exchange(Conf::Address("/api/auth/social"),
                        {.answered = Frees::Wait, .unanswered = Frees::Wait, .late = ExchangeOptions::Late::Unread});
  // The same hook gets 0 after detaching and after sending the friends, so this is the one place
  // that gives it an amount from the server.
  if (answer) NetHooks::accounts.facebookReward(answer.GetObject("facebookReward").GetInt("gold"));
}

void SocialFriendListRequest::Send(const Friends& list) {
  JSONArray ids;
  // Entries lacking an id or a name are skipped, and just the ids are sent: of two friends, one
  // without a name, one id remains. An empty list is sent too.
  for (const auto& person : list)
    if (person.contains("id") && person.contains("name")) ids.Add(person.at("id"));
  Tell({{"friendsIds", ids.ToString()}});
}

Routine SocialFriendListRequest::Tell(HttpForm form) {
  Answer answer = co_await Exchange(
      Conf::Address("/api/auth/facebookFriends"),
      {.form = form, .answered = Frees::Wait, .unanswered = Frees::Wait, .late = ExchangeOptions::Late::Unread});
  if (answer) NetHooks::accounts.facebookReward(0);
}

void SavePlayerRequest::Send(const std::string& name, const std::string& device_id, const std::string& google_id,
                             int avatarId) {
  // No `responseAction` and no `dontHandleErrors` here, so errors are shown by Save itself.
  Send(RequestSettings{.name = name, .device_id = device_id, .google_id = google_id, .avatarId = avatarId});
}

void SavePlayerRequest::Send(const RequestSettings& settings) {
  // Without a platform account the form has no account field, and no connection is reported to the
  // analytics.
  bool hasAccount = !settings.google_id.empty();
  HttpForm form{{"name", settings.name}, {"deviceId", settings.device_id}};
  if (hasAccount) {
    AnalyticManager::SocialNetworkConnect(PhoneNetwork());
    form.AddField(PhoneIdField(), settings.google_id);
  }
  form.AddField("avatarId", settings.avatarId);
  // The settings are copied into the routine, which needs them after the wait, when the caller's
  // object may be gone.
  Save(std::move(form), settings);
  const char* method = Device::IsAndroid() ? "save_google" : "save_apple";
  // Doesn't wait for the answer: the registration is reported even if the server then refuses the
  // name.
  Attribution::ReportEvent("af_complete_registration", {{"af_registration_method", hasAccount ? method : "save"}});
}

Routine SavePlayerRequest::Save(HttpForm form, RequestSettings settings) {
  const NetHooks::Accounts& hooks = NetHooks::accounts;
  // Refusals must come back here as well, since the branches below tell their codes apart.
  Answer answer = co_await Exchange(Conf::Address("/api/auth/save"),
                                    {.form = form, .repeat = true, .refusalsToo = true, .unanswered = Frees::Wait});
  // Without an answer `responseAction` isn't called either, so a caller can't count on it to end a
  // waiting state.
  if (!answer) co_return;

  std::string token = answer.GetString("token");
  int error = answer.GetInt("error");
  if (!answer.ContainsKey("error")) {
    // The token is handed over before the character is announced as loaded.
    hooks.saved(token);
    hooks.characterLoaded(true, token);
    AnalyticManager::SavePlayer(settings.name, settings.avatarId, true);
  } else {
    // A refusal still passes the token on if the player had been saved before.
    if (PanelData::current.player_saved) hooks.saved(token);
    // This silences the messages only: the token above and `responseAction` below are handled as
    // usual.
    if (settings.dontHandleErrors) {
      // The caller shows them.
    } else if (error == 406) {
      // A taken name is the one refusal that also reports the character as not loaded.
      hooks.saveError(Loc::Get("Такое имя уже существует"));
      hooks.characterLoaded(false, "");
    } else if (error == 417) {
      ActionManager::ShowError(Loc::Get("Сохраненных персонажей не найдено"));
    } else if (error == 423 || error == 451) {
      hooks.wrongName();
    } else {
      // Every code not listed above is shown as a wrongly entered nick.
      hooks.saveError(Loc::Get("Неправильно введён ник"));
    }
  }
  // Comes last, so the hooks have run by the time the caller learns the code.
  if (settings.responseAction) settings.responseAction(error);
}

void SettingsRequest::SendSwitchLang(const std::string& langName) { Tell({{"language", langName}}); }

Routine SettingsRequest::Tell(HttpForm form) {
  Answer answer = co_await Exchange(Conf::Address("/api/profile/changeLanguage"),
                                    {.form = form, .answered = Frees::Wait, .unanswered = Frees::Wait});
  // The buttons are refreshed after the answer, not at the moment of the choice.
  if (answer) NetHooks::accounts.refreshLanguageButtons();
}
