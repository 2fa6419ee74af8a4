/*
 * Registers the forum's three panels and connects links in text to the forum. The `forum` and
 * `topic` links send a request at once, while `toForum`, `toTopic` and `toClan` leave a note with
 * `UIForum::NoteLink`. Entering the main menu clears `UIForum::linkData`.
 */
#include "social/forum/wiring.h"

#include <utility>

#include "net/Queue.h"
#include "shell/EventList.h"
#include "social/forum/ForumRequest.h"
#include "social/forum/UIForum.h"
#include "social/forum/UIForumCreationPanel.h"
#include "social/forum/UIForumCreationPollPanel.h"
#include "ui/text/LocalURL.h"

namespace {

ForumType LinkedForum(bool ofClan) { return ofClan ? ForumType::Clan : ForumType::Main; }
/// Players write links by hand; nothing has the id 0.
int LinkedId(std::int64_t id) { return std::in_range<int>(id) ? static_cast<int>(id) : 0; }

}  // namespace

void WireForum() {
  PanelPool::Announce<UIForum>();
  PanelPool::Announce<UIForumCreationPanel>();
  PanelPool::Announce<UIForumCreationPollPanel>();

  EventList::ChangeState.SubscribeForever([](GameState state) {
    if (state == GameState::MainMenu) UIForum::linkData.clear();
  });

  LocalURL::Calls& links = LocalURL::calls;
  links.forum = [](std::int64_t id, bool ofClan) {
    RequestOf<ForumRequest>()->SendForum(LinkedId(id), 1, true, false, LinkedForum(ofClan), !ofClan);
  };
  links.topic = [](std::int64_t id, bool ofClan) {
    RequestOf<ForumRequest>()->SendThread(LinkedId(id), 1, true, false, LinkedForum(ofClan));
  };
  links.toForum = [](std::int64_t id, bool ofClan) {
    // Members not named here keep their defaults, so a note tells just where its own link leads.
    UIForum::NoteLink({.forumType = LinkedForum(ofClan), .forumId = LinkedId(id)});
  };
  links.toTopic = [](std::int64_t id, bool ofClan) {
    UIForum::NoteLink({.forumType = LinkedForum(ofClan), .threadId = LinkedId(id)});
  };
  links.toClan = [](std::int64_t id) { UIForum::NoteLink({.lastClanId = LinkedId(id), .gameState = GameState::Clan}); };
}
