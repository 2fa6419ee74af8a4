/*
 * Sends the staff's commands to the server. Each Send method turns its arguments into a GET or
 * POST call and passes it on with the caller's callback. Most go through Edit, which may add the
 * admin token to the address and then calls Process; the social link and rights commands go to
 * Process directly. Process waits for the answer and runs the callback.
 */
#include "staff/ModerControllsRequest.h"

#include "data/Player.h"

// A coroutine, so it takes the call and the callback by value: they must outlive the caller's
// statement. The callback may be empty. After a failed exchange it isn't run, so a caller that
// needs to react to failure can't rely on it.
Routine ModerControllsRequest::Process(ApiCall call, Then then) {
  Answer answer = co_await Exchange(std::move(call), kWrite);
  if (answer && then) then(answer);
}

void ModerControllsRequest::Edit(ApiCall call, Then then) {
  if (!Player::TempUser()) {
    // The token joins the query in the address, for POST calls too. An address without "?" gets
    // "?adminToken=...", one that already has a query gets "&adminToken=...".
    call.address += call.address.find('?') == std::string::npos ? '?' : '&';
    // Encoded so that a character such as "&" or "+" in the token doesn't change the query's
    // meaning.
    call.address += "adminToken=" + PercentEncode(Player::token);
  }
  Process(std::move(call), std::move(then));
}

void ModerControllsRequest::SendSwitchGoldCard(int cardId, Then then) {
  Edit(Get("/api/moder/setGoldCard", {{"cardId", cardId}}), std::move(then));
}

void ModerControllsRequest::SendCardLevelUp(int cardId, int type, Then then) {
  Edit(Get("/api/moder/cardBoost", {{"cardId", cardId}, {"type", type}}), std::move(then));
}

void ModerControllsRequest::SendCardLevelDown(int cardId, int type, Then then) {
  // The same address as for a level up; only the `minus` field turns the direction round.
  Edit(Get("/api/moder/cardBoost", {{"cardId", cardId}, {"minus", "true"}, {"type", type}}), std::move(then));
}

void ModerControllsRequest::SendAddExp(int cardId, int exp, Then then) {
  Edit(Get("/api/moder/setCardExp", {{"cardId", cardId}, {"exp", exp}}), std::move(then));
}

void ModerControllsRequest::SendGiveCard(int cardId, Then then) {
  Edit(Get("/api/moder/giveCard", {{"cardId", cardId}}), std::move(then));
}

void ModerControllsRequest::SendGiveSpell(int spellId, Then then) {
  Edit(Get("/api/moder/getSpell", {{"spellId", spellId}}), std::move(then));
}

void ModerControllsRequest::SendAddCardBack(bool give, int backId, Then then) {
  // One address serves both directions, and `give` decides which, sent as the `add` field.
  Edit(Post("/api/moder/cardsBack", {{"add", TrueOrFalse(give)}, {"backId", backId}}), std::move(then));
}

void ModerControllsRequest::SendGiveItem(int itemId, int count, Then then) {
  Edit(Get("/api/moder/getItem", {{"itemId", itemId}, {"count", count}}), std::move(then));
}

void ModerControllsRequest::SendGiveGems(int type, int count, bool areShards, Then then) {
  // The flag is turned round on its way: shards are sent as size 0, anything else as size 1.
  Edit(Get("/api/moder/getGems", {{"type", type}, {"count", count}, {"size", areShards ? 0 : 1}}), std::move(then));
}

void ModerControllsRequest::SendGiveParticles(int cardId, int count, Then then) {
  Edit(Get("/api/moder/getParticles", {{"cardId", cardId}, {"count", count}}), std::move(then));
}

void ModerControllsRequest::SendGiveConsumable(int count, Then then) {
  Edit(Get("/api/moder/getConsumable", {{"count", count}}), std::move(then));
}

void ModerControllsRequest::SendQuestChanges(int taskId, int count, int type, Then then) {
  Edit(Get("/api/moder/taskAdd", {{"taskId", taskId}, {"count", count}, {"type", type}}), std::move(then));
}

void ModerControllsRequest::SendChangeCompleteMissions(int count, Then then) {
  Edit(Get("/api/moder/missionCountAdd", {{"count", count}}), std::move(then));
}

void ModerControllsRequest::SendAddLeagueStars(int stars, Then then) {
  // The stars are meant for the current player, whose id is read when this is called and not when
  // the answer arrives.
  Edit(Post("/api/moder/addLeagueStars", {{"userId", Player::id}, {"stars", stars}}), std::move(then));
}

void ModerControllsRequest::SendAddLegendRating(int rating, Then then) {
  Edit(Post("/api/moder/addLegendRating", {{"userId", Player::id}, {"rating", rating}}), std::move(then));
}

void ModerControllsRequest::SendChangeHonor(int honor, Then then) {
  Edit(Get("/api/moder/honorAdd", {{"count", honor}}), std::move(then));
}

// Carries no count, so a caller who wants several lives has to send it several times.
void ModerControllsRequest::SendGiveLife(Then then) { Edit(Get("/api/moder/addTournLife"), std::move(then)); }

void ModerControllsRequest::SendGiveChampReward(int countWin, int type, Then then) {
  Edit(Get("/api/moder/rewardChamp", {{"countWin", countWin}, {"type", type}}), std::move(then));
}

void ModerControllsRequest::SendResetChampParticipation(Then then) {
  Edit(Get("/api/moder/resetChampUser"), std::move(then));
}

void ModerControllsRequest::SendChampPassQuals(Then then) { Edit(Get("/api/moder/passQuals"), std::move(then)); }

void ModerControllsRequest::SendClanTask(int taskId, int count, Then then) {
  Edit(Get("/api/moder/clanTaskAdd", {{"taskId", taskId}, {"count", count}}), std::move(then));
}

void ModerControllsRequest::SendAddClanDiamonds(int diamonds, Then then) {
  // Unlike clan gold, silver and experience, this names the current player and not a clan, so it
  // takes no clan id.
  Edit(Post("/api/moder/addDiamond", {{"userId", Player::id}, {"diamond", diamonds}}), std::move(then));
}

void ModerControllsRequest::SendAddClanGold(Id clanId, int gold, Then then) {
  Edit(Get("/api/moder/addClanGold", {{"clanId", clanId}, {"gold", gold}}), std::move(then));
}

void ModerControllsRequest::SendAddClanSilver(Id clanId, int silver, Then then) {
  Edit(Get("/api/moder/addClanSilver", {{"clanId", clanId}, {"silver", silver}}), std::move(then));
}

void ModerControllsRequest::SendAddClanExp(Id clanId, int exp, Then then) {
  Edit(Get("/api/moder/addClanExp", {{"clanId", clanId}, {"exp", exp}}), std::move(then));
}

void ModerControllsRequest::SendSetClanSignBuildLevel(Id clanId, int buildLevel, int citadelLevel, Then then) {
  // The citadel's level travels as `resource` and the building's as `level`. Both are plain ints,
  // so swapped arguments would still compile.
  Edit(Get("/api/moder/setBuildLevel", {{"clanId", clanId}, {"level", buildLevel}, {"resource", citadelLevel}}),
       std::move(then));
}

void ModerControllsRequest::SendKickFromClan(Id userId, Id clanId, Then then) {
  // Both ids have the same type, so the compiler won't notice if they are swapped: the user comes
  // first, then the clan.
  Edit(Post("/api/moder/kickFromClan", {{"userId", userId}, {"clanId", clanId}}), std::move(then));
}

void ModerControllsRequest::SendAddClanWarPrestige(Id clanId, int prestige, bool rewardUser, Then then) {
  Edit(Get("/api/moder/addPrestige",
           {{"clanId", clanId}, {"prestige", prestige}, {"rewardUser", TrueOrFalse(rewardUser)}}),
       std::move(then));
}

void ModerControllsRequest::SendAddCountGiveCards(Id userId, int count, Then then) {
  Edit(Get("/api/moder/addCountGiveCards", {{"userId", userId}, {"count", count}}), std::move(then));
}

void ModerControllsRequest::SendSocialClear(Id userId, SocialLink social, Then then) {
  // The last part of the address depends on the link: FaceBook gives "/api/moder/facebookClear".
  Process(Get("/api/moder/" + GetTargetRequest(social), {{"userId", userId}}), std::move(then));
}

void ModerControllsRequest::SendSocialReplace(Id userId, Id targetId, Then then) {
  Process(Get("/api/moder/replaceSocial", {{"userId", userId}, {"targetId", targetId}}), std::move(then));
}

void ModerControllsRequest::SendChangeRights(Id userId, Then then) {
  // Only the user is named, not the rights wanted, so the caller can't choose the outcome here.
  Process(Post("/api/moder/setModer", {{"userId", userId}}), std::move(then));
}

void ModerControllsRequest::SendChangeLocale(Id userId, std::string locale, Then then) {
  Edit(Post("/api/moder/setLocale", {{"userId", userId}, {"locale", locale}}), std::move(then));
}

std::string ModerControllsRequest::GetTargetRequest(SocialLink social) {
  switch (social) {
    case SocialLink::AppleID: return "signInWithAppleIdClear";
    case SocialLink::FaceBook: return "facebookClear";
    // Every value without a case of its own ends up here, so a new SocialLink needs its own case,
    // or its command would go to "gaClear".
    default: return "gaClear";
  }
}
