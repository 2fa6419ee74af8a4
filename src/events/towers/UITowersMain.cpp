/*
 * Draws the towers on a chapter's map and fetches their state from the server. An answer is turned
 * into panel data, which sets the background, the places and each tower widget before the state
 * changes. A tapped tower passes its data to the detail panel and then switches to it. Chapters
 * count from 1 here, while the lists behind them count from 0.
 */
#include "events/towers/UITowersMain.h"

#include <algorithm>

#include "base/Format.h"
#include "events/towers/UITowerDetailed.h"
#include "pve/exploration/UIExploration.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Times.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"

void UITower::Set(TowerPtr data) {
  m_data = std::move(data);
  // Read through the member, because the parameter has just been moved from and is empty.
  const TowerData& tower = *m_data;
  flag->SetActive(tower.finished);
  // Progress is shown only during a climb, as in "Name 3/10"; an unopened or finished tower shows
  // its name alone.
  const bool isClimbed = tower.opened && !tower.finished;
  towerName->SetText(isClimbed ? Format("{0} {1}/{2}", tower.TowerName(), tower.currentStage, tower.StageMax())
                               : tower.TowerName());
  timer->SetText(StringTools::SecondsToLongCooldown(static_cast<double>(tower.SecondsLeft())));
}

void UITower::OnOpen() {
  if (!m_data) return;
  PlayClick();
  PanelOf<UITowerDetailed>()->Set(m_data);
  StateMachine::SetState(GameState::TowerDetailed);
}

void UITower::OnPortal() {
  PlayClick();
  StateMachine::SetState(GameState::MainMenu);
}

void UITowersMain::Set(PanelData data) {
  panelData = std::move(data);
  const int chapter = panelData.backgroundId;
  m_background->SetArt(GetBackground(chapter));
  // A chapter outside the list leaves the height as it was, though the background still falls back
  // to the nearest chapter.
  if (const auto& chapters = PanelOf<UIExploration>()->chapters; chapter >= 1 && chapter <= std::ssize(chapters))
    m_background->SetHeight(chapters[chapter - 1]->sprMap->Height());

  const std::vector<Vec2> positions = GetPositions(chapter);
  for (std::size_t i = 0; i < towersList.size(); ++i) {
    // The two lists may differ in length from the widgets. A widget without a place stays where it
    // is, and one without a tower keeps its former data.
    if (i < positions.size()) towersList[i]->object().position = positions[i];
    if (i < panelData.towers.size()) towersList[i]->Set(panelData.towers[i]);
  }
}

std::string UITowersMain::GetBackground(int chapter) {
  const auto& chapters = PanelOf<UIExploration>()->chapters;
  // With 5 chapters, 0 gives index 0 and 9 gives index 4.
  return UIExplorationChapter::resourseFolder +
         chapters[std::clamp(chapter, 1, static_cast<int>(chapters.size())) - 1]->mapSpriteName;
}

std::vector<Vec2> UITowersMain::GetPositions(int chapter) const {
  // Without any sets, or for chapter 0 and below, three default positions are returned.
  if (towersPositionList.empty() || chapter <= 0) return std::vector<Vec2>(3);
  // Chapters past the last set share it: with 3 sets, chapter 5 uses index 2.
  const Object& set = *towersPositionList[std::min<std::size_t>(chapter, towersPositionList.size()) - 1];
  std::vector<Vec2> positions;
  for (const Ref<Object>& place : set.Children()) positions.push_back(place->position);
  return positions;
}

void UITowersMain::OnInfo() { Taps::Help("information_towers", "СПРАВКА_БАШНИ", HelpData::TowersInfoServer); }

void TowersRequest::Send(std::function<void()> finishAction) {
  Process(Get("/api/tower"), RequestType::NONE, std::move(finishAction));
}

void TowersRequest::SendOpenTower(int towerId) {
  Process(Get("/api/tower/openTower", {{"towerId", towerId}}), RequestType::OPEN_TOWER, nullptr);
}

Routine TowersRequest::Process(ApiCall call, RequestType type, std::function<void()> finishAction) {
  Answer answer = co_await Exchange(std::move(call), type == RequestType::NONE ? kRead : kWrite);
  if (!answer) co_return;
  // An answer without this object leaves the panels and the state alone, but the finish action
  // below still runs.
  if (JSONObject towers = answer.GetObject("tower")) {
    PanelOf<UITowersMain>()->Set(UITowersMain::PanelData(towers));
    // Opening a tower refreshes the detail panel and doesn't switch the state; a plain request
    // leads to the map. Both need the new panel data set first.
    if (type == RequestType::OPEN_TOWER) PanelOf<UITowerDetailed>()->ResetTower();
    else StateMachine::SetState(GameState::Towers);
  }
  if (finishAction) finishAction();
}
