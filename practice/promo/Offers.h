#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "practice/Area.h"

namespace practice {

/// The kinds of regular offer that have rules of their own, by the numbers that the client knows.
enum OfferType {
  kFreeChestOffer = 0,  // of a lesson
  kSilverOffer = 3,
  kChestOffer = 5,
  kHeroismOffer = 6,
  kCheapEnergy = 7,
  kDoubleSpoils = 8,
  kCardOffer = 9,
  kTreasuryOffer = 10,
  kMembersOffer = 11,
  kExperienceBundle = 12,
  kParticlesOffer = 13,
  kFirstGemOffer = 14,
  kLastGemOffer = 18,
  kKeysOffer = 19,
  kItemsOffer = 20,
  kDailyGoldOffer = 21,
  kChestPackOffer = 22,
  kParticleChoiceOffer = 23,
  kParticlesBundle = 24,
  kGoldOffer = 26,
  kCheapRaids = 27,
  kCheapUpgrades = 28,
  kWeakItemsOffer = 30,
  kSingleItemsOffer = 31,
  kKeysForSilver = 200,
  kGoldForSilver = 201,
  kItemsForSilver = 202,
  kDailyGift = 1001,
  kWeeklyChest = 1002,
};

enum SpecialOfferType {
  kRichChest = 1,
  kGoldAndSilver,
  kPairChest,
  kLuckChest,
  kReplacementChest,
  kNewCards,
  kGoldEveryDay,
  kItemsPile,
  kSilverAndKeys,
};

/// A regular offer as the client reads it. Its `saleId` is its tier: a higher one holds more and costs more.
struct RegularOffer {
  int typeId = 0, saleId = 1;
  int value1 = 0, value2 = 0, value3 = 0, value4 = 0, value6 = 0;
  double profit = 1;
  std::string tag;
  bool complete = false;
  KEPT(typeId, saleId, value1, value2, value3, value4, value6, profit, tag, complete)
};

struct SpecialOffer {
  int typeId = 0, saleId = 1;
  int gold = 0, silver = 0, exp = 0, value = 0, value2 = 0, value3 = 0;
  std::vector<int> cardsIds;
  std::map<int, int> itemsPerChapter;  // quality → count
  double profit = 1;
  std::string tag;
  bool isComplete = false;
  KEPT(typeId, saleId, gold, silver, exp, value, value2, value3, cardsIds, itemsPerChapter, profit, tag, isComplete)
};

/// What a player is offered today. Every day deals anew.
struct PlayerOffers {
  std::optional<std::int64_t> day;  // none before the first deal
  int round = 0;                    // deals so far
  int multiply = 1;                 // 2 deals dearer tiers
  std::vector<RegularOffer> regular;
  std::optional<RegularOffer> forSilver;
  std::optional<SpecialOffer> special;
  // The last of each type that ended unbought: its receipt may still come.
  std::map<int, RegularOffer> ended;
  std::map<int, SpecialOffer> endedSpecial;
  std::int64_t nextGiftDay = 0, nextChestDay = 0;
  bool areBannersDue = false;
  KEPT(day, round, multiply, regular, forSilver, special, ended, endedSpecial, nextGiftDay, nextChestDay, areBannersDue)
};

/// An offer of data/offers.json, made out for this player; none for a type that isn't there. The tier is brought into
/// the range that the type has.
std::optional<RegularOffer> DealOffer(const Player& player, int typeId, int tier);
std::optional<SpecialOffer> DealSpecialOffer(const Player& player, int typeId, int tier);

/// Comes before whatever tells a player of the offers, or of prices that they lower.
void DealForToday(Player& player);

JSONObject DescribeOffer(Game& game, const RegularOffer& offer);
JSONObject DescribeOffer(Game& game, const SpecialOffer& offer);

/// What these cost the player today: half, while their offer runs.
int RaidPrice(const Player& player, int gold);
int UpgradePrice(const Player& player, int silver);
int EnergyPrice(const Player& player);
/// How many times a boss gives its spoils today.
int SpoilsFactor(const Player& player);

}  // namespace practice
