#pragma once

#include "cards/upgrades/UpgradeKind.h"
#include "tutorial/Script.h"

class SmallCard;
class SquadCard;
class UIFightCard;

/// What the lessons on cards share: the way through the collection to an upgrade, and back.
namespace CardWalk {

constexpr int kKnight = 40, kSpearman = 1, kMage = 2, kShooter = 3, kRanger = 5, kWarrior = 14;

// None when it isn't there.
Ref<SquadCard> GetSquadCard(int id);
Ref<UIFightCard> GetCard(int id, bool my);

/// The result of a level, a quality or an evolution.
bool IsResultShown();

// Holes; `then` follows the control's own handler.
Hole CollectionTab(Script::Action then = {});
/// The four cards of the squad, as large as the screen shows them.
Hole SquadHole();
Hole SmallCardHole(TutorialTarget target, Ref<SmallCard> card, Script::Action then = {});

// Steps.
/// A card below the squad, until its big card is open.
void OpenInGrid(Script& script, Ref<SmallCard> card);
/// On the big card: the button of that upgrade, until its offer is open. The hole around the card stays.
void CardDetailed(Script& script, UpgradeKind kind);
void PressBuy(Script& script, Script::Action then = {});
/// However late the answer to the purchase comes.
void UntilResultWasSeen(Script& script);
void PointAtCardClose(Script& script);
void PressCollectionClose(Script& script);

}  // namespace CardWalk
