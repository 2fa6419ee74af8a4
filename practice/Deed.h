#pragma once

namespace practice {

struct Player;

/// Something that a player has done, for whoever counts it: quests, clan tasks, towers, events (`Hooks::onDeed`).
struct Deed {
  enum Kind {
    Fought,         // subject: the type of the fight
    WonFight,       // subject: the type of the fight
    FoughtBoss,     // subject: the boss
    BeatBoss,       // subject: the boss
    ReachedLeague,  // subject: the league
    ReachedLevel,   // subject: the level
    GotCard,        // subject: the card
    RaisedCard,     // subject: the card
    EvolvedCard,    // subject: the card
    ImprovedCard,   // subject: the card
    OpenedChest,
    FinishedRaid,
    SpentGold,
    SpentSilver,
    SpentEnergy,
    FinishedDailyTask,  // these three count when their reward is taken
    FinishedMission,
    FinishedClanTask,
  };

  Kind kind;
  int subject = 0;
  int count = 1;
};

/// Tells every area: `Announce(player, {Deed::RaisedCard, cardId})`.
void Announce(Player& player, const Deed& deed);

}  // namespace practice
