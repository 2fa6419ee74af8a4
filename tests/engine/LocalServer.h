#pragma once

#include <httplib.h>

#include <atomic>
#include <chrono>
#include <string>
#include <thread>

/// A server of this test alone, on a free port of this device.
struct LocalServer {
  httplib::Server http;
  std::atomic<bool> isClosing = false;

  void Start() {
    http.set_keep_alive_max_count(1);  // so that it can stop at once
    port = http.bind_to_any_port("127.0.0.1");
    thread = std::thread([this] { http.listen_after_bind(); });
    while (!http.is_running()) std::this_thread::yield();
  }

  ~LocalServer() {
    isClosing = true;
    http.stop();
    if (thread.joinable()) thread.join();
  }

  std::string Address(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(port) + path; }

private:
  int port = 0;
  std::thread thread;
};

/// Polls like the game does; false when it will never be, for a busy machine may take long.
template <class Done>
bool Poll(Done isDone, double seconds = 120) {
  auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
  while (!isDone()) {
    if (std::chrono::steady_clock::now() > end) return false;
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return true;
}
