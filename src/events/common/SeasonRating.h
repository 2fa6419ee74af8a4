#pragma once

#include <string>

/// A season's ranking, which borrows the one screen of all events.
struct SeasonRating {
  const char *title, *valueTitle;  // terms
  const char *address, *filter;
  void (*send)(std::string address, int from, int way, int limit, bool isUpdate);

  /// What its button in the menu does: clears the screen, makes it its own, and asks for the first page.
  void Open() const;
  void Set() const;
  void SendRequest(int from, int way, int limit, bool isUpdate, const std::string& queueFilter) const;
};

extern const SeasonRating UIEventRating_Valentine, UIEventRating_NewYear, UIEventRating_Halloween;
