#pragma once

#include <vector>

#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "shell/PanelPool.h"
#include "ui/toolkit/lists/VandrelUnlimitedList.h"

/// A clan with its place and prestige.
class UIClanWarRating_Item_v2 : public VandrelUnlimitedListElement {
public:
  Ref<Label> nameLabel, prestigeLabel, placeLabel;
  Ref<Sprite> avatar, placeSprite;
  Ref<Button> button;
  FIELDS(UIClanWarRating_Item_v2, nameLabel, prestigeLabel, placeLabel, avatar, placeSprite, button)

  static void OnClick(int clanId);

protected:
  void Fill() override;
};

/// The clans of the last war by their places, page by page.
class UIClanWarRating_v2 : public Component, public UIRootNode {
public:
  struct PanelData {
    std::vector<UnlimitedListData> listOfElements;
  };

  Ref<Label> titleLabel, counter;
  Ref<VandrelUnlimitedList> VULValue;
  FIELDS(UIClanWarRating_v2, titleLabel, counter, VULValue, OnClose)

  PanelData lastPanelData;

  /// The clan that the clan screen showed last, else the own one.
  static int AskingClan();

  /// Adds a page.
  void Set(const PanelData& pdata);
  void SetNull() { VULValue->SetNull(); }
  void LoadAdditional(bool isDown);
  void OnClose();

  void OnCreated() override;

private:
  void SetTitle();
  void SetCounters();
};

/// Reads a page of that rating.
class ClanWarRatingRequest_v2 : public Component {
public:
  static constexpr int elementsPerRequest = 30;

  /// Unless it is an update, the list begins anew and its screen opens.
  Routine Send(int clanId, int from, bool wayDown, bool isUpdateRequest);
};
