/*
 * Lets three seasons share one rating screen. Each constant carries its texts, address, queue
 * filter and a send function for its own type of row. Open resets the screen, Set points it at the
 * season, and SendRequest queues the fetch of a page.
 */
#include "events/common/SeasonRating.h"

#include "net/Queue.h"
#include "profile/ratings/UIEventRating.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"

namespace {

// Fixes the row type at compile time, so that seasons with different rows all fit the plain
// function pointer in SeasonRating.
template <class Row>
void AskForRatingPage(std::string address, int from, int way, int limit, bool isUpdate) {
  RequestOf<EventRatingRequest>()->Send<Row>(std::move(address), from, way, limit, isUpdate);
}

}  // namespace

const SeasonRating UIEventRating_Valentine{"Сердце Зимы", "Сердечки", "valentineRating", "Rating_VALENTINE",
                                           AskForRatingPage<ValentineRatingUser>};
const SeasonRating UIEventRating_NewYear{"Новогодний рейтинг", "Игрушки", "newYearRating", "Rating_NEWYEAR",
                                         AskForRatingPage<NewYearRatingUser>};
const SeasonRating UIEventRating_Halloween{"Halloween", "Тыквы", "halloweenRating", "Rating_Halloween",
                                           AskForRatingPage<HalloweenRatingUser>};

void SeasonRating::Open() const {
  PlayClick();
  PanelOf<UIEventRating>()->Reset();
  Set();
  SendRequest(0, 1, UIEventRating::limit, false, filter);
}

void SeasonRating::Set() const {
  Ref<UIEventRating> screen = PanelOf<UIEventRating>();
  screen->requestsAddres = address;
  // Binds the address of this object, not a copy, so a SeasonRating must live as long as the
  // screen may call it. The three constants above have static storage.
  screen->requestAction = std::bind_front(&SeasonRating::SendRequest, this);
  screen->title->SetTerm(title);
  screen->valueTitle->SetTerm(valueTitle);
  screen->bottomButtonValueIcon->SetArt(screen->ValueIcon());
}

void SeasonRating::SendRequest(int from, int way, int limit, bool isUpdate, const std::string& queueFilter) const {
  // The arguments are copied into the bound call. The address stays a bare pointer until the call
  // runs and makes a std::string of it.
  Queue(queueFilter, std::bind_front(send, address, from, way, limit, isUpdate));
}
