/*
 * Shows two counters beside the table, one for each side, and explains them in a bubble when
 * tapped. Set writes the numbers, SetActive shows the icons and picks one of two resting places
 * for them, and Place prepares the tweens that PlayAnimation later runs. The kind of fight decides
 * whether the enemy's number, its icon or the whole panel may be seen.
 */
#include "fight/screen/cards/UIFightCardsForResurrectPanel.h"

#include "base/Format.h"
#include "data/PanelData.h"
#include "fight/screen/FightKind.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {

constexpr float kWayIn = 150;
constexpr int kHighLeagues = 21;  // they count down from here

GameTools::Tweens TweensOf(Object& side) {
  // GetOrAdd lets this run before Place has made the tweens, but each side must have a label below
  // it.
  return {Ref<Tween>(side.GetOrAdd<TweenPosition>()), Ref<Tween>(side.GetOrAdd<TweenScale>()),
          Ref<Tween>(side.GetBelow<Label>()->object().GetOrAdd<TweenAlpha>())};
}

}  // namespace

void UIFightCardsForResurrectPanel::Set(int countMy, int countEnemy) {
  valueMy = countMy;
  valueEnemy = countEnemy;
  valueLabel->SetText(std::to_string(valueMy));
  using enum FightKind::Traits::EnemySummons;
  auto shown = FightKind::Current().traits.enemySummons;
  valueLabelEnemy->SetText(shown == Secret ? "?" : std::to_string(valueEnemy));
  // SetActive(true) switches this icon on whatever the kind says, so Set has to come after it for
  // the icon to stay hidden.
  cardsSpriteEnemy->SetActive(shown != NoStack);
}

void UIFightCardsForResurrectPanel::SetActive(bool state, bool offsetPosition) {
  state = state && !FightKind::Current().traits.hasOwnSummonsPanel;
  object().SetActive(state);
  cardsSprite->SetActive(state);
  cardsSpriteEnemy->SetActive(state);
  if (!state) return;
  SetMyPositionIco(offsetPosition ? offsetMyPosition : defaultMyPosition);
  SetEnemyPositionIco(offsetPosition ? offsetEnemyPosition : defaultEnemyPosition);
}

void UIFightCardsForResurrectPanel::Place(Object& side, Vec2 place) {
  side.position = place;
  auto& slide = side.GetOrAdd<TweenPosition>();
  // Slides in from the left: a place at x = -259 is entered from -409.
  slide.from = place - Vec2{kWayIn, 0};
  slide.to = place;
  slide.duration = 0.4f;
  slide.curve = Curves::Get("fast_to_slow");
  side.GetOrAdd<TweenScale>().from = {0.3f, 0.3f};
  side.GetBelow<Label>()->object().GetOrAdd<TweenAlpha>().from = 0;
}

void UIFightCardsForResurrectPanel::SetAnimationState(bool start) {
  for (Object* side : {my.get(), enemy.get()}) GameTools::SetTweensToNull(start, TweensOf(*side));
}

void UIFightCardsForResurrectPanel::PlayAnimation() {
  SetAnimationState(true);
  for (Object* side : {my.get(), enemy.get()}) GameTools::JustPlayTweenAnimationForward(TweensOf(*side));
}

void UIFightCardsForResurrectPanel::OnClick() {
  PlayClick();
  // Over the player's bar, however high the stack lies: beside it are the cards.
  float toBar = defaultMyPosition.y - my->position.y - 66;
  auto explain = [=, this](const std::string& text) { Bubble::Set(my, text, 3, Bubble::DownRight, {0, toBar}); };
  if (!FightFacts::fightView.isNormalView()) return explain(Loc::Get("Количество призывов карт"));
  FightKind& kind = FightKind::Current();
  if (valueMy < 1) {
    // Says the summons have run out if there could have been some: at league 20, or in a kind that
    // asks for no league. At 21 with the league required, the player is told to reach the 20th.
    bool hadSome = PanelData::current.maxLeague < kHighLeagues || !kind.traits.summonsNeedLeague;
    return explain(Loc::Get(hadSome ? "Карты доступные для призыва закончились"
                                    : "Достигните 20й лиги чтобы получить возможность призывать карты в бой"));
  }
  // True from the kind ends the tap here, with no bubble.
  if (kind.ShowCardsToSummon()) return;
  explain(Format(Loc::Get("Вы сможете призвать еще 0 карты взамен погибших"), valueMy));
}

void UIFightCardsForResurrectPanel::OnClickEnemy() {
  PlayClick();
  // Makes up for the icon's offset: 66 at the default place, 385.5 - 285.5 + 66 = 166 at the
  // offset one.
  float toBar = defaultEnemyPosition.y - enemy->position.y + 66;
  Bubble::Set(enemy, Loc::Get("Количество призывов карт"), 3, Bubble::UpRight, {0, toBar});
}
