/*
 * Shows a finished duel: two user lines and up to eight small cards, four for each side. PanelData
 * reads both squads from the server's answer, and Set sorts the two players into winner and loser
 * before it fills the lines and the card places. The card objects are made on the first Set and
 * reused after that, so each Set hides them all before showing those it needs.
 */
#include "fight/lobby/duel/UIDuelInfo.h"

#include "cards/collection/views/SmallCard.h"
#include "data/ArtCollection.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"

namespace {

// Cards past the fourth are dropped, because the places are counted in fours: a fifth card of the
// loser would land on the place of their first, and a fifth of the winner on place 8, past the
// last.
UIDuelInfo::Deck ReadDuelDeck(const JSONObject& deck) {
  constexpr std::size_t kSquad = 4;
  UIDuelInfo::Deck cards;
  for (const JSONValue& value : deck.GetArray("cards"))
    if (JSONObject card(value); cards.size() < kSquad)
      cards.emplace_back(card.GetInt("cardId"), card.GetInt("exp"), card.GetInt("level"), card.GetInt("evolution"),
                         card.GetInt("quality"), card.GetBoolean("isGold"));
  return cards;
}

}  // namespace

UIDuelInfo::PanelData::PanelData(const JSONObject& fight)
    : duelData(fight),
      actorDeck(ReadDuelDeck(fight.GetObject("actorDeck"))),
      userDeck(ReadDuelDeck(fight.GetObject("userDeck"))) {}

void UIDuelInfo::Set(const PanelData& data) {
  while (cardList.size() < positions.size()) {
    SmallCard& card = SmallCard::Make(*positions[cardList.size()]);
    card.object().scale = {0.85f, 0.8f};
    card.base_info_level_showing = false;
    cardList.emplace_back(card);
  }
  // A squad may have fewer than four cards; without this, the places it leaves empty would still
  // show cards of the previous duel.
  for (const auto& card : cardList) card->SetActive(false);

  const UIFriendlyFight::DuelData& duel = data.duelData;
  middleWinner->SetActive(duel.winner != 0);
  middleDraw->SetActive(duel.winner == 0);
  auto side = [&](std::int64_t id, const std::string& name, int avatarId, int league, const Deck& deck) {
    return User{id, name, avatarId, league, id == duel.starterId, id == duel.winner, deck};
  };
  User loser = side(duel.actorId, duel.actorName, duel.actorAvatarId, duel.actorLeague, data.actorDeck);
  User winner = side(duel.userId, duel.userName, duel.userAvatarId, duel.userLeague, data.userDeck);
  // The challenger is taken for the loser until the flags say otherwise. In a draw winner is 0,
  // which matches no nonzero player id, so nothing is swapped: the challenger keeps the loser's
  // places and the other player the winner's, both in the plain look.
  if (loser.isWinner) std::swap(loser, winner);
  winnerLine->Set(winner);
  looserLine->Set(loser);
  middleName->SetText(winner.name);
  // The loser's two pairs change places: cards 0, 1, 2, 3 go to places 2, 3, 0, 1. The winner's
  // cards follow in order on places 4 to 7.
  for (std::size_t k = 0; k < loser.userDeck.size(); ++k) ShowCard((k + 2) % 4, loser.userDeck[k]);
  for (std::size_t k = 0; k < winner.userDeck.size(); ++k) ShowCard(4 + k, winner.userDeck[k]);
}

void UIDuelInfo::ShowCard(std::size_t slot, const DataPool::CardDataShort& card) {
  cardList[slot]->SetActive(true);
  cardList[slot]->Set(std::make_shared<DataPool::CardDataShort>(card), false, false);
}

void UIDuelInfo::OnEnabled() {
  fightBackground->SetArt(ArtCollection::GetFightBackGround(ArtCollection::FightBackgrounds::Arena));
}

void UIDuelInfo::OnClose() {
  PlayClose();
  StateMachine::SetState(GameState::Chat);
}

// League 0 is the legend and shows its own emblem; leagues from 1 up show their number.
void UIDuelInfoUserLine::Set(const UIDuelInfo::User& user) {
  userName->SetText(user.name);
  userName->color = Color::Hex(user.isWinner ? 0xffe08a : 0xfff6e0);
  avatar->SetArt(ArtCollection::GetPlayerAvatar(user.avatarId));
  legendLeague->SetActive(user.league == 0);
  normalLeague->SetActive(user.league > 0);
  normalLeagueRate->SetText(std::to_string(user.league));
  coin->SetActive(user.first);
  for (const auto& gold : {backgroundGold, frameGold, crown}) gold->SetActive(user.isWinner);
  for (const auto& plain : {backgroundNormal, frameNormal}) plain->SetActive(!user.isWinner);
}
