#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

class GameManager;
class UserPvpCard;
class UserPvpSpell;

// What an outsider may replace or watch in the rules of a fight. The game itself plays with the rules as they are here.

/// Decides which actions are critical. The standard rule spreads them evenly: one every 100 / chance actions, at a
/// place in each stretch that the fight's generator chooses.
class CardCrit {
public:
  virtual ~CardCrit() = default;
  /// `game` is the side of the card's owner: its generator is used.
  virtual bool check(UserPvpCard& card, GameManager& game);
  virtual void save(UserPvpCard&) {}
  virtual void checkTask(std::int64_t, std::string_view, std::int32_t) {}
};

/// Picks the card that a spell brings onto the board.
class SpellAction {
public:
  virtual ~SpellAction() = default;
  /// The front row gets the first card of the spell's list, the back row the second; both then move to its end.
  virtual std::optional<UserPvpCard> reSpawnCard(GameManager& game, UserPvpSpell& spell, std::int32_t position);
};

/// Told of what counts for quests: "shield", "stun", "noHeal", "selfHeal".
class QuestCheck {
public:
  virtual ~QuestCheck() = default;
  virtual void checkQuest(std::string_view quest, std::int32_t value) = 0;
};

/// Told of damage that was thrown back.
class TaskCheck {
public:
  virtual ~TaskCheck() = default;
  virtual void check(std::int64_t userId, std::int32_t damage, std::int32_t sum) = 0;
};

/// Something that has happened on one side of a fight.
class GameManagerEvent {
public:
  virtual ~GameManagerEvent() = default;
  virtual GameManager& getGame() const = 0;
};

/// Comes after all that the death brought about.
class CardKilledEvent : public GameManagerEvent {
public:
  CardKilledEvent(GameManager& game, UserPvpCard& killedCard) : game(game), killedCard(killedCard) {}
  GameManager& getGame() const override { return game; }
  UserPvpCard& getKilledCard() const { return killedCard; }

private:
  GameManager& game;
  UserPvpCard& killedCard;
};

template <class Event>
class GameManagerEventListener {
public:
  virtual ~GameManagerEventListener() = default;
  virtual void execute(const Event& event) = 0;
};

class GameManagerEventPublisher {
public:
  virtual ~GameManagerEventPublisher() = default;
  virtual void publish(const GameManagerEvent& event) = 0;
};
