#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Hook.h"
#include "shell/GameState.h"

/// What the table below asks of the features, or has them do. Each feature fills in its own.
struct StateCalls {
  Hook<bool()> isMainMenuBlocked;  // by a tutorial
  Hook<bool()> isTournamentFight;
  Hook<bool()> isClanChat;
  Hook<bool()> isMyClan;
  Hook<bool()> areCardsToSelect, areSpellsToSelect;

  Hook<void()> requestExploration, requestMainState;
  Hook<void()> updateRaidData;
  Hook<void()> hideBackShadow;
  Hook<void()> logAttributionId;

  static StateCalls all;
};

/// One thing that changes on the screen when a state is entered.
struct StateStep {
  enum class Kind {
    Keep,         // the next "show" leaves these panels as they are
    NoAnimation,  // the next "show" switches these windows at once
    Show,         // exactly these panels
    ShowOnTop,    // this panel over what is there
    Ground,       // the first of these panels, unless one of them shows
    Music,
    Format,
    Call,
    End,
  };
  Kind kind;
  std::vector<std::string> panels;
  std::string name;
  bool isLong = false;  // the format
  Hook<void()> StateCalls::* call = nullptr;
  Hook<bool()> StateCalls::* condition = nullptr;
  bool wanted = true;  // what the condition must answer
};

/// How the screen looks in a state: its steps, in order. A state without a row changes nothing.
struct StateRow {
  GameState state;
  std::vector<StateStep> steps;
};

/// The header while a screen shows, whichever state shows it. Without a line it is the long one at its base depth.
struct ScreenHeader {
  std::string_view panel;
  int depth;
  bool isShort;
};
const ScreenHeader* HeaderOf(std::string_view panel);

const std::vector<StateRow>& StateTable();
const StateRow* RowOf(GameState state);
