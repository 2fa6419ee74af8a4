#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "net/Exchange.h"

// The running of a clan. Their answers bring the clan as it is then, which `UIClan` has before a request goes on.

class ClanCreateRequest : public Component {
public:
  Routine Send(std::string name, int type);
};

class ClanSettingsRequest : public Component {
public:
  static constexpr int kPrice = 1000;  // of a new name or crest, in the treasury's gold

  Routine SendChangeName(std::string name);
  Routine SendChangeLanguage(std::string lang);
  Routine SendChangeCrest(int id);
  Routine SendChangeType(bool isOpenForAll);
  Routine SendChangeAbout(std::string text);

private:
  /// How a change that costs is reported.
  struct Purchase {
    const char* item;
    const char* id;
  };
  /// The settings show already what came of it.
  Task<Answer> Process(ApiCall call, Purchase purchase = {});
};

class ClanAdvertRequest : public Component {
public:
  Routine Send(std::string text);
};

class ClanBankRequest : public Component {
public:
  void SendGold(int count) { Process(true, count); }
  void SendSilver(int count) { Process(false, count); }

private:
  Routine Process(bool isGold, int count);
};

class ClanBuildingUpgrade : public Component {
public:
  /// The price is only reported.
  Routine Send(int id, int gold, int silver);
};

/// The citadel.
class ClanTowerRequest : public Component {
public:
  void Send() { Process(Get("/api/clan/tower"), kRead); }
  void SendAddUser(int position) { Process(Get("/api/clan/requestTower", {{"position", position}}), kWrite); }
  void SendTakeReward() { Process(Get("/api/clan/rewardTower"), kWrite); }

private:
  Routine Process(ApiCall call, ExchangeKind kind);
};

class ClanHistoryRequest : public Component {
public:
  static constexpr int elementsPerRequest = 30;
  enum RequestType { Main, Update };

  /// `from` 0: the newest page. Down is toward the newer events.
  Routine Send(int clanId, int from, bool wayDown, bool isUpdateRequest);
};

class ClanStatisticRequest : public Component {
public:
  Routine Send(int type, std::string sort);
};
