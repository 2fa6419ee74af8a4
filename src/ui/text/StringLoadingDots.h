#pragma once

#include <string>

#include "engine/scene/Component.h"

/// Lets dots come and go behind the text of its label, as long as it is enabled: "Searching..".
class StringLoadingDots : public Component {
public:
  float interval = 1;  // seconds from dot to dot
  int max_dots = 3;

  void OnFrame() override;
  void OnDisabled() override { Stop(); }

  /// After that time the dots begin anew.
  void Play(float time = 99999);
  /// Puts the label's own text back.
  void Stop();

private:
  bool Init(float time);
  void SetDots(int count);

  std::string base_string, shown;  // the label's own text, and with dots
  int cur_dots = 1;
  float timer = 0, life_time = 0;
  bool is_playing = false;
};
