#pragma once

#include <functional>

#include "clan/ClanData.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "net/Exchange.h"

/// Asks for a clan, and for all that is answered with one: its tasks and its chest.
class ClanRequest : public Component {
public:
  enum RequestType {
    NORMAL = 1,  // opens the clan's screen
    TASK = 2,    // refreshes the tasks
    TASKREWARD = 4,
    CHESTREWARD = 8,
    TASKTAKE = 16,
    TASKCOMPLETE = 32,
    TASKREFUSE = 64,
    SEARCHCHECK = 128,  // a player without a clan stays on the present screen
  };

  /// Also renews the tasks and chest levels of `UIClanTasks`.
  static ClanData CookClanData(const JSONObject& json);
  static ClanUser CookClanUserData(const JSONObject& json) { return ClanUser(json); }
  static std::vector<ClanBuilding> CookBuildingsData(const JSONArray& builds) { return ClanBuilding::ReadList(builds); }

  /// 0 is the player's own. With `checkSearching`, a player who has none stays on the present screen.
  void Send(int id, bool checkSearching = false);
  /// Brings what shows of this clan up to date, and changes no screen.
  Routine Look(int id);
  /// Queues `Send(id)`.
  static void Open(std::string filter, int id);

  void SendUpdateTasks(int id);
  void SendTakeTask(int taskId);
  void SendTakeReward(int taskId, bool isMyTask);
  void SendRefuseTask(int taskId);
  /// `cardId` 0: none was chosen. `chest_type` is the number of the chest's picture.
  void SendTakeChestReward(int cardId, int chest_type) { SendChooseCard(cardId, chest_type, nullptr); }
  void SendChooseCard(int cardId, int chest_type, std::function<void(bool hasCome)> onComplete);

  void ADMINSendTaskProgress(int taskId, int progress);
  void ADMINSendClanLevelUp();
  void ADMINSendAddDiamonds();
  void ADMINSendTowerResources();

private:
  /// `id` is the clan, the task or the chest's picture.
  Routine Process(ApiCall call, ExchangeKind kind, int mode, int id, std::function<void(bool)> onComplete = nullptr);
};
