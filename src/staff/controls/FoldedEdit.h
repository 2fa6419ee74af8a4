#pragma once

#include "engine/widgets/Controls.h"
#include "staff/RevealObject.h"
#include "staff/Typed.h"

/// A control on a row of a list, whose input and button stay folded away until they are asked for.
class FoldedEdit : public RevealObject {
public:
  Ref<Object> holder;
  Ref<TextInput> countInput;
  FIELDS(FoldedEdit, holder, countInput, OnShowHideInputs)

  void OnEnabled() override {
    Reveal();
    holder->SetActive(false);
  }
  void OnShowHideInputs() { holder->SetActive(!holder->IsActive()); }

protected:
  int Count() const { return TypedNumber(*countInput).value_or(0); }
};
