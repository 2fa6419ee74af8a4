#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "cards/collection/views/CardStars.h"
#include "cards/collection/views/NotFoundCard.h"
#include "data/DataPool.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "ui/toolkit/effects/idle/IdleContainer.h"

class CollTouchControl_Agent;
class UISmallCardEvolutionUp;
class UISmallCardQualityUp;

/// A card wherever cards come in numbers, 168 by 224: art, level, experience, gem, stars, and in the detailed view its
/// values. A screen needs only `<object name="card"/>` and a field of this class, or `SmallCard::Make(holder)`. It
/// takes no tap until its host sets `on_click`.
class SmallCard : public Component {
public:
  /// What a tap does; all but the last open the big card, where they name its button.
  enum class OnClickActions {
    none,
    choose,
    chooseAlreadyUsed,
    change,
    reward,
    reward_level,
    custom,
    clanWarGifted,
    null_action,
  };

  /// One list for all cards of a grid.
  using SharedCards = std::shared_ptr<const std::vector<DataPool::Card>>;
  static inline const SharedCards kNoCards = std::make_shared<const std::vector<DataPool::Card>>();
  static SharedCards Shared(const std::vector<DataPool::Card>& cards) {
    return std::make_shared<const std::vector<DataPool::Card>>(cards);
  }

  struct Settings {
    DataPool::Card data;
    bool show_details = false;
    bool show_exp = false;
    bool isEnabled = true;
    bool isUnknownArt = false;
    bool withoutStars = false;
    bool tournamentLimit = false;
    std::optional<NotFoundCard> unassembledCard;
  };

  Ref<Panel> my_panel, art_panel;
  Ref<Sprite> art, card_form, card_form_skill, quality_diamond, quality_nest, level_progress_border;
  Ref<Label> stat_damage, stat_health, stat_skill, level;
  Ref<ProgressBar> level_progress;
  Ref<Object> stats, level_progress_cap, shine_animation, card_shadow, blanket_attack, my_button;
  Ref<Object> new_card_mark, choosed_card_mark, in_raid_mark;
  Ref<UICardStarsSmall> evolutionStars;
  Ref<IdleContainer> idle;
  FIELDS(SmallCard, my_panel, art_panel, art, card_form, card_form_skill, quality_diamond, quality_nest,
         level_progress_border, stat_damage, stat_health, stat_skill, level, level_progress, stats, level_progress_cap,
         shine_animation, card_shadow, blanket_attack, my_button, new_card_mark, choosed_card_mark, in_raid_mark,
         evolutionStars, idle, OnCardClick)

  // A host that offers the card for a choice may hand these over.
  Ref<Button> button_pick;
  Ref<Label> label_no_pick;

  DataPool::Card card_data;  // shared with the host
  Settings m_settings;
  bool detail_cards = false;

  // For the host to set.
  OnClickActions on_click = OnClickActions::null_action;
  std::function<void()> customAction;         // in place of the big card
  std::function<void(int position)> on_pick;  // in place of everything else
  bool in_collection = false;
  bool show_lvlup_shine = true;
  bool base_info_level_showing = true;  // the big card shows the experience
  bool with_disabled_bubble = false;    // a tap only says "opens later"
  SharedCards listColletion = kNoCards;

  static SmallCard& Make(Object& parent);

  void Set(Settings settings);
  /// In the view that the player chose for the collection.
  void Set(DataPool::Card data);
  void Set(DataPool::Card data, bool show_details, bool show_exp = true, bool isEnabled = true,
           bool isUnknownArt = false);
  void SetLevel(int value);
  void SetQualityGem(int quality, bool isAnimate);
  void SetCardView(bool can_cast, bool is_gold, bool det, bool hidePower);
  virtual void UpdateArtPosition(bool det);
  /// The art is upright: this is its width, and the frame shows the middle of it.
  void SetArtSize(int size);

  void SetIsNew(bool is_new);
  void SetIsChoosed(bool is_choosed);
  void SetInRaidMark(bool clanWarOverride);
  void HideMarks();
  void MarkAsChosen();
  void HideIdleAnimation();

  /// A new card lies just above its host's panel.
  void ChangeDepth(int count);
  void ChangeDepthUp(int count);
  void ResetDepth() { ChangeDepth(31); }

  void SetMoveAgent(bool is_collection, bool is_squad, DataPool::Card data);
  /// The cards that the big card leafs through.
  void SetAroundColletion(SharedCards collection) { listColletion = std::move(collection); }

  void AnimateNewQuality(int newQuality);
  void AnimateNewEvolution(int newEvolution);

  void OnCardClick();
  void OnCardAction(DataPool::Card data, OnClickActions action, bool level_show, const Settings& settings);
  std::string ToString() const;

private:
  void ShowIdleAnimation();

  Ref<CollTouchControl_Agent> moving_agent;
  Ref<UISmallCardQualityUp> qualityUpAnimator;
  Ref<UISmallCardEvolutionUp> evolutionUpAnimator;
};
