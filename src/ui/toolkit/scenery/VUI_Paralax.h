#pragma once

#include <array>

#include "engine/layout/Fields.h"
#include "engine/scene/Object.h"

/// Where the player looks from: pictures in layers shift with it, the near ones more. It follows how the phone is
/// turned; on a phone that lies still it drifts in a slow circle.
class VUI_Paralax : public Component {
public:
  static inline Vec2 V_parallax;  // -1..1 on each axis
  /// The login screen drifts whatever the phone does.
  static inline bool RoutineIgnoreGyro = true;

  /// How far the angle may lag behind its middle.
  static float Get_max_prlx();

  Vec2 V_parallax_cur;                // as the sensors have it
  float V_default_factor = 1;         // 1: the drift alone, 0: the sensors alone
  float V_auto_paralax_speed = 0.1f;  // radians a second
  bool ReturnNullPos = false;         // nothing moves

  void OnCreated() override;
  void OnFrame() override;

private:
  static constexpr int GyroMemoryNumber = 100;
  void Calibrate();
  /// False after some frames without any report.
  bool ReadTurn(float rate);
  bool ReadTilt(float y);

  // A sensor at rest isn't quite at zero.
  float GyroColibrCenter = 0, GyroColibrDifference = 0;
  std::array<float, GyroMemoryNumber> GyroMemory{};
  double Time_last_memory_save = 0;
  int memory_pos = 0;

  float GetGyro_last = 0;          // the angle so far
  float V_prlx_center = 0;         // follows it slowly
  float V_prlx_accelereation = 0;  // how fast, each frame
  int V_x_zero_count = 0, V_y_zero_count = 0;
};

/// One layer: its place shifts with the view, by its depth in units.
class VUI_parallax_object : public Component {
public:
  float parallax_depth = 0;
  bool SetDepthAuto = false;  // the widget lies as deep as it moves
  bool OnlyHorizontalMove = false;
  bool isInverted = false;
  Vec2 FixStartPos{1, 1};  // where it rests; (1, 1): where it stands at its start
  FIELDS(VUI_parallax_object, parallax_depth, SetDepthAuto, OnlyHorizontalMove, isInverted)

  float ParallaxDepth() const { return isInverted ? -parallax_depth : parallax_depth; }
  void SetStartPos(Vec2 place) { Start_pos = place; }

  void OnStart() override;
  void OnFrame() override;

private:
  Vec2 Start_pos;
};
