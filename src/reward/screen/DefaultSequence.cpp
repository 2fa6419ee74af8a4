// The sequence of the sources that have none of their own, and the buttons that cut a sequence short.

#include "app/hud/CommonPanelHeader.h"
#include "base/SafeMath.h"
#include "reward/prepare/Recipe.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {

// Takes the list by value, so the caller's own list keeps its empty sets. Both ways of choosing
// need this filter: a set without cards would count as one more chest to open, and
// `AddChooseCards_Replacement` calls `front()` on each set.
std::vector<RewardChoose> WithCards(std::vector<RewardChoose> sets) {
  std::erase_if(sets, [](const RewardChoose& set) { return set.cards.empty(); });
  return sets;
}

/// What the summary can't stand for: the player would never get to it.
bool SurvivesASkip(const RewardAnimationState* step) {
  // `Is` compares exact classes, so a class derived from one of these doesn't match. A null step
  // gives false, which lets `OnSkipButton` go on when no step is current.
  return RewardAnimationQueue::Is<RA_ChooseCard, RA_Replacements, RA_ChooseParticle, RA_CardFreeUp, RA_CardBack>(step);
}

}  // namespace

// Steps play in the order they are added here: splash and plain resources first, then the
// boosters, then whatever the player chooses from.
void Preparator_Common::Set(UIReward_v03& screen, RewardData& data) {
  const bool isSale = screen.initiator_type == RewardSource::Sale;
  screen.splash_is_shown = false;
  screen.Add<RA_SetAudioBackground>(AudioList::BackgroundReward);
  if (isSale || screen.initiator_type == RewardSource::Present) {
    screen.Add<RA_Splash>(data.GetResources().HasResources());
    Recipe::AddResourcesAfterSplash(screen, data.GetResources());
  }
  // With a single booster or none, the flag passed here is false.
  Recipe::OfferSkip(screen, data.boosters.size() > 1);
  for (RewardBooster& booster : data.boosters) Recipe::AddBoosterInternal(screen, booster, isSale);
  screen.AddChooseCards(data.isSaleReward, data.choose_type, data.choose_cards);
  if (!data.choose_particles.empty()) Recipe::AddChooseParticle(screen, data.choose_particles);
  Recipe::AddCardBack(screen, data);
  if (data.cardsUpChoose) Recipe::AddChooseCardChooseUpgrade(screen, *data.cardsUpChoose);
}

void UIReward_v03::AddChooseCards(bool isSaleReward, int type, const std::vector<RewardChoose>& list) {
  constexpr int kSpecialChoice = 3, kSpecialReplacement = 5, kSaleChoice = 12;
  // Type 0 means one of N everywhere. The other numbers depend on the kind of reward: 3 counts
  // only outside a sale and 12 only within one, so a sale reward of type 3 or 5 adds no steps.
  if (type == 0 || type == (isSaleReward ? kSaleChoice : kSpecialChoice)) AddChooseCards_1fromN(list);
  else if (!isSaleReward && type == kSpecialReplacement) AddChooseCards_Replacement(list);
}

void UIReward_v03::AddChooseCards_1fromN(const std::vector<RewardChoose>& list) {
  const std::vector<RewardChoose> sets = WithCards(list);
  // Returning before `AddChestOpening` keeps a chest from opening with nothing to choose after it.
  if (sets.empty()) return;
  Recipe::AddChestOpening(*this, sets.size());
  for (const RewardChoose& set : sets) Add<RA_ChooseCard>(set.cards);
}

void UIReward_v03::AddChooseCards_Replacement(const std::vector<RewardChoose>& list) {
  const std::vector<RewardChoose> sets = WithCards(list);
  if (sets.empty()) return;
  Recipe::AddChestOpening(*this, sets.size());
  for (const RewardChoose& set : sets) {
    // The set's first card is shown as a new object, so the level can be changed without touching
    // the offer. A card offered at level 1 that the player owns at level 4 is displayed at level
    // 4.
    const RewardCard& offered = *set.cards.front();
    DataPool::Card own = DataPool::MyCards.GetCard(offered.id);
    auto card = std::make_shared<RewardCard>();
    card->id = offered.id;
    card->exp_before = offered.exp_before;
    card->new_exp = offered.new_exp;
    card->exp_after = offered.exp_after;
    card->isGold = offered.isGold;
    card->silver = offered.silver;
    card->level = own ? own->level : offered.level;
    Add<RA_CardDisplay>(card);
  }
  // One step takes all sets together, after the cards have been displayed one by one.
  Add<RA_Replacements>(sets);
}

void UIReward_v03::OnSkipButton() {
  // While the player is at a step that must survive, the button does nothing, so a choice can't be
  // cut off halfway.
  if (!panel_data || SurvivesASkip(animationQueue->Current())) return;
  RewardData& data = *panel_data;
  // What the dropped steps would have shown is added to the totals for the summary. This must come
  // before `Clear`: the search covers waiting steps only, and the pointers it returns are owned by
  // the queue.
  for (RA_ResourceFromChest* step : animationQueue->FindAllOfTypeWithTag<RA_ResourceFromChest>("booster_silver")) {
    data.silver = SafeAdd(data.silver, step->GetSilver());
    data.userExp = SafeAdd(data.userExp, step->GetUserExp());
    data.pumpkin = SafeAdd(data.pumpkin, step->GetPumpkins());
  }
  for (const CardPtr& card : allCardsInAnimations)
    if (!card->isShown) data.silver = SafeAdd(data.silver, card->silver);

  // A copy, because `Waiting` returns a reference to the very list that `Clear` empties. The
  // shared pointers in it keep the steps alive until they are added again.
  RewardAnimationQueue::Steps kept = animationQueue->Waiting();
  std::erase_if(kept, [](const auto& step) { return !SurvivesASkip(step.get()); });
  animationQueue->Clear();
  Add<RA_SplashHide>(true);
  Add<RA_SetFooter>(Footer::GachaOK, false);
  bool isBought = initiator_type == Initiator::Shop || initiator_type == Initiator::Sale;
  Add<RA_ScrollableResourceList>(data, 0, new_chest_splash, isBought ? Loc::Get("Сундуки открыты") : "", true);
  if (!kept.empty()) {
    Add<RA_Clear>();
    Recipe::AddChestOpening(*this, kept.size());
    animationQueue->Add(kept);
  }
  // `Clear` left no current step, so this starts `RA_SplashHide` right away instead of at the next
  // `Update`.
  animationQueue->Next();

  // Clearing the queue doesn't touch the widgets of the dropped steps, so they are put away by
  // hand.
  chest->Hide();
  top_tape->Reset();
  card_floating->StartState();
  assemble_card_particle->Hide();
  assemble_gem_particle->Hide();
  rewards_controller->Clear();
  CommonPanelHeader::SlideAway(*this);
  if (auto header = CommonPanelHeader::Instance())
    GameTools::JustPlayTweenAnimationForward({header->lvl_prog_txt_tween});
}

void UIReward_v03::OnSkipGacha() {
  if (panel_data) Preparator_GachaSkip::Set(*this, *panel_data);
}
