#include "World.h"

#include <gtest/gtest.h>

#include "data/Conf.h"
#include "data/Player.h"
#include "data/wiring.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/Http.h"
#include "engine/system/Window.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"
#include "engine/widgets/Touch.h"
#include "net/ActionManager.h"
#include "net/wiring.h"
#include "platform/wiring.h"
#include "practice/Game.h"
#include "practice/Server.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/text/VUILabel.h"
#include "ui/text/wiring.h"
#include "ui/toolkit/wiring.h"

namespace {

constexpr double kFrame = 1.0 / 60;

Object& RootOfUI() {
  if (Ref<UIRoot> present = UIRoot::First()) return present->object();
  return Scene::Root().AddChild("UI Root").Add<UIRoot>().object();
}

/// The nearest object of a name below another; of several equally near ones, one that shows.
Ref<Object> Nearest(Object& top, std::string_view name) {
  std::vector<Object*> level{&top};
  while (!level.empty()) {
    Ref<Object> hidden;
    std::vector<Object*> next;
    for (Object* object : level)
      for (const auto& child : object->RawChildren()) {
        if (child->name == name && child->IsActiveInScene()) return child.get();
        if (child->name == name && !hidden) hidden = child.get();
        next.push_back(child.get());
      }
    if (hidden) return hidden;
    level = std::move(next);
  }
  return nullptr;
}

}  // namespace

TestServer::TestServer() {
  Conf::server_api = "http://game.test";
  HttpStandIn::answer = [this](const HttpStandIn::Question& sent) -> HttpStandIn::Reply {
    std::string_view address = sent.address;
    address.remove_prefix(std::min(address.find('/', address.find("//") + 2), address.size()));
    std::size_t mark = std::min(address.find('?'), address.size());
    practice::Question question{std::string(address.substr(0, mark)),
                                practice::ReadFields(address.substr(std::min(mark + 1, address.size()))),
                                sent.form.Fields()};
    for (const HttpPart& part : sent.parts) question.form.emplace_back(part.name, part.data);
    asked.push_back(question.path);
    questions.push_back(question);

    auto& scripted = waiting[question.path];
    if (!scripted.empty()) {
      std::string text = std::move(scripted.front());
      scripted.pop_front();
      return {text, text.empty() ? "the line broke" : "", delay};
    }
    if (auto found = standing.find(question.path); found != standing.end()) return {found->second, "", delay};
    if (!practice) return {"{}", "", delay};
    practice::Reply reply = practice->Ask(question);
    std::string error = reply.dropped         ? "the line broke"
                        : reply.status >= 400 ? "HTTP " + std::to_string(reply.status)
                                              : "";
    return {reply.text, error, delay + reply.delay};
  };
}

TestServer::~TestServer() { HttpStandIn::answer = nullptr; }

practice::Server& TestServer::Practice(practice::Options options) {
  if (!practice) practice = std::make_unique<practice::Server>(std::move(options));
  return *practice;
}

World::World() : root((Clock::SetManual(), RootOfUI())) {
  Files::UseScratchFolders();
  Loc::AddTables("assets/texts");
  Loc::SetLanguage("Russian");
  Layout::translate = Loc::Label;
  WirePlatform();
  WireData();
  WireNet();
  WireRichText();
  WireToolkit();
  StateMachine::Create(root).object().GetOrAdd<ActionManager>();
}

World::~World() { Scene::Reset(); }

void World::LogIn() { Player::token = server.Practice().World().NewPlayer().token; }

World& World::Run(std::chrono::duration<double> time) {
  return Frames(static_cast<int>(time.count() / kFrame + 0.999));
}

World& World::Frames(int count) {
  for (int i = 0; i < count; ++i) {
    Clock::Advance(kFrame);
    Scene::Step();
    Scene::Clean();
  }
  return *this;
}

Ref<Object> World::Find(std::string_view path) {
  Ref<Object> found = Scene::Root();
  while (found && !path.empty()) {
    std::size_t end = std::min(path.find('/'), path.size());
    found = Nearest(*found, path.substr(0, end));
    path.remove_prefix(std::min(end + 1, path.size()));
  }
  return found;
}

Vec2 World::PlaceOf(std::string_view path) {
  Ref<Object> object = Find(path);
  if (!object) {
    ADD_FAILURE() << path << " is not there";
    return {-1, -1};
  }
  const Object* hidden = object.get();
  while (hidden && hidden->IsActive()) hidden = hidden->Parent();
  if (hidden) ADD_FAILURE() << path << " is hidden: " << hidden->Path() << " is not active";
  Ref<Collider> collider = object->GetBelow<Collider>(false);
  if (!collider || !collider->IsEnabled()) {
    ADD_FAILURE() << path << " can't be touched: it has no collider";
    return {-1, -1};
  }
  // A touch would only stop a list that is still gliding.
  Ref<ScrollView> list = collider->object().GetAbove<ScrollView>();
  for (int i = 0; list && list->IsMoving() && i < 300; ++i) Frames(1);
  Vec2 place = Window::SceneToPixel(collider->object().ToWorld(collider->LocalArea().Middle()));
  Ref<Object> hit = Touch::Hit(place);
  if (!hidden && !(hit && hit->IsBelow(*object)))
    ADD_FAILURE() << path << " can't be touched: "
                  << (hit ? "it lies under " + hit->Path() : "it is faded out, cut off or outside the screen");
  return place;
}

World& World::Press(std::string_view path) {
  finger = PlaceOf(path);
  Touch::ReportDown(finger);
  return Frames(1);
}

World& World::Release() {
  Touch::ReportUp(finger);
  return Frames(1);
}

World& World::Tap(std::string_view path) { return Press(path).Release(); }

World& World::Drag(std::string_view path, Vec2 way, double seconds) {
  Press(path);
  int steps = std::max(1, static_cast<int>(seconds / kFrame));
  Vec2 start = finger, pixels = way * (Window::PixelSize().y / root.Get<UIRoot>()->ActiveHeight());
  for (int i = 1; i <= steps; ++i) {
    finger = start + pixels * (static_cast<float>(i) / static_cast<float>(steps));
    Touch::ReportMove(finger);
    Frames(1);
  }
  return Release();
}

World& World::Type(std::string_view path, std::string_view text) {
  Tap(path);
  if (!Touch::WantsKeyboard()) ADD_FAILURE() << path << " takes no text";
  Touch::ReportText(text);
  return Frames(1);
}

World& World::Back() {
  Touch::ReportKey("back");
  return Frames(1);
}

std::string World::Text(std::string_view path) {
  Ref<Object> object = Find(path);
  if (!object) {
    ADD_FAILURE() << path << " is not there";
    return "";
  }
  if (Ref<TextInput> input = object->Get<TextInput>()) return input->Text();
  if (Ref<VUILabel> rich = object->Get<VUILabel>(); rich && rich->LineCount() > 0) return rich->PlainText();
  Ref<Label> label = object->GetBelow<Label>();
  return label ? label->PlainText() : "";
}

bool World::IsShown(std::string_view path) {
  Ref<Object> object = Find(path);
  if (!object || !object->IsActiveInScene()) return false;
  return !object->widget() || object->widget()->FinalAlpha() > 0.001f;
}
