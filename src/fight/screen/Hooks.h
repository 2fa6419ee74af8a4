#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Hook.h"
#include "base/Json.h"
#include "data/DataPool.h"
#include "fight/screen/table/FightFacts.h"

/// What a fight asks of the features around it. Each fills in its own in its `wiring.cpp`; an unset one does nothing.
struct FightHooks {
  /// The screen that ends a fight. Until there is one, the shared dialog tells who has won.
  struct Result {
    /// Where a reward comes from, by the numbers of the reward screen.
    enum Source { Exploration = 3, Arena = 5, Tournament = 6, Duel = 27, DuelReplay = 28, GoblinsFight = 36 };

    Hook<void(bool victory)> show;
    Hook<void()> hide;
    Hook<bool()> isShown;
    Hook<void()> skip;  // what it is playing
    /// An answer carries a reward: "reward", "bossInfo", "winner" and "draw" of `pvp`.
    Hook<void(const JSONObject& answer, const JSONObject& pvp, Source source)> prepareReward;
    Hook<void(bool draw)> showReplayEnd;
  };

  /// Both names meet before the first round. It calls `done` when the fight may begin.
  struct Entrance {
    Hook<void(bool myTurn, std::function<void()> done)> play;
    Hook<void()> hide;
  };

  struct ClanWar {
    Hook<void(const JSONObject& clanWar)> setState;
    Hook<void(bool shown)> showTimer;
    Hook<void()> explainTimer;
    Hook<void()> showGivenCards;  // what the clan has given the player for this war
    Hook<void(int position)> setDeadCard;
    Hook<void(int cardId, int round, int countStep)> chooseCard;
    Hook<std::vector<DataPool::Card>()> cardsToSet;
    Hook<bool()> canSetCard;
    Hook<void(const JSONObject& clanWar)> showReward;  // fills its screen
    Hook<void()> requestState;
  };

  struct Championship {
    Hook<void(const JSONObject& answer)> setReward;
    Hook<std::string()> heldResult;  // the id of the fight that its reward screen already shows
  };

  struct Adventures {
    Hook<int(int bossId)> bossStars;
    Hook<void()> open;  // asks for the map and shows it
    Hook<void()> requestFirstQuests;
  };

  struct Tower {
    Hook<void(bool victory)> showReward;
    Hook<bool()> isRewardShown;
  };

  struct Admin {
    Hook<void()> leaveOtherPlayer;
    Hook<void(int mana)> addMana;
  };

  struct Choices {
    /// Cards that may take a fallen one's place; `choose` sends the choice.
    Hook<void(std::vector<DataPool::Card> cards, std::function<void(const DataPool::CardDataShort&)> choose,
              const std::string& text, int millisecondsLeft)>
        cards;
    Hook<void(int cardId)> waitForCard;
    /// Spells, of which one stays for the whole fight. When the time is up, `late` is called with all of them.
    Hook<void(const std::vector<UserPvpSpell>& spells, std::function<void(const UserPvpSpell&)> choose,
              std::function<void(const std::vector<UserPvpSpell>&)> late, std::int64_t millisecondsLeft,
              bool withTimer)>
        spells;
    Hook<void(int spellId)> waitForSpell;
  };

  /// Duels that are arranged in a chat.
  struct Duels {
    Hook<void()> loadChat;  // the messages below the last one
    Hook<void(std::int64_t messageId)> deleteMessage;
    Hook<void()> answered;  // the dialog waits no longer
    Hook<void(const JSONObject& fight)> showInfo;
  };

  static inline Hook<void(const DataPool::CardDataShort&)> showCardInfo;
  static inline Hook<void()> hideIdleAnimations;                    // of golden cards
  static inline Hook<void()> requestTournament, requestCollection;  // and show what is answered
  static inline Hook<void()> enterTournamentFight;                  // from its lobby, with its own gate
  static inline Hook<bool()> isEnteringTournamentFight;
  static inline Hook<int()> newBestLeague;  // reached just now; 0: none
  static inline Hook<void(int bossId)> reportBossBeaten;

  static inline Result result;
  static inline Entrance entrance;
  static inline ClanWar clanWar;
  static inline Championship championship;
  static inline Adventures adventures;
  static inline Tower tower;
  static inline Admin admin;
  static inline Choices choices;
  static inline Duels duels;
};
