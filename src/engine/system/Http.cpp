#include "engine/system/Http.h"

#include <curl/curl.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <mutex>
#include <thread>

#include "engine/scene/Clock.h"
#include "engine/system/Files.h"

namespace {

using Time = std::chrono::steady_clock::time_point;

// The accessors return references, so they need an empty text that outlives the call.
const std::string kNothing;

/// "https://game.test:81" of an address, without a port that goes without saying.
std::string_view ServerOf(std::string_view address) {
  std::size_t host = address.find("://");
  if (host == address.npos) return address;
  std::string_view server = address.substr(0, address.find_first_of("/?#", host + 3));
  std::string_view usual = server.starts_with("https:") ? ":443" : ":80";
  if (server.ends_with(usual)) server.remove_suffix(usual.size());
  return server;
}

/// A proxy would look for such a server on its own machine.
bool IsOnThisMachine(std::string_view address) {
  std::string_view server = address.substr(address.find(':') + 1);
  return server.starts_with("//127.") || server.starts_with("//localhost") || server.starts_with("//[::1]");
}

}  // namespace

// The state of one transfer, shared by the caller's handle and the network thread. The request
// fields are filled before the exchange is queued; after that the caller's side touches only the
// atomics until isDone is set. It must stay at one address while it runs, since curl holds
// pointers to it and to its form.
struct HttpTransfer::Exchange {
  std::string address;
  bool isPost = false;
  std::string form;
  std::vector<HttpPart> parts;
  HttpOptions options;

  std::atomic<bool> isReleased = false;
  std::atomic<double> progress = 0;
  std::atomic<bool> isDone = false;  // from here on the main thread reads the two below
  std::string error;
  std::string body;
  // Compared with Clock::Real(); a network transfer leaves it at 0.
  double due = 0;  // a stand-in takes its time too

  // The network thread's own.
  CURL* easy = nullptr;
  curl_mime* mime = nullptr;
  curl_slist* headers = nullptr;
  std::FILE* file = nullptr;
  long long received = 0;
  long long moved = 0;
  // Counts from the making of the exchange, so time spent queued and connecting is part of the
  // first standstill.
  Time lastMove = std::chrono::steady_clock::now();

  void Open();
  void Close(CURLcode code);

  static std::size_t Receive(const char* bytes, std::size_t, std::size_t size, void* exchange);
  static int BeforeAsking(void* exchange, char*, char*, int, int);
  static int Watch(void* exchange, curl_off_t total, curl_off_t down, curl_off_t, curl_off_t up);
};

/// One thread that moves all transfers, so that the game never waits for a server, a name look-up or a TLS handshake.
class HttpNetwork {
public:
  using Exchange = HttpTransfer::Exchange;

  static HttpTransfer Start(std::shared_ptr<Exchange> exchange) {
    static HttpNetwork network;
    HttpTransfer transfer;
    // The caller gets a second shared pointer with its own count, whose deleter frees nothing but
    // sets isReleased. The deleter holds the real pointer, and so does the network thread, so the
    // exchange outlives the caller's last copy until curl is finished with it.
    auto release = [exchange](Exchange*) { exchange->isReleased = true; };
    transfer.exchange = std::shared_ptr<Exchange>(exchange.get(), release);
    std::lock_guard lock(network.mutex);
    network.waiting.push_back(std::move(exchange));
    // An idle thread may be sleeping for up to a minute; this wakes it. It is the one multi call
    // that curl allows from another thread.
    curl_multi_wakeup(network.multi);
    return transfer;
  }

private:
  HttpNetwork() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi = curl_multi_init();
    // Started last, when the multi handle and all members exist.
    thread = std::thread([this] { Run(); });
  }

  ~HttpNetwork() {
    // The flag comes before the wake-up, or the thread could go back to sleep without seeing it.
    // The multi handle may go only after the join, because the thread uses it to the end.
    isEnding = true;
    curl_multi_wakeup(multi);
    thread.join();
    curl_multi_cleanup(multi);
  }

  void Run() {
    while (!isEnding) {
      Begin();
      int running = 0;
      curl_multi_perform(multi, &running);
      int left = 0;
      // Both values are copied into the arguments before End removes the handle, which makes the
      // message invalid.
      while (CURLMsg* message = curl_multi_info_read(multi, &left))
        if (message->msg == CURLMSG_DONE) End(message->easy_handle, message->data.result);
      EndLost();
      // Releasing a transfer doesn't wake the thread, and a stalled one causes no event, so with
      // active transfers the sleep is at most 100 ms to let EndLost look again.
      curl_multi_poll(multi, nullptr, 0, active.empty() ? 60'000 : 100, nullptr);
    }
    // Closing also sets isDone, so whoever still polls these gets an error and not an endless
    // wait.
    for (const auto& exchange : active) {
      curl_multi_remove_handle(multi, exchange->easy);
      exchange->Close(CURLE_ABORTED_BY_CALLBACK);
    }
  }

  void Begin() {
    std::vector<std::shared_ptr<Exchange>> fresh;
    {
      std::lock_guard lock(mutex);
      // Swapped out so that the lock is held for a moment only; a caller in Start doesn't wait
      // while handles are set up.
      fresh.swap(waiting);
    }
    for (auto& exchange : fresh) {
      exchange->Open();
      curl_multi_add_handle(multi, exchange->easy);
      active.push_back(std::move(exchange));
    }
  }

  // The handle must belong to an active exchange. It leaves the multi handle before Close destroys
  // it.
  void End(CURL* easy, CURLcode code) {
    auto found = std::ranges::find_if(active, [&](const auto& exchange) { return exchange->easy == easy; });
    curl_multi_remove_handle(multi, easy);
    (*found)->Close(code);
    active.erase(found);
  }

  /// What nobody waits for any more, and what doesn't move.
  void EndLost() {
    Time now = std::chrono::steady_clock::now();
    // Goes backwards because End erases the entry: only those behind it move up, and they have
    // been looked at.
    for (std::size_t i = active.size(); i-- > 0;) {
      std::chrono::duration<double> still = now - active[i]->lastMove;
      if (active[i]->isReleased) End(active[i]->easy, CURLE_ABORTED_BY_CALLBACK);
      else if (still.count() > active[i]->options.stallSeconds) End(active[i]->easy, CURLE_OPERATION_TIMEDOUT);
    }
  }

  CURLM* multi = nullptr;
  std::thread thread;
  std::atomic<bool> isEnding = false;
  std::mutex mutex;
  std::vector<std::shared_ptr<Exchange>> waiting;  // guarded by the mutex
  std::vector<std::shared_ptr<Exchange>> active;
};

// Runs on the network thread. Curl copies the address and other texts but not the form or the
// header list, which therefore live in the exchange until Close. Seconds become milliseconds, so
// 10 gives 10000, and a total of 0 sets no limit. An https address may not be redirected to http,
// while the other way is allowed.
void HttpTransfer::Exchange::Open() {
  easy = curl_easy_init();
  auto set = [this](CURLoption option, auto value) { curl_easy_setopt(easy, option, value); };
  set(CURLOPT_URL, address.c_str());
  if (IsOnThisMachine(address)) set(CURLOPT_PROXY, "");
  set(CURLOPT_PROTOCOLS_STR, "http,https");
  set(CURLOPT_FOLLOWLOCATION, 1L);
  set(CURLOPT_MAXREDIRS, 5L);
  set(CURLOPT_REDIR_PROTOCOLS_STR, address.starts_with("http:") ? "http,https" : "https");
  set(CURLOPT_PREREQFUNCTION, &BeforeAsking);
  set(CURLOPT_PREREQDATA, static_cast<void*>(this));
  set(CURLOPT_POSTREDIR, static_cast<long>(CURL_REDIR_POST_301 | CURL_REDIR_POST_302));
  set(CURLOPT_ACCEPT_ENCODING, "");
  set(CURLOPT_USERAGENT, "dornvale");
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_QUICK_EXIT, 1L);  // a name look-up that hangs is left behind, not waited for
  set(CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(options.connectSeconds * 1000));
  set(CURLOPT_TIMEOUT_MS, static_cast<long>(options.totalSeconds * 1000));
  set(CURLOPT_WRITEFUNCTION, &Receive);
  set(CURLOPT_WRITEDATA, static_cast<void*>(this));
  set(CURLOPT_XFERINFOFUNCTION, &Watch);
  set(CURLOPT_XFERINFODATA, static_cast<void*>(this));
  set(CURLOPT_NOPROGRESS, 0L);
  // Without parts the form is sent, so a Post with an empty list is still a POST, with an empty
  // body.
  if (!parts.empty()) {
    mime = curl_mime_init(easy);
    for (const HttpPart& part : parts) {
      curl_mimepart* field = curl_mime_addpart(mime);
      curl_mime_name(field, part.name.c_str());
      curl_mime_data(field, part.data.data(), part.data.size());
      if (part.IsFile()) curl_mime_filename(field, part.fileName.c_str());
      if (!part.contentType.empty()) curl_mime_type(field, part.contentType.c_str());
    }
    // Curl has its own copy of the data by now, so big uploads aren't held twice.
    parts.clear();
    set(CURLOPT_MIMEPOST, mime);
  } else if (isPost) {
    set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(form.size()));
    set(CURLOPT_POSTFIELDS, form.data());
  }
  headers = curl_slist_append(nullptr, "Expect:");  // no pause before a big form
  set(CURLOPT_HTTPHEADER, headers);
  // An existing file is emptied here, before the server has answered, and Close removes it after
  // an error. If it can't be opened, file stays null, and Receive and Close turn that into an
  // error.
  if (!options.file.empty()) file = std::fopen(options.file.c_str(), "wbe");
}

// Ends the exchange in every case, good or bad. The size is checked first, because Receive stops a
// body that is too big by reporting a write error, whose text would hide the reason. After "HTTP
// 404" the body can still be read as text, but a file is removed.
void HttpTransfer::Exchange::Close(CURLcode code) {
  long status = 0;
  curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
  // Only general texts: the library's own messages can hold the address.
  if (received > options.largestBody) error = "The answer is too big";
  else if (code != CURLE_OK) error = curl_easy_strerror(code);
  else if (status >= 400) error = "HTTP " + std::to_string(status);
  if (received > options.largestBody || code != CURLE_OK) body.clear();  // half an answer is none
  if (!options.file.empty()) {
    // Buffered bytes may reach the disk only in fclose, so a full disk can show up as late as
    // here.
    bool isWhole = file && std::fclose(file) == 0;
    if (!isWhole && error.empty()) error = "The answer can't be written to the disk";
    if (!error.empty()) std::remove(options.file.c_str());
  }
  // The parts and headers are freed after the handle that refers to them.
  curl_easy_cleanup(easy);
  curl_mime_free(mime);
  curl_slist_free_all(headers);
  progress = 1;
  // Must stay last: the release order makes error and body visible to a thread that sees the flag.
  isDone.store(true, std::memory_order_release);
}

// Any return value other than size makes curl end the transfer. With a limit of 1000, the 1000th
// byte is still accepted and the 1001st stops it.
std::size_t HttpTransfer::Exchange::Receive(const char* bytes, std::size_t, std::size_t size, void* exchange) {
  auto& self = *static_cast<Exchange*>(exchange);
  self.received += static_cast<long long>(size);
  if (self.received > self.options.largestBody) return 0;
  if (!self.options.file.empty()) return self.file ? std::fwrite(bytes, 1, size, self.file) : 0;
  self.body.append(bytes, size);
  return size;
}

/// What is sent can hold the player's token, so a redirect must not lead it elsewhere. Encryption may begin.
int HttpTransfer::Exchange::BeforeAsking(void* exchange, char*, char*, int, int) {
  auto& self = *static_cast<Exchange*>(exchange);
  char* now = nullptr;
  curl_easy_getinfo(self.easy, CURLINFO_EFFECTIVE_URL, &now);
  std::string_view server = ServerOf(self.address), asked = ServerOf(now ? now : "");
  bool isSame = asked == server || (server.starts_with("http:") && asked == "https" + std::string(server.substr(4)));
  return isSame || self.options.leavesServer ? CURL_PREREQFUNC_OK : CURL_PREREQFUNC_ABORT;
}

// Curl calls this regularly, also when nothing moves. Uploaded bytes count as movement too, so a
// long upload isn't taken for a stall. With 50 of 200 bytes the progress is 0.25; while the total
// is unknown it stays as it was. Returning 1 aborts the transfer.
int HttpTransfer::Exchange::Watch(void* exchange, curl_off_t total, curl_off_t down, curl_off_t, curl_off_t up) {
  auto& self = *static_cast<Exchange*>(exchange);
  if (total > 0) self.progress = std::min(1.0, static_cast<double>(down) / static_cast<double>(total));
  if (self.moved != down + up) self.lastMove = std::chrono::steady_clock::now();
  self.moved = down + up;
  return self.isReleased ? 1 : 0;
}

// Of the options, only the file has an effect here. The result is complete at once, but isDone
// holds it back until reply.after seconds have passed.
HttpTransfer HttpTransfer::Answered(const HttpStandIn::Question& question, const HttpOptions& options) {
  HttpStandIn::Reply reply = HttpStandIn::answer(question);
  HttpTransfer transfer;
  transfer.exchange = std::make_shared<Exchange>();
  transfer.exchange->error = reply.error;
  if (options.file.empty()) transfer.exchange->body = reply.text;
  else if (reply.error.empty()) Files::Write(options.file, reply.text);
  transfer.exchange->due = Clock::Real() + reply.after;
  transfer.exchange->isDone = true;
  return transfer;
}

HttpTransfer HttpTransfer::Get(const std::string& address, const HttpOptions& options) {
  if (HttpStandIn::answer) return Answered({address, {}, {}}, options);
  auto exchange = std::make_shared<Exchange>();
  exchange->address = address;
  exchange->options = options;
  return HttpNetwork::Start(std::move(exchange));
}

HttpTransfer HttpTransfer::Post(const std::string& address, const HttpForm& form, const HttpOptions& options) {
  if (HttpStandIn::answer) return Answered({address, form, {}}, options);
  auto exchange = std::make_shared<Exchange>();
  exchange->address = address;
  exchange->options = options;
  exchange->isPost = true;
  // Encoded now, so the caller may change or drop the form afterwards.
  exchange->form = form.Encoded();
  return HttpNetwork::Start(std::move(exchange));
}

HttpTransfer HttpTransfer::Post(const std::string& address, const std::vector<HttpPart>& parts,
                                const HttpOptions& options) {
  if (HttpStandIn::answer) return Answered({address, {}, parts}, options);
  auto exchange = std::make_shared<Exchange>();
  exchange->address = address;
  exchange->options = options;
  exchange->isPost = true;
  exchange->parts = parts;
  return HttpNetwork::Start(std::move(exchange));
}

bool HttpTransfer::isDone() const {
  // The acquire pairs with the release in Close. Without it, the flag could be seen before the
  // texts.
  return !exchange || (exchange->isDone.load(std::memory_order_acquire) && exchange->due <= Clock::Real());
}
// The reference belongs to the exchange, so it must not be used after the transfer is let go.
const std::string& HttpTransfer::error() const { return exchange && isDone() ? exchange->error : kNothing; }
const std::string& HttpTransfer::text() const { return exchange && isDone() ? exchange->body : kNothing; }
double HttpTransfer::progress() const { return exchange ? exchange->progress.load() : 1; }

void HttpForm::AddField(std::string_view name, std::string_view value) { fields.emplace_back(name, value); }

// Fields "a" = "1" and "b" = "x y" give "a=1&b=x%20y". A name without a value keeps its "=".
std::string HttpForm::Encoded() const {
  std::string text;
  for (const auto& [name, value] : fields) {
    if (!text.empty()) text += '&';
    text += PercentEncode(name) + "=" + PercentEncode(value);
  }
  return text;
}

std::string PercentEncode(std::string_view text) {
  constexpr std::string_view kPlain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
  constexpr char kDigits[] = "0123456789ABCDEF";
  std::string encoded;
  // Unsigned, so that bytes from 128 on give digits within the table: 0xC3 splits into 12 and 3
  // and becomes "%C3". The percent sign is encoded too, so encoding twice turns "%20" into
  // "%2520".
  for (unsigned char byte : text) {
    if (kPlain.find(static_cast<char>(byte)) != std::string_view::npos) encoded += static_cast<char>(byte);
    else encoded.append({'%', kDigits[byte >> 4], kDigits[byte & 15]});
  }
  return encoded;
}
