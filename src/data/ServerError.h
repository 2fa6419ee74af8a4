#pragma once

/// Every code by which the server refuses, also the practice server. What the game does about each is in
/// `src/net/AnswerCheck.cpp`; one that isn't there only reaches the request that asked.
namespace ServerError {

enum Code : int {
  UnknownToken = 400,  // the game forgets its character
  Banned = 401,
  Forbidden = 403,
  NameTaken = 406,
  BadRequest = 407,  // also an unknown address; a dialog tells, and the answer is dropped
  NoCharacterBound = 408,
  SquadNotSaved = 409,
  MoveTooLate = 410,
  SquadIncomplete = 411,
  NotEnoughSilver = 412,
  NotEnoughGold = 413,
  NotEnoughEnergy = 414,
  NotEnoughTokens = 415,  // or keys
  NoSavedCharacter = 417,
  NotEnoughMaterials = 420,  // items, shards, gems: "this card can't be upgraded"
  NameNotAllowed = 423,
  TooManyEmotes = 424,
  TournamentClosed = 426,
  OnlyShootersAllowed = 428,

  ClanNotInWar = 429,
  ClanFull = 430,
  AppliedToAnotherClan = 431,
  ClanRankTooLow = 435,
  CannotKick = 437,
  AlreadyInvited = 438,
  InvitedByAnother = 444,
  OnlyOneMarshal = 450,
  NameForbidden = 451,  // told like `NameNotAllowed`
  Unexplained = 453,    // the request that asked goes on without a word

  DuelDeleted = 456,
  DuelAlreadyBegun = 458,
  RecordingLost = 460,
  GrantLimit = 462,
  TooLateToSignUp = 462,  // for a battle
  EventOver = 463,
  NoTimerRunning = 482,
  CardsOnRaid = 483,
  RaidAlreadyRunning = 485,
  RaidSquadIncomplete = 486,

  ServerFailed = 500,
  StillWorking = 501,
  Maintenance = 600,
  MaintenanceSoon = 601,
  ClientTooOld = 602,
  MaintenanceBegan = 603,
};

/// The player is told which characters a name may have.
constexpr bool IsAboutTheName(int error) { return error == NameNotAllowed || error == NameForbidden; }

}  // namespace ServerError
