#include "practice/Http.h"

#include <httplib.h>

#include <algorithm>
#include <chrono>
#include <iostream>
#include <stdexcept>

#include "practice/Server.h"

namespace practice {
namespace {

constexpr std::size_t kLargestBody = (5 * 20 + 1) << 20;  // a ticket with five pictures of 20 MB
constexpr std::size_t kLargestForm = 8 << 20;             // without files, and still escaped
constexpr std::size_t kMostParts = 1000;
constexpr int kTooLarge = 413;

constexpr int kConnections = 128;  // at a time; each has a thread, also while it says nothing

Question ReadQuestion(const httplib::Request& request) {
  std::string_view target = request.target;
  auto mark = std::min(target.find('?'), target.size());
  return {request.path, ReadFields(target.substr(std::min(mark + 1, target.size())))};
}

/// False when the body is too large or broken. The library's own reading of a form takes no more than 8 KB, and error
/// reports carry whole answers.
bool ReadBody(const httplib::Request& request, const httplib::ContentReader& read, Question& question) {
  bool hasParts = request.is_multipart_form_data();
  std::size_t room = hasParts ? kLargestBody : kLargestForm;
  std::string body, *into = &body;
  auto append = [&](const char* data, std::size_t length) {
    if (length > room) return false;
    room -= length;
    into->append(data, length);
    return true;
  };
  auto beginPart = [&](const httplib::MultipartFormData& part) {
    if (part.filename.empty()) into = &question.form.emplace_back(part.name, "").second;
    else into = &question.files.emplace_back(Question::File{part.name, part.filename}).content;
    return question.form.size() + question.files.size() <= kMostParts;
  };
  if (hasParts) return read(beginPart, append);
  if (!read(append)) return false;
  question.form = ReadFields(body);
  return true;
}

}  // namespace

Http::Http(Server& server, int wanted, const std::string& files)
    : server(server), listener(std::make_unique<httplib::Server>()), port(wanted) {
  listener->Get(".*", [this](const httplib::Request& request, httplib::Response& response) {
    Answer(ReadQuestion(request), response);
  });
  listener->Post(
      ".*", [this](const httplib::Request& request, httplib::Response& response, const httplib::ContentReader& read) {
        Question question = ReadQuestion(request);
        if (ReadBody(request, read, question)) Answer(question, response);
        else response.status = kTooLarge;
      });
  listener->set_mount_point("/data", files);
  listener->set_payload_max_length(kLargestBody);
  listener->new_task_queue = [] { return new httplib::ThreadPool(kConnections); };
  listener->set_keep_alive_max_count(1);
  listener->set_keep_alive_timeout(1);  // seconds that a silent connection keeps its thread, and the server from ending
  // The library would share its port with a second server, and requests would go to either.
  listener->set_socket_options([](socket_t socket) {
    int yes = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  });
  if (wanted == 0) port = listener->bind_to_any_port("127.0.0.1");
  else if (!listener->bind_to_port("127.0.0.1", wanted)) port = -1;
  if (port < 0) throw std::runtime_error("the port is in use");
  thread = std::thread([this] { listener->listen_after_bind(); });
  while (!listener->is_running()) std::this_thread::yield();
}

Http::~Http() {
  {
    std::lock_guard lock(mutex);
    stopping = true;
  }
  stop.notify_all();
  listener->stop();
  thread.join();
}

void Http::Answer(const Question& question, httplib::Response& response) {
  Reply reply = server.Ask(question);
  if (!reply.failure.empty()) std::cerr << "The practice server failed at " << reply.failure << '\n';
  if (reply.delay > 0) {
    std::unique_lock lock(mutex);
    stop.wait_for(lock, std::chrono::duration<double>(reply.delay), [this] { return stopping; });
  }
  response.status = reply.status;
  if (!reply.dropped) return response.set_content(reply.text, "application/json; charset=utf-8");
  // The head promises more than ever comes, and the line closes.
  response.set_content_provider(1, "application/json",
                                [](std::size_t, std::size_t, httplib::DataSink&) { return false; });
}

}  // namespace practice
