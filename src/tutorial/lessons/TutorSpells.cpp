// The second half of TutorQualityAndSpells: a spell in the next boss fight, then the spell book.

#include "cards/collection/screen/UICardColl.h"
#include "data/CardDataCollection.h"
#include "engine/scene/Clock.h"
#include "fight/lobby/spellbook/UISpellBook.h"
#include "fight/screen/table/UIFight.h"
#include "pve/exploration/UIBossPreview.h"
#include "pve/exploration/UIExploration.h"
#include "shell/StateMachine.h"
#include "tutorial/UITutorial.h"
#include "tutorial/lessons/TutorQualityAndSpells.h"

namespace {

constexpr Vec2 kSpellFigure = UITutorialNarrator::narratorBasePosition,
               kSpellBubble = UITutorialNarrator::bubbleBasePosition, kAboveSpell{0, 100};

bool IsBackOnMap() { return StateMachine::State() == GameState::Exploration; }
bool IsAtTable() { return StateMachine::State() == GameState::FightPvP; }

/// A page hangs from its place; the hole leaves out so much at its top.
Hole BookPageHole(Widget& page, int cut) {
  // With a page 600 high and a cut of 40, the hole is 560 high and its centre lies at -300 - 20 =
  // -320. It then reaches from -40 to -600, so only the top is left out and the lower edge stays
  // in place. The cut is halved as an integer, so an odd one rounds down.
  return MakeHole({.target = page,
                   .size = page.Size() - Vec2{0, static_cast<float>(cut)},
                   .offset = {0, static_cast<float>(-(page.Height() / 2) - cut / 2)},
                   .form = HoleForm::Square});
}

}  // namespace

void TutorQualityAndSpells::GoToFight() {
  // The token and the preview are looked up at once, although the steps that use them wait for the
  // map. Without a token the lesson fails before any of those steps is queued.
  Ref<IExplorationToken> token =
      UIExploration::Instance()->GetExplorationToken(UIExploration::GetFirstNotCompletedBoss());
  if (!token) return TutorialFailed("Нет босса для боя");
  Ref<UIBossPreview> preview = PanelOf<UIBossPreview>();
  Hole boss = MakeHole({.target = token, .size = {236, 236}, .action = [token] { token->OnFight(); }});
  Hole fight =
      MakeHole({.target = preview->buttonFight, .size = {390, 110}, .action = [preview] { preview->GoToButtle(); }});
  script.UntilState(GameState::Exploration).Block().Blur().Wait(0.5f);
  script.Hand(token, {16, -10}).Open(boss).Wait(0.5f).TapIn(boss).Unblur().CloseAll().HideHand();
  script.UntilState(GameState::BossPreview).Wait(0.2f);
  script.Blur().Press(fight, {74, 0}).Unblur().Unblock();
  // Without energy there is no fight. The lesson lets go then, and starts again with the fight.
  script.Until([] { return IsAtTable() || IsBackOnMap(); }).Run([this] { IsAtTable() ? InFight() : main.Reset(); });
}

void TutorQualityAndSpells::InFight() {
  script.UntilState(GameState::FightPvP);
  // The exact stage decides here. FinishQualitySquad still needs a spell and SpellIsSelected waits
  // for mana; any other stage, such as CanCast after a restart, just waits for the fight to end.
  if (Stage() == Stages::FinishQualitySquad) script.Start([this] { return WaitSpellChoice(); });
  else if (Stage() == Stages::SpellIsSelected) WaitMana();
  else WaitEndOfFight();
}

/// No choice comes in a fight without spells, nor when it was made just before a restart.
Task<> TutorQualityAndSpells::WaitSpellChoice() {
  constexpr double kPatience = 3;  // seconds
  Ref<UIFight> fight = PanelOf<UIFight>();
  // Only frames in which no choice is in prospect add up. While the active fight is waiting to
  // start, or has spells to choose, the count falls back to 0, so a slow start doesn't use up the
  // three seconds.
  for (double idle = 0; idle < kPatience; idle += Clock::Delta()) {
    if (StateMachine::State() == GameState::SpellSelectionInFight) co_return SelectSpellInFight();
    if (fight->IsActive() && (fight->waiting_starting || fight->HaveSpellsToChoose())) idle = 0;
    co_await NextFrame();
  }
  // A spell already in the block means that the choice was made earlier, so the lesson goes on
  // from there. Otherwise it lets go with the stage unchanged, and the next suitable fight can try
  // again.
  if (IsAtTable() && fight->spellBlock->IsSet()) script.Block().Run([this] { AfterSelectionSpell(); });
  else script.Reset();
}

void TutorQualityAndSpells::SelectSpellInFight() {
  script.UntilState(GameState::SpellSelectionInFight).Block().Blur();
  script.Narrate({"tutorial_15_QaS_Spell_2"}, kSpellFigure, kSpellBubble).Tap().HideNarrator().Wait(0.5f);
  script.SelectSpell().Until(IsAtTable).Run([this] { AfterSelectionSpell(); });
}

void TutorQualityAndSpells::AfterSelectionSpell() {
  Ref<UIFightSpell> spell = PanelOf<UIFight>()->spellBlock;
  // Saved first, so that a restart in this fight goes to WaitMana and not to a choice that was
  // already made.
  script.Save(Stages::SpellIsSelected).CloseAll().Unblur().Wait(0.5f).Blur();
  script.NarratorAt(kSpellFigure + kAboveSpell, kSpellBubble + kAboveSpell).ShowNarrator().Wait(0.3f);
  script.Say("tutorial_15_QaS_Spell_4").Tap().Wait(0.3f);
  script.Open(MakeHole({.target = spell->manaLabel, .size = {150, 110}}));
  // The mana cost is read while the steps are being built, but the particles change only when
  // their steps are reached. They stay in focus just until the player taps the line away.
  script.Run([spell] { spell->FocusManaParticles(true); }).Say("tutorial_15_QaS_Spell_3", spell->ManaCost()).Tap();
  script.Run([spell] { spell->FocusManaParticles(false); }).CloseAll();
  script.Say("tutorial_15_QaS_Spell_7").Tap().HideNarrator().Unblur().Unblock();
  WaitMana();
}

/// When the fight ends first, the lesson goes on with the spell book.
void TutorQualityAndSpells::WaitMana() {
  Ref<UIFight> fight = PanelOf<UIFight>();
  // Mana alone isn't enough. The fight must still be on, the turn must be the player's and be
  // shown as such, and no animation or move may be under way; otherwise the hand would point at a
  // spell that can't be used yet.
  auto canCastNow = [fight] {
    return IsAtTable() && !UIFight::FightWasFinishedActualy && fight->spellBlock->CanCast() && fight->MyTurn() &&
           fight->WeSeeMyTurn() && !fight->fight_animation->IsPlaying() && !fight->IsMoveOnItsWay();
  };
  // This wait and the next one also end on the map, or the script would hang when the fight is
  // over before the spell can be cast.
  script.Until([fight] { return fight->spellBlock->CanCast() || IsBackOnMap(); });
  script.Run([fight] {
    // Autofight could play the turn before the player gets to try the spell. Its value is tested
    // first, because a toggle would switch it on if it were off.
    if (!IsBackOnMap() && fight->autofightButton->Value()) fight->autofightButton->OnToggle();
  });
  script.Until([canCastNow] { return canCastNow() || IsBackOnMap(); });
  script.Run([this] { IsBackOnMap() ? GoToCollection() : CanCast(); });
}

void TutorQualityAndSpells::CanCast() {
  Ref<UIFightSpell> spell = PanelOf<UIFight>()->spellBlock;
  // Once this is saved, a restart in the same fight only waits for the end and doesn't ask for the
  // spell again.
  script.Save(Stages::CanCast);
  Report(TutorialSteps::STEP15_FIGHT_MANA);
  script.Block().Blur().Narrate({"tutorial_15_QaS_Spell_5", "tutorial_15_QaS_Spell_6"}, kSpellFigure + kAboveSpell,
                                kSpellBubble + kAboveSpell);
  script.Press(MakeHole({.target = spell->artHolder, .size = {200, 200}, .action = [spell] { spell->OnChoose(); }}),
               {10, 20}, Mirror::Vertical);
  script.HideNarrator().Unblur().Unblock();
  WaitEndOfFight();
}

void TutorQualityAndSpells::WaitEndOfFight() {
  // GoToCollection goes by the saved stage: after CanCast it leads to the spell book, while a
  // fight entered before the squad was raised leads back to the quality steps.
  script.Until(IsBackOnMap).Run([this] { GoToCollection(); });
}

void TutorQualityAndSpells::GoToSpellBook() {
  Ref<UICardColl> collection = PanelOf<UICardColl>();
  auto open = [this, collection] {
    // Set before the book opens. InsideSpellBook allows for the scroll by waiting ScrollTime and
    // half a second more before the narrator appears.
    PanelOf<UISpellBook>()->IsScroll = true;
    collection->OnSpellBook();
    Report(TutorialSteps::STEP15_SPELLBOOK);
  };
  script.Wait(0.5f).Press(MakeHole({.target = collection->spellBook, .size = {120, 120}, .action = open}), {10, -10});
  script.UntilState(GameState::SpellBook).Run([this] { InsideSpellBook(); });
}

void TutorQualityAndSpells::InsideSpellBook() {
  Ref<UISpellBook> book = PanelOf<UISpellBook>();
  auto [first, second] = GetSpellsNames();
  script.Wait(UISpellBook::ScrollTime + 0.5f).NarratorAtBase().ShowNarrator().Wait(0.3f);
  script.Say("tutorial_15_QaS_SpellBook_2", first, second).Wait(0.3f);
  script.Open(BookPageHole(*book->section_1, 40)).Tap().CloseAll().HideNarrator().Wait(0.3f);
  script.NarratorAt(kSpellFigure + Vec2{0, 670}, kSpellBubble + Vec2{0, 200}).ShowNarrator().Wait(0.3f);
  script.Say("tutorial_15_QaS_SpellBook_3").Wait(0.3f);
  script.Open(BookPageHole(*book->section_2, 0)).Tap().HideNarrator().Wait(0.3f).CloseAll();
  // Completion is saved only after both pages have been shown, so leaving the book earlier brings
  // the player back to it from the map.
  script.Save(Lessons::kComplete).Reset();
}

std::pair<std::string, std::string> TutorQualityAndSpells::GetSpellsNames() {
  const auto& spells = DataPool::mySpells;
  // With fewer than two spells both names come back empty, and the lookups by index below are not
  // reached.
  if (spells.size() < 2) return {};
  return {CardDataCollection::GetSpellCard(spells[0].id).name, CardDataCollection::GetSpellCard(spells[1].id).name};
}
