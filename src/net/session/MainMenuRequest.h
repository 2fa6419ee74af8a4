#pragma once

#include <cstdint>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "net/Exchange.h"

/// Asks for the main state of the game and spreads it over the menu, the timers, the sales and the events. The
/// administrator's operations answer with a main state as well.
class MainMenuRequest : public Component {
public:
  void Send();
  void SendGetCards();
  void SendSearchClan();
  /// Any operation that answers with a main state.
  Routine ProcessRequest(ApiCall call, ExchangeKind kind = kWrite);

  // For administrators; the server decides who is one.
  void SendGetRandomCards(int count, int level, int evolution, int quality);
  void SendGetRandomCards(const std::string& count, const std::string& level);
  void SendResetCards();
  void SendRefreshCards();
  void SendGetAllSpells();
  void SendRemoveSpells();
  void SendGetSpell(int spellID);
  void SendTestingMode();
  void SendGetAllItems();
  void SendGetAllGems();
  void SendGetAllCardsParticles();
  void SendGetCardParticles(int cardID, int count);
  void SendGetPumpkin();
  void SendGetToys();
  void SendGetGold(int amount);
  void SendGetSilver(int amount);
  void SendGetKeys(int amount);
  void SendSetLeague(bool up);
  void SendSetLeague(const char*) = delete;  // it would count as "up"
  void SendSetLeague(const std::string& value);
  void SendChangeLeague(int value);
  void SendLevelUp(bool up);
  void SendSetUserLevel(const std::string& value);
  void SendChangePlayerLevel(int value);
  void SendMaximizeAllCards();
  void SendMinimizeAllCards();
  void SendSetCardsLevel(const std::string& value);
  void SetCardStats(int type, int level);  // 1 level, 2 evolution, 3 quality
  void SendSupportRights();
  void SendLogin(const std::string& login);

  static inline bool in_process = false;
  /// The server's version of the fight rules; empty until it said so.
  static inline std::string GM_ServerVersion;

private:
  void TakeOver(const Answer& answer);
  void CheckEngineVersion();

  std::int64_t latestPlayer = 0;  // whom the last answer told of
  bool getcard = false;           // the next answer changes the player's cards
  bool sendLogin = false;         // ... brings another player's session
  bool searchClan = false;        // ... tells whether a clan was found
  bool gmVersionAlert = false;
};
