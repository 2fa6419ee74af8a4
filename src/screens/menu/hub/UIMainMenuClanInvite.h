#pragma once

#include "data/ClanUser.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "ui/text/VUILabel.h"
#include "ui/toolkit/dialogs/PlainWindow.h"

/// A clan invites the player: who they are, and what their buildings give. The answer can wait.
class UIMainMenuClanInvite : public PlainWindow {
public:
  Ref<Label> text;
  Ref<VUILabel> bonus_text;
  Ref<Sprite> frame_sprite, clanCrest;
  Ref<Object> bonusGround;
  FIELDS(UIMainMenuClanInvite, bonusGround, text, bonus_text, frame_sprite, clanCrest, OnInviteAccept, OnInviteDecline,
         OnPeepClan, OnClose)

  void Set(const ClanUser& invitation);

  void OnInviteAccept();
  void OnInviteDecline();
  void OnPeepClan();
};
