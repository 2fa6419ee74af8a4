#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/layout/Layout.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Scroll.h"
#include "fight/lobby/spellbook/UISpell.h"
#include "shell/PanelPool.h"

/// All spells of the game: those that a player owns and, in one's own book, where the others are found.
class UISpellBook : public Component, public UIRootNode {
public:
  using Spells = std::vector<DataPool::SpellDataShort>;

  struct SpellBookData {
    std::int64_t playerId = 0;
    std::string playerName;
    Spells playerSpells;
    int currentSquadSpellLevel = 0;
  };

  static constexpr int xOffset = 170, yOffset = 160;
  static constexpr float delayBeforeScroll = 0.5f, scrollDuration = 1.5f,
                         ScrollTime = delayBeforeScroll + scrollDuration;

  Ref<ScrollView> scrollView;
  Ref<Label> subTitle;
  Ref<Widget> section_1, section_2, section_3, leftStripe, rightStripe;
  Ref<Object> spells_holder_1, spells_holder_2, spells_holder_3, sideDecorHolder, emptySpellHolder;
  FIELDS(UISpellBook, scrollView, subTitle, section_1, section_2, section_3, leftStripe, rightStripe, spells_holder_1,
         spells_holder_2, spells_holder_3, sideDecorHolder, emptySpellHolder, OnClose, OnInfo)

  std::map<int, Ref<UISpell>> spellObjects;  // by spell id
  SpellBookData currentData;
  /// The next time it opens at its end and leafs back to the beginning.
  bool IsScroll = false;

  void Set(SpellBookData data);
  void OnClose();
  void OnInfo();
  void OnEnabled() override;

private:
  /// Gives the number of its rows.
  int BuildSection(const Spells& spells, Object& holder, const char* hint);
  void DecorateOwned(int rows);
  void StackSections();
  Routine ScrollIn(bool isAnimated);

  std::vector<Ref<Object>> lineObjects;
};
