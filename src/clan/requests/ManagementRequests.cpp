/*
 * Sends the calls by which a clan is founded, set up, advertised, paid for and looked into, then
 * brings the answers into the panels and the spending reports. A routine is suspended at
 * `Exchange`, so what it reads afterwards from `UIClan::panel_data` or the state machine is as of
 * the answer, not of the tap. The five changes of settings go through one `Process`, which
 * refreshes the settings and hands the answer back for the caller's own last step. The bank and
 * the buildings refresh after a refusal too, while animations and reports wait for success.
 */
#include "clan/requests/ManagementRequests.h"

#include <algorithm>

#include "app/hud/CommonPanelHeader.h"
#include "clan/economy/UIClanBank.h"
#include "clan/economy/UIClanCitadel.h"
#include "clan/home/NoClan.h"
#include "clan/home/UIClan.h"
#include "clan/home/UIClanAbout.h"
#include "clan/home/UIClanSettings.h"
#include "clan/people/UIClanHistory.h"
#include "clan/people/UIClanStatistic.h"
#include "clan/requests/ClanRequest.h"
#include "net/ActionManager.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/AnalyticManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/dialogs/UILanguageChange.h"

namespace {

// Splits one collected reward into a report per currency, all under the same item name. Amounts of
// 0 are passed on as well, for nothing is filtered here.
void ReportCollection(const JSONObject& reward) {
  AnalyticReward got(reward);
  for (auto [currency, amount] : {std::pair(Currency::silver, got.rewardCommon.silver),
                                  {Currency::expcard, got.sumCardsExp},
                                  {Currency::energy, got.rewardCommon.energy},
                                  {Currency::exphero, got.rewardCommon.userExp}})
    AnalyticManager::ResourceGet(ItemType::Clan, "Clan Collect", currency, amount, 1);
}

}  // namespace

Routine ClanCreateRequest::Send(std::string name, int type) {
  Answer answer =
      co_await Exchange(Post("/api/clan/create", {{"name", name}, {"entryType", type}}), kPaid, {.refusalsToo = true});
  // With no answer at all the form stays as the player left it.
  if (!answer) co_return;
  Ref<UIClanCreate> form = PanelOf<UIClanCreate>();
  // An answer without `clan` counts as a refusal, and its `error` goes to the form to be
  // explained.
  if (!answer.ContainsKey("clan")) co_return form->CreateError(answer.GetInt("error"));
  // The price reported further down is the one the form holds, since none is read from the answer.
  form->CreateSuccess(ClanRequest::CookClanData(answer.GetObject("clan")));
  // The reports know it with two Cyrillic letters.
  AnalyticManager::ResourceSink(ItemType::Clan, "\u0421reate\u0421lan", Currency::gold, form->clan_price, 1,
                                answer.ReportId("CreateClan"));
}

Routine ClanSettingsRequest::SendChangeName(std::string name) {
  // Only the name and the crest hand over a `Purchase`; the other changes leave it empty and so
  // report no spending.
  Answer answer = co_await Process(Post("/api/clan/changeName", {{"name", name}}), {"Name", "ChangeClanName"});
  if (answer.Succeeded()) PanelOf<UIClanSettings>()->name_change->CloseSaved(name);
}

Routine ClanSettingsRequest::SendChangeLanguage(std::string lang) {
  Answer answer = co_await Process(Post("/api/clan/changeLang", {{"language", lang}}));
  // On failure the refused language is passed along with the one the clan really has, so that the
  // choice can go back to it.
  if (answer.HasFailed()) UILanguageChange::TakeBack(lang, UIClan::panel_data.language);
}

Routine ClanSettingsRequest::SendChangeCrest(int id) {
  Answer answer = co_await Process(Post("/api/clan/changeAvatar", {{"avatarId", id}}), {"Avatar", "ChangeClanCrest"});
  if (answer.Succeeded()) PanelOf<UIClanSettings>()->crest_change->CloseSaved(id);
}

Routine ClanSettingsRequest::SendChangeType(bool isOpenForAll) {
  // Nothing is done with the answer here, because `Process` shows the entry type again after
  // success and failure alike.
  int type = isOpenForAll ? ClanData::kOpenForAll : ClanData::kByApplication;
  co_await Process(Post("/api/clan/changeEntryType", {{"entryType", type}}));
}

Routine ClanSettingsRequest::SendChangeAbout(std::string text) {
  Answer answer = co_await Process(Post("/api/clan/changeAbout", {{"about", text}}));
  if (answer.Succeeded()) PanelOf<UIClanSettings>()->info_change->CloseSaved(text);
}

// The common path of all settings changes. The order matters: the entry type is put right first,
// even after a failure, then a failure is explained and ends the work, and only a success redraws
// the settings and reports the cost.
Task<Answer> ClanSettingsRequest::Process(ApiCall call, Purchase purchase) {
  Answer answer = co_await Exchange(std::move(call), kWrite);
  Ref<UIClanSettings> settings = PanelOf<UIClanSettings>();
  // A choice of entry type made after this request is newer than its answer and must not be
  // overwritten by it, so the control is then left alone.
  if (!settings->entryTypeChoice.WereMadeSince(answer)) settings->ShowEntryType();
  if (!answer.Succeeded()) {
    ClanControls::ExplainNameError(answer.GetInt("error"));
    // The failed answer still goes back to the caller, which has to check it before closing a form
    // or undoing a choice.
    co_return answer;
  }
  settings->Set();
  // An empty `Purchase` has null pointers, so this test also keeps a null item name out of the
  // report.
  if (purchase.id)
    AnalyticManager::ResourceSink(ItemType::Clan, purchase.item, Currency::goldclan, kPrice, 1,
                                  answer.ReportId(purchase.id));
  co_return answer;
}

Routine ClanAdvertRequest::Send(std::string text) {
  Answer answer = co_await Exchange(Post("/api/clan/notify", {{"notify", text}}), kWrite, {.unanswered = Frees::Both});
  // A stale answer has to leave before the next check, or the player could be told of a failure
  // that no longer matters.
  if (answer.isStale) co_return;
  if (!answer) co_return UICommonDialog::TellNext(Loc::Get("Объявление не отправлено"));
  // After a refusal the text stays in the field, so it needn't be typed again.
  if (answer.ContainsKey("error")) co_return;
  // Until now the player could have sent it again.
  if (auto advert = BuiltPanelOf<UIClanAdvert>(); advert && advert->inputField->Text() == text)
    advert->inputField->SetText("");
}

Routine ClanBankRequest::Process(bool isGold, int count) {
  // The two currencies differ in both the path and the name of the field, so neither can be
  // swapped alone.
  ApiCall call =
      isGold ? Post("/api/clan/addGold", {{"gold", count}}) : Post("/api/clan/addSilver", {{"silver", count}});
  Answer answer = co_await Exchange(std::move(call), kWrite);
  CommonPanelHeader::AnimatedAllUpdate();  // it may show the deposit as gone already
  if (!answer) co_return;
  Ref<UIClanBank> bank = PanelOf<UIClanBank>();
  // The bank is redrawn after a refusal as well; only the animation and the reports below need a
  // deposit that went through.
  bank->Set();
  if (answer.ContainsKey("error")) co_return;
  if (isGold) bank->AnimateGold();
  else bank->AnimateSilver();
  // One id covers both reports, so they are made together or not at all. A deposit of 50 gold is
  // written as 50 `goldclan` gained and 50 `gold` spent.
  if (!AnalyticManager::ValidateId(answer.ReportId(isGold ? "DepositForClanG" : "DepositForClanS"))) co_return;
  AnalyticManager::ResourceGet(ItemType::Clan, "Clan Deposit", isGold ? Currency::goldclan : Currency::silverclan,
                               count, 1);
  AnalyticManager::ResourceSink(ItemType::Clan, "Clan Deposit", isGold ? Currency::gold : Currency::silver, count, 1);
}

Routine ClanBuildingUpgrade::Send(int id, int gold, int silver) {
  Answer answer = co_await Exchange(Get("/api/clan/build", {{"buildId", id}}), kWrite);
  if (!answer) co_return;
  // Looked up after the exchange, so the level in the reported item is the one the clan's data
  // holds by then. An unknown id gives null, which skips the report and nothing else.
  const ClanBuilding* building = UIClan::panel_data.GetBuildById(id);
  if (building && !answer.ContainsKey("error") && AnalyticManager::ValidateId(answer.ReportId("ClanBuildingUpgrade"))) {
    std::string item = AnalyticTools::GenClanBuildID(id, building->level);
    AnalyticManager::ResourceSink(ItemType::Clan, item, Currency::goldclan, gold, 1);
    AnalyticManager::ResourceSink(ItemType::Clan, item, Currency::silverclan, silver, 1);
  }
  // Resources and buildings are refreshed after a refusal too, so the screen falls back to what
  // the clan has.
  if (Ref<CommonPanelHeader> header = CommonPanelHeader::Instance()) header->UpdateResources();
  PanelOf<UIClanCommonBuildings>()->Reset();
}

// Viewing, taking a place and collecting the reward all end here, and the content of the answer
// decides what happens. The tower and the reward are looked at separately, so one answer may bring
// either, both or neither.
Routine ClanTowerRequest::Process(ApiCall call, ExchangeKind kind) {
  Answer answer = co_await Exchange(std::move(call), kind);
  if (JSONObject tower = answer.GetObject("clan").GetObject("tower")) {
    PanelOf<UIClanCitadel>()->Set(UIClanCitadel::PanelData(tower));
    StateMachine::SetState(GameState::ClanCitadel);
  }
  if (JSONObject reward = answer.GetObject("reward")) {
    // The id only decides about the report; the reward is shown in any case.
    if (AnalyticManager::ValidateId(answer.ReportId("ClanTowerReward"))) ReportCollection(reward);
    UIReward_v03::Show(reward, RewardSource::ClanTower);
  }
}

Routine ClanHistoryRequest::Send(int clanId, int from, bool wayDown, bool isUpdateRequest) {
  // The way is -1 only when going down from a known event: `from` 120 with `wayDown` sends -1,
  // without it 1. The first page, `from` 0, sends 1 whatever `wayDown` says.
  HttpForm query{{"clanId", clanId},
                 {"from", std::max(from, 0)},
                 {"limit", elementsPerRequest},
                 {"way", wayDown && from != 0 ? -1 : 1}};
  Answer answer = co_await Exchange(Get("/api/clan/history", query), kRead);
  if (!answer.ContainsKey("clanHistories")) co_return;
  RequestType type = isUpdateRequest ? Update : Main;
  if (type == Main) StateMachine::SetState(GameState::ClanHistory);

  UIClanHistory::PanelData page;
  for (const JSONValue& value : answer.GetArray("clanHistories")) {
    JSONObject event(value);
    // Inserting at the front turns the order of the answer round, so its last event becomes the
    // first of the page.
    page.listOfElements.insert(page.listOfElements.begin(),
                               std::make_shared<UnlimitedListData>(event.GetInt("id"), 0, event));
  }
  Ref<UIClanHistory> screen = PanelOf<UIClanHistory>();
  VandrelUnlimitedList& list = *screen->VUL;
  // A main request empties the list and starts anew. An update is added only if the history is
  // still on screen, but the end marks below are set either way.
  if (type == Main) {
    screen->SetNull();
    screen->Set(page);
  } else if (StateMachine::State() == GameState::ClanHistory) {
    if (list.WantsToFollow(page.listOfElements)) screen->SetJump(page, false, !list.isElementsFillPanel());
    else screen->Set(page);
  }

  // A page that isn't full is the last one in its direction: 12 events of the 30 asked for end it.
  // Exactly 30 count as more to come, even if the next page turns out empty.
  bool isLast = std::ssize(page.listOfElements) < elementsPerRequest;
  // The newer end only waits, since further events can still happen, whereas the older end is
  // closed for good. The first page is already at the newer end, so even a full one sets this
  // mark.
  if (from == 0 || (isLast && wayDown)) list.bootomCloseStatus = VandrelUnlimitedList::Waiting;
  if (isLast && !wayDown) list.topCloseStatus = VandrelUnlimitedList::Closed;
}

Routine ClanStatisticRequest::Send(int type, std::string sort) {
  Answer answer = co_await Exchange(Get("/api/clan/treasury", {{"type", type}, {"sort", sort}}), kRead);
  if (!answer) co_return;
  // The type and the sorting go along with the rows, so the screen knows which request they belong
  // to. It is filled before it is opened.
  PanelOf<UIClanStatistic>()->Set(ReadList<ClanStat>(answer.GetObject("clan").GetArray("treasury")), type, sort);
  StateMachine::SetState(GameState::ClanStatistic);
}
