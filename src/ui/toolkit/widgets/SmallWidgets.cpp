/*
 * Gives small components their behaviour. Some wait for a screen to set them, such as titles,
 * buttons and places; others act by themselves when they are created or on each frame. They keep
 * no state in common and work on their own object or on objects given to them.
 */
#include "ui/toolkit/widgets/SmallWidgets.h"

#include <algorithm>

#include "engine/Layout.h"
#include "text/Loc.h"
#include "ui/toolkit/layout/MaterialsCollection.h"
#include "ui/toolkit/layout/ScreenResizer.h"
#include "ui/toolkit/layout/ScreenTool.h"

LAYOUT_COMPONENT(ButtonVisualization)
LAYOUT_COMPONENT(ChangeTitle)
LAYOUT_COMPONENT(PositionToggle)
LAYOUT_COMPONENT(ChangeScale)
LAYOUT_COMPONENT(HiddenButtonsMark)
LAYOUT_COMPONENT(ActivateObjects)
LAYOUT_COMPONENT(DisableObject)
LAYOUT_COMPONENT(DestroyObject)
LAYOUT_COMPONENT(HideWhenTweenAlpha)
LAYOUT_COMPONENT(MaskObject)
LAYOUT_COMPONENT(PlatformElement)
LAYOUT_COMPONENT(UITopBottomBlackLines)
LAYOUT_COMPONENT(ViewConsumableButton)

void ButtonVisualization::Set(bool isDefault) {
  Ref<Button> button = object().Get<Button>();
  // An object without a button is left alone.
  if (!button) return;
  button->SetArt(isDefault ? spriteSet1 : spriteSet2);
  button->label().color = isDefault ? labelColorSet1 : labelColorSet2;
}

void ChangeTitle::Set(bool isNormal, bool showGlow) {
  title->SetTerm(isNormal ? title1 : title2);
  title->SetFontSize(isNormal ? fontSize1 : fontSize2);
  title->color = isNormal ? color1 : color2;
  // The glow is optional, the title is not.
  if (!titleGlow) return;
  titleGlow->color = glowColor;
  GameTools::SetObjActive(titleGlow, showGlow);
}

void PositionToggle::SetOption(int num) {
  // A number outside the list leaves the object where it is.
  if (num >= 0 && num < static_cast<int>(options.size())) object().position = options[num];
}
// With a single option, true also gives the first place; with none, SetOption ignores the call.
void PositionToggle::SetOptionBetweenTwo(bool state) { SetOption(state && options.size() > 1 ? 1 : 0); }

void ChangeScale::SetScale(Vec2 scale) {
  for (const Ref<Object>& one : childrens)
    if (one) one->scale = scale;
}

void HiddenButtonsMark::Show(Object& parent, bool isShown) {
  for (const Ref<HiddenButtonsMark>& mark : GameTools::GetAllComponentsInChilds<HiddenButtonsMark>(parent))
    mark->object().SetActive(isShown);
}

void ActivateObjects::OnCreated() {
  for (const Ref<Object>& one : game_objects) GameTools::SetObjActive(one, !deactivate);
}

void HideWhenTweenAlpha::OnCreated() {
  Ref<TweenAlpha> fade = object().GetOrAdd<TweenAlpha>();
  // Acts only at the end of a fade: a value of 0 hides the object and any other keeps it active,
  // so a fade in leaves it shown.
  fade->onFinish.Add([fade] {
    if (fade) fade->object().SetActive(fade->Value() != 0);
  });
}

void MaskObject::OnFrame() {
  float height = object().WorldPosition().y;
  // Both limits count as inside: with the defaults 0.74 is shown and 0.75 is not.
  bool isVisible = height <= upLimit && height >= downLimit;
  for (const Ref<Object>& one : gos) GameTools::SetObjActive(one, isVisible);
}

void UITopBottomBlackLines::OnCreated() {
  resized = ScreenResizer::OnScreenResize.Subscribe([this] { UpdateBarsPositions(); });
  // Places the bars at once, without waiting for a first resize.
  UpdateBarsPositions();
}

void UITopBottomBlackLines::UpdateBarsPositions() {
  TopLine->position = {0, ScreenTool::ScreenSafeAreaTopPosition()};
  BottomLine->position = {0, ScreenTool::ScreenSafeAreaBottomPosition()};
}

void ViewConsumableButton::Set(bool isActive) {
  constexpr Color kText = Color::Hex(0xfff6e0), kDark = Color::Hex(0x7b86a8);
  if (isActive) MaterialsCollection::ResetMaterial({sprite_consumable_button});
  else MaterialsCollection::SetGrayScale({sprite_consumable_button});
  sprite_consumable_button_ico->color = label_consumable->color = isActive ? kText : kDark;
}

bool TagContainer::ContainTag(std::string_view tag) const { return std::ranges::find(tags, tag) != tags.end(); }

// Matches part of a tag, where ContainTag wants the whole: "chest" finds "big_chest". An empty
// type is part of every tag, so it gives the first one; without tags the result is otherwise.
std::string TagContainer::GetTagWithType(std::string_view type, std::string otherwise) const {
  auto found = std::ranges::find_if(tags, [&](const std::string& tag) { return tag.find(type) != std::string::npos; });
  return found == tags.end() ? otherwise : *found;
}

// Compares whole tags and skips empty references in the list. Callers must be ready for null.
Ref<TagContainer> TagContainer::ChooseContainer(std::string_view type, const std::vector<Ref<TagContainer>>& list) {
  for (const Ref<TagContainer>& container : list)
    if (!type.empty() && container && container->ContainTag(type)) return container;
  return nullptr;
}
