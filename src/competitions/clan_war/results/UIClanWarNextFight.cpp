/*
 * Runs the panel over a fight's reward: each frame it decides whether to lead the player back,
 * poll or count down. The order of the returns matters: the spectator's exit comes first, and a
 * finished war stops both the polling and the countdown.
 */
#include "competitions/clan_war/results/UIClanWarNextFight.h"

#include "competitions/clan_war/ClanWarData.h"
#include "competitions/clan_war/ClanWarRequest.h"
#include "competitions/clan_war/ClanWarWidgets.h"
#include "fight/screen/table/FightFacts.h"
#include "net/Queue.h"

namespace {

constexpr const char* kBack = "BACK_TO_CLANWAR_MAIN";

}  // namespace

void UIClanWarNextFight::OnEnabled() {
  constexpr double kToRead = 2.5;
  watchedResult = kToRead;
}

void UIClanWarNextFight::OnFrame() {
  constexpr double kAsksEvery = 2;
  constexpr int kBackBefore = 10;  // seconds
  if (FightFacts::fightView.isOnlineView && watchedResult <= 0) return ClanWarRequest::Open(kBack);
  const ClanWarData& war = ClanWarData::Current();
  frame->SetActive(war.inPreparePhase());
  if (war.status == war.kFinished) return;  // that was the day's last one
  // Stands before the phase check, so the polling that brings the new phase goes on outside
  // preparation too.
  if (nextQuestion.Every(kAsksEvery)) Queue("ClanWar_next_fight", &ClanWarRequest::SendOnlyData);
  if (!war.inPreparePhase()) return;
  CountToStart(*timeLeft, "До начала боя: 0");
  if (war.SecondsToStart() <= kBackBefore) ClanWarRequest::Open(kBack);
}
