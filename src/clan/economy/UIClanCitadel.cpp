/*
 * Runs the ring of five seats, the reward block below it and the tabs of the citadel. Set stores
 * the server's data in the static panel_data and then redraws seats, links, reward and title from
 * it. Seats read that same data when they decide whether the player may sit down. Taking a seat or
 * a reward just queues a request; nothing on the screen changes until Set is called with new data.
 */
#include "clan/economy/UIClanCitadel.h"

#include "clan/home/UIClan.h"
#include "clan/requests/ManagementRequests.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"

// Built from an empty object at first, yet it already holds kSeats users, so the seats can be
// drawn before data has come.
UIClanCitadel::PanelData UIClanCitadel::panel_data;

UIClanCitadel::PanelData::PanelData(const JSONObject& tower)
    : canRequest(tower.GetBoolean("canRequest")),
      hasTodaysReward(tower.GetBoolean("received")),
      bonus(tower.GetInt("bonus")) {
  // The server numbers seats from 1, the vector from 0: seat "1" is users[0]. Free seats get an
  // entry too, which keeps the size at kSeats as SetUsers needs, and each entry remembers its
  // position for OnPlus.
  for (int position = 1; position <= kSeats; ++position)
    users.emplace_back(tower.GetObject("users").GetObject(std::to_string(position))).citadelPosition = position;
  // Without this object reward stays empty, and SetResources shows the hint instead of a reward.
  if (JSONObject json = tower.GetObject("rewardTower"))
    reward = TowerReward{json.GetInt("silver"),  json.GetInt("boostMinutes"), json.GetInt("cardExp"),
                         json.GetInt("userExp"), json.GetBoolean("onlyHelp"), json.GetBoolean("reward")};
}

void UIClanCitadel::Set(PanelData data) {
  // Must come first: the seats read canRequest from panel_data, and SetResources reads
  // hasTodaysReward.
  panel_data = std::move(data);
  SetUsers(panel_data.users);
  SetResources(panel_data.reward);
  SetRewardTitle();
}

void UIClanCitadel::SetUsers(const std::vector<ClanUser>& user_list) {
  for (int i = 0; i < kSeats; ++i) {
    users[i]->Set(user_list.at(i));
    // The remainder closes the ring: link 4 joins seat 4 with (4 + 1) % 5 = 0.
    links[i]->Show(user_list[i].user_id != 0 && user_list.at((i + 1) % kSeats).user_id != 0);
  }
}

void UIClanCitadel::SetResources(const std::optional<TowerReward>& reward) {
  using FormatStringTool::ToStringWithSpaces;
  // Just one of the three is visible: the reward, the thanks for helping, or the hint when there
  // is no reward.
  reward_block->SetActive(reward && !reward->onlyHelp);
  help_block->SetActive(reward && reward->onlyHelp);
  bottom_info_label->SetActive(!reward);
  bottom_info_label->SetTerm(panel_data.hasTodaysReward
                                 ? "Сегодня вы уже получили награду. Ваше место в круге поможет другим."
                                 : "Займите место в круге. Когда соберутся пятеро, каждый получит награду.");
  if (!reward) return;
  ClanControls::ShowAsUsable(*take_btn, *take_btn_label, reward->reward);
  silver_label->SetText(ToStringWithSpaces(reward->silver));
  energy_label->SetText(ToStringWithSpaces(reward->boostMinutes));
  userExp_label->SetText(ToStringWithSpaces(reward->userExp));
  cardExp_label->SetText(ToStringWithSpaces(reward->cardExp));
}

void UIClanCitadel::SetRewardTitle() {
  const ClanData& clan = UIClan::panel_data;
  // The bonus counts only while the clan holds a war reward and the player took part; otherwise
  // the title is the plain one. 2 and 3 have their own wording, and another number, such as 4, is
  // passed to the last term.
  int times = clan.clanReward.Exists && !clan.userIsSlacker ? panel_data.bonus : 0;
  const char* term = times == 0   ? "Награда"
                     : times == 2 ? "Двойная награда"
                     : times == 3 ? "Тройная награда"
                                  : "Награда х0";
  rewardTitle->SetText(Format(Loc::Get(term), times));
  rewardTitle->color = times != 0 ? tripleRewardTitleColor : normalRewardTitleColor;
}

void UIClanCitadel::TakeReward() {
  if (panel_data.reward && panel_data.reward->reward) OnHelpOk();
  else ClanControls::Explain("Сбор ресурсов произойдёт, когда наберётся 5 участников", Bubble::UpLeft);
}

// Serves both blocks: TakeReward ends here once the reward can be collected, and a helper's
// confirmation sends the same request.
void UIClanCitadel::OnHelpOk() {
  PlayClick();
  Queue("CITADEL_TAKE_REWARD", &ClanTowerRequest::SendTakeReward);
}

void UIClanCitadel::OnInfo() { Taps::Help("information_clanCitadel", "Цитадель", HelpData::clanCitadelInfoServer); }
void UIClanCitadel::OnClose() { ClanControls::CloseToClan(); }

void UIClanCitadelUser::Set(const ClanUser& user) {
  my_data = user;
  // A free seat shows the green plus to those who may sit down and the plain one to others.
  bool isTaken = user.user_id != 0, maySit = UIClanCitadel::panel_data.canRequest && !Player::clanUser.probation;
  exists_obj->SetActive(isTaken);
  plus_green_obj->SetActive(!isTaken && maySit);
  plus_obj->SetActive(!isTaken && !maySit);
  // A free seat keeps its former avatar and name; just exists_obj is switched off.
  if (!isTaken) return;
  bool isMe = user.user_id == Player::id;
  avatar->SetArt(ArtCollection::GetPlayerAvatar(user.avatar_id));
  name->SetText(isMe ? Loc::Get("Вы") : user.name);
  name->color = isMe ? UIClanCitadel::myNameColor : UIClanCitadel::notMyNameColor;
}

void UIClanCitadelUser::OnPlus() {
  PlayClick();
  // Checked before canRequest, so a player on probation is told the real reason and not that the
  // seat is already booked.
  if (Player::clanUser.probation)
    return ClanControls::Explain("Участвовать в сборе ресурсов могут игроки, прошедшие испытательный срок");
  if (!UIClanCitadel::panel_data.canRequest) return ClanControls::Explain("Вы уже записались");
  Queue("CITADEL_ADD_USER", &ClanTowerRequest::SendAddUser, my_data.citadelPosition);
}

void UIClanCitadelUserLink::Show(bool is_active) {
  link_on->SetActive(is_active);
  link_off->SetActive(!is_active);
}

void UIClanCitadelMenu::SelectTab(int num) {
  ShowTab(num);
  selected_tab = num;
}

void UIClanCitadelMenu::OnButton1() {
  if (selected_tab == 1) return;
  PlayClick();
  SelectTab(1);
}

void UIClanCitadelMenu::OnButton2() { ClanControls::Explain("Появится в будущем", Bubble::UpLeft); }
