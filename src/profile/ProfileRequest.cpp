#include "profile/ProfileRequest.h"

#include "data/PanelData.h"
#include "net/ActionManager.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "shell/AnalyticManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace {

constexpr int kNameTaken = 406;

void ReportSpent(const char* what, int gold) {
  AnalyticManager::ResourceSink(ItemType::User, what, Currency::gold, gold, 1,
                                std::string("Change") + what + ActionManager::GetLastRequestUniqueID());
}

/// The settings show the choice before the server has agreed to it.
void ShowWhatCounts() {
  if (auto settings = PanelOf<UIMainMenuSettings>()) settings->ShowLooks();
}

}  // namespace

Routine ProfileRequest::SendName(std::string name) {
  Answer answer = co_await Exchange(Post("/api/profile/changeName", {{"name", name}}), kWrite);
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

Routine ProfileRequest::SendAvatar(int avatarId) {
  Answer answer = co_await Exchange(Get("/api/profile/avatar", {{"avatarId", avatarId}}), kWrite);
  if (answer) ReportSpent("Avatar", UIChangeAvatar::Price);
  ShowWhatCounts();
}

Routine ProfileRequest::SendCardBack(int backId) {
  co_await Exchange(Post("/api/profile/changeActiveCardsBack", {{"backId", backId}}), kWrite);
  ShowWhatCounts();
}
