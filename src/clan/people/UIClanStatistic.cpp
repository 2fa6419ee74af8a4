/*
 * Shows what each member has brought the clan, for a chosen tab, period and order. The choice is
 * held by the two menus, with saved values behind them, and by two switches in SettingsStore;
 * CurrentTab, CurrentType and CurrentSort read it anew at each call. A change of it leads to
 * SendActualRequest, which empties the rows and queues a request. Set takes the rows in and
 * SetList draws them in the order they came, since nothing here sorts them.
 */
#include "clan/people/UIClanStatistic.h"

#include <algorithm>

#include "clan/requests/ManagementRequests.h"
#include "data/ArtCollection.h"
#include "engine/system/SettingsStore.h"
#include "net/Queue.h"
#include "platform/DeviceFormats.h"
#include "shell/AudioManager.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "ui/toolkit/controls/Taps.h"

namespace {

using Keys = SaveManager::Keys;
using enum UIClanStatisticMenu::Tab;
using DeviceFormats::ShortDate;

void ShowSwitch(Object& pictures, bool isOn) {
  pictures.Children().at(0)->SetActive(!isOn);
  pictures.Children().at(1)->SetActive(isOn);
}

/// Returns the column, which holds the label and its icon.
Object& ShowColumn(Label& label, bool isShown, const std::string& value) {
  // The parent is shown and moved instead of the label, so that the icon goes along.
  Object& column = *label.object().Parent();
  label.SetText(value);
  column.SetActive(isShown);
  return column;
}

}  // namespace

ClanStat::ClanStat(const JSONObject& json)
    : userId(json.GetLong("userId")),
      clanId(json.GetInt("clanId")),
      name(json.GetString("name")),
      clanRank(json.GetInt("rank")),
      lastGet(json.GetInt("lastGet")),
      online(json.GetBoolean("isOnline")),
      avatarId(json.GetInt("avatarId")),
      gold(json.GetInt("gold")),
      silver(json.GetLong("silver")),
      exp(json.GetInt("exp")),
      diamond(json.GetInt("diamond")),
      clanTasks(json.GetInt("clanTasks")) {}

int UIClanStatistic::CurrentTab() const {
  // The menu holds -1 until a tab is selected. Until then the saved tab counts, or money if none
  // was saved.
  return menu->selected_tab >= 1 ? menu->selected_tab : SaveManager::GetSaveInt(Keys::ClanStatisticTab, kMoney);
}

int UIClanStatistic::CurrentType() const {
  // Period 0 is a real choice, all time, so the test is for 0 and up, where the tabs begin at 1.
  return typeMenu->selectedType >= 0 ? typeMenu->selectedType : SaveManager::GetSaveInt(Keys::ClanStatisticType, 0);
}

// The same string goes out with the request and is compared in Set when rows come in, so a new
// order must be named alike in both. Money and tasks have a switch each; experience has one order.
std::string UIClanStatistic::CurrentSort() const {
  switch (CurrentTab()) {
    case kMoney: return ClanStatisticSilverSort() ? "silver" : "gold";
    case kExperience: return "exp";
    case kTasks: return ClanStatisticTasksSort() ? "clanTasks" : "diamond";
    default: return "gold";
  }
}

bool UIClanStatistic::ClanStatisticSilverSort() { return SettingsStore::GetInt(Keys::ClanStatisticSort) == 1; }
bool UIClanStatistic::ClanStatisticTasksSort() { return SettingsStore::GetInt(Keys::ClanStatisticSortTasks) == 1; }
void UIClanStatistic::OnSilverMode() { Flip(Keys::ClanStatisticSort); }
void UIClanStatistic::OnTasksMode() { Flip(Keys::ClanStatisticSortTasks); }

void UIClanStatistic::Flip(const char* setting) {
  // Whatever isn't 1 counts as off, here as in the two getters, so it flips to 1. The value is
  // stored first because the redraw and the request both read it back.
  SettingsStore::SetInt(setting, SettingsStore::GetInt(setting) == 1 ? 0 : 1);
  SettingsStore::Save();
  ShowSwitches();
  SendActualRequest();
}

void UIClanStatistic::ShowSwitches() {
  ShowSwitch(*silver_toggle, ClanStatisticSilverSort());
  ShowSwitch(*tasks_toggle, ClanStatisticTasksSort());
}

void UIClanStatistic::SendActualRequest() {
  // SetList runs inside this and may hide the loading sign and show a mode button, so the three
  // lines below must follow it.
  RemoveAll();
  loading->SetActive(true);
  silver_mode_go->SetActive(false);
  tasks_mode_go->SetActive(false);
  // On the first call the menus still hold -1; this puts the saved tab and period into them and
  // draws them.
  menu->SelectTab(CurrentTab());
  typeMenu->SelectType(CurrentType());
  // The name tells requests apart by period and order, such as CLAN_STATISTIC_1_silver. The choice
  // is read again when the request runs, so it sends what is chosen by then.
  Queue(Format("CLAN_STATISTIC_{0}_{1}", CurrentType(), CurrentSort()), [] {
    Ref<UIClanStatistic> screen = PanelOf<UIClanStatistic>();
    RequestOf<ClanStatisticRequest>()->Send(screen->CurrentType(), screen->CurrentSort());
  });
}

void UIClanStatistic::Set(const std::vector<Stat>& stats, int type, const std::string& sort) {
  // The tab needs no check of its own, since the three tabs have no order's name in common.
  if (sort == CurrentSort() && type == CurrentType()) SetList(stats, sort);
}

void UIClanStatistic::SetList(const std::vector<Stat>& full_list, const std::string& sort) {
  loading->SetActive(false);
  auto fill = [&](UIClanStatistic_Item& row, const Stat& stat) {
    // Orders other than silver and diamond, the empty one included, give 1. The row tests just for
    // 1, and it matters only to the money columns.
    row.Set(stat, CurrentTab(), sort == "silver" ? 2 : sort == "diamond" ? 3 : 1);
    return Y_delta;
  };
  float last_PosY = items.Stack(full_list, fill, start_PosY);
  silver_mode_go->SetActive(CurrentTab() == kMoney);
  tasks_mode_go->SetActive(CurrentTab() == kTasks);
  // Both can share one place, as no tab shows the two together.
  silver_mode_go->position = tasks_mode_go->position = {0, last_PosY};
}

void UIClanStatistic::OnClose() { Taps::CloseTo({GameState::Clan, GameState::ClanAbout, GameState::ClanTreasury}); }

void UIClanStatistic_Item::Set(const ClanStat& user, int tab, int sortType) {
  using ClanControls::Amount;
  constexpr float kFirstColumn = 65, kSecondColumn = 195;
  my_data = user;
  name_label->SetText(user.name);
  rank_label->SetText(StringTools::GetClanRankName(user.clanRank));
  avatar->SetArt(ArtCollection::GetPlayerAvatar(user.avatarId));
  ClanControls::ShowPresence(*onlineToggle, user.online, user.lastGet);
  bool isGoldFirst = sortType == 1;
  // The currency that sorts the list stands first: by silver, the silver is at 65 and the gold at
  // 195.
  ShowColumn(*goldCount_lbl, tab == kMoney, Amount(user.gold)).position.x = isGoldFirst ? kFirstColumn : kSecondColumn;
  ShowColumn(*silverCount_lbl, tab == kMoney, Amount(user.silver)).position.x =
      isGoldFirst ? kSecondColumn : kFirstColumn;
  ShowColumn(*expCount_lbl, tab == kExperience, Amount(user.exp));
  ShowColumn(*diamondCount_lbl, tab == kTasks, Amount(user.diamond));
  ShowColumn(*tasksCount_lbl, tab == kTasks, FormatStringTool::ToStringWithSpaces(user.clanTasks));
  background->color = ClanControls::RowColor(user.userId);
}

void UIClanStatistic_Item::OnItem() {
  PlayClick();
  ClanControls::OpenProfile(my_data.userId);
}

void UIClanStatisticMenu::SelectTab(int num) {
  // Keeps the index into icons in range even for an odd saved number: 0 becomes 1, 7 becomes 3.
  selected_tab = std::clamp<int>(num, kMoney, kTasks);
  // The count starts at kMoney, so the icons must be in the order of the enum.
  for (int tab = kMoney; const Ref<Widget>& icon : icons) icon->alpha = tab++ == selected_tab ? 1 : 0.6f;
  ClanControls::MoveLight(*light_tween, *icons.at(selected_tab - 1));
  SaveManager::SetSaveInt(Keys::ClanStatisticTab, selected_tab);
}

void UIClanStatisticMenu::Choose(int num) {
  if (selected_tab == num) return;
  PlayClick();
  SelectTab(num);
  PanelOf<UIClanStatistic>()->SendActualRequest();
}

void UIClanStatisticTypeMenu::SelectType(int type) {
  constexpr int kOldest = 4;
  constexpr std::int64_t kOneDay = 24 * 3600;
  // The periods go round: a step past 4 leads to 0, a step below 0 to 4.
  selectedType = type < 0 ? kOldest : type > kOldest ? 0 : type;
  SaveManager::SetSaveInt(Keys::ClanStatisticType, selectedType);
  if (selectedType == 0) return type_label->SetText(Loc::Get("Все время"));

  DateTime today = TimeTools::LocalNow().Date();
  // With Sunday as 0, (day + 6) % 7 is the number of days since Monday: 2 on a Wednesday, 6 on a
  // Sunday. Each earlier week adds 7, so type 3 on a Wednesday goes back 2 + 14 = 16 days.
  DateTime monday = today - ((today.DayOfWeek() + 6) % 7 + 7 * (selectedType - 1)) * kOneDay;
  const char* name = selectedType == 1 ? "Текущая неделя" : selectedType == 2 ? "Прошлая неделя" : "Неделя";
  type_label->SetText(Format("{0}\n{1} - {2}", Loc::Get(name), ShortDate(monday), ShortDate(monday + 6 * kOneDay)));
}

void UIClanStatisticTypeMenu::ChangeType(int type) {
  // The period is selected first, because the request reads it back from this menu, already
  // brought into range.
  SelectType(type);
  PanelOf<UIClanStatistic>()->SendActualRequest();
}
