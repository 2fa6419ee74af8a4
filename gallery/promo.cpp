/*
 * Shows the shop's offers, each by itself, in pages, with its window and as a banner. Two tables
 * hold samples of offers as JSON, and RegularOffers and SpecialOffers turn them into exhibits.
 * Offer puts the samples into a server answer in place of its own; Stock does so for the shop and
 * Banner for the main screen. The tables and kOpenShop are used while the rooms at the end are
 * being built at program start, so they have to stay above them.
 */
#include "base/Format.h"
#include "gallery/Ways.h"
#include "shell/SaveManager.h"

namespace gallery {
namespace {

/// One offer of each type, as the server tells it.
struct Sample {
  const char *name, *json;
  // Whether the offer also gets an exhibit in which its info button is tapped.
  bool hasWindow = true;

  // Parsed anew on each call, so what is added here doesn't pile up in the sample. All offers
  // share the same end and tag.
  JSONObject Told() const { return JSONObject::Parse(json).Add("end", 93600).Add("tag", "dailySale3"); }
};

// The order counts: six in a row share a page, the first thirteen also get banners, and the
// admins' exhibit below takes the first. Names become parts of exhibit names, so they need small
// letters, digits and dashes and may not repeat.
const std::vector<Sample> kRegular{
    {"silver", R"({"typeId": 3, "saleId": 3, "value1": 120000, "profit": 1.5})"},
    {"gold", R"({"typeId": 26, "saleId": 2, "value1": 2500, "profit": 2})"},
    {"gold-for-the-clan", R"({"typeId": 10, "saleId": 4, "value1": 3000, "value2": 1500, "profit": 2})"},
    {"gold-for-clan-members", R"({"typeId": 11, "saleId": 5, "value1": 3000, "value2": 100, "value3": 25})"},
    {"gold-every-day", R"({"typeId": 21, "saleId": 1, "value1": 500, "value2": 5, "profit": 3})"},
    {"keys", R"({"typeId": 19, "saleId": 2, "value1": 30, "profit": 2})"},
    {"chests", R"({"typeId": 22, "saleId": 1, "value1": 5, "value2": 3, "value3": 30, "value4": 5, "profit": 2})"},
    {"gems", R"({"typeId": 15, "saleId": 3, "value1": 12, "value2": 2, "profit": 2})"},
    {"particles", R"({"typeId": 13, "saleId": 3, "value1": 1000, "value2": 4, "profit": 3})"},
    {"particles-for-a-card", R"({"typeId": 23, "saleId": 1, "value1": 400, "profit": 2})"},
    {"items", R"({"typeId": 20, "value1": 40, "value2": 1, "value3": 20, "value4": 3, "profit": 2})"},
    {"particles-in-a-bundle",
     R"({"typeId": 24, "saleId": 2, "value1": 7, "value2": 1000, "value3": 300, "profit": 3})"},
    {"experience-in-a-bundle", R"({"typeId": 12, "saleId": 1, "value1": 7, "value2": 5000, "value3": 1000})"},
    {"single-items", R"({"typeId": 31, "value1": 25, "value2": 2})"},
    {"heroism", R"({"typeId": 6, "value1": 7, "value2": 1, "profit": 2})"},
    {"cheap-energy", R"({"typeId": 7})"},
    {"double-rewards", R"({"typeId": 8})"},
    {"card", R"({"typeId": 9, "value1": 10, "value2": 17})"},
    {"chest", R"({"typeId": 5, "saleId": 3, "value1": 100, "profit": 2})"},
    {"cheap-raids", R"({"typeId": 27})", false},
    {"cheap-upgrades", R"({"typeId": 28})", false},
    {"keys-for-silver", R"({"typeId": 200, "saleId": 3, "value1": 6000, "value2": 20, "value4": 3})", false},
    {"gold-for-silver", R"({"typeId": 201, "saleId": 3, "value1": 20000, "value2": 100, "value4": 2})", false},
    {"items-for-silver", R"({"typeId": 202, "value1": 5000, "value2": 5, "value4": 3, "value6": 3})", false},
    {"free-chest", R"({"typeId": 0, "value2": 2})", false},
    {"daily-gift", R"({"typeId": 1001})", false},
    {"weekly-chest", R"({"typeId": 1002})", false},
    {"taken-gift", R"({"typeId": 1001, "complete": true})", false},
    {"taken-chest", R"({"typeId": 1002, "complete": true})", false},
    {"taken-items", R"({"typeId": 30, "value1": 9, "value2": 1, "value3": 5, "value4": 2, "complete": true})", false},
};

// Names may repeat those of the regular offers, since these exhibits get a prefix. The admins'
// exhibit below picks "silver-and-gold" by its index, 1.
const std::vector<Sample> kSpecial{
    {"chest-with-resources",
     R"({"typeId": 1, "saleId": 2, "silver": 90000, "gold": 1200, "value": 3, "exp": 100, "profit": 2})"},
    {"silver-and-gold", R"({"typeId": 2, "saleId": 1, "silver": 90000, "gold": 1200, "profit": 2})"},
    {"pair-chest", R"({"typeId": 3, "saleId": 1, "exp": 2000, "cardsIds": [1, 2, 3]})"},
    {"luck-chest", R"({"typeId": 4, "saleId": 1, "exp": 2000, "cardsIds": [1, 12, 15]})"},
    {"replacement-chest", R"({"typeId": 5, "saleId": 1, "exp": 2000, "cardsIds": [1, 2, 3]})"},
    {"new-cards", R"({"typeId": 6, "cardsIds": [12, 15, 27, 17], "value": 6, "value2": 2, "value3": 1})", false},
    {"gold-every-day", R"({"typeId": 7, "saleId": 1, "gold": 800, "profit": 3})"},
    {"items",
     R"({"typeId": 8, "profit": 2, "additionalInfo": {"itemsPerChapter": {"1": 20, "2": 15, "3": 10, "4": 5}}})"},
    {"silver-and-keys", R"({"typeId": 9, "silver": 90000, "value": 25, "profit": 2})"},
};

const Step kOpenShop = "CommonPanelFooter_v05/sectors0";

/// These are all the offers of an answer.
void Offer(JSONObject& answer, const std::vector<Sample>& regular, const std::optional<Sample>& special) {
  JSONArray list;
  for (const Sample& sample : regular) list.Add(sample.Told());
  // The server's own special offer is taken out first, so that none is left when no special one is
  // given.
  answer.Add("salesList", list).Remove("specialSale");
  if (special) answer.Add("specialSale", special->Told());
  // The server's bundle would otherwise be shown beside the samples.
  answer.Remove("bigBundle");
}

// Has to come before the step that opens the shop. The samples are captured by value because the
// change is made when the step is played, long after this returns.
Step Stock(std::vector<Sample> regular, std::optional<Sample> special = {}) {
  return Amending("/api/shop", [=](JSONObject& answer) { Offer(answer, regular, special); });
}

/// An offer has a banner once the store has told its prices. The safe's window comes before it.
Exhibit Banner(const std::string& name, std::vector<Sample> regular, std::optional<Sample> special = {}) {
  // The altered answer of /api/main has to be ready before ComeBack, and it serves once. Back then
  // leaves the window that comes before the banner.
  auto greet = [=](JSONObject& answer) { Offer(answer.Add("showSales", true), regular, special); };
  return Exhibit("banner-" + name, "veteran",
                 {Hurried(WaitForPrices), AmendingOnce("/api/main", greet), ComeBack, Back()});
}

std::vector<Exhibit> RegularOffers() {
  // Thirty samples fill five pages exactly. An exhibit is made when a page is full, so a shorter
  // rest at the end would get none.
  constexpr std::size_t kOnAPage = 6, kWithBanners = 13;
  std::vector<Exhibit> all;
  std::vector<Sample> page;
  for (std::size_t i = 0; i < kRegular.size(); ++i) {
    // A copy, not a reference: the page is emptied below while the sale is still needed.
    Sample sale = page.emplace_back(kRegular[i]);
    std::string name = sale.name;
    // For i = 5 the name is "offers-1", for i = 29 it is 29 / 6 + 1, "offers-5". The exchange
    // hands the full page to Stock and leaves an empty one for the next six.
    if (page.size() == kOnAPage)
      all.push_back(
          Exhibit(Format("offers-{0}", i / kOnAPage + 1), "veteran", {Stock(std::exchange(page, {})), kOpenShop}));
    // The sale is the only one in stock, so it is the one found as offer1.
    if (sale.hasWindow)
      all.push_back(Exhibit("offer-" + name, "veteran", {Stock({sale}), kOpenShop, "offer1/promoCard/info_button"}));
    if (i < kWithBanners) all.push_back(Banner(name, {sale}));
  }
  return all;
}

// Gives each sample two exhibits, or three if it has a window: 26 for the nine samples. The
// regular list is left empty, so the special offer stands alone.
std::vector<Exhibit> SpecialOffers() {
  std::vector<Exhibit> all;
  for (const Sample& sample : kSpecial) {
    // The prefix keeps apart names found in both tables, such as "items" and "gold-every-day",
    // also in the banners: "banner-special-items".
    std::string name = std::string("special-") + sample.name;
    all.push_back(Exhibit(name, "veteran", {Stock({}, sample), kOpenShop}));
    if (sample.hasWindow)
      all.push_back(
          Exhibit(name + "-window", "veteran", {Stock({}, sample), kOpenShop, "promo_spec_section/infoButton"}));
    all.push_back(Banner(name, {}, sample));
  }
  return all;
}

const Room regularOffers{RegularOffers()}, specialOffers{SpecialOffers()};
// The greeting alters no answer and shows what its situation brings. The other two switch the
// admin mode on as their first step, before the shop with the admins' controls is opened. Allowing
// drops just the findings that contain its text, and for that exhibit alone.
const Room today{
    Exhibit("offers-greeting", "offers", {[](HeadlessGame& game) { game.RunUntilShown("UISafe"); }, Back(), Wait(3)}),
    Exhibit("offers-for-admins", "admin",
            {[] { SaveManager::SetSaveInt(SaveManager::Keys::AdminMode, 1); }, Stock({kRegular[0]}, kSpecial[1]),
             kOpenShop, "offer1/customize/toggle"})
        .Allowing("sale_table_root") /* it opens over the card */,
    Exhibit("special-tier-form", "admin",
            {[] { SaveManager::SetSaveInt(SaveManager::Keys::AdminMode, 1); }, kOpenShop,
             "promo_spec_section/admin/button"})};

}  // namespace
}  // namespace gallery
