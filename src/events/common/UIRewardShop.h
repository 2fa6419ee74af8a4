#pragma once

#include <memory>
#include <optional>

#include "engine/widgets/Scroll.h"
#include "events/common/RewardShopData.h"
#include "events/common/UIPrizeView.h"
#include "events/common/UIProgressViewBase.h"
#include "reward/screen/GivenReward.h"
#include "ui/text/VUILabel.h"
#include "ui/toolkit/labels/PriceLabel.h"

/// One step of a token track: the tokens that it needs, its prizes, and the button that collects them.
class UIRewardForTokensView : public Component {
public:
  Ref<Label> TokensAmountLabel;
  Ref<Sprite> tokenIcon;
  Ref<Object> Resources, RewardReceivedText, CollectButton, Highlight, LastElementGlow, Sparks;
  Ref<UIPrizeView> ResourceReward1, ResourceReward2;
  FIELDS(UIRewardForTokensView, TokensAmountLabel, tokenIcon, Resources, RewardReceivedText, CollectButton, Highlight,
         LastElementGlow, Sparks, ResourceReward1, ResourceReward2, OnTakeReward)

  /// Throws unless the step has one or two prizes.
  void Set(std::shared_ptr<RewardForTokensData> elementData, ProgressViewElementContext context);
  void OnTakeReward();
  void TakingReward(bool withAnim);

private:
  Routine FlyPrizes();

  std::shared_ptr<RewardForTokensData> _elementData;
  std::optional<std::pair<Vec2, Vec2>> prizePlaces;  // as in the layout
};

/// The token track.
class UIRewardProgressView : public UIProgressViewBase<UIRewardForTokensView, std::shared_ptr<RewardForTokensData>> {
public:
  Ref<ScrollView> scrollView;
  FIELDS(UIRewardProgressView, layout, ProgressLineBackground, ProgressLineForeground, scrollView)

  UIRewardProgressView() : UIProgressViewBase("UIRewardProgressView") {}
  void OnEnabled() override { scrollView->ResetSoon(); }
};

/// One thing that an event sells for its tokens.
class UIRewardShopLot : public Component {
public:
  Ref<Sprite> rewardArt;
  Ref<Label> rewardAmount;
  Ref<PriceLabel> price;
  Ref<Object> BubbleTarget;
  FIELDS(UIRewardShopLot, rewardArt, rewardAmount, price, BubbleTarget, OnBuy)

  std::shared_ptr<IRewardShopLot> RewardShopData;

  /// None hides it.
  void Set(std::shared_ptr<IRewardShopLot> lot);
  void OnBuy();
};

/// An event's tokens, its track and its three lots. The event's screen derives from it or holds one, and adds its
/// scenery and title.
class UIRewardShop : public Component {
public:
  Ref<UIRewardProgressView> progressView;
  Ref<UIRewardShopLot> Lot1, Lot2, Lot3;
  Ref<VUILabel> tokensLabel, tokensAllLabel;
  FIELDS(UIRewardShop, progressView, Lot1, Lot2, Lot3, tokensLabel, tokensAllLabel, OnClose, OnInfo)

  /// Each view has its own: two events may run at once.
  std::shared_ptr<IRewardShopData> data;

  void Set(std::shared_ptr<IRewardShopData> shown);
  /// The server has granted a step: resources fly from it, anything else goes to the reward screen.
  void OnRewardReceived(int rewardId, const JSONObject& reward, GivenReward::PickCard pickCard = {});
  void OnClose();
  void OnInfo();
};
