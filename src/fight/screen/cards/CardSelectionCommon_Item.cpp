/*
 * Takes one offered card through its showing: filled face down, turned over, then waiting or flown
 * to its place. The item's own button and the one on the big card both end in OnButtonClick, which
 * passes the card to the dialog unless the button is off or loading.
 */
#include "fight/screen/cards/CardSelectionCommon_Item.h"

#include "cards/collection/info/UIBigCardInfo.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "engine/widgets/Tween.h"
#include "fight/animation/FightSounds.h"
#include "fight/animation/Motion.h"
#include "fight/screen/cards/UICardSelectionCommon.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace {

constexpr float kTurn = 0.14f;  // seconds for half a turn

}  // namespace

void CardSelectionCommon_Item::Set(const DataPool::CardDataShort& data, bool isSeen) {
  card = data;
  m_Card->Set(std::make_shared<DataPool::CardDataShort>(card), true, false);
  m_Card->on_click = SmallCard::OnClickActions::custom;
  m_Card->customAction = [this] { OnCardClick(); };
  m_cardBack->SetArt(ArtCollection::GetCardBack(Player::activeCardBackId));
  SetButtonEnable(true);
  SetLoading(false);
  // With the dialog already on screen no turning over follows, so the card must not be laid face
  // down again.
  if (isSeen) return;
  m_cardBack->SetActive(true);
  m_cardContainer->alpha = 0;
  // An earlier flight leaves the item at 0.65 of its size, and an interrupted turn may leave the
  // container narrow.
  m_cardContainer->object().scale = object().scale = {1, 1};
}

void CardSelectionCommon_Item::SetButtonEnable(bool value) {
  m_IsButtonEnable = value;
  m_Button->SetActive(value);
}

void CardSelectionCommon_Item::SetLoading(bool state) {
  inLoading = state;
  loadingStartTime = Clock::Real();
  m_LoadingIcon->SetActive(false);
  m_Button->label().object().SetActive(true);
}

void CardSelectionCommon_Item::OnFrame() {
  constexpr double kPatience = 0.5;  // seconds
  // The icon replaces the button's text only after half a second, so a quick answer passes without
  // a flicker.
  if (!inLoading || Clock::Real() - loadingStartTime <= kPatience) return;
  m_LoadingIcon->SetActive(true);
  m_Button->label().object().SetActive(false);
}

Routine CardSelectionCommon_Item::PlayShow_Process() {
  Ref<Object> shown = m_cardContainer->object();
  // Three steps of 0.14 seconds: fade in, narrow to nothing, widen again. The back is switched off
  // at zero width, between the last two.
  co_await Motion::Play(kTurn, [this](float part) { m_cardContainer->alpha = part; });
  co_await Motion::Play(kTurn, [shown](float part) { shown->scale.x = 1 - part; });
  m_cardBack->SetActive(false);
  AudioManager::Play(FightSounds::CardFlip);
  co_await Motion::Play(kTurn, [shown](float part) { shown->scale.x = Motion::Settle(part); });
}

Routine CardSelectionCommon_Item::PlayChoose_Process(Vec2 world_target) {
  m_Button->SetActive(false);
  // The position is relative to the parent, so the world target has to be converted before the two
  // can be mixed.
  Vec2 from = object().position, to = object().Parent()->ToLocal(world_target);
  co_await Motion::Play(0.4f, [=, this](float part) {
    object().position = Mix(from, to, Motion::Leap(part));
    float size = 1 - 0.35f * part;
    object().scale = {size, size};
  });
}

void CardSelectionCommon_Item::OnButtonClick() {
  Ref<UICardSelectionCommon> dialog = PanelOf<UICardSelectionCommon>();
  if (m_IsButtonEnable && !inLoading && dialog) dialog->Choose(card);
}

void CardSelectionCommon_Item::OnCardClick() {
  PlayClick();
  Ref<UIBigCardInfo> info = PanelOf<UIBigCardInfo>();
  info->Set(m_Card->card_data, SmallCard::OnClickActions::none);
  // The item is held as a Ref and tested at the tap, since it may be gone by then.
  info->SetCustomButton(Loc::Get("Выбрать"), [info, item = Ref<CardSelectionCommon_Item>(this)] {
    if (item) item->OnBigCardClick();
    info->OnClose();
  });
  info->SetWithTimer(PanelOf<UICardSelectionCommon>()->HasTimer());
}
