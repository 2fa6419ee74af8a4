#include "practice/Http.h"

#include <httplib.h>
#include <poll.h>

#include <algorithm>
#include <atomic>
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

constexpr int kThreads = 32;
// For how long the server waits for the other side before it has the whole request and is rid of the answer. What moves
// makes good for waiting, and for some of what is still to come: a phone on a bad line may send pictures for minutes.
constexpr std::chrono::duration<double> kPatience{60}, kPatienceInACrowd{0.25}, kForAByte{1.0 / 4096}, kMostAhead{5};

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

/// A connection takes a thread, so idle ones give way as soon as others wait for one.
class Listener : public httplib::Server {
public:
  Listener() {
    new_task_queue = [this] {
      ::listen(svr_sock_, SOMAXCONN);  // the library lets five wait, and each further one for a second
      return new Threads(connections);
    };
  }

private:
  struct Threads : httplib::ThreadPool {
    std::atomic<int>& connections;

    explicit Threads(std::atomic<int>& connections) : ThreadPool(kThreads), connections(connections) {}
    void enqueue(std::function<void()> serve) override {
      ++connections;
      ThreadPool::enqueue([this, serve = std::move(serve)] {
        serve();
        --connections;
      });
    }
  };

  struct Connection : httplib::Stream {
    Listener& listener;
    socket_t line;
    std::chrono::duration<double> waited{};
    std::array<char, 16384> received;
    std::size_t taken = 0, end = 0;

    Connection(Listener& listener, socket_t line) : listener(listener), line(line) {}

    bool WaitFor(short event) {
      for (int ready = 0; ready == 0;) {
        auto began = std::chrono::steady_clock::now();
        pollfd state{line, event, 0};
        ready = poll(&state, 1, 50);
        waited += std::chrono::steady_clock::now() - began;
        if (ready < 0 || waited > listener.Patience()) return false;
      }
      return true;
    }

    ssize_t Moved(ssize_t length) {
      if (length > 0) waited = std::max(waited - length * kForAByte, -kMostAhead);
      return length;
    }

    bool is_readable() const override { return true; }
    bool is_writable() const override { return true; }
    ssize_t read(char* into, std::size_t size) override {
      if (taken == end) {
        ssize_t length = WaitFor(POLLIN) ? Moved(recv(line, received.data(), received.size(), MSG_DONTWAIT)) : -1;
        if (length <= 0) return length;
        taken = 0;
        end = length;
      }
      size = std::min(size, end - taken);
      std::copy_n(received.data() + taken, size, into);
      taken += size;
      return size;
    }
    ssize_t write(const char* from, std::size_t size) override {
      return WaitFor(POLLOUT) ? Moved(send(line, from, size, MSG_DONTWAIT | MSG_NOSIGNAL)) : -1;
    }
    void get_remote_ip_and_port(std::string&, int&) const override {}
    void get_local_ip_and_port(std::string&, int&) const override {}
    socket_t socket() const override { return line; }
  };

  std::chrono::duration<double> Patience() const {
    return connections > kThreads || svr_sock_ == INVALID_SOCKET ? kPatienceInACrowd : kPatience;
  }

  bool process_and_close_socket(socket_t line) override {
    Connection connection(*this, line);
    bool isClosed = false;
    bool isDone = process_request(connection, true, isClosed, nullptr);
    shutdown(line, SHUT_RDWR);
    close(line);
    return isDone;
  }

  std::atomic<int> connections = 0;  // served, or waiting for a thread
};

}  // namespace

Http::Http(Server& server, int wanted, const std::string& files)
    : server(server), listener(std::make_unique<Listener>()), port(wanted) {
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
