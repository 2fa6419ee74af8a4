#pragma once

#include <string>
#include <vector>

#include "base/Event.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"

class TutorialBase;

/// For developers: which lesson runs and why the last one failed; any lesson can be completed or begun anew.
/// `PanelOf<UITutorial>()->ON_ADMINTutorial()` opens it.
class UITutorialAdminPanel : public Component {
public:
  Ref<Label> currentTutorialLabel, tutorialInformation, failDescription, ABTesterValue;
  Ref<TextInput> tutorialInput;
  FIELDS(UITutorialAdminPanel, currentTutorialLabel, tutorialInformation, failDescription, ABTesterValue, tutorialInput,
         ShowHide, OnPlusOneInput, OnMinusOneInput, OnCurrentName, OnCurrentFinish, OnCurrentClear, OnCurrentReset,
         OnCompleteInput, OnResetInput)

  void OnCreated() override;
  void OnEnabled() override;

  void ShowHide() { SetActive(!object().IsActive()); }
  void OnChangeInput() { Set(); }
  void OnPlusOneInput();
  void OnMinusOneInput();
  void OnCurrentName();
  void OnCurrentFinish();
  void OnCurrentClear();
  void OnCurrentReset();
  void OnCompleteInput();
  void OnResetInput();

private:
  /// 0 for what is no number.
  int GetInputValue() const;
  void SetInputValue(int value);
  void Set();
  void OnCurrentTutorialChanged(TutorialBase* newTutor);
  void OnTutorialFailed(const std::string& reason);
  void Complete(TutorialBase* lesson);
  void BeginAnew(TutorialBase* lesson);
  void Stop(TutorialBase& lesson);
};
