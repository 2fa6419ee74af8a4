/*
 * Runs the chat window for both the general and the clan's channel. Scrolling, reopening and the
 * duel switch queue reads through ChatRequestV2, and Set and SetJump merge pages into the message
 * list `VUL`, refreshing duel cards on the way. The list runs from the oldest message to the
 * newest, and the reading positions rely on that order. The write line has its own state: a reason
 * that bars writing, the player being answered, and an unfinished text kept for each channel. A
 * pending challenge of the player's own has to be withdrawn before Leave goes anywhere.
 */
#include "social/chat/UIChatV2.h"

#include <algorithm>

#include "base/Utf8.h"
#include "clan/home/UIClan.h"
#include "clan/requests/ClanRequest.h"
#include "competitions/clan_war/ClanWarData.h"
#include "data/Player.h"
#include "fight/lobby/duel/UIFriendlyFight.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "social/Messages.h"
#include "social/chat/ChatElement.h"
#include "social/chat/ChatRequestV2.h"
#include "social/chat/FriendlyFightItem.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/dialogs/UIFrame.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/layout/ScreenResizer.h"
#include "ui/toolkit/layout/ScreenTool.h"
#include "ui/toolkit/objects/VandrelToolsGlobal.h"

namespace {

constexpr float kChatHintLasts = 5;
constexpr const char* kWithdrawal = "WithdrawDuel";  // the question whether to

bool IsDuel(const MessageList::Element& element) { return element->response.ContainsKey("fight"); }

bool IsWarBeingPrepared() { return Player::is_clanWar && ClanWarData::Current().inPreparePhase(); }

}  // namespace

Ref<UIChatV2> UIChatV2::inst() { return PanelOf<UIChatV2>(); }
// `clanOfChannel` is 0 for the general chat. A clan war counts as the clan's chat whatever the
// channel.
bool UIChatV2::InClan() { return Player::is_clanWar || clanOfChannel != 0; }
bool UIChatV2::CanActiveActions() { return !Player::is_clanWar; }

void UIChatV2::OnCreated() {
  VUL->SetTemplate<ChatElement>("UIChatV2", "message");
  VUL->onLoadDown.Add([this] { LoadChatAdditional(true); });
  VUL->onLoadUp.Add([this] { LoadChatAdditional(false); });
  // A challenge can end while the player is still being asked whether to withdraw it; the question
  // then closes by itself.
  Hear(UIFriendlyFight::OnChanged, [this] {
    ShowDuelControls();
    bool isAsking = UICommonDialog::OpenType() == kWithdrawal;
    if (isAsking && !UIFriendlyFight::WaitingProcess()) UICommonDialog::HideDialog();
  });
  Hear(ScreenResizer::OnScreenResize, [this] { SetFrameSize(); });
  Hear(friendlyFightToggle->onChange, [this](bool) { OnSetHideFriendlyFight(); });
  Hear(inpText->onSubmit, [this] { OnSend(); });
}

void UIChatV2::OnEnabled() {
  ShowDuelControls();
  SetTitle();
  SetFrameSize();
  // A list kept from an earlier visit is caught up on the first frame. SetNull clears the flag, so
  // a list emptied before that frame starts no such read.
  isListOld = !VUL->listOfElements.empty();
}

void UIChatV2::OnFrame() {
  if (std::exchange(isListOld, false)) LoadChatAdditional(true);
  // Deleting the text down to one character also drops the player being answered, so a new text
  // isn't sent as an answer.
  if (utf8text::Length(inpText->Text()) <= 1) answerId = 0;
  downScrollBtn->SetActive(VUL->isScrollNotInEnd());
  emptyNote->SetActive(VUL->listOfElements.empty());
  if (timeToUpdateTimers.Every(15))
    for (const Ref<ChatRow>& row : VUL->object().GetAllBelow<ChatRow>()) row->UpdateTimer();
}

// What it shows -------------------------------------------------------------------------------------------------------

void UIChatV2::Set(const PanelData& pdata) {
  SetCantWrite(pdata.cantWrite);
  ShowDuelControls();
  UpdateDuels(pdata);
  for (const MessageList::Element& element : pdata.listOfElements) VUL->AddElement(element);
  SetTitle();
  SetFrameSize();
  playersCounter->SetText(std::to_string(pdata.onlineCount));
}

void UIChatV2::SetJump(const PanelData& pdata, bool isForced) {
  UpdateDuels(pdata);
  MessageList::Elements page = pdata.listOfElements;
  // A sender's fresh online state is copied to all known messages of the same sender, so older
  // lines don't contradict the new one.
  for (const MessageList::Element& fresh : page) {
    for (const MessageList::Element& known : VUL->listOfElements)
      if (known->response.GetLong("userId") == fresh->response.GetLong("userId"))
        known->response.Add("online", fresh->response.GetBoolean("online"));
    MessageList::OnRefreshOnline(fresh);
  }
  // The last known message may have been deleted. A page that reaches back to its place still goes on from it.
  if (int last = VUL->GetMaxElementId(); last >= 0) {
    auto isLast = [last](const MessageList::Element& element) { return element->id == last; };
    auto isOlder = [last](const MessageList::Element& element) { return element->id < last; };
    // Say the last known id is 500 and a full page of 30 lacks it. If the page also holds 480, it
    // spans the gap and the known message is added. If it starts at 510, messages between may be
    // unread, so nothing is added. A page below 30 counts as reaching back in any case.
    bool reaches = std::ssize(page) < ChatRequestV2::elementsPerRequest || std::ranges::any_of(page, isOlder);
    if (reaches && std::ranges::none_of(page, isLast)) page.push_back(VUL->listOfElements.back());
  }
  VUL->JumpTo(page, isForced);
}

void UIChatV2::UpdateDuels(const PanelData& pdata) {
  for (const MessageList::Element& element : pdata.listOfElements) {
    if (!IsDuel(element)) continue;
    // Noted from the page itself, so the cancel button's target doesn't depend on a card having
    // been filled.
    FriendlyFightItem::NoteOwnChallenge(element->response);
    VUL->ForceUpdateElement(element);
  }
}

void UIChatV2::SetNull() {
  // Both fields describe the list being emptied: how far it was read, and that it needs catching
  // up.
  readDownTo = 0;
  isListOld = false;
  VUL->SetNull();
}

// False means the list doesn't hold the message, and nothing has changed.
bool UIChatV2::Remove(int messageId) {
  MessageList::Element element = VUL->Find(messageId);
  if (!element) return false;
  VUL->DeleteElement(element, false);
  VUL->CheckForceDeleting();
  return true;
}

void UIChatV2::SetTitle() { title->SetTerm(InClan() ? "Чат клана" : "Чат"); }

void UIChatV2::SetFrameSize() {
  GameState state = StateMachine::State();
  bool isWar = state == GameState::ChatClanWar || state == GameState::FightClanWar ||
               state == GameState::ClanWarPrepareLog || IsWarBeingPrepared();
  // Height beyond the wide layout goes into the frame: 100 units more make it 1125 tall, or 1078
  // in a war.
  int longer = static_cast<int>(ScreenTool::ScreenSaveAreaHeight() - ScreenTool::WideScreenHeight);
  float middle = (ScreenTool::ScreenSafeAreaTopPosition() + ScreenTool::ScreenSafeAreaBottomPosition()) / 2;
  frame->object().position = {0, middle - (isWar ? 81 : 32)};
  frame->SetSize(isWar ? 600 : 566, (isWar ? 978 : 1025) + longer);
  for (const Ref<Object>& usual : {closeButton, returnButton, usualHeader}) usual->SetActive(!isWar);
  clanWarHeader->SetActive(isWar);
  frame->object().GetOrAdd<UIFrame>().showButtons = !isWar;
}

// Stores the unfinished text and its addressee under the channel being left and brings back those
// of the new one; a channel without an entry starts empty. The messages are not touched, so
// emptying the list is up to the caller.
void UIChatV2::OpenChannel(int clan) {
  if (clan == clanOfChannel) return;
  begun[clanOfChannel] = {inpText->Text(), answerId};
  clanOfChannel = clan;
  inpText->SetText(begun[clan].text);
  answerId = begun[clan].answerId;
}

void UIChatV2::LoseClanChat() {
  if (!InClan()) return;
  // The list goes first, as OpenChannel leaves it alone. Only a player in one of the two chat
  // states is sent to the menu; on other screens the state stays.
  SetNull();
  OpenChannel(0);
  GameState state = StateMachine::State();
  if (state == GameState::Chat || state == GameState::ChatClanWar) StateMachine::SetState(GameState::MainMenu);
}

// More messages -------------------------------------------------------------------------------------------------------

void UIChatV2::LoadChatAdditional(bool isDown) {
  constexpr int kNewerPerRequest = 40;
  // Start and channel are worked out when the queue runs this, so a read that had to wait goes by
  // the list as it is then. Reading up from an empty list sends nothing, while reading down starts
  // from 0, the newest page.
  Queue("Player_Chat_add", [this, isDown] {
    Ref<ChatRequestV2> request = RequestOf<ChatRequestV2>();
    if (isDown) request->Send(ReadDownFrom(), true, ChatRequestV2::Update, InClan(), kNewerPerRequest);
    else if (!VUL->listOfElements.empty())
      request->Send(VUL->listOfElements.front()->id, false, ChatRequestV2::Update, InClan());
  });
}

int UIChatV2::GetFirstDuelIndex() const {
  const MessageList::Elements& known = VUL->listOfElements;
  // Without a duel the search ends at the size, and the minimum turns that into the newest
  // message: with 5 messages, min(5, 4) is 4. An empty list gives -1, so the caller must rule that
  // out first.
  int first = static_cast<int>(std::ranges::find_if(known, IsDuel) - known.begin());
  return std::min(first, static_cast<int>(known.size()) - 1);
}

/// From the oldest duel on, so that the cards follow their duels. When that lies more than a page back, the next read
/// goes on with the next duel that can still change, or else with the newest message.
int UIChatV2::ReadDownFrom() const {
  const MessageList::Elements& known = VUL->listOfElements;
  if (known.empty()) return 0;
  if (readDownTo == 0) return known[GetFirstDuelIndex()]->id;
  // Say the oldest duel is 110 and a full page has reached 149. An unfinished duel at 170 makes
  // the next read start there, skipping what lies between; without one it starts at the newest
  // message. Finished duels are passed over here because their cards no longer change.
  auto next = std::ranges::find_if(known, [this](const MessageList::Element& element) {
    return element->id > readDownTo && IsDuel(element) &&
           element->response.GetObject("fight").GetInt("status") != FriendlyFightItem::Finished;
  });
  return (next == known.end() ? known.back() : *next)->id;
}

// A full page may have stopped short of the end, so its highest id is kept for ReadDownFrom. A
// page that isn't full has reached the end, and 0 makes the next read start from the oldest duel
// again.
void UIChatV2::NoteReadDown(const PanelData& pdata, bool isFull) {
  readDownTo = 0;
  if (!isFull) return;
  for (const MessageList::Element& element : pdata.listOfElements) readDownTo = std::max(readDownTo, element->id);
}

// Writing -------------------------------------------------------------------------------------------------------------

void UIChatV2::SetCantWrite(std::optional<std::string> reason) {
  // Having a reason at all is what bars writing, even an empty one; no value means the player may
  // write. The button then takes the input's place.
  stringCantWrite = std::move(reason);
  inpText->SetActive(!stringCantWrite);
  inputButton->SetActive(stringCantWrite.has_value());
  SetSubmitButtonColor();
}

void UIChatV2::SetSubmitButtonColor() { MaterialsCollection::SetGrayScale({wgtOnSubmit}, stringCantWrite.has_value()); }

// More than a question: when writing is barred, it also empties the line and shows the refusal.
bool UIChatV2::checkCanWrite() {
  if (stringCantWrite) ShowCantMessage();
  return !stringCantWrite;
}

bool UIChatV2::checkMessage() { return Messages::IsLongEnough(inpText->Text(), wgtOnSubmit, kChatHintLasts); }

void UIChatV2::ShowCantMessage() {
  inpText->SetText("");
  Messages::TellRefusal(stringCantWrite.value_or(""), wgtOnSubmit, kChatHintLasts);
}

void UIChatV2::BarWriting(const std::string& reason) {
  SetCantWrite(reason);
  // With the chat closed only the state changes, and the refusal is shown at the next attempt to
  // write.
  if (object().IsActive()) ShowCantMessage();
}

void UIChatV2::ClearWriteLine(const std::string& sent) {
  // The addressee goes only together with the text that was sent, so a line begun since then keeps
  // its own.
  if (Messages::ClearSent(*inpText, sent)) return void(answerId = 0);
  for (auto& [clan, line] : begun)
    if (line.text == sent) line = {};  // the player has gone to another chat meanwhile
}

void UIChatV2::BeginAnswer(std::int64_t playerId, const std::string& name) {
  if (!checkCanWrite()) return;
  PlayClick();
  // The ", " after the name leaves at least two characters in the line, which keeps OnFrame from
  // dropping the addressee at once.
  answerId = playerId;
  inpText->SetText(name + ", ");
  VandrelToolsGlobal::InputSelectToEnd(*inpText);
}

void UIChatV2::OnSend() {
  PlayClick();
  // Text, addressee and channel are read at the tap, so changing the channel afterwards doesn't
  // redirect the message. The line keeps its text here; ClearWriteLine empties it when given what
  // was sent.
  if (checkCanWrite() && checkMessage())
    Queue("Player_Chat_Post", &ChatRequestV2::SendMessageChat, inpText->Text(), answerId, InClan());
}

void UIChatV2::OnAddCards() {
  if (checkCanWrite()) Messages::AddSquad(*inpText, wgtOnSubmitCards);
  else PlayClick();
}

void UIChatV2::OnSmiles() {
  PlayClick();
  Messages::AddSmile(*inpText);
}

// Reads the newest page instead of just scrolling, since the loaded list may end before it.
void UIChatV2::OnScrollBtn() { ChatRequestV2::Open(InClan()); }

void UIChatV2::Leave(bool goesBack) {
  // Agreeing here only withdraws the challenge; leaving takes another tap.
  if (UIFriendlyFight::WaitingProcess()) return ShowDuelAlert();
  PlayClose();
  // `goesBack` matters for the general chat alone; the clan's chat leads to the war's fight or to
  // the clan.
  if (!InClan()) return StateMachine::SetState(goesBack ? GameState::CommunicationPanel : GameState::MainMenu);
  if (Player::inFight && Player::is_clanWar) return StateMachine::SetState(GameState::FightClanWar);
  StateHistory::RemoveState(GameState::Chat);  // the valley would lead back here
  // After a duel, or a restart, the player may be here without having been in the clan's valley.
  if (UIClan::IsMyClan()) StateMachine::SetState(GameState::Clan);
  else ClanRequest::Open("CLAN_AFTER_CHAT", 0);
}

// Duels ---------------------------------------------------------------------------------------------------------------

void UIChatV2::ShowDuelControls() {
  friendlyFightObject->SetActive(CanActiveActions());
  friendlyFightButtonGo->SetActive(!UIFriendlyFight::WaitingProcess());
  friendlyFightButtonCancel->SetActive(UIFriendlyFight::WaitingProcess());
  friendlyFightToggle->SetValue(UIFriendlyFight::isShowDuelMessages, false);
}

void UIChatV2::OnFriendlyFight() {
  PlayClick();
  // A silenced player can't challenge either. checkCanWrite is called for the refusal it shows,
  // and the duel window stays closed whatever it returns.
  if (Player::ban.silence) {
    checkCanWrite();
    return;
  }
  PanelOf<UIFriendlyFight>()->Set();
  StateMachine::SetState(GameState::FriendlyFight);
}

void UIChatV2::OnFriendlyFightCancel() {
  PlayClick();
  UIFriendlyFight::RemoveOwnRequest();
}

void UIChatV2::OnSetHideFriendlyFight() {
  ShowDuelControls();  // the switch has flipped under the finger, but nothing is decided yet
  if (UIFriendlyFight::WaitingProcess())
    return ShowDuelAlert([] {
      // The wait is ended before the switch flips, because SetHideFriendlyFight redraws the duel
      // buttons from that state.
      UIFriendlyFight::SetWaitingProcess(false);
      inst()->SetHideFriendlyFight();
    });
  PlayClick();
  SetHideFriendlyFight();
}

void UIChatV2::SetHideFriendlyFight() {
  bool shows = UIFriendlyFight::isShowDuelMessages = !UIFriendlyFight::isShowDuelMessages;
  ShowDuelControls();
  Bubble::Set(friendlyFightToggle,
              Loc::Get(shows ? "Дружеские бои показываются" : "Дружеские бои будут скрываться в чате"), 3,
              Bubble::UpLeft, {0, 10});
  // The chat is opened anew from its newest page after the setting has changed.
  ChatRequestV2::Open(InClan());
}

void UIChatV2::ShowDuelAlert(std::function<void()> yes_action) {
  PlayClick();
  // The challenge may have ended while the question was open, so the wait is checked again and
  // nothing is withdrawn twice. The follow-up action runs in either case.
  auto withdraw = [yes_action = std::move(yes_action)] {
    if (UIFriendlyFight::WaitingProcess()) UIFriendlyFight::RemoveOwnRequest();
    if (yes_action) yes_action();
  };
  // Marks the dialog as this question, which is how the listener in OnCreated knows that it may
  // close it.
  UICommonDialog::OpenType(kWithdrawal);
  UICommonDialog::Confirm(Loc::Get("Отменить дуэль?"), withdraw);
}
