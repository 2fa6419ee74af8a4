// The staff's controls on the championship and the clan war. Only layouts name them.

#include "competitions/championship/ChampionshipRequest.h"
#include "competitions/championship/UIChampionship.h"
#include "competitions/clan_war/ClanWarData.h"
#include "competitions/clan_war/ClanWarRequest.h"
#include "competitions/clan_war/results/ClanWarRatingRequest.h"
#include "data/Player.h"
#include "engine/layout/Layout.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "staff/Forms.h"
#include "staff/ModerAddDialog.h"
#include "staff/ModerControllsRequest.h"
#include "staff/RevealObject.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

/// While the player isn't in a battle of the championship: gives the reward of a round, or changes their day.
class RevealModerChampControlls : public RevealObject {
public:
  Ref<Label> champTypeText, roundText;
  FIELDS(RevealModerChampControlls, champTypeText, roundText, OnChangeChampType, OnChangeRound, OnGiveReward,
         OnResetParticipation, OnWinQuals)

  void OnCreated() override { UpdateTextType(); }
  // Works from the copy of the status that OnFrame keeps. It starts as kNotSignedUp, so with the
  // rights the controls can show before any championship data has come.
  void Reveal() override {
    SetObjects(Player::CheckRights() &&
               (status == CompetitionTimes::kNotSignedUp || status == CompetitionTimes::kFinished));
  }
  void OnFrame() override {
    const ChampionshipData* data = object().GetAbove<UIChampionship>()->Panel_data();
    // While there is no data, the last known status stays. Otherwise the new one is stored and
    // compared with the old in one step, so that Reveal runs on a change and not on every frame.
    if (data && std::exchange(status, data->status) != data->status) Reveal();
  }

  void OnChangeChampType() {
    type = (type + 1) % static_cast<int>(std::size(kTypes));
    UpdateTextType();
  }
  void OnChangeRound() {
    // After the final, (6 + 1) % 7 gives 0. In the qualifying type UpdateTextRound then lifts the
    // 0 to 3, so there the circle runs from 3 to 6.
    round = (round + 1) % static_cast<int>(std::size(kRounds));
    UpdateTextRound();
  }
  void OnGiveReward() {
    PlayClick();
    // Turns the chosen round into a count of wins. Qualifying begins at "1/8", index 3, which
    // counts as 0 wins, so its final, index 6, gives 3. In the other types "1/64", index 0, gives
    // 1 and the final gives 7.
    int countWin = type == kQualifying ? round - kFirstQualifyingRound : round + 1;
    // The type is sent counted from 1, so its three values go out as 1, 2 and 3.
    Queue("MODER_GIVE_CHAMP_REWARD", &ModerControllsRequest::SendGiveChampReward, countWin, type + 1, UpdateData);
  }
  void OnResetParticipation() {
    Confirm("Сбросить участие в чемпионате в этот день?", "MODER_RESET_CHAMP_PARTICIPATION",
            &ModerControllsRequest::SendResetChampParticipation);
  }
  void OnWinQuals() {
    Confirm("Назначить победу в отборочном этапе?", "MODER_WIN_CHAMP_QUALS",
            &ModerControllsRequest::SendChampPassQuals);
  }

private:
  // The order is part of the request, because OnGiveReward sends the index plus one.
  static constexpr const char* kTypes[] = {"ОТБОРОЧНЫЙ", "БИТВА ЧЕМПИОНОВ", "БИТВА ЮНИОРОВ"};
  static constexpr const char* kRounds[] = {"1/64", "1/32", "1/16", "1/8", "1/4", "ПОЛУФИНАЛ", "ФИНАЛ"};
  // These are indexes into the two arrays above and must move with them if a type or round is
  // added.
  static constexpr int kQualifying = 0, kFirstQualifyingRound = 3, kFirstNamedRound = 5;

  // Goes on to the round because the new type may not allow the one chosen so far.
  void UpdateTextType() {
    champTypeText->SetTerm(kTypes[type]);
    UpdateTextRound();
  }
  void UpdateTextRound() {
    // Corrects the field itself, not just the text, because OnGiveReward subtracts the first
    // qualifying round and would otherwise count below 0. Leaving the qualifying type keeps the
    // round as it is.
    if (type == kQualifying) round = std::max(round, kFirstQualifyingRound);
    // Fractions are shown as they stand; from index 5 on the rounds have words, which go through
    // translation.
    roundText->SetText(round >= kFirstNamedRound ? Loc::Get(kRounds[round]) : kRounds[round]);
  }

  static void Confirm(const char* question, const char* filter,
                      decltype(&ModerControllsRequest::SendChampPassQuals) send) {
    // Declining does nothing. Confirming queues the request, and its answer loads the championship
    // again through UpdateData, which can bring a new status and so hide or show these controls.
    UICommonDialog::ShowDialog({.text = Loc::Get(question),
                                .OnOK = [=] { Queue(filter, send, UpdateData); },
                                .OnCancel = [] {},
                                .text_ok = Loc::Get("Подтвердить"),
                                .text_cancel = Loc::Get("Отмена"),
                                .show_close_button = true});
  }
  static void UpdateData(const JSONObject&) { Queue("championship_main", &ChampionshipRequest::Send); }

  int type = kQualifying, round = 0, status = CompetitionTimes::kNotSignedUp;
};

/// How many more cards than usual the player may give to their clan.
class RevealModerClanWar : public RevealObject {
public:
  Ref<Label> CardsToGiveCountLabel;
  FIELDS(RevealModerClanWar, CardsToGiveCountLabel, OnAddCardCount)

  void OnFrame() override { UpdateBonusCardCount(); }

  void OnAddCardCount() {
    // The id is taken when the dialog opens, so the cards go to that player even if Player::id
    // changes before the amount is confirmed.
    auto add = [userId = Player::id](int count) {
      Queue("Moder_AddCardCount", &ModerControllsRequest::SendAddCountGiveCards, userId, count, UpdatePanel);
    };
    // Only the third step is set here; the other amounts keep the dialog's defaults.
    ModerAddDialog::Show(
        {.header = Loc::Get("Добавить количество карт для пожертвования:"), .inc3 = 10, .onApply = add});
  }

private:
  void UpdateBonusCardCount() {
    int count = ClanWarData::Current().countBonusGiveCards;
    // Runs on every frame but builds the text only when the count differs from the one shown.
    if (std::exchange(shownCount, count) != count)
      CardsToGiveCountLabel->SetText(Format("{0}: {1}", Loc::Get("Количество карт для пожертвования"), count));
  }
  static void UpdatePanel(const JSONObject&) { Queue("ClanWar_main_update", &ClanWarRequest::Send); }

  // Empty at first, and an empty optional differs from every int, so the first frame writes the
  // label even when the count is 0.
  std::optional<int> shownCount;
};

/// Prestige for the player's clan, alone or in the player's name.
class RevealModerClanWarResult : public RevealObject {
public:
  FIELDS(RevealModerClanWarResult, OnAddPrestige)

  void OnAddPrestige() {
    // One captured id serves both the request and the refresh after it. The keys "mode" and
    // "prestige" must match the rows below, and the order within the mode row matters too: its
    // second choice, in the player's name, is what makes the flag true.
    auto add = [clanId = Player::clanUser.clan_id](const CustomForm::Values& values) {
      Queue("Moder_AddArenaStars", &ModerControllsRequest::SendAddClanWarPrestige, clanId,
            values.at("prestige").GetValue<int>(), IsSecondChosen(values, "mode"),
            [clanId](const JSONObject&) { UpdateClanWarInfo(clanId); });
    };
    CustomForm::Show(Loc::Get("Добавить престиж"),
                     {EitherRow("mode", "Только клан", "От имени игрока"),
                      NumberRow{.key = "prestige", .term = "Количество престижа:", .step = 10}},
                     add);
  }

private:
  static void UpdateClanWarInfo(int clanId) { Queue("CLANWAR_STATISTIC", &ClanWarRatingRequest::SendPrestige, clanId); }
};

LAYOUT_COMPONENT(RevealModerChampControlls)
LAYOUT_COMPONENT(RevealModerClanWar)
LAYOUT_COMPONENT(RevealModerClanWarResult)
