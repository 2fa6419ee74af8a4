/*
 * Lets the player pick one reward out of several, either from a grid of card shards or from a row
 * of gems. Each Set reuses pooled cells, fills them and leaves a callback in each; a click hands
 * back the shard data or the gem's slot number. WaitFor then greys everything but the pick, and an
 * empty value frees all again. For the gems Set has to come before Show, as it records how many
 * cells are in use and where each one rests.
 */
#include "reward/widgets/ShardChoice.h"

#include <algorithm>

#include "base/SafeMath.h"
#include "data/CardDataCollection.h"
#include "data/DataPool.h"
#include "reward/widgets/TokenPool.h"
#include "reward/widgets/UIRewardsController.h"
#include "shell/AudioManager.h"
#include "text/Counts.h"
#include "ui/toolkit/effects/MaterialsCollection.h"

void UIRewardParticle_ChooseItem::Set(const CardParticleData& data, OnShardsPicked onChoose) {
  my_data = data;
  OnCardChoose = std::move(onChoose);
  art->Set(data);
  DataPool::Card own = DataPool::MyCards.GetCard(data.cardId);
  // The price is that of the next evolution for a card the player owns, so evolution 2 asks for
  // GetPrice(3). A card not owned yet takes its amount from its own card data, and counts as 0 in
  // hand.
  int needed = own ? CardParticleData::GetPrice(SafeAdd(own->evolution, 1)).particles
                   : CardDataCollection::GetCard(data.cardId, 0, 1, 0, 0).particles;
  count->SetText(Format("{0}/{1}", FormatStringTool::ToStringWithSpaces(own ? own->particlesCount : 0),
                        FormatStringTool::ToStringWithSpaces(needed)));
}

void UIRewardParticle_ChooseItem::OnCard() {
  PlayClick();
  // The callback is copied before the call, since it may lead to a new Set that replaces
  // OnCardChoose while it still runs. An empty one is skipped.
  if (OnShardsPicked choose = OnCardChoose) choose(my_data);
}

void UIRewardParticlesSelector::Set(const std::vector<CardParticleData>& drop_particles,
                                    const OnShardsPicked& OnCardChoose) {
  // Cells left from a longer list would otherwise stay visible behind the new ones.
  for (const Ref<UIRewardParticle_ChooseItem>& cell : particle_instances) cell->SetActive(false);
  for (std::size_t i = 0; i < drop_particles.size(); ++i) {
    UIRewardParticle_ChooseItem& cell = Pooled(particle_instances, i, *list_root, "shards");
    cell.Set(drop_particles[i], OnCardChoose);
    cell.object().position = ThreeColumnPlace(i, static_cast<float>(width), static_cast<float>(height));
    cell.SetActive(true);
  }
  WaitFor({});
  // Integer division plus one leaves room for an unfinished row: 7 cards give 3 rows, 732 high at
  // the default height, and no cards still give one row.
  scroller->SetSize(525, height * (static_cast<int>(DataPool::MyCards.cards.size()) / 3 + 1));
}

void UIRewardParticlesSelector::WaitFor(std::optional<int> cardId) {
  for (const Ref<UIRewardParticle_ChooseItem>& cell : particle_instances)
    MaterialsCollection::SetAvailable(cell->object(), !cardId || cell->my_data.cardId == *cardId);
}

void UIRewardParticlesSelector::Show() {
  SetActive(true);
  scroll->Reset();
  tween_scale->Restart();
}

void UIGemForChoose::Set(const GemData& gem, std::function<void(int)> onChoose, int slot) {
  gemData = gem;
  OnChooseAction = std::move(onChoose);
  slotId = slot;
  // Show counts its start from this saved place, so showing the gem again doesn't shift it.
  place = object().position;
  SetGem(gem);
  button->SetActive(false);
  Hide();
}

void UIGemForChoose::Show() {
  alpha_group->delay = duration;
  UIGoldReward::Show(gemData.count, place - Vec2{0, 200}, "gem", {1, 1}, false);
  ShowButtonSoon();
}

Routine UIGemForChoose::ShowButtonSoon() {
  // The button appears only after two durations, so the gem can't be picked through it while it is
  // still coming in.
  co_await Seconds{2 * duration};
  alpha_group->delay = 0;
  button->SetActive(true);
}

void UIGemForChoose::OnChoose() {
  if (auto choose = OnChooseAction) choose(slotId);
}

void UIGemForChoose::Choosed() {
  button->SetActive(false);
  AudioManager::DumpOnlyEffects(0.1);
  AudioManager::Play(AudioList::RewardResourcesPick);
  FlyParticlesToObj(gemData.count);
}

void UIChooseGem::Set(const std::vector<GemData>& gemsData, const std::function<void(int)>& OnChooseGem) {
  Hide();
  // The pool may hold more cells than this offer uses, so later loops run to count and not to
  // gems.size(). Five gems give 3, two give 2.
  count = static_cast<int>(std::min<std::size_t>(gemsData.size(), 3));
  for (int i = 0; i < count; ++i) {
    UIGemForChoose& cell = Pooled(gems, i, object(), "gemChoice");
    // The position must be set before Set, which stores it as the gem's resting place.
    cell.object().position = UIRewardsController::SlotPlace(i, count);
    cell.Set(gemsData[i], OnChooseGem, i);
  }
  WaitFor({});
}

void UIChooseGem::Show() {
  SetActive(true);
  for (int i = 0; i < count; ++i) gems[i]->Show();
}

void UIChooseGem::Hide() {
  for (const Ref<UIGemForChoose>& cell : gems) cell->Hide();
}

void UIChooseGem::Choose(int slotId) {
  for (int i = 0; i < count; ++i) i == slotId ? gems[i]->Choosed() : gems[i]->Hide();
}

void UIChooseGem::WaitFor(std::optional<int> slotId) {
  for (int i = 0; i < count; ++i) MaterialsCollection::SetAvailable(gems[i]->object(), !slotId || i == *slotId);
}

Ref<UIGemForChoose> UIChooseGem::GetGemForChoose(int slotId) const {
  // Slots past count give null even if the pool still has a cell there from an earlier offer.
  return slotId >= 0 && slotId < count ? gems[slotId] : nullptr;
}
