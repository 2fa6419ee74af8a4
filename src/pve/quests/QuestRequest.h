#pragma once

#include "engine/scene/Component.h"
#include "net/Exchange.h"
#include "pve/quests/QuestData.h"

/// Every operation on tasks, story and missions. Each is answered with all three, and the quests screen opens.
class QuestRequest : public Component {
public:
  enum class RequestType { BASE, FINISH_DAILY, FINISH_STORY, FINISH_MISSION, CHOOSE_MISSION };
  enum class ListType { Daily, Story };

  /// With `sendFirstAnalytics` the screen stays closed, and the first quests are reported.
  void Send(bool sendFirstAnalytics);
  /// `failMissionItemData` is the mission that is given up for it.
  void SendChooseMission(int slot, int id, std::optional<MissionData> failMissionItemData);
  void SendFinishDaily(int id);
  void SendFinishStory(int id);
  void SendFinishMission(int slot, int id);
  void SendFinishMissions();

  void SendADMINgotDaily(int id, int finish);
  void SendADMINgotStory(int id, int finish);
  void SendADMINgotMission(int slot, int count);
  void SendADMINgotDailyAll() { Cheat(Get("/api/admin/taskAddAll")); }
  void SendADMINgotStoryAll() { Cheat(Get("/api/admin/questAddAll")); }
  void SendADMINgotMissionAll() { Cheat(Get("/api/admin/missionAddAll")); }
  void SendADMINrefreshMissions() { Cheat(Get("/api/admin/refreshMissions")); }

  static QuestList GetTasksObject(const JSONObject& response, const JSONArray& tasks, ListType type);
  static std::optional<MissionsData> GetMissionsData(const JSONObject& response);
  static std::optional<TrophyData> GetTrophyObject(const JSONObject& trophy_obj);

private:
  struct Purpose {
    RequestType type = RequestType::BASE;
    int id = 0;
    std::optional<MissionData> failedMission = {};
    bool sendFirstAnalytics = false;
  };

  void Cheat(ApiCall call) { ProcessRequest(std::move(call), kWrite, {.type = RequestType::BASE}); }
  Routine ProcessRequest(ApiCall call, ExchangeKind kind, Purpose purpose);
};
