#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "data/DataPool.h"
#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"
#include "fight/animation/FightAnimation.h"
#include "fight/engine/Fight.h"
#include "fight/screen/cards/UIFightCard.h"
#include "fight/screen/cards/UIFightCardsForResurrectPanel.h"
#include "fight/screen/panels/FightEmotions.h"
#include "fight/screen/panels/UIFightLog.h"
#include "fight/screen/panels/UIFightPlayBackControls.h"
#include "fight/screen/spells/SpellIntroduction.h"
#include "fight/screen/spells/UIFightSpell.h"
#include "fight/screen/table/AnimationFightTimer.h"
#include "fight/screen/table/AutoFightManager.h"
#include "fight/screen/table/FightCentralText_v3.h"
#include "fight/screen/table/FightFacts.h"
#include "fight/screen/table/UIFightFooter.h"
#include "fight/screen/table/UIFightHeader.h"
#include "fight/screen/table/UIFightHelpText.h"
#include "fight/screen/table/UIFightTutorials.h"
#include "shell/PanelPool.h"

class FightPvPEnter_v02;
class UIFightVictory;

/// The table: eight cards, two spells, and the turns of a card fight against a player, the computer or in replay.
///
/// The rules of both sides run here (`gm_my` below, `gm_enemy` above). An own move is played at once and then sent; the
/// server is asked again and again what the other side did, and its moves go through the same rules. When the two
/// disagree, the fight is built anew from the server's latest answer.
///
/// Its code follows a fight: UIFight.cpp sets it up, UIFightMove.cpp makes the player's moves, UIFightTurns.cpp those
/// of the others; then UIFightRestore.cpp, UIFightChoices.cpp and UIFightEnd.cpp. UIFightLook.cpp is only to see.
class UIFight : public Component, public UIRootNode, public FightFacts {
public:
  static constexpr float m_hardTimeOut = 5;  // seconds for the last moves once the server has ended the fight

  Ref<UIFightFooter> fight_footer;
  Ref<Sprite> background;
  Ref<Object> table_root;
  Ref<FightCentralText_v3> text_center_animator;
  Ref<AnimationFightTimer> animation_timer;
  Ref<FightEmotions> fight_emotions;
  Ref<Label> test_interval_label;
  Ref<FightAnimation> fight_animation;
  Ref<UIFightLog> fight_log;  // a panel of its own
  Ref<Label> round_label;
  Ref<UIFight_AutoFightButton> autofightButton;
  Ref<UIFightPlayBackControls> fightPlayback;
  Ref<UIFightCardsForResurrectPanel> resurrectCardsPanel;
  Ref<UIFightSpell> spellBlock, enemySpellBlock;
  Ref<Sprite> shadow_top, curtain;
  Ref<Label> error_text;
  Ref<UIFightTutorials> fightTutorials;
  Ref<SpellIntroduction> spellIntro;
  Ref<Object> troubleSign, adminTools;
  Ref<UIFightVictory> victory_screen;
  FIELDS(UIFight, header, footer, fight_header, fight_footer, background, table_root, text_center_animator,
         animation_timer, fight_emotions, test_interval_label, fight_animation, round_label, button_settings, help_text,
         autofightButton, fightPlayback, resurrectCardsPanel, spellBlock, enemySpellBlock, spellStatsHolder,
         enemySpellStatsHolder, button_unselect, shadow_top, curtain, error_text, fightTutorials, spellIntro,
         tempLogoutButton, previewButtons, troubleSign, adminTools, enter_screen, victory_screen, OnAdminIncMana,
         OnMainPanel, OnLeave, OnSettings, OnFightLog, OnBackgroundClick, OnTempLogout, HideRestoreDialog)

  /// Views 0 to 3 lie below, 4 to 7 above; 2, 3 and 4, 5 are the rows at the middle.
  std::array<Ref<UIFightCard>, 8> card_objects;
  static const std::array<Vec2, 8> card_positions, fall_card_positions;
  static constexpr std::array<int, 8> card_pos_transition{3, 4, 1, 2, 1, 2, 3, 4};  // the position that each view shows

  std::shared_ptr<GameManager> gm_my, gm_enemy;  // the rules of the lower and of the upper side; none before a fight
  Ref<IFightCard> selected_card;                 // what makes the next move
  std::vector<Ref<IFightCard>> targeted_cards;   // on whom, in the order of the taps

  bool is_preview = false;        // an empty table behind another screen
  bool waiting_starting = false;  // the entrance is playing
  bool freezeFight = false;       // by a tutorial
  bool restore_process = false;

  bool MyTurn() const { return gm_my && gm_my->isMyTurn(); }
  bool MyTurnFirst() const { return gm_my && gm_my->isStarter(); }
  int Round() const { return gm_my ? gm_my->getGameRound()->getRound() : 0; }
  int CountStep() const { return gm_my ? gm_my->getGameRound()->getCountStep() : 0; }
  bool IsRoundFinished() const { return gm_my && gm_my->getGameRound()->isFinish(); }
  bool WeSeeMyTurn() const { return TurnWeSeeMy; }
  /// Spells are offered, and the own side has none yet.
  bool HaveSpellsToChoose() const;

  /// Comes before everything else of a new fight: what kind it is decides about the rest.
  static void TakeFacts(Record facts) { running = std::move(facts); }
  void InitFight(std::shared_ptr<Fight> fight, bool preview);
  /// Takes what every answer about the fight says beside the moves.
  void SetJSON(const JSONObject& pvp, const JSONObject& answer);
  void UpdateField();
  void SetRoundLabel(int round);
  void SetResurrectCards(int my, int enemy);
  void SetAllDisabled();
  void UpdateCardVisualization(bool advanced);
  void MoveToFightPositions();
  /// Milliseconds: the fight's clock, and when the present move of each side began.
  void SincTime(std::int64_t currentTime, std::int64_t timeMove, std::int64_t enemyMove);
  void SincTimeSoft(std::int64_t currentTime, std::int64_t timeMove, std::int64_t enemyMove, std::int64_t tolerance);
  /// The server has counted other steps, and has no moves to tell that would explain it.
  bool IsOutOfStep(const JSONObject& pvp) const;

  /// The card or spell (position 0) of a player on the table, and in the rules.
  Ref<IFightCard> GetCard(std::int64_t owner, int position) const;
  Ref<UIFightCard> GetCardObject(int position, bool own) const;
  UserPvpCard* GetCardGM(std::int64_t owner, int position) const;

  void OnCardSelect(IFightCard& card);
  void OnBackgroundClick();
  /// The server hasn't answered to the latest own move yet.
  bool IsMoveOnItsWay() const;
  void ClearSelectedCards(bool dump_glow);
  void ClearAllSelectedCards();
  /// What the player is asked for while no card is chosen: one that moves, or one to summon when none stands.
  std::string FirstChoice() const;
  void ClearEnemyHighlights();
  /// What the player points at, for the opponent to see; and the other way round.
  enum PointingAt { OwnCard = 1, OpponentsCard = 2, Nothing = 3 };
  void ShowEnemyAnimateMove(int action, int position);
  void ChangeDeadCard(IFightCard& card);
  void SetSpell(const UserPvpSpell& spell, bool isEnemy);
  /// The rules have exchanged it.
  void ShowNewSpell(bool isEnemy);

  /// Plays a list of moves that the server told of: the opponent's, and own ones that it made for the player.
  /// False when the rules refuse one; those behind it aren't played.
  bool DoEnemyMove(std::vector<MoveData> moves);
  /// Only writes the moves of a fight that was entered again into its log.
  void RestoreMoves(std::vector<MoveData> moves);
  /// Counts answers in a row that were of no use. After some the player is told, and the server is asked less often.
  void NoteAnswer(bool isOfUse);
  bool AreAnswersBad() const { return badAnswers >= 3; }

  /// Goes on with another state of the fight. A reason is shown for some seconds.
  void RestoreFight(std::shared_ptr<Fight> fight, const std::string& reason);
  static void ForgetPause() { running.was_paused = false; }
  void HideRestoreDialog() { restore_timer = 0; }
  /// The player is at the table, at a window that belongs to it, or on the way there.
  static bool IsNear();
  /// Enters the fight that the player has running, from any screen.
  static void CheckInFight();
  void LockUnlockTimeout() { timeout_locked = false; }
  void StopAutoFight() { autofightManager.Reset(); }

  /// The server has ended the fight.
  static void NoteEnd() { running.FightWasFinishedActualy = true; }
  /// Whether the clan war's clock counts now.
  static void NoteWarClock(const JSONObject& pvp) { running.ClanWarTimerIsActive = pvp.GetBoolean("timer"); }
  /// No spell is offered any more, until the server offers anew.
  static void EndOffer() { running.panel_data.spellsToChoose.clear(); }
  static void SeeTurn(bool isMine);
  void SetFinish(bool bottomPlayerWon);
  void SetSurrenderData(bool enemySurrendered, bool canGiveUp);

  /// An empty table behind another screen.
  void InitAsBackground(FightBackgrounds back);
  void ShowHideHeaderFooter(bool show);
  void HideHeaderFooter();
  /// Whatever the table still shows otherwise than the rules.
  void ShowWhatDiffers();
  void HideAllCards(bool immediate, float duration);
  void SetCardsAlpha(float alpha);
  using CardViews = std::array<Ref<UIFightCard>, 8>;
  static void HideCards(const CardViews& cards);
  void SetSpellsStats(bool isActive, bool isHidden);
  void PlaySpellsStatsHolderAnimation(bool reveal);
  void UpdateCritIcon(bool active);
  void OnLeave();
  void CloseSettings();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnFrame() override;
  void OnLateFrame() override;
  void OnPause(bool paused) override;

private:
  // Parts of the screen -----------------------------------------------------------------------------------------------
  Ref<TweenPosition> header, footer;
  Ref<UIFightHeader> fight_header;
  Ref<Button> button_settings;
  Ref<UIFightHelpText> help_text;
  Ref<TweenAlpha> spellStatsHolder, enemySpellStatsHolder;
  Ref<Sprite> button_unselect;
  Ref<Object> tempLogoutButton;
  Ref<Object> previewButtons;  // the ways out of a fight that is only shown
  Ref<FightPvPEnter_v02> enter_screen;
  // The fight ---------------------------------------------------------------------------------------------------------
  AutoFightManager autofightManager{autofightButton};
  Ref<IFightCard> enemy_selected_card;  // what the opponent is holding
  bool TestUnpauseFlag = false;         // set by a tester: as if the game came back from the background
  bool timeout_locked = false;          // the end of this turn's time was reported
  Ref<IFightCard> GetSelectedCard() const { return selected_card; }
  // Set-up and the server's state -------------------------------------------------------------------------------------
  /// Once, before the table is first seen or filled.
  void InitCards();
  void UpdateCardData(const std::shared_ptr<GameManager>& gm);
  void UpdateSpellData(const std::shared_ptr<GameManager>& gm, bool isEnemy);
  void SetCurrentPlayer();
  void SetAllEmpty();
  /// Restores the fight when the server sees the other side on turn.
  void CheckTurn();
  // The player's moves ------------------------------------------------------------------------------------------------
  void UpdateAllowedTargets();
  void ApplyMove(IFightCard& actor, const std::vector<Ref<IFightCard>>& targets);
  /// False when the rules refuse the move; then nothing happens.
  bool DoMove(const MoveData& move);
  /// One that has been tapped for, or waits in the queue, would still be made in the restored fight.
  void ForgetNextMove();
  /// The move as the fight log shows it: with cards in place of positions.
  MoveData CookMoveData(const MoveData& move) const;
  static UserPvpCard ReturnCardByMoveData(const MoveData& move);
  static int ReturnManaByMoveData(const MoveData& move) { return move.targets.empty() ? 0 : move.targets.front(); }
  void ClearGlows(bool dump_glow);
  void SendMyAnimateMove(int action, int position);
  void SetMana(int value, bool isEnemy);
  void SetResurrectCardForSpell(const JSONObject& spell, const std::shared_ptr<GameManager>& gm);
  void OnAdminIncMana();
  // The others' moves -------------------------------------------------------------------------------------------------
  /// Seconds between two questions to the server.
  float BaseServerUpdateInterval() const;
  void Fight_animation_OnFinishAnimation();
  // Interruptions -----------------------------------------------------------------------------------------------------
  void HardExit();
  void ResetHardTimeOut() { hardTimeOut = m_hardTimeOut; }
  void OnTempLogout();
  // Choices -----------------------------------------------------------------------------------------------------------
  void ShowResurrectChoice(const std::vector<DataPool::Card>& cards, const JSONObject& pvp);
  void ShowSpellSelector(std::vector<UserPvpSpell> spells);
  void SetRandomSpell(const std::vector<UserPvpSpell>& spells);
  // The end -----------------------------------------------------------------------------------------------------------
  void FightFinish();
  // Looks, without effect on the fight (UIFightLook.cpp) --------------------------------------------------------------
  FightBackgrounds GetCurrentBackground(const EnemyData* enemy) const;
  void SetBackground(FightBackgrounds back);
  /// Tells the player what to choose next.
  void UpdateCentralText(bool on_start = false);
  void UpdateDescriptionText() { UpdateDescriptionText(selected_card.get()); }
  void UpdateDescriptionText(IFightCard* card);
  void ResetHeaderFooter();
  static void ShowCards(const CardViews& cards);
  void RemoveShieldsVisualization();
  void RemoveIdleVisualization();
  void OnMainPanel();
  void OnSettings();
  void OnFightLog();

  /// Each side keeps the whole fight alive.
  void TakeFight(const std::shared_ptr<Fight>& fight);
  void ShowWholeField();
  void BeginEntrance();
  void ShowTimeLeft();
  void TakeSpellsToChoose(const JSONObject& pvp);
  void TakeCardsToChoose(const JSONObject& pvp);

  void DescribeCard(const FightCardData& card);
  static DataPool::CardDataShort Summary(const FightCardData& card);
  void ShowWhoMayAct();
  void FitTable();
  void DrawCurtain();
  void WithBars(std::function<void(TweenPosition&)> act);
  Routine FadeCards(float duration);

  void SelectActor(IFightCard& card);
  void SelectTarget(IFightCard& card);
  void TakeEarlyTaps();
  void Refuse(const IFightCard& card);
  /// How many more must be tapped before the move is made. One at least has been.
  int TargetsLeft() const;
  /// Why the card in hand has no target at all; empty when it has one.
  std::string WhyNobody() const;

  /// Plays one move by the rules of its side and writes it down; false when they refuse it.
  bool PlayMove(const MoveData& move, FightLog& log);
  bool PlayToldMove(const MoveData& move, FightLog& log);
  int ValueForLog(const MoveData& move) const;

  void KeepTime();
  void EndWhenPlayedOut();
  void GoOn();
  void AskEveryInterval(const std::string& filter, std::function<void()> question);

  Routine Restoring();
  void ShowRestoredState();
  /// Whatever was waiting or being restored belongs to an earlier fight.
  void EndInterruptions();
  Routine ProcessShowSpellSelector(std::vector<UserPvpSpell> spells);

  std::vector<Ref<IFightCard>> earlyTaps;  // on an own card while the last move still played, and what followed
  std::shared_ptr<Fight> restored;         // waits to be shown
  Routine restoring, choosingSpell;
  int badAnswers = 0;
  float turn_update_timer = 0;
  float hardTimeOut = m_hardTimeOut;
  float restore_timer = 0;
  int sentStep = -1;       // of the latest own move
  bool isEndTold = false;  // events and reports come once a fight
};
