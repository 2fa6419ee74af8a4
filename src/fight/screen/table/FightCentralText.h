#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"

// Two earlier forms of the banner in the middle of the table. The table itself uses `FightCentralText_v3`.

/// One line that fades out and in again when its text changes.
class FightCentralText : public Component {
public:
  Ref<Label> text;
  Ref<Sprite> shadow;
  float time_ = 0.5f;  // seconds, out and in together
  FIELDS(FightCentralText, text, shadow, time_)

  void SetText(const std::string& new_str, Color new_color, Color new_tint, float delay);
  void SetTextNow(const std::string& new_str, Color color, Color tint);
  void OnFrame() override;

private:
  struct Line {
    std::string text;
    Color color, tint;
  };
  Routine Switch(Line line);
  std::optional<Line> next;
  float delayLeft = 0;
  Routine switching;
};

/// The same with a second text that takes the first one's place for a while, and a leap for a new round.
class FightCentralText_v2 : public Component {
public:
  enum class TextStyle { TextFriend, TextEnemy };  // they look alike

  Ref<Label> text;
  Ref<Sprite> shadow;
  float time_ = 0.5f;
  FIELDS(FightCentralText_v2, text, shadow, time_)

  std::vector<Ref<Object>> hide_if_active;
  bool Hidden = false;  // the next change ends faded out

  void SetPrimaryText(const std::string& line, TextStyle style);
  /// A forced one isn't ended by a new primary text.
  void SetSecondaryText(const std::string& line, TextStyle style, bool forced, float duration);
  void SetRoundText(const std::string& line, TextStyle style, bool forced, float duration);
  void Show(bool value);

  void OnEnabled() override { ResetLabel(); }
  void OnPause(bool paused) override;
  void OnFrame() override;

private:
  const std::string& Current() const;
  void Write(const std::string& line);
  void ResetLabel();
  Routine Switch();
  Routine AnnounceRound(std::string line, float duration);
  Routine Remind();

  std::string primary, secondary;
  double secondaryEnd = 0;  // by the real clock
  bool isSecondaryForced = false, isFadedOut = false;
  Routine switching, reminding;
};
