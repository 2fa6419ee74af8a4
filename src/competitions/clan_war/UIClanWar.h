#pragma once

#include <string>

#include "competitions/clan_war/ClanWarData.h"
#include "competitions/clan_war/ClanWarWidgets.h"
#include "competitions/clan_war/UIClanWarSquadDialog.h"
#include "competitions/common/CompetitionScreen.h"
#include "engine/scene/Routine.h"

/// The camp before the war: it says when the next battle begins, signs the player up, and leads to the rating, the
/// results and the reward.
class UIClanWar : public CompetitionScreen {
public:
  using PanelData = ClanWarData;
  using ClanWarDialog = Dialog;

  enum class ClanWarState {
    none,
    day_n,  // the first day is on a later date
    start,
    finish,
    error_less16,
    error_no_more_cards,
    day_1,
    day_1_no_sign,
    day_1_signed,
    day_1_finished,
    day_2,
    day_2_no_sign,
    day_2_signed,
    day_2_finished,
    day_2_loose,
    day_2_win,
  };

  Ref<UIClanWarPedestal> pedestal;
  Ref<Label> clanPrestigeLabel;
  Ref<Sprite> clanPrestigeAvatar;
  Ref<UIClanWarTopPrestige> prestigePanel;
  Ref<UIClanWarTopInfo> infoPanel;
  Ref<UIClanWarSquadDialog> squad_dialog;
  Ref<Object> rewardObject;
  Ref<Widget> BottomGradient;
  FIELDS(UIClanWar, pedestal, clanPrestigeLabel, clanPrestigeAvatar, prestigePanel, infoPanel, squad_dialog,
         rewardObject, BottomGradient, OnRating, OnReward, OnHelp)

  static inline PanelData& panel_data = ClanWarData::Current();
  ClanWarState current_state = ClanWarState::none;

  UIClanWar() : CompetitionScreen(GameState::ClanWar, true) {}

  /// Takes the "clanWar" of any answer; none is ignored.
  static void SetJSON(const JSONObject& data);
  /// In a fight of the war, while a gift may still take a fallen card's place.
  static bool IsCanSetCard();
  static void OpenHelp();

  void Set(const PanelData& data);
  ClanWarState CalculateCurrentState() const;
  void SetState(ClanWarState state);
  static std::string GetDayTitleText(int type, ClanWarState state);

  void OnSchedule() override;
  void OnBattleEnter() override;
  void OnBattleLeave() override;
  void OnRating();
  void OnReward();
  void OnHelp() { OpenHelp(); }

  void OnDisabled() override;

private:
  void Refresh() override;
  /// False for a state that has no view.
  bool ShowView(ClanWarState state);
  Routine TakeRewardOnceResultsShow();

  Routine takingReward;
};
