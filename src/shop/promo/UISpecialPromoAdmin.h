#pragma once

#include "engine/layout/Fields.h"

/// The button on the special offer with which an administrator chooses its tier. Nobody else sees it.
class UISpecialPromoAdmin : public Component {
public:
  Ref<Object> button;
  FIELDS(UISpecialPromoAdmin, button, ShowSelectNominalDialog)

  void OnEnabled() override;
  void ShowSelectNominalDialog();
};
