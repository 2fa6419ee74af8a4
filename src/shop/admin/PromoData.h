#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/layout/Fields.h"
#include "ui/toolkit/controls/UIComboBox.h"

enum class PromoType { Sale, SpecialSale, SmallBundle, BigBundle };

/// A kind of offer.
struct ComboBoxPromoData : ComboBoxDataBase {
  std::string Name;
  int TypeId = 0;
  PromoType Kind = PromoType::Sale;
  bool HasArt = false;

  std::string SortName() const override { return Name; }
  int SortId() const override { return TypeId; }
};

/// A price tier.
struct ComboBoxNominalData : ComboBoxDataBase {
  int SaleId = 0;
  int SortId() const override { return SaleId; }
};

/// A kind of jackpot.
struct ComboBoxJackpotData : ComboBoxDataBase {
  std::string Name, Type;
};

/// All that testers can choose in the shop's boxes. The names are theirs, and aren't translated.
struct PromoData {
  using Items = std::vector<ComboBoxItem>;
  using PromoList = std::vector<std::shared_ptr<ComboBoxPromoData>>;
  Items SaleData, SpecialSaleData, BandleData, NominalData, JackpotData;

  static const PromoData& Current();
  /// The first and the last price tier of a kind of special offer.
  static std::pair<int, int> GetNominalSSRangeById(int typeId);
  static Items GetNominalData(int from, int to);
  static Items GetNominalSSDataById(int typeId);
  static void SetListHasArt(const PromoList& list, bool hasArt);
  static void SetListPromoType(const PromoList& list, PromoType promoType);
};

class ComboBoxSimpleElement : public ComboBoxElementBase {
public:
  Ref<Label> label;
  FIELDS(ComboBoxSimpleElement, label)
};

class ComboBoxPromoElement : public ComboBoxSimpleElement {
public:
  Ref<Sprite> sprite;
  FIELDS(ComboBoxPromoElement, sprite)
};

/// Draws the entries of `PromoData`.
struct ComboBoxView : IComboBoxView {
  static ComboBoxView& Shared();
  /// What each box stands at. For a regular offer that is the server's kind, whatever was chosen since.
  static std::vector<std::optional<int>> GetValuesByBoxes(const std::vector<Ref<UIComboBox>>& comboBoxes);
  ComboBoxElementBase& GetView(const ComboBoxItem& data, Object& parent) override;
};
