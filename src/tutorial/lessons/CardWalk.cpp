/*
 * Writes the steps that lead a player through the collection to a card's upgrade and back, for
 * lessons to string together. The finders look cards up by id, the hole makers bind a place on the
 * screen to the handler of a control, and the step functions append to the script they are given.
 * CardDetailed, PressBuy and the two functions for closing look their panel up while the steps are
 * written, so it has to exist by then; conditions that change later are read in lambdas.
 */
#include "tutorial/lessons/CardWalk.h"

#include "app/hud/CommonPanelFooter_v05.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/collection/screen/UICardColl.h"
#include "cards/upgrades/panel/UICardInfoUpgradeBase.h"
#include "cards/upgrades/panel/UICardInfoUpgradeButtons.h"
#include "cards/upgrades/results/UpgradeResults.h"
#include "fight/screen/table/UIFight.h"
#include "shell/StateMachine.h"

namespace CardWalk {
namespace {

// `first` is called unchecked and has to be set, while `second` may be empty. Both are copied, so
// the result outlives the call.
Script::Action Both(Script::Action first, Script::Action second) {
  return [first, second] {
    first();
    if (second) second();
  };
}

/// The grid begins below the squad, at the screen's lower edge.
void ScrollToMiddle(const SmallCard& card) {
  Ref<UICardColl> collection = PanelOf<UICardColl>();
  // A card below the panel's origin has a negative y, hence the sign: a card at -300 with the
  // scroll view at 100 asks for 400.
  float below = -collection->object().ToLocal(card.object().WorldPosition()).y;
  collection->MoveScrollView(collection->scroll_view->object().position.y + below);
}

}  // namespace

Ref<SquadCard> GetSquadCard(int id) {
  for (const Ref<SquadCard>& slot : PanelOf<UICardColl>()->squad_card_objects)
    if (slot && slot->CardId() == id) return slot;
  return nullptr;
}

// Places 0 to 3 are the player's own, 4 to 7 the other side's; a place without a card or without
// its data is passed over.
Ref<UIFightCard> GetCard(int id, bool my) {
  for (int place = my ? 0 : 4; place < (my ? 4 : 8); ++place)
    if (Ref<UIFightCard> card = PanelOf<UIFight>()->card_objects[place]; card && card->card_data && card->ID() == id)
      return card;
  return nullptr;
}

bool IsResultShown() { return bool(PanelOf<UIBigCardInfo>()->object().GetBelow<UpgradeResult>(false)); }

Hole CollectionTab(Script::Action then) {
  Ref<CommonPanelFooter_v05> footer = PanelOf<CommonPanelFooter_v05>();
  return MakeHole({.id = "CollectionHL",
                   .target = footer->sectors[CommonPanelFooter_v05::Collection],
                   .size = {200, 200},
                   .action = Both([footer] { footer->OnCollection(); }, then)});
}

Hole SquadHole() {
  constexpr Vec2 kSize{490, 650}, kOffset{11, 15};
  Ref<CollectionSquadTitle> title = PanelOf<UICardColl>()->collectionSquadTitle;
  // The hole follows the scale of the squad: at 0.8 it is 392 by 520, offset by 8.8 and 12.
  float scale = title->squadCards->scale.x;
  return MakeHole({.target = PanelOf<UICardColl>()->squadCardsHolder,
                   .size = kSize * scale,
                   .offset = kOffset * scale,
                   .form = HoleForm::Square});
}

// The hole lies on `target`, but the click goes to `card`, so the two may be different objects.
Hole SmallCardHole(TutorialTarget target, Ref<SmallCard> card, Script::Action then) {
  return MakeHole({.target = target, .size = {320, 360}, .action = Both([card] { card->OnCardClick(); }, then)});
}

void OpenInGrid(Script& script, Ref<SmallCard> card) {
  // Scrolling is a step of its own, so the card's position is measured when the step runs, not
  // when it is written.
  script.Wait(0.3f).Run([card] { ScrollToMiddle(*card); }).Wait(0.3f);
  script.Press(SmallCardHole(card, card)).Unblur();
  script.UntilState(GameState::CardInfo);
}

void CardDetailed(Script& script, UpgradeKind kind) {
  Ref<UIBigCardInfo> info = PanelOf<UIBigCardInfo>();
  Ref<UICardInfoUpgradeButtons> buttons = info->upgradeButtons;
  // Any other kind is handled as a quality, here and in the action.
  bool isLevel = kind == UpgradeKind::LEVELUP, isEvolution = kind == UpgradeKind::EVOLUTION;
  Hole button = MakeHole({
      .target = isLevel       ? buttons->buttonLevelUp
                : isEvolution ? buttons->buttonEvolution
                              : buttons->buttonQuality,
      .size = {200, 84},
      .form = HoleForm::Square,
      .action =
          [=] {
            if (isLevel) buttons->OnLevelUpInfo();
            else if (isEvolution) buttons->OnEvolveInfo();
            else buttons->OnQualityInfo();
          },
  });
  script.Wait(0.5f).Blur().Open(MakeHole({.target = info, .size = {630, 775}, .offset = {0, 170}}));
  if (isLevel) script.PointAt(button, {40, -10});
  else script.PointAt(button, {-40, -10}, Mirror::Horizontal);
  script.Close(button).HideHand().Unblur();
  script.Until([info, kind] { return info->upgradePanel->OpenedType == kind; });
}

void PressBuy(Script& script, Script::Action then) {
  Ref<UICardInfoUpgradeBase> panel = PanelOf<UIBigCardInfo>()->upgradePanel;
  // `then` runs as soon as OnBuy returns; waiting for the result is up to UntilResultWasSeen.
  Hole buy =
      MakeHole({.target = panel->buttonSprite, .size = {600, 100}, .action = Both([panel] { panel->OnBuy(); }, then)});
  script.Blur().Press(buy, {100, 0}, Mirror::Vertical).Unblur();
}

void UntilResultWasSeen(Script& script) {
  // Both waits are needed: before the result appears, the second condition already holds and would
  // let the script pass at once.
  script.Until(IsResultShown).Until([] { return !IsResultShown(); });
}

void PointAtCardClose(Script& script) {
  Ref<UIBigCardInfo> info = PanelOf<UIBigCardInfo>();
  TutorialTarget close = TutorialTarget::CloseButtonOf(info->GetCurrentCard().controls_tween);
  script.Blur().PointAt(MakeHole({.target = close, .size = {100, 100}, .action = [info] { info->OnClose(); }}));
}

void PressCollectionClose(Script& script) {
  Ref<UICardColl> collection = PanelOf<UICardColl>();
  TutorialTarget close = TutorialTarget::CloseButtonOf(collection);
  script.Press(MakeHole({.target = close, .size = {260, 100}, .action = [collection] { collection->OnClose(); }}), {},
               Mirror::Horizontal);
}

}  // namespace CardWalk
