/*
 * Sends a spare deck on a raid against the last beaten boss, going from the map through the boss's
 * preview and the squad screen to the raid itself, and back. Run queues all three parts at once,
 * so panels are looked up while the script is being built, and the UntilState steps keep the
 * actions in order. The generated squad is announced through hasSquad, which the script waits for.
 * Completion is saved as soon as the raid is sent, before the player is shown the way out.
 */
#include "tutorial/lessons/TutorRaid.h"

#include <fmt/ranges.h>

#include "pve/exploration/UIBossPreview.h"
#include "pve/exploration/UIExploration.h"
#include "pve/raids/UIRaid.h"
#include "pve/raids/UIRaidSquad.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "tutorial/UITutorial.h"
#include "tutorial/lessons/ShopWalk.h"

namespace {

constexpr Vec2 kRaidFigure = UITutorialNarrator::narratorBasePosition,
               kRaidBubble = UITutorialNarrator::bubbleBasePosition;

// Gives null when no boss has been completed; Run checks for this before it queues anything.
Ref<UIBossToken> LastBeatenBoss() {
  BossPtr boss = UIExploration::GetLastCompletedBoss();
  return boss ? UIExploration::Instance()->GetBossToken(boss->boss_id) : nullptr;
}

// Empty slots are left out: a deck holding cards 12 and 40 and one empty slot gives "12, 40".
std::string CardsOfSquad(int squadId) {
  std::vector<int> ids;
  for (const DataPool::Card& card : DataPool::MyDeck.GetDeck(squadId)->cards)
    if (card) ids.push_back(card->id);
  return fmt::format("{}", fmt::join(ids, ", "));
}

}  // namespace

TutorRaid::TutorRaid(UITutorial& main) : TutorialBase(main, Lesson::Raid) {
  On(EventList::ChangeState, [this](GameState state) {
    // Who is away for hours comes back to the raid's reward.
    if (IsRunning() && IsComplete() && state == GameState::RewardTemp) return this->main.Reset();
    // Complete lessons stop here, so the reset for the raid's reward has to come before this line:
    // it concerns a lesson that is complete but still running.
    if (state != GameState::Exploration || IsComplete()) return;
    if (Bosses::beaten > Lessons::BossesBefore(Lesson::Raid)) TutorialFailed("Туториал набега не запустился вовремя");
    else if (ShopWalk::IsMapAt(state, Lesson::Raid)) TryStart();
  });
}

void TutorRaid::Run() {
  if (!LastBeatenBoss()) return TutorialFailed("Нет босса для набега");
  if (UIRaid::raidData.IsRun()) return TutorialFailed("Набег уже идёт");
  // Picks a deck other than the one in use, so the player keeps his squad for fights: with deck 0
  // current the raid takes deck 1, with deck 1 or higher it takes deck 0.
  int raidSquadID = DataPool::MyDeck.deck_current < 1 ? 1 : 0;
  script.Report(TutorialSteps::STEP10_EXPLORATION).Save(1).Block().Blur();
  OpenRaidSquad(raidSquadID);
  SendSquad(raidSquadID);
  LeaveRaid();
}

void TutorRaid::OpenRaidSquad(int raidSquadID) {
  Ref<UIBossToken> token = LastBeatenBoss();
  Ref<UIBossPreview> preview = PanelOf<UIBossPreview>();
  Hole boss = MakeHole({.target = token, .size = {236, 236}, .action = [token] { token->OnFight(); }});
  // The deck is set before OnRaid, so it is settled when the squad screen opens. It must be the
  // same deck that SendSquad fills.
  Hole raid = MakeHole({.target = preview->raidButton, .size = {390, 110}, .action = [=] {
                          UIRaidSquad::SetRaidDeck(raidSquadID, true);
                          preview->OnRaid();
                        }});
  script.Narrate({"tutorial_10_raid"}, kRaidFigure + Vec2{0, 100}, kRaidBubble - Vec2{0, 412});
  script.Hand(token, {16, -10}).Open(boss).Wait(0.5f).TapIn(boss).Unblur().CloseAll().HideHand().HideNarrator();
  script.UntilState(GameState::BossPreview).Wait(0.2f);
  script.Blur().Press(raid, {74, 0}).Unblur();
  script.UntilState(GameState::RaidSquad);
}

void TutorRaid::SendSquad(int raidSquadID) {
  Ref<UIRaidSquad> squad = PanelOf<UIRaidSquad>();
  // Cleared while the script is being built, so that the answer from an earlier run can't satisfy
  // the wait below.
  hasSquad = false;
  auto gather = [=, this] {
    squad->GenerateAutoTeam(raidSquadID, DataPool::MyDeck.deck_current, [=, this] {
      hasSquad = true;
      Report(TutorialSteps::STEP10_RAID_SQUAD, CardsOfSquad(raidSquadID));
    });
  };
  Hole autoTeam = MakeHole({.target = squad->autoTeamButton, .size = {300, 120}, .action = gather});
  Hole longest = MakeHole({.target = squad->button4h, .size = {500, 140}, .action = [this, squad] {
                             squad->On4h();
                             Report(TutorialSteps::STEP10_RAID);
                           }});
  script.Narrate({"tutorial_10_raidSquad_1", "tutorial_10_raidSquad_2", "tutorial_10_raidSquad_4"},
                 kRaidFigure + Vec2{0, 70}, kRaidBubble - Vec2{0, 404});
  script.Blur().Press(autoTeam, {-10, -10}, Mirror::Horizontal).Unblur().Wait(0.3f);
  script.Until([this] { return hasSquad; });  // an incomplete one would be refused
  script.Say("tutorial_10_raidSquad_5").Tap().HideNarrator();
  script.Blur().Hand(longest->target, {127, -10}).Open(longest).Wait(1).TapIn(longest).Unblur().CloseAll().HideHand();
  // From here on a restart doesn't send a second raid, and the handler in the constructor may
  // reset the script when the reward appears.
  script.Save(Lessons::kComplete).UntilState(GameState::RaidFight);
}

/// The lesson ends before the map opens, so that the next one can start there.
void TutorRaid::LeaveRaid() {
  Ref<UIRaid> raid = PanelOf<UIRaid>();
  Hole close = MakeHole(
      {.target = TutorialTarget::CloseButtonOf(raid), .size = {100, 100}, .offset = {-5, -15}, .action = [this, raid] {
         main.Reset();
         raid->OnClose();
       }});
  script.Wait(0.5f).Blur();
  script.Narrate({"tutorial_10_beBack"}, kRaidFigure + Vec2{0, 688}, kRaidBubble + Vec2{0, 140}).Tap().HideNarrator();
  // Nothing is queued after this. The lesson keeps running until the close button's action, or the
  // handler for the reward, resets it.
  script.PointAt(close, {-10, -10}, Mirror::Horizontal);
}
