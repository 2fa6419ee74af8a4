/*
 * Works out from stored end times and the game's clock which sanctions are in force, so they lapse
 * without any step that lifts them. BanAnswer builds on the two checks, and a hook passes its
 * result on to the player block. Another hook reads sanctions from a situation.
 */
#include "practice/staff/Sanctions.h"

namespace practice {
namespace {

void TellSanctions(Player& player, JSONObject& user) {
  if (JSONObject ban = BanAnswer(player)) user.Add("ban", ban);
}

void SetUpSanctions(Player& player, const JSONObject& keys) {
  if (keys.ContainsKey("sanctions")) player.State<Sanctions>() = Read<Sanctions>(keys.Get("sanctions"));
}

const Area sanctions{{}, {.setUpPlayer = SetUpSanctions, .toPlayerBlock = TellSanctions}};

}  // namespace

bool IsSilenced(const Player& player, Audience audience) {
  const Sanctions& imposed = player.State<Sanctions>();
  return imposed.bannedUntil > player.game->Time() && (audience == Audience::Everybody || imposed.silence);
}

bool IsBlocked(const Player& player) { return player.State<Sanctions>().blockedUntil > player.game->Time(); }

JSONObject BanAnswer(const Player& player) {
  bool isBanned = IsSilenced(player, Audience::Everybody), isBlocked = IsBlocked(player);
  if (!isBanned && !isBlocked) return JSONObject::None();
  const Sanctions& imposed = player.State<Sanctions>();
  JSONObject ban;
  ban.Add("ban", isBanned).Add("silence", IsSilenced(player, Audience::Few)).Add("block", isBlocked);
  // With both in force, the reason and the seconds left are those of the block.
  ban.Add("reason", isBlocked ? imposed.blockReason : imposed.banReason);
  return ban.Add("time", (isBlocked ? imposed.blockedUntil : imposed.bannedUntil) - player.game->Time());
}

// A static inside the function exists from its first use, so keepers in other files can register
// during start-up in whatever order they are built.
std::vector<MessageKeeper::Duties>& MessageKeeper::All() {
  static std::vector<Duties> all;
  return all;
}

}  // namespace practice
