/*
 * Registers a gallery entry for each sample offer in the table. Its first callback parses the JSON
 * into a sale, raises the promotion panel and has PreparatorCollection fill the banner that suits
 * the offer. The second hides the panel's banners again, which matters because different samples
 * can share one view or leave another one showing.
 */
#include "screens/menu/banners/Exhibits.h"

#include "screens/menu/banners/PreparatorCollection.h"
#include "screens/menu/banners/UIPromoDailyBanner.h"
#include "shell/Gallery.h"
#include "shell/StateMachine.h"

namespace {

struct Exhibit {
  const char* name;
  const char* sale;
  // Picks the sale class, and with it the meaning of typeId: 3 is silver without the flag and a
  // chest with paired cards with it.
  bool isSpecial = false;
};
constexpr Exhibit kExhibits[] = {
    {"silver", R"({"typeId": 3, "saleId": 3, "value1": 120000, "profit": 1.5})"},
    {"gold", R"({"typeId": 26, "saleId": 2, "value1": 2500, "profit": 2})"},
    {"gold for the clan", R"({"typeId": 10, "saleId": 4, "value1": 3000, "value2": 1500, "profit": 2})"},
    {"gold for clan members", R"({"typeId": 11, "saleId": 5, "value1": 3000, "value2": 100, "value3": 25})"},
    {"gold every day", R"({"typeId": 21, "saleId": 1, "value1": 500, "profit": 3})"},
    {"keys", R"({"typeId": 19, "saleId": 2, "value1": 30, "profit": 2})"},
    {"chests", R"({"typeId": 22, "saleId": 1, "value1": 5, "value2": 3, "profit": 2})"},
    {"gems", R"({"typeId": 15, "saleId": 3, "value1": 12, "value2": 2, "profit": 2})"},
    {"particles", R"({"typeId": 13, "saleId": 3, "value1": 1000, "value2": 4, "profit": 3})"},
    {"particles for a card", R"({"typeId": 23, "saleId": 1, "value1": 400, "profit": 2})"},
    {"items", R"({"typeId": 20, "value1": 40, "value2": 1, "value3": 20, "value4": 3, "profit": 2})"},
    {"particles in a bundle",
     R"({"typeId": 24, "saleId": 2, "value1": 7, "value2": 1000, "value3": 300, "profit": 3})"},
    {"experience in a bundle", R"({"typeId": 12, "saleId": 1, "value1": 7, "value2": 5000, "value3": 1000})"},
    {"special chest with resources", R"({"typeId": 1, "saleId": 2, "silver": 90000, "gold": 1200, "profit": 2})", true},
    {"special silver and gold", R"({"typeId": 2, "saleId": 1, "silver": 90000, "gold": 1200, "profit": 2})", true},
    {"special pair chest", R"({"typeId": 3, "saleId": 1, "exp": 2000, "cardsIds": [1, 2, 3]})", true},
    {"special luck chest", R"({"typeId": 4, "saleId": 1, "exp": 2000, "cardsIds": [1, 12, 15, 27]})", true},
    {"special replacement chest", R"({"typeId": 5, "saleId": 1, "exp": 2000, "cardsIds": [1, 2, 3]})", true},
    {"special new cards", R"({"typeId": 6, "cardsIds": [12, 15, 27], "value": 6, "value2": 2})", true},
    {"special gold every day", R"({"typeId": 7, "gold": 800, "profit": 3})", true},
    {"special items",
     R"({"typeId": 8, "profit": 2, "additionalInfo": {"itemsPerChapter": {"1": 20, "2": 15, "3": 10, "4": 5}}})", true},
    {"special silver and keys", R"({"typeId": 9, "silver": 90000, "value": 25, "profit": 2})", true},
};

void Show(const Exhibit& exhibit) {
  // Every sample gets the same end, so the strings in the table leave it out.
  JSONObject json = JSONObject::Parse(exhibit.sale).Add("end", 93600);
  Promo promo{.isSpecial = exhibit.isSpecial, .product = {"offer", 4.99f}};
  if (exhibit.isSpecial) promo.sale = std::make_shared<SaleSpecialInfo>(json);
  else promo.sale = std::make_shared<SaleToken>(json);
  // Activated first, so that the panel is there when its banners are asked for.
  StateMachine::PanelPool()->Activate<UIPromoDailyBanner>();
  // ApplyPreparator fills the banner but doesn't switch it on, so that is done here.
  PreparatorCollection::ApplyPreparator(promo, PanelOf<UIPromoDailyBanner>()->Banners())->object().SetActive(true);
}

void HideAll() {
  // Hides all of them, so nobody has to remember which view a sample used.
  for (const auto& banner : PanelOf<UIPromoDailyBanner>()->Banners()) banner->object().SetActive(false);
}

}  // namespace

void AddBannerExhibits() {
  // The callback keeps a reference into kExhibits, which lasts as long as the program. A copy
  // local to the loop would be gone by the time the callback runs.
  for (const Exhibit& exhibit : kExhibits)
    Gallery::Add(std::string("Offer: ") + exhibit.name, [&exhibit] { Show(exhibit); }, HideAll);
}
