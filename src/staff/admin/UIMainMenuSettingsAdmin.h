#pragma once

#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "shell/PanelPool.h"
#include "staff/admin/UICardBackChangeAdmin.h"
#include "ui/toolkit/dialogs/PlainWindow.h"

/// The testers' panel of builds that aren't releases: their switches, and buttons that change the own account on a test
/// server. Those buttons are in AdminActions.cpp.
class UIMainMenuSettingsAdmin : public PlainWindow, public UIRootNode {
public:
  Ref<Toggle> admin_mode_toggle, support_mode_toggle, not_consume_purchases, showLogsToggle, showNotifLog, testing_mode;
  Ref<Label> version_label, paymentInfo_label, labelCurrentLang, labelFailing;
  Ref<TextInput> inputPlayerLevel, inputGold, inputSilver, inputKeys, inputRandomCards, inputLevel, inputEvolution,
      inputQuality, inputLeague, Login_InputField, inputCardId, inputCardParticlesCount, inputConsumablesCount,
      inputSpellId;
  Ref<UICardBackChangeAdmin> cardBackChange;
  Ref<Widget> days7button;
  FIELDS(UIMainMenuSettingsAdmin, admin_mode_toggle, support_mode_toggle, not_consume_purchases, showLogsToggle,
         showNotifLog, testing_mode, version_label, paymentInfo_label, labelCurrentLang, labelFailing, inputPlayerLevel,
         inputGold, inputSilver, inputKeys, inputRandomCards, inputLevel, inputEvolution, inputQuality, inputLeague,
         Login_InputField, inputCardId, inputCardParticlesCount, inputConsumablesCount, inputSpellId, cardBackChange,
         days7button, OnClose, OnNormalSettingsOpen, OnSwitchLang, OnShowCardBackChange, OnTutorialSettings,
         OnSceneMonitor, FailAllRequests, GiveGold, GiveSilver, GiveKeys, GiveAllCards, GiveRandomCards,
         ResetCardCollection, OnRefreshCards, MaximizeAllCards, MinimizeAllCards, OnSetCardLevel, OnSetCardEvolution,
         OnSetCardQuality, GiveCardsParticles, GiveCardParticles, RemoveSpells, GiveAllSpells, GiveSpell, GiveAllItems,
         GiveAllGems, GiveRandomConsumable, GiveConsumables, DeleteConsumables, CloseChapter, LeagueUp, LeagueDown,
         SetLeague, SetPlayerLevel, OnLevelUp, OnFightWithBotArena, OnFightWithBotTournament, OnChangeTournamentRules,
         OnStartTournament, OnFinishTournament, Login, Logout, ShuffleTime1min, ShuffleTime5min, ShuffleTime1hour,
         ShuffleTime2hours, ShuffleTime1day, ShuffleTime7days, ShuffleTime30day, ShuffleTime7DaysCorutine)

  // The switches are kept for each player on the device, and are all off in a release.
  static bool AdminMode();
  static void SetAdminMode(bool isOn);
  static bool SupportMode();
  static bool NotConsumePurchases();
  /// Switches the admin mode on the first time that a player is seen here.
  static void AdminModeUniqueOn();
  /// That has happened, or never will.
  static bool AdminModeOnFlag();

  /// The admin panel was the last view of the settings, here or in a fight, and opens in their place.
  static inline bool ShowAdminSettingsAlways = false;
  bool failing_requests = false;

  void OnCreated() override;
  void OnEnabled() override;
  void Set();

  void OnNormalSettingsOpen();
  void OnSwitchLang();
  void OnShowCardBackChange() { cardBackChange->Set(); }
  void OnTutorialSettings();
  void OnSceneMonitor();
  void FailAllRequests();

  void GiveGold();
  void GiveSilver();
  void GiveKeys();
  void GiveAllCards();
  void GiveRandomCards();
  void ResetCardCollection();
  void OnRefreshCards();
  void MaximizeAllCards();
  void MinimizeAllCards();
  void OnSetCardLevel();
  void OnSetCardEvolution();
  void OnSetCardQuality();
  void GiveCardsParticles();
  void GiveCardParticles();
  void RemoveSpells();
  void GiveAllSpells();
  void GiveSpell();
  void GiveAllItems();
  void GiveAllGems();
  void GiveRandomConsumable();
  void GiveConsumables();
  void DeleteConsumables();
  void CloseChapter();
  void LeagueUp();
  void LeagueDown();
  void SetLeague();
  void SetPlayerLevel();
  void OnLevelUp();
  void OnFightWithBotArena();
  void OnFightWithBotTournament();
  void OnChangeTournamentRules();
  void OnStartTournament();
  void OnFinishTournament();
  void Login();
  void Logout();
  void ShuffleTime1min();
  void ShuffleTime5min();
  void ShuffleTime1hour();
  void ShuffleTime2hours();
  void ShuffleTime1day();
  void ShuffleTime7days();
  void ShuffleTime30day();
  /// A week, day by day.
  Routine ShuffleTime7DaysCorutine();

private:
  void ShuffleTime(int seconds);
  static void OnAdminModeChange(bool isOn);
  void OnSupportModeChange(bool isOn);
  static void OnNotConsumePurchasesChange(bool isOn);
  static void OnShowLogsToggle(bool isOn);
  static void OnNotificationToggle(bool isOn);
  static void OnTestingModeToggle(bool isOn);
  void SetTestingModeToggle(bool isOn) { testing_mode->SetValue(isOn, false); }
};
