#include "events/common/SeasonWidgets.h"

#include "data/ArtCollection.h"
#include "net/Queue.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "shell/AudioManager.h"
#include "text/Counts.h"
#include "ui/toolkit/hints/Bubble.h"

void TokenPackView::Show(int keys, int price, const std::string& tokenArt) {
  keysValue->SetText(FormatStringTool::ToStringWithSpaces(keys));
  priceValue->Set(tokenArt, price);
}

void TokenPackView::Buy(bool canPay, const std::string& whyNot, const std::string& filter, std::function<void()> send) {
  if (!canPay) {
    PlayClick();
    return Bubble::Set(nullptr, whyNot, 3, Bubble::UpLeft);
  }
  AudioManager::Play(AudioList::ShopBuy);
  Queue(filter, std::move(send));
}

void MilestoneView::Show(int threshold, bool found, const std::string& tokenArt, Chest chest) {
  chestArt->SetArt(ArtCollection::GetChestArt(chest).baseSprite);
  chestArt->alpha = found ? 0.4f : 1;
  priceLabel->Set(tokenArt, threshold);
  priceLabel->SetActive(!found);
  rewardGotLabel->SetActive(found);
}

void ShowInMenuColumn(std::initializer_list<Ref<Object>> buttons, bool areShown) {
  for (const Ref<Object>& button : buttons) {
    Object& column = button->GetAbove<UIMainMenu>()->rightPanel->object();
    if (areShown && button->Parent() != &column) button->SetParent(column, false);
    button->SetActive(areShown);
  }
}
