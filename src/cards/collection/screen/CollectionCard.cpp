/*
 * Wraps a SmallCard for two places: a cell of the collection's grid and a slot of the squad. Both
 * make the small card on the first Set and reuse it afterwards, passing on the view switches of
 * UICardColl and their own click settings. Those settings are copied inside Set, so a changed
 * on_click reaches the card only with the next Set. Taps on the pick buttons go back to
 * UICardColl, as a card from the grid or as a position from the squad.
 */
#include "cards/collection/screen/CollectionCard.h"

#include <cmath>

#include "base/Format.h"
#include "cards/collection/screen/UICardColl.h"
#include "data/Player.h"
#include "engine/layout/Layout.h"
#include "engine/widgets/Tween.h"
#include "text/Counts.h"
#include "text/Loc.h"

namespace {
constexpr int kCardDepth = 15;
}

CollectionCard& CollectionCard::Make(Object& parent) {
  return Layout::Make<CollectionCard>(parent, "UICardColl", "cell");
}

// Switches the contents by height on each late frame, so hiding my_card from elsewhere doesn't
// last while the cell is in the zone. The 0.3 beyond the screen's edge lets a card appear before
// its centre scrolls in.
void CollectionCard::OnLateFrame() {
  constexpr float kVisibleCardZone = 1.3f;  // the screen runs from -1 to 1
  bool isInZone = std::abs(object().WorldPosition().y) < kVisibleCardZone;
  marks->SetActive(isInZone);
  if (my_card) my_card->SetActive(isInZone);
}

void CollectionCard::Set(const DataPool::Card& data, bool show_btn, bool used, bool with_exp, bool isEnabled,
                         const std::optional<NotFoundCard>& notFound) {
  if (!my_card) {
    my_card = SmallCard::Make(object());
    my_card->ChangeDepth(kCardDepth);
  }
  highlight->SetActive(data->canLevel || data->canEvolution || data->canQuality);
  clock->SetActive(data->id == Player::UpgradeTimer().cardId);
  show_experience = with_exp;
  my_card->in_collection = !notFound;  // a card that isn't owned must not be stored as owned
  my_card->Set({.data = data,
                .show_details = UICardColl::CardsDetailedView && !notFound,
                .show_exp = with_exp,
                .isEnabled = isEnabled,
                .isUnknownArt = notFound.has_value(),
                .tournamentLimit = UICardColl::TournamentView,
                .unassembledCard = notFound});
  my_card->on_click = on_click;
  my_card->with_disabled_bubble = with_disabled_bubble;
  my_card->base_info_level_showing = with_exp;
  my_card->SetInRaidMark(false);
  // Comes after my_card->Set, because it hides parts of the card and resizes the art that was just
  // set up.
  SetUnassembledCard(notFound);
  // With show_btn a cell has either the button or the used mark; without it, neither.
  button_pick->SetActive(show_btn && !used);
  used_mark->SetActive(show_btn && used);
  if (!not_add_move_agent) my_card->SetMoveAgent(true, false, data);
}

// Without data both overlays go off and the card is left alone. An unknown card gets the question
// mark, and any other unfound one its shards with their count.
void CollectionCard::SetUnassembledCard(const std::optional<NotFoundCard>& data) {
  if (!my_card) return;
  unknownQuestion->SetActive(data && data->unknown);
  shards->SetActive(data && !data->unknown);
  if (!data) return;
  my_card->evolutionStars->SetActive(false);
  my_card->level_progress->SetActive(false);
  my_card->art->object().position = {};
  my_card->SetArtSize(200);
  if (data->unknown) return;
  cardParticle->SetCard(data->data->id);
  cardParticlesCount->SetText(Format(Loc::Get("0 из 1"), FormatStringTool::ToStringWithSpaces(data->currParticles),
                                     FormatStringTool::ToStringWithSpaces(data->particles)));
}

void CollectionCard::ChooseCard() { UICardColl::inst()->Pick(my_card->card_data); }

// Set takes id 0 for an empty slot, and this entry leaves the id at its default while still
// carrying the position.
DataPool::Card SquadCard::EmptyEntry(int position) {
  auto entry = std::make_shared<DataPool::CardDataShort>();
  entry->position = position;
  return entry;
}

void SquadCard::Set(const DataPool::Card& data) {
  if (!my_card) {
    my_card = SmallCard::Make(object());
    RestDepth();
  }
  my_card->Set({.data = data,
                .show_details = UICardColl::CardsDetailedView,
                .show_exp = true,
                .tournamentLimit = UICardColl::TournamentView});
  my_card->on_click = on_click;
  my_card->on_pick = on_pick;
  // Taken before the return for an empty slot, since OnClick sends this position when the empty
  // slot is tapped.
  my_pos = data->position;
  button_pick->SetActive(data->id == 0);
  my_card->SetActive(data->id != 0);
  if (data->id == 0) return;
  my_card->SetMoveAgent(false, true, data);
  my_card->SetIsNew(false);
  my_card->HideMarks();
}

void SquadCard::Actualize(int pos) {
  DataPool::Card owned = DataPool::MyCards.GetCard(CardId());
  if (!owned) return;
  // Written before Set, which reads my_pos back from the record.
  owned->position = pos;
  Set(owned);
}

// Kept in the slot as well, so a small card made later gets it from Set.
void SquadCard::SetOnPick(std::function<void(int)> pick) {
  on_pick = std::move(pick);
  if (my_card) my_card->on_pick = on_pick;
}

void SquadCard::Wobble(bool isOn) {
  TweenRotation& anim = object().GetOrAdd<TweenRotation>();
  anim.from = {0, 0, -1.5f};
  anim.to = {0, 0, 1.5f};
  anim.duration = 0.14f;
  anim.style = Tween::Style::PingPong;
  anim.SetEnabled(false);
  // Straightens the slot after the tween is stopped; otherwise it would stay tilted at whatever
  // angle the swing had reached.
  object().rotation = {};
  if (isOn) anim.Restart();
}

void SquadCard::RestDepth() {
  if (my_card) my_card->ChangeDepth(kCardDepth);
}

void SquadCard::OnClick() { UICardColl::inst()->SquadCard_Add(my_pos); }
