/*
 * Sends the raid's requests and carries their answers to the screens. All of them end in Process,
 * which stores the new raid first, restarts the countdown from it and then picks the next screen
 * by the kind of request and by whether loot came along. Loot leads through the reward screen back
 * to the squad screen for the same boss.
 */
#include "pve/raids/RaidRequest.h"

#include "net/Queue.h"
#include "pve/PanelLoading.h"
#include "pve/exploration/BossRequests.h"
#include "pve/exploration/UIExploration.h"
#include "pve/raids/UIRaid.h"
#include "pve/raids/UIRaidSquad.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/StateMachine.h"
#include "shop/UINeedResources.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

void ShowLoot(const JSONObject& reward, int bossId) {
  if (auto screen = BuiltPanelOf<UIRaid>()) screen->simulation->Stop();
  // The boss id is copied into the callback, because by then raidData already holds the next state
  // and no longer names that boss.
  UIReward_v03::Show({.json = reward, .source = RewardSource::Raid, .then = [bossId] {
                        UIExploration::Instance()->Set();
                        UIRaidSquad::Open(UIExploration::GetBossDataByBossId(bossId));
                      }});
  Queue("LastPremiumUpdate", &ExplorationRequest::SendLastPremiumUpdateRequest);
}

}  // namespace

void RaidRequest::Send(int boss_id, int hours, int boost, std::string deck_json) {
  HttpForm form{{"bossId", boss_id}, {"hours", hours}, {"cards", deck_json}};
  // 0 means no multiplier, and the field is then left out of the form.
  if (boost != 0) form.AddField("boost", boost);
  Process(Post("/api/pvp/raid", form), RequestType::NONE);
}

/// When a raid has ended, a tap and the game itself may both ask for its loot: the second has nothing left to fetch.
void RaidRequest::TakeLoot(std::string_view path, RequestType type) {
  if (UIRaid::raidData.IsRun()) Process(Get(path), type);
}

Routine RaidRequest::Process(ApiCall call, RequestType type) {
  Answer answer = co_await Exchange(call, kPaid, WithPanels({"UIReward_v03", "CommonPanelHeader"}));
  // Comes before the answer is looked at, so a failed request unblocks the screen as well.
  BlockScreen::SetBlock(false);
  if (!answer) co_return;
  int error = answer.GetInt("error");
  if (error == ServerError::NotEnoughGold) co_return UINeedResources::INeedGold();
  if (error == ServerError::RaidSquadIncomplete) UICommonDialog::Tell(Loc::Get("Для набега требуется 4 карты"));
  if (error == ServerError::RaidAlreadyRunning) UICommonDialog::Tell(Loc::Get("Набег уже запущен"));
  if (error != 0 && !answer.ContainsKey("raid")) co_return;  // the one that runs goes on

  // Must be read before SetData replaces the raid; ShowLoot needs it.
  int oldBossId = UIRaid::raidData.bossId;
  UIRaid::SetData(RaidData(answer.GetObject("raid")));
  // Reads the end time out of raidData, so it has to follow SetData.
  RaidTimeManager::Set();
  if (type == RequestType::NONE) {
    if (UIRaid::raidData.IsRun()) UIRaid::OpenOverMap();
  } else if (answer.ContainsKey("reward") && oldBossId > 0) {
    ShowLoot(answer.GetObject("reward"), oldBossId);  // also of a squad that was recalled when it had won already
  } else if (type == RequestType::CANCEL) {
    UIExploration::Instance()->Set();
    StateMachine::SetState(GameState::Exploration);
  }
}
