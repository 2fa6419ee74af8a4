#pragma once

#include "clan/ClanData.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"

/// For a visitor without a clan: joins this one, applies to it, or accepts its invitation.
class UIClanApplyBtn : public Component {
public:
  Ref<Label> btn_label;
  Ref<Sprite> btn_sprite;
  FIELDS(UIClanApplyBtn, btn_label, btn_sprite, OnClick)

  void Set();
  /// True: the application is sent.
  void SetDisable(bool state);
  void OnClick();
  /// The server's answer to it.
  void RequestAccess(int error);

private:
  bool apply_accepted = false, accept_invite = false;
};

/// The bonus that the clan won in the last war.
class UIClanSignOfPower : public Component {
public:
  Ref<Label> standartValue;
  FIELDS(UIClanSignOfPower, standartValue, OnClick)

  void Set(const ClanData& clan_data);
  void OnClick();
};

/// The chest that the clan's tasks fill. It shines while the last season's waits to be opened.
class UIClanChest : public Component {
public:
  Ref<Label> level;
  Ref<Sprite> art;
  Ref<Object> rays, particles;
  FIELDS(UIClanChest, level, art, rays, particles, OnClick)

  static std::string ArtOf(int chestLevel);
  /// The number of the picture of the chest that waits to be opened.
  static int WaitingArtId();

  void Set();
  void OnClick();
};
