#pragma once

#include "tutorial/TutorialBase.h"

/// After the eighth boss: a card's quality, which brings mana; then a spell in the next fight, and the spell book.
class TutorQualityAndSpells : public TutorialBase {
public:
  struct Stages {
    enum {
      ChestGot = 1,
      StartQualityUpCard,
      FinishQualityUpCard,
      FinishQualitySquad,
      SpellIsSelected,
      CanCast,
    };
  };

  explicit TutorQualityAndSpells(UITutorial& main);
  void Run() override;

private:
  void OnStateChange(GameState state);
  void OnEndFight(bool isVictory, int aliveCardsCount);

  // The quality.
  void GoToCollection();
  void OpenCollectionProcess();
  void SelectCardFromSquadToUpgradeQuality();
  void CardDetailed();
  void StepUpgrade();
  void UpgradeFinished();
  void ClosingProcess();
  void UpgradeSquadQuality();

  // The spells (TutorSpells.cpp).
  void GoToFight();
  void InFight();
  Task<> WaitSpellChoice();
  void SelectSpellInFight();
  void AfterSelectionSpell();
  void WaitMana();
  void CanCast();
  void WaitEndOfFight();
  void GoToSpellBook();
  void InsideSpellBook();
  static std::pair<std::string, std::string> GetSpellsNames();
};
