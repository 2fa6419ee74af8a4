/*
 * Keeps a player's gifts in a queue: LeaveStaffGift adds at the back, and each request to take one
 * grants the front gift, then tells the whole shop, where "moderReward" says whether any are
 * waiting.
 */
#include "practice/shop/StaffGifts.h"

#include "practice/shop/Shop.h"

namespace practice {
namespace {

struct StaffGifts {
  std::vector<Reward> waiting;
  KEPT(waiting)
};

void TakeStaffGift(Call& call) {
  std::vector<Reward>& waiting = call.player.State<StaffGifts>().waiting;
  if (!waiting.empty()) {
    call.answer.Add("reward", Grant(call.player, waiting.front()));
    // Removed before TellShop, so that the answer's flag speaks of the gifts that are left.
    waiting.erase(waiting.begin());
  }
  TellShop(call);
}

void TellStaffGift(Call& call) {
  call.answer.Add("moderReward", !std::as_const(call.player).State<StaffGifts>().waiting.empty());
}

void SetUpStaffGifts(Player& player, const JSONObject& keys) {
  for (const JSONValue& gift : keys.GetArray("staffGifts")) LeaveStaffGift(player, Read<Reward>(gift));
}

const ShopShelf staffGiftShelf{TellStaffGift};
const Area staffGifts{{{"/api/shop/moderReward", TakeStaffGift}}, {.setUpPlayer = SetUpStaffGifts}};

}  // namespace

void LeaveStaffGift(Player& player, const Reward& gift) { player.State<StaffGifts>().waiting.push_back(gift); }

}  // namespace practice
