#pragma once

#include "clan/ClanControls.h"
#include "shell/PanelPool.h"

/// A clan's figures, and the ways to its lists. "my_clan" tags the buttons for members, "generals" those for officers.
class UIClanAbout : public Component, public UIPopUpWindow {
public:
  static constexpr int Ypos_delta = 80;

  ClanControls::Tagged buttons;
  Ref<Widget> frame;
  Ref<Label> name, level, foundation, exp, silver, gold;
  Ref<Sprite> crest;
  Ref<Object> resources_block;
  FIELDS(UIClanAbout, buttons, frame, name, level, foundation, exp, silver, gold, crest, resources_block, OnMembers,
         OnStatistic, OnRecruit, OnAds, OnHistory, OnClose)

  void Set();
  void BuildButtonList();

  void OnMembers();
  void OnStatistic();
  void OnRecruit();
  void OnAds();
  void OnHistory();
  void OnClose();
};

/// A message that every member gets as a banner.
class UIClanAdvert : public Component, public UIPopUpWindow {
public:
  Ref<TextInput> inputField;
  Ref<Label> symbolsLabel;
  FIELDS(UIClanAdvert, inputField, symbolsLabel, OnSend, OnClose)

  void OnInputChange();
  void OnSend();
  void OnClose();
  void Close();
  void OnEnabled() override;
};
