#include "gallery/program/Processes.h"

#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <map>
#include <system_error>
#include <utility>

#include <fmt/format.h>

namespace gallery {
namespace {

/// Seconds that a process may take. Its own have half of that, so the one that hangs ends, and not who waits for it.
unsigned longest = 1600;

struct Running {
  int job;
  std::FILE* said;
};

Lines ReadAndClose(std::FILE* file) {
  std::rewind(file);
  Lines lines(1);
  for (int c; (c = std::fgetc(file)) != EOF;)
    if (c) lines.back() += static_cast<char>(c);
    else lines.emplace_back();
  lines.pop_back();
  std::fclose(file);
  return lines;
}

}  // namespace

std::vector<Lines> InProcesses(int jobs, int atOnce, const std::function<Lines(int job)>& work, Ending ending) {
  std::vector<Lines> results(jobs);
  std::map<pid_t, Running> running;
  auto waitForOne = [&] {
    int status = 0;
    auto ended = running.extract(wait(&status));
    if (!ended) return;
    Lines& lines = results[ended.mapped().job] = ReadAndClose(ended.mapped().said);
    if (WIFSIGNALED(status)) lines.push_back(fmt::format("the game was ended: {}", strsignal(WTERMSIG(status))));
    else if (status != 0) lines.push_back(fmt::format("the game ended with status {}", WEXITSTATUS(status)));
  };

  for (int job = 0; job < jobs; ++job) {
    while (std::ssize(running) >= atOnce) waitForOne();
    std::fflush(nullptr);
    std::FILE* said = std::tmpfile();
    // There is one thread, so no lock need be taken; the sanitizer would touch megabytes of them at a plain fork.
    pid_t child = said ? _Fork() : -1;
    if (child < 0) throw std::system_error(errno, std::generic_category(), "no further process");
    if (child == 0) {
      alarm(std::exchange(longest, longest / 2));
      for (const std::string& line : work(job)) std::fwrite(line.c_str(), 1, line.size() + 1, said);
      if (ending == Ending::Orderly) std::exit(0);
      std::fflush(nullptr);
      _exit(0);
    }
    running[child] = {job, said};
  }
  while (!running.empty()) waitForOne();
  return results;
}

}  // namespace gallery
