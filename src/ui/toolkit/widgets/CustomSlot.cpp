/*
 * Shows a squad's tab as a number or an icon, in a selected or a plain look.
 */
#include "ui/toolkit/widgets/CustomSlot.h"

#include "data/ArtCollection.h"
#include "engine/layout/Layout.h"
#include "text/Loc.h"
#include "ui/toolkit/objects/GameTools.h"

LAYOUT_COMPONENT(CustomSlot)

namespace {
constexpr const char* kDefaultName = "Моя команда";
const Color kDark = Color::Hex(0x333238), kNumber = Color::Hex(0xab8d7e);
}  // namespace

// Ids below 8 show the label, counted from 1, so 3 reads "4"; from 8 on they are icons, so 10 asks
// for squad icon 2.
void CustomSlot::Set(int newIcon, const std::string& name) {
  iconId = newIcon;
  slotName = name;
  GameTools::SetObjActive(ico, HasIcon());
  GameTools::SetObjActive(lbl, !HasIcon());
  if (HasIcon()) ico->SetArt(ArtCollection::GetSquadIcon(iconId - kIcons));
  else lbl->SetText(std::to_string(iconId + 1));
}

std::string CustomSlot::SlotName() const {
  return slotName.empty() || slotName == kDefaultName ? Loc::Label(kDefaultName) : slotName;
}

// Colours both label and icon, whichever is shown, so a later Set keeps the look.
void CustomSlot::Select() {
  lbl->SetOutline(0);
  lbl->color = ico->color = kDark;
}

void CustomSlot::Deselect() {
  lbl->SetOutline(2);
  lbl->color = kNumber;
  ico->color = Color();
}
