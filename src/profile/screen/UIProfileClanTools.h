#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "profile/ProfileData.h"

/// What an officer of a clan can do with the player whose profile shows.
class UIProfileClanTools : public Component {
public:
  static constexpr float x_left = -130, x_right = 130;

  Ref<Sprite> btn_invite;
  Ref<Label> btn_invite_lbl;
  Ref<Object> btn_apply, rank_block, btn_rank_up, btn_rank_down, btn_kick;
  FIELDS(UIProfileClanTools, btn_invite, btn_invite_lbl, btn_apply, rank_block, btn_rank_up, btn_rank_down, btn_kick,
         OnInvite, OnApplyRequest, OnRankUp, OnRankDown, OnKick)

  void Set(const ProfileData& prof);
  void SetDisableInvite(bool state);
  // The server has agreed; nothing happens when the profile is somebody else's by now.
  static void ApplyChangeRank(std::int64_t id, int new_rank);
  static void ApplyKickPlayer(std::int64_t id);
  /// The player can be invited again.
  static void ApplyRefusedInvitation(std::int64_t id);

  void OnInvite();
  void OnApplyRequest();
  void OnRankUp();
  void OnRankDown();
  void OnKick();

private:
  ProfileData profile;
  bool invite_disabled = false;
};
