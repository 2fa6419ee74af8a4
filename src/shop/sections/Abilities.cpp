/*
 * Sells the talents and shows them as tiles and in a window of their own. Both views take their
 * art and texts from one table by type, and buy and celebrate through AbilityPurchase.
 * UIShopAbilities::Set feeds the tiles and passes the matching entry on to the window if it is
 * open. Each view keeps a copy of its last entry, which its OnBuy uses later.
 */
#include "shop/sections/Abilities.h"

#include <algorithm>

#include "base/Format.h"
#include "base/SafeMath.h"
#include "data/ArtCollection.h"
#include "data/PanelData.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/UINeedResources.h"
#include "shop/screen/UIShop_v02.h"
#include "text/Loc.h"

using namespace ShopTools;

namespace {

struct Talent {
  const char *art = "", *name = "", *description = "";
  const char *term = "", *amount = "";  // of the line on its tile
  const char *now = "", *next = "";
};

// Types count from 1, so type 1 is the first row and type 4 the last. Any other type gives a
// Talent of empty strings instead of reading outside the table.
Talent TalentOf(int typeId) {
  constexpr Talent kTalents[] = {
      {"icons/speedup", "Скорость",
       "Ускоряет восстановление \nэнергии в Приключениях. \nНачальное восстановление \nэнергии: 10 энергии в 2 часа",
       "на 0 быстрее", "{0}%", "на {0}% быстрее", "+{0}% к скорости"},
      {"icons/energy", "Выносливость", "Повышает \nмаксимальный \nзапас энергии", "0 макс. энергии", "+{0}",
       "+{0} макс. энергии", "+{0} к макс. энергии"},
      {"ResourcesArt/exp", "Мудрость", "Карты и Герой получают \nдополнительный опыт \nв Приключениях", "0 опыта",
       "+{0}", "+{0} опыта", "+{0} опыта"},
      {"ResourcesArt/silver", "Удача", "Повышает серебро \nполучаемое на Арене \nза уничтожение \nвражеских карт",
       "0 серебра", "+{0}", "+{0} серебра", "+{0} серебра"},
  };
  return typeId >= 1 && typeId <= std::ssize(kTalents) ? kTalents[typeId - 1] : Talent{};
}

}  // namespace

// A talent without a silver price costs gold; with too little of it, INeedGold ends the purchase
// and nothing is sent. A silver price goes straight to OnBuyCheck, which gets gold_addition as
// well. The lambda copies the id, since the talent may be gone when it runs.
void AbilityPurchase::Buy(const AbilityInfo& talent, std::function<void()> onBought) {
  if (talent.silver < 1 && PanelData::current.gold < talent.gold) return UINeedResources::INeedGold();
  auto send = [id = talent.typeId](bool withGold) { RequestOf<ShopMainRequest>()->SendBuyAbility(id, withGold); };
  OnBuyCheck(talent.silver, talent.gold_addition, "shop_request_buy_ability", send, std::move(onBought));
}

// Runs in steps: the icon pops, then colour and scale of the bonus go forward together, and after
// the tween's duration both are sent back. It doesn't wait for the way back.
Task<> AbilityPurchase::Celebrate(int over, int depth) const {
  co_await Pop(icon, firework, over, depth);
  auto& flash = TweenColor::Begin(bonus->object(), bonus->duration, Color::Hex(0xa8f08a));
  flash.from = Color::Hex(0xfff6e0);
  bonus->PlayForward();
  co_await Seconds(bonus->duration);
  flash.PlayReverse();
  bonus->PlayReverse();
}

void UIShopAbility_Item::Set(const AbilityInfo& data) {
  constexpr int kSilverIcon = 0, kGoldIcon = 1;
  panel_data = data;
  title->SetTerm(TalentOf(data.typeId).name);
  icon_tween_scale->object().Get<Sprite>()->SetArt(TalentOf(data.typeId).art);
  button->SetActive(data.currentLvl != data.levelMax);
  // With no price at all, the label and the icon below keep their former content. Otherwise silver
  // wins: 300 silver and 5 gold show 300.
  if (data.silver < 1 && data.gold < 1) return;
  price->SetText(Grouped(data.silver > 0 ? data.silver : data.gold));
  currency_icon->SetArt(ArtCollection::GetResourceIcon(data.silver > 0 ? kSilverIcon : kGoldIcon));
}

void UIShopAbility_Item::OnBuy() {
  // The tile may be gone when the purchase is done, so the callback holds a Ref and asks it first.
  AbilityPurchase::Buy(panel_data, [self = Ref<UIShopAbility_Item>(this)] {
    if (self) self->UpgradeProcess();
  });
}

Routine UIShopAbility_Item::UpgradeProcess() {
  AbilityPurchase purchase{icon_tween_scale, bonus->object().Get<TweenScale>(), upgrade_firework};
  co_await purchase.Celebrate(50, 3);
}

void UIShopAbility_Item::OnInfo() {
  PlayClick();
  PanelOf<UIShopAbilityInfo>()->Set(panel_data);
  ShowPanel<UIShopAbilityInfo>();
}

void UIShopAbilities::Set(const std::vector<AbilityInfo>& data) {
  for (const AbilityInfo& talent : data) {
    GetAbility(talent.typeId).Set(talent);
    GetAbility(talent.typeId).bonus->SetText(GenBonusCurrent(talent));
  }
  // An open window gets its new values here too; if its type isn't in the list, it keeps the old
  // ones.
  auto info_panel = ShownPanelOf<UIShopAbilityInfo>();
  if (!info_panel) return;
  auto same = std::ranges::find(data, info_panel->panel_data.typeId, &AbilityInfo::typeId);
  if (same != data.end()) info_panel->Set(*same);
}

std::string UIShopAbilities::GenBonusCurrent(const AbilityInfo& data) {
  Talent talent = TalentOf(data.typeId);
  // The amount is formatted first and then fills the term: for a value of 15, {0}% becomes 15%,
  // and that goes into the translated line.
  return *talent.term ? Format(Loc::Get(talent.term), Format(talent.amount, data.value1)) : "";
}

void UIShopAbilityInfo::OnEnabled() {
  ShopWindow::OnEnabled();
  // A window closed in the middle of the effect could otherwise come back with its bonus half
  // grown.
  for (const Ref<Tween>& tween : bonus_current->object().GetAll<Tween>()) tween->ToStart();
  icon_tween_scale->ToStart();
}

void UIShopAbilityInfo::Set(const AbilityInfo& data) {
  panel_data = data;
  bool isAtMost = data.currentLvl == data.levelMax;
  name->SetText(GetName());
  description->SetText(GenDescription());
  icon_tween_scale->object().Get<Sprite>()->SetArt(TalentOf(data.typeId).art);
  bonus_current->SetText(GenBonusCurrent());
  bonus_next->SetText(isAtMost ? "[b9c3ea]" + Loc::Get("Талант уже повышен до максимума") + "[-]"
                               : GenBonusNext() + "[-]");
  button->SetActive(!isAtMost);
  if (data.silver < 1 && data.gold < 1) return;
  price->GenerateLabelObjects(Format(Loc::Get("Тренировать за 01"), Coin(data.silver > 0 ? "SILVER" : "GOLD", 27),
                                     data.silver > 0 ? data.silver : data.gold));
}

std::string UIShopAbilityInfo::GetName() const { return Loc::Label(TalentOf(panel_data.typeId).name); }

std::string UIShopAbilityInfo::GenDescription() const { return Loc::Label(TalentOf(panel_data.typeId).description); }

std::string UIShopAbilityInfo::GenBonusCurrent() const {
  return Format(Loc::Label(TalentOf(panel_data.typeId).now), panel_data.value1);
}

std::string UIShopAbilityInfo::GenBonusNext() const {
  // Shows the gain and not the new total: from 10 to 15 it is 5.
  return Format(Loc::Label(TalentOf(panel_data.typeId).next), SafeSub(panel_data.nextValue1, panel_data.value1));
}

void UIShopAbilityInfo::OnBuy() {
  AbilityPurchase::Buy(panel_data, [] { PanelOf<UIShopAbilityInfo>()->UpgradeProcess(); });
}

Routine UIShopAbilityInfo::UpgradeProcess() {
  AbilityPurchase purchase{icon_tween_scale, bonus_current->object().Get<TweenScale>(), upgrade_firework};
  co_await purchase.Celebrate(60, 14);
}

void UIShopAbilityInfo::OnClose() {
  PlayClose();
  // The reload is queued whether or not anything was bought.
  UIShop_v02::ForcedUpdateScene();
  SetActive(false);
}
