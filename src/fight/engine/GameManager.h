#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "fight/engine/Accessors.h"
#include "fight/engine/Deck.h"
#include "fight/engine/FightLog.h"
#include "fight/engine/GameLogger.h"
#include "fight/engine/GameRound.h"
#include "fight/engine/Hooks.h"

/// How a single hit is made, beside who hits whom.
struct Hit {
  bool baseHealth = false;  // the damage stays as poison
  bool hardDamageSet = false;
  std::int32_t hardDamage = 0;                 // a fixed damage in place of the attacker's attack
  bool mirrorDamage = false;                   // thrown back by the card that was hit first
  bool manyTargets = false;                    // one of several hits of one attack
  std::int32_t k = 1;                          // divides the damage
  const StatePvpCritical* critical = nullptr;  // the outcome that caused this hit

  bool IsFixed() const { return hardDamageSet || hardDamage != 0; }
};

/// What a hit does to a card: found out before it is carried out, and shown to a player who only thinks about it.
struct StatusKilled {
  std::int32_t damage = 0;
  std::int32_t trueDamage = 0;  // what the card really loses
  bool killed = false;
  bool shield = false;  // a shield took the hit
  Criticals critical;
  Strength strength;

  struct Note {
    std::int32_t act;
    const UserPvpCard *from, *to;
    std::int32_t count;
  };
  ShortList<Note, 4> notes;  // entries of the check, for the log of the hit
};

/// One side of a fight, with all its rules. A fight has two of them, linked to each other: the side that moves is asked
/// to `move`, and everything that follows is applied to both. Class Fight builds the pair and says how to play.
///
/// Everything is exact: the order of steps, of log entries and of draws from the generator is the same on every
/// client, or two players would see two different fights.
class GameManager {
public:
  static constexpr std::int32_t MOVE_ACTION_ATTACK = 1, MOVE_TIMEOUT = 2, MOVE_CAST = 3, MOVE_RESURRECT = 4,
                                MOVE_MANA = 5;

  static constexpr std::int32_t ACTION_ATTACK = 1, ACTION_KILL = 2, ACTION_NEW_ROUND = 3, ACTION_BUFF_CARD = 4,
                                ACTION_CARD_TIMEOUT = 5, ACTION_HEAL_CARD = 6, ACTION_RESPAWN_CARD = 7,
                                ACTION_STUN_CARD = 8, ACTION_CHANGE_CARD = 9, ACTION_SHIELD = 10, ACTION_UNSHIELD = 11,
                                ACTION_DEBUFF_CARD = 12, ACTION_SET_MAX_HEALTH = 13, ACTION_RESIST_DAMAGE = 14,
                                ACTION_UP_STATS = 15, ACTION_CHANGE_POWER = 16, ACTION_CAN_MOVE = 17,
                                ACTION_CANT_MOVE = 18, ACTION_CHANGE_TURN = 19, ACTION_RESURRECT = 20,
                                ACTION_POISONED = 21, ACTION_STEAL_ATTACK = 22, ACTION_ADD_MANA = 23,
                                ACTION_MINUS_MANA = 24, ACTION_UNHIDDEN = 25, ACTION_SWITCH_STATS = 26,
                                ACTION_SWITCH = 27, ACTION_BOOST_CRITICAL = 28, ACTION_SPELL_RESURRECT = 29,
                                ACTION_SPELL = 30, ACTION_SPELL_UNHIDDEN = 31, ACTION_ADD_COUNT_TARGET = 32,
                                ACTION_ADD_COUNT_TARGET_RANDOM = 33, ACTION_SPELL_BUFF_MANA = 34,
                                ACTION_SPELL_BUFF_ATTACK = 35, ACTION_RESURRECT_SKELETON = 36, ACTION_CHANGE_SPELL = 37,
                                ACTION_PROTECT = 38, ACTION_ANTIDOTE = 39;

  static constexpr std::int64_t TIME_TO_MOVE = 45, TIME_TO_MOVE_LESS = 1800;  // seconds, as all of these
  static constexpr std::int32_t TIME_TO_START = 10, TIME_TO_SPELL = 15, TIME_TO_SPELL_CLIENT = 32,
                                TIME_TO_RES_CARD = 15, TIME_TO_SPELL_ACTION = 10;
  static constexpr std::int32_t SKELETON_ID = 65;

  /// The version of the rules, for players and the server.
  static std::string getVERSION() { return "2.9"; }

  /// Both decks must be complete. The other side is built with the same two decks the other way round.
  GameManager(Deck& myDeck, Deck& enemyDeck, std::int64_t userId, std::int64_t timeOut, std::int64_t seed);
  /// The same side of a copied fight.
  GameManager(const GameManager& other, Deck& myDeck, Deck& enemyDeck);
  GameManager& operator=(const GameManager&) = delete;

  // Moves -------------------------------------------------------------------------------------------------------------

  /// Moves the card on `from` (0: the spell card): it attacks (MOVE_ACTION_ATTACK) enemy positions, or uses its skill
  /// (MOVE_CAST) on own ones. Answers what happened, in order; none when the move isn't allowed, and then nothing has
  /// changed. An attack without targets passes.
  std::optional<FightLog> move(std::int32_t from, std::int32_t actionType, const Positions& targets);
  /// The same for callers that play many moves: appends to a log, and answers whether the move was made.
  bool move(std::int32_t from, std::int32_t actionType, const Positions& targets, FightLog& log);

  /// Brings a card back onto its position by a move of the player. None for a card without a place on the board.
  std::optional<FightLog> resurrectCard(const UserPvpCard& card);
  bool resurrectCard(const UserPvpCard& card, std::int32_t action, FightLog& log);

  FightLog addMana(std::int32_t mana);

  /// Looks whether a round or the fight has ended; a side whose opponent has no move left is on turn again.
  FightLog checkState();
  void checkState(FightLog& log);

  // What a player may choose ------------------------------------------------------------------------------------------

  /// The enemy positions that a card (0: the spell) can attack, and the own ones that its skill can be used on.
  Positions getTargets(std::int32_t from) const;
  Positions getFriendlyTargets(std::int32_t from) const;
  /// The enemy positions whose cards would die from an attack.
  Positions getKilledTarget(std::int32_t from);
  /// Any move that is possible now, chosen by chance; none when it isn't this side's turn.
  std::optional<StatePvpMove> getMove() const;
  /// By the same chance, which no rule may use: a card that can move, one that lies open (0 for none), and targets.
  std::int32_t getRandomCard() const;
  std::int32_t getRandomCardAnimate() const;
  Positions getRandomTargets(std::int32_t from, bool cast) const;
  /// The cards that were hit and that died in the move under way, in order.
  const std::vector<UserPvpCard*>& getAttacked() const { return attacked; }
  const std::vector<UserPvpCard*>& getKilled() const { return killed; }
  /// The cards that died in the latest move, if it was this side's.
  const std::vector<UserPvpCard*>& getKilledByLastMove() const { return killedByLastMove; }
  /// The kind of the latest move that was tried on this thread, allowed or not.
  static inline thread_local std::int32_t ACTION_TYPE = 0;

  // Cards -------------------------------------------------------------------------------------------------------------

  /// None outside the positions 1 to 4.
  UserPvpCard* getMyCard(std::int32_t position) const { return (*myDeck)[position]; }
  UserPvpCard* getEnemyCard(std::int32_t position) const { return (*enemyDeck)[position]; }
  Deck& getMyDeck() const { return *myDeck; }
  Deck& getEnemyDeck() const { return *enemyDeck; }
  /// They only store: the other side has to be told as well.
  void setMyDeck(Deck& deck) { myDeck = &deck; }
  void setEnemyDeck(Deck& deck) { enemyDeck = &deck; }
  /// The board as this side sees it, from the enemy's back row to its own.
  std::array<std::array<UserPvpCard*, 2>, 4> getCardMap() const;
  static UserPvpCardPosition getMyPosition(std::int32_t position) { return {1 + (position + 1) / 2, Column(position)}; }
  static UserPvpCardPosition getEnemyPosition(std::int32_t position) {
    return {2 - (position + 1) / 2, Column(position)};
  }
  /// The cells of the positions 1 to 4.
  static std::array<UserPvpCardPosition, 4> getMyPositions();
  static std::array<UserPvpCardPosition, 4> getEnemyPositions();

  /// None for a side without a spell.
  UserPvpSpell* getSpellCard() const { return spellCard; }
  UserPvpSpell* getEnemySpellCard() const { return enemyGame ? enemyGame->spellCard : nullptr; }
  void setSpellCard(UserPvpSpell* spell) { spellCard = spell; }  // one that the fight keeps
  void setSpellCard(UserPvpSpell spell);
  const std::vector<UserPvpSpell*>& getSpellsPool() const { return spellsPool; }
  void setSpellsPool(std::vector<UserPvpSpell> spells);

  /// The card that a necromancer raises, as it enters a fight of the given tournament.
  static UserPvpCard getTournamentSkeleton(const UserPvpCard& necromancer, std::int32_t tournamentType);
  static UserPvpCard getSkeleton(const UserPvpCard& necromancer, std::int32_t tournamentType);
  UserPvpCard getSkeleton(const UserPvpCard& necromancer) const {
    return getSkeleton(necromancer, getTournamentType());
  }
  static void tournamentCardProcessing(UserPvpCard& card, std::int32_t tournamentType);

  // Turn and time -----------------------------------------------------------------------------------------------------

  bool isMyTurn() const { return myTurn; }
  void setMyTurn(bool value) {
    myTurn = value;
    if (myTurn) setTimeMove(gameRound->getCurrentTime());
  }
  void changeTurn(bool toMe);

  /// Milliseconds left in this move.
  std::int64_t getTimeToMove() const;
  std::int64_t getTimeToMove(std::int64_t allowance) const;
  std::int64_t getTimeFromMove() const { return gameRound->getCurrentTime() - getTimeMove(); }
  bool isTimeOut() const { return isTimeOut(getTimeToMove()); }
  bool isTimeOut(std::int64_t timeLeft) const { return myTurn && timeLeft < 1; }
  /// Milliseconds left for choosing a spell before the fight.
  std::int64_t getTimeToSpell() const;
  std::int64_t getTimeToSpells() const { return timeToSpell; }
  void setTimeToSpell(std::int64_t milliseconds) { timeToSpell = milliseconds; }

  // Chance ------------------------------------------------------------------------------------------------------------

  /// From 0 up to, not including, `bound`; both draws move this side's generator on.
  std::int32_t nextRandomInt(std::int32_t bound);
  /// From 0 up to, not including, 1.
  double nextRandomDouble();
  /// The highest bits of the coming draw, without making it.
  std::int32_t next(std::int32_t bits) const;
  /// Shuffles the list and answers its first entries.
  Positions getRandomTargets(Positions& targets, std::int32_t countTargets);

  // The pair ----------------------------------------------------------------------------------------------------------

  GameManager* getEnemyGame() const { return enemyGame; }
  void setEnemyGame(GameManager* game) { enemyGame = game; }
  GameRound* getGameRound() const { return gameRound; }
  void setGameRound(GameRound* round) { gameRound = round; }

  CardCrit* getCardCrit() const { return cardCrit; }
  SpellAction* getSpellAction() const { return spellAction; }
  QuestCheck* getQuestCheck() const { return questCheck; }
  /// Back to the standard rule.
  void setCardCrit();
  void setSpellAction();
  void setCardCrit(CardCrit* hook) { cardCrit = hook; }
  void setSpellAction(SpellAction* hook) { spellAction = hook; }
  void setQuestCheck(QuestCheck* hook) { questCheck = hook; }
  void setTaskMirrorCheck(TaskCheck* hook) { taskMirrorCheck = hook; }
  void setGameManagerEventPublisher(GameManagerEventPublisher* hook) { publisher = hook; }

  /// The whole state as text, for the server's fight error reports.
  std::string ToString() const;
  void setLogger(std::shared_ptr<GameLogger> value) { logger = std::move(value); }
  GameLogger& getLogger() const { return *logger; }

  // Mana, counters and switches ---------------------------------------------------------------------------------------

  void incMana(std::int32_t value) { setMana(getMana() + value); }
  void decMana(std::int32_t value) { setMana(std::max(0, getMana() - value)); }
  void incCountMove() { setCountMove(getCountMove() + 1); }
  void setMaxDamage(std::int32_t value) { maxDamage = std::max(maxDamage, value); }
  std::int32_t getMaxDamage() const { return maxDamage; }

  void incDamage(std::int32_t value) { damage += value; }
  void incDamageInRound(std::int32_t value) { damageInRound += value; }
  void incMirrorDamage(std::int32_t value) { mirrorDamage += value; }
  void incHeal(std::int32_t value) { heal += value; }
  void incKilledPerRound() { ++killedPerRound; }
  void incSelfKilledPerRound() { ++selfKilledPerRound; }
  void incSumLevelKilledCards(std::int64_t level) { sumLevelKilledCards += static_cast<std::int32_t>(level); }
  /// With a card: the counter of the side that it belongs to.
  void incDamage(const UserPvpCard& from, std::int32_t value) { Side(from).incDamage(value); }
  void incDamageInRound(const UserPvpCard& from, std::int32_t value) { Side(from).incDamageInRound(value); }
  void incMirrorDamage(const UserPvpCard& from, std::int32_t value) { Side(from).incMirrorDamage(value); }
  std::int32_t getMirrorDamage(const UserPvpCard& from) { return Side(from).getMirrorDamage(); }

  VALUE(std::int64_t, UserId, userId, 0)
  VALUE(std::int64_t, Seed, seed, 0)
  VALUE(std::int32_t, Mana, mana, 0)
  VALUE(std::int32_t, CountMove, countMove, 0)  // moves left in this round
  VALUE(std::int64_t, TimeMove, timeMove, 0)    // when the present move began, in milliseconds
  VALUE(std::int64_t, TimeOut, timeOut, 0)      // seconds for a move
  FLAG(Starter, starter, false)                 // begins every round
  FLAG(Winner, winner, false)
  FLAG(Draw, draw, false)

  VALUE(std::int32_t, ResurrectCards, resurrectCards, 0)  // how many more cards the player may bring back
  FLAG(CheckRes, checkRes, false)  // a side with nobody alive stays in the fight while it may bring cards back
  FLAG(CanMoveAfterRes, canMoveAfterRes, false)
  FLAG(HideCardAfterRes, hideCardAfterRes, true)
  FLAG(ChangeSpellAfterUse, changeSpellAfterUse, false)
  VALUE(std::int32_t, SpellFFProbability, spellFFProbability, 0)  // percent of spells that hit their own side
  VALUE(std::int32_t, TournamentType, tournamentType, 0)
  FLAG(FirstCrit, firstCrit, false)  // the next critical that is asked for comes

  // Sums over the fight, by the cards of this side.
  VALUE(std::int32_t, Damage, damage, 0)
  VALUE(std::int32_t, MirrorDamage, mirrorDamage, 0)
  VALUE(std::int32_t, DamageInRound, damageInRound, 0)
  VALUE(std::int32_t, PrevDamageInRound, prevDamageInRound, 0)
  VALUE(std::int32_t, Heal, heal, 0)
  VALUE(std::int32_t, SumLevelKilledCards, sumLevelKilledCards, 0)
  VALUE(std::int32_t, KilledPerRound, killedPerRound, 0)
  VALUE(std::int32_t, LastKilledPerRound, lastKilledPerRound, 0)
  VALUE(std::int32_t, SelfKilledPerRound, selfKilledPerRound, 0)

  // Kept for the fight screen and the reports; no rule reads them, but for the clan war's clock.
  VALUE(std::optional<std::int64_t>, MoveTimeLeft, moveTimeLeft, {})
  VALUE(std::optional<std::int64_t>, ConstMoveTimeLeft, constMoveTimeLeft, {})
  VALUE(std::int32_t, FightLevel, fightLevel, 0)
  FLAG(Timer, timer, false)
  FLAG(EnableLog, enableLog, false)

private:
  friend class GameRound;
  GameManager(const GameManager&) = default;

  static std::int32_t Column(std::int32_t position) { return (position + 1) % 2; }

  /// The side that a card belongs to.
  GameManager& Side(const UserPvpCard& card) { return card.getUserId() == getUserId() ? *this : *enemyGame; }
  UserPvpCard* Mover(std::int32_t from) const { return from == 0 ? spellCard : getMyCard(from); }
  bool Poisons() const { return getTournamentType() == 4; }

  // Log: each entry tells of `from` doing something to `to`.
  StatePvpLog& Note(FightLog& log, std::int32_t act, const UserPvpCard& from, const UserPvpCard& to,
                    std::int32_t count = 0, std::int32_t count2 = 0) const;
  StatePvpLog& Note(FightLog& log, std::int32_t act, const UserPvpCard& card, std::int32_t count = 0) const {
    return Note(log, act, card, card, count);
  }
  StatePvpLog& NoteSide(FightLog& log, std::int32_t act, std::int32_t from, std::int64_t fromUserId,
                        std::int64_t targetUserId, std::int32_t count = 0) const;
  /// Announces a hidden enemy card; it is the hit that turns it over.
  void setUnhiddenCard(FightLog& log, std::int32_t position) const;

  void addAttacked(UserPvpCard& card) { attacked.push_back(&card); }
  void setAttacked(std::initializer_list<UserPvpCard*> cards) { attacked = cards; }
  void addKilled(UserPvpCard& card) { killed.push_back(&card); }
  void clearKilled();

  // Targeting.cpp
  void setTargets(const UserPvpCard& from, Positions& targets, std::int32_t column) const;
  static bool checkUnique(const Positions& targets);
  bool CanAttack(const UserPvpCard& card) const;
  bool checkTargets(std::int32_t from, const Positions& targets, bool my) const;

  // Moves.cpp
  bool Attack(std::int32_t from, UserPvpCard& mover, const Positions& chosen, FightLog& log);
  bool Cast(std::int32_t from, UserPvpCard& mover, const Positions& chosen, FightLog& log);
  void RevealSpell(UserPvpSpell& spell, FightLog& log) const;
  void Close(std::int32_t from, UserPvpCard& mover, std::int32_t actionType, FightLog& log, std::size_t start);

  // AttackForms.cpp
  void AttackWith(std::int32_t from, UserPvpCard& attacker, const Positions& targets, FightLog& log);
  void OrdinaryAttack(std::int32_t from, UserPvpCard& attacker, const Positions& targets, FightLog& log);
  void AttackColumns(UserPvpCard& attacker, const Positions& targets, FightLog& log);
  void AttackEveryone(UserPvpCard& attacker, FightLog& log);
  void Volley(std::int32_t from, UserPvpCard& attacker, FightLog& log);
  void WildVolley(UserPvpCard& attacker, FightLog& log);
  void BurnMana(UserPvpCard& attacker, FightLog& log);
  bool SpellTurnsOnItsSide(std::int32_t from);

  // Casts.cpp
  void CastOn(UserPvpCard& caster, const Positions& targets, FightLog& log);
  void HealTargets(UserPvpCard& caster, const Positions& targets, FightLog& log);
  void HealEveryone(UserPvpCard& caster, bool manyTargets, FightLog& log);
  void HealByChance(UserPvpCard& caster, FightLog& log);
  void CurePoison(UserPvpCard& caster, const Positions& targets, FightLog& log);
  void ShieldTargets(UserPvpCard& caster, const Positions& targets, FightLog& log);
  void BoostAttack(UserPvpCard& caster, const Positions& targets, FightLog& log);
  void BoostCriticals(UserPvpCard& caster, const Positions& targets, FightLog& log);
  void StrikeOwnCards(UserPvpCard& caster, const Positions& targets, FightLog& log);

  // Sacrifices.cpp
  void Sacrifice(UserPvpCard& card, const UserPvpCard& credited);
  void DieForTheTeam(UserPvpCard& caster, FightLog& log);
  void DieForHealth(UserPvpCard& caster, const Positions& targets, FightLog& log);
  void AbsorbAttack(UserPvpCard& caster, const Positions& targets, FightLog& log);
  void KillForDamage(UserPvpCard& caster, const Positions& targets, FightLog& log);
  void KillForSummon(UserPvpCard& caster, const Positions& targets, FightLog& log);
  void DieToRevive(UserPvpCard& caster, const Positions& targets, FightLog& log);
  void RaiseSkeletons(UserPvpCard& caster, const Positions& targets, FightLog& log);

  // Damage.cpp, Attack.cpp, AfterKill.cpp, Healing.cpp
  StatusKilled checkKilled(bool apply, UserPvpCard& from, UserPvpCard& target, const Hit& hit = {});
  void attackCard(FightLog& log, UserPvpCard& from, UserPvpCard& target, Hit hit = {});
  void Die(FightLog& log, UserPvpCard& from, UserPvpCard& target, const Hit& hit, const StatusKilled& status);
  void Survive(FightLog& log, UserPvpCard& from, UserPvpCard& target, const Hit& hit, StatusKilled& status);
  void NoteHit(FightLog& log, std::int32_t act, const UserPvpCard& from, const UserPvpCard& target, std::int32_t count,
               const StatusKilled& status) const;
  void CountKills();
  void afterAttack(FightLog& log, UserPvpCard& from, UserPvpCard& target, const StatusKilled& status, bool manyTargets);
  void StealAttackBonus(FightLog& log, UserPvpCard& thief, UserPvpCard& target);
  void selfAttack(FightLog& log, UserPvpCard& from, UserPvpCard& target, const Hit& hit);
  void afterKill(FightLog& log, UserPvpCard& killer, UserPvpCard& dead);
  void StunAfterKill(FightLog& log, const UserPvpCard& killer, const UserPvpCard& dead,
                     ShortList<const UserPvpCard*, 4>& stunned);
  void healCard(FightLog& log, UserPvpCard& from, UserPvpCard& target, bool manyTargets = false,
                std::int32_t power = 0);

  // Criticals.cpp
  bool checkCriticalChance(UserPvpCard& card);
  void checkCritical(UserPvpCard& card);
  void checkCriticalTask(GameManager& game, Ability kind, std::int32_t amount) const;
  void checkQuest(GameManager& game, std::string_view quest, std::int32_t value) const;

  // Shields.cpp, CardChange.cpp, Exchange.cpp
  void templarShield(FightLog& log, bool ignoreEnemyTemplar = false);
  void templar(FightLog& log, UserPvpCard& card);
  void applyTemplarShield(FightLog& log, UserPvpCard& card);
  void monkShield(FightLog& log);
  void alchemist(FightLog& log);
  void changeCard(FightLog& log, UserPvpCard& card);
  void replaceCard(FightLog& log, UserPvpCard& card, UserPvpCard& other);
  void respawnCard(FightLog& log, UserPvpCard& from, UserPvpCard& target, bool moved);
  void changeCardsPosition(UserPvpCard& from, UserPvpCard& target, bool my);
  void changeAttackHealth(FightLog& log, const Positions& targets, bool my);

  // Availability.cpp, AfterMove.cpp
  bool IsAble(const UserPvpCard& card, bool mayCast) const;
  std::int32_t checkMyCanMoves();
  std::int32_t checkCanMoves(FightLog& log);
  void checkOverWeights(FightLog& log);
  void checkOverweight(FightLog& log, UserPvpCard& card, const Deck& own, const Deck& other);
  bool IsWaitingForResurrection() const;
  void afterMove(FightLog& log, UserPvpCard& mover, std::int32_t actionType);
  void UpgradeSnowflake(FightLog& log, UserPvpSpell& spell);
  void ChangeSpell(FightLog& log, const UserPvpCard& mover);
  void afterMove(FightLog& log);

  // Chance.cpp
  std::int32_t getRandomCardEnemy() { return PickAlive(*enemyDeck); }
  std::int32_t getRandomCardMy() { return PickAlive(*myDeck); }
  std::int32_t getRandomCardForHeal();
  std::int32_t PickAlive(const Deck& deck);

  Deck* myDeck;
  Deck* enemyDeck;
  GameManager* enemyGame = nullptr;
  GameRound* gameRound = nullptr;
  UserPvpSpell* spellCard = nullptr;
  std::vector<UserPvpSpell*> spellsPool;

  bool myTurn = false;
  std::int64_t timeToSpell = 0;
  std::int32_t maxDamage = 0;
  std::optional<std::int32_t> lastRoundId;  // the round for which kills are being counted

  std::vector<UserPvpCard*> attacked, killed;  // in the present move, in order

  std::vector<UserPvpCard*> killedByLastMove;
  CardCrit* cardCrit = nullptr;
  SpellAction* spellAction = nullptr;
  QuestCheck* questCheck = nullptr;
  TaskCheck* taskMirrorCheck = nullptr;
  GameManagerEventPublisher* publisher = nullptr;
  std::shared_ptr<GameLogger> logger = GameLoggerFactory::getInstance();
};
