#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Json.h"
#include "data/DataPool.h"
#include "fight/screen/table/FightFacts.h"

class UIFight;

/// All that differs from one kind of fight to another. The fight screen and its requests ask `FightKind::Current()` and
/// know no kind by name. Each kind is one file in the room that owns it (see `FightKinds` below): it sets the traits
/// and overrides the steps in which it differs from a plain fight against another player.
class FightKind {
public:
  /// Where a reward comes from, by the numbers of the reward screen.
  enum class RewardSource {
    Exploration = 3,
    Arena = 5,
    Tournament = 6,
    Duel = 27,
    DuelReplay = 28,
    Towers = 30,
    GoblinsFight = 36
  };

  struct Traits {
    std::string addressBase = "/api/pvp";
    std::string viewAddress = "/api/fight/getDuelView";      // for those who watch
    std::optional<FightFacts::FightBackgrounds> background;  // none: by the opponent
    RewardSource rewardSource = RewardSource::Arena;
    bool isAgainstMonsters = false;  // a card's face in place of a player's
    bool showsEnemyLeague = true;
    bool showsEnemyCardInfo = true;
    bool showsSpellStats = false;
    bool hasEntrance = true;  // the versus splash
    bool offersAutoFight = false;
    enum class EnemySummons { Counted, Secret, NoStack } enemySummons = EnemySummons::Counted;
    bool summonsNeedLeague = true;
    std::string summonFilter = "CHOOSE_CARD_REQUEST";  // of a chosen card, in the queue
    bool hasOwnSummonsPanel = false;                   // in place of the table's counters
    // Keys of texts.
    std::string lastRoundGoal = "Добейся численного перевеса";
    std::string whyNoGivingUp;  // empty: one may, from the second round on
  };
  Traits traits;

  virtual ~FightKind() = default;
  /// Of the fight on the screen; a plain one while there is none.
  static FightKind& Current();
  static const std::vector<FightKind*>& All();

  // The way in --------------------------------------------------------------------------------------------------------

  /// The fight is set up: shows it, through the gate of a lobby if that is open.
  virtual void Enter();
  /// Its lobby's gate is opening.
  virtual bool IsEntering() const { return false; }
  /// The player has a fight running and is somewhere else.
  virtual void Rejoin();
  /// Puts its own things on the table at a fight's start, such as a timer. Before that every kind is told to clear its
  /// things away, as it is for an empty table.
  virtual void PrepareTable(UIFight& table) {}
  virtual void ClearTable(UIFight& table) {}
  /// The entrance plays only when the first move has more time left than this.
  virtual int MillisecondsForEntrance() const { return 25000; }

  // During the fight --------------------------------------------------------------------------------------------------

  /// Takes its own keys from beside "pvp": of the first answer and of every later one.
  virtual void TakeAnswer(const JSONObject& answer) {}
  /// False: that for all moves of the fight is used up, and the server moves for the player.
  virtual bool HasTimeLeft() const { return true; }
  /// False keeps a tap from the cards; the kind tells the player why.
  virtual bool AllowsTap(UIFight& table) { return true; }
  /// All moves have played to their end.
  virtual void OnMovesShown(UIFight& table) {}

  // Cards in place of fallen ones -------------------------------------------------------------------------------------

  virtual bool AllowsSummons() const { return false; }
  virtual bool HasCardToSummon() const { return FightFacts::panel_data.resurrectCards > 0; }
  /// Asks the server which cards may take this place.
  virtual void AskForSummons(int position);
  /// What may be chosen when the server's answer offers nothing.
  virtual std::vector<DataPool::Card> OwnCardsToSummon() const { return {}; }
  virtual void Summon(int cardId);
  /// The player tapped the counter; true when the kind showed something of its own.
  virtual bool ShowCardsToSummon() { return false; }

  // The way out -------------------------------------------------------------------------------------------------------

  virtual RewardSource SourceOfReward() const;
  /// An answer carries the reward, and the reward screen has been filled.
  virtual void TakeReward(const JSONObject& answer) {}
  /// Called every frame from the end of the fight until its result is on the screen.
  virtual void ShowResult(UIFight& table, bool victory, bool isFirstTime);
  /// The answer to `AskForResult`.
  virtual void TakeResult(const JSONObject& answer) {}
  /// Sends the request that opens the place where such fights begin; called from the queue.
  virtual void OpenPlace();

protected:
  /// For a result that the last answer didn't carry.
  static void AskForResult(const UIFight& table, const std::string& filter);
  /// A boss fights with its four cards alone, also in the days when the arena allows summons.
  static bool IsCrazyArenaAgainstPlayer();
};

namespace FightKinds {

FightKind& Arena();         // fight/lobby/ArenaFight.cpp
FightKind& IceArena();      // the same
FightKind& Tournament();    // fight/lobby/tournament/TournamentFight.cpp
FightKind& Duel();          // fight/lobby/duel/DuelFight.cpp
FightKind& Boss();          // pve/BossFight.cpp
FightKind& Championship();  // competitions/championship/ChampionshipFight.cpp
FightKind& ClanWar();       // competitions/clan_war/ClanWarFight.cpp
FightKind& Tower();         // events/towers/TowerFight.cpp
FightKind& Goblins();       // events/GoblinFight.cpp

}  // namespace FightKinds
