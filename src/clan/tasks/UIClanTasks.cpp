/*
 * Runs the clan tasks screen, with one tab for the tasks and one for the levels of the clan's
 * chest. On opening it draws what is known already and asks for an update at the same time. `Set`
 * spreads `UIClan::panel_data` and its own `panelData` over the header and both tabs, whichever is
 * visible. The chest tab also scrolls to the level reached and marks it with one gradient shared
 * by all its rows.
 */
#include "clan/tasks/UIClanTasks.h"

#include <algorithm>
#include <utility>

#include "base/SafeMath.h"
#include "clan/home/UIClan.h"
#include "clan/requests/ClanRequest.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "text/Times.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"

namespace {

// Diamonds needed for one chest level, the same for each.
constexpr int kDiamondsPerLevel = 100;
constexpr int kTaskIcons = 6;

}  // namespace

void UIClanTasks::OnEnabled() {
  // The id 0 means the player's own clan. The answer comes later, so `Set` below still draws the
  // earlier data.
  Queue("UPDATE_TASKS", &ClanRequest::SendUpdateTasks, 0);
  // Reading the wish also resets it, so a tab asked for by another screen counts for one opening
  // only.
  int tab = std::exchange(tabForOpen, kTasksTab);
  menu->SelectVisual(tab, true);
  HearWhileShown(menu->SelectEvent, [this](int id) { OnChangeMenuHandler(id); });
  Set();
  // Called by hand after the tab was marked and the handler attached, so the content matches the
  // tab from the start.
  OnChangeMenuHandler(tab);
  taskDetail->Close();
  refuseConfirm->Hide();
}

void UIClanTasks::Set() {
  const ClanData& clan = UIClan::panel_data;
  bool hasChest = clan.chestLevel >= 1;
  chestLevel->SetText(std::to_string(clan.chestLevel));
  chestLevel->SetActive(hasChest);
  diamondProgress->SetWidth(hasChest ? 474 : 495);
  woodInfo->SetTerm(hasChest ? "Выполняйте клановые задания, чтобы улучшать сундук клана!"
                             : "Выполняйте клановые задания, чтобы получить Сундук Клана!");
  chestArt->SetArt(UIClanChest::ArtOf(clan.chestLevel));

  // The clan's diamonds are a running total, so the levels already paid for are taken off: 250
  // diamonds at level 2 leave 50, and the bar stands at 0.5. The constant is widened first, so the
  // product is made in 64 bits.
  std::int64_t gathered = clan.diamond - std::int64_t{kDiamondsPerLevel} * clan.chestLevel;
  diamondLabel->SetText(
      Format("{0}: {1}/{2}", Loc::Get("Алмазы"), FormatStringTool::ToStringWithSpaces(gathered), kDiamondsPerLevel));
  diamondProgress->SetValue(static_cast<float>(gathered) / kDiamondsPerLevel);

  tasksBlock->Set(panelData.tasksList);
  // Lets the rest of the game know that some reward is waiting.
  Player::clanTask = std::ranges::any_of(panelData.tasksList, &TaskData::canReward);
  chestBlock->Set(panelData.chestsList);
  // Once the season is over the time stays at 0 instead of going negative.
  std::int64_t left = std::max<std::int64_t>(0, TimeTools::SecondsUntil(panelData.finishTaskSeason));
  bottomChestLabel->SetText(
      Format(Loc::Get("Сундук можно открыть через 0"), StringTools::SecondsToCooldownTwoShortWord(left)));
}

void UIClanTasks::OnChangeMenuHandler(int id) {
  tasksBlock->SetActive(id == kTasksTab);
  bottomTasksBlock->SetActive(id == kTasksTab);
  chestBlock->SetActive(id == kChestTab);
  bottomChestBlock->SetActive(id == kChestTab);
  title->SetTerm(id == kTasksTab ? "Клановые задания" : "Сундук Клана");
  // Has to come before the scrolling below, which adds its offset to the position the view has at
  // that moment.
  scrollView->Reset();
  if (id == kChestTab) ScrollToAvailableChest(2, 8);
}

// Brings the reached chest into view. With bounds 2 and 8 and level 5, it passes the rows with
// indexes 2 to 4 and a margin of 24; up to level 2 nothing moves.
void UIClanTasks::ScrollToAvailableChest(int minItemNumber, int maxItemNumber) {
  int reached = UIClan::panel_data.chestLevel;
  if (reached <= minItemNumber) return;
  auto heightOf = [&](int from, int to) {
    int height = 0;
    // Also bounded by the rows that exist, so a level beyond the list can't read past its end.
    for (int i = from; i < std::min(to, chestBlock->items.Count()); ++i) height += chestBlock->items.At(i).Height();
    return static_cast<float>(height);
  };
  float offset = 24 + heightOf(minItemNumber, std::min(maxItemNumber - 1, reached));
  // From the upper bound on, half the height of the remaining rows and of the space below them is
  // added.
  if (reached >= maxItemNumber) offset += (heightOf(maxItemNumber - 1, chestBlock->items.Count()) + 248) * 0.5f;
  Spring::Begin(scrollView->object(), scrollView->object().position + Vec2{0, offset}, 2);
}

// An id that isn't in the list gives false.
bool UIClanTasks::IsMyTask(int taskId) {
  auto found = std::ranges::find(panelData.tasksList, taskId, &TaskData::taskId);
  return found != panelData.tasksList.end() && found->isMyTask();
}

std::string UIClanTasks::GetIconByTask(const TaskData& data) {
  // Ids outside the range share the outermost icons: 0 gives `icon1`, 9 gives `icon6`.
  return Format("icon{0}", std::clamp(data.taskId, 1, kTaskIcons));
}

Ref<Sprite> UIClanTasks::AddIconToContainer(Object& container, const TaskData& data) {
  std::string icon = GetIconByTask(data);
  // If the right icon is already there it is reused as it is, with whatever material it has;
  // otherwise the container is emptied first.
  if (Ref<Object> shown = container.Find(icon)) return shown->Get<Sprite>();
  for (const Ref<Object>& old : container.Children()) old->Destroy();
  Object& made = Layout::Make(container, "UIClanTasks", icon);
  // The name is what `Find` looks for next time; without it the icon would be built again at each
  // call.
  made.name = icon;
  return made.Get<Sprite>();
}

void UIClanTasks::OnInfo() {
  Taps::Help("information_clanTasks", "СПРАВКА_КЛАНОВЫЕ_ЗАДАНИЯ", HelpData::clanTasksInfoServer);
}

void UIClanTasks::OnClose() { StateMachine::SetState(GameState::Clan); }

// The chest's levels.

void UIClanTasks_ChestBlock::Set(const std::vector<ClanChestLevel>& chest_list) {
  // Hidden first, because only the row of the reached level shows it again. A clan without a chest
  // therefore has no row marked.
  selectGradient->SetActive(false);
  float below = items.Stack(chest_list, [this](UIClanTasks_ChestItem& item, const ClanChestLevel& data) {
    item.Set(*this, data);
    return item.Height();
  });
  bottomInfo->object().position.y = below - 20;
}

void UIClanTasks_ChestItem::Set(UIClanTasks_ChestBlock& chest_block, const ClanChestLevel& data) {
  using Block = UIClanTasks_ChestBlock;
  const ClanData& clan = UIClan::panel_data;
  // The lock goes by the level of the clan, the mark by that of its chest. They are independent,
  // and for the title's colour the lock wins.
  bool isLocked = clan.level < data.levelNeed, isReached = data.level == clan.chestLevel;
  std::string heading = Format(Loc::Get("0 уровень сундука"), FormatStringTool::ToStringWithSpaces(data.level));
  if (isLocked) heading += "\n" + Format(Loc::Get("Требуется 0 уровень клана"), data.levelNeed);
  title->SetText(heading);
  title->color = isLocked ? Block::titleColorWarning : isReached ? Color::Hex(0xffffff) : Block::titleColorNormal;
  ShowDescription(data);

  level->SetText(std::to_string(data.level));
  level->object().position.y = data.withBonus ? -53 : -58;
  // The frames count from 0, so level 1 takes the first.
  levelFrame->SetArt(ArtCollection::GetClanTasksChestFrame(SafeSub(data.level, 1)));
  chest->SetArt(UIClanChest::ArtOf(data.level));

  // 0 stands for a card of the player's choice and 1 for a random one; other values get the text
  // about one card out of three.
  const char* chance = data.countLevelUp == 0   ? "Шанс: +1 улучшение карте на выбор"
                       : data.countLevelUp == 1 ? "Шанс: +1 улучшение случайной карте"
                                                : "Шанс: +1 улучшение 1 карте из 3";
  bonusLabel->SetText(Format(Loc::Get(chance), data.countLevelUp));
  bonusLabel->color = isLocked ? Block::bonusColorDisabled : Block::bonusColorNormal;
  bonusLabel->SetActive(data.withBonus);
  bonusGlow->SetActive(!isLocked);

  mainSprite->SetHeight(data.withBonus ? 162 : 124);
  // Odd and even levels alternate in colour, so neighbouring rows stand apart.
  mainSprite->color = data.level % 2 > 0 ? Block::itemColor1 : Block::itemColor2;
  if (!isReached) return;
  chest_block.selectGradient->object().position = object().position;
  chest_block.selectGradient->SetHeight(Height());
  chest_block.selectGradient->SetActive(true);
}

void UIClanTasks_ChestItem::ShowDescription(const ClanChestLevel& data) {
  // The row may still have the shrinking fit from an earlier call, so it is reset before the lines
  // are counted.
  description->SetFit(Label::Fit::Height);
  description->SetText(
      Format(Loc::Get("По 0 опыта 1-3 картам"), FormatStringTool::ToStringWithSpaces(data.exp), data.countCards));
  bool isLong = description->LineCount() > 1;
  description->object().position.y = isLong ? -86.1f : -83.1f;
  if (!isLong) return;
  // A text of more than one line is squeezed into the height of two: at a font size of 20 that is
  // 40.
  description->SetFit(Label::Fit::Shrink);
  description->SetHeight(2 * description->FontSize());
}
