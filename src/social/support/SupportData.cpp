#include "social/support/SupportData.h"

#include <stdexcept>

namespace {

// So that no place in a list leaves the range of its numbers.
constexpr int kLargestSupportPage = 1000, kMostSupportEntries = 1'000'000;

void ExpectKey(const JSONObject& in, const std::string& key) {
  if (!in.ContainsKey(key)) throw std::runtime_error("Response is expected to contain " + key);
}

int PagesBegun(int id, int pageSize) { return pageSize > 0 ? id / pageSize + (id % pageSize >= 1) : id >= 1; }

}  // namespace

SupportData::SupportData(const JSONObject& answer, int ticketId)
    : currentTimeStamp(answer.GetLong("time")), ShownTicketId(ticketId) {
  JSONObject support = answer.GetObject("support");
  currentPage = support.GetInt("page");
  PageSize = std::clamp(support.GetInt("pageSize"), 0, kLargestSupportPage);
  TotalElements = std::clamp(support.GetInt("count"), 0, kMostSupportEntries);
}

void SupportData::ReadTickets(const JSONObject& support, int page) {
  ExpectKey(support, "tickets");
  int id = PageSize * (page - 1);
  for (JSONObject& ticket : ReadList<JSONObject>(support.GetArray("tickets"))) {
    Elements.push_back(
        std::make_shared<UnlimitedListData>(id, PagesBegun(id, PageSize), ticket.Add("TicketList", true)));
    ++id;
  }
}

/// The newest message comes first, and stands lowest.
void SupportData::ReadMessages(const JSONObject& support, int page) {
  ExpectKey(support, "ticket");
  JSONObject ticket = support.GetObject("ticket");
  ExpectKey(ticket, "messages");
  CanPost = ticket.GetBoolean("canPostMessage");
  int id = TotalElements - PageSize * (page - 1);
  for (JSONObject& message : ReadList<JSONObject>(ticket.GetArray("messages"))) {
    for (const char* key : {"userAvatarId", "userTalkAvatarId"}) message.Add(key, ticket.GetInt(key));
    message.Add("isTicketClosed", !CanPost);
    Elements.push_back(std::make_shared<UnlimitedListData>(id, PagesBegun(id, PageSize) + 1, message));
    --id;
  }
}

/// An entry's own page counts from the oldest message, the server's from the newest: in a long talk they part.
int SupportData::PageBefore(const UnlimitedListData& oldest) const {
  bool isLong = PageSize > 0 && TotalElements >= 6 * PageSize;
  return isLong ? (TotalElements - oldest.id + 1) / PageSize + 1 : oldest.page;
}
