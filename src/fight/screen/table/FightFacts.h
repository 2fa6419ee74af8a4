#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/Event.h"
#include "base/Json.h"
#include "data/ClanUser.h"
#include "fight/engine/Spell.h"

/// The terms in which a fight is told: its kind, who fights, and each move.
struct FightTerms {
  /// The server's number for a kind of fight; -1 while there is none.
  struct FightStatus {
    int fight_type = -1;

    bool isNormalPvP() const { return fight_type == 0; }
    bool isTournament() const { return fight_type == 1; }
    bool isFriendlyFight() const { return fight_type == 2; }
    bool isChampionship() const { return fight_type == 3; }
    bool isClanWar() const { return fight_type == 4; }
    bool isTower() const { return fight_type == 6; }
    bool isIceArena() const { return fight_type == 7; }
    bool isGoblinFight() const { return fight_type == 8; }
    /// Whether fallen cards may be replaced in the present fight.
    bool isResurectAllowed() const;
  };

  /// A fight of one's own, a recorded one, or one of others that runs now.
  struct SpecialFightView {
    bool isPlayback = false;
    bool isOnlineView = false;
    int onlineViewId = 0;
    bool isNormalView() const { return !isPlayback && !isOnlineView; }
  };

  /// One player of the fight.
  struct EnemyData {
    std::string name;
    bool is_bot = false;
    bool is_tournament = false;
    bool is_duel = false;
    int tournament_type = 0;
    bool is_training = false;
    int league_id = 0;
    int league_rating = 0;
    int card_id = 0;             // the boss's card
    std::int64_t player_id = 0;  // 0: the data names nobody
    int boss_id = 0;
    int enemyAvatarId = 0;
    int enemy_level = 0;
    int fightClanId = -1;  // the clan that the player fights for
    int cardBackId = 0;
    std::string title;
    ClanUser clan_user;

    bool Exists() const { return player_id > 0; }
  };

  struct PanelData {
    int resurrectCards = 0, enemyResurrectCards = 0;  // fallen cards that each side may still replace
    bool isBoss = false;
    std::string uniqueId;
    bool serverTurn = false;                            // whose turn it is, as the server last said
    float moveTimeLeftTimer = 0;                        // seconds; clan wars
    JSONObject finishResponse = JSONObject::None();     // the whole answer that spoke of the end
    JSONObject lastFightResponse = JSONObject::None();  // the whole latest one: a fight is restored from it
    std::vector<UserPvpSpell> spellsToChoose;
  };

  /// One move, as the server lists it and as the screen remembers it.
  struct MoveData {
    std::int64_t user_id = 0;
    std::int32_t from = 0;  // position; 0 is the spell
    std::int32_t act = 0;   // one of the MOVE_ codes of GameManager
    std::vector<std::int32_t> targets;
    std::int32_t round = 0;
    std::int32_t countMove = 0;                // the fight's step at the move
    std::int32_t spell = 0;                    // in the fight log: the spell that was cast
    std::shared_ptr<UserPvpCard> userPvpCard;  // the card that comes in place of a fallen one

    MoveData() = default;
    /// Throws JSONTypeError for a target that is no number.
    explicit MoveData(const JSONObject& json);
  };

  /// Why a card can't do what the player wants; it says so itself.
  enum class SelectedBehaviour { None, CantMove, CantAttackYourself, CantAttackFriendly, CantAttack };
  enum class FightBackgrounds { Exploration, Arena, Tournament, Championship, ClanWar, Towers, IceArena };

  struct Record {
    PanelData panel_data;
    EnemyData current_enemy_data;  // the upper player
    EnemyData bottom_enemy_data;   // the lower one, where the fight names one: in a fight of others
    FightStatus fight_status;
    SpecialFightView fightView;
    bool fight_with_bot = false;
    bool FightWasFinishedActualy = false;  // for the server; the moves may still be playing
    bool was_paused = false;               // the game was in the background: the next answer restores the fight
    bool ClanWarTimerIsActive = false;
    bool giveUp_is_available = false;
    bool is_enemy_surrended = false;
    bool TurnWeSeeMy = false;              // whose turn the player sees, while moves still play
    std::int32_t current_count_step = -1;  // of the first move of the last list that was applied; -1: none
  };
};

/// What everybody may know about the fight that runs now, without asking for its screen: who fights whom, in which kind
/// of fight, and whether the server has ended it. Only the table changes it, and forgets it when the player leaves.
class FightFacts : public FightTerms {
protected:
  static inline Record running;

public:
  static inline const PanelData& panel_data = running.panel_data;
  static inline const EnemyData& current_enemy_data = running.current_enemy_data;
  static inline const EnemyData& bottom_enemy_data = running.bottom_enemy_data;
  static inline const FightStatus& fight_status = running.fight_status;
  static inline const SpecialFightView& fightView = running.fightView;
  static inline const bool& fight_with_bot = running.fight_with_bot;
  static inline const bool& FightWasFinishedActualy = running.FightWasFinishedActualy;
  static inline const bool& was_paused = running.was_paused;
  static inline const bool& ClanWarTimerIsActive = running.ClanWarTimerIsActive;
  static inline const bool& giveUp_is_available = running.giveUp_is_available;
  static inline const bool& is_enemy_surrended = running.is_enemy_surrended;
  static inline const bool& TurnWeSeeMy = running.TurnWeSeeMy;
  static inline const std::int32_t& current_count_step = running.current_count_step;

  /// The player on the lower side: in one's own fight oneself.
  static std::int64_t BottomPlayerId();

  static inline Event<> OnTutorialFightStart;
  static inline Event<const EnemyData&> OnStartFight;
  static inline Event<int, int> OnResurrectCards;  // summons left below and above
  static inline Event<> OnEndFight;
  static inline Event<bool> OnEndFightViaParams;  // victory
  static inline Event<bool, int> OnEndBotFight;   // victory, own cards left alive
};
