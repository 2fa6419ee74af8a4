#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"

/// How many fallen cards each side may still replace; a tap explains it.
class UIFightCardsForResurrectPanel : public Component {
public:
  Ref<Object> my, enemy;
  Ref<Label> valueLabel, valueLabelEnemy;
  Ref<Sprite> cardsSprite, cardsSpriteEnemy;
  FIELDS(UIFightCardsForResurrectPanel, my, enemy, valueLabel, valueLabelEnemy, cardsSprite, cardsSpriteEnemy, OnClick,
         OnClickEnemy)

  // Farther from the edges where the table has more beside it.
  Vec2 defaultMyPosition{-259, -389}, offsetMyPosition{-259, -289};
  Vec2 defaultEnemyPosition{-259, 385.5f}, offsetEnemyPosition{-259, 285.5f};

  void Set(int countMy, int countEnemy);
  void SetActive(bool state, bool offsetPosition);
  void SetMyPositionIco(Vec2 place) { Place(*my, place); }
  void SetEnemyPositionIco(Vec2 place) { Place(*enemy, place); }
  /// Shows where the icons come from, or where they rest.
  void SetAnimationState(bool start);
  void PlayAnimation();
  void OnClick();
  void OnClickEnemy();
  void OnEnabled() override { my->SetActive(true), enemy->SetActive(true); }
  void OnDisabled() override { my->SetActive(false), enemy->SetActive(false); }

private:
  void Place(Object& side, Vec2 place);
  int valueMy = 0, valueEnemy = 0;
};
