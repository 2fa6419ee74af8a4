/*
 * Fills the layout's fixed key slots from the offers and hides the spare ones: three offers in
 * five slots hide two.
 */
#include "events/halloween/UIShopHalloween.h"

void UIShopHalloween::Set(const std::vector<KeysInfo>& data) {
  constexpr int kHeight = 450;
  for (std::size_t i = 0; i < keysObjects.size(); ++i) {
    if (i < data.size()) keysObjects[i]->Set(data[i]);
    keysObjects[i]->art->SetArt("ResourcesArt/keys");
    keysObjects[i]->SetActive(i < data.size());
  }
  contentPosition->position = {};
  sizeWidget->SetHeight(kHeight);
}
