/*
 * Turns the server's JSON records into plain structs: the derived constructors hand the same
 * record to DialogLine for the shared fields, then read their own.
 */
#include "social/support/DialogLine.h"

#include "text/Loc.h"

DialogLine::DialogLine(const JSONObject& record)
    : Message(record.GetString("text")),
      IsMyMessage(record.GetBoolean("my")),
      NotRead(record.GetBoolean("notRead")),
      UserAva(record.GetInt("userAvatarId")),
      SupportAva(record.GetInt("userTalkAvatarId")),
      Date(record.GetLong("date")) {
  for (const JSONObject& file : ReadList<JSONObject>(record.GetArray("attachments")))
    Attachments.push_back({file.GetString("name"), file.GetString("url"), file.GetString("thumbnailUrl")});
}

TicketLine::TicketLine(const JSONObject& record)
    : DialogLine(record),
      TicketId(record.GetInt("ticketId")),
      UserName(record.GetString("userName")),
      SupportName(record.GetString("userTalkName")) {
  // Any empty text is replaced, whether or not the record lists attachments.
  if (Message.empty()) Message = Loc::Get("Вложение");
}

// SupportData::ReadMessages puts isTicketClosed into each message, as the opposite of the ticket's
// canPostMessage.
RateRequestDialogLine::RateRequestDialogLine(const JSONObject& record)
    : DialogLine(record),
      IsRateRequest(record.GetInt("type") == 2),
      IsTicketClosed(record.GetBoolean("isTicketClosed")),
      RateRequestId(record.GetInt("id")),
      Score(record.GetInt("score")) {}
