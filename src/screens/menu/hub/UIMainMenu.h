#pragma once

#include <functional>
#include <string_view>

#include "base/Json.h"
#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"
#include "events/common/MenuButtons.h"
#include "screens/menu/hub/UIMainMenuClanInvite.h"
#include "screens/menu/hub/UIMainMenuExitGame.h"
#include "screens/menu/hub/UIMainMenuRightPanel.h"
#include "screens/menu/hub/UIMainMenuSafe.h"
#include "screens/menu/hub/UIMainMenuSale.h"
#include "shell/PanelPool.h"

/// The hub of the game: every way to play, the offers, and marks wherever something waits. Players come back here from
/// every other screen.
class UIMainMenu : public Component, public UIRootNode {
public:
  static constexpr int kNewsForum = 1, kCompetitionsForum = 5;
  /// Of the plate behind a tile's name: without a countdown, and with one.
  static constexpr int kBackHeight = 57, kTallBackHeight = 80;

  static inline Ref<UIMainMenu> inst;  // since the menu was first shown

  // The columns at the sides.
  Ref<UIMainMenuRightPanel> rightPanel;
  Ref<Object> btnNews, btnCompetitions, quest_btn;
  Ref<Object> testPanel;  // in test builds
  Ref<Label> labelMainNewsNew, labelMainCompetitionsNew, labelCommunicationsNew, questsValue, prize_count_label;

  // The ways to play.
  Ref<Object> arena_btn, arenaPlus;
  Ref<Object> tournamentLives, tournamentPlus;
  Ref<Label> tournamentLivesValue, labelTournamentTimer;
  Ref<Sprite> spriteTournamentBack;
  Ref<Label> labelChampionship, labelChampionshipTimer;
  Ref<Sprite> spriteChampionshipPlus, spriteChampionshipBack;
  Ref<Label> labelClanWarTimer, labelExplorationTimer, labelTowersTimer;
  Ref<Sprite> spriteClanWarBack, spriteExplorationBack, spriteTowersBack;
  Ref<Object> explorationPlus, towerObject, towerTitle, cardFest;

  // The seasons.
  Ref<UIMainMenuHalloween> halloween_controller;
  Ref<UIMainMenuValentine> valentineController;
  Ref<UIMainMenuNewYear> newYearController;

  // Over them.
  Ref<UIMainMenuExitGame> exit_game_dialog;
  Ref<UIMainMenuClanInvite> clan_invite;
  Ref<TweenAlpha> tweenAlpha;
  FIELDS(UIMainMenu, rightPanel, btnNews, btnCompetitions, quest_btn, labelMainNewsNew, labelMainCompetitionsNew,
         labelCommunicationsNew, questsValue, prize_count_label, arena_btn, arenaPlus, testPanel, tournamentLives,
         tournamentPlus, tournamentLivesValue, labelTournamentTimer, spriteTournamentBack, labelChampionship,
         labelChampionshipTimer, spriteChampionshipPlus, spriteChampionshipBack, labelClanWarTimer,
         labelExplorationTimer, labelTowersTimer, spriteClanWarBack, spriteExplorationBack, spriteTowersBack,
         explorationPlus, towerObject, towerTitle, cardFest, halloween_controller, valentineController,
         newYearController, exit_game_dialog, clan_invite, OnFightPvP, OnFightPvPBot, OnTournament, OnChampionship,
         OnCastle, OnTowers, OnCardFest, OnDailyPresent, OnRating, OnSave, OnCommunication, OnNews, OnCompetitions,
         OnQuests, OnSale, OnGold, OnTestPanel, OnChat, OnForum, OnMail, OnSocial)

  /// Its offers sit on the same object.
  Ref<UIMainMenuSale> sale_controller() const { return object().Get<UIMainMenuSale>(); }
  Ref<UIMainMenuSafe> safe() const { return object().Get<UIMainMenuSafe>(); }

  static int newsCount();
  static int CompetitionsCount();

  // What the server tells.
  void Set();
  static void SetNewsIco();
  void SetNewCommunicationNumber(Label& label, int n);
  void CheckClanInvites();
  void SetQuestsCount(int count);
  void SetPrizesCount(int count);
  void OnHaveDialyPrize(bool active);
  void SetTournamentLives(bool hasStarted, int lives, bool hasReward);
  void SetSale(const std::optional<UISale::PanelData>& sale);
  void SetSafe(const JSONObject& user);
  /// The championship and the clan war take the room of the towers while those are closed.
  void ShowTowers(bool available);
  /// An empty text: nothing is counted down.
  static void ShowCountdown(Label& label, Sprite& back, const std::string& text, int height = kBackHeight,
                            int tallHeight = kTallBackHeight);

  // Taps.
  void OnFightPvP();
  void OnFightPvPBot();
  void OnTournament();
  void OnChampionship();
  void OnCastle();
  void OnTowers();
  void OnCardFest();
  void OnDailyPresent();
  void OnRating();
  void OnSave();
  void OnCommunication();
  void OnChat();
  void OnForum();
  void OnMail();
  void OnNews();
  void OnCompetitions();
  void OnSocial();
  void OnQuests();
  void OnGold();
  void OnTestPanel();
  void OnSale();

  void OnCreated() override;
  void OnEnabled() override;

private:
  Routine SetState(double delay, std::function<void()> action);
  Routine FlyToAdventures();
  static bool HidesBadges();
  void OpenForum(int unread, int forum);
};
