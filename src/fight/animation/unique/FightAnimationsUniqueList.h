#pragma once

#include <map>
#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "fight/animation/FightEntry.h"

/// The cards and spells that strike in a way of their own.
///
/// Who does what is in the tables of UniqueTables.cpp. They are made of the ways to strike one target
/// (SingleAttacks.cpp) or several at once (AreaAttacks.cpp), and each of those ends in the target's reaction.
class FightAnimationsUniqueList : public Component {
public:
  explicit FightAnimationsUniqueList(FightAnimation& driver) : fight_animation(driver) {}

  /// True when the entry is dealt with, now or together with an earlier one.
  bool AddUniqueAnimationForCard(const FightEntry& l);

  // What has happened in the log so far, while the views still show the state before it ------------------------------

  void ClearUniqueAnimations();
  void SetDeadState(const StatePvpLog& log);
  bool GetDeadState(std::int64_t user, int card) const;
  void SetOtherBehaviour(const StatePvpLog& log);
  int GetOtherBehaviour(const StatePvpLog& log) const;

  UserPvpCard* GetCardGM(std::int64_t user_id, int position) const;
  /// A card's shot in the present kind of tournament.
  static std::string GetCardTag(int id);

  // One target. Times are seconds; an empty tag is that of the attacking card ----------------------------------------

  struct Shot {
    std::string tag;
    float attackDelay = 0.5f, delay = 0.3f;  // after the shot; after the reaction
    Vec2 startOffset, endOffset;
    Ref<Object> from;  // none: the attacker
  };
  struct TwoShots {
    std::string tag;
    Vec2 startOffset1, startOffset2;
    float attackDelay1 = 0, attackDelay2 = 0, delay = 0.3f;
  };
  struct Melee {
    const char* attackType;
    const char* slashType = nullptr;
    int side = 1;  // -1: it winds up the other way round
    float attackDelay = 0.4f, delay = 0.6f;
    int soundHit = -1, soundSwing = -1;
  };
  void SingleShot(const FightEntry& l, const Shot& shot);
  void DoubleShot(const FightEntry& l, const TwoShots& shots);
  void TripleShot(const FightEntry& l, const Shot& shot);
  void MeleeAttack(const FightEntry& l, const Melee& blow);
  /// Who copies a card shoots as that one does; false where it doesn't.
  bool CopyAttack(const FightEntry& l);

  Routine FlyingProcess(Ref<UIFightCard> att, Ref<UIFightCard> def, float full_time, int side);
  Routine MeleeAnimProcess(Ref<UIFightCard> att, Vec2 def, float full_time, int side);
  Routine StingAnimProcess(Ref<UIFightCard> att, Ref<UIFightCard> def, float full_time);

  /// The moment of the hit: the target shows what the entry did to it. A tornado puts its wait this many steps on.
  void TargetContrReaction(const FightEntry& l, int animSeriesInsertIndex);

  // Several targets. The first entry of a group queues the steps for all of it ----------------------------------------

  using Group = std::vector<FightEntry>;
  /// The entry and the later ones of the same source and step.
  static Group GetAOE(const FightEntry& l);
  void ShootFastToDifferentAnimation(const Group& group, const std::string& type, float interval, float delay);
  void ShootToAllAnimation(const Group& group, const std::string& type, float delay);
  void ShootBurstToDifferentAnimation(const Group& group, const std::string& type);
  void SlashToFewAnimation(const Group& group);
  void SingleShotAndAOEAnimation(const Group& group, const std::string& type, const std::string& aoeType,
                                 float reactionDelay, float attackDelay, float aoeDelay);
  void MassEnchantAnimation(const Group& group, const std::string& type, float delay, bool reparent);
  void MassHealingAnimation(const Group& group, const std::string& mainType, const std::string& reactionType,
                            float firstDelay, float secondDelay);
  /// Weather that lasts while a group's hits play; called for each of them.
  void LoopingAnimation(const FightEntry& l, const std::string& tag, Vec2 position, float delay);

private:
  using Place = std::pair<std::int64_t, int>;         // owner and position
  using AOEKey = std::tuple<std::int64_t, int, int>;  // the source's, and the step

  bool ChooseUniqueAnimationFromFightCard(const FightEntry& l);
  bool ChooseUniqueAnimationFromSpellCard(const FightEntry& l);
  /// What a card and its copies do alike. `tag` is the shot of the card with this id.
  bool ChooseShot(const FightEntry& l, int id, const std::string& tag);
  bool ChooseMelee(const FightEntry& l);
  bool ChooseSequence(const FightEntry& l);
  void Swoop(const FightEntry& l);
  void Sting(const FightEntry& l);
  void LastSword(const FightEntry& l);
  void Condemn(const FightEntry& l);
  void MirrorStrike(const FightEntry& l);
  void TwoKnives(const Group& group);
  void Sacrifice(const FightEntry& l);
  void EnchantTarget(const FightEntry& l, const char* tag, bool reparent, float attackDelay, float delay);

  static AOEKey KeyOf(const FightEntry& l) { return {l.entry.fromUserId, l.entry.from, l.entry.countStep}; }
  bool AOEisPlaying(const AOEKey& key) const { return running_AOE.contains(key); }
  void SetAOE(const AOEKey& key) { running_AOE.insert(key); }
  /// Hands the entry's group to `queue`, unless an earlier entry has done so.
  bool OnceForGroup(const FightEntry& l, const std::function<void(const Group&)>& queue);
  static Group TargetsOf(const Group& group);
  static Vec2 GetExtraTargetPosition(const Group& group);
  void SetStarsEffectAOE(const Group& group);
  static Group GetProtectAnimationsFromAOE(const Group& group);
  void AddProtectAnimationsFromAOE(const Group& group);

  void Do(AnimationSeries::Action action, float wait = 0);
  void Wait(float seconds) { fight_animation.Series().AddWait(seconds); }
  void React(const FightEntry& l, float wait, std::size_t groupSize = 1);
  void ReactAll(const Group& group, std::size_t groupSize);
  void Fire(const FightEntry& l, FightShootingRange::Settings shot);
  /// The attacker goes for the target with a weapon.
  void Swing(const FightEntry& l, const char* weapon, int side, int soundHit = -1, int soundSwing = -1);
  Object& Table() const;

  FightAnimation& fight_animation;
  std::set<AOEKey> running_AOE;
  std::map<AOEKey, Ref<IFightCard>> victims;  // of sacrifices
  std::map<Place, bool> dead_states;
  std::map<Place, int> behaviour_states;
};
