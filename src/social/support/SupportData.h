#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "ui/toolkit/lists/VandrelUnlimitedListElement.h"

/// One answer of the support: some pages of the player's tickets, or of one ticket's messages.
struct SupportData {
  static constexpr int kTicketList = -1;
  /// The talk that is offered to beginners, and the category of the ticket that their first message makes of it.
  static constexpr int kBeginnersHelp = -171;

  SupportData(const JSONObject& answer, int ticketId);
  // `page` is the one that was asked for. They throw when the answer doesn't hold what they read.
  void ReadTickets(const JSONObject& support, int page);
  void ReadMessages(const JSONObject& support, int page);

  bool IsTicket() const { return ShownTicketId != kTicketList; }
  int PageMax() const { return std::max(PageSize > 0 ? TotalElements / PageSize : 0, 1); }
  /// The page with which the messages before this entry begin.
  int PageBefore(const UnlimitedListData& oldest) const;

  std::int64_t currentTimeStamp = 0;
  int ShownTicketId = kTicketList;
  int currentPage = 1, PageSize = 1, TotalElements = 0;
  bool CanPost = false;
  std::vector<VandrelUnlimitedListElement::Data> Elements;
};

/// What a player has written to the support; the pictures are paths on the device.
struct SupportLetter {
  std::string text;
  std::vector<std::string> attachments;
  bool operator==(const SupportLetter&) const = default;
};
