/*
 * Appends parameters to addresses, and releases transfers with a log line before and after.
 */
#include "net/NetHelper.h"

#include "engine/system/Console.h"
#include "engine/system/Http.h"

std::string NetHelper::AddGetParam(const std::string& url, std::string_view name, std::string_view value) {
  std::string result = url;
  // The first parameter opens the query, later ones extend it: "/a" becomes "/a?x=1", then
  // "/a?x=1&y=2".
  result += url.find('?') != std::string::npos ? '&' : '?';
  return result.append(name).append("=").append(value);
}

std::string NetHelper::With(std::string url, std::initializer_list<Param> params) {
  // AddGetParam leaves values unescaped, so they are encoded here.
  for (const Param& param : params) url = AddGetParam(url, param.name, PercentEncode(param.value));
  return url;
}

void NetHelper::DisposeInBackground(HttpTransfer& transfer) {
  Console::Log("WWW dispose started in background thread.");
  transfer.Release();
  Console::Log("WWW dispose finished.");
}
