/*
 * Fills and reveals the splashes that follow quest progress: a finished task or chapter, a trophy,
 * the doubled daily reward and a won spell. Each Show first sets its texts or pictures, then
 * activates the object and plays its entrance tweens. The three ways into QuestSplash meet in
 * InitObjects, which picks the emblem. The premium buttons of UIQuestMulti go through a queued
 * shop request before a shop page opens.
 */
#include "reward/widgets/QuestSplashes.h"

#include "app/services/InstallAttribution.h"
#include "base/SafeMath.h"
#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "data/PanelData.h"
#include "net/Queue.h"
#include "pve/quests/UIQuests.h"
#include "reward/screen/TrophyData.h"
#include "reward/widgets/RewardSplashes.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/screen/UIShop_v02.h"
#include "text/Counts.h"
#include "text/Loc.h"

namespace {

// The page is not opened here: `then` travels with the shop request into the queue, so whatever it
// captures must outlive this call.
void LoadShopForPremium(std::function<void()> then) {
  PlayClick();
  Queue("premium_info_from_tasks", &ShopMainRequest::Send, std::move(then));
}

}  // namespace

// A custom title wins over the source of the reward and also drops the hint under the tape.
// Without one, the source picks the words, and missions and clan tasks switch the hint off.
void QuestSplash::Show(RewardSource initiator, const std::string& customTitle) {
  constexpr int kDailyTasks = 6;
  bool withHint = customTitle.empty();
  if (!customTitle.empty()) {
    tape_label->SetText(customTitle);
  } else if (initiator == RewardSource::QuestDaily) {
    int left = kDailyTasks;
    // Without quest data the full 6 counts as left. With 4 done, 2 are left and the hint asks for
    // 2 more; with 6 done, 0 are left and the hint is hidden.
    if (UIQuests::panel_data) left = SafeSub(left, UIQuests::panel_data->progress_current);
    tape_label->SetText(Loc::Get("Ежедневное задание завершено"));
    withHint = left > 0;
    if (withHint) multiply_undertape_info->SetText(GetCorrectUndertapeString(left));
  } else if (initiator == RewardSource::QuestChapter) {
    tape_label->SetText(Loc::Get("Задание завершено"));
    multiply_undertape_info->SetText(Loc::Get("Выполнив все задания главы, получишь особый Трофей"));
  } else if (initiator == RewardSource::QuestMission || initiator == RewardSource::QuestClan) {
    tape_label->SetText(initiator == RewardSource::QuestClan ? Loc::Get("Задание завершено")
                                                             : Loc::Get("Миссия завершена"));
    withHint = false;
  }
  InitObjects(scroll, withHint);
}

void QuestSplash::ShowWithTrophy() {
  tape_label->SetText(Loc::Get("Глава пройдена!"));
  InitObjects(trophyscroll, false);
}

void QuestSplash::ShowWithMultiply() {
  tape_label->SetText(Loc::Get("Двойная награда"));
  // The 6 is part of the phrase and does not follow kDailyTasks in Show, so the two must be
  // changed together.
  multiply_undertape_info->SetText(Loc::Get("Выполнено 6 ежедневных заданий Завтра награда за них удвоена"));
  InitObjects(multiscroll, true);
}

void QuestSplash::InitObjects(const Ref<Object>& emblem, bool withHint) {
  // The emblem is matched by reference, so the caller has to pass one of these three members;
  // anything else would leave all three hidden.
  for (const Ref<Object>& one : {scroll, multiscroll, trophyscroll}) one->SetActive(one == emblem);
  trophy_undertape_info->SetActive(emblem == trophyscroll);
  multiply_undertape_info->SetActive(withHint);
  SetActive(true);
  PlayEntrance(object());
}

// Picks the Russian plural form for the number, with the phrases for 1, 2 and 5 as samples, and
// formats only after both lines are joined.
std::string QuestSplash::GetCorrectUndertapeString(int value) {
  std::string tasks = StringTools::GetProperNumeralString(value, Loc::Get("Выполни еще 1 ежедневное задание"),
                                                          Loc::Get("Выполни еще 2 ежедневных задания"),
                                                          Loc::Get("Выполни еще 5 ежедневных заданий"));
  return Format(tasks + "\n" + Loc::Get("и завтра награда за них удвоится"), value);
}

void UIQuestTrophy::Show(const TrophyData& trophy) {
  trophy_avatar->SetArt(ArtCollection::GetCardAvatar(trophy.card_id));
  trophy_title->SetText(trophy.name);
  // The four texts are bound by position, so their order has to match what BonusTexts returns.
  auto [silver, keys, missions, spells] = trophy.BonusTexts();
  trophy_bonus_limitSilver->SetText(silver);
  trophy_bonus_keysChance->SetText(keys);
  trophy_bonus_missionResources->SetText(missions);
  trophy_bonus_spell->SetText(spells);
  // Reported on every Show, so showing the same trophy again sends the event again.
  AttributionEvents::AchievementUnlocked(trophy.chapter);
  SetActive(true);
  PlayEntrance(object());
}

void UIQuestMulti::Show() {
  SetActive(true);
  DetailsButton->SetActive(PanelData::current.premium_id != 2);
  PlayEntrance(object());
}

void UIQuestMulti::OnPremiumInfo0() {
  LoadShopForPremium([] { UIShop_v02::ShowShopAndPremiumInfo(); });
}

void UIQuestMulti::OnPremiumInfo1() {
  LoadShopForPremium([] { PanelOf<UIShop_v02>()->premium_section->extended_premium->OnInfo(); });
}

void SpellSplash::Show() {
  SetActive(true);
  PlayEntrance(object());
}

void UIRewardSpellInfo::Show(const DataPool::SpellDataShort& data) {
  // Only the id of `data` is used; the name and description come from the card collection.
  SpellData spell = CardDataCollection::GetSpellCard(data.id);
  spellArt->SetArt(ArtCollection::GetSpell(data.id));
  spellName->SetText(spell.name);
  spellDescription->SetText(spell.description);
  SetActive(true);
  PlayEntrance(object());
}
