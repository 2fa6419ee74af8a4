/*
 * Turns the name of the panel it stands for into a plain page. The title and picture come from a
 * table of name prefixes when the component is created, while the depth is picked anew on each
 * enabling. Closing takes the current state out of the history and goes back to the last one left
 * there.
 */
#include "app/navigation/UnbuiltPanel.h"

#include <string_view>

#include "shell/StateHistory.h"
#include "shell/StateMachine.h"

namespace {

struct Subject {
  std::string_view panels;  // how their names begin
  const char* title;
  const char* art;
};

/// The first that fits counts.
constexpr Subject kSubjects[] = {
    {"UICard", "Карты", "icons/cards"},
    {"UIBigCard", "Карты", "icons/cards"},
    {"UIShopCard", "Карты", "icons/cards"},
    {"UIShop", "Магазин", "glyphs/shop"},
    {"UISale", "Акция", "menu/sale"},
    {"UIPresent", "Подарок", "menu/present"},
    {"UIItem", "Инвентарь", "glyphs/pack"},
    {"UIClanWar", "Битва кланов", "menu/clanwar"},
    {"UIClan", "Клан", "menu/clanwar"},
    {"UIFightTournament", "Турнир", "menu/tournament"},
    {"UIRatingTournament", "Турнир", "menu/tournament"},
    {"UIRating", "Рейтинг", "menu/rating"},
    {"UIEventRating", "Рейтинг", "menu/rating"},
    {"UIRaid", "Приключения", "menu/adventure"},
    {"UIExploration", "Приключения", "menu/adventure"},
    {"UIBoss", "Приключения", "menu/adventure"},
    {"UIQuest", "Задания", "menu/quests"},
    {"DailyQuest", "Задания", "menu/quests"},
    {"UIReward", "Награда", "menu/present"},
    {"UILeagueReward", "Награда", "menu/present"},
    {"UISpell", "Заклинания", "icons/spell"},
    {"UIProfile", "Профиль", "menu/save"},
    {"UIAchievements", "Достижения", "icons/cup"},
    {"UISocial", "Друзья", "menu/chat"},
    {"", "Скоро", "menu/towers"},
};

// The empty prefix in the last row fits every name, so the loop always stops; that row must stay
// last. Longer prefixes must precede shorter ones: "UIShopCard" has to come before "UIShop", or
// its panels would get the shop's title.
const Subject& SubjectOf(std::string_view panel) {
  const Subject* subject = kSubjects;
  while (!panel.starts_with(subject->panels)) ++subject;
  return *subject;
}

constexpr int kDepth = 12, kDepthOverFight = 46;

}  // namespace

void UnbuiltPanel::OnCreated() {
  const Subject& subject = SubjectOf(panel);
  title->SetTerm(subject.title);
  picture->SetArt(subject.art);
}

/// The table of a fight stays behind some screens.
void UnbuiltPanel::OnEnabled() {
  object().Get<Panel>()->depth = StateMachine::PanelPool()->IsShown("UIFight") ? kDepthOverFight : kDepth;
}

void UnbuiltPanel::OnClose() {
  // Removed first, so that the lookup below doesn't find the state that is being left.
  StateHistory::RemoveState(StateMachine::State());
  StateMachine::SetState(StateHistory::GetLastStateExcept({GameState::Error}));
}
