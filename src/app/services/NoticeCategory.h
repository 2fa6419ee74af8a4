#pragma once

/// What the phone may call the player back for. Each has a switch in the settings, stored under its number.
struct NoticeCategory {
  enum Category {
    ChampionshipStart,
    ClanWarStart,
    TournamentStart,
    SeasonReward,
    ChampionshipResults,
    ClanWarResults,
    TournamentResults,
    DailyGold,
    UpgradeFinished,
    ClanInvitations,
  };
};
