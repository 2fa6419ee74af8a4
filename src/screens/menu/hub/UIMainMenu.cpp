/*
 * Turns taps into queued server requests, changes of state or a hint about what is still required,
 * and shows marks and numbers wherever something waits. Answers arrive through the setters, which
 * write straight into the labels and objects, while Set, CheckClanInvites and SetNewsIco read the
 * shared player data instead. OnCreated has to run before OnEnabled, which uses the tween found or
 * made there. SetNewsIco is static and does nothing until OnEnabled has filled inst.
 */
#include "screens/menu/hub/UIMainMenu.h"
#include "competitions/card_festival/CardFestRequest.h"
#include "competitions/championship/ChampionshipRequest.h"
#include "events/towers/UITowersMain.h"
#include "profile/ratings/UIRating.h"
#include "pve/exploration/BossRequests.h"
#include "pve/raids/UIRaid.h"

#include "app/hud/CommonPanelHeader.h"
#include "base/Format.h"
#include "competitions/clan_war/ClanWarRequest.h"
#include "data/Bosses.h"
#include "data/Conf.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "fight/lobby/tournament/TournamentRequests.h"
#include "net/Queue.h"
#include "screens/menu/hub/UIMainBackground.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "shell/AudioManager.h"
#include "shell/BackKey.h"
#include "shell/MainMenu.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/screen/UIShop_v02.h"
#include "shop/starter/UIStarterPack.h"
#include "social/chat/ChatRequestV2.h"
#include "social/forum/ForumRequest.h"
#include "social/forum/UIForum.h"
#include "social/mail/MailRequest.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"
#include "ui/toolkit/labels/CounterController.h"
#include "ui/toolkit/layout/ScreenResizer.h"

namespace {

const PanelData& player = PanelData::current;

constexpr int kFirstLevelOfMarks = 5;
constexpr int kTournamentLeague = 20;  // or better, which is less
constexpr int kPresentLevel = 2;
constexpr double kAfterClick = 0.1;  // seconds, so that the button is seen to move

void Hint(const std::string& text, Bubble::BubbleDir dir, Vec2 offset = {}) {
  Bubble::Set(nullptr, text, 5, dir, offset);
}

/// The server says 1 for several unread threads, else the number of the one.
int Unread(int thread, int count) { return thread == 1 ? count : thread > 1 ? 1 : 0; }

}  // namespace

void UIMainMenu::OnCreated() {
  tweenAlpha = object().GetOrAdd<TweenAlpha>();
  // The fade ends fully transparent; ToStart in OnEnabled and FlyToAdventures takes it back.
  tweenAlpha->to = 0;
  ShowTowers(UITowersMain::panelData.available);
  Hear(ScreenResizer::OnScreenResize, [this] { rightPanel->ResetPositions(); });
}

void UIMainMenu::OnEnabled() {
  inst = this;
  tweenAlpha->ToStart();
  testPanel->SetActive(!Conf::isReleaseVersion());
  PanelOf<CommonPanelHeader>()->SetBackButton(nullptr);
  exit_game_dialog->SetActive(false);
}

int UIMainMenu::newsCount() { return Unread(Player::unreadNews, Player::newNewsId); }
int UIMainMenu::CompetitionsCount() { return Unread(Player::unreadCompetitions, Player::unreadCompetitionsCount); }

void UIMainMenu::Set() {
  rightPanel->SetButtonActive("SaveButton", !player.player_saved);
  CheckClanInvites();
  arenaPlus->SetActive(player.percent_pvp_limit >= 1 && player.level >= kFirstLevelOfMarks);
  newYearController->Set();
  // Comes last because the save button may just have appeared or gone, and the column closes or
  // opens the gap only when it is laid out again.
  rightPanel->ResetPositions();
}

void UIMainMenu::CheckClanInvites() {
  clan_invite->SetActive(false);
  if (player.clan_invite.clan_id == 0) return;
  clan_invite->Set(player.clan_invite);
  // A player who has switched off notifications, or just those about clans, declines at once:
  // OnInviteDecline sends the refusal and leaves the window hidden.
  if (!UIMainMenuSettings::Notifications() || !UINotificationSettings::IsOn(UINotificationSettings::ClanInvitations))
    return clan_invite->OnInviteDecline();
  // Otherwise it would cover a name that is being written, or swallow the back key of the window that covers it. It is
  // looked for again whenever the menu comes back, and each minute.
  clan_invite->SetActive(SeesMainMenu() && !HardButtonsController::HasWindowToClose());
}

void UIMainMenu::SetNewsIco() {
  if (!inst) return;
  // The two buttons are never on together, since news needs newNewsId of at least 1 and
  // competitions need it to be 0. Below level 5 with news waiting, neither is shown.
  inst->btnNews->SetActive(Player::newNewsId >= 1 && player.level >= kFirstLevelOfMarks);
  inst->btnCompetitions->SetActive(Player::unreadCompetitionsCount >= 1 && Player::newNewsId == 0 &&
                                   player.player_saved);
  inst->SetNewCommunicationNumber(*inst->labelMainNewsNew, newsCount());
  inst->SetNewCommunicationNumber(*inst->labelMainCompetitionsNew, CompetitionsCount());
  // The total takes the plain counters and not what Unread makes of them: 2 mails, 1 chat message
  // and newNewsId 3, with the rest at 0, show 6.
  inst->SetNewCommunicationNumber(*inst->labelCommunicationsNew,
                                  Player::newMailsCount + Player::newChatCount + Player::newForumCount +
                                      Player::newNewsId + Player::unreadCompetitionsCount + Player::unreadTickets);
}

/// Nothing distracts a player who has just beaten the first boss.
bool UIMainMenu::HidesBadges() { return Bosses::beaten == 1; }

void UIMainMenu::SetNewCommunicationNumber(Label& label, int n) {
  // The parent is hidden along with its label, so at 0 the old text can stay, unseen.
  label.object().Parent()->SetActive(n >= 1 && !HidesBadges());
  if (n >= 1) label.SetText(std::to_string(n));
}

void UIMainMenu::SetQuestsCount(int count) {
  questsValue->SetText(std::to_string(count));
  questsValue->object().Parent()->SetActive(count > 0);
}

void UIMainMenu::SetPrizesCount(int count) {
  prize_count_label->object().Parent()->SetActive(count >= 1 && !HidesBadges());
  if (count != 0) ShowCount(*prize_count_label, count);
}

void UIMainMenu::OnHaveDialyPrize(bool active) {
  Ref<Object> button = rightPanel->Button("PresentButton");
  // The mark is the button's first child; a layout without the button or the child is passed over.
  // The level is the one OnDailyPresent asks for, so no mark leads to a mere hint.
  if (button && button->ChildCount() > 0) button->Child(0).SetActive(active && player.level >= kPresentLevel);
}

void UIMainMenu::SetTournamentLives(bool hasStarted, int lives, bool hasReward) {
  tournamentLivesValue->SetText(std::to_string(lives));
  tournamentLives->SetActive(hasStarted && lives > 0 && player.level >= kFirstLevelOfMarks);
  tournamentPlus->SetActive(hasReward && player.level >= kFirstLevelOfMarks);
}

void UIMainMenu::SetSale(const std::optional<UISale::PanelData>& sale) { sale_controller()->Set(sale); }

void UIMainMenu::SetSafe(const JSONObject& user) {
  if (!SeesMainMenu()) return;
  safe()->Set(user);
  if (!safe()->needShowSafeAction || !safe()->isPrormoStarted || StateMachine::HasMovedOn()) return;
  // Cleared before opening, so that the next answer doesn't open the safe again. When the check
  // above fails the flag stays set, and a later call can still open it.
  safe()->needShowSafeAction = false;
  safe()->OnSafe();
}

void UIMainMenu::ShowTowers(bool available) {
  towerObject->SetActive(available);
  towerTitle->SetActive(available);
  constexpr int kRow = 608, kGap = 12;
  // The row is centred on 0 and x is the middle of a tile. With the towers, width is (608 - 24) /
  // 3 = 194 and the two tiles stand at -207 and -1, which leaves the right third free. Without
  // them, width is (608 - 12) / 2 = 298 and they stand at -155 and 155.
  int count = available ? 3 : 2, width = (kRow - (count - 1) * kGap) / count;
  float x = static_cast<float>(width - kRow) / 2;
  for (Widget* back : {spriteChampionshipBack.get(), spriteClanWarBack.get()}) {
    Object& tile = *back->object().Parent();
    tile.widget()->SetWidth(width);
    tile.position.x = x;
    x += static_cast<float>(width + kGap);
  }
}

void UIMainMenu::ShowCountdown(Label& label, Sprite& back, const std::string& text, int height, int tallHeight) {
  label.SetText(text);
  back.SetHeight(text.empty() ? height : tallHeight);
}

// The ways to play.

void UIMainMenu::OnFightPvP() {
  PlayClick();
  Queue(RequestTypes::FightEnter);
}

void UIMainMenu::OnFightPvPBot() {
  PlayClick();
  // A raid that runs and is marked as finished comes first; then no map is asked for and no flight
  // begins.
  if (UIRaid::raidData.IsRun() && UIRaid::raidData.finish) return UIRaid::OpenOverMap();
  Queue(RequestTypes::Exploration);
  // The request is queued before the flight starts, because FlyToAdventures stops waiting for the
  // map once the request is neither queued nor in process.
  if (SeesMainMenu()) FlyToAdventures();
}

/// The view flies off while the map is loaded, and is back at once when it can't be had, or is no longer wanted.
Routine UIMainMenu::FlyToAdventures() {
  Ref<UIMainBackground> background = PanelOf<UIMainBackground>();
  background->AnimateToAdventures();
  auto isMapComing = [] {
    return (ExplorationRequest::in_process || ActionManager::HasRequest(RequestTypes::Exploration)) &&
           !StateMachine::HasMovedOn();
  };
  // One frame passes before the first test. The loop then holds while the flight lasts, even if
  // the map is already there, and while the map is still coming, unless the player has moved on.
  do co_await NextFrame();
  while (UIMainBackground::IsFlying() || isMapComing());
  background->OnEnabled();
  tweenAlpha->ToStart();
}

void UIMainMenu::OnTournament() {
  PlayClick();
  if (player.maxLeague <= kTournamentLeague) return Queue("TOURNAMENT_REQUEST", &FightTournamentRequest::Send);
  Hint(Format(Loc::Get("Для участия в турнире необходимо достичь 0 лиги на арене"), kTournamentLeague), Bubble::UpRight,
       {30, -30});
}

void UIMainMenu::OnChampionship() {
  PlayClick();
  ChampionshipRequest::Open();
}

void UIMainMenu::OnCastle() {
  PlayClick();
  if (Player::inClan()) ClanWarRequest::Open();
  else Hint(Loc::Get("Чтобы участвовать в Битве Кланов, вы должны находиться в клане"), Bubble::UpLeft, {0, -60});
}

void UIMainMenu::OnTowers() {
  if (UITowersMain::panelData.available) Queue("TOWERS_REQUEST", &TowersRequest::Send, nullptr);
  else Hint(Loc::Get("Башни недоступны"), Bubble::UpLeft);
}

void UIMainMenu::OnCardFest() { Queue("CARDFEST_REQUEST", &CardFestRequest::Send); }

// The columns.

void UIMainMenu::OnDailyPresent() {
  PlayClick();
  if (player.level >= kPresentLevel) return UIShop_v02::ScrollToGifts();
  Hint(Format(Loc::Get("Требуется 0 уровень игрока. Сражайся в Приключениях, чтобы поднять уровень!"), kPresentLevel),
       Bubble::UpLeft, {0, -60});
}

void UIMainMenu::OnRating() {
  PlayClick();
  UIRating::Open(SaveManager::GetSaveInt(SaveManager::Keys::RatingTab, UIRating::kCards));
}

void UIMainMenu::OnSave() {
  PlayClick();
  SetState(kAfterClick, [] { StateMachine::SetState(GameState::SavePlayer); });
}

void UIMainMenu::OnCommunication() {
  PlayClick();
  SetState(kAfterClick, [] { StateMachine::SetState(GameState::CommunicationPanel); });
}

void UIMainMenu::OnChat() {
  PlayClick();
  ChatRequestV2::Open(false);
}

void UIMainMenu::OnForum() {
  PlayClick();
  ForumRequest::Open();
}

void UIMainMenu::OnMail() {
  PlayClick();
  MailRequest::Open();
}

void UIMainMenu::OnNews() {
  PlayClick();
  UIForum::entrance = GameState::CommunicationPanel;
  OpenForum(Player::unreadNews, kNewsForum);
}

void UIMainMenu::OnCompetitions() {
  PlayClick();
  // The entrance is static and may still hold what OnNews left there, so it is cleared before it
  // is set for an unsaved player alone.
  UIForum::entrance.reset();
  if (!player.player_saved) UIForum::entrance = GameState::CommunicationPanel;
  OpenForum(Player::unreadCompetitions, kCompetitionsForum);
}

// A larger number than 1 is the thread itself, so 57 opens topic 57, while 1 opens the whole
// forum. With 0 nothing opens.
void UIMainMenu::OpenForum(int unread, int forum) {
  if (unread == 1) ForumRequest::OpenForum(forum);
  else if (unread > 1) ForumRequest::OpenTopic(unread);
}

void UIMainMenu::OnSocial() { PlayClick(); }

void UIMainMenu::OnQuests() {
  PlayClick();
  Queue(RequestTypes::QuestDaily);
}

void UIMainMenu::OnGold() {
  PlayClick();
  UIShop_v02::ScrollToGold();
}

/// For builds in the making only.
void UIMainMenu::OnTestPanel() {
  if (!Conf::isReleaseVersion()) StateMachine::SetState(GameState::TestListPanel);
}

void UIMainMenu::OnSale() {
  PlayClick();
  const auto& sale = UISale::panel_data;
  // Without a sale, or with one that isn't a starter pack, the tap leads to the shop. The tab is
  // selected in the callback, after the switch to the shop's state.
  if (!sale || !sale->isStarterPack)
    return Queue("shop_main", &ShopMainRequest::Send, [] {
      StateMachine::SetState(GameState::Shop);
      UIShop_v02::inst()->menu->Select(UIShop_v02::MainTab);
    });
  PanelOf<UIStarterPack>()->Set();
  StateMachine::SetState(GameState::StarterPack);
}

// Both parameters are taken by value so that the coroutine keeps its own copies across the wait; a
// reference to the caller's temporary function would dangle by then.
Routine UIMainMenu::SetState(double delay, std::function<void()> action) {
  co_await Seconds(delay);
  action();
}
