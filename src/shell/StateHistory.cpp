/*
 * Keeps the visited states in one list, oldest first, that all the static methods share. Entering
 * a state goes through `UpdateState`, which first cuts the list back or takes out an old entry and
 * then appends, so the present state is last. The lookups search from that end.
 */
#include "shell/StateHistory.h"

#include <algorithm>

#include "shell/Log.h"

namespace {

std::vector<GameState> state_history;

bool Holds(std::initializer_list<GameState> states, GameState state) {
  return std::find(states.begin(), states.end(), state) != states.end();
}

/// Windows lie over one of these, and the last of them closes to it.
bool IsHub(GameState state) {
  using enum GameState;
  return Holds({Clan, Exploration, RaidSquad, FightPvPWait_v02, FightTournament, ChampionshipEnter, ClanWar}, state);
}

/// Who enters another tab has left the windows of the last one, and not closed them.
bool IsTab(GameState state) {
  using enum GameState;
  return IsHub(state) || Holds({Shop, Collection, ItemsList, ClanYouAreNotIn}, state);
}

/// The newest entry for which it holds; the main menu without one.
template <class Condition>
GameState Newest(Condition condition) {
  auto found = std::find_if(state_history.rbegin(), state_history.rend(), condition);
  return found == state_history.rend() ? GameState::MainMenu : *found;
}

}  // namespace

void StateHistory::UpdateState(GameState state) {
  if (state == GameState::MainMenu) {
    ClearHistory();
  } else if (StateIsRemovable(state)) {
    auto place = std::ranges::find(state_history, state), end = state_history.end();
    // From MainMenu, Shop, Collection, entering Shop removes only the old Shop, as a tab came
    // after it: MainMenu, Collection, Shop. Entering Clan from MainMenu, Clan, Shop cuts
    // everything from Clan on, because a hub is never just moved. The test against `end` must come
    // first, as `place + 1` is invalid for a state not found.
    bool wasLeft = place != end && !IsHub(state) && std::any_of(place + 1, end, IsTab);
    state_history.erase(place, wasLeft ? place + 1 : end);
  }
  state_history.push_back(state);
}

GameState StateHistory::GetLastState(std::initializer_list<GameState> states) {
  if (states.size() == 0)
    return state_history.size() >= 2 ? state_history[state_history.size() - 2] : GameState::MainMenu;
  // The search includes the present state, so that one is returned if it is among those given.
  return Newest([&](GameState state) { return Holds(states, state); });
}

GameState StateHistory::GetLastStateExcept(std::initializer_list<GameState> states) {
  // With a single entry and no states given, the search below returns that entry, where
  // `GetLastState` would return the main menu.
  if (states.size() == 0 && state_history.size() >= 2) return GetLastState();
  return Newest([&](GameState state) { return !Holds(states, state); });
}

void StateHistory::RemoveState(GameState state) { std::erase(state_history, state); }
bool StateHistory::HasState(GameState state) { return std::ranges::find(state_history, state) != state_history.end(); }
void StateHistory::ClearHistory() { state_history.clear(); }

bool StateHistory::StateIsRemovable(GameState state) {
  // These two are appended without cutting anything, so the way back beneath them stays whole.
  return state != GameState::Chat && state != GameState::RewardTemp;
}

const std::vector<GameState>& StateHistory::All() { return state_history; }

void StateHistory::Dump() {
  for (GameState state : state_history) Log::Write(NameOf(state));
}
