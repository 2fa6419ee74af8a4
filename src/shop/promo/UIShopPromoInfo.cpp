/*
 * Fills the details window of a regular offer. The presenter for the sale's type turns the sale
 * into bonuses, `LineOf` turns each bonus into an icon and a text, and `PromoBonusLine::Show`
 * stacks them as rows. The first bonus also picks the stage. The frame is sized last, because its
 * height depends on how many rows were stacked. A type with no presenter has no bonuses and gets
 * the plain stage.
 */
#include "shop/promo/UIShopPromoInfo.h"

#include "base/Format.h"
#include "data/ArtCollection.h"
#include "data/Gems.h"
#include "shell/AudioManager.h"
#include "shop/promo/PromoCardSettings.h"
#include "shop/promo/PromoWords.h"
#include "text/Counts.h"
#include "text/Loc.h"

namespace {

constexpr int kFrameWithoutLines = 555;

// Several types share a title text: 30 and 31 use 20, 14 to 18 use 25, 11 uses 4 and 10 uses 2.
// Other types use their own number.
int TitleNumber(int typeId) {
  if (typeId == 30 || typeId == 31) return 20;
  if (typeId >= 14 && typeId <= 18) return 25;
  return typeId == 11 ? 4 : typeId == 10 ? 2 : typeId;
}

std::string MembersText(int gold, const SaleToken& sale) {
  using PromoWords::Grouped;
  // Only type 11 also states the number of members, which is read from the sale, as the bonus
  // carries just the gold.
  if (sale.typeId != 11) return PromoWords::WithCount("shop_promo_info_bonus_member_gold", gold);
  return Format(Loc::Get("shop_promo_info_bonus_count_member_gold"), Grouped(gold),
                Grouped(Promo_GoldClanMember(sale).MembersCount()));
}

std::string PremiumText(int days) {
  // Picks the text that agrees with the number first, then fills it, so all three texts need a
  // place for the days.
  return Format(StringTools::GetProperNumeralString(days, Loc::Get("shop_promo_info_bonus_premium_1"),
                                                    Loc::Get("shop_promo_info_bonus_premium_2"),
                                                    Loc::Get("shop_promo_info_bonus_premium")),
                days);
}

PromoBonusLine::Data GemsLine(const Promo_Gems& promo) {
  return {ArtCollection::GetGemArt(promo.GemsType(), 1),
          Gems::GetGemNameWithCount(promo.GemsType(), promo.GemsCount())};
}

PromoBonusLine::Data ChestLine(const Promo_ChestPack& promo) {
  // These amounts are for one chest, not for the whole pack; the number of chests is written in
  // front.
  std::string inEach = Format(Loc::Get("по N1 опыта и N2 частиц случайным картам в каждом"),
                              PromoWords::Grouped(promo.ExpInEach()), PromoWords::Grouped(promo.ParticlesInEach()));
  return {ArtCollection::GetChestArt(Chest(Chest::SHOP, promo.ChestId())).baseSprite,
          PromoWords::Chests(promo.ChestCount()) + " " + inEach};
}

std::string ItemsText(const Promo_Items& promo) {
  const std::string& words = Loc::Get("0 предметов 1-2 главы");
  // Both batches fill the same text. Qualities 1 and 2 give chapters 1-2 and 3-4, on two lines.
  std::string first = PromoWords::ItemsOfChapters(words, promo.ItemsCount1(), promo.ItemsQuality1());
  if (!promo.HasSecondBatch()) return first;
  return first + ",\n" + PromoWords::ItemsOfChapters(words, promo.ItemsCount2(), promo.ItemsQuality2());
}

PromoBonusLine::Data LineOf(const PromoBonus& bonus, const SaleToken& sale) {
  using enum PromoBonus::BonusType;
  using PromoWords::Grouped;
  using PromoWords::WithCount;
  // Not the figure shown for every type: `gold_5days`, `particles`, `gems`, `keys`, `chest` and
  // `items` take their numbers from the sale, so such a bonus must come with a sale of its own
  // kind.
  int amount = bonus.amount;
  switch (bonus.type) {
    case gold_me: return {"icons/gold", WithCount("shop_promo_info_bonus_gold", amount)};
    case silver_me: return {"icons/silver", WithCount("shop_promo_info_bonus_silver", amount)};
    case gold_clan: return {"glyphs/castle", WithCount("shop_promo_info_bonus_clan_gold", amount)};
    case gold_member: return {"glyphs/clan", MembersText(amount, sale)};
    case premium_me: return {"icons/premium-plus", PremiumText(amount)};
    case premium_member: return {"glyphs/clan", WithCount("shop_promo_info_bonus_member_premium", amount)};
    case energy: return {"icons/energy", WithCount("shop_promo_info_bonus_energy", amount)};
    case explore: return {"glyphs/map", WithCount("shop_promo_info_bonus_explore", amount)};
    case card_exp: return {"icons/cards", WithCount("Три случайные карты получат по опыта", amount)};
    case new_card_chance: return {"icons/new-card", WithCount("Есть шанс получить новую карту", amount)};
    case choose_card_exp: return {"icons/card", WithCount("Вы получите 0 опыта одной карте на ваш выбор", amount)};
    case gold_5days:
      return {"icons/gold",
              Format(Loc::Get("0 золота каждый день в течение 1 дней"), Grouped(sale.value1), Grouped(sale.value2))};
    case particles:
      return {"icons/shards",
              WithCount("Четыре случайные карты получат по 0 частиц", Promo_Particles(sale).ParticlesToEachCard())};
    case particleChoose: return {"icons/shards", WithCount("0 частичек карте на выбор", amount)};
    case gems: return GemsLine(sale);
    case keys: return {"icons/key", WithCount("0 ключей", Promo_Keys(sale).Keys())};
    case chest: return ChestLine(sale);
    case items: return {"glyphs/bag", ItemsText(sale)};
  }
  return {};
}

/// The scene behind the offer, by what comes first in it.
const char* StageFor(PromoBonus::BonusType first) {
  using enum PromoBonus::BonusType;
  // Only the first bonus counts: gold followed by cards gives the gold stage. Chests, premium,
  // energy and `explore` fall to the plain one.
  switch (first) {
    case gold_me:
    case gold_clan:
    case gold_member:
    case gold_5days:
    case silver_me: return "shop/stage-gold";
    case card_exp:
    case choose_card_exp:
    case new_card_chance:
    case particles:
    case particleChoose: return "shop/stage-cards";
    case gems:
    case keys:
    case items: return "shop/stage-items";
    default: return "shop/stage";
  }
}

}  // namespace

void PromoBonusLine::Show(Rows<PromoBonusLine>& rows, const std::vector<Data>& lines) {
  rows.Stack(lines, [](PromoBonusLine& row, const Data& line) {
    row.icon->SetArt(line.icon);
    row.text->SetText(line.text);
    // Has to agree with the height that `UIShopPromoInfo::Set` counts for each row.
    return kHeight;
  });
}

void UIShopPromoInfo::Set(const SaleToken& data) {
  panel_data = data;
  label_title->SetText(Loc::Get("shop_promo_info_title_" + std::to_string(TitleNumber(data.typeId))));
  const PromoCardSettings* presenter = PromoCardSettings::Of(data.typeId);
  promo_card->Set(data, presenter, true);

  std::vector<PromoBonus> bonuses;
  if (presenter) bonuses = presenter->GetBonusList(data);
  stage->SetArt(bonuses.empty() ? "shop/stage" : StageFor(bonuses.front().type));
  std::vector<PromoBonusLine::Data> texts;
  for (const PromoBonus& bonus : bonuses) texts.push_back(LineOf(bonus, data));
  // The profit row needs the store's product data, and a profit of 1 or less adds none. It isn't a
  // bonus, so it comes last and has no say in the stage.
  if (RegularPromo(data).ProductData && data.profit > 1)
    texts.push_back({"icons/sale",
                     "[ffd978]" + Format(Loc::Get("Выгода X0"), FormatStringTool::ToStringWithFraction(data.profit))});
  PromoBonusLine::Show(lines, texts);

  // Two bonuses and the profit row make 555 + 3 * `kHeight`. For a frame placed by its middle,
  // raising it by half its height keeps the bottom edge still as rows are added.
  widget_frame->SetHeight(kFrameWithoutLines + lines.Count() * PromoBonusLine::kHeight);
  widget_frame->object().position.y = widget_frame->Height() / 2.f;
}

void UIShopPromoInfo::OnClose() {
  PlayClick();
  SetActive(false);
}
