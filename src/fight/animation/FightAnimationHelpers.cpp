/*
 * Holds what the entries of a log share: looking up their cards, queuing common steps, and the
 * motions that those steps start. Looking up and queuing happen while a run is prepared, the
 * motions while it plays, which may be seconds later. The map swapped bridges that gap: AddSwap
 * records how the cards will stand, GetCard reads it for the entries that follow, and
 * SwapCardMoveProcess makes it true on the table when its step comes.
 */
#include <algorithm>
#include <cmath>

#include "base/SafeMath.h"
#include "fight/animation/CardIds.h"
#include "fight/animation/FightAnimation.h"
#include "fight/animation/FightEntry.h"
#include "fight/animation/Motion.h"
#include "fight/screen/table/UIFight.h"

using Rules = GameManager;

// Reading the log ----------------------------------------------------------------------------------------------------

Ref<IFightCard> FightAnimation::GetCard(std::int64_t user_id, int position) const {
  // A queued swap counts before the table's own order: if the cards on 1 and 2 are to change
  // places, position 1 already gives the view that still stands on 2.
  if (auto moved = swapped.find({user_id, position}); moved != swapped.end()) return moved->second;
  return fight_panel ? fight_panel->GetCard(user_id, position) : nullptr;
}

bool FightAnimation::IsCopiedBehaviour(const IFightCard& card, int copiedBehaviourId) {
  return CardIds::Copies(card.ID()) && card.GetUniqueId() == copiedBehaviourId;
}

// Entries from position 0 and those that just switch whether a card can move are left out. A view
// comes once, in order of first appearance, and null views are dropped.
std::vector<Ref<IFightCard>> FightAnimation::FindUsedCards(const FightLog& log) const {
  std::vector<Ref<IFightCard>> used;
  for (const StatePvpLog& entry : log) {
    if (entry.from == 0 || entry.act == Rules::ACTION_CAN_MOVE || entry.act == Rules::ACTION_CANT_MOVE) continue;
    for (const auto& card : {GetCard(entry.fromUserId, entry.from), GetCard(entry.targetUserId, entry.target)})
      if (card && std::ranges::find(used, card) == used.end()) used.push_back(card);
  }
  return used;
}

// Suppose the log reads: kill alchemist, kill X, alchemist changes into X. The change moves to the
// front and the others keep their order, so the alchemist is seen as X before either dies. It
// takes all three entries; with one missing the log comes back as it was. If there are several
// changes by an alchemist, the last one is looked at.
FightLog FightAnimation::AOEDieAlchimistLogChange(FightLog log) const {
  auto isAlchemist = [](const Ref<IFightCard>& card) { return card && card->ID() == CardIds::Alchemist; };
  auto targetOf = [this](const StatePvpLog& entry) { return GetCard(entry.targetUserId, entry.target); };
  auto isKilled = [&](auto isWanted) {
    return std::ranges::any_of(
        log, [&](const StatePvpLog& entry) { return entry.act == Rules::ACTION_KILL && isWanted(targetOf(entry)); });
  };
  auto change = log.end();
  for (auto entry = log.begin(); entry != log.end(); ++entry)
    if (entry->act == Rules::ACTION_CHANGE_CARD && isAlchemist(GetCard(entry->fromUserId, entry->from))) change = entry;
  if (change != log.end() && isKilled(isAlchemist) &&
      isKilled([&](const Ref<IFightCard>& card) { return card == targetOf(*change); }))
    std::rotate(log.begin(), change, change + 1);
  return log;
}

UserPvpCard& FightAnimation::TournamentCardFix(UserPvpCard& card, int tournamentType) {
  constexpr int kStrongShooters = 1, kAllStrong = 2, kWounded = 3;
  // Rounds to the nearest whole number: 4 becomes 3, and 5 becomes 3 as well.
  auto twoThirds = [](int value) { return ToInt(std::nearbyint(value * 2.0 / 3)); };
  if (tournamentType == kWounded) {
    // Cut before the attack is boosted, which grows by the health now lacking: 9 of 9 becomes 6,
    // and the attack gains 3.
    card.setCurrentHealth(twoThirds(card.getCurrentHealth()));
    if (card.getCastType() == "zombie") card.setPower(twoThirds(card.getPower()));
    if (card.getCastType() == "attackBoostDamage")
      card.incAttack(SafeSub(card.getHealthWithoutDamage(), card.getCurrentHealth()));
  } else if (tournamentType == kAllStrong || (tournamentType == kStrongShooters && card.getBaseRange() >= 2)) {
    card.setAttackOri(ToInt(std::ceil(card.getAttackOri() * 1.5)));
    card.setAttack(std::ceil(card.getAttackWithoutBonus() * 1.5));
  }
  return card;
}

// Queuing steps ------------------------------------------------------------------------------------------------------

void FightAnimation::SetStarsEffect(const FightEntry& l) {
  bool sourceShines = l.GetCrit(true) != nullptr, targetShines = !l.critT.empty() && l.critT != Crit::MIRROR;
  if (sourceShines) SetCardEvolutionAnimation(l.source);
  if (targetShines) SetCardEvolutionAnimation(l.target);
  if (sourceShines || targetShines) Series().AddWait(STARS_SHINE_DELAY);
}

void FightAnimation::SetCardEvolutionAnimation(const Ref<UIFightCard>& card) {
  if (card && card->Data() && card->Data()->evolution > 0)
    Series().AddFreeAction([card] { card->AnimateEvolution(); }, 0);
}

void FightAnimation::SetCardQualityAnimation(const Ref<UIFightCard>& card) {
  if (card && card->Data() && card->Data()->quality > 0) Series().AddFreeAction([card] { card->AnimateQuality(); }, 0);
}

bool FightAnimation::IsProtectLogAlreadyAddedToAnimationSeries(const StatePvpLog& log) const {
  return std::ranges::find(protectLogs, &log) != protectLogs.end();
}

void FightAnimation::AddProtectAnimation(const FightEntry& l) {
  if (l.entry.act != Rules::ACTION_PROTECT || !l.ac || !l.tc) return;
  // Entries are told apart by address, so two with equal contents each get their shield.
  if (IsProtectLogAlreadyAddedToAnimationSeries(l.entry)) return;
  protectLogs.push_back(&l.entry);
  Series().AddFreeAction([l] { l.Shoot("SHIELD_PROTECTION"); }, 0);
}

void FightAnimation::AddSwap(const FightEntry& l, bool withEchoAnimation) {
  // Written when queued, not when played: entries after this one look up their views before the
  // swap is seen. The step lasts 1 second, which outlasts the motion of 0.8.
  swapped[{l.entry.fromUserId, l.entry.from}] = l.tc;
  swapped[{l.entry.targetUserId, l.entry.target}] = l.ac;
  Series().AddFreeAction([=, this] { SwapCardMoveProcess(l.source, l.target, 0.8f, withEchoAnimation); }, 1);
}

// While they play ----------------------------------------------------------------------------------------------------

void FightAnimation::AddAditionContrReaction(IFightCard& target) {
  if (FightEntry::IsVenomTournament()) shooting_range->PlayImpact("VENOM_ATTACK_RANGE", target.CurrentTransform(), 2);
}

bool FightAnimation::StormDeathAnim(const Ref<UIFightCard>& target, std::int64_t attackerUserId,
                                    int animSeriesInsertIndex) {
  if (!target || !target->Dead() || !FightEntry::ActsAs(*target, {CardIds::StormSpirit})) return false;
  float y = attackerUserId == FightFacts::BottomPlayerId() ? -300 : 250;
  shooting_range->Play({.type = "TORNADO", .start_point = target->object(), .finish_point = {0, y}});
  // The steps after this death are queued already, so the pause has to be put in among them; at
  // the end of the timeline it would come too late.
  Series().InsertWait(animSeriesInsertIndex, 1.2f);
  return true;
}

Routine FightAnimation::SwapCardMoveProcess(Ref<UIFightCard> card1, Ref<UIFightCard> card2, float full_time,
                                            bool withEchoAnimation) {
  if (!card1 || !card2) co_return;
  // All that outlasts the motion changes at once, so that it may be cut off at any frame.
  Vec2 place1 = card1->DefaultPosition(), place2 = card2->DefaultPosition();
  FightCardData &data1 = *card1->card_data, &data2 = *card2->card_data;
  // card_objects is indexed by place_id, so views and ids have to change together.
  std::swap(fight_panel->card_objects[data1.place_id], fight_panel->card_objects[data2.place_id]);
  std::swap(data1.place_id, data2.place_id);
  std::swap(data1.position, data2.position);
  std::swap(card1->startFallPosition, card2->startFallPosition);
  card1->SetDefaultPosition(place2);
  card2->SetDefaultPosition(place1);
  card1->SetTopMost(true);
  if (withEchoAnimation) {
    card1->Echo(full_time);
    card2->Echo(full_time);
  }
  co_await Motion::Play(full_time, [=](float part) {
    card1->object().position = Mix(place1, place2, part);
    card2->object().position = Mix(place2, place1, part);
  });
  card1->SetTopMost(false);
}

Routine FightAnimation::ShakeTable(float strength) {
  Ref<Object> table = fight_panel->table_root;
  co_await Motion::Play(0.3f, [=](float part) {
    // The swing shrinks to nothing, which brings the table back to zero. With strength 9, half way
    // through, 4.5 is left and the table stands at {-4, 3}.
    float left = strength * (1 - part);
    table->position = {std::round(left * std::sin(part * 34)), std::round(left * std::cos(part * 27))};
  });
}
