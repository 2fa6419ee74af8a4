#pragma once

#include "engine/layout/Layout.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"
#include "shell/PanelPool.h"
#include "staff/desk/RankedPlayer.h"

/// One member of staff; a tap opens their profile.
class ModeratorContainer : public Component {
public:
  Ref<Label> uiNickname, uiRights;
  Ref<Sprite> uiAvatar;
  FIELDS(ModeratorContainer, uiNickname, uiRights, uiAvatar, OnProfile)

  void Set(const RankedPlayer& moder);
  void OnProfile();

private:
  std::int64_t playerId = 0;
};

/// Who keeps order in the game, for any player to see.
class UIModerators : public Component, public UIPopUpWindow {
public:
  Ref<ScrollView> scrollView;
  Ref<Object> nobody;
  Ref<Widget> link;
  FIELDS(UIModerators, scrollView, nobody, link, OnCopyLink, OnClose, OnReturn)

  void Set(const std::vector<RankedPlayer>& moderators);

  void OnEnabled() override { scrollView->Reset(); }
  void OnCopyLink();
  void OnClose();
  void OnReturn();

private:
  Rows<ModeratorContainer> moderatorsContainers{scrollView, "UIModerators", "row"};
};

/// Asks for the staff, and shows them.
class ModeratorsRequest : public Component {
public:
  Routine Send();
};
