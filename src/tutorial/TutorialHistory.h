#pragma once

#include <typeinfo>
#include <vector>

class TutorialBase;

/// The lessons in the order in which a player meets them. That is their serial number, from 1; it isn't their index.
class TutorialRegistrator {
public:
  /// Throws for a second lesson of one class.
  static void Register(TutorialBase& tutorial);
  static void Clear() { tutorials.clear(); }

  // 0, or none, for what isn't registered.
  static int GetSerialNumber(int id);
  static int GetIndex(int serialNumber);
  template <class T>
  static int GetIndex() {
    return GetIndex(typeid(T));
  }
  static TutorialBase* GetTutorial(int index);
  static int TutorialCount() { return static_cast<int>(tutorials.size()); }

private:
  static int GetIndex(const std::type_info& type);

  static inline std::vector<TutorialBase*> tutorials;
};

/// How far the player is in each lesson: 0 not begun, 1 to 98 its own stages, 99 complete. Stages only rise. They are
/// kept on the device, told to the server, and shown to the other rooms as `Lessons`.
class TutorialHistory {
public:
  static int GetStage(int index);
  /// Also true while a moderator acts as another player.
  static bool IsComplete(int index, int stage);
  static bool WasSkipped(int index);
  static void MarkAsComplete(int index, int stage, bool skip, bool notifyServer);
  /// Skips this lesson, which stands at this stage, and all that come after it.
  static void MarkAsCompleteAll(int index, int stage);
  /// On this device only.
  static void ResetProgress(int index);
  /// The server's word: the player is at this stage of this lesson, and has the earlier ones behind them.
  static void LoadTutorialStage(int step, int substep, bool notifyServer);

  static void SaveTutorialStageAtServer(int stage, int substage, bool skip);
  static void SkipAllTutorialAtServer(int stage, int substage);

  template <class T>
  static int GetStage() {
    return GetStage(TutorialRegistrator::GetIndex<T>());
  }
  template <class T>
  static bool IsComplete(int stage) {
    return IsComplete(TutorialRegistrator::GetIndex<T>(), stage);
  }
  template <class T>
  static void MarkAsComplete(int stage, bool notifyServer) {
    MarkAsComplete(TutorialRegistrator::GetIndex<T>(), stage, false, notifyServer);
  }
};
