/*
 * Connects the social screens at startup level: it runs the forum and support wiring, announces
 * four panels, and fills two hooks that other modules call.
 */
#include "social/wiring.h"

#include "app/navigation/StateTable.h"
#include "app/popups/UIRateGame.h"
#include "clan/home/UIClan.h"
#include "net/Queue.h"
#include "social/chat/UIChat.h"
#include "social/chat/UIChatV2.h"
#include "social/forum/wiring.h"
#include "social/mail/MailRequest.h"
#include "social/mail/UIFriendsList.h"
#include "social/mail/UIMail.h"
#include "social/support/wiring.h"

void WireSocial() {
  WireForum();
  WireSupport();
  PanelPool::Announce<UIChat>();
  PanelPool::Announce<UIChatV2>();
  PanelPool::Announce<UIMail>();
  PanelPool::Announce<UIFriendsList>();

  // UIClan is asked only when InClan() holds, as && stops at the first false.
  StateCalls::all.isClanChat = [] { return UIChatV2::InClan() && UIClan::IsMyClan(); };
  UIRateGameReview::sendByMail = [](int reviewer, const std::string& text) {
    Queue("Player_Mail_Review", &MailRequest::SendWriteReview, reviewer, text);
  };
}
