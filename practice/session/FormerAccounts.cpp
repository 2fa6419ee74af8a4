// All desktops had the same outside accounts once, so in an older world one player may have linked them.

#include "practice/Area.h"
#include "text/StringTools.h"

namespace practice {
namespace {

struct FormerAccounts {
  bool areReplaced = false;
  KEPT(areReplaced)
};

/// The owner's desktop has accounts by the player's token now (src/platform/StandIn.cpp).
void Replace(Game& game) {
  if (std::exchange(game.State<FormerAccounts>().areReplaced, true)) return;
  for (const auto& [id, player] : game.Players()) {
    if (player.accounts.empty()) continue;
    std::string secret = StringTools::CalculateMD5Hash(player.token);
    for (auto& [kind, account] : game.PlayerById(id)->accounts) {
      if (account == "desktop-player" || account == "desktop-apple") account += "-" + secret;
      if (account == "desktop-facebook") account += "-" + StringTools::CalculateMD5Hash("desktop-access-" + secret);
    }
  }
}

const Area formerAccounts{{}, {.asTimePasses = Replace}};

}  // namespace
}  // namespace practice
