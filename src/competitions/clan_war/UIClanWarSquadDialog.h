#pragma once

#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"
#include "ui/toolkit/labels/CountdownLabel.h"

class SmallCard;

/// Shows the four cards that the player will fight the war with, and signs up with them.
class UIClanWarSquadDialog : public Component {
public:
  Ref<Object> container;
  Ref<Label> title, bottomTextLabel;
  Ref<CountdownLabel> timeoutLabel;
  Ref<Object> buttons1block, buttons2block;  // for a squad that the server holds; for a first sign-up
  FIELDS(UIClanWarSquadDialog, container, title, bottomTextLabel, timeoutLabel, buttons1block, buttons2block, OnFight,
         OnChangeSquad, OnClose)

  std::vector<Ref<SmallCard>> cardsList;
  bool has4Cards = false, firstSet = true, hasRaidCards = false;

  /// Without a `deck` it offers the present squad.
  void Set(const std::vector<int>& deck, const std::vector<int>& raidCards);
  void OnFight();
  void OnChangeSquad();
  void OnClose();
  void Close() { SetActive(false); }
};
