/*
 * Draws one card from its shared record. Set puts in a record and fills the art and the numbers;
 * the setters then change single flags through IFightCard and call ShowMarks, which works out the
 * glows, marks, fading and size again from the whole record.
 */
#include "fight/screen/UIFightCard.h"

#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "data/Player.h"

void UIFightCard::Set(std::shared_ptr<FightCardData> data) {
  card_data = std::move(data);
  // A null record or an id of 0 hides the card, and the return below keeps the rest from touching
  // a missing record.
  object().SetActive(card_data && card_data->id != 0);
  if (!object().IsActive()) return;
  // This clears the mark in the shared record itself, so other holders of the record see it too.
  card_data->skull_mark = false;
  art_top_sprite->SetArt(ArtCollection::GetTopSprite(card_data->id, card_data->skinId));
  unknown_root->SetArt(ArtCollection::GetCardBack(card_data->cardBackId));
  damage_value->SetText(std::to_string(card_data->damage));
  health_value->SetText(std::to_string(card_data->health));
  level_value->SetText(std::to_string(CardDataCollection::CalculateLevel(static_cast<int>(card_data->exp_))));
  SetChangable(card_data->is_dead);
  ShowMarks();
}

void UIFightCard::OnChoose() {
  if (on_select) on_select(*this);
}

void UIFightCard::SetDefaultPosition(Vec2 place) { object().position = card_default_pos = place; }

bool UIFightCard::Friendly() const {
  // Places 0 to 3 are the lower side. While somebody else's fight is watched, no card is friendly,
  // not even there.
  return FightFacts::BottomPlayerId() == Player::id && card_data && card_data->place_id < 4;
}

void UIFightCard::SetChangable(bool value) {
  // `value` is only a wish: the card must also be the player's own, in a normal view, with
  // replacements allowed and at least one left.
  IFightCard::SetChangable(value && Friendly() && FightFacts::fight_status.isResurectAllowed() &&
                           FightFacts::fightView.isNormalView() && FightFacts::panel_data.resurrectCards > 0);
  ShowMarks();
}

// In all these setters the base goes first, because ShowMarks draws what the record then holds.
void UIFightCard::SetEnabled(bool value) { IFightCard::SetEnabled(value), ShowMarks(); }
void UIFightCard::SetHidden(bool value) { IFightCard::SetHidden(value), ShowMarks(); }
void UIFightCard::SetDead(bool value) { IFightCard::SetDead(value), ShowMarks(); }
void UIFightCard::SetSelected(bool value) { IFightCard::SetSelected(value), ShowMarks(); }
void UIFightCard::SetCanBeTargeted(bool value) { IFightCard::SetCanBeTargeted(value), ShowMarks(); }
void UIFightCard::SetSkullMark(bool value) { IFightCard::SetSkullMark(value), ShowMarks(); }
void UIFightCard::SetGlow(bool value) { IFightCard::SetGlow(value), ShowMarks(); }

void UIFightCard::ShowMarks() {
  const FightCardData& card = Shown();
  bool unknown = card.is_hidden && !Friendly() && !FightFacts::fightView.isPlayback;
  unknown_root->object().SetActive(unknown && !card.is_dead);
  art_top_sprite->object().SetActive(!unknown);
  // Death outranks being disabled: a dead card fades to 0.3 whether it is enabled or not.
  art_top_sprite->alpha = card.is_dead ? 0.3f : card.is_enabled ? 1 : 0.6f;
  glow_green->SetActive(card.is_selected);
  glow_red->SetActive(card.can_be_targeted || card.glow);
  skull_mark->SetActive(card.skull_mark);
  changeCardButton->SetActive(card.is_changable);
  object().scale = card.is_selected ? Vec2{1.15f, 1.15f} : Vec2{1, 1};
}
