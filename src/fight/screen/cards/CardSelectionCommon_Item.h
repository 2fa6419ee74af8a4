#pragma once

#include "cards/collection/views/SmallCard.h"
#include "data/DataPool.h"
#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"

/// One card to choose from. It lies face down, turns over when the dialog opens, and flies away when it is taken.
class CardSelectionCommon_Item : public Component {
public:
  Ref<Widget> m_cardContainer;
  Ref<SmallCard> m_Card;
  Ref<Sprite> m_cardBack;
  Ref<Button> m_Button;
  Ref<Object> m_LoadingIcon;
  FIELDS(CardSelectionCommon_Item, m_cardContainer, m_Card, m_cardBack, m_Button, m_LoadingIcon, OnButtonClick,
         OnCardClick)

  DataPool::CardDataShort card;

  void Set(const DataPool::CardDataShort& data, bool isSeen);
  bool IsButtonEnable() const { return m_IsButtonEnable; }
  void SetButtonEnable(bool value);
  void SetLoading(bool state);
  void PlayShowAnimation() { PlayShow_Process(); }
  Routine PlayChoose_Process(Vec2 world_target);
  void OnButtonClick();
  void OnBigCardClick() { OnButtonClick(); }
  /// Shows the card in full, where it can be chosen too.
  void OnCardClick();
  void OnFrame() override;

private:
  Routine PlayShow_Process();
  bool m_IsButtonEnable = true, inLoading = false;
  double loadingStartTime = 0;  // by the real clock
};
