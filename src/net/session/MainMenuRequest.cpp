#include "net/session/MainMenuRequest.h"

#include <utility>

#include "base/Numbers.h"
#include "data/Conf.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "fight/engine/GameManager.h"
#include "net/ActionManager.h"
#include "net/Hooks.h"
#include "net/LoginState.h"
#include "net/NetHelper.h"
#include "net/Raised.h"
#include "net/session/Session.h"
#include "platform/Attribution.h"
#include "platform/Device.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "text/StringTools.h"
#include "text/VUI_Localization.h"

namespace {

using Types = ActionManager::RequestTypes;

constexpr int kLowestLeague = 25;

}  // namespace

void MainMenuRequest::Send() {
  std::string url = Conf::Address("/api/main");
  if (LoginRequest::app_start == 1) {
    NetHooks::mainState.adminModeOnce();
    url = NetHelper::With(url, {{"start", "1"}, {"language", VUI_Localization::currentLangServName()}});
  }
  ProcessRequest(url);
}

void MainMenuRequest::SendGetCards() {
  getcard = true;
  ProcessRequest(Conf::Address("/api/main/get_cards"));
}

void MainMenuRequest::SendSearchClan() {
  searchClan = true;
  Send();
}

void MainMenuRequest::ProcessRequest(std::string url, std::optional<HttpForm> form) {
  Answered(std::move(url), std::move(form));
}

Routine MainMenuRequest::Answered(std::string url, std::optional<HttpForm> form) {
  Raised processing{in_process};
  Answer answer = co_await Exchange(url, {.form = form, .answered = Frees::Wait, .unanswered = Frees::Wait});
  if (!answer) co_return;

  const NetHooks::MainState& hooks = NetHooks::mainState;
  auto ifPresent = [&](const char* key, const Hook<void(const JSONObject&)>& hook) {
    if (answer.ContainsKey(key)) hook(answer.GetObject(key));
  };

  hooks.newYear(answer.GetObject("newYear"));
  hooks.refreshMenu();
  if (answer.ContainsKey("gmVersion")) GM_ServerVersion = answer.GetString("gmVersion");
  if (std::exchange(getcard, false)) ActionManager::RequestClass_add(Types::Collection);
  LoginRequest::app_start = 0;
  if (std::exchange(sendLogin, false)) TakeOver(answer);
  if (std::exchange(searchClan, false) && StateMachine::State() == GameState::ClanYouAreNotIn)
    hooks.clanSearched(Player::inClan());

  if (answer.ContainsKey("tournament")) hooks.tournament(answer.GetObject("tournament"), answer.GetInt("time"));
  if (answer.ContainsKey("champ")) hooks.championship(answer.GetObject("champ"), answer.GetBoolean("champToday"));
  ifPresent("clanWar", hooks.clanWar);
  ifPresent("arenaRewardNotify", hooks.leagueReward);
  ifPresent("raid", hooks.raid);
  hooks.sales(answer);

  while (hooks.isNewLevelShown()) co_await NextFrame();
  hooks.updateHeader();
  if (LoginState::loading_in_process) LoginState::action_code = 1;
  if (answer.ContainsKey("returnDay")) {
    std::string day = std::to_string(answer.GetInt("returnDay"));
    Attribution::ReportEvent("af_retention_D" + day, {{"day", day}});
  }
  ifPresent("tower", hooks.towers);
  if (answer.GetBoolean("showSales") && !hooks.areDailySalesBlocked()) {
    ifPresent("specialSale", hooks.specialSale);
    if (answer.ContainsKey("salesList")) hooks.salesList(answer.GetArray("salesList"));
    hooks.offerSafe();
  }
  hooks.safe(answer.GetObject("user"));
  if (StateMachine::State() == GameState::MainMenu) hooks.showBanners();
  hooks.halloween(answer.GetObject("halloween"));
  hooks.valentine(answer.GetObject("valentine"));
  hooks.goblins(answer.GetObject("goblinInvasion"));
  hooks.cardFestival(answer.GetObject("fest"));
  hooks.layOutMenu();
  hooks.scheduleNotices();
  if (!LoginState::loading_in_process) hooks.openPendingDuel();
  CheckEngineVersion();
}

void MainMenuRequest::TakeOver(const Answer& answer) {
  std::string token = answer.GetString("token");
  if (!token.empty()) {
    SettingsStore::SetString(SaveManager::Keys::PlayerName, answer.GetObject("user").GetString("name"));
    Session::AdoptToken(token);
    ActionManager::RequestClass_add(Types::MainMenu);
    ActionManager::RequestClass_add([] { NetHooks::start.loadExploration(); }, "exploration_bosses");
    ActionManager::RequestClass_add([] { NetHooks::start.loadCollection(); }, "Collection_request");
  }
  NetHooks::mainState.adminModeOnce();
  NetHooks::mainState.refreshAdminPanel();
}

void MainMenuRequest::CheckEngineVersion() {
  if (gmVersionAlert || StringTools::CompareVersions(GameManager::getVERSION(), GM_ServerVersion) >= 0) return;
  gmVersionAlert = true;
  NetHooks::windows.showDialog({.text = Loc::Get("Версия движка игры устарела"),
                                .ok = Loc::Get("Обновить"),
                                .onOk = [] { Device::OpenStorePage(); },
                                .cancel = Loc::Get("Закрыть"),
                                .onCancel = Dialog::Close,
                                .staysOnTapBeside = true});
}

// The administrator's operations.

namespace {

std::string Admin(const char* path, std::initializer_list<NetHelper::Param> params = {}) {
  return NetHelper::With(Conf::Address(std::string("/api/admin/") + path), params);
}

}  // namespace

void MainMenuRequest::SendGetRandomCards(int count, int level, int evolution, int quality) {
  getcard = true;
  ProcessRequest(
      Admin("get_cards", {{"level", level}, {"evolution", evolution}, {"quality", quality}, {"count", count}}));
}

void MainMenuRequest::SendGetRandomCards(const std::string& count, const std::string& level) {
  std::string url = Admin("get_cards");
  if (!level.empty()) url = NetHelper::With(url, {{"level", level}});
  if (!count.empty()) url = NetHelper::With(url, {{"count", count}});
  ProcessRequest(url);
}

void MainMenuRequest::SendResetCards() {
  getcard = true;
  SendRefreshCards();
}

void MainMenuRequest::SendRefreshCards() { ProcessRequest(Admin("refreshCards")); }

void MainMenuRequest::SendGetAllSpells() {
  getcard = true;
  ProcessRequest(Admin("getSpellAll"));
}

void MainMenuRequest::SendRemoveSpells() {
  getcard = true;
  ProcessRequest(Admin("removeSpells"));
}

void MainMenuRequest::SendGetSpell(int spellID) {
  getcard = true;
  ProcessRequest(Admin("getSpell", {{"spellId", spellID}}));
}

void MainMenuRequest::SendTestingMode() { ProcessRequest(Admin("toggleTestMode"), HttpForm()); }
void MainMenuRequest::SendGetAllItems() { ProcessRequest(Admin("getItems")); }
void MainMenuRequest::SendGetAllGems() { ProcessRequest(Admin("getGems")); }
void MainMenuRequest::SendGetAllCardsParticles() { ProcessRequest(Admin("getAllParticles")); }
void MainMenuRequest::SendGetCardParticles(int cardID, int count) {
  ProcessRequest(Admin("getParticles", {{"cardId", cardID}, {"count", count}}));
}
void MainMenuRequest::SendGetPumpkin() { ProcessRequest(Admin("snowflakes", {{"snowflakes", 1000}})); }
void MainMenuRequest::SendGetToys() { ProcessRequest(Admin("toys", {{"toys", 1'000'000}})); }
void MainMenuRequest::SendGetGold(int amount) { ProcessRequest(Admin("gold", {{"gold", amount}})); }
void MainMenuRequest::SendGetSilver(int amount) { ProcessRequest(Admin("silver", {{"silver", amount}})); }
void MainMenuRequest::SendGetKeys(int amount) { ProcessRequest(Admin("keys", {{"keys", amount}})); }

/// Lower numbers are the higher leagues.
void MainMenuRequest::SendSetLeague(bool up) {
  int& league = Player::league.id;
  if (up && league > 0) --league;
  else if (!up && league < kLowestLeague) ++league;
  ProcessRequest(Admin("set_league", {{"up", up ? "true" : "false"}}));
}

void MainMenuRequest::SendSetLeague(const std::string& value) {
  auto league = ParseInt(value);
  if (!league) return;
  Player::league.id = *league;
  ProcessRequest(Admin("change_league", {{"league", value}}));
}

void MainMenuRequest::SendChangeLeague(int value) { ProcessRequest(Admin("change_league", {{"league", value}})); }
void MainMenuRequest::SendLevelUp(bool) { SendChangePlayerLevel(PanelData::current.level + 1); }
void MainMenuRequest::SendSetUserLevel(const std::string& value) {
  ProcessRequest(Admin("setLevel", {{"level", value}}));
}
void MainMenuRequest::SendChangePlayerLevel(int value) { ProcessRequest(Admin("setLevel", {{"level", value}})); }

void MainMenuRequest::SendMaximizeAllCards() {
  getcard = true;
  ProcessRequest(Admin("cardBoostAll"));
}

void MainMenuRequest::SendMinimizeAllCards() {
  getcard = true;
  ProcessRequest(Admin("cardsUnBoost"));
}

void MainMenuRequest::SendSetCardsLevel(const std::string& value) {
  ProcessRequest(Admin("cardBoostAll", {{"level", value}}));
}

void MainMenuRequest::SetCardStats(int type, int level) {
  getcard = true;
  ProcessRequest(Admin("cardBoostAll", {{"type", type}, {"level", level}}));
}

void MainMenuRequest::SendSupportRights() { ProcessRequest(Admin("toggleSupportRights")); }

void MainMenuRequest::SendLogin(const std::string& login) {
  sendLogin = true;
  ProcessRequest(Admin("login?"), HttpForm{{"name", login}});
}
