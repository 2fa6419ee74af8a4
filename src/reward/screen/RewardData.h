#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data/Chest.h"
#include "data/DataPool.h"
#include "data/RewardCommon.h"
#include "reward/screen/GivenReward.h"
#include "reward/screen/RewardResources.h"
#include "reward/screen/TrophyData.h"

/// One card that is gained or improved.
struct RewardCard {
  int id = 0;
  int exp_before = 0, exp_after = 0;
  int new_exp = 0;  // as the server sent it: a gain or a total
  int level = 0, newLevel = 0;
  int evolution = 0, newEvolution = 0;
  int quality = 0, newQuality = 0;
  bool is_new = false;  // the player didn't own it
  bool isGold = false;
  int newCritValue = 0;
  double newCritChance = 0;
  bool canQuality = false, canEvolution = false, canLevel = false;
  int currentParticles = 0;                      // shards held before
  bool from_particles = false;                   // made of shards just now
  std::optional<CardParticleData> cardParticle;  // the shards that completed it
  int silver = 0;                                // that comes with it
  bool isShown = false;

  RewardCard() = default;
  RewardCard(const JSONObject& json, bool newExpIsDelta, bool canNewLevel);
  RewardCard(const DataPool::CardDataShort& cardData, bool newExpIsDelta, int new_level);

  /// The card as it was before the reward.
  DataPool::Card GetCardDataShort() const;
  std::string ToString() const;

  static const std::shared_ptr<RewardCard> BlankCard;
};

/// A reward and the steps that show it share its cards.
using CardPtr = std::shared_ptr<RewardCard>;
using RewardCards = std::vector<CardPtr>;
using RewardSpells = std::vector<DataPool::SpellDataShort>;

/// One opening of a chest: its resources, and what comes with them.
struct RewardBooster : RewardResources {
  RewardCards cards;
  std::vector<GemData> gems_combined;
  RewardSpells spells;
  Chest CurrentChest;

  const RewardResources& GetResources() const { return *this; }
  std::string ToString() const;
};

/// Cards of which the player takes one.
struct RewardChoose {
  RewardCards cards;
};

/// A free upgrade for one of these cards.
struct CardsUpChoose {
  enum Upgrade { kLevel = 1, kEvolution, kQuality };

  RewardCards cardsUp;
  std::vector<int> availableUpgrades;
  int upId = 0;

  bool HaveCards() const { return !cardsUp.empty(); }
  std::string GetTitle() const;
};

/// What one card gained from several chests.
struct AggregateCard {
  int totalExp = 0, totalSilver = 0, newLevel = 0;
  bool isNew = false;
  DataPool::Card cardData = std::make_shared<DataPool::CardDataShort>();
};

struct ChoosenCardData {
  std::vector<int> card_ids;
};

/// One reward, whatever its source. A parser fills it, a preparator turns it into steps.
struct RewardData {
  RewardSource source = RewardSource::None;
  GivenReward::PickCard pickCard;  // none: the source's own
  std::vector<RewardBooster> boosters;
  int choose_type = 0;  // the server's kind of sale
  std::vector<RewardChoose> choose_cards;
  int choose_count = 0;
  std::vector<CardParticleData> choose_particles;
  std::vector<GemData> choose_gems;
  std::optional<CardsUpChoose> cardsUpChoose;
  int gold = 0, silver = 0, userExp = 0, energy = 0, diamond = 0, keys = 0;
  int safeValue = 0;   // what the safe holds afterwards
  int league_id = -1;  // -1: the reward says nothing of the league
  int rating_delta = 0, pvp_rating = 0, pvp_stars = 0, pvp_stars_max = 0;
  int pve_stars = 0, pve_stars_old = 0, pve_chapter = 0;
  bool pve_is_minion = false;
  bool ranOutOfRounds = false;  // the boss still stood after the last one
  std::string pve_hint;         // what helps against it, if it has a weakness
  int pumpkin = 0, snowflake = 0, hearts = 0;
  std::optional<ITokens> eventTokens;
  int ornament = 0;
  int tourn_honor = 0, prestige = 0;
  bool is_win = false, is_draw = false, is_epic_win = false;
  bool was_winstreak = false;
  int winstreak_honor = 0;
  bool limit_gold = false, limit_silver = false;
  int player_level_old = 0, player_level_new = 0, player_trainExp = 0;
  bool isSaleReward = false, isSpecialSale = false;
  int custom_int_1 = 0;  // a raid's boost
  bool isX10Reward = false;
  std::vector<int> booster_exp;
  std::optional<RewardPremium> premium;
  std::optional<CardBack> cardBack;
  std::vector<CardBack> cardBacks;
  int appealCards = 0;
  std::string customTitle;  // in place of the splash's own
  std::vector<ItemData::ShortData> items;
  std::vector<CardParticleData> particles;
  std::vector<GemData> gems;
  std::vector<GemData> gems_combined;  // shards that complete a gem
  RewardSpells spells;
  std::optional<TrophyData> trophy_data;

  RewardResources GetResources() const;
  bool HasFreeUpgrade() const { return cardsUpChoose && cardsUpChoose->HaveCards(); }
  /// Two rewards with the same text count as the same reward.
  std::string ToString() const;
};
