/*
 * Turns a league answer into rows, a season note and a countdown, and keeps them current while the
 * screen is shown. `Set` stores the data and brings up the rows; the frame callback then counts
 * down from the timer set there, and when it runs out asks for the list again, which comes back
 * through `Set`. Widgets in `item_list` match the data's rows by index, so scrolling relies on
 * `InitItems` having run for the current data.
 */
#include "fight/lobby/league/UILeagueReward.h"

#include <algorithm>

#include "base/Format.h"
#include "fight/lobby/league/LeagueRewardRequest.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

constexpr float kRowStep = 235;

}  // namespace

UILeagueReward::PanelData::PanelData(const JSONObject& answer)
    : item_list(ReadList<LeagueItemData>(answer.GetArray("leagueRewards"))) {
  JSONObject season = answer.GetObject("seasonReward");
  keys = season.GetInt("keys");
  available_reward = season.GetBoolean("reward");
  reward_date = season.GetString("leagueRewardDate");
  reward_time = season.GetInt("leagueRewardTime");
  league_reward_date_season = season.GetString("leagueRewardDateSeason");
}

void UILeagueReward::Set(PanelData data) {
  panel_data = std::move(data);
  main_title->SetText(Format(Loc::Get("Награда за сезон"), panel_data.league_reward_date_season));
  keysCount->SetText(FormatStringTool::ToStringWithSpaces(panel_data.keys));
  // Has to precede `ShowCountdown`, which reads this timer.
  timerCooldown.SetCooldown(panel_data.reward_time);
  // Cleared so that a time already at zero doesn't ask for the list again at once; only a
  // countdown seen running may do that.
  isWaitTimer = false;
  bool isReady = panel_data.available_reward, hasDate = !panel_data.reward_date.empty();
  if (hasDate) ShowDate();
  else ShowCountdown();
  note_mark->SetActive(isReady);
  note_rays->SetActive(isReady);
  note_date_big_label->SetActive(!isReady && hasDate);
  note_date_small_label->SetActive(!isReady);
  note_date_small_label->object().position.y = hasDate ? -24 : 0;
  InitItems();
}

void UILeagueReward::ShowDate() {
  constexpr std::string_view kBreak = "[br]";
  int number = 0;
  std::string word;
  // "5[br]days" is cut at 1 into "5", read as the number, and from 5 on into "days", the word. The
  // last piece is handled before the loop sees that no break was found. With several numbers or
  // words the last one wins, and without a number 0 is shown.
  for (std::size_t from = 0, to = 0; to != std::string::npos; from = to + kBreak.size()) {
    to = panel_data.reward_date.find(kBreak, from);
    std::string part = panel_data.reward_date.substr(from, to - from);
    if (int read = 0; FormatStringTool::TryParseWithSpaces(part, read)) number = read;
    else word = part;
  }
  note_date_big_label->SetText(std::to_string(number));
  note_date_small_label->SetText(word);
}

void UILeagueReward::ShowCountdown() {
  // With a date the small label holds its word, which the call on each frame must not overwrite.
  if (!panel_data.reward_date.empty()) return;
  int seconds = timerCooldown.cooldown();
  if (seconds < 1) {
    note_date_small_label->SetText("");
    // The exchange lowers the flag, so the frames that follow at zero send no further requests.
    if (std::exchange(isWaitTimer, false)) RequestOf<LeagueRewardRequest>()->SendAtOnce();
    return;
  }
  isWaitTimer = true;
  // Both round down, but the last minute never reads 0: 30 seconds show 1 minute, 5400 seconds
  // show 1 hour.
  int hours = seconds / 3600, minutes = std::max(1, seconds / 60);
  note_date_small_label->SetText(hours < 1 ? Format(StringTools::GetProperNumeralString_MinutesLeft(minutes), minutes)
                                           : Format(StringTools::GetProperNumeralString_HoursLeft(hours), hours));
}

void UILeagueReward::InitItems() {
  const auto& rows = panel_data.item_list;
  // Rows are only ever added; a shorter list hides the surplus below and keeps it for later.
  while (item_list.size() < rows.size()) {
    Object& row = items_root->AddInactiveChild("row" + std::to_string(item_list.size() + 1));
    // Rows hang downward from 0, so the fourth one lies at -705.
    row.position = {0, -kRowStep * static_cast<float>(item_list.size())};
    item_list.emplace_back(row.Add<LeagueRewardItem>());
  }
  for (std::size_t k = 0; k < item_list.size(); ++k) {
    item_list[k]->SetActive(k < rows.size());
    if (k >= rows.size()) continue;
    item_list[k]->Set(rows[k]);
    // Overwritten for each row shown, so it ends up 150 below the last of them.
    info->position = item_list[k]->object().position - Vec2{0, 150};
  }
}

void UILeagueReward::AnchorLeftLineToItem(const LeagueRewardItem& item) {
  // A row's y is zero or negative, so its negation is the length of the line down to it.
  leftLine->SetHeight(static_cast<int>(-item.object().position.y));
  leagueBackGlow->object().position.y = item.object().position.y;
}

void UILeagueReward::OnEnabled() {
  // The flag is spent by one return to the screen; the next time it scrolls again.
  if (!std::exchange(isUseReward, false)) ScrollWhenShown();
}

Routine UILeagueReward::ScrollWhenShown() {
  co_await FrameEnd();
  ScrollToInterestingElement();
}

void UILeagueReward::ScrollToInterestingElement() {
  constexpr float kStrength = 10;
  int count = static_cast<int>(panel_data.item_list.size()), row = 0;
  while (row < count && !item_list[row]->my_data.available && !item_list[row]->myLeagueFrame->IsActive()) ++row;
  Object& view = my_scroll_view->object();
  // The top is found by resetting the view, then the view is put back, so that the spring starts
  // from where the list stood.
  Vec2 before = view.position;
  my_scroll_view->Reset();
  // The list stays at the top when no row stands out, when the first one does, or when there are
  // fewer than three rows.
  if (row < 1 || row == count || count < 3) return;
  Vec2 top = view.position;
  float range = my_scroll_view->Bounds().Height() - view.panel()->clipSize.y;
  my_scroll_view->MoveBy(before - top);
  // Stops at the third row from the end: with 10 rows and row 9 wanted, row 7 gives 1645 + 20 =
  // 1665. The spring's target is then held between 0 and the range, so it can't run past the
  // content.
  float way = -item_list[std::min(count - 3, row)]->object().position.y + 20;
  Spring::Begin(view, top + Vec2{0, std::max(0.f, std::min(way, range))}, kStrength);
}

// Hidden rows keep the data of an earlier, longer list, so a row must be active to count.
Ref<LeagueRewardItem> UILeagueReward::GetFirstItemWithReward() const {
  for (const auto& row : item_list)
    if (row->object().IsActive() && row->my_data.available) return row;
  return nullptr;
}

void UILeagueReward::LeagueRewardTaked(int id, int legend_rating, bool withAnim) {
  for (const auto& row : item_list)
    if (row->my_data.Is(id, legend_rating)) return row->TakingReward(withAnim);
}

bool UILeagueReward::IsAnyRowTaking() const {
  // Out of sight nothing flies on.
  return object().IsActiveInScene() &&
         std::ranges::any_of(item_list, [](const auto& row) { return row->TakingRewardIsProcess; });
}

void UILeagueReward::OnTakeReward() {
  if (!panel_data.available_reward)
    return Bubble::Set(note_date_big_label, Loc::Get("Награду за сезон можно будет забрать в конце сезона"), 5,
                       Bubble::DownLeft, {0, 7});
  // A second tap while a request is out is dropped, so the reward isn't asked for twice.
  if (LeagueRewardRequest::in_process) return;
  PlayClick();
  Queue("take_season_reward", &LeagueRewardRequest::SendSeasonReward);
  AudioManager::Play(AudioList::RewardResourcesPick);
}

void UILeagueReward::OnInfo() { Taps::Help("information_league", "СПРАВКА_ЛИГИ", "leaguesInfo"); }

void UILeagueReward::OnClose() {
  PlayClose();
  // After a real close the next opening scrolls to the row of interest again.
  isUseReward = false;
  StateMachine::SetState(GameState::FightPvPWait_v02);
}
