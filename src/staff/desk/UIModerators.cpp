/*
 * Fetches the list of staff and shows it as rows whose taps open a profile.
 * ModeratorsRequest::Send hands the parsed list to UIModerators::Set, which fills one
 * ModeratorContainer for each person.
 */
#include "staff/desk/UIModerators.h"

#include <ranges>

#include "data/ArtCollection.h"
#include "profile/ProfileRequest.h"
#include "shell/StateMachine.h"
#include "ui/text/LocalURL.h"
#include "ui/toolkit/controls/Taps.h"

void ModeratorContainer::Set(const RankedPlayer& moder) {
  playerId = moder.id;
  uiNickname->SetText(moder.name);
  uiAvatar->SetArt(ArtCollection::GetPlayerAvatar(moder.avatarId));
  // Only ranks 1 to 3 are named. The check keeps out what GetRightsName would give otherwise:
  // "Игрок" for 0 and "..." for an unknown rank.
  uiRights->SetText(moder.rights >= 1 && moder.rights <= 3 ? GetRightsName(moder.rights) : "");
}

void ModeratorContainer::OnProfile() { ProfileRequest::Open(playerId); }

void UIModerators::Set(const std::vector<RankedPlayer>& moderators) {
  constexpr int kMostRows = 100;
  nobody->SetActive(moderators.empty());
  // At most 100 rows are built; with 130 moderators the last 30 are left out.
  moderatorsContainers.Stack(moderators | std::views::take(kMostRows),
                             [](ModeratorContainer& row, const RankedPlayer& moder) {
                               row.Set(moder);
                               return row.object().widget()->Height();
                             });
}

void UIModerators::OnCopyLink() { LocalURL::OnCopyModeratorsInfoURL(link); }

void UIModerators::OnClose() { Taps::CloseTo({GameState::MainMenu, GameState::Clan}); }

void UIModerators::OnReturn() { Taps::CloseTo(); }

Routine ModeratorsRequest::Send() {
  Answer answer = co_await Exchange(Get("/api/forum/getModersList"), kRead);
  // A failed exchange leaves the player on the current screen.
  if (!answer) co_return;
  // The panel is filled before the state changes, so it doesn't open with an earlier list.
  PanelOf<UIModerators>()->Set(ReadList<RankedPlayer>(answer.GetObject("forum").GetArray("modersList")));
  StateMachine::SetState(GameState::Moderators);
}
