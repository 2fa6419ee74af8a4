/*
 * Reads the server's answer about the goblin invasion into one object and derives the event's
 * state from it. The constructor does this in its initializer list, where some members are made
 * from others: the camp takes the first of the best defenders, and the state follows from the time
 * before the start and the camp. An answer without a camp or multipliers, or with figures that fit
 * no state, throws. Four further functions build sample data without any JSON.
 */
#include "events/goblins/GoblinInvasionData.h"

#include <algorithm>
#include <stdexcept>

#include "base/Numbers.h"
#include "events/goblins/GoblinsShopData.h"

namespace {

// Stops at once with the name of the absent key, instead of handing an empty object to the
// readers.
JSONObject Required(const JSONObject& json, const std::string& key) {
  if (JSONObject found = json.GetObject(key)) return found;
  throw std::runtime_error("The goblin invasion has no " + key);
}

std::vector<GoblinInvasionData::MultiplyPrice> ReadMultipliers(const JSONObject& prices) {
  std::vector<GoblinInvasionData::MultiplyPrice> all;
  // The multiplier is the key and its price the value: a member "5" with 250 becomes the pair 5,
  // 250.
  for (const JSONMember& price : prices) {
    std::optional<int> multiplier = ParseInt(price.key);
    if (!multiplier) throw std::runtime_error("A goblin multiplier is no number");
    all.push_back({*multiplier, prices.GetInt(price.key)});
  }
  // Sorted as numbers, whatever order the members came in. As text, "10" would stand before "5".
  std::ranges::sort(all, {}, &GoblinInvasionData::MultiplyPrice::multiplier);
  return all;
}

GoblinInvasionData::InvasionState StateOf(std::int64_t timeBeforeStart, const CampData& camp) {
  using enum GoblinInvasionData::InvasionState;
  // The order of these tests matters. Before the start the camp's figures are ignored. The last
  // wave with no health left must be caught before the general test for zero health, which would
  // report only InvasionFinished.
  if (timeBeforeStart > 0) return BeforeInvasion;
  if (camp.CurrentStage == GoblinInvasionData::kWaves && camp.Health == 0) return EventFinished;
  if (camp.Health > 0) return Invasion;
  if (camp.Health == 0 || camp.TimeBeforeStageEnd > 0) return InvasionFinished;
  // Reached only with negative health and no time left on the stage.
  throw std::runtime_error("Unexpected goblin invasion state");
}

// The common base of the four samples. The state is given and not worked out by StateOf, so
// whoever changes a sample must keep its camp in step with it.
GoblinInvasionData TestData(GoblinInvasionData::InvasionState state, CampData camp) {
  GoblinInvasionData data;
  data.State = state;
  data.Camp = std::move(camp);
  data.Start = 1588782000;
  data.End = 1590958800;
  data.TimeBeforeEnd = 1595185;
  return data;
}

}  // namespace

// The place in the ranking comes under the key "id"; the player's own id is "userId".
BestDefender::BestDefender(const JSONObject& json)
    : AvatarId(json.GetInt("avatarId")),
      Place(json.GetInt("id")),
      Rating(json.GetInt("rating")),
      Name(json.GetString("name")),
      UserId(json.GetLong("userId")) {}

// The best defender is not part of the camp's JSON, so the caller passes it in. Note that
// TimeBeforeStageEnd is filled from the key "timeBeforeStageStart".
CampData CampData::Read(const JSONObject& json, std::optional<::BestDefender> bestDefender) {
  return {.CurrentStage = json.GetInt("currentStage"),
          .Health = json.GetInt("health"),
          .MaxHealth = json.GetInt("maxHealth"),
          .TimeBeforeStageEnd = json.GetLong("timeBeforeStageStart"),
          .Status = json.GetString("status"),
          .BestDefender = std::move(bestDefender)};
}

float CampData::HealthShare() const {
  // Without a maximum the share is 0, which avoids a division by zero. Otherwise 30 of 120 gives
  // 0.25, and the clamp holds 130 of 120 at 1 and negative health at 0.
  return MaxHealth <= 0 ? 0 : std::clamp(static_cast<float>(Health) / static_cast<float>(MaxHealth), 0.f, 1.f);
}

// Members are initialized in the order of their declaration in the class, not of this list.
// BestDefenders must therefore be declared before Camp, and TimeBeforeStart and Camp before State.
GoblinInvasionData::GoblinInvasionData(const JSONObject& json)
    : FightsCountRefreshes(json.GetInt("availableRefreshCount")),
      BestDefenders(ReadList<BestDefender>(json.GetArray("bestDefenders"))),
      Camp(CampData::Read(Required(json, "camp"),
                          BestDefenders.empty() ? std::nullopt : std::optional(BestDefenders.front()))),
      Start(json.GetLong("start")),
      End(json.GetLong("end")),
      ShopData(std::make_shared<GoblinsShopData>(json)),
      HaveReward(json.GetBoolean("haveReward")),
      AvailableFightsCount(json.GetInt("limit")),
      RefreshPrice(json.GetInt("refreshPrice")),
      MultiplyPrices(ReadMultipliers(Required(json, "multiplyPrices"))),
      TimeBeforeStart(json.GetLong("timeBeforeStart")),
      TimeBeforeEnd(json.GetLong("timeBeforeEnd")),
      HasFinalReward(json.GetBoolean("finalReward")),
      ReceivedFinalReward(json.GetBoolean("finalRewardReceived")),
      State(StateOf(TimeBeforeStart, Camp)) {}

// The JSON constructor always makes a ShopData, so the pointer alone does not show that there is
// something to sell; the first lot decides.
bool GoblinInvasionData::ContainsShopData() const { return ShopData && ShopData->Lot1; }

GoblinInvasionData GoblinInvasionData::GetBeforeInvasionTestData() {
  GoblinInvasionData data = TestData(BeforeInvasion, CampData::CreateTestCampDataBeforeInvasion());
  data.RefreshPrice = 100;
  // Above zero, as StateOf demands of an invasion that has not begun.
  data.TimeBeforeStart = 10000;
  data.TimeBeforeEnd = 100000;
  return data;
}

GoblinInvasionData GoblinInvasionData::GetInvasionTestData() {
  GoblinInvasionData data = TestData(Invasion, CampData::CreateTestCampDataInvasion());
  data.FightsCountRefreshes = 3;
  data.AvailableFightsCount = 2;
  // These do not pass through ReadMultipliers, so they stay in the order 10, 20, 5.
  data.MultiplyPrices = {{10, 500}, {20, 1000}, {5, 250}};
  return data;
}

GoblinInvasionData GoblinInvasionData::GetInvasionFinishedTestData() {
  return TestData(InvasionFinished, CampData::CreateTestCampDataInvasionFinished());
}

GoblinInvasionData GoblinInvasionData::GetEventFinishedTestData() {
  return TestData(EventFinished, CampData::CreateTestCampDataEventFinished());
}
