#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Event.h"
#include "base/Json.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "shell/PanelPool.h"

/// One answer to "who moves first".
class UIFriendlyFightCoin : public Component {
public:
  Ref<Sprite> coinSprite, radianceSprite;
  int value = 0;
  FIELDS(UIFriendlyFightCoin, coinSprite, radianceSprite, value, OnClick)

  void OnClick();
  void Reset();
  void Select();
};

/// Posts a challenge to a duel in a chat. It also withdraws and accepts challenges for the chat.
class UIFriendlyFight : public Component, public UIRootNode {
public:
  struct DuelData {
    int id = 0;
    std::int64_t actorId = 0, userId = 0;  // who challenged, and who accepted
    std::string actorName, userName;
    int actorAvatarId = 0, userAvatarId = 0;
    int actorLeague = 0, userLeague = 0;
    std::int64_t winner = 0;  // 0: a draw
    std::int64_t starterId = 0;
    int startType = 0, status = 0, createdAt = 0;
    bool levelRestriction = false;

    DuelData() = default;
    explicit DuelData(const JSONObject& json);
  };

  static inline bool isShowDuelMessages = true;
  static inline std::int64_t currentMessageId = 0;  // of the player's own challenge
  /// `WaitingProcess` was set.
  static inline Event<> OnChanged;

  /// A challenge of the player waits in a chat.
  static bool WaitingProcess() { return waitingProcess; }
  static void SetWaitingProcess(bool isWaiting);
  static bool LevelRestriction();
  static void SetLevelRestriction(bool isOn);
  static void RemoveFightRequest(std::int64_t msgId);
  /// The player's own one, by the number that it has when this goes out: just posted, it may not be known yet.
  static void RemoveOwnRequest();
  static void OnApplyFightRequest(std::int64_t msgId);

  std::vector<Ref<UIFriendlyFightCoin>> coins;
  Ref<Label> turnTypeText;
  Ref<Toggle> toggle;
  FIELDS(UIFriendlyFight, coins, turnTypeText, toggle, OnSubmit, OnClose)

  int selected = 0;  // who moves first: 0 by chance, 1 the player, 2 the other

  void Set() { Select(0); }
  void Select(int type);
  void OnChangeToggle() { SetLevelRestriction(toggle->Value()); }
  void OnSubmit();
  void OnClose();

  void OnCreated() override;
  void OnEnabled() override { toggle->SetValue(LevelRestriction(), false); }

private:
  static inline bool waitingProcess = false;
};
