#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Json.h"

/// A message of a ticket, as the server tells it.
struct DialogLine {
  struct Attachment {
    std::string FileName, FileUrl, ThumbnailUrl;
  };

  explicit DialogLine(const JSONObject& record);

  std::string Message;
  bool IsMyMessage, NotRead;
  int UserAva, SupportAva;
  std::int64_t Date;
  std::vector<Attachment> Attachments;
};

/// A ticket in the list, with its last message.
struct TicketLine : DialogLine {
  explicit TicketLine(const JSONObject& record);

  int TicketId;
  std::string UserName, SupportName;
};

/// A message in which the support may ask how it did.
struct RateRequestDialogLine : DialogLine {
  explicit RateRequestDialogLine(const JSONObject& record);

  bool IsRateRequest, IsTicketClosed;
  int RateRequestId, Score;  // 0: not rated yet
};
