/*
 * Fills a scrolling table with a row for each level record of a card and marks the rows of its own
 * level and the tournament one. Set stores the data, sorts it in place and builds the rows, noting
 * in cur_item which one holds the own level. MoveToCurrent reads cur_item when the panel is
 * enabled, so Set has to come first for the table to open at the right row.
 */
#include "cards/collection/info/UICardInfoDetailed.h"

#include <algorithm>

#include "cards/collection/info/UIBigCardInfo.h"
#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "engine/layout/Layout.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"

namespace {
constexpr int kLevelRow = 89, kStatusLine = 17;
}

void UICardInfoDetailed::Set(PanelData data) {
  panel_data = std::move(data);
  UpdateLines();
  card_name->SetText(CardDataCollection::GetCard(panel_data.id, 0, 1, 0, 0).name);
  card_avatar->SetArt(ArtCollection::GetCardAvatar(panel_data.id));
  card_level->SetText(std::to_string(panel_data.level));
  level_object->SetActive(panel_data.level > 0);
}

void UICardInfoDetailed::UpdateLines() {
  std::vector<LevelData>& levels = panel_data.card_level_data;
  std::ranges::sort(levels, SortByLevel);
  int count = static_cast<int>(levels.size());
  // Ten levels with separate own and tournament rows give 89 * 10 + 17 * 2 = 924; when one row is
  // both, 907.
  vertical_line->SetHeight(kLevelRow * count + kStatusLine * (panel_data.level == panel_data.level_tournament ? 1 : 2));
  cur_item = -1;
  int index = 0;
  lines.Stack(levels, [&](UIStatLine& line, const LevelData& level) {
    using enum UIStatLine::LineType;
    // cur_item is set only after this test, so the row right after the own level is the one that
    // finds it at index - 1. The first row matches the initial -1 too, but index == 0 is tested
    // before that.
    bool isCurrent = level.level == panel_data.level, isBelowCurrent = cur_item == index - 1;
    line.Set(level, isCurrent, index == 0 ? none : isCurrent || isBelowCurrent ? bright : normal);
    if (isCurrent) cur_item = index;
    ++index;
    return kLevelRow + (isCurrent || level.is_tournament ? kStatusLine : 0);
  });
}

void UICardInfoDetailed::MoveToCurrent() {
  scroll_view->Reset();
  float hidden = std::max(0.f, vertical_line->Size().y - scroll_view->object().panel()->clipSize.y);
  // Leaves three rows in view above the own level: cur_item 5 scrolls by 178. Smaller indexes, and
  // -1 when no row matches, clamp to 0.
  scroll_view->MoveBy({0, std::clamp(static_cast<float>(kLevelRow * (cur_item - 3)), 0.f, hidden)});
}

void UICardInfoDetailed::OnInfo() { PanelOf<UIBigCardInfo>()->OnInfo(); }

void UICardInfoDetailed::OnClose() {
  SetActive(false);
  StateMachine::SetState(StateHistory::GetLastState({GameState::CardInfo, GameState::ShopCardUpgrade}));
}

void UIStatLine::Set(const UICardInfoDetailed::LevelData& data, bool is_current, LineType line_type) {
  level->SetText(std::to_string(data.level));
  attack->SetText(std::to_string(data.attack));
  health->SetText(std::to_string(data.health));
  skill->SetText(std::to_string(data.skill));
  skill_root->SetActive(data.skill > 0);
  for (const Ref<Sprite>& icon : {attack_icon, health_icon, skill_icon}) icon->alpha = is_current ? 1 : 0.45f;
  pin_line->SetActive(line_type == LineType::normal);
  pin_line_bright->SetActive(line_type == LineType::bright);
  level_root->scale = is_current ? Vec2{1.15f, 1.15f} : Vec2{1, 1};

  bool hasStatus = is_current || data.is_tournament;
  background->SetActive(data.level % 2 == 0);
  // Has to agree with the height that UpdateLines returns for the same row.
  background->SetHeight(kLevelRow + (hasStatus ? kStatusLine : 0));
  status_label->SetActive(hasStatus);
  status_label->SetTerm(!is_current          ? "Турнирный уровень"
                        : data.is_tournament ? "Текущий и турнирный уровень"
                                             : "Текущий уровень");
}
