/*
 * Fetches the offers that can be granted to one player, draws them with the shop's own views and
 * turns their buttons into grants. `ModerSpecialRequest` reads the lists and hands them to the
 * container together with the user and the reason. The container reuses its views between players:
 * it creates the ones it lacks, hides the surplus and lays special offers out below the cards. A
 * tap queues a `ModerGetSpecialRequst`, which posts the grant and returns to the player's page.
 */
#include "shop/admin/ModerSpecialContainer.h"

#include "base/Format.h"
#include "net/Queue.h"
#include "shell/StateMachine.h"
#include "shop/promo/UIShopPromo.h"
#include "shop/promo/UIShopPromo_Card.h"
#include "shop/promo/UIShopSpecialPromo.h"
#include "staff/desk/UIBanUser.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

constexpr const char* kGrantFilter = "MODER_GET_SPECIAL";
constexpr int kColumnWidth = 220, kRowHeight = 330;

// A zero or negative count adds nothing, so callers can pass the plain difference between needed
// and existing views. Numbering goes on from the views at hand: with two cards present, the next
// is "card3".
template <class View>
void AddViews(std::vector<Ref<View>>& views, int count, Object& holder, const std::string& name) {
  for (int i = 0; i < count; ++i)
    views.push_back(holder.AddChild(name + std::to_string(views.size() + 1)).template Add<View>());
}

/// In place of the purchase; this phone's store needn't know the offer.
void GiveOnTap(Button& button, Object& wait, std::function<void()> give) {
  wait.SetActive(false);
  button.SetUsable(true);
  // Views are reused, so without this a tap would also run the handlers left from the shop or from
  // the player before.
  button.onTap.Clear();
  button.onTap.Add(std::move(give));
}

template <class View>
void ShowFirstViews(const std::vector<Ref<View>>& views, std::size_t count) {
  for (std::size_t i = 0; i < views.size(); ++i) views[i]->SetActive(i < count);
}

}  // namespace

void ModerSpecialContainer::Set(const std::vector<SaleToken>& data, const Grant& grant) {
  // `ssize` is signed. With 2 offers and 5 cards the count is -3 and nothing is created, where
  // unsigned sizes would wrap to a huge number.
  CreateCardObjects(static_cast<int>(std::ssize(data) - std::ssize(_card_instans)));
  ShowFirstViews(_card_instans, data.size());
  cardsShown = 0;
  // `cardsShown` serves as the index of the view and as its place in the grid. After the loop it
  // holds the number of cards, from which the special offers find their top.
  for (const SaleToken& sale : data) {
    UIShopPromo_Card& card = *_card_instans[cardsShown];
    card.Set(sale, UIShopPromo::GetPromoCardSetting(sale), false);
    cardsShown = PlaceToken(card.object(), cardsShown);
    card.label_button_line_down->object().position = {};
    card.label_button_line_down->SetText(Loc::Get("Выдать акцию"));
    card.info_button->SetActive(false);
    card.info_mark->SetActive(false);
    card.settings_data = nullptr;  // a price that comes later would draw the shop's own button again
    // The grant and the sale are captured by copy, because the tap comes long after the caller's
    // list is gone.
    GiveOnTap(*card.button, *card.anim_price_wait, [grant, sale] {
      Queue(kGrantFilter, &ModerGetSpecialRequst::SendGiveSale, grant.userId, sale.typeId, sale.saleId, sale.profit,
            grant.reason);
    });
  }
  // The number of card rows may have changed, so special offers that are already there have to
  // move too.
  PlaceSpecialPromos();
}

void ModerSpecialContainer::Set(const std::vector<SaleSpecialInfo>& data, const Grant& grant) {
  CreateSpecialPromoObjects(static_cast<int>(std::ssize(data) - std::ssize(_specialPromoInstances)));
  ShowFirstViews(_specialPromoInstances, data.size());
  for (std::size_t i = 0; i < data.size(); ++i) {
    UIShopSpecialPromo& block = *_specialPromoInstances[i];
    auto give = [grant, sale = data[i]] {
      Queue(kGrantFilter, &ModerGetSpecialRequst::SendGiveSpecialSale, grant.userId, sale.typeId, sale.saleId,
            grant.reason);
    };
    block.Set(data[i]);
    block.infoButton->SetActive(false);
    block.panel_data.reset();
    // A card grants at the first tap, while a special offer asks for confirmation before `give` is
    // queued.
    GiveOnTap(*block.button_buy, *block.object_price_wait, [give] {
      UICommonDialog::ShowDialog(
          Loc::Get("Добавить игроку специальное предложение?"), give, [] {}, Loc::Get("Подтвердить"),
          Loc::Get("Отменить"), true, false, true, false);
    });
  }
  PlaceSpecialPromos();
}

// Hides the views but keeps them for the next player. The count goes to zero as well, so that
// special offers shown without cards start at the top.
void ModerSpecialContainer::Reset() {
  cardsShown = 0;
  ShowFirstViews(_card_instans, 0);
  ShowFirstViews(_specialPromoInstances, 0);
}

void ModerSpecialContainer::CreateCardObjects(int count) {
  AddViews(_card_instans, count, scrollView->object(), "card");
}

void ModerSpecialContainer::CreateSpecialPromoObjects(int count) {
  AddViews(_specialPromoInstances, count, scrollView->object(), "special");
}

// Two columns, filled from left to right around the middle. Places 0 and 1 lie at x -110 and 110
// with y 0; place 2 starts the next row at -110, -330.
int ModerSpecialContainer::PlaceToken(Object& go, int token_cur) {
  go.position = {static_cast<float>(token_cur % 2 * kColumnWidth - kColumnWidth / 2),
                 static_cast<float>(token_cur / 2 * -kRowHeight)};
  return token_cur + 1;
}

// Special offers start at the lower edge of the last card row, an odd card counting as a full row.
// Three cards make two rows, so the top is 165 - 660 = -495; without cards it is 165. The block's
// own scaled height is the step, so the stack relies on blocks of equal height.
void ModerSpecialContainer::SetSpecialPromoPosition(UIShopSpecialPromo& specialPromo, int ind) const {
  auto top = static_cast<float>(kRowHeight / 2 - kRowHeight * ((cardsShown + 1) / 2));
  Object& block = specialPromo.object();
  block.position = {0, top - static_cast<float>(ind * specialPromo.sizeWidget->Height()) * block.scale.y};
}

void ModerSpecialContainer::PlaceSpecialPromos() {
  for (int i = 0; i < std::ssize(_specialPromoInstances); ++i) SetSpecialPromoPosition(*_specialPromoInstances[i], i);
}

void ModerSpecialContainer::OnClose() { StateMachine::CloseTo(GameState::BanUser); }

// Only this request clears the screen. The one for special offers adds to what is shown, so when
// both are wanted, this one has to be sent first.
void ModerSpecialRequest::SendGetSales(std::int64_t id, std::string reason) {
  PanelOf<ModerSpecialContainer>()->Reset();
  ProcessRequest("/api/moder/getSales", {id, std::move(reason)});
}

void ModerSpecialRequest::SendGetSpecialPromo(std::int64_t id, std::string reason) {
  ProcessRequest("/api/moder/getSpecialSales", {id, std::move(reason)});
}

// The path and the grant are taken by value, since the routine goes on after its caller has
// returned. An answer without a profile changes nothing.
Routine ModerSpecialRequest::ProcessRequest(std::string path, ModerSpecialContainer::Grant grant) {
  Answer answer = co_await Exchange(Get(path, {{"userId", grant.userId}}), kRead);
  JSONObject profile = answer.GetObject("profile");
  if (!profile) co_return;
  Ref<ModerSpecialContainer> screen = PanelOf<ModerSpecialContainer>();
  // With an error the screen isn't opened, though lists that came along are still put into the
  // views.
  if (!answer.ContainsKey("error")) StateMachine::SetState(GameState::ModerGetSales);
  if (profile.ContainsKey("sales")) screen->Set(ReadList<SaleToken>(profile.GetArray("sales")), grant);
  if (profile.ContainsKey("specialSales"))
    screen->Set(ReadList<SaleSpecialInfo>(profile.GetArray("specialSales")), grant);
  screen->scrollView->Reset();
}

void ModerGetSpecialRequst::SendGiveKey(std::int64_t userId, int value, std::string reason) {
  ProcessRequest(Post("/api/moder/keys", {{"userId", userId}, {"keys", value}, {"reason", reason}}));
}

void ModerGetSpecialRequst::SendGiveSale(std::int64_t userId, int typeId, int saleId, float profit,
                                         std::string reason) {
  ProcessRequest(Post("/api/moder/setSale", {{"userId", userId},
                                             {"typeId", typeId},
                                             {"saleId", saleId},
                                             {"profit", Format("{0}", profit)},
                                             {"reason", reason}}));
}

void ModerGetSpecialRequst::SendGiveSpecialSale(std::int64_t userId, int typeId, int saleId, std::string reason) {
  ProcessRequest(Post("/api/moder/setSpecialSales",
                      {{"userId", userId}, {"typeId", typeId}, {"saleId", saleId}, {"reason", reason}}));
}

// Without an answer the moderator stays on the offers. Otherwise the player's page opens, is
// refreshed only if there was no error, and gets the error code in both cases.
Routine ModerGetSpecialRequst::ProcessRequest(ApiCall call) {
  Answer answer = co_await Exchange(std::move(call), kWrite);
  if (!answer) co_return;
  StateMachine::SetState(GameState::BanUser);
  if (!answer.ContainsKey("error")) PanelOf<UIBanUser>()->UpdateWindow();
  UIBanUser::RequestIsSuccess(answer.GetInt("error"));
}
