/*
 * Fills the two lists that open from a profile, its cards and its trophies, and leads back from
 * them to the profile. Cards are laid out in a grid of reused views, trophies in a stack of rows.
 * ShowCardOf also serves the profile's own squad. The static trophies are kept apart from the list
 * on screen and are looked up by chapter.
 */
#include "profile/screen/ProfileLists.h"

#include <algorithm>

#include "base/Format.h"
#include "data/ArtCollection.h"
#include "profile/screen/UIProfile.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace {

void BackToProfile() {
  PlayClose();
  StateMachine::CloseTo(GameState::Profile);
}

}  // namespace

void ShowCardOf(const SmallCard::SharedCards& all, SmallCard& view, const DataPool::Card& card, bool withDetails) {
  view.Set(card, withDetails, false);
  view.HideMarks();
  view.SetAroundColletion(all);
  view.base_info_level_showing = false;
  view.on_click = SmallCard::OnClickActions::none;
}

void UIProfileCardColl::Set(const std::vector<DataPool::Card>& cards, std::int64_t user_id, const std::string& name) {
  constexpr std::size_t kInARow = std::size(RowCardPosiotions);
  title->SetText(user_id == Player::id ? Loc::Get("Моя колода") : Format(Loc::Get("Колода игрока 0"), name));
  SmallCard::SharedCards all = SmallCard::Shared(cards);
  std::size_t shown = 0;
  float lowest = bottom_widget_min_y_pos;
  for (const DataPool::Card& data : cards) {
    // A card with id 0 is skipped and takes no cell, since only drawn cards are counted.
    if (data->id == 0) continue;
    // Views are made when first needed and kept for the next profile.
    if (shown == cards_list.size()) {
      cards_list.push_back(SmallCard::Make(*CardsContainer));
      cards_list.back()->object().name = Format("card{0}", shown + 1);
    }
    SmallCard& card = *cards_list[shown];
    ShowCardOf(all, card, data, false);
    // Three in a row: the fifth card, with shown at 4, stands at x 0 and y -240. The division must
    // stay one of whole numbers.
    card.object().position = {RowCardPosiotions[shown % kInARow], -YOffsetCard * static_cast<float>(shown / kInARow)};
    card.SetActive(true);
    // The bottom widget follows the last row but never rises above its start: two rows reach -360,
    // so it stays at -370; three move it to -600.
    lowest = std::min(lowest, card.object().position.y - YOffsetCard / 2);
    ++shown;
  }
  // Hides views left over from a profile with more cards.
  for (; shown < cards_list.size(); ++shown) cards_list[shown]->SetActive(false);
  bottom_widget->position = {0, lowest};
}

void UIProfileCardColl::OnBack() { BackToProfile(); }

void UIProfileTrophyColl::SetTrophiesData(const JSONArray& array) { trophies = ReadList<TrophyData>(array); }

// Gives null when the chapter has no trophy. The pointer leads into the static list, so it must
// not be kept beyond the next SetTrophiesData.
const TrophyData* UIProfileTrophyColl::GetTrophy(int chapter) {
  auto found = std::ranges::find(trophies, chapter, &TrophyData::chapter);
  return found == trophies.end() ? nullptr : &*found;
}

void UIProfileTrophyColl::Set(const ProfileData& data) {
  title->SetText(data.IsOwn() ? Loc::Get("Ваши трофеи") : Format(Loc::Get("Трофеи игрока 0"), data.name));
  // The data is reversed for display. Each row takes its height and a gap of 10.
  trophy_items.Stack(std::vector(data.trophies.rbegin(), data.trophies.rend()),
                     [&](UIProfileTrophyItem& row, const TrophyData& trophy) {
                       row.Set(trophy);
                       return row.object().widget()->Height() + 10;
                     });
}

void UIProfileTrophyColl::OnBack() { BackToProfile(); }

void UIProfileTrophyItem::Set(const TrophyData& data) {
  // The texts are bound by position, so the names here must keep the order in which BonusTexts
  // returns them.
  auto [silver, keys, missions, spells] = data.BonusTexts();
  avatar->SetArt(ArtCollection::GetCardAvatar(data.card_id));
  trophyName->SetText(data.name);
  limitSilver->SetText(silver);
  keysChance->SetText(keys);
  missionBonus->SetText(missions);
  spell->SetText(spells);
}
