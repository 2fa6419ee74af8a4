/*
 * Keeps the sale from the main state and shows it in a pop-up. SetSaleExist stores what
 * CookSaleData makes of the JSON in the static panel_data; Set fills the window from it, and
 * ToShop reads it again to choose between claiming a reward and going to the gold. Storing a new
 * sale doesn't redraw the window, which needs another call of Set.
 */
#include "shop/sections/UISale.h"

#include <algorithm>

#include "base/Format.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "shop/screen/UIShop_v02.h"
#include "shop/starter/StarterPackRequests.h"
#include "text/Loc.h"
#include "text/Times.h"

using namespace ShopTools;

std::optional<UISale::PanelData> UISale::panel_data;

std::optional<UISale::PanelData> UISale::CookSaleData(const JSONObject& data) {
  if (JSONObject sale = data.GetObject("sale"))
    return PanelData{.tag = sale.GetString("tag"),
                     .name = sale.GetString("name"),
                     .about = sale.GetString("about"),
                     .start = sale.GetInt("start"),
                     .end = sale.GetInt("end"),
                     .isDone = sale.GetBoolean("complete"),
                     .SaleId = sale.GetInt("saleId"),
                     .iconId = sale.GetInt("iconId"),
                     .shortAbout1 = sale.GetString("shortAbout1"),
                     .shortAbout2 = sale.GetString("shortAbout2"),
                     .isStarterPack = true,
                     .cardLevelUpDiscount = sale.GetFloat("cardLevelSaleSize")};
  std::vector<JSONObject> offers = ReadList<JSONObject>(data.GetArray("salesList"));
  if (JSONObject special = data.GetObject("specialSale"); special && !special.GetBoolean("isComplete"))
    offers.push_back(special);
  // The first open offer wins, and the special one comes last. Only its end is filled in, so Set
  // hides the empty title and shows just the time left.
  for (const JSONObject& offer : offers)
    if (!offer.GetBoolean("complete")) return PanelData{.end = offer.GetInt("end")};
  return std::nullopt;
}

void UISale::Set() {
  if (!panel_data) return;
  buttonLabel->SetTerm(panel_data->isDone ? "Забрать награду" : "Купить золото");
  // The text is copied, so that the countdown isn't added to the stored one again at each call.
  std::string about = panel_data->about, left = StringTools::SecondsToLongCooldownTwoFullWords(panel_data->end);
  if (!panel_data->isDone)
    about += (about.empty() ? "" : "\n\n") + Centered(Format(Loc::Get("Акция будет идти еще 0"), left));
  text->GenerateLabelObjects(about);
  // The background grows with the text up to a limit: a height of 200 gives 260, but 900 gives
  // 660.
  background->SetHeight(std::min(text->object().widget()->Height(), 600) + 60);
  title->SetText(panel_data->name);
  title->object().Parent()->SetActive(!panel_data->name.empty());
  reset.Begin(scroll);
}

void UISale::ToShop() {
  PlayClick();
  // Without a sale the button leads to the gold as well.
  if (panel_data && panel_data->isDone) Queue("take_reward_newbie", [] { RequestOf<NewbieRequest>()->Send(); });
  else UIShop_v02::ScrollToGold();
}

void UISale::OnClose() {
  PlayClick();
  StateMachine::SetState(GameState::MainMenu);
}

void UIShopSales::Set() { saleButtonLabel->SetText(UIShop_v02::salesInfo.topText); }

void UIShopSales::OnSale() { OpenSale(); }
