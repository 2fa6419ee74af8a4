/*
 * Sends the staff's searches, sanctions and grants to the server and hands the answers to the
 * screens. The sanctions and grants differ only in path and form fields: they all go through Act,
 * which passes the answer to UIBanUser. Both kinds of history go through Load. The coroutines take
 * their arguments by value, because they go on after the caller has returned and a reference could
 * be dangling by then.
 */
#include "staff/desk/BanRequests.h"

#include "profile/screen/UIProfile.h"
#include "shell/StateMachine.h"
#include "staff/ModerControllsRequest.h"
#include "staff/desk/UIBanHistory.h"
#include "staff/desk/UIBanUser.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

Routine BanUserRequest::SendSearch(std::string text) {
  Answer answer = co_await Exchange(Post("/api/moder/findUser", {{"find", text}}), kRead, {.refusalsToo = true});
  if (!answer) co_return;
  // There are three outcomes: a profile opens the screens, an answer with "error" adds no message
  // here, and one with neither tells that the player wasn't found.
  if (JSONObject profile = answer.GetObject("profile")) {
    // Neither panel is filled if the profile's state can't be shown. Otherwise both get the same
    // ProfileData, so they agree on the player.
    if (!StateMachine::Show(GameState::Profile, false)) co_return;
    ProfileData found(profile);
    PanelOf<UIProfile>()->Set(found);
    PanelOf<UIBanUser>()->Set(found);
  } else if (!answer.ContainsKey("error")) {
    UICommonDialog::Tell(Loc::Get("Игрок не найден"));
  }
}

Routine BanUserRequest::Act(std::string path, HttpForm form) {
  Answer answer = co_await Exchange(Post(path, std::move(form)), kWrite, {.refusalsToo = true});
  // An empty answer is dropped, so the ban screen then stays as it was.
  if (answer) UIBanUser::ProcessResponse(answer);
}

void BanUserRequest::SendBan(Id id, int hours, std::string reason, bool silence, bool withMessage) {
  Act("/api/moder/ban", {{"userId", id},
                         {"reason", reason},
                         {"hours", hours},
                         {"silence", TrueOrFalse(silence)},
                         {"withMessage", TrueOrFalse(withMessage)}});
}

void BanUserRequest::SendBlock(Id id, int hours, std::string reason) {
  Act("/api/moder/block", {{"userId", id}, {"reason", reason}, {"hours", hours}});
}

void BanUserRequest::SendDeleteMessages(Id id, std::string reason, bool mail) {
  Act("/api/moder/deleteMessages", {{"userId", id}, {"reason", reason}, {"mail", TrueOrFalse(mail)}});
}

void BanUserRequest::SendUnBan(Id id, std::string reason) {
  Act("/api/moder/unBan", {{"userId", id}, {"reason", reason}});
}

void BanUserRequest::SendGiveSilver(Id id, int value, std::string reason) {
  Act("/api/moder/giveSilver", {{"userId", id}, {"silver", value}, {"reason", reason}});
}

void BanUserRequest::SendGiveGold(Id id, int value, std::string reason) {
  Act("/api/moder/giveGold", {{"userId", id}, {"gold", value}, {"reason", reason}});
}

void BanUserRequest::SendGiveLife(Id id, std::string reason) {
  Act("/api/moder/giveLife", {{"userId", id}, {"reason", reason}});
}

void BanUserRequest::SendGiveHeroExp(Id id, int value, std::string reason) {
  Act("/api/moder/addExp", {{"userId", id}, {"exp", value}, {"reason", reason}});
}

void BanUserRequest::SendGiveCardsExp(Id id, int cardExp, int cardExpCount, std::string reason) {
  Act("/api/moder/addReward",
      {{"userId", id}, {"cardExp", cardExp}, {"cardExpCount", cardExpCount}, {"reason", reason}});
}

void BanUserRequest::SendGivePremium(Id id, bool isHeroism, int days, std::string reason) {
  // Heroism goes out as premium 2, the other kind as 1.
  Act("/api/moder/addPremium", {{"userId", id}, {"premiumId", isHeroism ? 2 : 1}, {"days", days}, {"reason", reason}});
}

void BanHistoryRequest::Send(std::int64_t id) { Load(Get("/api/moder/banHistory", {{"userId", id}}), false); }

// Differs from Send in the path, in the key that holds the id, and in the flag, which tells the
// history panel that the list is a moderator's actions.
void BanHistoryRequest::SendModer(std::int64_t id) { Load(Get("/api/moder/banModerHistory", {{"moderId", id}}), true); }

Routine BanHistoryRequest::Load(ApiCall call, bool isModerActions) {
  Answer answer = co_await Exchange(std::move(call), kRead);
  if (!answer) co_return;
  // The panel is filled before the state changes, so that the history screen doesn't open on an
  // earlier list.
  PanelOf<UIBanHistory>()->Set(ReadList<BanInfo>(answer.GetArray("banHistory")), isModerActions);
  StateMachine::SetState(GameState::BanHistory);
}
