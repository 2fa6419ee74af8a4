#pragma once

#include <string>

#include "fight/lobby/GateLobby.h"
#include "fight/lobby/tournament/TournamentChest.h"
#include "fight/lobby/tournament/TournamentWidgets.h"

class UIFightTournamentChestReward;

/// The tournament: its rules and times, the player's honour, lives and chest, and the gate to its fights.
class UIFightTournament : public GateLobby {
public:
  using PanelData = TournamentData;
  using TournamentRatingPlayer = ::TournamentRatingPlayer;
  enum TournamentTypes { INCREASED_ATTACK_RANGE = 1, INCREASED_ATTACK_MELEE, ALL_HEALTH_HALF, ALL_ATTACK_VENOM };

  static inline TournamentData& panel_data = TournamentData::current;
  static inline bool find_process = false;         // searches
  static inline bool fight_enter_process = false;  // the gate opens
  static inline bool training = false;             // the search is for a fight that costs no life and brings no honour
  static inline bool dataIsSet = false;

  static bool IsTournamentStarted();
  static bool IsLasDay();
  static int MinCardsLevel() { return IsTournamentStarted() ? panel_data.level : 10; }
  static int MinCardsEvolution() { return IsTournamentStarted() ? panel_data.evolution : 2; }
  static int MinCardsQuality() { return IsTournamentStarted() ? panel_data.quality : 1; }
  /// The "tournament" of the main menu's answer.
  static void TakeMainState(const JSONObject& tournament);
  /// An opponent is found.
  static void FightEnter();

  Ref<Label> rules_label, level_limit_label, locker_number, locker_word;
  Ref<Sprite> rulesBackground, locker_btn_sprite, locker_frame_l, locker_frame_r;
  Ref<TweenAlpha> locker_blocked;
  Ref<Object> training_button;
  Ref<UIFightTournamentHonor> tournament_honor;
  Ref<UIFightTournamentHealth> tournament_health;
  Ref<UIFightTournamentDateText> date_text;
  Ref<UIFightTournamentChest> tournament_chest;
  Ref<UIFightTournamentChestInfo> tournament_chest_info;
  Ref<UIFightTournamentCardSelect> cards_select;
  Ref<Object> choose_btn;  // opens it, while the chest has a choice
  FIELDS(UIFightTournament, rules_label, level_limit_label, locker_number, locker_word, rulesBackground,
         locker_btn_sprite, locker_frame_l, locker_frame_r, locker_blocked, training_button, tournament_honor,
         tournament_health, date_text, tournament_chest, tournament_chest_info, cards_select, choose_btn, OnChooseCard,
         OnCenter, OnTraining, OnHelp, OnRating, OnHonor, OnRules)

  Ref<UIFightTournamentChestReward> chest_reward;  // none until `ChestReward` is asked for it

  UIFightTournament() : GateLobby(find_process, fight_enter_process) {}

  void Set(TournamentData data);
  void SetBubbleFromgGate(const std::string& text);
  UIFightTournamentChestReward& ChestReward();

  void OnCenter();
  void OnTraining();
  void OnHelp();
  Routine OnRating();
  void OnChooseCard();
  void OnHonor();
  void OnRules();

  void OnEnabled() override;
  void OnDisabled() override;

private:
  void AskForOpponent() override;
  void ShowStage(Stage stage) override;
  void Search(bool isTraining);
  void ShowRules();
  void ShowLock();
  void HideInnerPanels();
  static void TellCaps();
};
