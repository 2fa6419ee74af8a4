/*
 * Runs the missions tab and the screen where a mission is picked for a slot; both are built from
 * the same item widget. Set copies the mission into the item and derives one of four states, which
 * decides what is visible and what a tap does. Tapping an empty slot or its change cross fills the
 * choose screen with that slot's offers, and tapping an offer queues the choice and returns to the
 * tab. Slots are numbered from 1, and the number travels with the mission data into the requests.
 */
#include "pve/quests/UIQuestMissions.h"

#include "base/Utf8.h"
#include "data/DataPool.h"
#include "net/Queue.h"
#include "pve/quests/QuestRequest.h"
#include "pve/quests/UIQuests.h"
#include "shell/AdminMode.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "staff/admin/AdminRequest.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/StringTools.h"
#include "text/Times.h"

// A slot.

void UIQuestMissions_Item::Set(const MissionData& data, int slot, std::optional<MissionData> changed) {
  currentData = data;
  // The slot given by the caller replaces the one in the data. Both must be in place before
  // SetState, which reads currentData, and before a tap, which sends this number.
  currentData.slotId = slot;
  changedData = std::move(changed);
  if (isOffer) object().Get<Button>()->choice = std::to_string(data.id);
  artSprite->SetArt(picture);
  // The order matters: a slot with offers and no right to change is empty whatever its progress.
  // After that, 3 of 10 is NORMAL, and 10 of 10 depends on `complete`, which here tells whether
  // the reward was taken.
  if (!data.chooseList.empty() && !data.canChange) SetState(States::EMPTY);
  else if (data.progress != data.finish) SetState(States::NORMAL);
  else SetState(data.complete ? States::COMPLETED_TAKED : States::COMPLETED_NOT_TAKED);
}

void UIQuestMissions_Item::SetState(States state) {
  currentState = state;
  emptyMission->SetActive(state == States::EMPTY);
  completeAndTaked->SetActive(state == States::COMPLETED_TAKED);
  completeAndNotTaked->SetActive(state == States::COMPLETED_NOT_TAKED);
  // The cross needs both a running mission and the right to change it, so it goes away once the
  // mission is completed.
  canChangeCross->SetActive(state == States::NORMAL && currentData.canChange);
  staffControls->SetActive(state != States::EMPTY);
  missionText->SetActive(state == States::NORMAL);
  missionProgress->SetActive(state == States::NORMAL);
  missionText->SetText(currentData.Description());
  missionCompleteAndNotTakedText->SetText(currentData.Description());
  missionProgress->SetText(QuestProgressText(currentData.progress, currentData.finish));
}

void UIQuestMissions_Item::SetArt(std::string art) {
  // Kept as well as shown, because Set applies `picture` again and OpenOffers passes it on to the
  // offers.
  picture = std::move(art);
  artSprite->SetArt(picture);
}

void UIQuestMissions_Item::OnClick() {
  if (isOffer) return OnClickForChoose();
  PlayClick();
  if (currentState == States::EMPTY) OpenOffers(false);
  if (currentState == States::NORMAL && !currentData.hint.empty()) ShowQuestHint(*artSprite, currentData.hint);
  // Id and slot are copied, since the item may be given another mission before a confirmation is
  // answered. A mission whose reward was taken matches none of these branches, so its tap only
  // clicks.
  if (currentState == States::COMPLETED_NOT_TAKED)
    TakeQuestReward([id = currentData.id, slot = currentData.slotId] { FinishMission(id, slot); });
}

void UIQuestMissions_Item::OnChange() {
  if (currentData.canChange) OpenOffers(true);
}

void UIQuestMissions_Item::OpenOffers(bool isChanged) {
  // The screen is filled before the state switches to it, so it doesn't open with another slot's
  // offers.
  PanelOf<UIQuestMissionsChooseScreen>()->Set(currentData, picture, isChanged);
  StateMachine::SetState(GameState::QuestMissionChoose);
}

void UIQuestMissions_Item::OnClickForChoose() {
  PlayClick();
  int slot = currentData.slotId;  // the next one may be filled before the answer comes
  // The slot is part of the name, so choices for slots 1 and 2 are queued under different names.
  // changedData is empty when the slot had no mission to give up.
  Queue(Format("CHOOSE_MISSION_REQUEST {0}", slot), &QuestRequest::SendChooseMission, slot, currentData.id,
        changedData);
  StateMachine::SetState(GameState::QuestDaily);
}

void UIQuestMissions_Item::FinishMission(int id, int slotId) {
  UIQuests::RemoveBanner(3, id);
  // The request takes the slot first and this method takes the id first. Both are ints, so the
  // compiler won't notice a swap.
  Queue("FINISH_MISSION_REQUEST", &QuestRequest::SendFinishMission, slotId, id);
}

// The tab.

void UIQuestMissions::Set(const PanelData& data) {
  // A list of another length is ignored as a whole: the slots and panel_data keep their earlier
  // contents.
  if (data.item_list.size() != items.size()) return;
  panel_data = data;
  for (int i = 0; i < std::ssize(items); ++i) items[i]->Set(data.item_list[i], i + 1, std::nullopt);
  // The same comparison as in OnChest, so the rays show just when a tap claims the chest. With
  // completeReward at 15, a tap at 14 shows the contents and at 15 queues the claim.
  chestRays->SetActive(data.completed >= data.completeReward);
  std::string promise = DataPool::IsDeckFull() ? Loc::Get("Выполни 15 миссий и получи сундук и частицы случайной карты")
                                               : Loc::Get("Выполни 15 миссий и получи сундук и частицы новой карты");
  std::string chest = StringTools::GetBusterName(data.boosterId) + " " + utf8text::Lower(Loc::Get("Сундук"));
  headerInfoLabel->SetText(Format(promise, chest, FormatStringTool::ToStringWithSpaces(data.particlesRewardCount)));
  headerInfoSprite->SetArt(ChestDetailedView::GetChestArt(data.boosterId));
  // Written once for each Set; nothing here counts the time down between calls.
  cooldownLabel->SetText(StringTools::ReplaceBR(
      Format(Loc::Get("Новые миссии появятся через 0"), StringTools::SecondsToLongCooldownTwo(data.timeEnd))));
  cooldownBlock->SetActive(data.timeEnd != 0);
  adminButtons->SetActive(IsAdminMode());
}

void UIQuestMissions::OnChest() {
  PlayClick();
  if (panel_data.completed < panel_data.completeReward) ShowChestDetailedView();
  else Queue("GET_MISSIONS_REWARD", &QuestRequest::SendFinishMissions);
}

void UIQuestMissions::ShowChestDetailedView() {
  // Relies on the panel_data stored by the last Set, and fills the window before it is shown.
  chestDetailedView->Set(panel_data.booster);
  chestDetailedView->SetActive(true);
}

void UIQuestMissions::CompleteAsAdmin(int slot) {
  Queue("ADMIN_MISSION_COMPLETE", &QuestRequest::SendADMINgotMission, slot, 10000);
}

void UIQuestMissions::OnADMINRefreshMissions() {
  Queue("ADMIN_REFRESH_MISSIONS", &QuestRequest::SendADMINrefreshMissions);
}

void UIQuestMissions::OnADMIN15Missions() { Queue("ADMIN_15_MISSIONS", &AdminRequest::Send15Missions); }

// The offers.

void UIQuestMissionsChooseScreen::Set(const MissionData& item_data, const std::string& sprite, bool isChanged) {
  for (std::size_t i = 0; i < items.size(); ++i) {
    UIQuestMissions_Item& offer = *items[i];
    // Widgets beyond the number of offers are hidden, as they may still hold those of another
    // slot.
    offer.SetActive(i < item_data.chooseList.size());
    if (i >= item_data.chooseList.size()) continue;
    offer.SetArt(sprite);
    offer.Set(item_data.chooseList[i], item_data.slotId, isChanged ? std::optional(item_data) : std::nullopt);
    // Forces the look of a running mission, whatever state Set derived from the offer's own
    // progress. The progress label is hidden only afterwards, because SetState switches it on for
    // NORMAL.
    offer.SetState(UIQuestMissions_Item::States::NORMAL);
    offer.missionProgress->SetActive(false);
    offer.missionText->object().position.y = 0;
  }
}

void UIQuestMissionsChooseScreen::OnBack() {
  PlayClose();
  StateMachine::SetState(GameState::QuestDaily);
}
