/*
 * Turns the target of a link into a tap, and copies such links to the clipboard. CheckURLTag
 * splits the target into names and a value, finds the names in kLinks and wraps that entry's
 * opener, which runs only at the tap. An opener queues a request or opens a public page on the
 * device. WebPage makes a tap for a web address without the table. The copying functions share
 * Copy, and most of them first check the current screen.
 */
#include "ui/text/LocalURL.h"

#include <algorithm>
#include <charconv>
#include <optional>
#include <vector>

#include "base/Lines.h"
#include "data/Conf.h"
#include "net/Queue.h"
#include "net/session/Pages.h"
#include "platform/Device.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/LinkMarkup.h"
#include "text/ParseTools.h"

LocalURL::Calls LocalURL::calls;

namespace {

LocalURL::Calls& calls = LocalURL::calls;

// What opens for a number.

void TagPlayerInfo(std::int64_t id) {
  Queue("Player_Profile", [id] { calls.player(id); });
}

void OpenForum(std::int64_t id, bool ofClan) {
  calls.toForum(id, ofClan);
  Queue("Player_Forum", [id, ofClan] { calls.forum(id, ofClan); });
}

void OpenTopic(std::int64_t id, bool ofClan) {
  calls.toTopic(id, ofClan);
  Queue("Player_Forum", [id, ofClan] { calls.topic(id, ofClan); });
}

void TagOpenForum(std::int64_t id) { OpenForum(id, false); }
void TagOpenCalnForum(std::int64_t id) { OpenForum(id, true); }
void TagOpenTopic(std::int64_t id) { OpenTopic(id, false); }
void TagOpenCalnTopic(std::int64_t id) { OpenTopic(id, true); }

void TagClan(std::int64_t id) {
  calls.toClan(id);
  Queue("CLAN_FROM_PROFILE_REQUEST", [id] { calls.clan(id); });
}

void TagHelpInfo(const std::string& tag) {
  Queue("information", [tag] { RequestOf<InformationRequest>()->Send(tag, true, false); });
}

void TagModerators() {
  Queue("Moderators_List", [] { calls.moderators(); });
}

/// A public page of the game, by its name in the packaged settings.
void OpenPublicPage(const char* setting) {
  auto settings = Conf::LoadAppDataToDictionary();
  // A setting that is missing opens nothing.
  if (auto page = settings.find(setting); page != settings.end()) Device::OpenAddress(page->second);
}

void TagVK() { OpenPublicPage("page_vk"); }
void TagFB() { OpenPublicPage("page_fb"); }

/// What a link says, word by word: its names, and the value after the first of them.
struct Link {
  std::vector<std::string_view> names;
  std::string value;
};

/// A link with a broken number opens nothing.
template <class Open>
auto WithNumber(Open open) {
  return [open](const Link& link) {
    // The whole value has to be the number: "17" opens, while "17x", an empty value or one too
    // large for 64 bits does nothing.
    std::int64_t id = 0;
    auto [end, error] = std::from_chars(link.value.data(), link.value.data() + link.value.size(), id);
    if (error == std::errc() && end == link.value.data() + link.value.size()) open(id);
  };
}

struct Entry {
  std::vector<std::string_view> names;
  std::function<void(const Link&)> open;
};

// Names are compared as a whole list, so "forum" alone and "forum" with "clan" are different
// links, and the order of the entries doesn't matter. Taps keep a pointer to their entry, so the
// table has to live as long as they do.
const Entry kLinks[] = {
    {{"player"}, WithNumber(TagPlayerInfo)},
    {{"info"}, [](const Link& link) { TagHelpInfo(link.value); }},
    {{"moderators"}, [](const Link&) { TagModerators(); }},
    {{"forum"}, WithNumber(TagOpenForum)},
    {{"forum", "clan"}, WithNumber(TagOpenCalnForum)},
    {{"topic"}, WithNumber(TagOpenTopic)},
    {{"topic", "clan"}, WithNumber(TagOpenCalnTopic)},
    {{"clan"}, WithNumber(TagClan)},
    {{"vk"}, [](const Link&) { TagVK(); }},
    {{"fb"}, [](const Link&) { TagFB(); }},
};

TextContent::Tap WithClick(std::function<void()> open) {
  return std::make_shared<const std::function<void()>>([open = std::move(open)] {
    PlayClick();
    open();
  });
}

void Copy(const std::string& markup, Ref<Widget> button, Vec2 offset = {10, -10}) {
  PlayClick();
  Device::SetClipboard(markup);
  calls.copied(std::move(button), offset);
}

}  // namespace

TextContent::Tap LocalURL::CheckURLTag(std::string_view target) {
  // Names and values take turns: "forum=7=clan".
  Link link;
  // "forum=7=clan" gives the names "forum" and "clan" and the value "7". An empty name at the end
  // is dropped, so "forum=7=" is the same as "forum=7"; one with a value behind it stays and
  // matches nothing.
  std::vector<std::string_view> parts = Split(target, '=');
  for (std::size_t i = 0; i < parts.size(); i += 2)
    if (i == 0 || i + 1 < parts.size() || !parts[i].empty()) link.names.push_back(parts[i]);
  auto entry = std::ranges::find(kLinks, link.names, &Entry::names);
  // Not being in the table is no error: the markup reader may still try the target as a web page.
  if (entry == std::end(kLinks)) return nullptr;
  if (parts.size() > 1) link.value = parts[1];
  link.names.clear();  // they lie in the message
  // A known link with a bad number gets a tap too, which plays the click and opens nothing.
  return WithClick([entry, link = std::move(link)] { entry->open(link); });
}

TextContent::Tap LocalURL::WebPage(std::string_view address) {
  bool isWeb = ParseTools::IsTag(address, 0, "http://") || ParseTools::IsTag(address, 0, "https://");
  // The cast matters where char is signed: bytes of letters outside ASCII would be negative there
  // and count as odd. Spaces, control characters and 0x7f turn the address down.
  auto isOdd = [](char c) { return static_cast<unsigned char>(c) <= ' ' || c == 0x7f; };
  if (!isWeb || std::ranges::any_of(address, isOdd)) return nullptr;
  return std::make_shared<const std::function<void()>>([page = std::string(address)] { Device::OpenAddress(page); });
}

// Copies only while the profile is the current state, as the forum, topic and clan ones do with
// theirs; help and moderators copy in every state.
void LocalURL::OnCopyPlayerInfoURL(std::int64_t id, std::string_view name, Ref<Widget> button) {
  if (StateMachine::State() == GameState::Profile) Copy(LinkMarkup::Player(id, name), button, {-10, -10});
}

void LocalURL::OnCopyHelpInfoURL(std::string_view tag, std::string_view name, Ref<Widget> button) {
  Copy(LinkMarkup::Help(tag, name), button);
}

void LocalURL::OnCopyModeratorsInfoURL(Ref<Widget> button) { Copy(LinkMarkup::Moderators(), button); }

void LocalURL::OnCopyForumURL(std::int64_t id, std::string_view title, bool ofClan, Ref<Widget> button) {
  if (StateMachine::State() == GameState::Forum) Copy(LinkMarkup::Forum(id, title, ofClan), button);
}

void LocalURL::OnCopyTopicURL(std::int64_t id, std::string_view title, bool ofClan, Ref<Widget> button) {
  if (StateMachine::State() == GameState::Forum) Copy(LinkMarkup::Topic(id, title, ofClan), button);
}

void LocalURL::OnCopyClanURL(std::int64_t id, std::string_view name, Ref<Widget> button) {
  if (StateMachine::State() == GameState::Clan) Copy(LinkMarkup::Clan(id, name), button, {-10, -10});
}
