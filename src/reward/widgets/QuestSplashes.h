#pragma once

#include "data/DataPool.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "reward/screen/RewardSource.h"

struct TrophyData;

/// A scroll between wings, and a tape that says what was completed.
class QuestSplash : public Component {
public:
  Ref<Label> tape_label, multiply_undertape_info;
  Ref<Object> trophy_undertape_info, scroll, multiscroll, trophyscroll;
  FIELDS(QuestSplash, tape_label, multiply_undertape_info, trophy_undertape_info, scroll, multiscroll, trophyscroll)

  void Show(RewardSource initiator, const std::string& customTitle = "");
  void ShowWithTrophy();
  void ShowWithMultiply();
  void Hide() { SetActive(false); }
  /// How many daily tasks are still to do for tomorrow's double reward.
  static std::string GetCorrectUndertapeString(int value);

private:
  /// Shows this emblem alone, and plays the entrance.
  void InitObjects(const Ref<Object>& emblem, bool withHint);
};

/// A chapter's trophy and what it gives.
class UIQuestTrophy : public Component {
public:
  Ref<Sprite> trophy_avatar;
  Ref<Label> trophy_title, trophy_bonus_limitSilver, trophy_bonus_keysChance, trophy_bonus_missionResources,
      trophy_bonus_spell;
  FIELDS(UIQuestTrophy, trophy_avatar, trophy_title, trophy_bonus_limitSilver, trophy_bonus_keysChance,
         trophy_bonus_missionResources, trophy_bonus_spell)

  void Show(const TrophyData& trophy);
  void Hide() { SetActive(false); }
};

/// After the sixth daily task: premium makes more of it.
class UIQuestMulti : public Component {
public:
  Ref<Object> DetailsButton;
  FIELDS(UIQuestMulti, DetailsButton, OnPremiumInfo0, OnPremiumInfo1)

  void Show();
  void OnPremiumInfo0();
  void OnPremiumInfo1();
};

class SpellSplash : public Component {
public:
  FIELDS(SpellSplash)
  void Show();
  void Hide() { SetActive(false); }
};

class UIRewardSpellInfo : public Component {
public:
  Ref<Sprite> spellArt;
  Ref<Label> spellName, spellDescription;
  FIELDS(UIRewardSpellInfo, spellArt, spellName, spellDescription)

  void Show(const DataPool::SpellDataShort& data);
  void Hide() { SetActive(false); }
};
