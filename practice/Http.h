#pragma once

#include <condition_variable>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

namespace httplib {
class Server;
struct Response;
}  // namespace httplib

namespace practice {

class Server;
struct Question;

/// Listens on this machine for as long as it lives, and hands what it hears to the server.
class Http {
public:
  /// Port 0 takes a free one. What lies in the folder `files` is handed out under /data.
  Http(Server& server, int port, const std::string& files);
  ~Http();

  int Port() const { return port; }

private:
  void Answer(const Question& question, httplib::Response& response);

  Server& server;
  std::unique_ptr<httplib::Server> listener;
  int port;
  std::thread thread;

  std::mutex mutex;
  std::condition_variable stop;  // ends the delays of faults
  bool stopping = false;
};

}  // namespace practice
