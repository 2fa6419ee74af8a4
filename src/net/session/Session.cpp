/*
 * Obtains, stores and drops the player's token, and describes the device to the server.
 * TrackInstallRequest asks until a token arrives, and AdoptToken puts it into memory and settings;
 * StartNewGame clears both and sets the same loop going again. LoginRequest changes the token in
 * memory only. SavePartnerRequest repeats its report until the server takes it. The install and
 * partner forms share their helpers, so a field changed there changes in both.
 */
#include "net/session/Session.h"

#include <algorithm>
#include <map>
#include <utility>

#include "data/Conf.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "net/ActionManager.h"
#include "net/Hooks.h"
#include "net/LoginState.h"
#include "net/Queue.h"
#include "net/QueueWWW.h"
#include "net/ReadPart.h"
#include "net/session/AdTrackersManager.h"
#include "net/session/StartUp.h"
#include "platform/Device.h"
#include "shell/Log.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "text/StringTools.h"
#include "text/TimeTools.h"
#include "text/Times.h"
#include "text/VUI_Localization.h"

namespace {

// Seconds of real time between two attempts, for the token as well as for the partner report.
constexpr double kTryAgain = 10;

void AddReferrer(HttpForm& form, const std::string& referrer) {
  // Looking up a missing name in the map adds an empty value, so all five utm_ fields are sent
  // even when the referrer names none of them.
  std::map<std::string, std::string> values = StringTools::ParseReferrerString(referrer);
  for (const char* name : {"source", "campaign", "content", "term", "medium"})
    form.AddField(std::string("utm_") + name, values[name]);
}

void AddPower(HttpForm& form) {
  form.AddField("ram", Device::MemoryMegabytes());
  form.AddField("cores", Device::ProcessorCount());
  form.AddField("cpu", Device::ProcessorKilohertz());
}

void AddBuildAndTime(HttpForm& form) {
  // Without build data only the local time is added. With it, the version and the build time go
  // along in any case, the other fields only when they are not empty.
  if (auto build = Device::Build()) {
    form.AddField("os_version", build->release);
    for (auto [name, value] : {std::pair{"manufacturer", &build->manufacturer},
                               {"brand", &build->brand},
                               {"product", &build->product},
                               {"model", &build->model},
                               {"serial", &build->serial}})
      if (!value->empty()) form.AddField(name, *value);
    form.AddField("time", build->time);
    if (!build->board.empty()) form.AddField("board", build->board);
  }
  form.AddField("localTime", StringTools::CookDateTimeString(TimeTools::LocalNow()));
}

HttpForm InstallForm() {
  HttpForm form{{"market", "google"},
                {"deviceId", Device::UniqueId()},
                {"build", Conf::Build()},
                {"language", VUI_Localization::currentLangServName()},
                {"systemLanguage", Device::SystemLanguage()}};
  AddPower(form);
  AddReferrer(form, Session::ReferrerText());
  AddBuildAndTime(form);
  return form;
}

/// Without its token, the next start is a new player's.
void TellThatNothingIsSaved() {
  static bool isTold = false;
  // Static, so that one dialog is shown in a run, however many saves fail.
  if (std::exchange(isTold, true)) return;
  NetHooks::windows.showDialog({.text = Loc::Get("Игра не может сохраниться"), .closeButton = true});
}

HttpForm StartQuery() { return LoginRequest::app_start == 1 ? HttpForm{{"start", "1"}} : HttpForm(); }

}  // namespace

bool Session::AdoptToken(const std::string& token) {
  // An empty token leaves the present one in place, so callers can pass on what an answer holds
  // without looking first.
  if (token.empty()) return false;
  // Memory comes first: if saving fails, this run still goes on with the new token, and the result
  // is true all the same.
  Player::token = token;
  SettingsStore::SetString("token", token);
  if (!SettingsStore::Save()) TellThatNothingIsSaved();
  return true;
}

void Session::StartNewGame() {
  // What still waits would be refused like the rest, and take the new session with it.
  ActionManager::UnActualizeRequests();
  RequestOf<BaseDataRequest>()->Cancel();
  NetHooks::login.reset();
  StateMachine::SetState(GameState::Login);
  // Has to be gone before the install request starts: its loop ends after a pause as soon as the
  // settings hold a token, and the old one would end it without a new session.
  SettingsStore::Delete("token");
  SettingsStore::Save();
  Player::token.clear();
  Player::SetTempUser(std::nullopt);
  // Only starts the coroutine; the next line does not wait for the token.
  RequestOf<TrackInstallRequest>()->Send();
  NetHooks::login.submit();
}

std::string Session::ReferrerText() {
  // The store has to be asked first, since the text is built from what it left behind; later calls
  // find it already there. Spaces then become underscores, so a referrer "a b" ends up as
  // "?google_id=&ref=a_b".
  AdTrackersManager::UpdateGoogleId();
  std::string text = AdTrackersManager::GetRefferalString();
  std::ranges::replace(text, ' ', '_');
  return text;
}

void TrackInstallRequest::Send() { TryUntilToken(); }

Routine TrackInstallRequest::TryUntilToken() {
  while (true) {
    // The form is built anew for each attempt, so that the local time in it is current.
    auto question =
        QueueWWW::GetInstance("track_install_request", Conf::Address("/api/auth/trackInstall"), InstallForm());
    if (!question) co_return;  // another one is at it
    while (question->processing()) {
      // Nothing else goes to the server before there is a token, so nothing else would tell the player.
      if (question->Failures() >= 3 || question->Age() > 10) ActionManager::ShowBadConnection();
      co_await NextFrame();
    }
    std::string error = question->error();
    JSONObject answer = error.empty() ? ReadAnswer(question->text()) : JSONObject::None();
    // Error and text have been read out by now. The question is let go here so that it is not held
    // through the pause before the next attempt.
    question.reset();

    if (!error.empty()) Log::WriteToScreen("Request Error {0}", error);
    std::string token = answer.GetString("token");
    if (token.empty()) ActionManager::ShowBadConnection();
    else ActionManager::RequestNotFailed();
    SettingsStore::SetInt(SaveManager::Keys::NewToken, 1);
    if (Session::AdoptToken(token)) {
      LoginState::isNewToken = true;
      if (answer.ContainsKey("user")) {
        NetHooks::answers.player(answer.GetObject("user"));
        NetHooks::mainState.safe(answer.GetObject("user"));
      }
      co_return;
    }
    co_await RealSeconds{kTryAgain};
    // A token may have been stored by other means during the pause, such as a login in TakeOver.
    // Asking on would replace that session with a new player's.
    if (!SettingsStore::GetString("token").empty()) co_return;
  }
}

HttpForm SavePartnerRequest::CookFormData(const std::string& conversionData, const std::string& referrer,
                                          Callback state) {
  JSONObject data = JSONObject::Parse(conversionData);
  // Without data two of the fields carry the outcome instead: Error sends af_sub3 as "1", None as
  // "2", and both send af_sub5 as "-1". With data, both come from the conversion text.
  bool hasData = state == Callback::Data;
  HttpForm form{{"market", "google"},
                {"build", Conf::Build()},
                {"af_attribution_responce", conversionData},
                {"af_status", data.GetString("af_status")},
                {"af_sub1", data.GetString("af_sub1")},
                {"af_sub2", data.GetString("af_sub2")},
                {"af_sub3", hasData                    ? data.GetString("af_sub3")
                            : state == Callback::Error ? "1"
                                                       : "2"},
                {"af_sub4", data.GetString("af_sub4")},
                {"af_sub5", hasData ? data.GetString("af_sub5") : "-1"},
                {"refferal", referrer}};
  AddReferrer(form, referrer);
  form.AddField("deviceId", Device::UniqueId());
  form.AddField("advertising_id", AdvertIdHelper::AdvertisingId);
  AddPower(form);
  form.AddField("systemLanguage", Device::SystemLanguage());
  AddBuildAndTime(form);
  return form;
}

void SavePartnerRequest::Send(std::string conversionData, std::string referrer, Callback state) {
  TryRequests(CookFormData(conversionData, referrer, state));
}

Routine SavePartnerRequest::TryRequests(HttpForm form) {
  // The flag is static: once one report has been taken, other running loops end after their pause,
  // and later calls send nothing.
  while (!request_was_send) {
    BackgroundAnswer answer =
        co_await WriteInBackground("referal_request_", Conf::Address("/api/auth/savePartner"), form);
    if (!answer.error.empty()) Log::WriteToScreen("Request Error {0}", answer.error);
    // Only JSON without an "error" key counts as taken; a refusal or a failed request leads to
    // another attempt.
    if (answer.json && !answer.json.ContainsKey("error")) request_was_send = true;
    co_await RealSeconds{kTryAgain};
  }
}

void LoginRequest::Send(const std::string& name, const std::string& device_id, const std::string& google_id) {
  HttpForm form{{"name", name}, {"deviceId", device_id}};
  // The platform decides the name of the account field. Without an account the login rests on name
  // and device alone.
  if (!google_id.empty()) form.AddField(Device::IsAndroid() ? "googleId" : "appleId", google_id);
  ProcessRequest(Post("/api/auth/login", form, StartQuery()));
}

void LoginRequest::SendStart() {
  HttpForm query = StartQuery();
  query.AddField("deviceId", Device::UniqueId());
  query.AddField("language", VUI_Localization::currentLangServName());
  ProcessRequest(Get("/api/auth/start", query));
}

Routine LoginRequest::ProcessRequest(ApiCall call) {
  Answer answer = co_await Exchange(call, kRead, {.unanswered = Frees::Nothing, .repeatUnanswered = true});
  if (!answer) co_return;
  // For now only: the login screen asks the player before it is kept.
  if (std::string token = answer.GetString("token"); !token.empty()) Player::token = token;
  // Also set when the answer brings no token; the one in use then stays.
  LoginState::action_code = 1;
}
