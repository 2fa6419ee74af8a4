#pragma once

#include <functional>

#include "clan/ClanData.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "net/Exchange.h"

/// Asks for a clan, its tasks and its chest. Whatever is answered with a clan also refreshes its open screens.
class ClanRequest : public Component {
public:
  /// Also renews the tasks and chest levels of `UIClanTasks`.
  static ClanData CookClanData(const JSONObject& json);
  static ClanUser CookClanUserData(const JSONObject& json) { return ClanUser(json); }
  static std::vector<ClanBuilding> CookBuildingsData(const JSONArray& builds) { return ClanBuilding::ReadList(builds); }

  /// 0 is the player's own. With `checkSearching`, a player who has none stays on the present screen.
  Routine Send(int id, bool checkSearching = false);
  /// Brings what shows of this clan up to date, and changes no screen.
  Routine SendUpdateTasks(int id);
  /// Queues `Send(id)`.
  static void Open(std::string filter, int id);

  Routine SendTakeTask(int taskId);
  Routine SendTakeReward(int taskId, bool isMyTask);
  Routine SendRefuseTask(int taskId);
  /// `cardId` 0: none was chosen. `chest_type` is the number of the chest's picture.
  void SendTakeChestReward(int cardId, int chest_type) { SendChooseCard(cardId, chest_type, nullptr); }
  Routine SendChooseCard(int cardId, int chest_type, std::function<void(bool hasCome)> onComplete);

  Routine ADMINSendTaskProgress(int taskId, int progress);
  Routine ADMINSendClanLevelUp();
  Routine ADMINSendAddDiamonds();
  Routine ADMINSendTowerResources();
};
