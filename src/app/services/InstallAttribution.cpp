/*
 * Starts the attribution service, passes its answer to the server and reports the player's
 * progress to it as named events. `AttributionCallbacks` hears the answer and stores it in the
 * `AttributionDataManager` on the same object, which checks each frame whether it can send.
 * `AttributionAnalytic` gives the service the player's id and passes level-ups on to
 * `AttributionEvents`.
 */
#include "app/services/InstallAttribution.h"

#include <algorithm>

#include "base/Format.h"
#include "data/Conf.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "engine/system/Console.h"
#include "engine/system/SettingsStore.h"
#include "net/Queue.h"
#include "net/session/Reports.h"
#include "net/session/Session.h"
#include "platform/Attribution.h"
#include "platform/Device.h"
#include "shell/Log.h"

namespace {

// Levels with an event of their own: 5 is reported as "af_levelup_5", while 6 has none.
constexpr int kLevelMarks[] = {1, 2, 3, 4, 5, 7, 9, 11, 15, 20, 25, 30};

void Report(const std::string& name, const std::map<std::string, std::string>& values) {
  Attribution::ReportEvent(name, values);
}

/// "af_boss" and 12 make "af_boss_12".
template <class Number>
std::string Numbered(const char* name, Number number) {
  return Format("{0}_{1}", name, number);
}

void Got(const std::string& what) { Console::Log("AttributionCallbacks:: got " + what); }

void Begin() {
  Log::Write("Attribution.StartUp, bundle={0}", Device::ApplicationId());
  // The last argument is true in every build that is not a release version.
  Attribution::Start(Conf::LoadAppDataToDictionary()["attribution_key"], Device::ApplicationId(),
                     !Conf::isReleaseVersion());
}

}  // namespace

void AttributionHelper::SetCUID(const std::string& user_id) { Attribution::SetCustomerId(user_id); }

void AttributionHelper::Init(const std::string& user_id) {
  // The id is set before the start, so the service already has it when it begins.
  SetCUID(user_id);
  Begin();
  Log::WriteToScreen("AttributionId = {0}", Attribution::DeviceId());
}

void StartUp::OnCreated() {
  Begin();
  Attribution::ReportLaunch();
  Log::WriteToScreen("AttributionId = {0}", Attribution::DeviceId());
}

void AttributionDataManager::OnCreated() { object().Add<AttributionCallbacks>(); }

// The text is only kept here; `OnFrame` sends it later. If several callbacks come before that, the
// last one decides the state.
void AttributionDataManager::SetData(const std::string& text) {
  recieved_data = text;
  currentCallbackState = CallbackStates::DataRecieved;
}

void AttributionDataManager::SetError(const std::string& text) {
  error_text = text;
  currentCallbackState = CallbackStates::DataError;
}

void AttributionDataManager::OnFrame() {
  // The timer runs only while no callback has come; data or an error ends the wait at once. After
  // 360 seconds of silence the report goes out with the state `NoCallback`.
  if (currentCallbackState == CallbackStates::NoCallback) {
    afCallback_Timer -= Clock::Delta();
    if (afCallback_Timer > 0) return;
  }
  // Without a token the check is repeated on the next frame. A timer that has run out stays so,
  // and the report then leaves as soon as the token is there.
  if (Player::token.empty()) return;
  // Switched off before sending, so a failed request is not tried again on every frame.
  Disable();  // once a run
  TellServer();
}

void AttributionDataManager::TellServer() {
  // The cast goes by number, so `CallbackStates` and `SavePartnerRequest::Callback` must keep
  // their values in the same order.
  auto state = static_cast<SavePartnerRequest::Callback>(currentCallbackState);
  std::string referrer = Session::ReferrerText();
  Log::WriteToScreen("*** SAVEPARTNER trying to send request");
  // An exception is only logged, so the error report below is still reached.
  try {
    RequestOf<SavePartnerRequest>()->Send(recieved_data, referrer, state);
  } catch (const std::exception& error) {
    Log::WriteToScreen("*** SAVEPARTNER Exception: {0}", error.what());
  }
  if (currentCallbackState == CallbackStates::DataError)
    ExceptionManager::SendExeptionRequest("Attribution Callback Error: " + error_text, "",
                                          SavePartnerRequest::CookFormData(recieved_data, referrer, state));
}

void AttributionCallbacks::OnCreated() {
  Console::Log("AttributionCallbacks on Start");
  Attribution::Events& events = Attribution::events;
  Hear(events.conversionData, [this](const std::string& data) {
    object().Get<AttributionDataManager>()->SetData(data);
    Log::WriteToScreen("AttributionCallbacks:: got conversion data = " + data);
  });
  Hear(events.conversionFailed, [this](const std::string& error) {
    object().Get<AttributionDataManager>()->SetError(error);
    Log::WriteToScreen("AttributionCallbacks:: got conversion data error = " + error);
  });
  Hear(events.appOpened, [](const std::string& data) { Got("onAppOpenAttribution  = " + data); });
  Hear(events.appOpenFailed, [](const std::string& error) { Got("onAppOpenAttributionFailure error = " + error); });
  // No receipt follows these lines: it is a secret.
  Hear(events.receiptValidated, [](bool success) {
    Got(success ? "didFinishValidateReceipt  = " : "idFinishValidateReceiptWithError error = ");
  });
  Hear(events.purchaseCounted,
       [](bool success) { Got(success ? "onInAppBillingSuccess succcess" : "onInAppBillingFailure error = "); });
}

// Level 5 sends two events, "af_level_achieved" and "af_levelup_5"; level 6 sends only the first.
void AttributionEvents::LevelAchieved(int new_level) {
  Report("af_level_achieved", {{"af_level", std::to_string(new_level)}, {"af_score", "100"}});
  LevelAchievedExtended(new_level);
}

void AttributionEvents::LevelAchievedExtended(int new_level) {
  if (std::ranges::count(kLevelMarks, new_level))
    Report(Numbered("af_levelup", new_level), {{"af_level", std::to_string(new_level)}});
}

void AttributionEvents::CompleteRegestration(const std::string& method) {
  Report("af_complete_registration", {{"af_registration_method", method}});
}

void AttributionEvents::TutorialComplete(const std::string& type) {
  // The check also marks the type as reported, so it must run once for each report and directly
  // before it.
  if (!CacheTutorialEvent(type))
    Report(Numbered("af_tutorial_completion", type), {{"af_success", "true"}, {"af_content_id", type}});
}

bool AttributionEvents::CacheTutorialEvent(const std::string& type) {
  // The player's id is in the key, so two players on one device each get their own report. A
  // changed key format would make old tutorials count as new.
  std::string key = Format("tutorial_{0}_{1})", Player::id, type);  // the bracket is part of the stored key
  if (SettingsStore::Has(key)) return true;
  SettingsStore::SetInt(key, 1);
  return false;
}

void AttributionEvents::InitiatedCheckout(const std::string& item_id, float price, const std::string& currency) {
  Report("af_initiated_checkout", {{"af_price", Format("{0}", price)},
                                   {"af_content_id", item_id},
                                   {"af_quantity", "1"},
                                   {"af_payment_info_available", "true"},
                                   {"af_currency", currency}});
}

void AttributionEvents::AchievementUnlocked(int chapter) {
  Report(Numbered("af_achievement_unlocked", chapter), {{"af_description", std::to_string(chapter)}});
}

// Reports only when exactly one of the two leagues is set: 3 and 0 give "af_league_3", 0 and 2
// give "af_league_legend_2". With both set, or neither, nothing is sent.
void AttributionEvents::LeagueAchieved(int new_league, int new_legend_league) {
  if (new_league > 0 && new_legend_league < 1)
    Report(Numbered("af_league", new_league), {{"af_new_league", std::to_string(new_league)}});
  else if (new_league <= 0 && new_legend_league >= 1)
    Report(Numbered("af_league_legend", new_legend_league), {{"af_new_leg_league", std::to_string(new_legend_league)}});
}

void AttributionEvents::BossComplete(int boss_id) {
  Report(Numbered("af_boss", boss_id), {{"af_boss_id", std::to_string(boss_id)}});
}

// An id of 0 stands for no player yet. The first other id starts the service again through `Init`,
// and a later change to another player only replaces the id.
void AttributionAnalytic::UserIdChanged(std::int64_t user_id, int) {
  if (user_id == currentUserID) return;
  // Must be read before the next line overwrites the old id.
  bool wasStarted = currentUserID != 0;
  currentUserID = user_id;
  if (wasStarted) AttributionHelper::SetCUID(std::to_string(user_id));
  else AttributionHelper::Init(std::to_string(user_id));
}
