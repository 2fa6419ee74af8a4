#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "ui/toolkit/dialogs/PlainWindow.h"
#include "ui/toolkit/widgets/CustomSlot.h"

/// The bar above the squad: its name and the tabs. More tabs come with the player's level, at last in a row of their
/// own.
class CollectionSquadTitle : public Component {
public:
  Ref<Label> label;
  Ref<Widget> woodBackground;
  Ref<Object> buttonsObject, moreButtons, squadButton4, customizationButton, squadPart, contentHolder;
  Ref<Object> squad, squadCards, besideSquad, belowSquad;
  FIELDS(CollectionSquadTitle, label, woodBackground, buttonsObject, moreButtons, squadButton4, customizationButton,
         squadPart, contentHolder, squad, squadCards, besideSquad, belowSquad)

  static constexpr int EXTENDED_DELTA = 70;
  static bool IsExtended();
  /// Of the whole panel, with its cards.
  static int Height() { return 688 + (IsExtended() ? EXTENDED_DELTA : 0) - Saved(); }
  /// By how much the squad is lower than at its full size: on a short phone a whole row of the deck shows below it.
  static int Saved();
  void Set();

private:
  void FitSquad();
};

/// The button that swaps the count of found cards for the two switches of the view.
class CheckBoxController : public Component {
public:
  Ref<Object> counterHolder, checkBoxesHolder, isOn, isOff;
  FIELDS(CheckBoxController, counterHolder, checkBoxesHolder, isOn, isOff, OnChangeState)

  void OnEnabled() override { SetCheckBoxesIsActive(false); }
  void OnChangeState() { SetCheckBoxesIsActive(!CheckBoxesIsActive()); }
  bool CheckBoxesIsActive() const { return checkBoxesHolder->IsActive(); }
  void SetCheckBoxesIsActive(bool isOpen);
  /// The button lights up while a switch is on.
  void Activate(bool isLit);
};

/// The window in which a squad gets its name and the icon of its tab.
class UICollectionCustomization : public PlainWindow {
public:
  using Change = std::function<void(int slotId, int iconId, const std::string& name)>;

  Ref<Object> activeIcon, iconsHolder;
  Ref<TextInput> inputField;
  FIELDS(UICollectionCustomization, activeIcon, iconsHolder, inputField, OnChange, OnClose)

  void Set(int slotId, int slotIconId, const std::string& collectionName, Change changeSlotAction);
  int SelectedIconId() const { return selectedIconId; }
  void OnChange();

private:
  void MakeIcons();
  void SelectIcon(int id);

  std::vector<Ref<CustomSlot>> icons;
  int slotId = 0, selectedIconId = 0;
  Change changeSlotAction;
};
