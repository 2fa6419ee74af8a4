/*
 * Fills the list of clan mates and handles the gifts of cards between them. Set gives each row its
 * mate's record; the row compares it with the record it held before, and a grown number of cards
 * sets off the animation and, for the player's own row, the notice in the lobby. A tap on a row
 * leads to the choice of a card to give, to the screen with the mate's cards, or to watching the
 * mate's fight. What is left to give is read from ClanWarData::Current(), which the rows and the
 * labels share.
 */
#include "competitions/clan_war/lobby/UIFightClanWarPreparing.h"

#include "base/Format.h"
#include "clan/ClanControls.h"
#include "competitions/clan_war/ClanWarRequest.h"
#include "competitions/clan_war/UIClanWar.h"
#include "competitions/clan_war/lobby/UIFightClanWar.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "fight/animation/effects/AnimationFloatingText.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/cards/UICardSelectionCommon.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/effects/MaterialsCollection.h"

using FormatStringTool::ToStringWithSpaces;

// Each time the tab is shown it starts from the list itself, with the cards screen closed and the
// scroll reset.
void UIFightClanWarPreparing::OnEnabled() {
  myCardsScreen->SetActive(false);
  scrollView->Reset();
}

void UIFightClanWarPreparing::Set(const std::vector<UserInfo>& new_list) {
  itemList.Stack(new_list, [](UIFightClanWarPreparing_Item& row, const UserInfo& mate) {
    row.Set(mate);
    return 80;
  });
  SetBottomText();
  SetFooterText();
}

void UIFightClanWarPreparing::SetBottomText() {
  // Anything below 1 counts as nothing left, so zero gives the sentence without a number.
  int left = ClanWarData::Current().countGiveCards;
  bottomLabel->SetText(left < 1 ? Loc::Get("Вы подарили союзникам доступные карты")
                                : Format(Loc::Get("Осталось карт для союзников: 0"), left));
}

void UIFightClanWarPreparing::SetFooterText() {
  footerInfoLabel->SetText(
      Format(Loc::Get("Бонусные карты за задания клана: 0"), ClanWarData::Current().countBonusGiveCards) + "\n\n" +
      Loc::Get("Подаренные карты можно призвать в бою"));
}

void UIFightClanWarPreparing::OpenMyCardsScreen(const UserInfo& user_info) {
  // The link comes first, because the screen draws from the linked record as soon as it is
  // enabled.
  myCardsScreen->SetLink(user_info);
  myCardsScreen->SetActive(true);
}

void UIFightClanWarPreparing::GiveCard(std::int64_t userId, int cardId) {
  // The name of the request carries both ids, so gifts that differ in mate or card have different
  // names: mate 15 and card 7 give "GIVE_CARD_REQUEST 15 7".
  Queue(Format("GIVE_CARD_REQUEST {0} {1}", userId, cardId), &ClanWarRequest::SendGiveCard, userId, cardId);
}

void UIFightClanWarPreparing::OnHelp() { UIClanWar::OpenHelp(); }

void UIFightClanWarPreparing::OnClose() {
  StateHistory::RemoveState(GameState::ClanWar);  // the camp would lead back here at once
  PanelOf<UIFightClanWar>()->SetActive(false);    // so would the lobby itself, which the chat leaves open
  Taps::CloseTo();
}

void UIFightClanWarPreparing::OnAdminStop() { UIClanWarAdminPanel::OnStopClanWarStatic(); }

void UIFightClanWarPreparing::OnAdminStart1() { UIClanWarAdminPanel::OnStartClanWarStatic(true, true); }

// A row --------------------------------------------------------------------------------------------------------------

void UIFightClanWarPreparing_Item::Set(const ClanWarData::UserInfo& data) {
  // The tween goes back to its start on each update, and NewCardHandler restarts it if a card has
  // come.
  buttonCardsTween->ToStart();
  // The comparison needs the old record, so it must stand before m_info.Set. With 2 cards held and
  // 3 in the new data the handler runs; with 3 and 3, or fewer, it doesn't.
  if (m_info.cards < data.cards) NewCardHandler(data);
  m_info.Set(data);

  avatar->SetArt(ArtCollection::GetPlayerAvatar(data.data.avatar_id));
  background->color = ClanControls::RowColor(data.data.user_id);
  nameLabel->SetText(data.data.name);
  rankLabel->SetText(data.data.rank_name());
  prestigeLabel->SetText(ToStringWithSpaces(data.prestige));
  buttonLabel->SetText(Format("{0} / {1}", ToStringWithSpaces(data.cards), ToStringWithSpaces(data.cardsMax)));
  // The rank and the mark of a fight exclude each other: one of the two is shown.
  rankLabel->SetActive(!data.inFight);
  InfightLabel->SetActive(data.inFight);
  // Players can't give cards to themselves, so their own row has no such button.
  buttonAddSprite->SetActive(data.data.user_id != Player::id);
  // Grey for the same two reasons that OnButtonAdd explains in a bubble: this mate is full, or the
  // player has no card left to give.
  MaterialsCollection::SetGrayScale({buttonAddSprite},
                                    data.cards == data.cardsMax || ClanWarData::Current().giveCards.empty());
}

void UIFightClanWarPreparing_Item::NewCardHandler(const ClanWarData::UserInfo& new_data) {
  // New cards are animated in the lobby's three tabs alone; in other states, such as the choice of
  // a card, the row just takes the new numbers.
  GameState state = StateMachine::State();
  if (state != GameState::FightClanWar && state != GameState::ChatClanWar && state != GameState::ClanWarPrepareLog)
    return;
  // The text is "+1" however many cards have come since the last update.
  AnimationFloatingText::Play(*plusOneTarget, 1, "+1", "ClanWarPlusOne", 0);
  buttonCardsTween->Restart();
  const auto& own = ClanWarData::Current().myCards;
  // The last of the player's cards is taken as the one just received. The list is checked first,
  // since back() on an empty vector is undefined.
  if (new_data.data.user_id == Player::id && !own.empty())
    PanelOf<UIFightClanWar>()->giftNotification->SetAndShow(own.back());
}

void UIFightClanWarPreparing_Item::OnButtonAdd() {
  PlayClick();
  // The player's own limit is tested before the mate's, so if both are reached the bubble speaks
  // of the player's.
  if (ClanWarData::Current().giveCards.empty())
    ClanControls::Explain("Вы уже подарили максимальное количество карт!", Bubble::UpLeft);
  else if (m_info.cardsMax == m_info.cards)
    ClanControls::Explain("У игрока уже максимальное количество карт!", Bubble::UpLeft);
  else ShowGiveCards();
}

void UIFightClanWarPreparing_Item::ShowGiveCards() {
  const ClanWarData& war = ClanWarData::Current();
  if (war.giveCards.empty()) return;
  UICardSelectionCommon& choice = *PanelOf<UICardSelectionCommon>();
  choice.Set(
      war.giveCards,
      [mate = m_info.data.user_id](const auto& card) { UIFightClanWarPreparing::GiveCard(mate, card.id); },
      [](const auto&) { StateMachine::SetState(GameState::FightClanWar); });
  // The animation of the choice is given the place of this row's button label in the world.
  choice.SetChooseAnimation(buttonLabel->object().WorldPosition());
  choice.SetLabel(Format(Loc::Get("Выберите карту, которую получит 0"), m_info.data.name));
  choice.SetBottomLabel(Format(Loc::Get("Осталось карт в подарок: 0"), ToStringWithSpaces(war.countGiveCards)));
  // The state changes last, when the choice is filled. It also makes the lobby hide its menu
  // panel.
  StateMachine::SetState(GameState::CardSelectionGiveClanWar);
}

void UIFightClanWarPreparing_Item::OnButtonCards() {
  PlayClick();
  PanelOf<UIFightClanWarPreparing>()->OpenMyCardsScreen(m_info);
}

void UIFightClanWarPreparing_Item::OnViewFight() {
  // Without a fight to watch, the tap is dropped before the click is played.
  if (!m_info.inFight) return;
  PlayClick();
  Queue("DUEL_VIEWONLINE_REQUEST", &FightPvPRequest::SendFightView, FightKinds::ClanWar().traits.viewAddress,
        static_cast<int>(m_info.data.user_id), FightPvPRequest::DUEL_VIEW_ONLINE);
}
