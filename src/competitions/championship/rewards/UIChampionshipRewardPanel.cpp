/*
 * Shows what each stage of the championship pays, marks the stage the player's due reward belongs
 * to, and leads on to claiming it. Set stores the data, builds the three lists and restores the
 * saved tab, then switches between the claim button and the plain message. UpdateSingleList
 * filters the prizes by the type of the day and lets each row lay itself out. The row's height
 * then tells the list where the next one goes, so a row must be filled before it is measured.
 */
#include "competitions/championship/rewards/UIChampionshipRewardPanel.h"

#include <algorithm>

#include "base/Format.h"
#include "competitions/championship/ChampionshipData.h"
#include "competitions/championship/ChampionshipRequest.h"
#include "competitions/championship/rewards/UIChampionshipMainReward.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "profile/ratings/RankingRow.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"

namespace {

// The early returns keep the index into kLast within range. A count of 0 to 2 takes a name from
// it, while 3 to 6 become a fraction: 3 gives PartOfFinal(8) and 4 gives PartOfFinal(16). `part`
// wins over any count.
std::string StageTitle(const ChampionshipPrize& prize) {
  constexpr const char* kLast[] = {"Финал", "Полуфинал", "Четвертьфинал"};
  constexpr int kTakingPart = 7;
  if (prize.part || prize.count == kTakingPart) return Loc::Get("Участие");
  if (prize.count < 0 || prize.count > kTakingPart) return "";
  if (prize.count < std::ssize(kLast)) return Loc::Get(kLast[prize.count]);
  return PartOfFinal(1 << prize.count);
}

}  // namespace

// A row --------------------------------------------------------------------------------------------------------------

void UIChampionshipRewardPanelItem::Set(const std::string& type, const ChampionshipPrize& prize, bool show_upper_line,
                                        bool show_bottom_line, bool show_background, int place) {
  using FormatStringTool::ToStringWithSpaces;
  title->SetText(type);
  // Collects only the rewards that are paid, in the order of the calls, so that they can be spread
  // without gaps.
  std::vector<Ref<Object>> holders;
  AddRewardObject(*reward_gold, holders, prize.gold);
  AddRewardObject(*reward_silver, holders, prize.silver);
  AddRewardObject(*reward_exp, holders, prize.exp);
  AddRewardObject(*reward_heroism, holders, prize.premiumDays,
                  Format("{0} {1}.", ToStringWithSpaces(prize.premiumDays), Loc::Get("д")));
  // The lower bound decides whether gems are shown at all, while the text gives the whole range.
  AddRewardObject(*reward_gem, holders, prize.GemMin(),
                  Format("{0}-{1}", ToStringWithSpaces(prize.GemMin()), ToStringWithSpaces(prize.GemMax())));
  chooseGemsIcon->SetArt(prize.GetChooseGemType() > 0 ? ArtCollection::GetChooseGems(prize.GetChooseGemType()) : "");
  // Centres the holders around 0. Three of them stand at -100, 0 and 100; five use the narrower
  // step and run from -174 to 174.
  float step = holders.size() < 5 ? 100 : 87, x = -step * (static_cast<float>(holders.size()) - 1) / 2;
  for (const Ref<Object>& holder : holders) holder->position.x = std::exchange(x, x + step);

  bool isCrowned = place >= 0 && place < 3;
  for (const Ref<Sprite>& crown : crowns) {
    crown->SetActive(isCrowned);
    // The crowns' art is numbered the other way round: place 0 takes crown 2, and place 2 takes
    // crown 0.
    if (isCrowned) crown->SetArt(ArtCollection::GetSmallCrown(2 - place));
  }
  int level = prize.cardLevelType();
  reward_level->SetActive(level != 0);
  if (level != 0) reward_level->SetText(GetRewardText(level));
  // Must come before the bottom line is placed, because GetHeight reads the background. A row with
  // a card level puts that line at -189, one without at -164.
  background->SetHeight(level != 0 ? 189 : 164);
  background->SetActive(show_background);
  upper_line->SetActive(show_upper_line);
  bottom_line->SetActive(show_bottom_line);
  bottom_line->object().position.y = static_cast<float>(-GetHeight());
}

void UIChampionshipRewardPanelItem::AddRewardObject(Label& root, std::vector<Ref<Object>>& collection, int value,
                                                    const std::string& endstring) {
  // The label's parent is what gets hidden here and moved later by Set, so each reward label needs
  // a parent of its own.
  Object& holder = *root.object().Parent();
  holder.SetActive(value >= 1);
  if (value < 1) return;
  root.SetText(endstring.empty() ? FormatStringTool::ToStringWithSpaces(value) : endstring);
  collection.emplace_back(holder);
}

std::string UIChampionshipRewardPanelItem::GetRewardText(int type) {
  return Loc::Get(Format("championship_card_level_type_{0}", type));
}

// The table ----------------------------------------------------------------------------------------------------------

void UIChampionshipRewardPanel::Set(PanelData data) {
  panel_data = std::move(data);
  // Without a list the rows and the tab stay as they are, but the button, message and avatar below
  // still follow the due reward.
  if (panel_data.rewards) {
    UpdateList();
    // Uses SetTab and not ChooseTab, so restoring the tab neither clicks nor writes the setting
    // again.
    SetTab(SettingsStore::GetInt(tab_index_key, 0));
  }
  bool isDue = panel_data.champReward.has_value();
  bottom_message->SetActive(!isDue);
  bottom_button->SetActive(isDue);
  avatar_panel->SetActive(isDue);
  avatar->SetArt(RankingRow::AvatarOf(Player::id, 0));
}

void UIChampionshipRewardPanel::Set() {
  panel_data.champReward.reset();
  // Passes a copy of the member, which the other Set can then move back into it. The rows are
  // rebuilt from the same prizes, if there are any.
  Set(panel_data);
}

void UIChampionshipRewardPanel::UpdateList() {
  // The second day starts where the qualifying list ends, so it has to be moved each time that
  // list changes. The results of the other two lists are not needed, as nothing is placed by them.
  second_day->position.y = list_root[0]->position.y + UpdateSingleList(ChampionshipData::kQualifying);
  UpdateSingleList(ChampionshipData::kChampions);
  UpdateSingleList(ChampionshipData::kJuniors);
}

float UIChampionshipRewardPanel::UpdateSingleList(int champ_type) {
  constexpr int kNoCrown = 10;
  // Works on a reversed copy, so the last prize comes first and the stored list stays whole for
  // the other types. `rewards` must hold a value, which Set checks before it calls UpdateList.
  std::vector<RewardData> prizes(panel_data.rewards->rbegin(), panel_data.rewards->rend());
  std::erase_if(prizes, [&](const RewardData& prize) { return prize.type != champ_type; });
  const std::optional<RewardData>& due = panel_data.champReward;
  int index = 0;
  return lists[champ_type - 1].Stack(prizes, [&](UIChampionshipRewardPanelItem& row, const RewardData& prize) {
    // Backgrounds alternate from the first row, and the last row has no bottom line. Of three
    // rows, 0 and 2 get a background, 0 and 1 a line. The qualifying day passes 10 as its place,
    // outside the crowned 0 to 2.
    row.Set(StageTitle(prize), prize, false, index + 1 < std::ssize(prizes), index % 2 == 0,
            champ_type == ChampionshipData::kQualifying ? kNoCrown : prize.count);
    ++index;
    // Type, count and part together identify the stage. The avatar moves into the matching row and
    // its offset is cleared, so that it sits at that row's origin. If several rows match, the last
    // one keeps it.
    if (due && due->type == prize.type && due->count == prize.count && due->part == prize.part) {
      avatar_panel->SetParent(row.object(), false);
      avatar_panel->position = {};
    }
    return row.GetHeight();
  });
}

void UIChampionshipRewardPanel::SetTab(int index) {
  bool isJuniors = index == 1;
  // Only the second day's two lists trade places; the qualifying list at index 0 is left alone by
  // the tabs.
  list_root[1]->SetActive(!isJuniors);
  list_root[2]->SetActive(isJuniors);
  selected_tab_mark->position = {isJuniors ? 209.f : 132.f, -3};
  icon_G->SetActive(!isJuniors);
  icon_U->SetActive(isJuniors);
  scroller_back->SetSize(525, isJuniors ? 2072 : 2172);
  title_2_text->SetTerm(isJuniors ? "БИТВА ЮНИОРОВ" : "БИТВА ЧЕМПИОНОВ");
}

void UIChampionshipRewardPanel::ChooseTab(int index) {
  PlayClick();
  // Stored so that the next Set with a list opens the same tab.
  SettingsStore::SetInt(tab_index_key, index);
  SetTab(index);
}

void UIChampionshipRewardPanel::OnClaim() {
  // Does nothing when no reward is due. The reward stays in panel_data here; the Set without
  // arguments is what drops it.
  if (panel_data.champReward) UIReward_v03::Show(panel_data.champReward->json, RewardSource::ChampionshipMain);
}

void UIChampionshipRewardPanel::OnClose() {
  PlayClose();
  ChampionshipRequest::Open();
}

void UIChampionshipRewardPanel::OnTest1() {
  RewardData sample(JSONObject::Parse(R"({"gold": 10, "silver": 200, "exp": 10000, "premiumDays": 1, "dropCards": [
      {"cardId": 1, "level": 2, "exp": 100, "newExp": 200}, {"cardId": 4, "level": 2, "exp": 100, "newExp": 200}]})"));
  PanelOf<UIChampionshipMainReward>()->Set(CookMainRewardData(sample));
  StateMachine::SetState(GameState::ChampionshipMainReward);
}

ChampionshipMainRewardData UIChampionshipRewardPanel::CookMainRewardData(const RewardData& prize) {
  ChampionshipMainRewardData data{.gold = prize.gold,
                                  .heroism = prize.premiumDays,
                                  .silver = prize.silver,
                                  .exp = prize.exp,
                                  .rewardCardBack = prize.rewardCardBack};
  for (const DropCard& drop : prize.dropCards) {
    // The reference is to the card on the heap, not to the vector's element, so it can be filled
    // in place.
    RewardCard& card = *data.drop_cards.emplace_back(std::make_shared<RewardCard>());
    // The two ties are matched by position alone, so both lists must be kept in the same order:
    // `exp` becomes exp_before and `nexExp` becomes exp_after.
    std::tie(card.id, card.exp_before, card.exp_after, card.level) =
        std::tie(drop.cardId, drop.exp, drop.nexExp, drop.level);
  }
  return data;
}
