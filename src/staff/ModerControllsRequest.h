#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "base/Format.h"
#include "engine/scene/Component.h"
#include "net/Exchange.h"

enum class SocialLink { GameCenter, GooglePlay, FaceBook, AppleID };

/// The staff's direct edits. The server decides who may make them; the answer goes to `then`, which may be empty.
class ModerControllsRequest : public Component {
public:
  using Id = std::int64_t;
  using Then = std::function<void(const JSONObject& answer)>;

  // Cards, spells and the inventory of the player whose game is shown.
  void SendSwitchGoldCard(int cardId, Then then);
  void SendCardLevelUp(int cardId, int type, Then then);
  void SendCardLevelDown(int cardId, int type, Then then);
  void SendAddExp(int cardId, int exp, Then then);
  void SendGiveCard(int cardId, Then then);
  void SendGiveSpell(int spellId, Then then);
  void SendAddCardBack(bool give, int backId, Then then);
  void SendGiveItem(int itemId, int count, Then then);
  void SendGiveGems(int type, int count, bool areShards, Then then);
  void SendGiveParticles(int cardId, int count, Then then);
  void SendGiveConsumable(int count, Then then);

  // Their quests and competitions.
  void SendQuestChanges(int taskId, int count, int type, Then then);
  void SendChangeCompleteMissions(int count, Then then);
  void SendAddLeagueStars(int stars, Then then);
  void SendAddLegendRating(int rating, Then then);
  void SendChangeHonor(int honor, Then then);
  void SendGiveLife(Then then);
  void SendGiveChampReward(int countWin, int type, Then then);
  void SendResetChampParticipation(Then then);
  void SendChampPassQuals(Then then);

  // Clans and their wars.
  void SendClanTask(int taskId, int count, Then then);
  void SendAddClanDiamonds(int diamonds, Then then);
  void SendAddClanGold(Id clanId, int gold, Then then);
  void SendAddClanSilver(Id clanId, int silver, Then then);
  void SendAddClanExp(Id clanId, int exp, Then then);
  void SendSetClanSignBuildLevel(Id clanId, int buildLevel, int citadelLevel, Then then);
  void SendKickFromClan(Id userId, Id clanId, Then then);
  void SendAddClanWarPrestige(Id clanId, int prestige, bool rewardUser, Then then);
  void SendAddCountGiveCards(Id userId, int count, Then then);

  // Accounts.
  void SendSocialClear(Id userId, SocialLink social, Then then);
  void SendSocialReplace(Id userId, Id targetId, Then then);
  void SendChangeRights(Id userId, Then then);
  void SendChangeLocale(Id userId, std::string locale, Then then);

  /// The operation that removes such a link.
  static std::string GetTargetRequest(SocialLink social);

private:
  Routine Process(ApiCall call, Then then);
  /// With the moderator's own token. While they act as somebody else, the session adds that to every request.
  void Edit(ApiCall call, Then then);
};
