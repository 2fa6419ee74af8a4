/*
 * Makes a won reward burst and sends particles from it to a target, usually in the header, where a
 * number counts up as they land. FlyingResource picks target, particles and label, then adds a
 * container under the UI root; the container runs the whole flight in one routine, Implode, and
 * destroys itself at the end. Once the burst is over, the reward itself may go while its particles
 * fly on. The flag is_flying is set as Implode begins and cleared after the last landing or when
 * the container is destroyed early.
 */
#include "app/hud/FlyingResource.h"

#include <algorithm>
#include <limits>

#include "app/hud/CommonPanelHeader.h"
#include "app/hud/UIParticles.h"
#include "base/Numbers.h"
#include "base/SafeMath.h"
#include "data/ArtCollection.h"
#include "engine/scene/Clock.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "ui/toolkit/labels/IntLabel.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {

constexpr int kAboveAllScreens = 5010;
constexpr int kMostParticles = 6;
constexpr float kBurstTime = 0.5f;    // they spread before they set off
constexpr float kFlightTime = 0.75f;  // of one particle
constexpr float kInterval = 0.1f;     // between two that set off
constexpr float kAfterglow = 0.3f;

void EmitAt(ParticleEffect& effect, Vec2 place, int count) {
  // Relies on Emit appending to live: the particles from this index on are the new ones, and the
  // older ones keep their places.
  std::size_t before = effect.live.size();
  effect.Emit(count);
  for (std::size_t i = before; i < effect.live.size(); ++i) effect.live[i].place = place;
}

/// What the header may show at most. An answer that came meanwhile has brought what flies, and it counts once.
int Owned(const IntLabel& label) {
  const HeaderResources& header = *CommonPanelHeader::Instance()->headerResources;
  const PanelData& player = PanelData::current;
  if (&label == header.goldLabel.get()) return HeaderResources::GoldToShow();
  if (&label == header.silverLabel.get()) return player.silver;
  if (&label == header.keysLabel.get()) return player.keys;
  return std::numeric_limits<int>::max();
}

}  // namespace

// What flies where.

void FlyingResource::ChooseByType(bool auto_animate_label) {
  Ref<CommonPanelHeader> header = CommonPanelHeader::Instance();
  Ref<UIParticles> particles = PanelOf<UIParticles>();
  if (!header || !particles) return;
  HeaderResources& resources = *header->headerResources;
  Ref<Object> avatar = header->avatar_sprite->object();

  struct Choice {
    std::string_view type;
    Ref<Object> target;
    Ref<ParticleEffect> particles;
    Ref<Label> label;
  };
  // A null label lets the particles land without counting. Experience ignores the flag and gets
  // its label either way, and the types from gems down keep the label they already had.
  auto counted = [&](const Ref<IntLabel>& label) { return auto_animate_label ? Ref<Label>(label) : nullptr; };
  const Choice choices[] = {
      {"gold", header->GoldTargetIcon, particles->Gold, counted(resources.goldLabel)},
      {"silver", header->SilverTargetIcon, particles->Silver, counted(resources.silverLabel)},
      {"keys", header->KeyTargetIcon, particles->Keys, counted(resources.keysLabel)},
      {"exp", header->ExpTargetIcon, particles->Exp, header->lvl_prog_txt_cur},
      {"gems", header->GemTargetIcon, particles->Gems, target_label},
      {"avatar", header->GemTargetIcon, particles->Exp, target_label},
      {"heart", avatar, particles->Hearts, target_label},
      {"snowflake", avatar, particles->Snowflakes, target_label},
      {"pumpkin", avatar, particles->Pumpkin, target_label},
  };
  auto choice = std::ranges::find(choices, type, &Choice::type);
  if (choice == std::end(choices)) return;
  target = choice->target;
  particleSystem = choice->particles;
  target_label = choice->label;
  // The art must go on the copy that flies, not on the shared effect, so the change is stored and
  // Implode applies it later.
  if (type == "gems")
    _configureParticleSystem = [gem = sybType, size = subType2](ParticleEffect& copy) {
      ChangeTextureGems(gem, size, copy);
    };
}

bool FlyingResource::FliesFrom(const Object& holder) {
  return std::ranges::any_of(holder.GetAllBelow<FlyingResource>(), [](const auto& one) { return one->is_flying; });
}

void FlyingResource::ChangeTextureGems(int type, int size, ParticleEffect& effect) {
  effect.art = ArtCollection::GetGemArt(type, size);
}

void FlyingResource::PlayWithExplosion(int res_count, bool auto_animate_label) {
  // Among the types only gems set this again, so without clearing it another type would fly with
  // the earlier gem's art.
  _configureParticleSystem = nullptr;
  ChooseByType(auto_animate_label);
  // Comes after ChooseByType, which would otherwise overwrite the reward's own target and label
  // with those of the type.
  if (another_target) target = another_target;
  if (another_target_label && auto_animate_label) target_label = another_target_label;
  if (particleSystem && target) return ImplodeStarter(res_count, true);
  is_flying = false;
  Explosion();
}

void FlyingResource::Play(int res_count, Ref<ParticleEffect> particle, Ref<Object> trgt) {
  if (particle) particleSystem = particle;
  if (trgt) target = trgt;
  if (particleSystem && target) ImplodeStarter(res_count, false);
  else is_flying = false;
}

void FlyingResource::ImplodeStarter(int res_count, bool with_explosion) {
  Ref<UIRoot> root = UIRoot::First();
  if (!root) return;
  flyingContainer = root->object().AddChild("ResourcePanel_TEMP").Add<FlyingResourceContainer>();
  flyingContainer->Set(*this);
  flyingContainer->StartProcess(res_count, with_explosion);
}

Routine FlyingResource::Explosion() {
  if (data_tween_alpha) data_tween_alpha->PlayForward();
  if (icon_tween_scale) {
    icon_tween_scale->PlayForward();
    // The icon is hidden just before its tween ends: a duration of 0.3 hides it after 0.25
    // seconds. It may be gone by then, hence the second test.
    co_await Seconds{icon_tween_scale->duration - 0.05f};
    if (icon_tween_scale) icon_tween_scale->SetActive(false);
  }
  if (firework) firework->Play();
}

void FlyingResource::Reset() {
  GameTools::SetTweensToNull(true, {icon_tween_scale, data_tween_alpha});
  GameTools::SetObjActive(target);
  GameTools::SetObjActive(icon_tween_scale);
  // Destroying the container also clears is_flying, through its OnDestroyed.
  if (flyingContainer) flyingContainer->object().Destroy();
}

// The flight.

std::vector<Ref<Object>> FlyingResourceContainer::registeredObjects;

void FlyingResourceContainer::OnCreated() { registeredObjects.push_back(object()); }
void FlyingResourceContainer::OnDestroyed() {
  // If a newer flight has taken this one's place, the flag belongs to that one and is left alone.
  if (owner && owner->flyingContainer == this) owner->is_flying = false;  // also when the flight is cut short
  std::erase_if(registeredObjects, [this](const Ref<Object>& one) { return !one || one == &object(); });
}

void FlyingResourceContainer::DestroyAll() {
  // The list is emptied first, because a destroyed container erases itself from registeredObjects,
  // which would upset a loop running over it.
  auto present = std::exchange(registeredObjects, {});
  for (auto one = present.rbegin(); one != present.rend(); ++one)
    if (*one) (*one)->Destroy();
}

void FlyingResourceContainer::Set(FlyingResource& own) {
  owner = own;
  object().GetOrAdd<Panel>().depth = kAboveAllScreens;
  object().SetWorldPosition(own.object().WorldPosition());
}

void FlyingResourceContainer::StartProcess(int res_count, bool with_explosion) {
  Implode(owner, res_count, with_explosion);
}

/// A picture of the target, above all screens, that jumps whenever something lands.
Ref<TweenScale> FlyingResourceContainer::CopyTarget(Object& target) {
  Ref<TweenScale> jump = target.Get<TweenScale>();
  // A target without this tween gets no jump, and Implode then doesn't count its number up either,
  // as it does both together.
  if (!jump) return nullptr;
  Ref<CommonPanelHeader> header = CommonPanelHeader::Instance();
  // Returning the avatar's own tween is what Implode recognises by comparing the tween's object
  // with the target; it then leaves its visibility alone.
  if (header && &target == &header->avatar_sprite->object()) return jump;  // a copy would cover its frame and level
  Object& copy = object().AddChild(target.name);
  copy.SetWorldPosition(target.WorldPosition());
  if (Ref<Sprite> picture = target.Get<Sprite>()) {
    auto& sprite = copy.Add<Sprite>();
    sprite.SetArt(picture->Art());
    sprite.SetSize(picture->Width(), picture->Height());
    sprite.color = picture->color;
  }
  auto& tween = copy.Add<TweenScale>();
  tween.from = jump->from;
  tween.to = jump->to;
  tween.duration = jump->duration;
  tween.curve = jump->curve;
  return tween;
}

/// The number that a flight counts up.
struct FlyingResourceContainer::Landing {
  Ref<Label> label;
  // Show adds the whole amount landed so far to this fixed start, so rounding in one step doesn't
  // carry over into the next.
  int start = 0;
  std::string words;  // before the number

  explicit Landing(Ref<Label> counted) : label(std::move(counted)) {
    if (!label) return;
    if (auto* number = dynamic_cast<IntLabel*>(label.get())) {
      // A label showing 120 on its way to 150 starts at 150, so the unfinished 30 isn't lost.
      start = CommonPanelHeader::Instance()->headerResources->AimOf(*number);  // it may still be counting
      return;
    }
    std::string text = label->PlainText();
    // Cuts a text such as "Title: 1 200" after the colon and space; the front part is kept for
    // Show, the rest is the number.
    if (std::size_t colon = text.find(": "); colon != std::string::npos) {
      words = text.substr(0, colon + 2);
      text.erase(0, colon + 2);
    }
    FormatStringTool::TryParseWithSpaces(text, start);
  }
  void Show(int added) const {
    if (!label) return;
    int sum = ToInt(static_cast<double>(start) + added);
    if (auto* number = dynamic_cast<IntLabel*>(label.get())) number->SetValue(std::min(sum, Owned(*number)));
    else label->SetText(words + std::to_string(sum));
  }
};

Routine FlyingResourceContainer::Implode(Ref<FlyingResource> resource, int res_count, bool with_explosion) {
  resource->is_flying = true;
  Ref<Object> target = resource->target;
  if (with_explosion) co_await resource->Explosion();
  // The burst took time, so reward, target and particles are tested again before use.
  if (!resource || !target || !resource->particleSystem) co_return object().Destroy();

  Ref<ParticleEffect> trail = UIParticles::Copy(*PanelOf<UIParticles>()->Trail, object());
  Ref<ParticleEffect> particles = UIParticles::Copy(*resource->particleSystem, object());
  if (resource->_configureParticleSystem) resource->_configureParticleSystem(*particles);
  // The count sets how many particles fly, not what is added: 500 flies as 6 particles and still
  // adds 500. With 0 none fly and the loop below doesn't start.
  particles->Emit(std::clamp(res_count, 0, kMostParticles));
  for (ParticleEffect::Particle& particle : particles->live) particle.age = particle.life / 10;  // no fading in
  co_await Seconds{kBurstTime};

  Landing landing(resource ? resource->target_label : nullptr);
  Ref<TweenScale> jump = target ? CopyTarget(*target) : nullptr;
  if (jump) co_await NextFrame();
  int flying = static_cast<int>(particles->live.size()), unfinished = flying;
  for (float elapsed = 0; unfinished > 0 && target;) {
    elapsed += static_cast<float>(Clock::Delta());
    // The next screen's header may be without the target.
    if (jump && &jump->object() != target.get()) jump->SetActive(target->IsActiveInScene());
    // Worked out anew each frame, since the target may be moving, for instance while the header
    // slides in.
    Vec2 place = particles->object().ToLocal(target->WorldPosition());
    int before = std::exchange(unfinished, 0);
    for (std::size_t i = 0; i < particles->live.size(); ++i) {
      // Particles set off one after another: the third leaves at 0.2 seconds and lands at 0.95.
      // The clamp gives exactly 0 while one waits and exactly kFlightTime once it has landed,
      // which the comparisons below depend on.
      float flown = std::clamp(elapsed - kInterval * static_cast<float>(i), 0.f, kFlightTime);
      if (flown < kFlightTime) ++unfinished;
      ParticleEffect::Particle& particle = particles->live[i];
      if (flown > 0) particle.speed = {};
      // Each frame covers a growing share of the remaining distance, 0.01 at 0.1 seconds and 0.25
      // at 0.5, so a particle starts slowly and homes in even on a moving target.
      particle.place += (place - particle.place) * (flown * flown);
      if (flown > 0 && flown < kFlightTime) EmitAt(*trail, particle.place, 1);
      if (flown == kFlightTime) particle.color.a = 0;  // it has landed
    }
    if (unfinished < before && jump) {
      jump->Restart();
      EmitAt(*trail, place, 8);
      // Shows the share that has landed: with 500 and 3 of 6 particles down it is 250, and the
      // last landing makes it the full count.
      landing.Show(
          ToInt(static_cast<float>(res_count) * (1 - static_cast<float>(unfinished) / static_cast<float>(flying))));
    }
    co_await NextFrame();
  }

  GameTools::SetObjActive(target);
  // Cleared before the afterglow, so whoever asks FliesFrom needn't wait for the trail to fade.
  if (resource) resource->is_flying = false;
  co_await Seconds{kAfterglow};
  object().Destroy();
}
