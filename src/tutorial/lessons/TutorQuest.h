#pragma once

#include "tutorial/TutorialBase.h"

/// The rewards of a daily task and of a story quest, a farewell, and the starter pack.
class TutorQuest : public TutorialBase {
public:
  explicit TutorQuest(UITutorial& main);
  void Run() override;

private:
  enum Stages { DailyTaken = 1 };

  void OpenQuests();
  void TakeDailyQuest();
  void GoToStory();
  void LastQuest();
  void TutorialComplete();
};
