/*
 * Sends the staff's commands to start or reset a championship, and asks for the championship's
 * state once the server has answered. Without an answer nothing is opened.
 */
#include "competitions/championship/UIChampionshipAdminPanel.h"

#include "competitions/championship/ChampionshipRequest.h"
#include "net/Queue.h"
#include "shell/Log.h"

void ChampionateAdminRequest::SendStartChamp(int time_to_start, int time_to_start2, int type) {
  Process(Get("/api/admin/startChamp",
              {{"time", time_to_start}, {"time2", time_to_start2}, {"type", type}, {"reward", "true"}}));
}

void ChampionateAdminRequest::SendChampStop() { Process(Get("/api/admin/refreshChamp")); }

Routine ChampionateAdminRequest::Process(ApiCall call) {
  Log::Write(call.address);
  if (co_await Exchange(std::move(call), kWrite)) ChampionshipRequest::Open();
}

void UIChampionshipAdminPanel::Start(int seconds, int type) {
  // Goes out as `time2`, the length of the sign-up: `OnStartChamp` opens it after 10 seconds and
  // keeps it open for 20.
  constexpr int kSignUpSeconds = 20;
  Queue("champ_admin_start", &ChampionateAdminRequest::SendStartChamp, seconds, kSignUpSeconds, type);
}

void UIChampionshipAdminPanel::OnStopChamp() { Queue("champ_admin_start", &ChampionateAdminRequest::SendChampStop); }
