/*
 * Declares the panel of a finished duel and the line that presents one of its players. PanelData
 * carries what the server sent, while User is one side of it, worked out inside Set with the flags
 * that a line needs. Set must run before the panel is shown, whereas the background follows the
 * panel's showing and hiding.
 */
#pragma once

#include <vector>

#include "data/DataPool.h"
#include "fight/lobby/duel/UIFriendlyFight.h"

class SmallCard;
class UIDuelInfoUserLine;

/// A duel that is over: who won, who began, and both squads as they stood.
class UIDuelInfo : public Component, public UIRootNode {
public:
  using Deck = std::vector<DataPool::CardDataShort>;

  struct PanelData {
    UIFriendlyFight::DuelData duelData;
    Deck actorDeck, userDeck;

    explicit PanelData(const JSONObject& fight);
  };

  // first and isWinner are derived by comparing id with the duel's starter and winner, so in a
  // draw neither side is a winner.
  struct User {
    std::int64_t id = 0;
    std::string name;
    int avatarId = 0, league = 0;
    bool first = false, isWinner = false;
    Deck userDeck;
  };

  std::vector<Ref<Object>> positions;  // the loser's four places, then the winner's
  Ref<Label> middleName;
  Ref<UIDuelInfoUserLine> winnerLine, looserLine;
  Ref<Object> middleWinner, middleDraw;
  Ref<Sprite> fightBackground;
  FIELDS(UIDuelInfo, positions, middleName, winnerLine, looserLine, middleWinner, middleDraw, fightBackground, OnClose)

  std::vector<Ref<SmallCard>> cardList;

  void Set(const PanelData& data);
  void OnClose();
  void OnEnabled() override;
  // The background's art is set in OnEnabled and given up here, so the panel does not hold it
  // while hidden.
  void OnDisabled() override { fightBackground->SetArt(""); }

private:
  // The slot is an index into cardList, which Set must have filled: 0 to 3 for the loser, 4 to 7
  // for the winner.
  void ShowCard(std::size_t slot, const DataPool::CardDataShort& card);
};

/// One of the two who fought.
class UIDuelInfoUserLine : public Component {
public:
  Ref<Object> legendLeague, normalLeague, coin, backgroundNormal, backgroundGold, frameNormal, frameGold, crown;
  Ref<Label> normalLeagueRate, userName;
  Ref<Sprite> avatar;
  FIELDS(UIDuelInfoUserLine, legendLeague, normalLeague, coin, backgroundNormal, backgroundGold, frameNormal, frameGold,
         crown, normalLeagueRate, userName, avatar)

  void Set(const UIDuelInfo::User& user);
};
