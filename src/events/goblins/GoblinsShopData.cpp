/*
 * Reads the player's goblin heads, the reward track and the three silver packs from the invasion's
 * JSON, and fills the common reward shop with them. Collecting a step or buying a pack only queues
 * a request; the amounts here don't change, and the new ones come with the snapshot that the
 * answer brings.
 */
#include "events/goblins/GoblinsShopData.h"

#include <stdexcept>

#include "events/goblins/GoblinsRequest.h"
#include "events/goblins/UIGoblinsMainScreen.h"
#include "net/Queue.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"

namespace {

class GoblinsRewardForTokens : public RewardForTokensData {
public:
  void CollectReward() override { Queue(FilterOf("take_goblins_reward"), &GoblinsRequest::SendGetReward, rewardId); }

protected:
  ITokens ParseTokens(const JSONObject& json) const override { return GoblinTokens(json.GetInt("goblinTokens")); }
};

// A pack costs goblin heads and yields silver. Its id is what the exchange request sends as
// `packId`.
struct GoblinsShopLot : IRewardShopLot {
  explicit GoblinsShopLot(const JSONObject& json) {
    Id = json.GetInt("id");
    Price = GoblinTokens(json.GetInt("goblinTokens"));
    Reward = SilverTokens(json.GetInt("silver"));
  }

  // Judged by the main screen's present snapshot, as this lot may come from an older one. Having
  // exactly the price is enough. True means that the request is queued, not that the silver has
  // arrived, and `error` is written only with false.
  bool OnBuy(std::string& error) override {
    const auto& shop = PanelOf<UIGoblinsMainScreen>()->Data().ShopData;
    if (!shop || shop->Tokens.Amount < Price.Amount) {
      error = Loc::Get("goblins_not_enough_heads");
      return false;
    }
    Queue("goblins_change_tokens", &GoblinsRequest::SendChangeTokens, Id);
    return true;
  }
};

}  // namespace

GoblinsShopData::GoblinsShopData() {
  Tokens = TokensAll = GoblinTokens(0);
  RewardInitiator = RewardSource::GoblinsShop;
  AfterBuyState = GameState::GoblinsRewards;
}

// The delegated constructor sets the kind of token first; here only the amounts are replaced.
GoblinsShopData::GoblinsShopData(const JSONObject& json) : GoblinsShopData() {
  Tokens.Amount = json.GetInt("goblinTokens");
  TokensAll.Amount = json.GetInt("goblinTokensAll");
  // Packs may be absent, and the lots are then not set here. If present, there must be exactly
  // three, one for each lot, or the constructor throws.
  if (json.ContainsKey("goblinPacks")) {
    std::vector<JSONObject> packs = ReadList<JSONObject>(json.GetArray("goblinPacks"));
    if (packs.size() != 3) throw std::runtime_error("Expected to receive 3 goblin packs");
    Lot1 = std::make_shared<GoblinsShopLot>(packs[0]);
    Lot2 = std::make_shared<GoblinsShopLot>(packs[1]);
    Lot3 = std::make_shared<GoblinsShopLot>(packs[2]);
  }
  ReadSteps<GoblinsRewardForTokens>(json.GetArray("rewardGoblinTokens"));
}

void GoblinsShopData::ShowInfo() {
  Taps::Help("information_goblin_reward", "goblins_main_title", HelpData::GoblinsRewardServer);
}

// The first booster among the step's prizes decides: with silver, booster 7 and booster 9 it is
// the shop chest of 7. Without a booster it is a common chest. The id must belong to a step of
// this track.
Chest GoblinsShopData::GetChestToDisplayReward(int rewardId) const {
  for (const IPrize& prize : Rewards[IndexOf(rewardId)]->prizes)
    if (const auto* booster = std::get_if<BoosterPrize>(&prize)) return Chest(Chest::SHOP, booster->BoosterId);
  return Chest(Chest::COMMON, 1);
}
