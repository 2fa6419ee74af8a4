#pragma once

#include <cstdint>
#include <vector>

#include "competitions/clan_war/lobby/UIFightClanWarPreparingMyCards.h"
#include "engine/widgets/Tween.h"
#include "shell/PanelPool.h"

/// A clan mate in the war: the player can give them a card, look at their cards, and watch them fight.
class UIFightClanWarPreparing_Item : public Component {
public:
  Ref<Sprite> avatar, buttonAddSprite, background;
  Ref<TweenScale> buttonCardsTween;
  Ref<Label> nameLabel, rankLabel, InfightLabel, buttonLabel, prestigeLabel;
  Ref<Object> plusOneTarget;
  FIELDS(UIFightClanWarPreparing_Item, avatar, buttonAddSprite, background, buttonCardsTween, nameLabel, rankLabel,
         InfightLabel, buttonLabel, prestigeLabel, plusOneTarget, OnButtonAdd, OnButtonCards, OnViewFight)

  ClanWarData::UserInfo m_info;

  void Set(const ClanWarData::UserInfo& data);
  void OnButtonAdd();
  void OnButtonCards();
  void OnViewFight();

private:
  void NewCardHandler(const ClanWarData::UserInfo& new_data);
  void ShowGiveCards();
};

/// The lobby's first tab: the clan mates who take part, and the cards that they give each other.
class UIFightClanWarPreparing : public Component, public UIPopUpWindow {
public:
  using UserInfo = ClanWarData::UserInfo;
  using GiftCard = ClanWarData::GiftCard;

  Ref<Object> container;
  Ref<ScrollView> scrollView;
  Ref<Label> bottomLabel, footerInfoLabel;
  Ref<UIFightClanWarPreparingMyCards> myCardsScreen;
  FIELDS(UIFightClanWarPreparing, container, scrollView, bottomLabel, footerInfoLabel, myCardsScreen, OnHelp, OnClose,
         OnAdminStop, OnAdminStart1)

  Rows<UIFightClanWarPreparing_Item> itemList{container, "UIFightClanWarPreparing", "mate"};

  void Set(const std::vector<UserInfo>& new_list);
  void SetBottomText();
  void SetFooterText();
  void OpenMyCardsScreen(const UserInfo& user_info);
  static void GiveCard(std::int64_t userId, int cardId);
  void OnHelp();
  void OnClose();
  void OnAdminStop();
  void OnAdminStart1();

  void OnEnabled() override;
};
