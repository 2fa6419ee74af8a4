/*
 * Plays fights unattended, led by a process at the other end of a pipe. Play sends a report, waits
 * for an order, lets time run as far as the order says and then has Act choose a press, a request
 * or a move. The world's own questions go through Ask over the same pipe, so the other end must
 * tell a message with "address" from one with "state". An empty message ends the process.
 */
#include "AutoPlayer.h"

#include <algorithm>
#include <utility>

namespace {

constexpr double kFrame = 1.0 / 60;

JSONArray HealthOf(const Deck& deck) {
  JSONArray health;
  for (const UserPvpCard* card : deck.Places()) health.Add(card->getCurrentHealth());
  return health;
}

}  // namespace

JSONObject ReportEnd(const GameManager& side) {
  return JSONObject()
      .Add("victory", side.isWinner())
      .Add("draw", side.isDraw())
      .Add("my", HealthOf(side.getMyDeck()))
      .Add("enemy", HealthOf(side.getEnemyDeck()));
}

AutoPlayer::AutoPlayer(Pipe test, const std::string& token, unsigned seed)
    : test(test), world([this](const HttpStandIn::Question& question) { return Ask(question); }, token), chance(seed) {}

HttpStandIn::Reply AutoPlayer::Ask(const HttpStandIn::Question& question) {
  test.Send(JSONObject().Add("address", question.address).Add("form", question.form.Encoded()));
  JSONObject reply = test.Receive();
  // Ask is called from within the world and has no way to end Play's loop, so it ends the process
  // itself; _exit runs no destructors.
  if (!reply) _exit(0);
  return {reply.GetString("text"), reply.GetString("error"), reply.GetNumber("after")};
}

void AutoPlayer::Play() {
  while (true) {
    if (Problems::Any()) _exit(1);
    test.Send(Report());
    JSONObject order = test.Receive();
    if (!order) _exit(0);
    double time = order.GetNumber("run");
    if (order.GetBoolean("asleep")) {
      // In the background no frame runs.
      if (!std::exchange(isAsleep, true)) world.Table().OnPause(true);
      Clock::Advance(time);
      continue;
    }
    if (std::exchange(isAsleep, false)) world.Table().OnPause(false);
    // Time is spent in whole frames, rounded up: an order of 0.04 takes three passes.
    for (; time > 0; time -= kFrame) world.Frames(1);
    Act(order.GetBoolean("mayFight"));
  }
}

void AutoPlayer::Act(bool mayFight) {
  if (Clock::Real() < actsAt) return;
  // The next time is set before acting, because Move may push it back by another 60 seconds.
  actsAt = Clock::Real() + std::uniform_real_distribution(0.1, 2.0)(chance);
  if (ArenaWorld::IsResultShown()) return void(world.PressAt(Window::PixelSize() * 0.5f).Release());
  if (StateMachine::State() == GameState::MainMenu) return Queue(RequestTypes::FightEnter);
  if (mayFight && StateMachine::State() == GameState::FightPvPWait_v02 && !UIFightWait_v02::find_process &&
      !UIFightWait_v02::fight_enter_process)
    return PanelOf<UIFightWait_v02>()->OnCenter();
  if (StateMachine::State() == GameState::FightPvP && world.Table().MyTurn()) Move(world.Table());
}

/// What a finger can do: anything, as long as the table allows it.
void AutoPlayer::Move(UIFight& table) {
  if (chance() % 60 == 0) actsAt += 60;  // forgets the time
  std::vector<IFightCard*> cards{table.spellBlock.get()};
  for (const Ref<UIFightCard>& card : table.card_objects) cards.push_back(card.get());
  std::ranges::shuffle(cards, chance);
  // Each card in the shuffled order is tried as the actor against all others. A changed step count
  // means the table took a move; otherwise the selection is dropped and the next card tried.
  for (IFightCard* actor : cards) {
    if (!actor->Friendly() || (actor->IsSpell() && !table.spellBlock->IsSet())) continue;
    table.OnCardSelect(*actor);
    int step = table.CountStep();
    for (IFightCard* target : cards)
      if (table.selected_card && target->CanBeTargeted()) table.OnCardSelect(*target);
    if (table.CountStep() != step) return;
    table.OnBackgroundClick();
  }
}

JSONObject AutoPlayer::Report() {
  JSONObject report = JSONObject().Add("state", std::string(NameOf(StateMachine::State())));
  Ref<UIFight> table = PanelOf<UIFight>();
  if (!table || !table->gm_my) return report;
  const std::string& id = FightFacts::panel_data.uniqueId;
  report.Add("fight", id).Add("step", table->CountStep()).Add("myTurn", table->MyTurn());
  bool isOver = !id.empty() && ArenaWorld::IsResultShown();  // a new level is celebrated in the lobby
  // The id is remembered, so the end of a fight is reported once.
  if (!isOver || reported == id) return report;
  reported = id;
  return report.Add("end", ReportEnd(*table->gm_my));
}
