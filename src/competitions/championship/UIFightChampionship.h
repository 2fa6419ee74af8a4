#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "competitions/championship/ChampionshipData.h"
#include "competitions/common/UIChampionshipChooseTimer.h"
#include "data/DataPool.h"
#include "engine/scene/Countdown.h"
#include "shell/PanelPool.h"
#include "ui/toolkit/effects/Splashes.h"

class SmallCard;
class UICardBase;

/// The flight of a chosen card into its place in the deck.
class Championship_AnimSetCard : public Component {
public:
  float duration = 0.3f;
  Ref<TweenAlpha> title_block;
  FIELDS(Championship_AnimSetCard, duration, title_block)

  bool in_play = false;

  void Play(UICardBase& card_from, SmallCard& card_to, std::function<void()> OnComplete);
  void SetOnComplete(std::function<void()> handler) { OnComplete = std::move(handler); }
  void Hide();

  void OnEnabled() override { Hide(); }
  void OnFrame() override;
  void OnDisabled() override { Hide(); }

private:
  Ref<UICardBase> card;
  Countdown timer;
  std::function<void()> OnComplete;
};

/// The lobby between the championship's fights: the player picks four of the offered cards, then waits to be paired.
class UIFightChampionship : public Component, public UIRootNode {
public:
  static constexpr int kDeckSize = 4;

  struct PanelData : ChampionshipProgress {
    enum Status { kDeck = 1, kChoosing, kWaiting, kFightReady };

    std::vector<DataPool::Card> cards_to_choose;
    std::vector<DataPool::Card> cards_in_deck;  // at least four; id 0 is an empty place
    float timeToChoose = 0;
    int status = 0;

    explicit PanelData(const JSONObject& champ);
  };

  std::vector<Ref<Object>> cards_list, deck_list;  // where the offers and the deck stand
  Ref<Object> choose_card_object, choose_card_object_root, player_deck_object_root, wait_for_fight_object;
  Ref<Label> round_label, players_counter_label, cardsLeftLabel;
  Ref<UIChampionshipChooseTimer> choose_timer;
  Ref<Championship_Anim3CardsShow> anim_show3;
  Ref<Championship_AnimSetCard> anim_setcard;
  FIELDS(UIFightChampionship, cards_list, deck_list, choose_card_object, choose_card_object_root,
         player_deck_object_root, wait_for_fight_object, round_label, players_counter_label, cardsLeftLabel,
         choose_timer, anim_show3, anim_setcard, OnChooseCard, OnCloseReward)

  std::optional<PanelData> panel_data;

  /// Of the next fight: "FINAL"; empty without a lobby.
  static std::string GetRoundText();

  void Set(PanelData data);
  void SetCardsToChoose(int index, bool is_animated);
  void SetCardInDeck(int index, DataPool::Card card);
  /// 4 when there is none.
  int NextEmptySlot() const;
  bool IsReadyForFight() const { return NextEmptySlot() >= std::ssize(cards_in_deck); }

  void OnChooseCard(int index);
  void OnTimeout();
  void OnCloseReward();
  void OnFrame() override;
  /// The server went on without the player, and may have chosen for him.
  void OnPause(bool paused) override;

private:
  void MakeViews();
  void ShowDeck();
  /// Until the picked card lies in its place, and the server knows it, no other can be picked.
  bool IsPickOnItsWay() const;

  std::vector<Ref<UICardBase>> cards_to_choose;
  std::vector<Ref<SmallCard>> cards_in_deck;
  std::vector<Ref<Object>> slots_in_deck, slots_glow_in_deck;
  Countdown timer_request_fight;
};
