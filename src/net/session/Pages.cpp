/*
 * Fetches a help text by its tag and shows it as a screen, a pop-up or, for an unknown page, a
 * dialog. Both forms of Send end in Show, which stops silently if the answer fails, lacks the
 * message or arrives after the screen has changed.
 */
#include "net/session/Pages.h"

#include "net/Exchange.h"
#include "net/Hooks.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

void InformationRequest::Send(const std::string& title, const std::string& tag, bool isBBCode, bool asState) {
  Show(tag, title, isBBCode, asState);
}

void InformationRequest::Send(const std::string& tag, bool isBBCode, bool asState) { Show(tag, {}, isBBCode, asState); }

// Takes its strings by value, because the coroutine goes on after the caller's own are gone.
Routine InformationRequest::Show(std::string tag, std::optional<std::string> title, bool isBBCode, bool asState) {
  Answer answer = co_await Exchange(Get("/api/help", {{"infoKey", tag}}), kRead);
  if (!answer || !answer.ContainsKey("helpMessage") || StateMachine::HasScreenChanged()) co_return;

  std::string text = answer.GetString("helpMessage");
  // Only a title that was not given falls back on the server's; an empty one is shown as it is.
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

Routine TimerRequest::Send() { co_await Exchange(Get("/api/main"), kRead); }
