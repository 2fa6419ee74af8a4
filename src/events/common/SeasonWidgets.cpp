/*
 * Reads a season's shop from JSON and fills the small views that the seasons' screens are built
 * from. What differs between seasons comes in as arguments: the JSON keys, the token's art, the
 * chest and the queue filter.
 */
#include "events/common/SeasonWidgets.h"

#include "data/ArtCollection.h"
#include "net/Queue.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "shell/AudioManager.h"
#include "text/Counts.h"
#include "ui/toolkit/hints/Bubble.h"

SeasonShopData::SeasonShopData(const JSONObject& json, const char* packsKey, const char* milestonesKey,
                               const char* token)
    : start(json.GetLong("start")),
      end(json.GetLong("end")),
      reward(json.GetObject("reward")),
      haveReward(json.GetBoolean("haveReward")) {
  // Pack is filled by position, so the order here must follow the struct: id, keys, price, toys.
  // The season's token key gives the price.
  for (const JSONObject& pack : ReadList<JSONObject>(json.GetArray(packsKey)))
    items.push_back({pack.GetInt("id"), pack.GetInt("keys"), pack.GetInt(token), pack.GetInt("toys")});
  for (const JSONObject& step : ReadList<JSONObject>(json.GetArray(milestonesKey)))
    milestones.push_back({step.GetInt(token), step.GetBoolean("found")});
}

void TokenPackView::Set(const SeasonShopData::Pack& shown, const std::string& tokenArt) {
  // Kept as a copy within reach of the derived OnBuy, which takes no arguments.
  pack = shown;
  keysValue->SetText(FormatStringTool::ToStringWithSpaces(pack.keys));
  priceValue->Set(tokenArt, pack.price);
}

// The caller decides whether the player can pay. A refused purchase never reaches the queue, and
// send is dropped.
void TokenPackView::Buy(bool canPay, const std::string& whyNot, const std::string& filter, std::function<void()> send) {
  if (!canPay) {
    PlayClick();
    return Bubble::Set(nullptr, whyNot, 3, Bubble::UpLeft);
  }
  AudioManager::Play(AudioList::ShopBuy);
  Queue(filter, std::move(send));
}

void MilestoneView::Set(const SeasonShopData::Milestone& milestone, const std::string& tokenArt, Chest chest) {
  chestArt->SetArt(ArtCollection::GetChestArt(chest).baseSprite);
  // A chest already given is dimmed, and its price gives way to the label that says so; exactly
  // one of the two labels shows.
  chestArt->alpha = milestone.found ? 0.4f : 1;
  priceLabel->Set(tokenArt, milestone.tokens);
  priceLabel->SetActive(!milestone.found);
  rewardGotLabel->SetActive(milestone.found);
}

void ShowInMenuColumn(std::initializer_list<Ref<Object>> buttons, bool areShown) {
  for (const Ref<Object>& button : buttons) {
    // The column is found through the button's own ancestors, so each button must already sit
    // somewhere under a UIMainMenu.
    Object& column = button->GetAbove<UIMainMenu>()->rightPanel->object();
    // Moved only when it is shown and not there yet, so repeated calls leave its parent alone.
    if (areShown && button->Parent() != &column) button->SetParent(column, false);
    button->SetActive(areShown);
  }
}
