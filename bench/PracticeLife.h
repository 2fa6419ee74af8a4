#pragma once

#include <algorithm>
#include <functional>
#include <span>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "practice/Catalog.h"
#include "practice/Game.h"
#include "practice/Server.h"
#include "practice/arena/Arena.h"
#include "practice/fight/Fights.h"
#include "practice/fight/Opponent.h"
#include "practice/pve/Bosses.h"
#include "practice/reward/Grant.h"
#include "practice/upgrades/Upgrades.h"

namespace practice {

/// A player alone on a practice server, who fights, wins and buys by its own operations. Benchmarks let some of them
/// live there for a while.
class PracticeLife {
protected:
  using Move = std::optional<StatePvpMove>;

  explicit PracticeLife(std::uint64_t seed)
      : server({.seed = seed, .clock = [] { return 1'700'000'000.0; }, .remembersQuestions = false}),
        game(server.World()),
        isCurious(seed % 2 == 0),
        bosses(AllBosses(game)) {
    token = game.NewPlayer().token;
    game.KeepChanges();
    Ask("/api/main/skipTutorial");
  }

  Player& Me() { return *game.PlayerByToken(token); }
  const Player& MeAsIs() { return std::as_const(*game.PlayerByToken(token)); }
  const std::vector<int>& MySquad() { return MeAsIs().squads.front().cards; }
  JSONObject AnswerTo(const std::string& path, Fields fields = {}) {
    return JSONObject::Parse(server.Ask({path, {{"token", token}}, std::move(fields)}).text);
  }
  /// False when it is refused.
  bool Ask(const std::string& path, Fields fields = {}) {
    return AnswerTo(path, std::move(fields)).GetInt("error") == 0;
  }

  // Fights.

  void Join(const Boss& boss) { Ask("/api/pvp/join", {{"bossId", std::to_string(boss.bossId)}}); }
  void JoinArena() { Ask("/api/pvp/join", {{"bot", "1"}}); }

  /// The fight that has begun. Gives how many own cards stand at the end of a victory, or 0.
  int Play(const std::function<Move(const Fight&)>& choose) {
    Referee* fight = FightOf(Me());
    if (!fight) throw std::runtime_error("no fight has begun");
    Catalog::InFights cards(game.Cards());
    Referee::Side& side = fight->SideOf(Me());
    if (const auto& spells = side.fighter.spells; !spells.empty())
      fight->ChooseSpell(side, spells[game.Roll(static_cast<int>(spells.size()))]);
    fight->PlayOut(choose);
    const Result result = fight->ResultOf(side);
    return result.won ? std::max(result.standing, 1) : 0;
  }

  void TakeLesson(const std::vector<int>& rewards) {
    for (int id : rewards) Ask("/api/main/getTutorReward", {{"rewardId", std::to_string(id)}});
  }

  void TakeLessonsBefore(const Boss& boss) {
    static const std::vector<int> kRewards[] = {{}, {}, {3}, {7}, {11, 12}, {14}, {15, 16}, {17}, {25}, {20, 21}};
    if (boss.order < std::ssize(kRewards)) TakeLesson(kRewards[boss.order]);
  }

  // The squad.

  /// By first sight.
  auto Strength(int cardId) {
    JSONObject card = game.Cards().Find(cardId);
    return std::pair(Me().FindCard(cardId)->level, card.GetInt("attack") + card.GetBoolean("bothColumns"));
  }

  /// The weakest in a card's row, apart from those that shall stay.
  int& PlaceFor(int cardId, const std::vector<Card>& staying = {}) {
    const bool isFighter = game.Cards().Find(cardId).GetString("kind") == "melee";
    return *std::ranges::min_element(
        std::span(Me().squads.front().cards).subspan(isFighter ? 0 : 2, 2), {},
        [&](int own) { return std::pair(std::ranges::count(staying, own, &Card::cardId), Strength(own)); });
  }

  /// Some let whoever has just joined fight at once, others only if it is no weaker than those who do.
  void BringNewCard(int cardId) {
    if (int& place = PlaceFor(cardId); isCurious || Strength(cardId) >= Strength(place)) place = cardId;
  }

  void FollowHint(const Boss& boss) {
    for (const Card& helper : boss.helpers)
      if (int id = helper.cardId; MeAsIs().FindCard(id) && !std::ranges::count(MySquad(), id))
        PlaceFor(id, boss.helpers) = id;
  }

  // Its upgrades.

  int WeakestOfSquad() {
    return *std::ranges::min_element(MySquad(), {}, [&](int id) { return MeAsIs().FindCard(id)->level; });
  }

  /// The last beaten boss that has what the card lacks for its next level.
  const Boss& SourceOfItemFor(int cardId) {
    int missing = 0;
    for (auto [item, count] : PriceOfUpgrade(game, *MeAsIs().FindCard(cardId), Upgrade::Level).items)
      if (MeAsIs().ItemsOf(item) < count) missing = item;
    const Boss* source = &bosses.front();
    for (const Boss& boss : bosses)
      if (StarsOn(MeAsIs(), boss.bossId) > 0 && !boss.minion && (!missing || std::ranges::count(boss.items, missing)))
        source = &boss;
    return *source;
  }

  /// Cards outside the squad fetch its items while the player is away.
  void SendRaidTo(const Boss& boss) {
    JSONArray cards;
    for (const Card& card : MeAsIs().cards)
      if (cards.Length() < 4 && std::ranges::count(MySquad(), card.cardId) == 0)
        cards.Add(JSONObject().Add("cardId", card.cardId));
    Ask("/api/pvp/raid",
        {{"bossId", std::to_string(boss.bossId)}, {"hours", "3"}, {"cards", JSONValue(cards).ToString()}});
  }

  /// A wait is bought off while there is gold.
  bool IsUpgradeDone() {
    const UpgradeTimer timer = MeAsIs().State<UpgradeTimer>();
    if (timer.kind == Upgrade::None) return true;
    Ask("/api/shop/getUpgradeCard", {{"cardId", std::to_string(timer.cardId)}, {"gold", Me().gold >= 60 ? "1" : "0"}});
    return MeAsIs().State<UpgradeTimer>().kind == Upgrade::None;
  }

  /// The squad's weakest card first.
  bool ImproveSquad() {
    std::vector<int> squad = MySquad();
    std::ranges::sort(squad, {}, [&](int id) { return MeAsIs().FindCard(id)->level; });
    return BuyUpgrade(squad);
  }

  bool BuyUpgrade(const std::vector<int>& cards) {
    for (Upgrade kind : {Upgrade::Level, Upgrade::Quality, Upgrade::Evolution})
      for (int id : cards)
        if (CanUpgrade(MeAsIs(), *MeAsIs().FindCard(id), kind) &&
            Ask("/api/shop/buy_upgrade_card", {{"card_id", std::to_string(id)},
                                               {"type", std::to_string(static_cast<int>(kind))},
                                               {"rewardAfterBuy", "1"}}))
          return true;
    return false;
  }

  Server server;
  Game& game;
  bool isCurious;
  std::vector<Boss> bosses;
  std::string token;
};

}  // namespace practice
