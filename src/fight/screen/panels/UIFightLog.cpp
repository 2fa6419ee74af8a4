/*
 * Builds a readable list of the fight's moves, grouped under round headings. AddEntry makes the
 * widgets, adding a separator and a heading when a later round begins, and AddLine records each of
 * them in the list in the order shown. Arrange then stacks the whole list by height and shows the
 * empty text if there is nothing in it. Moves should arrive in order of rounds, since a late one
 * would land under the latest heading.
 */
#include "fight/screen/panels/UIFightLog.h"

#include "base/Format.h"
#include "data/ArtCollection.h"
#include "data/CardDescription.h"
#include "data/Player.h"
#include "engine/layout/Layout.h"
#include "fight/engine/GameManager.h"
#include "shell/AudioManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace {

constexpr const char* kLayout = "UIFightLog";
constexpr float kTop = 382;  // where the first line stands
constexpr Color kOwnSide = Color::Hex(0x5fa8f0), kOtherSide = Color::Hex(0xe0604a);

}  // namespace

// One line -----------------------------------------------------------------------------------------------------------

void UIFightLog_EntrySegment::Set(const FightFacts::MoveData& move, int power, const std::string& sum) {
  bool isOwn = move.user_id == Player::id, isSpell = move.spell != 0;
  bool isCast = move.act == GameManager::MOVE_CAST, isAttack = move.act == GameManager::MOVE_ACTION_ATTACK;
  // A spell has no card behind it, so its own art stands in the place of the one who acts.
  from_art->SetArt(isSpell ? ArtCollection::GetSpell(move.spell) : ArtCollection::GetBigSprite(move.from));
  from_glow->color = isOwn ? kOwnSide : kOtherSide;
  if (isSpell) {  // these are square
    from_art->SetSize(62, 62);
    from_glow->SetSize(70, 70);
  }

  // The colour tells whose cards were the target. Our cast and the opponent's attack both land on
  // our side and glow blue; our attack and the opponent's cast glow red.
  Color targetSide = (isCast && isOwn) || (isAttack && !isOwn) ? kOwnSide : kOtherSide;
  for (std::size_t i = 0; i < target_art.size(); ++i) {
    // The line has a fixed number of target slots. Those beyond the move's targets are hidden, and
    // targets beyond the slots are not drawn.
    target_root[i]->SetActive(i < move.targets.size());
    if (i >= move.targets.size()) continue;
    target_art[i]->SetArt(ArtCollection::GetBigSprite(move.targets[i]));
    target_glow[i]->color = targetSide;
  }

  bool isMelee = CardDescription::GetTag(move.from) == "MELEE";
  const char* attack = isSpell ? "icons/spell" : isMelee ? "icons/attack-close" : "icons/attack-ranged";
  action_type->SetArt(isCast ? "fight/aid" : attack);
  // Zero is hidden unless there is a sum to explain it, and then "0" is shown.
  action_power->SetActive(power != 0 || !sum.empty());
  action_power->SetText(std::to_string(power));
  action_sum->SetText(sum);
  if (!sum.empty()) action->position.y = 13;  // makes room for it below
}

void UIFightLog_RoundSegment::Set(int round) { text->SetText(Format(Loc::Get("Раунд N"), round)); }

// All of them --------------------------------------------------------------------------------------------------------

void UIFightLog::AddEntry(const FightFacts::MoveData& move, int power, const std::string& sum) {
  // Left before the round is looked at, so a summon alone never opens a new heading.
  if (move.act == GameManager::MOVE_RESURRECT) return;
  if (move.round > round_last) {
    // The first round has nothing above it to be parted from. A first move of round 2 adds a
    // separator, a heading and the entry, in that order.
    if (move.round > 1) AddLine(ItemType::Separator, move.round, Layout::Make(*table_root, kLayout, "separator"));
    auto& heading = Layout::Make<UIFightLog_RoundSegment>(*table_root, kLayout, "round");
    heading.Set(move.round);
    AddLine(ItemType::Round, move.round, heading.object());
    lastRound = heading.object();
    round_last = move.round;
  }
  auto& entry = Layout::Make<UIFightLog_EntrySegment>(*table_root, kLayout, "entry");
  entry.Set(move, power, sum);
  AddLine(ItemType::Entry, power, entry.object());
  // AddLine leaves the move empty for every kind of line. The entry was pushed just now, so it is
  // the last one.
  list.back().move_data = move;
  Arrange();
}

void UIFightLog::AddLine(ItemType type, int value, Object& line) {
  list.push_back({type, {}, value, Ref<Widget>(line.widget())});
}

/// One below the other, edge to edge.
void UIFightLog::Arrange() {
  float y = 0;
  for (std::size_t i = 0; i < list.size(); ++i) {
    // Positions are centres, so neighbours lie half of both heights apart: 40 and 60 high makes a
    // step of 50 down.
    if (i > 0) y -= static_cast<float>(list[i - 1].widget->Height() + list[i].widget->Height()) / 2;
    list[i].widget->object().position = {0, y};
  }
  empty_text->SetActive(list.empty());
}

void UIFightLog::Clear() {
  for (const PanelData& line : list)
    if (line.widget) line.widget->object().Destroy();
  list.clear();
  round_last = 0;
  // The heading was destroyed with the other lines, and OnEnabled reads its position if this is
  // set.
  lastRound = nullptr;
  Arrange();
}

void UIFightLog::Show() { StateMachine::SetState(GameState::FightLog); }

void UIFightLog::Close() { StateMachine::SetState(StateHistory::GetLastState()); }

void UIFightLog::OnClose() {
  PlayClose();
  Close();
}

/// The latest round stands at the top.
void UIFightLog::OnEnabled() {
  // Lines go down into negative y, so the content is raised by as much: a heading at -300 brings
  // the scroll to 682, and with no heading it rests at 382.
  Spring::Begin(scroll_view->object(), {0, kTop - (lastRound ? lastRound->position.y : 0)}, 6);
}
