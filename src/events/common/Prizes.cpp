/*
 * Turns the server's description of a prize into the variant that the views switch over, and tells
 * the prizes that fly to the header from the rest. The kind string picks the alternative, which
 * then reads its own keys from the same JSON object.
 */
#include "events/common/Prizes.h"

#include <stdexcept>

bool IsResourcePrize(const IPrize& prize) {
  return std::holds_alternative<GoldPrize>(prize) || std::holds_alternative<SilverPrize>(prize) ||
         std::holds_alternative<GemPrize>(prize) || std::holds_alternative<AvatarPrize>(prize);
}

IPrize PrizeParser::ParsePrize(std::string_view prizeType, const JSONObject& json) {
  // Read before the kind is known, so kinds without an amount ask for it too and drop the result.
  const int count = json.GetInt("count");
  if (prizeType == "GOLD") return GoldPrize{json.GetInt("gold")};
  if (prizeType == "SILVER") return SilverPrize{json.GetInt("silver")};
  if (prizeType == "GEM") return GemPrize{count, json.GetInt("size"), json.GetInt("type")};
  if (prizeType == "AVATAR") return AvatarPrize{json.GetInt("avatarId")};
  if (prizeType == "BOOSTER") return BoosterPrize{count, json.GetInt("boosterId")};
  if (prizeType == "ITEMS") return ItemsPrize{count, json.GetInt("coolnessFrom"), json.GetInt("coolnessTo")};
  if (prizeType == "PARTICLES") return ParticlesPrize{count};
  if (prizeType == "CARDS_BACK") return CardsBackPrize{json.GetInt("backId")};
  if (prizeType == "NEW_CARD") return NewCardPrize{};
  if (prizeType == "GOLD_CARD") return GoldCardPrize{};
  if (prizeType == "CARD_LEVEL") return CardLevelPrize{};
  throw std::runtime_error("Unsupported prize kind: " + std::string(prizeType));
}
