#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "engine/layout/Layout.h"
#include "engine/scene/Countdown.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Tween.h"
#include "fight/screen/spells/SpellSelection_Item.h"
#include "shell/PanelPool.h"

/// Before the first round the player takes one of some spells into the fight. It asks and counts down; what is done
/// with the choice is up to the one who opens it.
class UISpellSelection : public Component, public UIRootNode {
public:
  using Spells = std::vector<UserPvpSpell>;

  Ref<Object> container, header;
  Ref<TweenAlpha> titleLabelTween, timerTween, bottomLabelTween;
  Ref<Label> bottomLabel, timerLabel;
  FIELDS(UISpellSelection, container, header, titleLabelTween, timerTween, bottomLabelTween, bottomLabel, timerLabel)

  void Set(Spells list, std::function<void(const UserPvpSpell&)> choose_action,
           std::function<void(const Spells&)> timeout_action, std::int64_t timeLeft, bool withTimer);
  bool IsSet() const { return !cardDataList.empty(); }
  /// That one waits for the server, the others can't be chosen any more.
  void PrepareToWaiting(int spellId);
  void EndWaiting();

  /// What is offered, and the items that show it, in the same order.
  const Spells& Offered() const { return cardDataList; }
  const std::vector<Ref<SpellSelection_Item>>& Items() const { return cardsList; }

  void OnEnabled() override;
  void OnDisabled() override;
  void OnFrame() override;

private:
  static constexpr int kMost = 3;
  SpellSelection_Item& Item(int index);
  void PlaceItems();
  Routine Showing();

  Spells cardDataList;
  std::vector<Ref<SpellSelection_Item>> cardsList;
  std::function<void(const Spells&)> OnTimeout;
  Countdown timer;
  bool withTimer = false, onTimeoutSended = false;
};
