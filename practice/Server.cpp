#include "practice/Server.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <stdexcept>

#include <httplib.h>

#include "practice/Game.h"

bool Question::Has(std::string_view name) const {
  auto called = [&](const auto& field) { return field.first == name; };
  return std::ranges::any_of(form, called) || std::ranges::any_of(query, called);
}

std::string Question::Text(std::string_view name) const {
  for (const Fields* fields : {&form, &query})
    for (const auto& [field, value] : *fields)
      if (field == name) return value;
  return "";
}

int Question::Number(std::string_view name) const {
  std::string text = Text(name);
  int number = 0;
  std::from_chars(text.data(), text.data() + text.size(), number);
  return number;
}

Fields ReadFields(std::string_view text) {
  Fields fields;
  while (!text.empty()) {
    std::string_view piece = text.substr(0, text.find('&'));
    text.remove_prefix(std::min(text.size(), piece.size() + 1));
    if (piece.empty()) continue;
    auto equals = std::min(piece.find('='), piece.size());
    auto decode = [](std::string_view part) { return httplib::detail::decode_url(std::string(part), true); };
    fields.emplace_back(decode(piece.substr(0, equals)), decode(piece.substr(std::min(equals + 1, piece.size()))));
  }
  return fields;
}

namespace {

constexpr int kRememberedQuestions = 20'000;  // a game that is left open for a day asks more

Question ReadQuestion(const httplib::Request& request) {
  std::string_view target = request.target;
  auto mark = std::min(target.find('?'), target.size());
  return {request.path, ReadFields(target.substr(std::min(mark + 1, target.size()))), {}};
}

/// The library's own reading of a form takes no more than 8 KB; error reports carry whole answers.
Fields ReadForm(const httplib::Request& request, const httplib::ContentReader& read) {
  Fields form;
  std::string body;
  if (request.is_multipart_form_data()) {
    read(
        [&](const httplib::MultipartFormData& part) {
          form.emplace_back(part.name, "");
          return true;
        },
        [&](const char* data, std::size_t length) {
          form.back().second.append(data, length);
          return true;
        });
    return form;
  }
  read([&](const char* data, std::size_t length) {
    body.append(data, length);
    return true;
  });
  return ReadFields(body);
}

}  // namespace

struct PracticeServer::Http {
  httplib::Server server;
  std::thread listener;
  std::mutex mutex;
  std::condition_variable stop;
  bool stopping = false;

  void Wait(double seconds) {
    std::unique_lock lock(mutex);
    stop.wait_for(lock, std::chrono::duration<double>(seconds), [this] { return stopping; });
  }

  static void Send(const Reply& reply, httplib::Response& response) {
    response.status = reply.status;
    if (!reply.dropped) return response.set_content(reply.text, "application/json; charset=utf-8");
    // The head promises more than ever comes, and the line closes.
    response.set_content_provider(1, "application/json",
                                  [](std::size_t, std::size_t, httplib::DataSink&) { return false; });
  }
};

PracticeServer::PracticeServer(const std::string& dataFolder)
    : game(std::make_unique<PracticeGame>(dataFolder)), files(dataFolder + "/files") {}

PracticeServer::~PracticeServer() { Stop(); }

const std::string& PracticeServer::Start(int port) {
  Stop();
  http = std::make_unique<Http>();
  auto answer = [this](const Question& question, httplib::Response& response) {
    Reply reply = Ask(question);
    if (reply.delay > 0) http->Wait(reply.delay);
    Http::Send(reply, response);
  };
  http->server.Get(".*", [answer](const httplib::Request& request, httplib::Response& response) {
    answer(ReadQuestion(request), response);
  });
  http->server.Post(
      ".*", [answer](const httplib::Request& request, httplib::Response& response, const httplib::ContentReader& read) {
        Question question = ReadQuestion(request);
        question.form = ReadForm(request, read);
        answer(question, response);
      });
  http->server.set_mount_point("/data", files);
  http->server.set_keep_alive_max_count(1);  // an idle line would hold up Stop
  if (port == 0) port = http->server.bind_to_any_port("127.0.0.1");
  else if (!http->server.bind_to_port("127.0.0.1", port)) port = -1;
  if (port < 0) {
    http = nullptr;
    throw std::runtime_error("the practice server found no free port");
  }
  http->listener = std::thread([this] { http->server.listen_after_bind(); });
  while (!http->server.is_running()) std::this_thread::yield();
  address = "http://127.0.0.1:" + std::to_string(port);
  return address;
}

void PracticeServer::Stop() {
  if (!http) return;
  {
    std::lock_guard lock(http->mutex);
    http->stopping = true;
  }
  http->stop.notify_all();
  http->server.stop();
  http->listener.join();
  http = nullptr;
  address.clear();
}

std::string PracticeServer::Answer(std::string_view path, Fields query, Fields form) {
  return Ask({std::string(path), std::move(query), std::move(form)}).text;
}

bool PracticeServer::IsAboutFaults(const Question& question) {
  if (question.path == "/practice/none") return NoFaults(), true;
  if (question.path != "/practice/next") return false;
  std::string drop = question.Text("drop");
  Next({.path = question.Text("path"),
        .times = question.Has("times") ? question.Number("times") : 1,
        .delay = std::atof(question.Text("delay").c_str()),
        .drop = drop == "before"  ? Fault::Drop::BeforeEffect
                : drop == "after" ? Fault::Drop::AfterEffect
                                  : Fault::Drop::None,
        .error = question.Number("error"),
        .timeEnd = question.Number("timeEnd"),
        .status = question.Has("status") ? question.Number("status") : 200});
  return true;
}

Reply PracticeServer::Ask(const Question& question) {
  if (IsAboutFaults(question)) return {.text = "{}"};
  std::lock_guard lock(mutex);
  if (asked.size() >= kRememberedQuestions) asked.erase(asked.begin(), asked.begin() + kRememberedQuestions / 2);
  asked.push_back(question);
  Fault fault;
  if (!TakeFault(question, fault)) {
    Reply reply{.text = game->Answer(question)};
    game->Keep();
    return reply;
  }

  Reply reply{.status = fault.status, .dropped = fault.drop != Fault::Drop::None, .delay = fault.delay};
  if (fault.drop == Fault::Drop::BeforeEffect || fault.status >= 400) return reply;
  std::string text = fault.error ? game->Refusal(question, fault.error, fault.timeEnd) : game->Answer(question);
  if (!reply.dropped) reply.text = std::move(text);
  return reply;
}

void PracticeServer::Next(Fault fault) {
  std::lock_guard lock(mutex);
  faults.push_back(std::move(fault));
}

void PracticeServer::NoFaults() {
  std::lock_guard lock(mutex);
  faults.clear();
}

bool PracticeServer::TakeFault(const Question& question, Fault& fault) {
  auto found = std::ranges::find_if(
      faults, [&](const Fault& waiting) { return waiting.path.empty() || waiting.path == question.path; });
  if (found == faults.end()) return false;
  fault = *found;
  if (found->times > 0 && --found->times == 0) faults.erase(found);
  return true;
}

std::vector<Question> PracticeServer::Asked() const {
  std::lock_guard lock(mutex);
  return asked;
}

std::vector<std::string> PracticeServer::AskedPaths() const {
  std::lock_guard lock(mutex);
  std::vector<std::string> paths;
  for (const Question& question : asked) paths.push_back(question.path);
  return paths;
}

void PracticeServer::ForgetAsked() {
  std::lock_guard lock(mutex);
  asked.clear();
}
