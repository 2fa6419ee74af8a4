/*
 * Checks the path and the fields that fight requests put on the wire. A table pairs a call with
 * the line of text that its question must turn into. For each pair the loop prepares an empty
 * answer, makes the call, lets the world run and compares the first new question with the text.
 * The cases share one world, so their questions gather in one list and a case must remember where
 * its own begin.
 */
#include <gmock/gmock.h>

#include "ArenaWorld.h"
#include "fight/lobby/duel/ChatDuels.h"
#include "fight/screen/requests/FightTalk.h"
#include "fight/screen/requests/TurnRequests.h"
#include "net/Queue.h"

namespace {

// Writes the query fields before the form fields, so the order in the expected texts counts, but
// nothing in the text tells which of the two a field came from.
std::string Asked(const practice::Question& question) {
  std::string text = question.path;
  for (const practice::Fields* fields : {&question.query, &question.form})
    for (const auto& [name, value] : *fields)
      if (name != "token" && name != "v" && name != "build" && name != "reqId") text += " " + name + "=" + value;
  // The value of reqId is left out and only its presence is marked, so the expected text can be a
  // constant.
  return question.Text("reqId").empty() ? text : text + " +id";
}

}  // namespace

/// The server reads these words.
TEST(FightRequests, SayWhatTheServerExpects) {
  ArenaWorld world;
  auto own = [] { return RequestOf<FightPvPRequest_MyTurn>(); };
  auto join = [] { return RequestOf<FightPvPRequest>(); };
  auto duel = [] { return RequestOf<FriendlyFightRequest>(); };
  const std::pair<std::function<void()>, const char*> cases[] = {
      {[&] { own()->Send(2, 1, "[1,null]", 7); }, "/api/pvp/move from=2 action=1 targets=[1,null] countStep=7 +id"},
      {[&] { own()->SendPVP(); }, "/api/pvp"},
      {[&] { own()->SendLastFightResult(3, 9); }, "/api/pvp/last round=3 countStep=9"},
      {[&] { own()->SendGiveUp(); }, "/api/pvp/giveUp +id"},
      {[&] { own()->SendChooseCard(12, 3, 9); }, "/api/pvp/chooseCard cardId=12 round=3 countStep=9 +id"},
      {[&] { own()->SendSelectSpell(4); }, "/api/pvp/setSpell spellId=4 +id"},
      {[] { RequestOf<FightPvPRequest_EnemyTurn>()->Send(2, 5); }, "/api/pvp round=2 countStep=5"},
      {[] { RequestOf<FightPvPRequest_EnemyTurn>()->SendFightView(8, 2, 5); },
       "/api/fight/getDuelView round=2 countStep=5 fightId=8"},
      {[] { RequestOf<FightPvPRequest_Timeout>()->SendAutoTurn(2, 5); }, "/api/pvp/autoMove round=2 countStep=5 +id"},
      {[] { RequestOf<FightPvPRequest_Resurect>()->SendSetCard(3); }, "/api/pvp/setCard position=3 +id"},
      {[] { RequestOf<FightPvPAnimationSend>()->Send(1, 4); }, "/api/pvp/sendAnimation action=1 cardId=4"},
      {[] { RequestOf<FightPvPAnimationSend>()->SendFinishAnimation(2, 5); },
       "/api/pvp round=2 countStep=5 checkTimer=True"},
      {[] { RequestOf<FightPVPEmotionSend>()->Send(9); }, "/api/pvp/sendEmotion emoteId=9 +id"},
      {[&] { join()->SendPVP(); }, "/api/pvp round=1 countStep=0"},
      {[&] { join()->SendPVPIceArenaJoin(); }, "/api/pvp/join type=7 +id"},
      {[&] { join()->SendTournamentJoin(true); }, "/api/pvp/join type=1 train=1 +id"},
      {[&] { join()->SendTournamentJoin(false); }, "/api/pvp/join type=1 +id"},
      {[&] { join()->SendBotJoin(3); }, "/api/pvp/join bossId=3 +id"},
      {[&] { join()->SendOpenTowerStage(2, 6); }, "/api/tower/openStage stage=6 towerId=2 +id"},
      {[&] { join()->SendGoblinsFight(5, true); }, "/api/goblins/join multiply=5 addition=True +id"},
      {[&] { duel()->SendAddToChat(0, 2, 1); }, "/api/fight/addChatFight clanId=0 startType=2 levelRest=1 +id"},
      {[&] { duel()->SendRemoveFromChat(4, 77); }, "/api/fight/removeChatFight clanId=4 msgId=77 +id"},
      {[] { RequestOf<DuelInfoRequest>()->Send(5); }, "/api/fight/getDuelInfo fightId=5"},
  };
  for (const auto& [send, expected] : cases) {
    // The path ends at the first space. In a text without fields, such as "/api/pvp", find gives
    // npos and substr takes the whole.
    world.server.Answer(std::string(expected).substr(0, std::string_view(expected).find(' ')), "{}");
    std::size_t before = world.server.questions.size();
    send();
    world.Run(0.5);
    // Stops the test here, because the next line would read past the end of the list.
    ASSERT_GT(world.server.questions.size(), before) << expected;
    EXPECT_EQ(Asked(world.server.questions[before]), expected);
    // Lets the effects of the answer play out, so that late questions land before the next case
    // takes its count.
    world.Run(2);
  }
}
