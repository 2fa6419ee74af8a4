#pragma once

#include <cstdint>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "fight/screen/requests/FightAnswer.h"
#include "net/Exchange.h"

class FightKind;

// What a running fight asks of the server. Rounds and steps are those of the own side's rules.

/// Asks what the other side has done, again and again; a lost answer is followed by the next.
class FightPvPRequest_EnemyTurn : public Component {
public:
  void Send(int round, int count_move);
  /// The same for a fight of others.
  void SendFightView(int fightId, int round, int count_step);

private:
  Routine ProcessRequest(ApiCall call);
};

/// Everything that the player does.
class FightPvPRequest_MyTurn : public Component {
public:
  /// `targets` is a JSON array of positions.
  void Send(int from, int action, const std::string& targets, int count_step);
  void SendPVP();
  void SendLastFightResult(int round, int count_step);
  void SendGiveUp();
  void SendChooseCard(int cardId, int round, int count_step);
  void SendSelectSpell(int spellId);
  // For administrators.
  void SendGiveUpAdmin();
  void SendKillAll(bool fast);

private:
  struct RequestParams {
    FightQuestion question = FightQuestion::OwnTurn;
    bool update_resources_after = false;
    bool is_choice = false;  // of a spell or a card, whose window waits for the answer
  };
  Routine ProcessRequest(ApiCall call, ExchangeKind kind, RequestParams params);
};

/// Lets the server move for a player who didn't, or doesn't want to.
class FightPvPRequest_Timeout : public Component {
public:
  void Send(int round, int countStep);
  void SendAutoTurn(int round, int countStep);

private:
  Routine ProcessRequest(ApiCall call);
};

/// Wants another card in the place of a fallen one.
class FightPvPRequest_Resurect : public Component {
public:
  Routine SendSetCard(int position);
  /// Its answer isn't read: the next poll tells of the new card.
  Routine SendChooseCard(int cardId, int round, int count_step);
};

/// Fetches the result of a championship's or clan war's fight that the player hasn't seen.
class FightPvPRequest_RestoreReward : public Component {
public:
  /// The kind takes the answer, also when the table is gone by then.
  Routine SendLastFightResult(int round, int count_step, FightKind* kind);
};

/// Leaves the fight, or the search for one.
class FightPvPRequest_Leave : public Component {
public:
  static constexpr const char* kSearch = "cancel_search";

  Routine Send();
};
