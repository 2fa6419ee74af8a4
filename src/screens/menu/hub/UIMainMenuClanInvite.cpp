/*
 * Fills the invitation window and sends the answer. Set turns the clan's buildings into marked-up
 * text through BonusText and fits the frame to it. Accepting and declining each queue a request,
 * while a look at the clan just hides the window and leaves the invitation unanswered.
 */
#include "screens/menu/hub/UIMainMenuClanInvite.h"

#include <algorithm>
#include <map>

#include "base/Format.h"
#include "clan/requests/ClanRequest.h"
#include "clan/requests/MembershipRequests.h"
#include "data/ArtCollection.h"
#include "data/PanelData.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"

namespace {

// The values are matched with the building ids in the clan's data, so they can't be renumbered
// freely.
enum Building { Experience = 1, CardExperience = 2, Energy = 3, Silver = 4 };

const std::map<int, const char*> kBonuses{{Experience, "+0% к опыту героя и клана в Приключениях"},
                                          {CardExperience, "+0% к опыту картам в Приключениях и в Тренировке"},
                                          {Energy, "+0% к восстановлению энергии всему клану"},
                                          {Silver, "+0% к серебру на арене и в приключениях"}};

struct Resource {
  int building;
  const char* icon;
};
// The order here is the order on screen, whatever the order of the buildings.
constexpr Resource kResources[] = {
    {Silver, "#SILVER#"}, {Energy, "#ENERGY#"}, {Experience, "#EXPERIENCE#"}, {CardExperience, "#CARDS#"}};

// Leaves [center] open, so the caller has to close it.
std::string Heading(const char* term) { return "[center][color=#FFFFFFFF]" + Loc::Get(term) + ":[/color]"; }

/// Empty for a young clan, whose buildings bring nothing yet.
std::string BonusText(const std::vector<ClanBuilding>& buildings) {
  std::string bonuses, resources;
  std::map<int, float> daily;
  for (const ClanBuilding& building : buildings) {
    auto term = kBonuses.find(building.id);
    // A building without a bonus is skipped altogether, its daily resource included. With silver
    // at bonus 5 and bonusTower 100, and energy at 0 and 50, the text has +5 and +100 and nothing
    // of energy.
    if (building.bonus == 0 || term == kBonuses.end()) continue;
    bonuses += Format("[br]" + Loc::Get(term->second), building.bonus);
    daily[building.id] = building.bonusTower;
  }
  for (const Resource& resource : kResources)
    if (daily[resource.building] > 0)
      resources += Format("[img=28]{0}[/img]+{1}   ", resource.icon, daily[resource.building]);
  if (!bonuses.empty()) bonuses = Heading("Бонусы") + "[/center][left]" + bonuses + "[/left]";
  if (resources.empty()) return bonuses;
  if (!bonuses.empty()) bonuses += "[br][br]";
  return bonuses + Heading("Ежедневные ресурсы") + "[color=#7FD35AFF][br]" + resources + "[/color][/center]";
}

}  // namespace

void UIMainMenuClanInvite::Set(const ClanUser& invitation) {
  clanCrest->SetArt(ArtCollection::GetCrestAvatar(invitation.avatar_id));
  text->SetText(Format(Loc::Get("Вас приглашают в клан"), invitation.clan_name));
  std::string bonuses = BonusText(invitation.buildings);
  bonusGround->SetActive(!bonuses.empty());
  bonus_text->GenerateLabelObjects(bonuses);
  if (bonuses.empty()) return;
  // Measured after the label was generated, since its height depends on the text. A text 150 high
  // gives 394; one of up to 98 keeps the least height, 342.
  frame_sprite->SetHeight(std::max(bonus_text->object().widget()->Height() + 244, 342));
}

void UIMainMenuClanInvite::OnInviteAccept() {
  PlayClick();
  Queue("INVITE_ACCEPT_REQUEST", &ClanAcceptDeclineInviteRequest::SendAccept);
  object().SetActive(false);
}

void UIMainMenuClanInvite::OnInviteDecline() {
  PlayClick();
  Queue("INVITE_DECLINE_REQUEST", &ClanAcceptDeclineInviteRequest::SendDecline);
  object().SetActive(false);
}

void UIMainMenuClanInvite::OnPeepClan() {
  PlayClick();
  ClanRequest::Open("PEEP_CLAN", PanelData::current.clan_invite.clan_id);
  object().SetActive(false);
}
