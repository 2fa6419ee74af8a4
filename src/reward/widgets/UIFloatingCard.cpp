/*
 * Brings a single card onto the screen: out of a chest, as a bare card back, or assembled from
 * shards. The chest and card back entries share FlyIn, which moves the card by tweens and then
 * turns it by hand; in_process stays true from there until the closing step clears it. Each entry
 * stops the routines of the one before, and SetupTweens restores the shared tweens that an earlier
 * entry may have changed. FloatingCardBack is a separate flight on an object of its own, which it
 * destroys at the end.
 */
#include "reward/widgets/UIFloatingCard.h"

#include <algorithm>

#include "data/ArtCollection.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "shell/AudioManager.h"
#include "shell/Log.h"
#include "ui/toolkit/layout/ScreenTool.h"
#include "ui/toolkit/objects/GameTools.h"

void UIFloatingCard::StartState() {
  cardBack->SetActive(true);
  card_top->SetActive(false);
  StopRoutines();
}

void UIFloatingCard::SetupTweens() {
  glow_animation->object().scale = {1, 1};  // a turn may have been cut off
  Alpha().duration = Scale().duration = Place().duration = duration;
  // Alpha stays at 1 unless FadeIn afterwards lowers the start to 0.
  Alpha().from = Alpha().to = 1;
  Scale().from = scale1;
  Scale().to = scale2;
  Place().from = pos1;
  Place().to = pos2;
}

void UIFloatingCard::Arrive() { GameTools::SetTweensToNull(false, {Alpha(), Scale(), Place()}); }

// Out of the chest ----------------------------------------------------------------------------------------------------

void UIFloatingCard::ShowNext(CardPtr data) {
  Log::Write("card id={0}, exp_before={1}, exp_after={2}", data->id, data->exp_before, data->exp_after);
  StopRoutines();
  currentData = std::move(data);
  currentData->isShown = true;
  card_big->Set(*currentData, std::nullopt);
  is_new_card_tmp = currentData->is_new;
  cardBack->SetArt(ArtCollection::GetCardBackHD(Player::activeCardBackId));
  ShowProcess();
}

Routine UIFloatingCard::ShowProcess() {
  const bool isNew = is_new_card_tmp;
  SetBorderGlow(isNew && !currentData->from_particles);
  AudioManager::Play(isNew ? AudioList::RewardCardNew : AudioList::RewardCardExp);
  card_top->SetActive(true);
  if (isNew) glow_animation->Show();
  else glow_animation->Hide();
  // A new card lands on its back and waits for TurnOver; a known one turns its face up on the way.
  co_await FlyIn(!isNew);
  if (isNew) in_process = false;
  else if (currentData->exp_after > 0) ExpAnimation(0.6f);
}

Task<> UIFloatingCard::FlyIn(bool showsFace) {
  in_process = true;
  SetupTweens();
  card_big->SetActive(false);
  cardBack->SetActive(true);
  card_top->SetActive(true);
  GameTools::JustPlayTweenAnimationForward({Alpha(), Place(), Scale()});
  while (Scale().Factor() < 0.5f) co_await NextFrame();
  // From halfway on Turn writes the scale itself, and an active tween would overwrite it.
  Scale().SetEnabled(false);
  Vec2 now = card_top->scale;
  // The turn starts from the scale reached so far to avoid a jump, and its edge height lies
  // midway: 0.6 now and 1 at the end give 0.8. Two halves of duration / 4 fill half the duration.
  co_await Turn(now, {0, (scale2.y + now.y) / 2}, scale2, duration / 4, showsFace);
}

/// The card narrows to an edge and widens again.
Task<> UIFloatingCard::Turn(Vec2 from, Vec2 edge, Vec2 to, float half, bool showsFace) {
  for (float timer = 0; timer < 2 * half;) {
    timer += static_cast<float>(Clock::SmoothDelta());
    bool isPastEdge = timer >= half;
    card_top->scale = isPastEdge ? Mix(edge, to, std::min(timer / half - 1, 1.f)) : Mix(from, edge, timer / half);
    // At half width the glow is stretched twofold to cancel the narrowing. Zero width is skipped,
    // as it would divide by zero.
    if (card_top->scale.x > 0) glow_animation->object().scale.x = to.x / card_top->scale.x;  // light doesn't turn along
    // The sides are swapped once the edge is passed, when the card is at its thinnest and the
    // change doesn't show.
    if (isPastEdge && showsFace) {
      card_big->SetActive(true);
      cardBack->SetActive(false);
    }
    co_await NextFrame();
  }
}

void UIFloatingCard::ExpAnimation(float seconds) {
  StopRoutines();
  card_big->SetActive(true);
  cardBack->SetActive(false);
  // This can cut a flight short, so the tweens have to be settled before the bar starts.
  Arrive();
  ExpProcess(seconds);
}

Routine UIFloatingCard::ExpProcess(float seconds) {
  // A new card has no bar to run, so in_process is cleared at once.
  if (!is_new_card_tmp && currentData) {
    auto& bar = card_big->object().GetOrAdd<SmallCardLevelProgressor>();
    // Two runs at once would both write the experience.
    bar.StopRoutines();
    bar.ProgressTo(currentData->exp_after, seconds, false, 0);
    co_await Seconds{seconds};
  }
  in_process = false;
}

Routine UIFloatingCard::TurnOver(Component&, UIFloatingCard& card) {
  AudioManager::Play(AudioList::RewardCardNewReveal);
  card.glow_animation->TurnCardGlow(0.5f);
  // The two halves of 0.25 match the glow's 0.5 seconds, and the flare waits for the face to be
  // fully open.
  co_await card.Turn({1, 1}, {0, 1}, {1, 1}, 0.25f, true);
  card.flare->Play();
}

void UIFloatingCard::ShowCardBack(int cardBackId) {
  StopRoutines();
  cardBack->SetArt(ArtCollection::GetCardBackHD(cardBackId));
  CardBackProcess();
}

Routine UIFloatingCard::CardBackProcess() {
  SetBorderGlow(true);
  AudioManager::Play(AudioList::RewardCardNew);
  co_await FlyIn(false);
  in_process = false;
}

// Made of shards ------------------------------------------------------------------------------------------------------

void UIFloatingCard::ShowCard(CardPtr data, std::optional<NotFoundCard> nfCard, float seconds, float delay) {
  StartState();
  currentData = std::move(data);
  currentData->isShown = true;
  card_big->Set(*currentData, std::move(nfCard));
  card_big->SetActive(true);
  cardBack->SetActive(false);
  SetBorderGlow(false);
  glow_animation->Hide();
  SetupTweens();
  // These ends must come after SetupTweens, which would put pos2 and scale2 back, and before
  // Arrive.
  Place().to = {0, 100};
  Scale().to = {1.2f, 1.2f};
  Arrive();
  // StartState has hidden the card, so it stays unseen through the delay; without a fade it is
  // shown at once.
  if (seconds > 0) FadeIn(seconds, delay);
  else card_top->SetActive(true);
}

Routine UIFloatingCard::FadeIn(float seconds, float delay) {
  co_await Seconds{delay};
  AudioManager::Play(AudioList::RewardCardNew);
  Alpha().from = 0;
  Alpha().duration = seconds;
  Alpha().Restart();
  // Activated only after the restart, so that the card first appears at the fade's beginning and
  // not at full alpha.
  card_top->SetActive(true);
}

Vec2 UIFloatingCard::GetCardParticlesPosition() const {
  return object().ToLocal(card_big->unassembledBlock->cardParticle->object().WorldPosition());
}

void UIFloatingCard::RevealNewCard() {
  if (currentData) RevealProcess();
}

Routine UIFloatingCard::RevealProcess() {
  AudioManager::Play(AudioList::RewardCardNewReveal);
  SetBorderGlow(true);
  glow_animation->NewCardGlow(1, 500);
  co_await Seconds{0.7};
  flare->Play();
  // Filling the face without a NotFoundCard ends the unassembled state, so the real picture
  // appears along with the flare.
  card_big->Set(*currentData, std::nullopt);
}

// A card back leaves --------------------------------------------------------------------------------------------------

void FloatingCardBack::FlowCardBack(int cardBackId) {
  Ref<UIRoot> root = UIRoot::First();
  if (!root) return;
  auto& flight = root->object().AddChild("FloatingCardBack").Add<FloatingCardBack>();
  flight.back->SetArt(ArtCollection::GetCardBack(cardBackId));
  flight.Fly();
}

Routine FloatingCardBack::Fly() {
  TweenPosition& way = *back->object().Get<TweenPosition>();
  // The goal is 40 in from the right and top edges, with x counted from the middle: a width of
  // 1280 gives 600.
  way.to = {ScreenTool::ScreenWidth / 2 - 40, ScreenTool::ScreenSafeAreaTopPosition() - 40};
  GameTools::JustPlayTweenAnimationForward({back->object().GetAll<Tween>()});
  co_await Seconds{way.duration};
  back->SetActive(false);
  effect->object().position = way.to;
  effect->Play();
  // The effect belongs to this flight and needs time to play before the object is destroyed.
  co_await Seconds{2};
  object().Destroy();
}
