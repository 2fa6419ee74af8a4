#pragma once

#include <functional>
#include <string>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"

/// Says how a competition stands, under a round badge: a countdown, or the button that signs up.
class UIChampionshipDialog : public Component {
public:
  using Action = std::function<void()>;

  Ref<Label> text, title, title_top, title_bottom, title_center, bottom_button_text;
  Ref<Button> button_top, button_bottom;
  Ref<Sprite> background;
  Ref<Object> glow;
  bool isGold = false;
  FIELDS(UIChampionshipDialog, text, title, title_top, title_bottom, title_center, bottom_button_text, button_top,
         button_bottom, background, glow, isGold)

  void Set(const std::string& text, const std::string& title_text, const std::string& bottom_btn_txt,
           Action OnBottomClick, Action OnTopClick);
  void SetText(const std::string& txt);
  void SetTitleCenter(const std::string& txt);
  void SetTitleTopBottom(const std::string& top, const std::string& bottom);
};

/// Goal and rules of the battle that the player has signed up for, and the time until it begins.
class UIChampionshipWaitFightDlg : public Component {
public:
  Ref<Widget> text_area;
  Ref<Label> text_top, text_bottom, title, time_label;
  Ref<Sprite> line_sprite;
  FIELDS(UIChampionshipWaitFightDlg, text_area, text_top, text_bottom, title, time_label, line_sprite)

  /// `champ`: else it is the clan war.
  void Set(int goal_wins, int type, bool champ);
  void SetTime(const std::string& text) { time_label->SetText(text); }
  static std::string GetGoalString(int type, bool champ);
  static std::string GetRulesString(int type, bool champ);
};
