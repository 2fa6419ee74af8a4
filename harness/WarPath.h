#pragma once

class HeadlessGame;

/// A player's way through the situation "clan-war", for tests and pictures. Each step begins where the one before ends,
/// and sleeps through the waits.
namespace WarPath {

void OpenCamp(HeadlessGame& game);
void SignUp(HeadlessGame& game);
void ToLobby(HeadlessGame& game);
/// Until the computer's mates have given their cards.
void AwaitGifts(HeadlessGame& game);
/// Until a few seconds before the next round.
void ToNextRound(HeadlessGame& game);
/// Onto the table, with a spell chosen.
void ToFight(HeadlessGame& game);
/// The server ends the fight; until its result shows.
void EndFight(HeadlessGame& game, bool isWon);
/// Taps until the reward screen has led on.
void TakeResult(HeadlessGame& game);
/// From the lobby, one of the computer's mates who still fights.
void WatchAMate(HeadlessGame& game);
/// The player stays away from the rest of the war, which their clan wins.
void SleepThroughWar(HeadlessGame& game);

}  // namespace WarPath
