#include "net/session/Pages.h"

#include "data/Conf.h"
#include "net/Exchange.h"
#include "net/Hooks.h"
#include "net/NetHelper.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

void InformationRequest::Send(const std::string& title, const std::string& tag, bool isBBCode, bool asState) {
  Show(tag, title, isBBCode, asState);
}

void InformationRequest::Send(const std::string& tag, bool isBBCode, bool asState) { Show(tag, {}, isBBCode, asState); }

Routine InformationRequest::Show(std::string tag, std::optional<std::string> title, bool isBBCode, bool asState) {
  Answer answer = co_await Exchange(NetHelper::With(Conf::Address("/api/help"), {{"infoKey", tag}}));
  if (!answer || !answer.ContainsKey("helpMessage")) co_return;

  std::string text = answer.GetString("helpMessage");
  std::string caption = title ? *title : answer.GetString("helpMessageTitle");
  if (asState) {
    StateMachine::SetState(GameState::Information);
    NetHooks::help.screen(caption, text, tag);
  } else if (text != tag) {
    NetHooks::help.popUp(caption, text, isBBCode, tag);
  } else {
    // The server has no such page.
    NetHooks::windows.showDialog(
        {.text = Loc::Get("invalid_id"), .ok = Loc::Get("Закрыть"), .onOk = Dialog::Close, .closeButton = true});
  }
}

void TimerRequest::Send() { Ask(); }

Routine TimerRequest::Ask() {
  co_await Exchange(Conf::Address("/api/main"), {.answered = Frees::Wait, .unanswered = Frees::Wait});
}

void CardBacksRequest::Send() { Load(); }

Routine CardBacksRequest::Load() {
  Answer answer =
      co_await Exchange(Conf::Address("/api/main/cardsBacks"), {.answered = Frees::Wait, .unanswered = Frees::Wait});
  if (answer) NetHooks::looks.cardBacks(answer.GetObject("userCardsBack").GetArray("cardsBacks"));
}

void AvatarsRequest::Send() { Load(); }

Routine AvatarsRequest::Load() {
  Answer answer =
      co_await Exchange(Conf::Address("/api/main/avatars"), {.answered = Frees::Wait, .unanswered = Frees::Wait});
  if (answer) NetHooks::looks.avatars(answer.GetArray("avatars"));
}
