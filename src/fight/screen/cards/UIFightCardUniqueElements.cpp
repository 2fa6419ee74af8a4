/*
 * Puts the face of another card over this one in a puff of smoke, for the "alchemy" type alone,
 * and takes it away again when the id is 0.
 */
#include "fight/screen/cards/UIFightCardUniqueElements.h"

#include "data/ArtCollection.h"
#include "engine/widgets/Tween.h"
#include "fight/screen/cards/UIFightCard.h"

void UIFightCardUniqueElements::SetElement(std::string_view type, int num) {
  if (type != "alchemy") return;
  if (num != 0) {
    alchemy_smoke_avatar->SetArt(ArtCollection::GetCardAvatar(num));
    object().GetAbove<UIFightCard>()->blanket_attack->SetActive(num == UIFightCard::kMirrorPhantom);
  }
  ShowSmoke(num != 0);
  uniqueId = num;
}

void UIFightCardUniqueElements::ClearAll() { ShowSmoke(false); }

void UIFightCardUniqueElements::ShowSmoke(bool shown) {
  alchemy_smoke->SetActive(shown);
  if (!shown) return;
  // Shrunk first on each showing, so the growth to full size plays again even if the smoke was
  // already up.
  alchemy_smoke->object().scale = {0.3f, 0.3f};
  TweenScale::Begin(alchemy_smoke->object(), 0.4f, {1, 1}).curve = Curves::Get("jumping");
}
