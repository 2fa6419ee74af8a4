#pragma once

#include "base/Json.h"
#include "engine/widgets/Label.h"
#include "ui/text/VUILabel.h"

/// The offer to spend the energy on automatic fights, with refills of it for gold. It shows a row of the server's
/// prices.
class AutoFightController : public Component {
public:
  struct PanelData {
    int price = 0, price_refresh = 0, count = 0, count_refresh = 0;

    PanelData() = default;
    explicit PanelData(const JSONObject& json);
  };
  static constexpr int auto_fight_price = 1;

  Ref<VUILabel> price_label;
  Ref<Label> energy_notice_label, multiplier_label;
  FIELDS(AutoFightController, price_label, energy_notice_label, multiplier_label, OnChangeMultiplier)

  int boss_id = 0, energy_for_one = 0;
  std::vector<PanelData> prices;
  PanelData current_price;

  /// The row that the player chose; it is stored.
  static int Multiplier();

  void Set(int id, const JSONArray& json_list, int energy_for_boss);
  void SetData();
  void Reset();
  void OnChangeMultiplier();
};
