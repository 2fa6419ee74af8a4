/*
 * Keeps the look of the main menu and shop tabs in step with the tutorial's locks. The start, a
 * change of state and a new tutorial stage all lead to UpdateBlocks, which asks for both locks;
 * UpdateBlock then touches the icons only where the answer differs from the remembered bit.
 */
#include "app/hud/CommonPanelFooter_BlockView.h"

#include "app/hud/Hooks.h"
#include "data/Lessons.h"
#include "shell/EventList.h"
#include "ui/toolkit/effects/MaterialsCollection.h"

void CommonPanelFooter_BlockView::OnStart() {
  Hear(EventList::ChangeState, [this](GameState state) { OnStateChanged(state); });
  Hear(EventList::TutorialStageChanged, [this](int, int) { UpdateBlocks(); });
  footer = object().Get<CommonPanelFooter_v05>();
  UpdateBlocks();
}

void CommonPanelFooter_BlockView::UpdateBlocks() {
  // The footer is known only after OnStart, and UpdateBlocks is public.
  if (!footer) return;
  using Footer = CommonPanelFooter_v05;
  UpdateBlock(TutorialMenuBlocker::IsBlocked(TutorialMenuBlocker::MainMenu), MainMenu,
              footer->sectorIcons[Footer::MainMenu], {});
  UpdateBlock(TutorialMenuBlocker::IsBlocked(TutorialMenuBlocker::ShopMain), Shop, footer->sectorIcons[Footer::Shop],
              {footer->pluses[Footer::Shop]->Get<Widget>(), footer->counters[Footer::Shop]});
}

void CommonPanelFooter_BlockView::UpdateBlock(bool state, StateFlags blockType, Ref<Sprite> icon,
                                              const std::vector<Ref<Widget>>& other_icons) {
  if (CheckBlock(blockType) == state) return;
  SetFlag(blockType, state);
  MaterialsCollection::SetGrayScale(icon, state);
  // Made transparent, not inactive, because the footer's SetHighlights switches the pluses on and
  // off itself.
  for (const Ref<Widget>& other : other_icons)
    if (other) other->alpha = state ? 0.f : 1.f;
}
