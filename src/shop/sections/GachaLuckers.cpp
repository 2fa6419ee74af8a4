/*
 * Shows recent casket winners in ten rows that are used over and over. Init empties the list and
 * asks for entries; Send fetches them and hands them to UIGachaLuckers::Set, which lets
 * UpdateContainers add the unknown ones on top. OnFrame repeats the request while the top is in
 * sight.
 */
#include "shop/sections/GachaLuckers.h"

#include <algorithm>

#include "data/ArtCollection.h"
#include "engine/scene/Clock.h"
#include "net/Exchange.h"
#include "net/Queue.h"
#include "profile/ProfileRequest.h"
#include "shell/StateMachine.h"
#include "shop/sections/Gacha.h"

Lucker::Lucker(const JSONObject& json)
    : id(json.GetInt("id")),
      luckerId(json.GetLong("userId")),
      luckerAvatarId(json.GetInt("avatarId")),
      luckerName(json.GetString("name")),
      message(json.GetString("msg")) {}

void UILucker::Set(const Lucker& luckerData) {
  constexpr int kBesidesText = 54, kLeastHeight = 84;
  lucker = luckerData;
  SetActive(true);
  luckerName->SetText(lucker->luckerName);
  luckerAvatar->SetArt(ArtCollection::GetPlayerAvatar(lucker->luckerAvatarId));
  luckerBBMessage->GenerateLabelObjects(lucker->message);
  // The height can be read only after the message has been laid out. A text 20 high gives 74,
  // raised to 84; one 60 high gives 114.
  mainWgt->SetHeight(std::max(kLeastHeight, kBesidesText + luckerBBMessage->object().widget()->Height()));
}

void UILucker::Reset() {
  lucker.reset();
  SetActive(false);
}

void UILucker::OnProfile() {
  if (lucker) ProfileRequest::OnTap(lucker->luckerId);
}

void LuckersList::Init() {
  constexpr int kRows = 10;
  // The rows are made on the first call and reused by later ones.
  while (std::ssize(luckersObjects) < kRows)
    luckersObjects.push_back(scrollView->object().AddInactiveChild("lucker").Add<UILucker>());
  for (const auto& row : luckersObjects) row->Reset();
  wait->SetActive(true);
  bottomContainer->SetActive(false);
  lastPos = 0;
  luckers.clear();
  scrollView->Reset();
  Ask("LUCKERS", false);
}

bool LuckersList::UpdateContainers(std::vector<Lucker> list, float shift) {
  if (list.empty() || luckersObjects.empty()) return false;
  wait->SetActive(false);
  bottomContainer->SetActive(true);
  // Ascending ids make the newest entry the last one placed, and so the topmost.
  std::ranges::sort(list, {}, &Lucker::id);
  bool hasNews = false;
  for (const Lucker& winner : list) {
    // An answer may repeat entries already shown; insert fails for those ids.
    if (!luckers.insert(winner.id).second) continue;
    hasNews = true;
    // The row at the front, empty or holding the oldest winner, moves to the back and is filled
    // anew. An eleventh winner thus replaces the first.
    std::ranges::rotate(luckersObjects, luckersObjects.begin() + 1);
    UILucker& row = *luckersObjects.back();
    row.Set(winner);
    // A row hangs down from its position, so its top rises by its own height: heights 84 and 114
    // put the tops at 84 and 198.
    lastPos += lastHeight = row.GetHeight();
    row.object().position = {0, lastPos};
  }
  if (!hasNews) return true;
  // Until ten winners are known, empty rows stand in front. News means at least one row is filled,
  // so the search finds one.
  const auto& oldest = *std::ranges::find_if(luckersObjects, [](const auto& row) { return row->HasWinner(); });
  bottomContainer->position = {0, oldest->GetPosY() - oldest->GetHeight()};
  ScrollToUp(shift - (lastPos + lastHeight / 2));
  return true;
}

void LuckersList::ScrollToUp(float yPos) { Spring::Begin(scrollView->object(), {0, yPos}, 4); }

void LuckersList::OnFrame() {
  constexpr float timeInterval = 5;
  Area window = scrollView->object().panel()->ClipArea();
  // Stops asking once the newest row's top is more than half a window above the window's top. The
  // timer keeps its value meanwhile.
  if (window.top + window.Height() / 2 < lastPos) return;
  if ((timer += static_cast<float>(Clock::Delta())) < timeInterval) return;
  timer = 0;
  Ask("UPDATE_LUCKERS", true);
}

// An answer that comes after the player has left the chest screen is dropped before it touches the
// rows.
void UIGachaLuckers::Set(std::vector<Lucker> list, bool) {
  if (StateMachine::State() == GameState::ShopGachaChest && UpdateContainers(std::move(list), 60))
    scrollView->ResetSoon();
}

void UIGachaLuckers::Ask(const char* filter, bool isUpdate) { Queue(filter, &GachaLuckersRequest::Send, isUpdate); }

Routine GachaLuckersRequest::Send(bool isUpdateRequest) {
  Answer answer = co_await Exchange(Get("/api/shop/gachaLogs"), kRead);
  if (answer)
    PanelOf<UIShopGachaChest>()->luckers->Set(ReadList<Lucker>(answer.GetArray("gachaLogs")), isUpdateRequest);
}
