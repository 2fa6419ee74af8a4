// What the forum shows; its buttons and ways back are in UIForumButtons.cpp.

#include "social/forum/UIForum.h"

#include <algorithm>
#include <cmath>

#include "base/Format.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "net/Queue.h"
#include "social/Messages.h"
#include "social/forum/ForumRequest.h"
#include "social/forum/VULE_ForumPoll.h"
#include "social/forum/VULE_ForumTopic.h"
#include "text/Loc.h"
#include "ui/toolkit/layout/ScreenResizer.h"
#include "ui/toolkit/layout/ScreenTool.h"

namespace {

using ForumList = VandrelUnlimitedList;

/// How much a footer leaves for the list, and where the page's number then stands.
struct ForumRoom {
  int listHeight;
  float pagingAt;
};
constexpr ForumRoom kOverForumFooter{760, -340}, kOverTopicFooter{840, -400}, kWithoutFooter{890, -470};

/// `what` is "id" or "page".
std::string ReadingKey(int threadId, const char* what) {
  // Player 42 in topic 7 gets "42_forum_7_id", so accounts on one device keep separate marks.
  return Format("{0}_forum_{1}_{2}", Player::id, threadId, what);
}

// The id that the record itself carries, not the entry's, which for topics and messages is a place
// and shifts when others are deleted.
int RecordId(const ForumView::Entry& entry) { return entry->response.GetInt("id"); }

/// One that looks unusable still takes taps, and then says why not.
void SetTopicFooterButton(Object& button, bool isActive, const char* term) {
  Widget& icon = *button.Find("Ico")->widget();
  icon.color = isActive ? Color() : Color::Hex(0x808080);
  icon.alpha = isActive ? 1 : 0.35f;
  Label& label = *button.Find("Label")->Get<Label>();
  label.alpha = isActive ? 1 : 0.6f;
  label.SetTerm(term);
}

void ShareWidth(Grid& buttons, int width) {
  constexpr int kGap = 8;
  const auto& all = buttons.object().RawChildren();
  // The count is the divisor, so at least one button must be active. With a width of 600 and five
  // active buttons each cell is 608 / 5 = 121 and each button 113, which takes 5 * 113 + 4 * 8 =
  // 597.
  int each =
      (width + kGap) / static_cast<int>(std::ranges::count_if(all, [](auto& button) { return button->IsActive(); }));
  for (const auto& button : all) button->widget()->SetWidth(each - kGap);
  buttons.cellWidth = static_cast<float>(each);
  buttons.Reposition();
}

}  // namespace

// Points into the panel's own data: the next answer overwrites what it shows and Forget leaves
// nothing there, so a caller that waits must take a copy.
const ForumView* UIForum::View() {
  Ref<UIForum> screen = BuiltPanelOf<UIForum>();
  return screen && screen->lastPanelData ? &*screen->lastPanelData : nullptr;
}

std::string UIForum::defaultTitle() { return Loc::Get("Форум"); }

int UIForum::PageReadOf(int threadId) { return SettingsStore::GetInt(ReadingKey(threadId, "page"), -1); }

void UIForum::OnCreated() {
  VUL->SetTemplate<VULE_ForumTopic>("UIForum", "entry");
  VUL->SetPollTemplate<VULE_ForumPoll>("UIForum", "poll");
  VUL->onLoadDown.Add([this] { LoadForumAdditional(true); });
  VUL->onLoadUp.Add([this] { LoadForumAdditional(false); });
  Hear(ScreenResizer::OnScreenResize, [this] { UpdateSizeOfPanel(); });
}

void UIForum::OnFrame() {
  labelEmpty->SetActive(VUL->listOfElements.empty());
  scenery->SetActive(VUL->listOfObjects.empty() || VUL->bottomLineOfPanel() < static_cast<float>(-scenery->Height()));
  UpdatePaging();
  UpdateTopElement();
}

bool UIForum::CheckCurrentForumPosition(const ForumView& view) const {
  return lastPanelData && lastPanelData->IsSamePlace(view);
}

void UIForum::ShowAfresh(const ForumView& view) {
  // Leaving a list for a topic keeps the list for the way back. This has to come before SetNull
  // and Set, which replace the rows and the lastPanelData that Save reads.
  if (lastPanelData && !lastPanelData->IsTopic() && view.IsTopic()) Save();
  VUL->SetNull();
  Set(view);
  int marker = SettingsStore::GetInt(ReadingKey(view.threadId, "id"), -1);
  // The first entry at or past the mark is where reading resumes: a mark of 105 among ids 101,
  // 104, 107 and 110 gives element 2. Without a mark, -1 lets the first entry match.
  auto next = std::ranges::find_if(view.listOfElements, [&](const auto& entry) { return RecordId(entry) >= marker; });
  if (next != view.listOfElements.end()) VUL->startElementNum = static_cast<int>(next - view.listOfElements.begin());
  if (view.forumId < 0) CloseEnds();
  else SetEnds(view);
}

void UIForum::Set(const ForumView& view, bool isLoadingFromSave) {
  bool isForumList = view.forumId < 0 && view.threadId < 0;
  btnCopyURL->SetActive(!isForumList);
  objButtonReturn->SetActive(!isForumList || view.forumType == ForumType::Main);
  labelTitle->SetText(view.IsTopic() ? view.threadTitle : isForumList ? defaultTitle() : view.forumTitle);
  VUL->scroll().SetEnabled(true);
  if (!isLoadingFromSave)
    for (const ForumView::Entry& entry : view.listOfElements) VUL->AddElement(entry);

  // A clan's forum takes topics whatever its postType; in the general one, type 1 hides the footer
  // from players with rights of 1 or less.
  bool takesTopics = view.forumType == ForumType::Clan || view.postType != 1 || Player::rights > 1;
  objFooterForum->SetActive(view.IsTopicList() && takesTopics);
  objFooterThread->SetActive(view.IsTopic());
  objFooterRules->SetActive(isForumList);
  lastPanelData = view;
  // The footers and lastPanelData must be set by now: the size is chosen by which footer is
  // active, and the paging reads pageMax.
  UpdateSizeOfPanel();
  UpdatePaging();
  SetTopicFooterButtons(view);
}

void UIForum::SetEnds(const ForumView& view) {
  // Fewer entries than the requested pages can hold mean that the end has been reached. If a
  // request covered 3 pages of 15, 44 entries would give 14 and set Waiting, while 45 would give
  // 15 and leave the status as it is.
  if (std::ssize(view.listOfElements) / Messages::pagesPerRequest < view.pageSize)
    VUL->bootomCloseStatus = ForumList::Waiting;
  if (view.startPage == 1) VUL->topCloseStatus = view.HasPoll() ? ForumList::Waiting : ForumList::Closed;
}

void UIForum::CloseEnds() { VUL->topCloseStatus = VUL->bootomCloseStatus = ForumList::Closed; }

void UIForum::Forget() {
  lastPanelData.reset();
  lastPanelDataSaved.reset();
  VUL->SetNull();
}

void UIForum::Save() {
  // With no rows built there is no position to come back to, so nothing is kept.
  lastPanelDataSaved = VUL->listOfObjects.empty() ? std::nullopt : lastPanelData;
  VUL->saveData.Save();
}

// The saved position fits only the way from a topic back to the very list it was opened from; an
// empty answer or another forum doesn't qualify.
bool UIForum::CanRestore(const ForumView& view) const {
  return view.IsTopicList() && !view.listOfElements.empty() && lastPanelData && lastPanelData->IsTopic() &&
         lastPanelDataSaved && lastPanelDataSaved->IsSamePlace(view);
}

void UIForum::Load(const ForumView& view) {
  // Spent at once, so the same save can't be restored twice. UpdateList comes before Load, so that
  // the rows come back with the fresh entries.
  lastPanelDataSaved.reset();
  Set(view, true);
  VUL->saveData.UpdateList(view.listOfElements);
  VUL->saveData.Load();
}

/// Messages count by their place, so all below one that somebody else has deleted have moved up.
void UIForum::Realign(const ForumView& view) {
  if (!view.IsTopic()) return;
  for (const ForumView::Entry& entry : view.listOfElements)
    if (auto known = VUL->Find(entry->id); known && RecordId(known) != RecordId(entry)) VUL->ForceUpdateElement(entry);
  // Places start at 0, so 40 messages leave 39 as the highest valid place; entries at 40 and
  // beyond are dropped from the end.
  if (VUL->GetMaxElementId() < view.elementsCount) return;
  while (VUL->GetMaxElementId() >= view.elementsCount) VUL->DeleteElement(VUL->listOfElements.back(), false);
  VUL->CheckForceDeleting();
}

void UIForum::ShowMore(const ForumView& read, bool wayDown) {
  // A copy, since entries are dropped below while SetEnds still needs the full count: a trimmed
  // answer would look like the end of the list.
  ForumView view = read;
  lastPanelData = view;
  Realign(view);
  int newest = VUL->GetMaxElementId();
  auto& entries = view.listOfElements;
  // What only moved down isn't new.
  while (wayDown && newest >= 0 && !entries.empty() && entries.back()->id > newest &&
         RecordId(entries.back()) == RecordId(VUL->listOfElements.back()))
    entries.pop_back();
  // Nor is a topic that others have overtaken since the page before was read.
  if (view.IsTopicList())
    std::erase_if(entries, [&](const ForumView::Entry& entry) {
      return std::ranges::find(VUL->listOfElements, RecordId(entry), RecordId) != VUL->listOfElements.end();
    });
  if (VUL->WantsToFollow(entries)) SendJump(view, false);
  else Set(view);
  SetEnds(read);
  UpdatePoll(read);
}

void UIForum::SendJump(const ForumView& view, bool isToStart) {
  lastPanelData = view;
  SetTopicFooterButtons(view);
  Realign(view);
  for (const ForumView::Entry& fresh : view.listOfElements) {
    VUL->AddElementJump(fresh);
    JSONObject author = fresh->response.GetObject("user");
    if (!author) continue;
    // The answer carries the author's present online flag, so it is passed on to the same author's
    // older entries, which could otherwise show another state beside it.
    for (const ForumView::Entry& known : VUL->listOfElements)
      if (JSONObject user = known->response.GetObject("user"); user && user.GetLong("id") == author.GetLong("id"))
        known->response.Add("user", user.Add("online", author.GetBoolean("online")));
    ForumList::OnRefreshOnline(fresh);
  }
  // The list jumps to rows that it builds, so one that is there already is built anew.
  if (!isToStart && !view.listOfElements.empty() && !VUL->listOfObjects.empty())
    if (auto last = VUL->listOfObjects.back()->GetElement(); last->id == view.listOfElements.back()->id)
      VUL->DeleteElement(last, false);
  VUL->Jump(isToStart ? ForumList::ToTop : ForumList::ToBottom, false);
  if (isToStart) VUL->topCloseStatus = ForumList::Closed;
  else VUL->bootomCloseStatus = ForumList::Waiting;
}

void UIForum::ShowVotes(const ForumView& view) {
  Set(view);
  SetEnds(view);
  UpdatePoll(view);
}

/// Others vote too.
void UIForum::UpdatePoll(const ForumView& view) {
  if (!view.HasPoll()) return;
  for (const auto& row : VUL->listOfObjects)
    if (auto poll = row->object().Get<VULE_ForumPoll>()) poll->UpdateVotes(view.listOfElements.front());
}

void UIForum::ShowTopicState(const ForumView& view) {
  lastPanelData = view;
  SetTopicFooterButtons(view);
  // The last message has place elementsCount - 1: of 31 messages, the row at place 30 is set up
  // again.
  for (const auto& row : VUL->listOfObjects)
    if (row->GetElement()->id == view.elementsCount - 1) row->Init(row->GetElement());
  UpdatePoll(view);
}

void UIForum::ShowEdit(const ForumView& view, int msgId) {
  labelTitle->SetText(lastPanelData->threadTitle = view.threadTitle);
  auto edited = std::ranges::find(view.listOfElements, msgId, RecordId);
  auto known = std::ranges::find(VUL->listOfElements, msgId, RecordId);
  if (edited == view.listOfElements.end() || known == VUL->listOfElements.end()) return;
  // Copied from the known entry to keep its place, its page and any poll that the answer leaves
  // out.
  UnlimitedListData entry = **known;
  entry.response = (*edited)->response;
  if ((*edited)->pollResponse) entry.pollResponse = (*edited)->pollResponse;
  (*known)->response = JSONObject();  // only the poll may have changed, and the list compares no more than this
  VUL->ForceUpdateElement(std::make_shared<UnlimitedListData>(entry));
}

void UIForum::ShowDeletion(const ForumView& view, int msgId) {
  lastPanelData->elementsCount = view.elementsCount;
  auto known = std::ranges::find(VUL->listOfElements, msgId, RecordId);
  if (known == VUL->listOfElements.end()) return;
  ForumView::Entry entry = *known;
  entry->response.Add("text", "[" + Loc::Get("Сообщение удалено") + "]").Add("deleted", 1);
  // An entry with no row built stays in the list and only carries the new text.
  if (std::ranges::none_of(VUL->listOfObjects, [&](const auto& row) { return row->GetElement() == entry; })) return;
  VUL->DeleteElement(entry, true);
  VUL->CheckForceDeleting();
  VUL->scroll().Push({});  // closes the gap at the end
}

void UIForum::ShowCantWriteMessage(const std::string& message) {
  objFooterForum->SetActive(false);
  objFooterThread->SetActive(false);
  objFooterCantWriteMessage->SetText(message);
  objFooterCantWriteMessage->object().Parent()->SetActive(true);
}

void UIForum::SetTopicFooterButtons(const ForumView& view) {
  // cantCreate blocks topics and polls alike, while the two limits block only their own kind.
  SetTopicFooterButton(*forumWrite, !view.cantCreateTopic && !view.cantCreate, "Создать");
  SetTopicFooterButton(*button_pool, !view.cantCreatePoll && !view.cantCreate, "create_poll_button");
  SetTopicFooterButton(*forumMarkAsRead, false, "Прочитаны");
  SetTopicFooterButton(*forumWriteInterview, false, "Опрос");
  SetTopicFooterButton(*topicProtect, false, "Защитить");
  SetTopicFooterButton(*topicWrite, !view.cantCreateMessage, "Написать");
  SetTopicFooterButton(*topicClose, true, view.isClosed ? "Открыть" : "Закрыть");
  SetTopicFooterButton(*topicPin, true, view.isPinned ? "Открепить" : "Прикрепить");
  topicClose->SetActive(view.isCanClose);
  topicPin->SetActive(view.isCanAttached);
  topicDelete->SetActive(view.isCanDelete);
  // Runs after the three SetActive calls, since hidden buttons give their width to the rest.
  ShareWidth(*topicButtons, objFooterThread->Width());
}

/// What a tall phone has more is the list's.
void UIForum::UpdateSizeOfPanel() {
  ForumRoom room = objFooterForum->object().IsActive()    ? kOverForumFooter
                   : objFooterThread->object().IsActive() ? kOverTopicFooter
                                                          : kWithoutFooter;
  // On a screen 121 units above the reference height, the list over the forum footer grows from
  // 760 to 881 and the page number moves from -340 to -400.5.
  float taller = ScreenTool::Root()->ScreenArea().Height() - ScreenTool::WideScreenHeight;
  ResizePanel(room.listHeight + static_cast<int>(std::floor(taller)));
  pagingLine->position.y = room.pagingAt - taller / 2;
}

/// The list's upper edge stays where it is.
void UIForum::ResizePanel(int newSize) {
  Panel& list = *VUL->object().Get<Panel>();
  // Measured against the present size, so a repeated call changes nothing. Going from 800 to 900
  // moves the centre down by 50 and adds 50 on either side of it, so the top edge stays and the
  // bottom drops by 100.
  float growth = static_cast<float>(newSize) - list.clipSize.y;
  list.clipOffset.y -= growth / 2;
  list.clipSize.y += growth;
  listGround->SetHeight(listGround->Height() + static_cast<int>(growth));
}

void UIForum::UpdatePaging() {
  int pages = lastPanelData ? lastPanelData->pageMax : 0;
  labelPaging->object().Parent()->SetActive(pages > 1);
  if (pages <= 1) return labelPaging->SetText("");
  // Capped so that the counter never reads beyond the total; of the two arrows, up shows on the
  // last page and down on the ones before.
  int page = std::min(VUL->GetPage(true), pages);
  labelPaging->SetText(Format("{0} / {1}", page, pages));
  pageUpBtn->SetActive(page == pages);
  pageDownBtn->SetActive(page < pages);
}

/// Once the topmost message is partly out of sight, the next reading begins with the one after it.
void UIForum::UpdateTopElement() {
  constexpr float kReadAfter = 40, kLeastBelow = 5;
  const auto& rows = VUL->listOfObjects;
  // Lists have a threadId of -1 and leave no reading mark.
  if (!lastPanelData || lastPanelData->threadId <= 0 || rows.empty() || VUL->bottomLineOfPanel() <= kLeastBelow) return;
  float edge = VUL->object().Get<Panel>()->ClipArea().top;
  // Finds the first row whose lower end is at or below the panel's upper edge. With the edge at
  // 300, a row at 350 that is 120 high ends at 230 and is the one; 50 of it is hidden, which
  // passes the 40 needed.
  auto top = std::ranges::find_if(
      rows, [&](const auto& row) { return row->object().position.y - static_cast<float>(row->GetHeight()) <= edge; });
  if (top == rows.end() || (*top)->object().position.y - edge < kReadAfter) return;
  int next = RecordId((top + 1 == rows.end() ? *top : top[1])->GetElement()), topic = lastPanelData->threadId;
  // The mark only moves forward, so scrolling back up doesn't lose the furthest point read.
  if (SettingsStore::GetInt(ReadingKey(topic, "id"), -1) >= next) return;
  SettingsStore::SetInt(ReadingKey(topic, "id"), next);
  SettingsStore::SetInt(ReadingKey(topic, "page"), (*top)->GetElement()->page);
}

void UIForum::LoadForumAdditional(bool isDown) {
  if (!lastPanelData || VUL->listOfElements.empty()) return;
  const ForumView& view = *lastPanelData;
  // The request continues from the page of the outermost entry on that side. A list of forums is
  // neither case below and asks for nothing.
  int page = (isDown ? VUL->listOfElements.back() : VUL->listOfElements.front())->page;
  if (view.IsTopic())
    Queue("Player_Forum_add", &ForumRequest::SendThread, view.threadId, page, isDown, true, view.forumType);
  else if (view.IsTopicList())
    Queue("Player_Forum_add", &ForumRequest::SendForum, view.forumId, page, isDown, true, view.forumType, false);
}
