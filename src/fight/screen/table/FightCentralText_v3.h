#pragma once

#include <string>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"

class UIFight;

/// The banner in the middle of the table: the round on a large plate, then in one line whose turn it is and what the
/// player should do. Others set texts; what shows is decided here once a frame.
class FightCentralText_v3 : public Component {
public:
  enum class StringType { Round, MyTurn, EnemyTurn, ChooseCards };

  float show_round_time = 3, show_my_turn_time = 2;  // seconds
  Ref<Object> big_round_obj, line;
  Ref<Label> round_text, turn_under_round_text, usual_text, turnPlaybackLabel;
  FIELDS(FightCentralText_v3, show_round_time, show_my_turn_time, big_round_obj, line, round_text,
         turn_under_round_text, usual_text, turnPlaybackLabel)

  /// A round begins; `my_turn` says whether the lower side does.
  void SetRoundText(int round, bool my_turn);
  /// A forced line stands at once and until the turn passes.
  void SetPrimaryText(const std::string& text, bool force);
  bool IsRoundPlateUp() const { return actual_string == StringType::Round && show_round_timer > 0; }
  void ChangeDepth(int depth);
  void ResetDepth() { ChangeDepth(11); }

  void OnEnabled() override;
  void OnFrame() override;

private:
  void Show(bool plate, bool text);
  void ShowPlaybackTurn(const UIFight& fight);
  bool MustHide(const UIFight& fight);
  bool IsPlateUp();
  void PlayMyTurn(const UIFight& fight);
  void PlayEnemyTurn();
  void SayTurn(bool isMine);
  void EndAttention();
  TweenScale& PlateTween();
  TweenScale& AttentionTween();

  StringType actual_string = StringType::MyTurn;
  float show_round_timer = 0, show_my_turn_timer = 0;
  bool is_force_text = false, is_my_turn = false;
  bool saysTurn = false;  // the round's plate tells whose turn it is
};
