#pragma once

/// The ways to improve a card. Timers, purchases and free upgrades carry these numbers.
enum class UpgradeKind { NONE, LEVELUP, EVOLUTION, QUALITY };

/// What differs between them.
struct UpgradeTraits {
  int offerType;  // an offer counts quality before evolution
  const char *offerFilter, *buyFilter;
  const char *title, *runningTitle, *newTitle;  // terms
  const char *helpFilter, *helpTitle, *helpTag;
};

/// Not for `NONE`.
inline const UpgradeTraits& TraitsOf(UpgradeKind kind) {
  static constexpr UpgradeTraits kTraits[] = {
      {1, "levelup_data_request", "CARD_LEVEL_UP", "Уровень", "Идет повышение уровня", "Новый уровень",
       "information_cardLevel", "СПРАВКА_УРОВЕНЬ_КАРТЫ", "cardLevelInfo"},
      {3, "evolution_data_request", "CARD_EVOLUTION_UP", "Эволюция", "Идет развитие эволюции", "Новая эволюция",
       "information_crit", "СПРАВКА_КРИТЫ", "critInfo"},
      {2, "quality_data_request", "CARD_QUALITY_UP", "Качество", "Идет улучшение качества", "Новое качество",
       "information_quality", "СПРАВКА_КАЧЕСТВО_КАРТЫ", "qualityInfo"},
  };
  return kTraits[static_cast<int>(kind) - 1];
}

/// `NONE` for gems, and for a number that means nothing.
inline UpgradeKind UpgradeKindOf(int upgradeType) {
  return upgradeType >= 1 && upgradeType <= 3 ? static_cast<UpgradeKind>(upgradeType) : UpgradeKind::NONE;
}
