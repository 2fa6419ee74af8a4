#pragma once

#include <vector>

#include "fight/lobby/duel/UIFriendlyFight.h"

/// The card of a duel in the chat: a challenge to take or withdraw, a fight to watch, or a result with its replay.
class FriendlyFightItem : public Component {
public:
  enum Status { Challenge = 1, Running, Finished };
  static constexpr Color nameWinnerColor = Color::Hex(0xff9a00), nameLooserColor = Color::Hex(0xa5795c),
                         nameProcessColor = Color::Hex(0xffe27f);

  Ref<Object> requestMyObject, requestOtherObject, processObject, drawObject, infoButton;
  Ref<Sprite> avatarMy, avatarOther, processRadiance, winnerRadiance;
  Ref<Label> nameTitle, turnLabelMy, turnLabelOther, restrictionLabelMy, restrictionLabelOther, title;
  std::vector<Ref<Label>> userNames;  // the challenger's first
  std::vector<Ref<Sprite>> userAvatars;
  std::vector<Ref<Object>> winnerDecors;
  FIELDS(FriendlyFightItem, requestMyObject, requestOtherObject, processObject, drawObject, infoButton, avatarMy,
         avatarOther, processRadiance, winnerRadiance, nameTitle, turnLabelMy, turnLabelOther, restrictionLabelMy,
         restrictionLabelOther, title, userNames, userAvatars, winnerDecors, OnRemoveFight, OnApplyFight, OnWatchFight,
         OnAvatarLeft, OnAvatarRight, OnAvatarSender, OnInfo)

  /// If the message is the player's open challenge, it is the one that the chat's buttons withdraw.
  static void NoteOwnChallenge(const JSONObject& message);

  void Set(const JSONObject& message);

  void OnRemoveFight();
  void OnApplyFight();
  void OnWatchFight();
  void OnAvatarLeft() { OpenProfile(duel.actorId); }
  void OnAvatarRight() { OpenProfile(duel.userId); }
  void OnAvatarSender() { OpenProfile(duel.actorId); }
  void OnInfo();

private:
  void ShowChallenge(int avatarId);
  void ShowFight();
  void OpenProfile(std::int64_t id);

  int messageId = 0;
  UIFriendlyFight::DuelData duel;
};
