/*
 * Fills the achievements screen from two separate answers of the phone's game service: the
 * player's states and the descriptions. A request starts both loads, waits frame by frame until
 * both are in, joins them by id and hands the result to the list. The joined map is sorted by id,
 * so the game's own id list decides which rows appear and in what order.
 */
#include "pve/presents/UIAchievements.h"

#include <algorithm>

#include "app/services/SocialPlatforms.h"
#include "base/Format.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"

void UIAchievements_Item::Set(const AchieveData& data) {
  nameLabel->SetText(data.title);
  textLabel->SetText(data.description_unachieved);
  completeMark->SetActive(data.completed);
  progressLabel->SetActive(!data.completed);
  progressLabel->SetText(Format(Loc::Get("0 опыта"), data.points));
}

void UIAchievements::RequestData() {
  // A load that still waits is stopped first, so that it can't fill the screen after this one.
  load.Stop();
  load = RequestData_Process(*this);
}

Routine UIAchievements::RequestData_Process(Ref<UIAchievements> screen) {
  struct Loaded {
    std::optional<std::vector<GameServices::Achievement>> states;
    std::optional<SocialPlatformsController::Descriptions> descriptions;
  };
  auto loaded = std::make_shared<Loaded>();  // the service may answer when nobody waits any more
  screen->loading->SetActive(true);
  screen->nothing->SetActive(false);
  SocialPlatformsController::LoadAchievements([loaded](const auto& list) { loaded->states = list; });
  SocialPlatformsController::LoadAchievementsDescriptions([loaded](const auto& list) { loaded->descriptions = list; });
  while (!loaded->states || !loaded->descriptions) co_await NextFrame();
  screen->Set(CookAchievementsData(*loaded->states, *loaded->descriptions));
  screen->loading->SetActive(false);
}

UIAchievements::Achievements UIAchievements::CookAchievementsData(
    const std::vector<GameServices::Achievement>& states,
    const std::vector<GameServices::AchievementDescription>& descr) {
  Achievements all;
  for (const auto& one : descr)
    all[one.id] = {one.id, one.title, one.unachievedDescription, one.achievedDescription, one.points};
  for (const auto& state : states) {
    auto found = all.find(state.id);
    // The descriptions decide what exists: a state without one has no title to show and is
    // dropped. An achievement without a state stays at 0 percent and not completed.
    if (found == all.end()) continue;
    found->second.progress = static_cast<int>(std::clamp(state.percentCompleted, 0.0, 100.0));
    found->second.completed = state.completed;
  }
  return all;
}

void UIAchievements::Set(const Achievements& dict) {
  std::vector<AchieveData> known;
  for (const std::string& id : AchievementList::googleList())
    if (dict.contains(id)) known.push_back(dict.at(id));
  m_itemList.Stack(known, [this](UIAchievements_Item& item, const AchieveData& data) {
    item.Set(data);
    return m_itemsOffset;
  });
  // With no rows to show, the notice stands in their place.
  nothing->SetActive(known.empty());
}

void UIAchievements::OnClose() { Taps::CloseTo(); }
