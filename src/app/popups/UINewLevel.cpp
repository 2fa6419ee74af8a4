/*
 * Holds the reward of a level-up from the server's answer until it can be shown, either by the
 * reward screen behind the hooks or by this panel. SetReward fills the static fields and raises
 * was_set; the code that shows the reward lowers it. On the panel, Set prepares the labels and
 * tweens, enabling starts the count from the old level to the new, and closing lets the resources
 * fly off and empties the rewards. There is one set of static fields, so a newer answer replaces
 * one that still waits.
 */
#include "app/popups/UINewLevel.h"

#include "app/hud/CommonPanelHeader.h"
#include "app/startup/SceneLoader.h"
#include "base/Format.h"
#include "base/SafeMath.h"
#include "data/Bosses.h"
#include "data/Lessons.h"
#include "shell/AnalyticManager.h"
#include "shell/AudioManager.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace {

// Sets the tween up without starting it. An object that has one already keeps it, with its own end
// scale.
TweenScale& Grows(const Ref<Object>& object, float delay) {
  auto& tween = object->GetOrAdd<TweenScale>();
  tween.from = {0, 0};
  tween.duration = GameTools::anim_duration_const_medium;
  tween.delay = delay;
  tween.curve = Curves::Get("jumping");
  return tween;
}

// The duration isn't set here, so it stays what the component has.
TweenAlpha& Appears(const Ref<Object>& object, float delay) {
  auto& tween = object->GetOrAdd<TweenAlpha>();
  tween.from = 0;
  tween.delay = delay;
  return tween;
}

/// From behind the avatar to where the layout has it.
TweenPosition& Spreads(const Ref<Object>& object, float delay) {
  auto& tween = object->GetOrAdd<TweenPosition>();
  // The end is read from the object now, so this has to run while it still is where the layout put
  // it. Only x moves: a piece at (-120, 30) starts from (0, 30).
  tween.to = object->position;
  tween.from = {0, object->position.y};
  tween.duration = GameTools::anim_duration_const_medium;
  tween.delay = delay;
  return tween;
}

TweenRotation& Unfolds(const Ref<Object>& object, float delay) {
  constexpr float kFolded = 60;
  auto& tween = object->GetOrAdd<TweenRotation>();
  tween.to = object->rotation;
  tween.from = object->rotation;
  // The two sides mirror each other. With a resting angle of 10, a piece left of the centre starts
  // at 70 and one on the right at -50.
  tween.from.z += object->position.x < 0 ? kFolded : -kFolded;
  tween.duration = GameTools::anim_duration_const_medium;
  tween.delay = delay;
  tween.curve = Curves::Get("jumping");
  return tween;
}

}  // namespace

// From the server's answer to the screen.

void UINewLevel::SetReward(const JSONObject& json) {
  rewards = {json.GetInt("energy"), BoundedAmount(json.GetInt("gold")), json.GetInt("trainExp")};
  // Kept as it came for openReward, while the numbers above serve this panel and PendingGold().
  reward_json = json;
  was_set = true;
  int level = PanelData::current.level;
  if (AnalyticManager::ValidateId("NewLevel" + std::to_string(level)))
    AnalyticManager::ResourceGet(ItemType::Player, Format("Levelup {0}", level), Currency::gold, rewards.gold, 1);
}

bool UINewLevel::IsShown() {
  Ref<PanelPool> panels = StateMachine::PanelPool();
  return panels && panels->IsShown("UINewLevel");
}

void UINewLevel::Show(int old_level, int new_level) {
  // A lesson leaves was_set as it is, so the reward goes on waiting for a later call.
  if (!was_set || Lessons::IsRunning()) return;
  // The levels are captured by value, because the callback can run after this call has returned.
  // Until then was_set stays true and PendingGold() still counts the gold.
  if (hooks.isRewardOpen()) hooks.whenRewardCloses([=] { ShowReward(old_level, new_level); });
  else ShowReward(old_level, new_level);
}

void UINewLevel::ShowReward(int old_level, int new_level) {
  AnalyticManager::LevelUp(new_level, PanelData::current.gold, PanelData::current.silver);
  AudioManager::Play(AudioList::RewardLevelUp);
  // Lowered before the hook runs, so that whatever it sets off already sees PendingGold() as 0.
  was_set = false;
  hooks.openReward(reward_json, old_level, new_level);
}

// Looks once a frame whether the scene is ready, and asks for the panel only then. Lowering
// was_set leaves the amounts in rewards, which the panel needs until Close has sent them off.
Routine UINewLevel::ShowProcess(int old_level, int new_level) {
  SceneLoader::PreLoad({"UINewLevel"});
  while (!SceneLoader::IsReady({"UINewLevel"})) co_await NextFrame();
  if (auto panel = PanelOf<UINewLevel>()) panel->Set(old_level, new_level);
  was_set = false;
}

// The panel.

void UINewLevel::OnCreated() {
  // Set rewinds and starts all of these together; their delays alone make the sequence, from the
  // avatar at 0 through the wings at 0.2 to the undertape at 0.5.
  opening = {Appears(background, 0), Grows(avatar_panel, 0), Grows(rays->object(), 0.2f), Grows(tape, 0.15f),
             Appears(undertape, 0.5f)};
  for (const Ref<Object>& one : wing) {
    opening.push_back(Spreads(one, 0.2f));
    opening.push_back(Unfolds(one, 0.2f));
  }
  for (const Ref<Object>& one : horn) opening.push_back(Grows(one, 0.45f));

  constexpr float kBelowScreen = 260;
  auto& slide = footer->GetOrAdd<TweenPosition>();
  slide.to = footer->position;
  slide.from = footer->position - Vec2{0, kBelowScreen};
  slide.duration = GameTools::anim_duration_const_medium;
  slide.delay = 0.4f;
  opening.push_back(slide);

  // Kept out of the opening list because ChangeLevel plays it by itself.
  shadow = Appears(shadow_panel, 0);
  lvl_emission->from = 0;
  lvl_scale->from = {1.6f, 1.6f};
}

void UINewLevel::Set(int old_level, int new_level) {
  constexpr float kHalfWay = 145;
  constexpr int kBossesUntilTraining = 4;
  // Stored before the object is activated, since OnEnabled reads them to start the count.
  level_old = old_level;
  level_new = new_level;
  level_label->SetText(std::to_string(old_level));
  GameTools::SetTweensToNull(true, {opening, shadow, lvl_emission});
  // The old number stands at its final size until ChangeLevel restarts this tween for the next
  // level.
  lvl_scale->ToEnd();
  GameTools::SetObjActive(object());

  GameTools::SetObjActive(energy_reward, rewards.energy > 0);
  GameTools::SetObjActive(gold_reward, rewards.gold > 0);
  bool areBoth = rewards.energy > 0 && rewards.gold > 0;
  // Shifts the row when one of its halves is hidden. Energy 0 with gold 50 gives -145, energy 5
  // with gold 0 gives 145, and both together stay at 0.
  resources_panel->position.x = areBoth ? 0 : rewards.energy < 1 ? -kHalfWay : kHalfWay;
  energy_reward->Set(rewards.energy);
  gold_reward->Set(rewards.gold);

  // Shows from the fifth beaten boss on, or earlier if the saved flag is 1.
  GameTools::SetObjActive(undertape, Bosses::beaten > kBossesUntilTraining ||
                                         SaveManager::GetSaveInt(SaveManager::Keys::ShowAdvancedShop, 0) == 1);
  undertape_text->SetText(Format(Loc::Get("В Тренировке карт в Магазине стало больше опыта"), rewards.trainExp));
  GameTools::JustPlayTweenAnimationForward(opening);
}

void UINewLevel::OnEnabled() {
  if (auto header = CommonPanelHeader::Instance()) avatar->SetArt(header->avatar_sprite->Art());
  AudioManager::PlayBackground(*this, AudioList::BackgroundReward);
  ChangeLevel(level_old, level_new);
}

// Counts one level at a time: from 3 to 5 the label turns to 4, then to 5, each after its glow has
// run and a short pause. The buttons open before the loop, so the player needn't wait for the
// count. With equal levels the loop does nothing.
Routine UINewLevel::ChangeLevel(int old_level, int new_level) {
  constexpr double kOpening = 0.4, kBetweenLevels = 0.2;
  shadow->PlayForward();
  co_await Seconds{kOpening};
  buttons_block = false;
  for (int level = old_level + 1; level <= new_level; ++level) {
    lvl_emission->Restart();
    co_await Seconds{lvl_emission->duration + kBetweenLevels};
    level_label->SetText(std::to_string(level));
    lvl_emission->ToStart();
    lvl_scale->Restart();
    lvl_firework->Play();
    arrows->Play();
    co_await Seconds{kBetweenLevels};
  }
}

void UINewLevel::OnClose() {
  // Blocks a second press while Close runs. The block stays on until ChangeLevel lifts it at the
  // next showing.
  if (std::exchange(buttons_block, true)) return;
  Close();
}

Routine UINewLevel::Close() {
  CommonPanelHeader::SlideInOver(*this);
  AudioManager::DumpOnlyEffects(0.2);
  AudioManager::Play(AudioList::RewardResourcesPick);
  gold_reward->FlyParticlesToObj(rewards.gold);
  energy_reward->FlyParticlesToObj(rewards.energy);

  // The object must stay active while its particles are under way, so it is switched off only when
  // none fly from it any more.
  co_await Seconds{1.5};
  while (FlyingResource::FliesFrom(object())) co_await Seconds{0.5};
  rewards = {};
  object().SetActive(false);
  CommonPanelHeader::AnimatedGoldUpdate(0, false);
}
