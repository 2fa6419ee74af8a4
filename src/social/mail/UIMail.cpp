/*
 * Shows either the list of conversations or one conversation in the same panel, told apart by the
 * sign of targetId in lastPanelData. Requests go out through queues, and the pages that come back
 * enter by Set, SetJump or Load, which replace lastPanelData and redraw the parts around the rows.
 * Opening a conversation from the list goes through Save first, so that the back button can return
 * to the same place. Unsent letters wait in begun while another page is open. Changes to the
 * friend and black lists show at once and are undone by TakeBack on a refusal.
 */
#include "social/mail/UIMail.h"

#include <algorithm>

#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "social/Messages.h"
#include "social/mail/MailRequest.h"
#include "social/mail/VULE_MailElement.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/dialogs/UIDIalogYesNo.h"
#include "ui/toolkit/effects/MaterialsCollection.h"

namespace {

constexpr float kMailHintLasts = 3;
constexpr int kSupportRights = 2;

}  // namespace

Ref<UIMail> UIMail::inst() { return PanelOf<UIMail>(); }

void UIMail::CloseToHub() {
  using enum GameState;
  Taps::CloseTo({MainMenu, Exploration, FightPvPWait_v02, FightTournament, Clan, ChampionshipEnter, ChampionshipRating,
                 ClanWar, ClanWarStatistic, Halloween, Rating, GoblinsRating, Goblins});
}

void UIMail::OnCreated() {
  VUL->SetTemplate<VULE_MailElement>("UIMail", "entry");
  VUL->onLoadDown.Add([this] { LoadAdditional(true); });
  VUL->onLoadUp.Add([this] { LoadAdditional(false); });
  Hear(inputChat->onSubmit, [this] { OnSubmit(); });
}

void UIMail::OnFrame() {
  downScrollBtn->SetActive(IsConversation() && VUL->isScrollNotInEnd());
  upScrollBtn->SetActive(!IsConversation() && VUL->isScrollNotInStart());
  bool isEmpty = VUL->listOfElements.empty();
  emptyNote->SetActive(isEmpty);
  scenery->color = Color::Hex(isEmpty ? 0xffffff : IsConversation() ? 0x606070 : 0xa8a8b8);  // words come first
}

// What it shows -------------------------------------------------------------------------------------------------------

std::int64_t UIMail::lastTimestamp() const {
  return lastPanelData ? std::max(lastPanelData->currentTimestamp, TimeTools::ServerTime) : 0;
}

void UIMail::Set(const PanelData& pdata, bool isLoading) {
  // This line and the next need the old page, so they must run before lastPanelData is replaced:
  // the comparison tells whether the view changes, and the unsent text is stored under the player
  // it was meant for.
  bool isOther = !CheckCurrentPosition(pdata);
  if (isOther && IsConversation()) begun[lastPanelData->targetId] = inputChat->Text();
  lastPanelData = pdata;
  VUL->scroll().contentPivot = IsConversation() ? ScrollView::ContentPivot::Bottom : ScrollView::ContentPivot::Top;
  if (isOther) {
    // A player without an unsent letter gets a new empty entry here, which clears the line of the
    // previous conversation's text.
    inputChat->SetText(begun[pdata.targetId]);
    inputChat->Select(false);
    // IsConversation now speaks of the new page: once the list itself is up, there is no left list
    // to go back to.
    if (!IsConversation()) lastPanelDataSaved.reset();
  }
  ShowFrame();
  // Load needs no more than this, because it restores the rows from saveData instead.
  if (isLoading) return;
  if (isOther) VUL->SetNull();
  for (const MessageList::Element& element : lastPanelData->listOfElements) VUL->ForceUpdateElement(element);
  for (const MessageList::Element& element : lastPanelData->listOfElements) VUL->AddElement(element);
}

void UIMail::ShowFrame() {
  const PanelData& page = *lastPanelData;
  labelTitle->SetText(IsConversation() ? Messages::OneLine(page.targetName) : Loc::Get(strDefaultTitle));
  labelEmpty->SetTerm(IsConversation() ? "Напишите первое письмо" : "Писем пока нет");
  online->SetActive(page.isOnline);
  objFooterMain->SetActive(!IsConversation());
  objFooterChat->SetActive(IsConversation());
  (IsConversation() ? upScrollBtn : downScrollBtn)->SetActive(false);
  labelFriend->SetTerm(page.isFriend ? "Из друзей" : "В друзья");
  labelBlackList->SetTerm(page.isBlackList ? "Разрешить" : "Запретить");
  MaterialsCollection::SetGrayScale({btnChat}, page.cantMessage);
  // Players with rights of 2 or more can't be put on the black list, so their button is dimmed;
  // OnChatBlackList still answers a tap with the reason.
  SetAlphaButton(*btnBlackList, page.targetRights < kSupportRights);
}

void UIMail::SetAlphaButton(Sprite& btn, bool isActive) {
  btn.color = Color::Hex(isActive ? 0xffffff : 0x808080);
  btn.alpha = isActive ? 1 : 0.35f;
}

void UIMail::SetJump(const PanelData& pdata, bool isForced) {
  lastPanelData = pdata;
  ShowFrame();
  for (const MessageList::Element& element : pdata.listOfElements) VUL->ForceUpdateElement(element);
  VUL->JumpTo(pdata.listOfElements, isForced);
}

void UIMail::OnSetNull() {
  lastPanelDataSaved.reset();
  VUL->SetNull();
}

void UIMail::LoadAdditional(bool isDown) {
  Queue("Player_Mail_add", [this, isDown] {
    if (!lastPanelData) return;
    const MessageList::Elements& known = VUL->listOfElements;
    // The list asks again from the page of its outermost row. A conversation asks for page 1 when
    // going down and counts back when going up: with 45 letters, 20 to a page and letter 26 the
    // oldest shown, PageBefore gives (45 - 26 + 1) / 20 + 1 = 2, the page with letter 25. An empty
    // view starts from page 1 too.
    int page = 1;
    if (!known.empty() && !IsConversation()) page = (isDown ? known.back() : known.front())->page;
    if (!known.empty() && IsConversation() && !isDown) page = lastPanelData->PageBefore(known.front()->id);
    RequestOf<MailRequest>()->SendAdditional(lastPanelData->targetId, page, false);
  });
}

// Ways ----------------------------------------------------------------------------------------------------------------

void UIMail::Save() {
  lastPanelDataSaved = lastPanelData;
  VUL->saveData.Save();
}

void UIMail::Load(const PanelData& pdata) {
  Set(pdata, true);
  VUL->saveData.UpdateList(pdata.listOfElements);
  VUL->saveData.Load();
}

void UIMail::OnBackButton() {
  PlayClose();
  // Back leads to the list only from a conversation with a saved list behind it; otherwise it
  // leaves the mail, passing over the mail and social menu states in the history.
  if (!IsConversation() || !lastPanelDataSaved)
    return StateMachine::CloseTo(StateHistory::GetLastStateExcept({GameState::Mail, GameState::SocialMenu}));
  Queue("Player_Mail", &MailRequest::SendAdditional, -1, VUL->saveData.pageToLoad(), true);
}

void UIMail::OnScrollBtnDown() { Queue("Player_Mail", &MailRequest::SendPersonalMailForced, lastPanelData->targetId); }
void UIMail::OnScrollBtnUp() { MailRequest::Open(); }

// The list of conversations -------------------------------------------------------------------------------------------

void UIMail::OnCheckAsRead() {
  PlayClick();
  UIDIalogYesNo::Ask(Loc::Get("read_all_mails"), [] { Queue("Player_Mail", &MailRequest::SetReadAll); });
}

void UIMail::OnDeleteReaded() {
  PlayClick();
  if (VUL->listOfElements.empty())
    return Bubble::Set(btnDeleteAll, Loc::Get("Нет переписок для удаления"), kMailHintLasts, Bubble::Up_HorizontalAuto);
  UIDIalogYesNo::Ask(Loc::Get("Вы действительно хотите удалить все переписки?"),
                     [] { Queue("Player_Mail", &MailRequest::SetDeleteAll); });
}

void UIMail::OnOpenFriendList() {
  PlayClick();
  FriendsListRequest::Open(FriendsListRequest::FRIEND);
}

// A conversation ------------------------------------------------------------------------------------------------------

void UIMail::ClearWriteLine(std::int64_t addressee, const std::string& sent) {
  // If another page is open, the stored text goes only when it still equals what was sent; words
  // changed since then stay for the next visit.
  if (IsWith(addressee)) Messages::ClearSent(*inputChat, sent);
  else if (begun[addressee] == sent) begun.erase(addressee);
}

void UIMail::BarWriting(const std::string& reason) {
  if (!IsConversation() || !object().IsActive()) return;
  // From here OnSubmit turns letters away with this reason, without asking the server, until
  // another page replaces this one.
  lastPanelData->cantMessage = true;
  lastPanelData->cantMessageReason = reason;
  ShowFrame();
  Messages::TellRefusal(reason, btnChat, kMailHintLasts);
}

bool UIMail::checkMessage() { return Messages::IsLongEnough(inputChat->Text(), btnChat, kMailHintLasts); }

void UIMail::OnSubmit() {
  PlayClick();
  if (!IsConversation()) return;
  if (lastPanelData->cantMessage)
    return Messages::TellRefusal(lastPanelData->cantMessageReason, btnChat, kMailHintLasts);
  if (checkMessage()) Queue("Player_Mail_Write", &MailRequest::SendWrite, lastPanelData->targetId, inputChat->Text());
}

void UIMail::OnShareDeck() { Messages::AddSquad(*inputChat, btnShareDeck); }

void UIMail::OnSmiles() {
  PlayClick();
  Messages::AddSmile(*inputChat);
}

void UIMail::OnChatDelete() {
  PlayClick();
  if (!IsConversation()) return;
  UIDIalogYesNo::Ask(Loc::Get("Вы действительно хотите удалить данную переписку?"),
                     [id = lastPanelData->targetId] { Queue("Player_Mail", &MailRequest::SendDeleteOne, id); });
}

void UIMail::OnChatBlackList() {
  if (!IsConversation() || lastPanelData->targetRights < kSupportRights)
    return AskToChange(FriendsListRequest::BLACKLISTED);
  PlayClick();
  Bubble::Set(btnBlackList, Loc::Get("black_list_add_lock"), kMailHintLasts, Bubble::Up_HorizontalAuto, {0, -30});
}

// Gives the flag itself, to read or to set; lastPanelData must hold a page.
bool& UIMail::IsOn(FriendsListRequest::ListType list) {
  return list == FriendsListRequest::FRIEND ? lastPanelData->isFriend : lastPanelData->isBlackList;
}

void UIMail::AskToChange(FriendsListRequest::ListType list) {
  PlayClick();
  if (!IsConversation()) return;
  const FriendsListRequest::Words& words = FriendsListRequest::WordsOf(list);
  bool wasOn = IsOn(list);  // a late answer may say otherwise before the player's
  UIDIalogYesNo::Ask(Loc::Get(wasOn ? words.askRemove : words.askAdd),
                     [this, list, wasOn, id = lastPanelData->targetId] {
                       // The question may be answered after another conversation has opened, and
                       // then the change is dropped. An id of 0 counts as a conversation elsewhere
                       // but is turned away here.
                       if (id > 0 && IsWith(id)) Change(list, wasOn);
                     });
}

void UIMail::Change(FriendsListRequest::ListType list, bool wasOn) {
  const FriendsListRequest::Words& words = FriendsListRequest::WordsOf(list);
  std::int64_t id = lastPanelData->targetId;
  // The flag turns before the answer comes, so the labels drawn by ShowFrame already offer the
  // opposite step. wasOn dates from the moment of the question, which is what the player agreed
  // to.
  IsOn(list) = !wasOn;
  if (wasOn) FriendsListRequest::Remove(list, id, FriendsListRequest::ChangeList);
  else FriendsListRequest::Add(list, id);
  ShowFrame();
  DialogAutoClose(FriendsListRequest::About(wasOn ? words.removed : words.added, lastPanelData->targetName), 2);
}

void UIMail::TakeBack(FriendsListRequest::ListType list, std::int64_t userId, bool wasOn) {
  StopRoutines();  // the good news may still be on its way
  UICommonDialog::Tell(Loc::Get("invalid_id"));
  // The refusal is told in any case, but the flag belongs to one player and is put back only while
  // that player's page is open.
  if (!IsWith(userId)) return;
  IsOn(list) = wasOn;
  ShowFrame();
}

Routine UIMail::DialogAutoClose(std::string text, float time) {
  co_await Seconds{0.1};
  UICommonDialog::Notice(text, time);
}
