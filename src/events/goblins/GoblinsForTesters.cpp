/*
 * Gives testers two ways to move the invasion. The moderator's controls ask for numbers or a
 * confirmation and then queue an admin request; its answer passes through GoblinsRequest::Ask, so
 * the screens follow the server as after a player's own action. The test component sends nothing:
 * it feeds ready-made data straight to the camp and the main screen, past the controller, so the
 * menu buttons, the rewards and the rating keep what they had.
 */
#include "events/goblins/GoblinsForTesters.h"

#include "base/SafeMath.h"
#include "engine/layout/Layout.h"
#include "events/goblins/GoblinsController.h"
#include "events/goblins/GoblinsInMenu.h"
#include "events/goblins/GoblinsRequest.h"
#include "events/goblins/UIGoblinsMainScreen.h"
#include "net/Queue.h"
#include "shell/StateMachine.h"
#include "staff/ModerAddDialog.h"
#include "ui/toolkit/dialogs/CustomForm.h"

LAYOUT_COMPONENT(ModerGoblinsMethods)
LAYOUT_COMPONENT(UIGoblinsTest)

namespace {

constexpr const char* kAdminGoblins = "ADMINGOBLINS";

// The key given here must be the one that the form's callback later passes to values.at. Without
// `most` the field gets no upper limit.
std::shared_ptr<IntegerInputFieldData> NumberField(const char* key, const char* label, int value, int least,
                                                   std::optional<int> most = {}) {
  auto field = std::make_shared<IntegerInputFieldData>(key);
  field->Label = Loc::Get(label);
  field->DefaultValue = value;
  field->MinValue = least;
  field->MaxValue = most;
  field->Inc3Value = 10;
  return field;
}

// Takes only requests without arguments. The member pointer is captured by value, since the form
// calls back after this function has returned.
void AskBefore(const char* question, void (GoblinsAdminRequest::*send)()) {
  CustomForm::Show(Loc::Get(question), {}, [send](const CustomForm::Values&) { Queue(kAdminGoblins, send); });
}

}  // namespace

void ModerGoblinsMethods::OnAddTokens() {
  ModerAddDialog::Show(
      {.header = Loc::Get("Количество токенов:"),
       .defaultAmount = 100,
       .inc1 = 100,
       .inc2 = 1000,
       .inc3 = 10000,
       .onApply = [](int amount) { Queue("ADMINGETTOKENS", &GoblinsAdminRequest::SendGetTokens, amount); }});
}

void ModerGoblinsMethods::OnDecreaseHealthTokens() {
  ModerAddDialog::Show({.header = Loc::Get("Добавить гоблинов:"),
                        .defaultAmount = -100,
                        .inc1 = 10000,
                        .inc2 = 100000,
                        .inc3 = 1000000,
                        .onApply = [](int amount) {
                          // The tester enters goblins to add, while the request wants goblins to
                          // remove, so the sign is turned: the default -100 is sent as 100. The
                          // lowest int has no positive counterpart, hence SafeSub instead of a
                          // plain minus.
                          Queue(kAdminGoblins, &GoblinsAdminRequest::SendDecreaseHealth, SafeSub(0, amount));
                        }});
}

void ModerGoblinsMethods::OnSetStage() {
  CustomForm::Show(Loc::Get("Установить этап"),
                   {NumberField("stage", "Этап (0 - до начала, 6 - после последней волны)", 1, 0, 6)},
                   [](const CustomForm::Values& values) {
                     // The last argument is the request's `now` flag.
                     Queue(kAdminGoblins, &GoblinsAdminRequest::SendSetStage, values.at("stage").GetValue<int>(), true);
                   });
}

void ModerGoblinsMethods::OnEndStage() { AskBefore("Закончить этап?", &GoblinsAdminRequest::SendEndStage); }

void ModerGoblinsMethods::OnResetRewards() {
  AskBefore("Сбросить полученные награды?", &GoblinsAdminRequest::SendResetRewards);
}

void ModerGoblinsMethods::OnSetTries() {
  CustomForm::Show(
      Loc::Get("Установить количество участий"),
      {NumberField("tries", "Количество участий", 5, 0),
       NumberField("triesForPayment", "Количество платных участий (-1 для значения по умолчанию)", -1, -1)},
      [](const CustomForm::Values& values) {
        // The -1 that stands for the default number of paid tries is sent on as it is; this is why
        // that field's least value is -1 and not 0.
        Queue(kAdminGoblins, &GoblinsAdminRequest::SendSetTries, values.at("tries").GetValue<int>(),
              values.at("triesForPayment").GetValue<int>());
      });
}

void ModerGoblinsMethods::OnStartFight() { GoblinsController::Instance().StartAdminFight(); }

// The camp's countdown comes from the argument, not from the data's own TimeBeforeStart. The camp
// must be set first, because the data is moved into the main screen's snapshot below.
void UIGoblinsTest::Show(GoblinInvasionData data, std::int64_t timeBeforeStart) {
  UIGoblinCamp::Instance().Set(data.State, timeBeforeStart, data.Camp);
  Ref<UIGoblinsMainScreen> mainScreen = PanelOf<UIGoblinsMainScreen>();
  // Switched off while the data changes, so that the screen already holds the new state when it
  // comes on again.
  mainScreen->SetActive(false);
  mainScreen->Set(std::make_shared<GoblinInvasionData>(std::move(data)));
  mainScreen->SetActive(true);
}
