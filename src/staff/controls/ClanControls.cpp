// The staff's controls on a clan's screens. Only layouts name them.

#include "clan/home/UIClan.h"
#include "clan/people/UIClanMembers.h"
#include "clan/requests/ClanRequest.h"
#include "clan/requests/MembershipRequests.h"
#include "clan/tasks/ClanTaskViews.h"
#include "net/Queue.h"
#include "platform/Device.h"
#include "shell/AudioManager.h"
#include "staff/Forms.h"
#include "staff/ModerAddDialog.h"
#include "staff/ModerControllsRequest.h"
#include "staff/controls/FoldedEdit.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

// Reads the id when the answer arrives, so it reloads the clan that is on screen then, which may
// differ from the one that was changed.
void UpdateClanInfo(const JSONObject&) { ClanRequest::Open("CLAN_REQUEST", UIClan::IdClan()); }

/// Asks for an amount and adds it to the clan that shows.
void AddToClan(const char* header, int first, int step, const char* filter,
               decltype(&ModerControllsRequest::SendAddClanGold) send) {
  // The clan's id is read here, before the dialog opens, so the amount goes to the clan that was
  // on screen at the tap. The filter is captured as a bare pointer, so callers must pass text that
  // outlives the dialog, such as a literal.
  auto add = [=, clanId = UIClan::IdClan()](int amount) { Queue(filter, send, clanId, amount, UpdateClanInfo); };
  // The three steps grow tenfold: a step of 10 gives 10, 100 and 1000, and the 100 used for
  // experience gives 100, 1000 and 10000.
  ModerAddDialog::Show({.header = Loc::Get(header),
                        .defaultAmount = first,
                        .inc1 = step,
                        .inc2 = step * 10,
                        .inc3 = step * 100,
                        .onApply = add});
}

}  // namespace

/// In the valley: the Sign of Power.
class RevealModerClan : public RevealObject {
public:
  FIELDS(RevealModerClan, OnSetClanSignBuildLevel)

  void OnSetClanSignBuildLevel() {
    // The keys read here must match those of the two rows given to the form below. The clan's id
    // is fixed before the form opens, as in AddToClan.
    auto set = [clanId = UIClan::IdClan()](const CustomForm::Values& values) {
      Queue("Moder_SetClanSignBuildLevel", &ModerControllsRequest::SendSetClanSignBuildLevel, clanId,
            values.at("flag").GetValue<int>(), values.at("citadel").GetValue<int>(), UpdateClanInfo);
    };
    CustomForm::Show(Loc::Get("Установить Знак Силы"),
                     {NumberRow{.key = "flag", .term = "Уровень флага", .least = 0},
                      NumberRow{.key = "citadel", .term = "Уровень бонуса цитадели", .least = 0}},
                     set);
  }
};

/// The clan's id, which a tap copies.
class RevealModerClanHeader : public RevealObject {
public:
  Ref<Label> ClanIdLabel;
  FIELDS(RevealModerClanHeader, ClanIdLabel, OnClanIdPress)

  /// The header stays while one clan follows another.
  void OnLateFrame() override {
    // std::exchange stores the current id and returns the previous one, so the label is written
    // only when the clan changes. With clan 57 on the first frame, 0 != 57 writes "57"; on the
    // next, 57 != 57 is false and nothing happens.
    if (std::exchange(shownId, UIClan::IdClan()) != UIClan::IdClan()) ClanIdLabel->SetText(std::to_string(shownId));
  }

  void OnClanIdPress() {
    // Copies the label's own text, so that the clipboard holds exactly what the user sees.
    Device::SetClipboard(ClanIdLabel->Text());
    Bubble::Set(ClanIdLabel, Loc::Get("ID клана скопирован"), 2, Bubble::Down_HorizontalAuto);
  }

private:
  int shownId = 0;
};

/// The same, and the clan's experience.
class RevealModerClanAbout : public RevealModerClanHeader {
public:
  FIELDS(RevealModerClanAbout, OnSetExpPress)

  void OnSetExpPress() {
    AddToClan("Количество опыта:", 0, 100, "Moder_AddClanExp", &ModerControllsRequest::SendAddClanExp);
  }
};

// Adds gold or silver to the clan on screen. Both go through AddToClan and differ only in
// question, filter and request; the form starts at 100.
class RevealModerClanBank : public RevealObject {
public:
  FIELDS(RevealModerClanBank, OnAddGoldPress, OnAddSilverPress)

  void OnAddGoldPress() {
    AddToClan("Количество золота:", 100, 10, "Moder_AddClanGold", &ModerControllsRequest::SendAddClanGold);
  }
  void OnAddSilverPress() {
    AddToClan("Количество серебра:", 100, 10, "Moder_AddClanSilver", &ModerControllsRequest::SendAddClanSilver);
  }
};

/// On a member's row.
class RevealModerClanMemberControls : public RevealObject {
public:
  FIELDS(RevealModerClanMemberControls, OnKickPlayer)

  void OnKickPlayer() {
    // A copy, because the row may be filled with another member while the question is open. The
    // callback takes both the member's and the clan's id from it.
    ClanUser member = object().GetAbove<UIClanMembers_Item>()->my_data;
    // A row whose member has id 0 asks nothing and sends nothing.
    if (member.user_id == 0) return;
    CustomForm::Show(Loc::Get("Кикнуть игрока из клана?"), {}, [=](const CustomForm::Values&) {
      Queue("Moder_KickFromClan", &ModerControllsRequest::SendKickFromClan, member.user_id, member.clan_id,
            UpdateScreen);
    });
  }

private:
  static void UpdateScreen(const JSONObject&) {
    // The lambda puts off reading the clan's id until the queued call runs, so the list is loaded
    // for the clan that shows at that point.
    Queue("clanMembersRequest", [] { RequestOf<ClanMembersRequest>()->Send(UIClan::IdClan()); });
  }
};

/// Above the tasks: the diamonds that fill the clan's chest.
class RevealClanTasksControls : public RevealObject {
public:
  FIELDS(RevealClanTasksControls, OnAddDiamonds)

  void OnAddDiamonds() {
    AskForNumber("Выдать/отнять алмазы", {"diamonds", "Количество алмазов", 1}, [](int diamonds) {
      Queue("Moder_AddArenaStars", &ModerControllsRequest::SendAddClanDiamonds, diamonds,
            [](const JSONObject&) { ScreenUpdate(); });
    });
  }
  // Public and static because the control on a single task's row uses the same refresh.
  static void ScreenUpdate() { Queue("UPDATE_TASKS", &ClanRequest::SendUpdateTasks, 0); }
};

/// On a task's row: its progress.
class RevealClanTaskControlls : public FoldedEdit {
public:
  FIELDS(RevealClanTaskControlls, OnSetValue)

  void OnSetValue() {
    PlayClick();
    int taskId = object().GetAbove<UIClanTasks_TaskItem>()->CurrentData().taskId;
    // With task id 0 the press ends here, after the click sound: no change and no refresh are
    // queued.
    if (taskId == 0) return;
    // Count gives 0 when the input holds no number, and that 0 is sent.
    Queue("MODER_CHANGE_TASK", &ModerControllsRequest::SendClanTask, taskId, Count(), {});
    RevealClanTasksControls::ScreenUpdate();
  }
};

LAYOUT_COMPONENT(RevealModerClan)
LAYOUT_COMPONENT(RevealModerClanHeader)
LAYOUT_COMPONENT(RevealModerClanAbout)
LAYOUT_COMPONENT(RevealModerClanBank)
LAYOUT_COMPONENT(RevealModerClanMemberControls)
LAYOUT_COMPONENT(RevealClanTasksControls)
LAYOUT_COMPONENT(RevealClanTaskControlls)
