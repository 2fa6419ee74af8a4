#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "shell/Overlays.h"
#include "text/Loc.h"

/// Asks a member of staff for an amount, and if need be for the id of what is meant.
///
///     ModerAddDialog::Show({.header = Loc::Get("Количество золота:"), .onApply = [](int gold) { ... }});
class ModerAddDialog : public Singleton<ModerAddDialog> {
public:
  struct PanelData {
    std::string header = Loc::Get("Выдать/Забрать");
    std::optional<std::string> subjectLabel = {};  // with one, there is a row for an id
    std::optional<int> defaultSubjectId = {};
    std::string amountLabel = {};
    int defaultAmount = 0;
    bool allowNegative = true;
    int inc1 = 1, inc2 = 10, inc3 = 100;
    bool showGemParticleSelector = false;
    // The one that fits the rows is called.
    std::function<void(int amount)> onApply = {};
    std::function<void(int subjectId, int amount)> onApplyWithSubject = {};
    std::function<void(int subjectId, int amount, bool areShards)> onApplyGems = {};
  };

  Ref<Object> DialogObject, apply;
  Ref<Widget> Frame, SubjectPanel, GemParticlePanel, AmountPanel;
  Ref<Label> HeaderLabel, SubjectLabel, AmountLabel;
  Ref<TextInput> SubjectIdInput, AmountInput;
  Ref<Toggle> GemParticleToggle;
  std::vector<Ref<Button>> inc, dec;
  FIELDS(ModerAddDialog, DialogObject, apply, Frame, SubjectPanel, GemParticlePanel, AmountPanel, HeaderLabel,
         SubjectLabel, AmountLabel, SubjectIdInput, AmountInput, GemParticleToggle, inc, dec, IncAmount1, IncAmount10,
         IncAmount100, DecAmount1, DecAmount10, DecAmount100, OnApply, HideDialog)

  static void Show(PanelData panelData) { Instance().Init(std::move(panelData)); }
  bool IsSubjectShown() const { return _panelData && _panelData->subjectLabel; }

  /// By the first, second or third step.
  void IncAmount1() { ModifyAmount(Step(1)); }
  void IncAmount10() { ModifyAmount(Step(2)); }
  void IncAmount100() { ModifyAmount(Step(3)); }
  void DecAmount1() { ModifyAmount(-Step(1)); }
  void DecAmount10() { ModifyAmount(-Step(2)); }
  void DecAmount100() { ModifyAmount(-Step(3)); }
  void OnApply();
  void HideDialog() { DialogObject->SetActive(false); }

private:
  void Init(PanelData panelData);
  void Arrange();
  std::int64_t Step(int number) const;
  void ModifyAmount(std::int64_t delta);
  void OnAmountChange();

  std::optional<PanelData> _panelData;
  Subscription amountChanges, screen;
};
