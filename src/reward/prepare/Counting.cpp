// The part of the recipes that only looks at a reward, or rearranges it.

#include <algorithm>

#include "base/SafeMath.h"
#include "reward/prepare/PreparatorTool.h"

// Appends without clearing, so one pair of lists can gather the cards of several boosters. The
// order is kept, and the list must hold no null card.
void PreparatorTool::SplitCardList(const RewardCards& list, RewardCards& exp_list, RewardCards& new_list) {
  for (const CardPtr& card : list) (card->from_particles ? new_list : exp_list).push_back(card);
}

// Walks from the back, so a card without shards takes over the last matching entry whole, and
// earlier ones add just their count. Entries of 5 and then 3 give the card 3, then 3 + 5 = 8.
void PreparatorTool::TransferParticles(std::vector<CardParticleData>& particlesList, RewardCard& card) {
  for (auto entry = particlesList.rbegin(); entry != particlesList.rend(); ++entry) {
    if (entry->cardId != card.id) continue;
    if (card.cardParticle) card.cardParticle->count = SafeAdd(card.cardParticle->count, entry->count);
    else card.cardParticle = *entry;
  }
  // Matching entries leave the list in a pass of their own, since erasing during the walk would
  // invalidate its iterators. Once they are gone, the same shards cannot be added a second time.
  std::erase_if(particlesList, [&](const CardParticleData& entry) { return entry.cardId == card.id; });
}

void PreparatorTool::TransferParticlesToNewCard(const RewardCards& newCards, RewardBooster& booster) {
  for (const CardPtr& card : newCards) TransferParticles(booster.particles, *card);
}

// A new card gathers its shards from all the boosters, not just from the one it came in. If two
// new cards share an id, the first takes everything.
void PreparatorTool::TransferParticlesToNewCard(const RewardCards& newCards, std::vector<RewardBooster>& boosters) {
  for (RewardBooster& booster : boosters) TransferParticlesToNewCard(newCards, booster);
}

void PreparatorTool::TransferParticlesToNewCard(const RewardCards& newCards, RewardData& data) {
  TransferParticlesToNewCard(newCards, data.boosters);
  for (const CardPtr& card : newCards) TransferParticles(data.particles, *card);
}

RewardCards PreparatorTool::GetNewCards(const RewardCards& cards) {
  RewardCards known, made;
  SplitCardList(cards, known, made);
  return made;
}

RewardCards PreparatorTool::GetNewCards(std::vector<RewardBooster>& boosters, bool transferParticles) {
  RewardCards known, made;
  for (const RewardBooster& booster : boosters) SplitCardList(booster.cards, known, made);
  if (transferParticles) TransferParticlesToNewCard(made, boosters);
  return made;
}

RewardCards PreparatorTool::GetNewCards(RewardData& data, bool transferParticles) {
  // Collects without a transfer, because the transfer for the whole record covers the boosters too
  // and adds the shards that lie outside them.
  RewardCards made = GetNewCards(data.boosters, false);
  if (transferParticles) TransferParticlesToNewCard(made, data);
  return made;
}

std::vector<CardParticleData> PreparatorTool::ReturnCardsParticles(const RewardCards& newCards) {
  std::vector<CardParticleData> shards;
  for (const CardPtr& card : newCards)
    if (card->cardParticle) shards.push_back(*card->cardParticle);
  return shards;
}

// Shards are read off the new cards, so any still lying in a booster's own list are not added.
// Transfer them first if they should count.
void PreparatorTool::CombineResourcesAndNewCardsParticles(const RewardData& data, RewardResources& resources) {
  for (const RewardBooster& booster : data.boosters)
    resources.Combine({.particles = ReturnCardsParticles(GetNewCards(booster.cards))});
}

// Resources count as one however many kinds there are: 3 cards with gold and silver make 4.
int PreparatorTool::CountBoosterRewards(const RewardBooster& booster) {
  return booster.cards.size() + booster.GetResources().HasResources();
}

// With 4 cards, one of them made from shards, and some gold this is 5 - 1 = 4.
int PreparatorTool::CountBoosterReward_ExcludeParticleCards(const RewardBooster& booster) {
  return CountBoosterRewards(booster) - GetNewCards(booster.cards).size();
}

// Card backs and choices are not counted, so zero does not prove that the record is empty.
int PreparatorTool::CountRewards(const RewardData& data, bool countCardsFromParticles) {
  int count = data.GetResources().HasResources() + data.gems_combined.size();
  for (const RewardBooster& booster : data.boosters) {
    count += countCardsFromParticles ? CountBoosterRewards(booster) : CountBoosterReward_ExcludeParticleCards(booster);
    count += booster.gems_combined.size();
  }
  return count;
}

RewardSpells PreparatorTool::GetAllSpellsFromBoosters(const RewardData& data) {
  RewardSpells spells;
  for (const RewardBooster& booster : data.boosters) std::ranges::copy(booster.spells, std::back_inserter(spells));
  return spells;
}

std::vector<RewardResources> PreparatorTool::SplitResources(RewardResources resources) {
  auto moveFirst = [](auto& from, auto& to) {
    to.push_back(from.front());
    from.erase(from.begin());
  };
  std::vector<RewardResources> pieces;
  // Gold and silver cannot be moved, hence the second condition: without it the loop would go on
  // with nothing left to take. If a row held 4 and `Count` took each entry as one, gold, 5 shards
  // and 1 item would make 7, and 3 shards would move to a new piece.
  while (resources.Count() > RewardResources::kInARow && !(resources.particles.empty() && resources.items.empty())) {
    if (pieces.empty() || pieces.back().Count() == RewardResources::kInARow) pieces.emplace_back();
    if (resources.particles.empty()) moveFirst(resources.items, pieces.back().items);
    else moveFirst(resources.particles, pieces.back().particles);
  }
  // What is left goes in front, so the currencies come first. The result has at least one piece,
  // even for an empty reward.
  pieces.insert(pieces.begin(), std::move(resources));
  return pieces;
}
