#pragma once

/// The cards and spells that the animation treats by name.
namespace CardIds {

constexpr int Witch = 9, Berserker = 10, Banshee = 13, Angel = 16, Ghoul = 17, Viper = 18, Count = 22, Smith = 23,
              Alchemist = 26, Lightdrinker = 33, Phantom = 35, Butcher = 36, BlueKnight = 40, Engineer = 41, Saint = 42,
              Executioner = 44, Griffin = 47, Phoenix = 48, StormSpirit = 50, Stargazer = 56, TwoFaced = 58, Golem = 75,
              FaceCatcher = 79, Captain = 84, Reflected = 90;

/// These take over the ways of other cards.
constexpr bool Copies(int id) { return id == Alchemist || id == TwoFaced || id == FaceCatcher; }

}  // namespace CardIds

namespace SpellIds {

constexpr int Stupor = 10, InsideOut = 16, Desperation = 18, Metamorphosis = 23, Snowball = 24;

}  // namespace SpellIds
