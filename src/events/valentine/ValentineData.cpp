/*
 * Turns the season's JSON into menu data, shop lots and prize steps, and queues the requests that
 * buying and collecting start. Each lot keeps the heart balance of the answer it was built from,
 * so a new balance needs new shop data.
 */
#include "events/valentine/ValentineData.h"

#include <stdexcept>

#include "events/valentine/ValentineRequest.h"
#include "net/Queue.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"

ValentineMainMenuData::ValentineMainMenuData(const JSONObject& json)
    : start(json.GetLong("start")),
      end(json.GetLong("end")),
      hearts(json.GetInt("hearts")),
      heartsAll(json.GetInt("heartsAll")),
      haveReward(json.GetBoolean("haveReward")) {}

// Without the check for 0, a missing event would pass as one that began long ago.
bool ValentineMainMenuData::IsRun() const { return start != 0 && TimeTools::ServerTime >= start; }

void ValentineRewardForTokens::CollectReward() {
  // Card 0 and `false` mark a plain reward, without a choice of card.
  Queue(FilterOf("take_valentine_reward"), &ValentineRequest::SendGetReward, rewardId, 0, false, nullptr);
}

ValentineShopLot::ValentineShopLot(const JSONObject& json, int heartsHeld) : heartsHeld(heartsHeld) {
  Id = json.GetInt("id");
  Price = HeartTokens(json.GetInt("hearts"));
  Reward = KeyTokens(json.GetInt("keys"));
}

bool ValentineShopLot::OnBuy(std::string& error) {
  // The exact price is enough: 50 hearts buy a lot for 50, while 49 give the error.
  const bool canPay = heartsHeld >= Price.Amount;
  error = canPay ? "" : Loc::Get("У вас не хватает сердечек!");
  if (canPay) Queue("VALENTINE_BUY_KEYS", &ValentineRequest::SendChangeHearts, Id);
  // True means that the request was queued, not that the server has agreed.
  return canPay;
}

ValentineShopData::ValentineShopData(const JSONObject& json) {
  RewardInitiator = RewardSource::Valentine;
  AfterBuyState = GameState::Valentine;
  Tokens = HeartTokens(json.GetInt("hearts"));
  TokensAll = HeartTokens(json.GetInt("heartsAll"));
  // An empty object ends up with its source, state and token fields set, but without lots or
  // steps.
  if (!json) return;
  const std::vector<JSONObject> packs = ReadList<JSONObject>(json.GetArray("heartsPacks"));
  // Checked before the lots are made, since they read indexes 0 to 2 directly.
  if (packs.size() != 3) throw std::runtime_error("Expected to receive 3 heart packs");
  Lot1 = std::make_shared<ValentineShopLot>(packs[0], Tokens.Amount);
  Lot2 = std::make_shared<ValentineShopLot>(packs[1], Tokens.Amount);
  Lot3 = std::make_shared<ValentineShopLot>(packs[2], Tokens.Amount);
  ReadSteps<ValentineRewardForTokens>(json.GetArray("rewardHearts"));
}

void ValentineShopData::ShowInfo() { Taps::Help("information_valentine", "Сердце Зимы", HelpData::ValentineServer); }

void ValentineShopData::AdminGetTokens() { Queue("ADMINGETHEARTS", &ValentineRequest::SendAdminGetHearts, 1000); }
