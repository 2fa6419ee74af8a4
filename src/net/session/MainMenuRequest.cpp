/*
 * Sends the requests that answer with a main state and runs every answer through ProcessRequest,
 * which hands its parts to hooks, events and queued follow-ups in a fixed order. The senders
 * mostly just build a call; some first raise a flag such as getcard or sendLogin, which the next
 * answer to arrive consumes, whichever call it belongs to. A login as somebody else continues in
 * TakeOver, and a comparison of engine versions closes each run.
 */
#include "net/session/MainMenuRequest.h"

#include <utility>

#include "base/Numbers.h"
#include "data/Lessons.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "fight/engine/GameManager.h"
#include "net/Hooks.h"
#include "net/LoginState.h"
#include "net/Queue.h"
#include "net/Raised.h"
#include "net/session/MainStateEvents.h"
#include "net/session/Session.h"
#include "platform/Attribution.h"
#include "platform/Device.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "text/StringTools.h"
#include "text/VUI_Localization.h"

namespace {

// The largest league number that a step down in SendSetLeague can reach.
constexpr int kLowestLeague = 25;

}  // namespace

void MainMenuRequest::Send() {
  HttpForm query;
  // app_start falls to 0 only when an answer is processed, so every call made before that carries
  // the start fields.
  if (LoginRequest::app_start == 1) {
    NetHooks::mainState.adminModeOnce();
    query = {{"start", "1"}, {"language", VUI_Localization::currentLangServName()}};
  }
  // ProcessRequest assumes kWrite unless told otherwise, so this plain question names kRead
  // itself.
  ProcessRequest(Get("/api/main", query), kRead);
}

void MainMenuRequest::SendGetCards() {
  getcard = true;
  ProcessRequest(Get("/api/main/get_cards"));
}

void MainMenuRequest::SendSearchClan() {
  searchClan = true;
  Send();
}

Routine MainMenuRequest::ProcessRequest(ApiCall call, ExchangeKind kind) {
  // A local of the coroutine: it lives through every wait below, the one for the new-level window
  // included.
  Raised processing{in_process};
  Answer answer = co_await Exchange(call, kind);
  // Without an answer getcard, sendLogin and searchClan stay up, and the next answer that does
  // arrive acts on them.
  if (!answer) co_return;

  const NetHooks::MainState& hooks = NetHooks::mainState;
  // What this player's answer leaves out would else stay as it was for the one before.
  const std::int64_t former = std::exchange(latestPlayer, Player::id);
  // The 0 of a fresh component does not count as a player. Answers for players 7, 7 and 9 give
  // false, false and true: only the third makes the events below fire even for keys that are
  // absent.
  const bool isAnother = former != 0 && former != Player::id;
  auto raiseIfPresent = [&](const char* key, Event<const JSONObject&>& event) {
    if (answer.ContainsKey(key) || isAnother) event.Raise(answer.GetObject(key));
  };

  hooks.newYear(answer.GetObject("newYear"));
  hooks.refreshMenu();
  if (answer.ContainsKey("gmVersion")) GM_ServerVersion = answer.GetString("gmVersion");
  // The cards are not taken from this answer; a collection request of its own is queued for them.
  if (std::exchange(getcard, false)) Queue(RequestTypes::Collection);
  // From here on Send and the login requests leave out the start field.
  LoginRequest::app_start = 0;
  if (std::exchange(sendLogin, false)) TakeOver(answer);
  // The exchange stands first so that the flag is cleared even when the player has left the clan
  // screen in the meantime.
  if (std::exchange(searchClan, false) && StateMachine::State() == GameState::ClanYouAreNotIn)
    hooks.clanSearched(Player::inClan());

  if (answer.ContainsKey("tournament") || isAnother)
    MainStateEvents::tournament.Raise(answer.GetObject("tournament"), answer.GetInt("time"));
  if (answer.ContainsKey("champ") || isAnother)
    MainStateEvents::championship.Raise(answer.GetObject("champ"), answer.GetBoolean("champToday"));
  raiseIfPresent("clanWar", MainStateEvents::clanWar);
  if (answer.ContainsKey("arenaRewardNotify")) hooks.leagueReward(answer.GetObject("arenaRewardNotify"));
  if (answer.ContainsKey("raid")) MainStateEvents::raid.Raise(answer.GetObject("raid"), answer);
  if (!MainStateEvents::purchases.AreNewerThan(answer)) MainStateEvents::sales.Raise(answer);

  while (hooks.isNewLevelShown()) co_await Afresh(NextFrame());
  // What stands above has been delivered at once; the header and all that follows wait until the
  // new-level window is gone.
  NetHooks::start.updateHeader();
  if (LoginState::loading_in_process) LoginState::action_code = 1;
  if (answer.ContainsKey("returnDay")) {
    std::string day = std::to_string(answer.GetInt("returnDay"));
    // The day becomes part of the event name: a returnDay of 3 reports af_retention_D3 with day
    // "3".
    Attribution::ReportEvent("af_retention_D" + day, {{"day", day}});
  }
  raiseIfPresent("tower", MainStateEvents::towers);
  if (answer.GetBoolean("showSales") && !TutorialMenuBlocker::IsBlocked(TutorialMenuBlocker::ShopDailyPromo)) {
    raiseIfPresent("specialSale", MainStateEvents::specialSale);
    if (answer.ContainsKey("salesList")) MainStateEvents::salesList.Raise(answer.GetArray("salesList"));
    hooks.offerSafe();
  }
  // Asked a second time because frames may have passed in the wait above, and a purchase made in
  // them turns this answer into an outdated one.
  if (!MainStateEvents::purchases.AreNewerThan(answer)) hooks.safe(answer.GetObject("user"));
  if (StateMachine::State() == GameState::MainMenu) hooks.showBanners();
  hooks.halloween(answer.GetObject("halloween"));
  hooks.valentine(answer.GetObject("valentine"));
  hooks.goblins(answer.GetObject("goblinInvasion"));
  MainStateEvents::cardFestival.Raise(answer.GetObject("fest"));
  hooks.layOutMenu();
  hooks.scheduleNotices();
  if (!LoginState::loading_in_process) hooks.openPendingDuel();
  CheckEngineVersion();
}

// Reached only after SendLogin. With a token in the answer the session changes hands, and main
// state, bosses and cards are queued to be loaded again, as the present ones belong to the player
// before. Without a token the session stays and only the administrator's side is brought up to
// date.
void MainMenuRequest::TakeOver(const Answer& answer) {
  std::string token = answer.GetString("token");
  if (!token.empty()) {
    SettingsStore::SetString(SaveManager::Keys::PlayerName, answer.GetObject("user").GetString("name"));
    // Adopted before anything is queued, so that none of the requests below can start while the
    // former token is still in place.
    Session::AdoptToken(token);
    Queue(RequestTypes::MainMenu);
    Queue("exploration_bosses", [] { NetHooks::start.loadExploration(); });
    Queue("Collection_request", [] { NetHooks::start.loadCollection(); });
  }
  NetHooks::mainState.adminModeOnce();
  NetHooks::mainState.refreshAdminPanel();
}

void MainMenuRequest::CheckEngineVersion() {
  // A negative comparison means that the game is behind: engine 1.4 against a server at 1.5 brings
  // the dialog, equal or newer engines do not. The flag keeps it to one dialog for this component,
  // although the check follows every answer.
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

// Makes a GET under the administrator's path: SendGetGold(500) asks for /api/admin/gold with
// gold=500. Operations that need a POST build their call themselves.
ApiCall Admin(const std::string& operation, const HttpForm& query = {}) {
  return Get("/api/admin/" + operation, query);
}

}  // namespace

void MainMenuRequest::SendGetRandomCards(int count, int level, int evolution, int quality) {
  getcard = true;
  ProcessRequest(
      Admin("get_cards", {{"level", level}, {"evolution", evolution}, {"quality", quality}, {"count", count}}));
}

void MainMenuRequest::SendGetRandomCards(const std::string& count, const std::string& level) {
  HttpForm query;
  // An empty text drops its field from the query instead of sending an empty value.
  if (!level.empty()) query.AddField("level", level);
  if (!count.empty()) query.AddField("count", count);
  ProcessRequest(Admin("get_cards", query));
}

// The same operation as SendRefreshCards, but with getcard up, so that the collection is fetched
// again after the answer.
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

void MainMenuRequest::SendTestingMode() { ProcessRequest(Post("/api/admin/toggleTestMode")); }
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
  // A reference, so the player's own league moves at once, before the server has answered. A step
  // up takes 5 to 4 and leaves 0 as it is; a step down takes 5 to 6 and stops at 25. The request
  // goes out even when the number did not move.
  int& league = Player::league.id;
  if (up && league > 0) --league;
  else if (!up && league < kLowestLeague) ++league;
  ProcessRequest(Admin("set_league", {{"up", up ? "true" : "false"}}));
}

void MainMenuRequest::SendSetLeague(const std::string& value) {
  auto league = ParseInt(value);
  // Text that is not a number ends here, with neither the local league nor the server touched.
  if (!league) return;
  Player::league.id = *league;
  ProcessRequest(Admin("change_league", {{"league", value}}));
}

void MainMenuRequest::SendChangeLeague(int value) { ProcessRequest(Admin("change_league", {{"league", value}})); }
// Counts from the level in PanelData: 12 there asks for 13, whichever flag is passed.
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

// Shares cardBoostAll with SendMaximizeAllCards and SendSetCardsLevel. The fields tell the three
// apart: none at all, a level alone, or a type with its level.
void MainMenuRequest::SetCardStats(int type, int level) {
  getcard = true;
  ProcessRequest(Admin("cardBoostAll", {{"type", type}, {"level", level}}));
}

void MainMenuRequest::SendSupportRights() { ProcessRequest(Admin("toggleSupportRights")); }

void MainMenuRequest::SendLogin(const std::string& login) {
  // Has to be up before the answer comes, since it alone makes ProcessRequest call TakeOver.
  sendLogin = true;
  ProcessRequest(Post("/api/admin/login", {{"name", login}}));
}
