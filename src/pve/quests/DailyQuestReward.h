#pragma once

#include "app/popups/UINewLevelReward.h"
#include "data/RewardCommon.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Tween.h"
#include "pve/quests/QuestData.h"
#include "shell/PanelPool.h"
#include "ui/toolkit/timers/Countdowns.h"

/// A celebration over the quests screen: what a task brought, tomorrow's double reward, or a chapter's trophy. Once the
/// resources are collected it goes on to the one of the other two that is due.
class DailyQuestReward : public Component, public UIRootNode {
public:
  enum class AnimationState { Start, Prepare, Reward, Finish, CantSkip };

  Ref<TweenAlpha> background, undertape;
  Ref<TweenScale> tape, normal_scroll, multiply_scroll, trophy_scroll, trophy_object, premium_title;
  std::vector<Ref<TweenScale>> premiums;
  std::vector<Ref<Object>> wings;
  Ref<Label> tape_label, trophy_title, multiply_undertape_info;
  Ref<Object> trophy_undertape_info;
  Ref<Sprite> trophy_avatar;
  Ref<UINewLevelReward> gold_reward, silver_reward, exp_reward, diamond_reward;
  FIELDS(DailyQuestReward, background, undertape, tape, normal_scroll, multiply_scroll, trophy_scroll, trophy_object,
         premium_title, premiums, wings, tape_label, trophy_title, multiply_undertape_info, trophy_undertape_info,
         trophy_avatar, gold_reward, silver_reward, exp_reward, diamond_reward, TakeResources, OnPremiumInfo0,
         OnPremiumInfo1)

  void Show(const RewardCommon& reward);
  void ShowWithMultiply(int rate);
  void SetTrophy(const std::optional<TrophyData>& trophy);
  void ShowWithTrophy();
  static std::string GetCorrectUndertapeString(int value);

  void TakeResources();
  void OnPremiumInfo0() { OpenPremium(false); }
  void OnPremiumInfo1() { OpenPremium(true); }

  void OnDisabled() override { buttons_block = false; }  // the routine that would free them has ended

private:
  /// Puts away all but this scroll, and spreads the wings.
  void InitObjects(const Tween& scroll);
  /// Opens the window with one of its scrolls; `then` follows a moment later.
  Routine Present(Tween& scroll, std::string title, std::string undertapeText, void (DailyQuestReward::*then)());
  void ShowResources();
  void ShowPremiums();
  void ShowTrophy() { trophy_object->Restart(); }
  std::array<Ref<UINewLevelReward>, 4> Resources() const {
    return {exp_reward, silver_reward, gold_reward, diamond_reward};
  }
  Routine Collect();
  void Close();
  void OpenPremium(bool isExtended);

  std::array<int, 4> amounts{};  // of `Resources`
  bool buttons_block = false, trophy_was_set = false;
  AnimationState current_animation_state = AnimationState::Start;
  ScaleableTimer animation_timer{0};
};
