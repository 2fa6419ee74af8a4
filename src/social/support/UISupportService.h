#pragma once

#include <optional>
#include <string>

#include "base/Event.h"
#include "engine/widgets/Controls.h"
#include "shell/StateMachine.h"
#include "social/MessageList.h"
#include "social/support/Attachments.h"
#include "social/support/SupportData.h"

/// What the list of tickets and a ticket's messages have in common: pages that come from the server, and two buttons
/// that lead back to the first of them.
class SupportPagedView : public Component {
public:
  Ref<MessageList> VUL;
  Ref<Object> ScrollDownBtn, ScrollUpBtn;
  FIELDS(SupportPagedView, VUL, ScrollDownBtn, ScrollUpBtn, OnScrollBtnDown, OnScrollBtnUp)

  void OnCreated() override;
  void OnFrame() override;

  /// Known entries are renewed, the others added. Throws for data of the other view.
  virtual void SetData(const SupportData& data);
  /// The same, and the list goes to the newest of them.
  void SetJump(const SupportData& data, bool isForced);
  /// The first pages, in place of all that was there.
  void Refill(const SupportData& data);
  /// The answer to a list that has asked for more.
  void AddPages(const SupportData& data, int page);
  void SetNull();

protected:
  explicit SupportPagedView(bool showsTicket) : showsTicket(showsTicket) {}
  virtual int PageToLoad(bool isDown) const = 0;
  void SetEnds(const SupportData& data, int page);

  std::optional<SupportData> panelData;

private:
  void Renew(const SupportData& data);
  void LoadAdditional(bool isDown);
  void OnScrollBtnDown() { Reload(); }
  void OnScrollBtnUp() { Reload(); }
  void Reload();

  bool showsTicket;
};

/// The player's tickets, each with its last message.
class UISupportTicketList : public SupportPagedView {
public:
  UISupportTicketList() : SupportPagedView(false) {}

  Ref<Widget> scenery;  // in the room that a few tickets leave
  FIELDS(UISupportTicketList, scenery)

  void OnFrame() override;

  /// Before the server confirms it: the ticket is read, and this may be its last message.
  void PreemptivelyUpdateLastMessage(int ticketId, const std::optional<std::string>& message);

private:
  int PageToLoad(bool isDown) const override;
};

/// One ticket's messages, the newest lowest, and the line to write the next one in.
class UISupportDialog : public SupportPagedView {
public:
  UISupportDialog() : SupportPagedView(true) {}

  Ref<TextInput> MessageInput;
  Ref<Button> SendBtn;
  Ref<Object> WaitIndicator, InputPanel, NoInputPanel;
  Ref<UIAttachmentsPanel> AttachmentsPanel;
  FIELDS(UISupportDialog, MessageInput, SendBtn, WaitIndicator, InputPanel, NoInputPanel, AttachmentsPanel,
         OnSendButtonPress, OnClosedTicketInputPress, OnDeleteTicket)

  Event<std::string> OnSendMessageAction;

  void OnEnabled() override { ShowHideSendButtonOrLoadingIndicator(false); }

  std::optional<int> ShownTicket() const;
  void SetData(const SupportData& data) override;
  void ShowSent(const SupportData& data);
  /// The beginners' talk has become this ticket.
  void GoOnAs(int ticketId);

private:
  int PageToLoad(bool isDown) const override;
  void ShowHideChatInputPanel(bool canPost);
  void ShowHideSendButtonOrLoadingIndicator(bool isSending);
  SupportLetter Letter() const;
  /// What has been written since then stays.
  void ClearWriting(const SupportLetter& sent);
  void OnSendButtonPress();
  void OnClosedTicketInputPress();
  void OnDeleteTicket();

  std::optional<int> writingFor;  // the ticket that the line's text is meant for
};

/// The support: a greeting for a player without tickets, the list of tickets, or one of them.
class UISupportService : public Component, public UIPopUpWindow {
public:
  using PanelData = SupportData;

  Ref<Object> SupportIntro;
  Ref<UISupportTicketList> TicketList;
  Ref<UISupportDialog> SupportDialog;
  FIELDS(UISupportService, SupportIntro, TicketList, SupportDialog, OnFind, OnAsk, OnReturn, OnClose)

  static Ref<UISupportService> inst() { return PanelOf<UISupportService>(); }

  void OnCreated() override;
  void OnEnabled() override { ShowAtOnce(); }

  void ShowTickets(const SupportData& data);
  void ShowTicket(const SupportData& data);

private:
  void ShowSupportIntro() { ShowView(*SupportIntro); }
  void ShowTicketList() { ShowView(TicketList->object()); }
  void ShowSupportDialog() { ShowView(SupportDialog->object()); }
  void ShowView(Object& view);
  void ShowAtOnce();
  void OnFind();
  void OnAsk();
  void OnReturn();
  void OnClose();

  Ref<Object> shownView;
};
