/*
 * Shows one row of the server's price list for automatic fights and lets the player step through
 * the rows. The chosen row is kept in the save and not in the object, so it outlasts the panel.
 * SetData brings the stored row into range and derives the labels from it; OnChangeMultiplier
 * stores the next row and redraws through Reset.
 */
#include "pve/exploration/AutoFightController.h"

#include "base/Format.h"
#include "data/PanelData.h"
#include "shell/SaveManager.h"
#include "text/Counts.h"
#include "text/Loc.h"

namespace {

constexpr int kLevelForRefills = 7;

void StoreMultiplier(int row) { SaveManager::SetSaveInt(SaveManager::Keys::AutoFightMultiplier, row); }

std::string AboutRefills(int count) {
  // The texts are the Russian plural forms for counts such as 1, 2 and 5.
  return Format(StringTools::GetProperNumeralString(
                    count, Loc::Get("1 раз восстановить всю энергию и потратить на бои автоматически"),
                    Loc::Get("2 раза восстановить всю энергию и потратить на бои автоматически"),
                    Loc::Get("5 раз восстановить всю энергию и потратить на бои автоматически")),
                count);
}

}  // namespace

AutoFightController::PanelData::PanelData(const JSONObject& json)
    : price(json.GetInt("price")),
      price_refresh(json.GetInt("priceRefresh")),
      count(json.GetInt("count")),
      count_refresh(json.GetInt("countRefresh")) {}

int AutoFightController::Multiplier() { return SaveManager::GetSaveInt(SaveManager::Keys::AutoFightMultiplier, 0); }

void AutoFightController::Set(int id, const JSONArray& json_list, int energy_for_boss) {
  boss_id = id;
  // An energy of 0 leaves the former value in place.
  if (energy_for_boss != 0) energy_for_one = energy_for_boss;
  prices = ReadList<PanelData>(json_list);
  SetData();
}

void AutoFightController::SetData() {
  SetActive(!prices.empty());
  if (prices.empty()) return;
  bool mayRefill = ::PanelData::current.level >= kLevelForRefills;
  // The corrected row is written back, so later reads agree with what shows. A stored 3 with three
  // rows (0 to 2) becomes 0, as does any row while the player is below the level for refills.
  if (!mayRefill || Multiplier() < 0 || Multiplier() >= std::ssize(prices)) StoreMultiplier(0);
  int row = Multiplier();
  current_price = prices[row];
  multiplier_label->object().Parent()->SetActive(mayRefill);
  // Row 0 reads x1 whatever its count_refresh; a later row with a count_refresh of 5 reads x5.
  multiplier_label->SetText(Format("x{0}", row != 0 ? current_price.count_refresh : 1));

  // Row 0 may come with or without a refill, and its count_refresh decides; later rows count as
  // refills regardless.
  bool refills = row != 0 || current_price.count_refresh > 0;
  std::string price = Format("[img=32]#GOLD#[/img][img=5]#SPACE#[/img]{0}", current_price.price);
  price_label->GenerateLabelObjects(
      "[center]" + Format(refills ? Loc::Get("Биться еще за 0") : Loc::Get("Автобой за 0"), price) + "[/center]");
  energy_notice_label->SetText(row != 0  ? AboutRefills(current_price.count_refresh)
                               : refills ? Loc::Get("Восстановить всю энергию и потратить на бои автоматически")
                                         : Loc::Get("Потратить всю энергию на бои автоматически"));
}

void AutoFightController::Reset() {
  // Before Set has supplied a boss or prices there is nothing to redraw. A boss without prices
  // does go on to SetData, which hides the offer.
  if (!prices.empty() || boss_id != 0) SetData();
}

void AutoFightController::OnChangeMultiplier() {
  // Wraps around: three rows give 0, 1, 2, 0. The signed size matters for an empty list, where the
  // limit is -1 and the row becomes 0.
  StoreMultiplier(Multiplier() < std::ssize(prices) - 1 ? Multiplier() + 1 : 0);
  Reset();
}
