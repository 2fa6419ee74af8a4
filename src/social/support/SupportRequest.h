#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "net/Exchange.h"
#include "social/support/SupportData.h"

/// The player's tickets: reads them, writes in them with pictures, rates and deletes them.
class SupportRequest : public Component {
public:
  static constexpr const char *GetFilter = "Support_Get", *SendFilter = "Support_Send",
                              *CreateTicketFilter = "Support_CreateTicket",
                              *GetAdditionalFilter = "Support_GetAdditional";

  /// Whether the server has done it.
  using Done = std::function<void(bool)>;
  struct RatedQuestion {
    int questionId = 0, score = 0;
  };

  // Each queues the first pages, whose answer opens the screen.
  static void Open(Done done = {});
  static void OpenTicket(int ticketId);

  Routine SendGetTickets(int fromPage, Done done = {}, bool isAdditional = false);
  Routine SendViewTicket(int ticketId, int fromPage, bool isAdditional = false);
  void SendAdditional(int ticketId, int page);
  /// Finds the ticket that the beginners' talk has become.
  Routine SendViewTicketHelpSupport();
  Routine SendCreateTicket(int category, SupportLetter letter, Done done);
  Routine SendMessage(int ticketId, SupportLetter letter, Done done);
  Routine SendDeleteTicket(int ticketId);
  Routine SendRate(int rateId, int score, std::string comment, std::vector<RatedQuestion> questions);

  /// Into the preview, which is open by then.
  void SendGetImage(std::string url, std::string filename);
  void StopRequestImage() { download.Stop(); }

private:
  /// None while the queue is going to ask again; an answer that reads as none when it has failed.
  Task<std::optional<Answer>> Write(ApiCall call);
  Task<std::optional<Answer>> WriteWithPictures(std::string path, std::vector<HttpPart> parts,
                                                std::vector<std::string> pictures);
  Routine Download(std::string address, std::string filename);

  std::string lastUploadId;
  Routine download;
};

/// An agent of the support says whether they are at their desk; every answer then tells how it stands.
class SupportHelpRequest : public Component {
public:
  Routine SendSupportOnline(bool toggle);
};
