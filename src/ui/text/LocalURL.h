#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "base/Hook.h"
#include "data/DataPool.h"
#include "engine/widgets/Widget.h"
#include "ui/text/TextContent.h"

/// What links in messages lead to: "[url=player=17]Bob[/url]" opens Bob's profile. A link that isn't in the table is
/// none. The buttons that copy such a link stand here too.
class LocalURL {
public:
  /// The features open what is theirs, from the request queue.
  struct Calls {
    Hook<void(const DataPool::CardDataShort&)> card;  // a card's picture was tapped
    Hook<void(std::int64_t id)> player;
    Hook<void(std::int64_t id)> clan;
    Hook<void(std::int64_t id, bool ofClan)> forum;
    Hook<void(std::int64_t id, bool ofClan)> topic;
    Hook<void()> moderators;
    /// Before a forum, a topic or a clan is asked for: the forum notes the way back.
    Hook<void(std::int64_t id, bool ofClan)> toForum;
    Hook<void(std::int64_t id, bool ofClan)> toTopic;
    Hook<void(std::int64_t id)> toClan;
    /// Tells the player at the button that the link is on the clipboard.
    Hook<void(Ref<Widget> button, Vec2 offset)> copied;
  };
  static Calls calls;

  /// What a tap on a link does; none for a link that the game doesn't know. `target` is what follows "url=".
  static TextContent::Tap CheckURLTag(std::string_view target);
  /// The same for a page on the web.
  static TextContent::Tap WebPage(std::string_view address);

  // For buttons. Each works on the screen that it is about and does nothing elsewhere.
  static void OnCopyPlayerInfoURL(std::int64_t id, std::string_view name, Ref<Widget> button);
  static void OnCopyHelpInfoURL(std::string_view tag, std::string_view name, Ref<Widget> button);
  static void OnCopyModeratorsInfoURL(Ref<Widget> button);
  static void OnCopyForumURL(std::int64_t id, std::string_view title, bool ofClan, Ref<Widget> button);
  static void OnCopyTopicURL(std::int64_t id, std::string_view title, bool ofClan, Ref<Widget> button);
  static void OnCopyClanURL(std::int64_t id, std::string_view name, Ref<Widget> button);
};
