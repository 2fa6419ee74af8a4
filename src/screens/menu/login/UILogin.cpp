/*
 * Runs the way into the game as one routine, Loading: sounds and scenes first, then the wait for
 * the phone's sign-in and a token, the search for an older character, and last the main state and
 * the base data. The steps wait on LoginState::action_code, where 0 means that no answer has come;
 * each sets it to 0 before it asks. The buttons of the dialog about a found character set it too.
 * loading_in_process keeps Submit from starting a second run, so whatever breaks a run off has to
 * clear it.
 */
#include "screens/menu/login/UILogin.h"

#include <vector>

#include "app/services/SocialPlatforms.h"
#include "app/startup/SceneLoader.h"
#include "base/Format.h"
#include "data/Conf.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "engine/system/SettingsStore.h"
#include "engine/widgets/Scroll.h"
#include "net/ActionManager.h"
#include "net/LoginState.h"
#include "net/Queue.h"
#include "net/Retry.h"
#include "net/session/MainMenuRequest.h"
#include "net/session/Session.h"
#include "platform/Accounts.h"
#include "platform/Device.h"
#include "screens/menu/accounts/SocialWrapperFB.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "shell/AudioManager.h"
#include "shell/LoadingProgress.h"
#include "shell/Log.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/scenery/VUI_Paralax.h"

namespace {

constexpr double kAskAgain = 2, kLogInAgain = 5;  // seconds
constexpr const char* kLogin = "login";

bool IsWaiting() { return LoginState::action_code == 0; }

}  // namespace

void UILogin::OnCreated() {
  version->SetText(Format("v{0}{1}", Conf::Version(), Conf::isReleaseVersion() ? "" : "T"));
  loading_bar->SetActive(false);
  StateMachine::Instance()->object().GetOrAdd<SocialFBActivityTracker>();  // it stays when this screen goes
}

void UILogin::OnEnabled() {
  loading_bar->SetActive(false);
  help_text->SetActive(true);  // developers may have gone on without it
  VUI_Paralax::RoutineIgnoreGyro = true;
}

void UILogin::OnDisabled() {
  LoginState::loading_in_process = false;
  VUI_Paralax::RoutineIgnoreGyro = false;
}

void UILogin::Submit() {
  unique_id = Device::UniqueId();
  help_text->Show();
  if (LoginState::loading_in_process) return;
  loading_bar->SetActive(false);
  // The flag may have been cleared while an old run was still suspended, as SwitchServer does;
  // stopping it here keeps two runs from sharing action_code.
  StopRoutines();
  Loading();
}

void UILogin::ResetScreen() {
  StopRoutines();
  loading_bar->SetActive(false);
  // This also stops the bar's own routine and puts its value back to 0.
  loading_bar->ResetProgress();
  LoginState::action_code = 0;
  LoginState::loading_in_process = false;
}

Routine UILogin::Loading() {
  Log::WriteToScreen("UILogin.Loading");
  LoginState::loading_in_process = true;
  loading_bar->SetActive(true);
  // Not awaited, so the bar moves beside the loading below.
  loading_bar->ProcessLoadIndicator();

  co_await LoadGame();
  do co_await NextFrame();
  while (SocialAuthenticationProcess);
  help_text->Show();
  // The first one comes with the answer to the installation, which is asked for until it arrives.
  while (SettingsStore::GetString("token").empty()) co_await NextFrame();
  co_await FindCharacter();
  // Deleted only when the search is over, so a run that breaks off earlier leaves the key in
  // place, unless the dialog has already removed it.
  SettingsStore::Delete(SaveManager::Keys::NewToken);

  auth_in_progress = false;
  co_await AskMainState();
  // Nobody waits for this answer here; the run counts as finished once the request is queued.
  Queue(RequestTypes::BaseData);
  LoginState::loading_in_process = false;
}

/// Panels, pictures and sounds.
Task<> UILogin::LoadGame() {
  while (!AudioManager::Instance()) co_await NextFrame();
  AudioManager::InitStartBackGround();
  SceneLoader::InitStatic();
  while (!SceneLoader::IsInitialized()) co_await NextFrame();
  AudioManager::InitStatic();
  while (!AudioManager::IsLoaded()) co_await NextFrame();
  // The report has to come before the jump, which goes to the last reported real value: the bar
  // leaps to 0.9 and creeps on from there toward 1.
  LoadingProgress::SetLoadProgress(UILoadingProgress::constLoadingSounds, 1);
  LoadingProgress::SetForcedRealValue();
}

/// Somebody who is new on this device may have a character that belongs to the phone's game account.
Task<> UILogin::FindCharacter() {
  // A token that is not new, or a phone without a signed-in account, ends the search and keeps the
  // stored token.
  if (!LoginState::isNewToken || !SocialPlatformsController::IsAuthenticated()) co_return;
  // Has to be read before LogIn, since afterwards the key can hold the name of the character that
  // was found.
  bool have_saved_name = SettingsStore::Has(SaveManager::Keys::PlayerName);
  co_await LogIn();
  if (LoginState::action_code != 1) co_return;
  // The player is asked only if no name was stored and the server reports a saved character;
  // otherwise the login's result is adopted without a question.
  if (have_saved_name || !PanelData::current.player_saved) {
    // The next start has to find the same character.
    Session::AdoptToken(Player::token);
    co_return;
  }
  OfferSavedCharacter();
  while (IsWaiting()) co_await NextFrame();
}

/// Without an answer the login goes out again, after a while.
Task<> UILogin::LogIn() {
  LoginState::action_code = 0;
  while (IsWaiting()) {
    // Name and device are copied when the request is queued, while the account's id is read when
    // it is sent.
    auto send = [name = SettingsStore::GetString(SaveManager::Keys::PlayerName), device = unique_id] {
      RequestOf<LoginRequest>()->Send(name, device, GameServices::UserId());
    };
    Queue(kLogin, send);
    double again = Clock::Real() + kLogInAgain;
    while (IsWaiting() && Clock::Real() < again) {
      // The deadline moves on while the request is still in the queue, so the five seconds count
      // from the last frame it was there: gone after 8 seconds, it is sent again after about 13.
      if (ActionManager::HasRequest(kLogin)) again = Clock::Real() + kLogInAgain;
      co_await NextFrame();
    }
  }
}

void UILogin::OfferSavedCharacter() {
  LoginState::action_code = 0;
  SettingsStore::Delete(SaveManager::Keys::PlayerName);  // it was taken for the own one, and the next start has to ask
  std::string level = Format(Loc::Get("0 уровень"), PanelData::current.level);
  UICommonDialog::ShowDialog(
      {.text = Format(Loc::Get("Найден сохраненный персонаж 0"), Format("{0} ({1})", Player::name(), level)),
       .OnOK =
           [] {
             SettingsStore::Delete(SaveManager::Keys::NewToken);
             Session::AdoptToken(Player::token);
             LoginState::action_code = 1;
           },
       .OnCancel =
           [] {
             // Returns to the stored token, since Player::token holds the one that the other
             // button would have adopted.
             Player::token = SettingsStore::GetString("token");
             deniedOldCharacter = true;
             // This stores that the game account is not to be used, so SilentAuth returns early at
             // later starts.
             OnSocialLogOut();
             // Any value but 0 ends the wait in FindCharacter; 2 sets the refusal apart from the 1
             // of an accepted character.
             LoginState::action_code = 2;
           },
       .text_ok = Loc::Get("Да, загрузить"),
       .text_cancel = Loc::Get("Нет, новая игра")});
}

/// Asks who plays and what awaits them, until the server says so.
Task<> UILogin::AskMainState() {
  LoginState::action_code = 0;
  auto hasAnswered = [] { return LoginState::action_code == 1; };
  for (Retry retry(kAskAgain); !hasAnswered();) {
    Queue(RequestTypes::MainMenu);
    // One frame always passes before the state of the request is looked at. The loop then ends
    // with an answer, or with nothing under way any more, in which case the request is queued
    // again after the pause.
    do co_await NextFrame();
    while (!hasAnswered() && (MainMenuRequest::in_process || !ActionManager::IsIdle()));  // slow is no failure
    co_await retry.Pause(hasAnswered);
  }
}

void UILogin::SilentAuth() {
  if (SocialPlatformsController::IsAuthenticated()) return;
  if (SettingsStore::GetInt(SaveManager::Keys::UseGPG, 1) != 1) return;
  // Loading does not go on while this is set, so every ending below clears it: either sign-in
  // succeeding, or the second one failing. A failed silent attempt leaves it set, because the
  // visible one follows at once.
  SocialAuthenticationProcess = true;
  auto signedIn = [] {
    Log::WriteToScreen("Welcome {0}", GameServices::UserName());
    SocialAuthenticationProcess = false;
  };
  SocialPlatformsController::SilentAuthenticate(signedIn, [signedIn] {
    Log::WriteToScreen("Silent Authentication failed.");
    SocialPlatformsController::Authenticate(signedIn, [] {
      Log::WriteToScreen("Authentication failed.");
      SocialAuthenticationProcess = false;
    });
  });
}

void UILogin::OnSocialLogOut() { UIMainMenuSettings::inst()->Set_use_GPG(false); }

void UILogin::ShowAdminBtns() {
  // In a release the buttons can still be hidden, but not brought up.
  if (!admin_btns->IsActive() && Conf::isReleaseVersion()) return;
  admin_btns->SetActive(!admin_btns->IsActive());
}

void UILogin::ChooseServer(int number) {
  auto settings = Conf::LoadAppDataToDictionary();
  if (auto found = settings.find("developer_server_" + std::to_string(number)); found != settings.end())
    SwitchServer(found->second);
}

void UILogin::ChooseCustomServer() { SwitchServer("http://" + custom_server_input->Text()); }

void UILogin::SwitchServer(const std::string& address) {
  // This one check covers both the numbered servers and the typed address.
  if (Conf::isReleaseVersion()) return;
  Conf::server_api = address;
  SettingsStore::SetString("server_host", address);
  SettingsStore::Save();
  // Without this Submit would take the old run for a live one and return before starting anew.
  LoginState::loading_in_process = false;
  LoginState::action_code = 0;
  ActionManager::Free(Frees::Resend);
  Submit();
}

void UILogin::OnTrackInstall() {
  if (!Conf::isReleaseVersion()) RequestOf<TrackInstallRequest>()->Send();
}

void UILogin::OnLogOut() {
  if (Conf::isReleaseVersion()) return;
  // The token and the player's name go with all the other settings; what is already in memory
  // stays.
  SettingsStore::DeleteAll();
  SettingsStore::Save();
}
