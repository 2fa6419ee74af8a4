/*
 * Feeds an endless list with a made-up chat whose messages are computed from their ids, so nothing
 * is stored and the same id gives the same message each time. Opening shows the last page; when
 * the list asks for more at either end, a delayed answer adds the neighbouring page. Jumping goes
 * past that delay and adds its page at once. Each list element then lays itself out from the JSON
 * of its message.
 */
#include "harness/LongChat.h"

#include <algorithm>
#include <iterator>

#include <fmt/format.h>

namespace {

// The last name stands for the player: `Page` marks its messages as own.
constexpr const char* kAuthors[] = {"Ратибор", "Lynx", "Мирослава", "Old Tom", "Я"};
constexpr const char* kTexts[] = {
    "Привет всем!",
    "Кто сегодня идёт на босса? Нужны ещё двое, лучше с лекарем.",
    "gg",
    "Вчера выпала легендарная карта из обычного сундука, до сих пор не верю!",
    "Собрал новый отряд, и третий бой подряд заканчивается на последнем ударе. Что бы вы в нём поменяли?",
    "Has anybody beaten the third tower without a healer?",
    "Да, если поставить щитоносца первым.",
    "Спасибо за бой, это было красиво :)",
};

}  // namespace

void LongListMessage::Fill() {
  const JSONObject& message = elementData->response;
  bool isOwn = message.GetBoolean("own");
  author->SetText(message.GetString("author"));
  time->SetText(message.GetString("time"));
  text->SetText(message.GetString("text"));
  // The text decides the height: 100 units of text make a bubble of 160 and an element of 172.
  int height = text->Height() + 60;
  bubble->SetArt(isOwn ? "frames/tile-blue" : "frames/well");
  bubble->SetHeight(height);
  bubble->object().position.x = isOwn ? 40 : -40;
  GetMainWidget().SetHeight(height + 12);
}

void LongChat::OnCreated() {
  list->SetTemplate<LongListMessage>("LongChat", "message");
  list->onLoadUp.Add([this] { Answer(false); });
  list->onLoadDown.Add([this] { Answer(true); });
}

VandrelUnlimitedList::Elements LongChat::Page(int first, int last) {
  VandrelUnlimitedList::Elements page;
  // Ids outside 1 to `kMessages` are dropped, so a page at either end of the chat comes out short
  // or empty.
  for (int id = std::max(first, 1); id <= std::min(last, kMessages); ++id) {
    // Integer steps mix the authors: id 10 gives 70 / 3 = 23, and 23 % 5 = 3, "Old Tom".
    std::size_t author = static_cast<std::size_t>(id) * 7 / 3 % std::size(kAuthors);
    JSONObject message;
    message.Add("author", kAuthors[author]);
    message.Add("own", author + 1 == std::size(kAuthors));
    message.Add("time", fmt::format("#{}  {:02}:{:02}", id, id / 60 % 24, id % 60));
    message.Add("text", kTexts[static_cast<std::size_t>(id) * 5 / 2 % std::size(kTexts)]);
    page.push_back(std::make_shared<VandrelUnlimitedList::ElementData>(id, id / kPage, message));
  }
  return page;
}

void LongChat::Open() {
  list->SetNull();
  for (auto& message : Page(kMessages - kPage + 1, kMessages)) list->AddElement(message);
}

void LongChat::GoTo(int id) {
  // Beyond the newest loaded message the page ends with `id` and the list jumps to its bottom;
  // otherwise the page starts with `id` and it jumps to the top.
  bool isDown = id > list->GetMaxElementId();
  for (auto& message : isDown ? Page(id - kPage, id) : Page(id, id + kPage)) list->AddElementJump(message);
  list->Jump(isDown ? VandrelUnlimitedList::ToBottom : VandrelUnlimitedList::ToTop, true);
}

Routine LongChat::Answer(bool isDown) {
  co_await Seconds(delay);
  // Checked after the wait, since the list may have been emptied meanwhile and `front` needs an
  // element.
  if (list->listOfElements.empty()) co_return;
  int first = list->listOfElements.front()->id, last = list->GetMaxElementId();
  auto page = isDown ? Page(last + 1, last + kPage) : Page(first - kPage, first - 1);
  for (auto& message : page) list->AddElement(message);
  // A full page means there may be more. With 30 as the first id, the page asked for is -10 to 29,
  // which yields 29 messages, and the top is closed.
  if (std::ssize(page) == kPage) co_return;
  if (isDown) list->bootomCloseStatus = VandrelUnlimitedList::Waiting;
  else list->topCloseStatus = VandrelUnlimitedList::Closed;
}
