/*
 * Fills the spell book with tiles in three sections, for owned spells, quest spells and box
 * spells, and also holds the code of the tile itself. Set keeps one tile for each spell id and
 * reuses it; BuildSection moves tiles between sections and returns the rows from which the heights
 * are worked out. Heights and visibility must be set before StackSections places the sections.
 * OnEnabled resets the scrolling and can glide through the list first.
 */
#include "fight/lobby/spellbook/UISpellBook.h"

#include <algorithm>
#include <cmath>

#include "base/Format.h"
#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "engine/widgets/Controls.h"
#include "fight/lobby/spellbook/UISpellDetailed.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/hints/Bubble.h"

void UISpell::Set(const DataPool::SpellDataShort& data, Action action, bool isFounded) {
  currentData = data;
  onClickAction = std::move(action);
  spellBorder->object().GetOrAdd<Collider>().SetEnabled(static_cast<bool>(onClickAction));  // else only a picture
  IsFounded = isFounded;
  spellArt->SetArt(ArtCollection::GetSpell(data.id));
  SetColor(isFounded);
}

void UISpell::SetColor(bool isUnlocked) {
  MaterialsCollection::SetGrayScale({spellArt, spellBorder}, !isUnlocked);
  colorMask->SetActive(!isUnlocked);
}

void UISpell::OnSpellClick() {
  if (!onClickAction || !currentData) return;
  PlayClick();
  onClickAction(*currentData);
}

void UISpellBook::Set(SpellBookData data) {
  // Until the list of spells is there, the book keeps what it showed before.
  if (!CardDataCollection::SpellCardList) return;
  currentData = std::move(data);
  Spells fromQuests, fromBoxes;
  for (const SpellData& spell : *CardDataCollection::SpellCardList) {
    // No tile is made for a hidden spell, so BuildSection finds none and leaves it out even when
    // it is owned.
    if (spell.filter == "hidden") continue;
    if (!spellObjects[spell.id])
      spellObjects[spell.id] = spells_holder_1->AddChild("spell" + std::to_string(spell.id)).Add<UISpell>();
    if (std::ranges::count(currentData.playerSpells, spell.id, &DataPool::SpellDataShort::id) == 0)
      (spell.gacha ? fromBoxes : fromQuests).emplace_back(spell);
  }

  constexpr int kHeading = 110;
  bool isOwn = currentData.playerId == Player::id;
  DecorateOwned(BuildSection(currentData.playerSpells, *spells_holder_1, nullptr));
  int questRows = BuildSection(fromQuests, *spells_holder_2,
                               "Добывайте трофеи, выполняя сюжетные задания, чтобы получить новые заклинания");
  section_2->SetHeight(kHeading + questRows * yOffset);
  // Another player's book shows what that player owns and no advice on finding the rest.
  section_2->SetActive(isOwn && questRows > 0);
  int boxRows =
      BuildSection(fromBoxes, *spells_holder_3, "Открывайте волшебные шкатулки, чтобы найти новые заклинания");
  section_3->SetHeight(kHeading + boxRows * yOffset);
  section_3->SetActive(isOwn && boxRows > 0);
  StackSections();
  subTitle->SetText(isOwn ? Loc::Get("Мои заклинания")
                          : Format(Loc::Get("Заклинания Владелец"), currentData.playerName));
}

/// Spells with a hint aren't owned: a tap tells where they are found.
int UISpellBook::BuildSection(const Spells& spells, Object& holder, const char* hint) {
  int count = 0;
  for (const DataPool::SpellDataShort& spell : spells) {
    auto found = spellObjects.find(spell.id);
    // Skipped before counting, so a spell without a tile leaves no gap in the grid.
    if (found == spellObjects.end()) continue;
    Object& tile = found->second->object();
    auto onTap = [this, hint, &tile](const DataPool::SpellDataShort& tapped) {
      if (hint) return Bubble::Set(tile, Loc::Get(hint), 5, Bubble::UpLeft, {0, 20});
      PanelOf<UISpellDetailed>()->Set(tapped, currentData.currentSquadSpellLevel);
      StateMachine::SetState(GameState::SpellDetailed);
    };
    found->second->Set(spell, onTap, !hint);
    // The tile may come from another section, as a spell found since the last call moves to the
    // owned ones.
    tile.SetParent(holder, false);
    // Three columns around the middle: tile 4 has column 4 % 3 - 1 = 0 and row 4 / 3 = 1, so it
    // stands at (0, -yOffset).
    tile.position = {static_cast<float>(xOffset * (count % 3 - 1)), static_cast<float>(-(count / 3) * yOffset)};
    ++count;
  }
  // Rounded up: four tiles take two rows, none takes zero.
  return (count + 2) / 3;
}

void UISpellBook::DecorateOwned(int rows) {
  // One line after every second row that has another below it: 2 rows need none, 3 need one and 5
  // need two. No rows give -1, which the loops below treat as none.
  int lines = (rows + 1) / 2 - 1;
  while (std::ssize(lineObjects) < lines)
    lineObjects.emplace_back(Layout::Make(*spells_holder_1, "UISpellBook", "line"));
  // Lines are kept once made, and those left from a longer list are hidden.
  for (int k = 0; k < std::ssize(lineObjects); ++k) {
    lineObjects[k]->SetActive(k < lines);
    lineObjects[k]->position = {0, -2.f * yOffset * static_cast<float>(k + 1)};
  }
  emptySpellHolder->position = {0, rows == 0 ? 0.f : static_cast<float>(yOffset * (1 - rows))};
  section_1->SetHeight((rows == 0 ? 370 : 210) + rows * yOffset);
}

void UISpellBook::StackSections() {
  int y = 0;
  for (const Ref<Widget>& section : {section_1, section_2, section_3}) {
    // A hidden section takes no room. With heights 500 and 300 the sections stand at 0 and -500, y
    // ends at -800 and the stripes become 650 high.
    if (!section->object().IsActive()) continue;
    section->object().position.y = static_cast<float>(y);
    y -= section->Height();
  }
  sideDecorHolder->SetActive(section_2->object().IsActive() || section_3->object().IsActive());
  leftStripe->SetHeight(-150 - y);
  rightStripe->SetHeight(-150 - y);
}

void UISpellBook::OnEnabled() {
  // Stops a glide still running from the last opening, which would otherwise move the view along
  // with the new one. IsScroll is used up here and serves one opening.
  StopRoutines();
  ScrollIn(std::exchange(IsScroll, false));
}

Routine UISpellBook::ScrollIn(bool isAnimated) {
  co_await FrameEnd();
  scrollView->Reset();
  if (!isAnimated) co_return;
  // How far the content reaches beyond the visible part; zero when it all fits, and then the glide
  // moves nothing.
  float way = std::max(0.f, scrollView->Bounds().Height() - scrollView->object().panel()->clipSize.y);
  float top = scrollView->object().position.y;
  scrollView->MoveBy({0, way});
  co_await Seconds{delayBeforeScroll};
  for (float left = scrollDuration; left > 0;) {
    left = std::max(0.f, left - static_cast<float>(Clock::Delta()));
    // Moves by the difference to a place worked out from the time left, so uneven frames add up to
    // no error. Halfway through, half of the way remains, and the last step has left at 0 and ends
    // at top.
    scrollView->MoveBy({0, top + way * left / scrollDuration - scrollView->object().position.y});
    co_await NextFrame();
  }
}

void UISpellBook::OnClose() { Taps::CloseTo(); }

void UISpellBook::OnInfo() { Taps::Help("information_spellBook", "СПРАВКА_ЗАКЛИНАНИЯ", "spellsInfo"); }
