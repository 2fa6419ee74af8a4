/*
 * Lays out the squad's title bar by player level and screen height, and runs the view switches and
 * the window that customizes a squad. The bar derives one scale from the screen height, and Saved,
 * Height and FitSquad all rest on it, so the panel shrinks by what the cards give up. The window
 * keeps the squad and the chosen icon from Set until OnChange sends them with the name.
 */
#include "cards/collection/screen/CollectionControls.h"

#include <algorithm>

#include "cards/collection/SquadRequests.h"
#include "data/PanelData.h"
#include "engine/layout/Layout.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "ui/toolkit/layout/ScreenTool.h"

namespace {
constexpr float kSquadTop = 250, kSquadHeight = 550;  // of the four cards, at their full size

// Full size from a height of 1334 up and 0.6 from 1114 down; at 1224 it is 440 / 550 = 0.8, which
// saves about 110.
float SquadScale() {
  constexpr float kAllElse = 784;  // header, tabs, a row of the deck and the footer
  return std::clamp((ScreenTool::ScreenHeight() - kAllElse) / kSquadHeight, 0.6f, 1.f);
}
}  // namespace

bool CollectionSquadTitle::IsExtended() { return PanelData::current.level > 9; }

int CollectionSquadTitle::Saved() { return static_cast<int>(kSquadHeight * (1 - SquadScale())); }

void CollectionSquadTitle::FitSquad() {
  float scale = SquadScale(), saved = static_cast<float>(Saved());
  for (const Ref<Object>& part : {squad, squadCards}) {
    part->scale = {scale, scale};
    // Keeps the top edge still: at 0.8 the point at 250 shrinks to 200 and is raised by 50. The
    // bottom then rises by all that is saved and the middle by half, hence the two offsets below.
    part->position.y = kSquadTop * (1 - scale);  // it hangs from the tabs
  }
  besideSquad->position.y = saved / 2;
  belowSquad->position.y = saved;
  object().position.y = 157 - saved;
}

void CollectionSquadTitle::Set() {
  // Three layouts: below level 5, from 5 to 9 with the fourth tab, and from 10 with the tabs in
  // their own row and the contents moved down by EXTENDED_DELTA, which Height adds too.
  bool hasFourth = PanelData::current.level >= 5, isExtended = IsExtended();
  squadButton4->SetActive(hasFourth);
  customizationButton->SetActive(isExtended);
  moreButtons->SetActive(isExtended);
  buttonsObject->position = isExtended ? Vec2{-239, 228} : Vec2{hasFourth ? 0.f : 62.f, 300.9f};
  squadPart->position.y = isExtended ? 251 : 181;
  contentHolder->position.y = isExtended ? -EXTENDED_DELTA : 0;
  woodBackground->SetHeight(Height());
  FitSquad();
  label->pivot = isExtended ? Pivot::Center : Pivot::Left;
  label->SetAlign(isExtended ? Label::Align::Center : Label::Align::Left);
  label->SetWidth(isExtended ? 360 : 193);
  label->object().position.x = isExtended ? 0 : -236;
}

void CheckBoxController::SetCheckBoxesIsActive(bool isOpen) {
  checkBoxesHolder->SetActive(isOpen);
  counterHolder->SetActive(!isOpen);
}

void CheckBoxController::Activate(bool isLit) {
  isOn->SetActive(isLit);
  isOff->SetActive(!isLit);
}

void UICollectionCustomization::Set(int squad, int slotIconId, const std::string& collectionName, Change change) {
  // Has to precede SelectIcon, which indexes icons. An id outside the list, such as -1 or 16,
  // falls back to the first icon.
  if (icons.empty()) MakeIcons();
  SelectIcon(slotIconId >= 0 && slotIconId < std::ssize(icons) ? slotIconId : 0);
  inputField->SetText(collectionName);
  slotId = squad;
  changeSlotAction = std::move(change);
  SetActive(true);
}

void UICollectionCustomization::MakeIcons() {
  constexpr int kChoices = 16, kInRow = 8;
  for (int id = 0; id < kChoices; ++id) {
    CustomSlot& icon = Layout::Make<CustomSlot>(*iconsHolder, "UICollectionCustomization", "icon");
    icon.object().name += std::to_string(id);
    // The integer division picks the row: id 11 lands in column 3 of the second row, at (204,
    // -72).
    icon.object().position = {68.f * static_cast<float>(id % kInRow), -72.f * static_cast<float>(id / kInRow)};
    icon.Set(id, "");
    icon.object().Get<Button>()->onTap.Add([this, id] {
      PlayClick();
      SelectIcon(id);
    });
    icons.emplace_back(icon);
  }
}

void UICollectionCustomization::SelectIcon(int id) {
  selectedIconId = id;
  activeIcon->position = icons[id]->object().position;
  for (const Ref<CustomSlot>& icon : icons) icon->Deselect();
  icons[id]->Select();
}

void UICollectionCustomization::OnChange() {
  PlayClick();
  RequestOf<CustomizationSquadSlotRequest>()->Send(slotId, selectedIconId, inputField->Text());
  // The callback gets the same values right after the request is sent, without using an answer,
  // and may be empty.
  if (changeSlotAction) changeSlotAction(slotId, selectedIconId, inputField->Text());
  SetActive(false);
}
