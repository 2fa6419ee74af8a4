#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "base/Cause.h"
#include "base/Event.h"
#include "net/Exchange.h"
#include "reward/screen/GivenReward.h"
#include "reward/screen/RewardAnimationQueue.h"
#include "reward/screen/RewardData.h"
#include "reward/screen/RewardHash.h"
#include "reward/screen/RewardSource.h"
#include "reward/widgets/RewardStage.h"
#include "shell/PanelPool.h"

/// The one screen that shows whatever the player gains. It reads the server's reward, lines up steps for it, plays them
/// on its stage, and then leads back to where the player came from.
///
///     UIReward_v03::Show(answer.GetObject("reward"), RewardSource::Shop, Chest(Chest::SHOP, 2));
///
/// Who has more to say writes it into the `GivenReward`. One that comes while another one shows, or in a fight, waits
/// until it is its turn; the way back is that of the first. A fight prepares its reward long before it starts it:
/// `AddCustomSet`, `Set`, the state `RewardTemp`, `StartReward`.
class UIReward_v03 : public RewardStage, public UIRootNode {
public:
  using Initiator = RewardSource;
  using PanelData = RewardData;
  using RewardBooster = ::RewardBooster;
  using RewardCard = ::RewardCard;
  using RewardChoose = ::RewardChoose;
  using CardsUpChoose = ::CardsUpChoose;
  using AggregateCard = ::AggregateCard;
  using ChoosenCardData = ::ChoosenCardData;
  using RewardPremium = ::RewardPremium;
  using Action = std::function<void()>;

  UIReward_v03();

  /// Opens the screen for a reward that only this answer carries, as soon as it is free. Nothing for no reward.
  static void Show(GivenReward reward);
  static void Show(const JSONObject& reward, Initiator initiator, std::optional<Chest> chest_type = {}) {
    Show({.json = reward, .source = initiator, .chest = chest_type});
  }
  /// Opens it for one that waits. False when there is none, or it is not its turn.
  bool StartNext();

  /// Changes the record that the next `Set` reads from a server's reward, once.
  void AddCustomSet(std::function<void(RewardData&)> function);
  /// Reads and prepares a reward. The same one within ten seconds is dropped, since a fight's may come twice; one that
  /// can't be read throws.
  void Set(const JSONObject& reward, Initiator initiator = Initiator::None);
  /// Prepares a finished record for the source in `initiator_type`.
  void Set(std::shared_ptr<RewardData> data);
  /// Shows it at once, in place of whatever shows there.
  void Open(std::shared_ptr<RewardData> data, std::optional<Chest> chest_type = {});
  /// Without a prepared reward it leads to the main menu. The delay is not used.
  void StartReward(float delay = 0, std::optional<Chest> chest_type = {});

  /// Each runs once, in place of the way back: first the new level's, at a later close the next.
  void SetNewLevelAction(Action action) { newLevelAction = std::move(action); }
  void SetCloseAction(Action action) { closeAction = std::move(action); }
  void SetSafeAction(Action action) { safeAction = std::move(action); }

  // For `AddCustomSet`.
  static void SetTrophyData(RewardData& data, std::optional<TrophyData> trophy_data);
  static void SetSpellData(RewardData& data, RewardSpells spells);
  static void SetStars(RewardData& data, const JSONObject& boss_info);
  static void SetFightStatus(RewardData& data, bool is_win, bool is_draw);
  static void SetNewLevel(RewardData& data, int level_old, int level_new);

  /// So that the record can be shown again without its currencies.
  static void ResetResources();
  /// Asks the server what the safe holds.
  static void SafeRequest();

  void OnChest() override { animationQueue->Skip(); }
  /// The rest of the chests as one list.
  void OnSkipButton() override;
  void OnSkipGacha() override;
  /// The player picked this card of a sale.
  void OnCardClicked(int id, OnAnswer onAnswer);
  void OnCloseReward();
  /// Every widget as it is before a reward.
  void Clear();

  /// Lines up a step, which gets this screen as its first argument if it takes one.
  template <class Step, class... Args>
  Step& Add(Args&&... args) {
    if constexpr (std::is_constructible_v<Step, UIReward_v03&, Args...>)
      return animationQueue->Add<Step>(*this, std::forward<Args>(args)...);
    else return animationQueue->Add<Step>(std::forward<Args>(args)...);
  }
  void AddChooseCards(bool isSaleReward, int type, const std::vector<RewardChoose>& list);
  void AddChooseCards_1fromN(const std::vector<RewardChoose>& list);
  void AddChooseCards_Replacement(const std::vector<RewardChoose>& list);

  void OnEnabled() override;
  void OnFrame() override;
  void OnDisabled() override;

  /// The reward that is prepared or shown, or was shown last.
  static inline std::shared_ptr<RewardData> panel_data;
  static inline bool fromNewbie = false, canSkip = false;

  Initiator initiator_type = Initiator::None;
  Initiator lastSafeInitiatorType = Initiator::None;  // what the visit to the safe follows
  bool reward_was_set = false;                        // prepared, and not yet started
  bool splash_is_shown = false;                       // while steps are lined up: a splash waits to be hidden
  RewardCards allCardsInAnimations;
  std::optional<ChoosenCardData> choosen_card_data;
  RewardHash rewardHash;
  const std::unique_ptr<RewardAnimationQueue> animationQueue =
      std::make_unique<RewardAnimationQueue>([this] { OnCloseReward(); });

private:
  struct Waiting {
    std::shared_ptr<RewardData> data;
    std::optional<Chest> chest;
    Action then;
    bool isSequel;
    Cause::Shared cause = Cause::Share();
  };

  std::shared_ptr<RewardData> Read(const JSONObject& reward, Initiator initiator);
  bool MayStart(const Waiting& next) const;
  /// True as long as the player reads that a new chapter begins.
  bool AnnounceChapter();
  void GoBack();

  std::deque<Waiting> line;
  Subscription stateChanged, lessonChanged;
  std::vector<std::function<void(RewardData&)>> custom_set_functions;
  Action closeAction, newLevelAction, safeAction;
  Initiator openedFor = Initiator::None;  // the first of those that are shown in a row: the way back is its
  int picks = 0;                          // sent for this reward
  bool isClosing = false;                 // the close has run once; it repeats until another screen comes
};
