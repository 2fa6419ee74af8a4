/*
 * Refills the agreement window whenever it is enabled, and on OK raises the acceptance event
 * before hiding it.
 */
#include "screens/menu/settings/UIPrivacyPolicy.h"

#include "shell/EventList.h"
#include "text/Loc.h"

void UIPrivacyPolicy::Set() {
  text->SetText(Loc::Get("privacyPolicy_text"));
  // Measured after SetText: a text 600 high gives a frame of 972.
  frame->SetHeight(text->Height() + 372);
  TweenScale& scale = frame->object().GetOrAdd<TweenScale>();
  scale.from = {0.8f, 0.8f};
  scale.Restart();
}

void UIPrivacyPolicy::OnOK() {
  EventList::TermOfUseAccept.Raise();
  object().SetActive(false);
}
