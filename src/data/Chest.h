#pragma once

/// Names a chest and its looks.
struct Chest {
  enum TypeEnum {
    COMMON,
    CLAN,
    SHOP,
    TOURNAMENT,
    DAILY_OFFER,
    SPECIAL_SALE,
    HALLOWEEN,
    NEW_YEAR,
    GACHA,
    INVENTORY_BAG,
    JACKPOT
  };

  TypeEnum type = COMMON;
  int group = 1;  // tells special sales apart
  int index = 1;  // the picture within its kind

  constexpr Chest() = default;
  constexpr Chest(TypeEnum type, int index) : type(type), index(index) {}
  constexpr Chest(TypeEnum type, int group, int index) : type(type), group(group), index(index) {}
  constexpr bool operator==(const Chest&) const = default;

  static const Chest DefaultChest;
};

inline constexpr Chest Chest::DefaultChest;
