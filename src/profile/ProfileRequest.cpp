#include "profile/ProfileRequest.h"

#include "data/Conf.h"
#include "data/PanelData.h"
#include "net/ActionManager.h"
#include "net/NetHelper.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "shell/AnalyticManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace {

constexpr int kNameTaken = 406;

ExchangeOptions Asking(std::optional<HttpForm> form = {}) {
  return {.form = std::move(form), .answered = Frees::Wait, .unanswered = Frees::Wait};
}

void ReportSpent(const char* what, int gold) {
  AnalyticManager::ResourceSink(ItemType::User, what, Currency::gold, gold, 1,
                                std::string("Change") + what + ActionManager::GetLastRequestUniqueID());
}

/// The settings show the choice before the server has agreed to it.
void ShowWhatCounts() {
  if (auto settings = PanelOf<UIMainMenuSettings>()) settings->ShowLooks();
}

}  // namespace

void ProfileRequest::SendName(const std::string& name) { ChangeName(name); }

Routine ProfileRequest::ChangeName(std::string name) {
  Answer answer = co_await Exchange(Conf::Address("/api/profile/changeName"), Asking(HttpForm{{"name", name}}));
  auto settings = PanelOf<UIMainMenuSettings>();
  if (!answer || !settings) co_return;
  if (answer.ContainsKey("error")) {
    bool isTaken = answer.GetInt("error") == kNameTaken;
    settings->change_name->SetError(Loc::Label(isTaken ? "Такое имя уже существует" : "Неправильно введён ник"));
    co_return;
  }
  settings->change_name->Success();
  AnalyticManager::SavePlayer(name, PanelData::current.avatarId, false);
  ReportSpent("Name", UIChangeName::PRICE);
}

void ProfileRequest::SendAvatar(int avatarId) {
  ChangeAvatar(NetHelper::With(Conf::Address("/api/profile/avatar"), {{"avatarId", avatarId}}));
}

Routine ProfileRequest::ChangeAvatar(std::string url) {
  Answer answer = co_await Exchange(url, Asking());
  if (answer) ReportSpent("Avatar", UIChangeAvatar::Price);
  ShowWhatCounts();
}

void ProfileRequest::SendCardBack(int backId) { ChangeCardBack({{"backId", backId}}); }

Routine ProfileRequest::ChangeCardBack(HttpForm form) {
  co_await Exchange(Conf::Address("/api/profile/changeActiveCardsBack"), Asking(form));
  ShowWhatCounts();
}
