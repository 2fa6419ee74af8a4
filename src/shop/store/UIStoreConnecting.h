#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"

/// Covers the screen from the tap on a price until the store answers. A store that stays silent counts as cancelled
/// when the monitor gives it up.
class UIStoreConnecting : public Component {
public:
  Ref<Label> text;
  FIELDS(UIStoreConnecting, text)

  static void Show(bool shown);
  /// A hint at the button that was tapped while its price is unknown.
  static void TellToWait();

  void OnFrame() override;

private:
  double shownAt = 0;
};
