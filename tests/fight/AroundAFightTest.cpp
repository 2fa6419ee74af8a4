// What comes before and after a fight: the splash, the result, and the places that they lead back to.

#include <gmock/gmock.h>

#include "ArenaWorld.h"
#include "UnsetHooks.h"
#include "cards/collection/CollectionRequest.h"
#include "data/TournamentCaps.h"
#include "fight/lobby/duel/ChatDuels.h"
#include "fight/lobby/duel/UIDuelInfo.h"
#include "fight/lobby/league/UILeagueReward.h"
#include "fight/lobby/spellbook/UISpellBook.h"
#include "fight/lobby/tournament/TournamentRequests.h"
#include "fight/lobby/tournament/UIFightTournament.h"
#include "practice/arena/Arena.h"
#include "reward/screen/RewardData.h"

namespace {

struct LobbyWorld : ArenaWorld {
  explicit LobbyWorld(const std::string& situation = "veteran") : ArenaWorld(situation) {}

  practice::Standing& Standing() { return Me().State<practice::Standing>(); }
  int CardExperience() {
    int sum = 0;
    for (const practice::Card& card : Me().cards) sum += card.exp;
    return sum;
  }

  /// From the tap on a gate to the way back.
  void Fight(const std::string& gate, bool wins) {
    GameState lobby = StateMachine::State();
    Tap(gate);
    RunUntilState(GameState::FightPvP);
    RunUntil([this] { return !Table().waiting_starting; });
    ServersFight().GiveUp(wins ? ServersFight().Other(Side()) : Side());
    RunUntil(IsResultShown, 90);
    TakeResult();
    RunUntilState(lobby);
    Run(2);
  }

  /// Through a reward, taking the first card of each choice.
  void PickCards() {
    RunUntil(IsResultShown);
    for (int taps = 0; taps < 100 && IsResultShown(); ++taps) {
      Ref<Object> offer = Find("UIReward_v03/choose_card_controller");
      Ref<Button> card = offer && offer->IsActiveInScene() ? offer->GetBelow<Button>(false) : nullptr;
      PressAt(card ? Window::SceneToPixel(card->object().WorldPosition()) : Window::PixelSize() * 0.5f).Release();
      Run(1);
    }
  }

  void GoToTournament() {
    GoTo(GameState::MainMenu).Tap("UIMainMenu/tournament");
    RunUntilState(GameState::FightTournament);
    Run(0.5);
  }

  UILeagueReward& OpenLeagues() {
    Tap("UIFightWait_v02/rewards_btn");
    RunUntilState(GameState::LeagueReward);
    Run(2);
    return *PanelOf<UILeagueReward>();
  }
};

}  // namespace

TEST(Lobbies, LeaveNoHookUnset) {
  LobbyWorld world;
  EXPECT_THAT(UnsetHooks("fight/lobby"), testing::IsEmpty());
}

TEST(Splash, HoldsTheFightUntilTheCardsLieOpen) {
  LobbyWorld world;
  world.Tap("UIFightWait_v02/label_at_fight");
  world.RunUntilState(GameState::FightPvP);
  world.Run(4);
  EXPECT_TRUE(world.Table().waiting_starting);
  EXPECT_EQ(world.Text("UIFight/center_text"), world.Table().MyTurn() ? "Вы ходите первым" : "Соперник ходит первым");
  EXPECT_EQ(world.Table().card_objects[0]->Alpha(), 0);
  world.Run(3.5);
  EXPECT_FALSE(world.Table().waiting_starting);
  for (const auto& card : world.Table().card_objects) EXPECT_TRUE(card->Alpha() == 1 && card->Depth() == 0);
  EXPECT_TRUE(world.IsShown("UIFight/talk_btn"));
}

TEST(ArenaResult, AWinOnFullStarsRaisesTheLeagueALossLowersItAndTheCoinsArrive) {
  LobbyWorld world;
  world.Standing().stars = 4;
  world.GoToArena();
  int gold = world.Me().gold;
  world.Fight("UIFightWait_v02/locker", true);
  world.Run(8);
  world.CheckHeader();
  EXPECT_EQ(world.Me().gold, gold + 3);
  EXPECT_EQ(world.Text("UIFightWait_v02/leagui_value"), "11");
  EXPECT_EQ(world.Text("UIFightWait_v02/goldLimitLabel"), "32");

  world.Standing().stars = 0;
  world.GoToArena();
  world.Fight("UIFightWait_v02/locker", false);
  world.Run(8);
  world.CheckHeader();
  EXPECT_EQ(world.Text("UIFightWait_v02/leagui_value"), "12");
  EXPECT_EQ(Player::league.stars, 3);
}

TEST(ArenaResult, ADrawSaysSoAndMovesNoStar) {
  LobbyWorld world;
  world.FindOpponent();
  practice::Referee& fight = world.ServersFight();
  for (auto* side : {&world.Side(), &fight.Other(world.Side())}) fight.Engine(*side).setDraw(true);
  fight.GiveUp(world.Side());
  world.RunUntil(ArenaWorld::IsResultShown, 90);
  EXPECT_EQ(world.Run(2).Text("UIReward_v03/defeat_tape_label"), "НИЧЬЯ");
  world.TakeResult();
  world.RunUntilState(GameState::FightPvPWait_v02);
  EXPECT_EQ(Player::league.stars, 2);
}

TEST(LeagueRewards, ACardIsPickedAndGains) {
  LobbyWorld world;
  ASSERT_EQ(world.OpenLeagues().GetFirstItemWithReward()->my_data.rewardType, "expCard");
  int experience = world.CardExperience();
  world.Tap("UILeagueReward/row11/green_btn");
  world.PickCards();
  world.RunUntilState(GameState::LeagueReward);
  world.RunUntilIdle();
  EXPECT_EQ(world.CardExperience(), experience + 10);
  EXPECT_TRUE(world.IsShown("UILeagueReward/row11/reward_received"));
}

TEST(ArenaLimits, RefillByWhatTheirLinePromised) {
  LobbyWorld world;
  world.Standing().goldLimit = 50;
  world.GoToArena();
  EXPECT_THAT(world.Text("UIFightWait_v02/limits/cooldown_res"), testing::StartsWith("+10 золота, +1"));
  world.Sleep(1201);
  world.GoToArena();
  EXPECT_EQ(world.Text("UIFightWait_v02/goldLimitLabel"), "60");
  world.PassDays(1);
  world.GoToArena();
  EXPECT_FALSE(world.IsShown("UIFightWait_v02/limits/cooldown_res"));
}

TEST(IceArena, PaysTokensAndLeavesTheStars) {
  LobbyWorld world("ice-arena");
  int stars = world.Standing().stars;
  world.Tap("UIFightWait_v02/mode_toggle").Run(1.5);
  world.Fight("UIFightWait_v02/locker", true);
  world.Run(8);
  EXPECT_EQ(world.Me().TokensOf("snowflake") + world.Me().TokensOf("hearts"), 10);
  EXPECT_EQ(world.Text("UIFightWait_v02/iceArenaLimitLabel"), "35");
  EXPECT_EQ(world.Standing().stars, stars);
}

TEST(LeagueRewards, OneWhoseAnswerIsLostIsGrantedOnceAndShownAsTaken) {
  LobbyWorld world;
  UILeagueReward& screen = world.OpenLeagues();
  Ref<LeagueRewardItem> row = screen.object().FindBelow("row13")->Get<LeagueRewardItem>();
  int gold = world.Me().gold, reward = row->my_data.rewardValue;
  ASSERT_EQ(row->my_data.rewardType, "gold");
  world.server.LoseNextAnswer("/api/pvp/rewardLeague");
  world.Tap("UILeagueReward/row13/green_btn").Run(12);
  world.CheckHeader();
  EXPECT_EQ(world.server.TimesAsked("/api/pvp/rewardLeague"), 2);
  EXPECT_EQ(world.Me().gold, gold + reward);
  EXPECT_TRUE(world.IsShown("UILeagueReward/row13/reward_received"));
  EXPECT_TRUE(world.IsShown("UILeagueReward/row14/green_btn"));
}

TEST(LeagueRewards, TheSeasonsKeysComeOnce) {
  LobbyWorld world;
  int keys = world.Me().keys;
  world.GoTo(GameState::MainMenu).PassDays(7);
  world.GoToArena();
  EXPECT_TRUE(world.IsShown("UIFightWait_v02/rewards_tutorial_bubble"));
  world.OpenLeagues();
  world.Tap("UILeagueReward/note_mark").RunUntil(ArenaWorld::IsResultShown);
  world.TakeResult();
  world.RunUntilState(GameState::LeagueReward);
  EXPECT_FALSE(world.IsShown("UILeagueReward/note_mark"));
  world.Other("hero").Ask("/api/pvp/rewardSeason");
  EXPECT_EQ(world.Me().keys, keys + 9);
}

TEST(Tournament, AWinFillsTheChestAndTheLastLossShutsTheGate) {
  LobbyWorld world("tournament");
  world.GoToTournament();
  EXPECT_EQ(TournamentCaps::level, UIFightTournament::panel_data.level);
  EXPECT_EQ(world.Text("UIFightTournament/factor"), "×1");
  world.Fight("UIFightTournament/locker_btn_sprite", true);
  EXPECT_EQ(world.Run(4).Text("UIFightTournament/factor"), "×2");

  world.Fight("UIFightTournament/training_button", false);
  EXPECT_EQ(UIFightTournament::panel_data.live, 1);
  world.Fight("UIFightTournament/locker_btn_sprite", false);
  EXPECT_FALSE(world.Run(3).IsShown("UIFightTournament/hearts_filled1"));
  world.Tap("UIFightTournament/locker_btn_sprite").Run(1);
  EXPECT_FALSE(UIFightTournament::find_process);

  // The night, and the next day by itself.
  world.Sleep(UIFightTournament::panel_data.end_today - world.Practice().Time() + 240);
  world.GoToTournament();
  EXPECT_TRUE(world.IsShown("UIFightTournament/locker_blocked"));
  world.RunUntil([] { return UIFightTournament::panel_data.started; }, 90);
  EXPECT_EQ(UIFightTournament::panel_data.live, 3);
}

TEST(Tournament, APickWhoseAnswerIsLostCountsOnceAndLeavesTheNextChestAlone) {
  LobbyWorld world("tournament");
  world.Sleep(3600);
  world.GoToTournament();
  world.Fight("UIFightTournament/locker_btn_sprite", true);
  const TournamentData& data = UIFightTournament::panel_data;
  ASSERT_EQ(data.count_reward, 2);
  int experience = world.CardExperience();

  world.server.LoseNextAnswer("/api/pvp/rewardTournament");
  world.Run(3).Tap("UIFightTournament/chest_icon");
  world.PickCards();
  world.RunUntilState(GameState::FightTournament);
  EXPECT_EQ(world.server.TimesAsked("/api/pvp/rewardTournament"), 3);
  EXPECT_EQ(world.CardExperience(), experience + 2 * data.card_exp);
  EXPECT_FALSE(data.has_reward);
  EXPECT_EQ(data.chest_honor_cur, 20);
}

TEST(Duel, IsPostedFoughtAndKept) {
  LobbyWorld world;
  auto rival = world.NewPlayer();
  PanelOf<UIFriendlyFight>()->Set();
  world.GoTo(GameState::FriendlyFight).Tap("UIFriendlyFight/coins3/coinSprite").Tap("UIFriendlyFight/submit").Run(1);
  EXPECT_TRUE(UIFriendlyFight::WaitingProcess());
  rival.Ask("/api/fight/joinChatFight", {{"msgId", "1"}});
  EXPECT_EQ(world.NewPlayer().Ask("/api/fight/joinChatFight", {{"msgId", "1"}}).GetInt("error"), 458);
  Queue(RequestTypes::MainMenu);
  world.RunUntilState(GameState::FightPvP);
  EXPECT_FALSE(world.Table().MyTurnFirst());
  world.ServersFight().PlayOut();
  bool hasWon = world.ServersSide().isWinner();
  world.RunUntil(ArenaWorld::IsResultShown, 300);
  world.TakeResult();

  Queue("duel", &DuelInfoRequest::Send, 1);
  world.RunUntilState(GameState::DuelInfo);
  EXPECT_EQ(world.IsShown("UIDuelInfo/winnerLine/coin"), !hasWon);
  EXPECT_GT(rival.Ask("/api/fight/getDuelView", {{"fightId", "1"}}).GetObject("pvp").GetArray("lastMove").Length(), 4);
}

TEST(SpellBook, ShowsWhatIsOwnedAndOpensOnlyThat) {
  LobbyWorld world;
  Queue("book", [] { RequestOf<SpellsRequest>()->Send(Player::id, nullptr); });
  world.RunUntilState(GameState::SpellBook);
  UISpellBook& book = *PanelOf<UISpellBook>();
  for (const auto& [id, tile] : book.spellObjects)
    EXPECT_EQ(tile->IsFounded, std::ranges::count(world.Me().spells, id) > 0) << id;
  EXPECT_EQ(book.section_1->Height(), 210 + 160 * ((std::ssize(world.Me().spells) + 2) / 3));
  world.Run(1).Tap("UISpellBook/spell" + std::to_string(world.Me().spells.front()) + "/spellBorder");
  world.RunUntilState(GameState::SpellDetailed);

  UISpellBook::SpellBookData other = book.currentData;
  other.playerId += 1;
  book.Set(other);
  EXPECT_FALSE(book.section_2->object().IsActive() || book.section_3->object().IsActive());
}
