/*
 * Fills the panels around the clan war: the counts at the top, the clan's prestige, the pedestal
 * of leading clans and the testers' buttons. A panel draws what its Set is given or what
 * ClanWarData::Current() holds at that moment, so newer data shows only after another Set. Taps
 * lead to requests, and the prestige and admin buttons put theirs in the queue instead of sending
 * them at once.
 */
#include "competitions/clan_war/ClanWarWidgets.h"

#include <algorithm>

#include "base/Format.h"
#include "base/SafeMath.h"
#include "clan/requests/ClanRequest.h"
#include "competitions/clan_war/ClanWarData.h"
#include "competitions/clan_war/ClanWarRequest.h"
#include "competitions/clan_war/results/ClanWarRatingRequest.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "engine/layout/Layout.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/Times.h"
#include "ui/toolkit/layout/ScreenResizer.h"
#include "ui/toolkit/layout/ScreenTool.h"

LAYOUT_COMPONENT(UIClanWarAdminPanel)

namespace {

void StartTestWar(int day, bool reward, bool clanReward) {
  constexpr int kSignUp = 120, kPreparation = 20;  // seconds
  Queue("ClanWar_admin_start", &ClanWarRequest::SendAdminStartWar, kSignUp, kPreparation, day, reward, clanReward);
}

}  // namespace

void CountToStart(CountdownLabel& label, const char* term) {
  // The lambda keeps the bare pointer, not a copy of the text, so `term` must live as long as the
  // label uses these words. A string literal does.
  label.words = [term](std::int64_t seconds) {
    return Format(Loc::Get(term), seconds / 60 % 60, StringTools::TwoCharInt(static_cast<int>(seconds % 60)));
  };
  label.Start(static_cast<double>(ClanWarData::Current().SecondsToStart()));
}

void UIClanWarTopInfo::Set(bool with_header, bool fixed_pos) {
  const ClanWarData& war = ClanWarData::Current();
  auto count = [](Label& label, const char* term, int value) {
    label.SetText(Format("{0}: {1}", Loc::Get(term), FormatStringTool::ToStringWithSpaces(value)));
  };
  // The fight after those already fought is the next one, and the minimum stops the count at the
  // last: 2 fought of 5 shows 3 of 5, while 5 of 5 stays 5 of 5.
  fightCounter->SetText(
      Format(Loc::Get("Бой 0 из 1"), std::min(war.countAll, SafeAdd(war.countFight, 1)), war.countAll));
  count(*ourClanLabel, "Наш Клан", war.countMates);
  count(*clansLabel, "Кланы", war.countClans);
  count(*playersLabel, "Игроки", war.countAlive);
  // A fixed position is stored as none, which makes Place return at once, both here and on later
  // resizes.
  isBelowHeader = fixed_pos ? std::nullopt : std::optional(with_header);
  Place();
}

void UIClanWarTopInfo::OnCreated() {
  // The position depends on the screen's height, so a resize has to work it out again. Until the
  // first Set there is no value to place by, and the call does nothing.
  Hear(ScreenResizer::OnScreenResize, [this] { Place(); });
}

void UIClanWarTopInfo::Place() {
  constexpr float kHeader = 60;
  if (!isBelowHeader) return;
  auto height = static_cast<float>(object().widget()->Height());
  // For an area 800 high and a panel 100 high this gives 350, or 290 below a header.
  object().position.y = (ScreenTool::ScreenSaveAreaHeight() - height) / 2 - (*isBelowHeader ? kHeader : 0);
}

void UIClanWarTopPrestige::Set(int count) {
  valueLabel->SetText(FormatStringTool::ToStringWithSpaces(count));
  cup->SetActive(count < 1);
}

void UIClanWarTopPrestige::OnClick() {
  PlayClick();
  Queue("CLANWAR_STATISTIC", &ClanWarRatingRequest::SendPrestige, Player::clanUser.clan_id);
}

void UIClanWarPedestal::Set(const std::vector<ClanUser>& clans) {
  // The loop runs over the places, not the clans: clans after the third are ignored, and `names`
  // and `crests` must each have an element for every place. Places left over are cleared, so a
  // shorter list leaves no old clan behind.
  for (std::size_t i = 0; i < places.size(); ++i) {
    bool isTaken = i < clans.size();
    places[i] = isTaken ? clans[i].clan_id : 0;
    names[i]->SetText(isTaken ? clans[i].name : "");
    names[i]->object().Parent()->SetActive(isTaken);  // its plate
    crests[i]->SetActive(isTaken);
    if (isTaken) crests[i]->SetArt(ArtCollection::GetCrestAvatar(clans[i].avatar_id));
  }
}

void UIClanWarPedestal::OpenClan(int place) {
  // `place` counts from 1, and at() throws for one outside 1 to 3. An empty place holds 0 and ends
  // the tap without a sound.
  int clanId = places.at(place - 1);
  if (clanId == 0) return;
  PlayClick();
  ClanRequest::Open("TO_CLAN", clanId);
}

void UIClanWarAdminPanel::OnStartClanWar() {
  OnStartClanWarStatic(ClanWarRewardToggle->Value(), ClanWarClanRewardToggle->Value());
}

void UIClanWarAdminPanel::OnStartClanWar2() {
  OnStartClanWar2Static(ClanWarRewardToggle->Value(), ClanWarClanRewardToggle->Value());
}

// The static forms take both flags as arguments, so a war can be started without the panel and its
// toggles. The two differ only in the day they pass on.
void UIClanWarAdminPanel::OnStartClanWarStatic(bool reward, bool clanReward) { StartTestWar(1, reward, clanReward); }

void UIClanWarAdminPanel::OnStartClanWar2Static(bool reward, bool clanReward) { StartTestWar(2, reward, clanReward); }

void UIClanWarAdminPanel::OnStopClanWarStatic() { Queue("ClanWar_admin_start", &ClanWarRequest::SendAdminWarStop); }
