// Tickets: a player's talks with the support, which answers after a while and then asks how it did.

#include <algorithm>

#include <fmt/format.h>

#include "base/Utf8.h"
#include "practice/Area.h"
#include "practice/Paging.h"

namespace practice {
namespace {

constexpr int kTicketPageSize = 20;
constexpr int kBeginnersHelp = -171;  // the category, and the id of the offer that isn't a ticket yet
constexpr int kLastCategory = 6, kBestScore = 5, kRatingRequest = 2;
constexpr int kLongestTicketText = 2000;
// 20 << 20 is 20 * 1,048,576 = 20,971,520 bytes.
constexpr std::size_t kMostPictures = 5, kLargestPicture = 20 << 20;

struct TicketPicture {
  Id id = 0;
  std::string key;  // its address is asked without a session, so it must not be guessed
  std::string name, hexBytes;
  KEPT(id, key, name, hexBytes)
};

// The order of the fields matters: HelpOffer and AnswerAndCloseTickets fill them by position.
struct TicketMessage {
  std::string text;
  std::int64_t writtenAt = 0;
  bool isOwn = false, asksForRating = false;
  std::vector<Id> pictures;
  KEPT(text, writtenAt, isOwn, asksForRating, pictures)
};

struct Ticket {
  int id = 0, category = 0;
  std::string gmVersion, os, device;
  std::vector<TicketMessage> messages;
  std::int64_t answeredAt = 0;  // when the support will; 0 while it waits for the player
  bool isUnread = false, isClosed = false;
  int score = 0;
  std::map<int, int> scores;  // by question
  std::string comment;
  KEPT(id, category, gmVersion, os, device, messages, answeredAt, isUnread, isClosed, score, scores, comment)
};

/// A player's own: there is no way to anybody else's.
struct Tickets {
  std::vector<Ticket> all;  // the last one written in comes first
  int made = 0;
  bool isHelpUsed = false;
  bool isLiveSupport = false;  // of an agent
  KEPT(all, made, isHelpUsed, isLiveSupport)
};

// The offer stands until it is taken up or deleted, up to and including the level in the data.
bool IsOfferedHelp(const Player& player) {
  return !player.State<Tickets>().isHelpUsed && player.level <= player.game->Data("support").GetInt("helpsUpToLevel");
}

// Built afresh for each request and not stored, so its greeting carries the present time.
// CreateTicket turns it into a real ticket.
Ticket HelpOffer(const Call& call) {
  return {.id = kBeginnersHelp, .messages = {{call.Data("support").GetString("greeting"), call.game.Time()}}};
}

/// None, and the call refused, when the player has no such ticket.
Ticket* OwnTicket(Call& call, const char* field) {
  // Only the asking player's list is searched, so somebody else's ticket id gets the same refusal
  // as an unknown one. The pointer leads into the vector and is good until tickets are added,
  // moved or erased.
  std::vector<Ticket>& all = call.player.State<Tickets>().all;
  auto ticket = std::ranges::find(all, call.question.Number(field), &Ticket::id);
  if (ticket != all.end()) return &*ticket;
  call.Refuse(Error::Forbidden);
  return nullptr;
}

// Pictures.

bool IsFitPicture(const Question::File& file) {
  return file.content.size() <= kLargestPicture &&
         (file.content.starts_with("\x89PNG\r\n\x1a\n") || file.content.starts_with("\xff\xd8\xff"));
}

/// The name is only ever shown: the bytes are kept by id.
Id KeepPicture(Game& game, const Question::File& file) {
  constexpr int kLongestName = 100;
  Fields decoded = ReadFields("name=" + file.name);
  // Cuts by code points and not by bytes, so that no character is split in the middle.
  std::string name = utf8text::FromCodePoints(utf8text::ToCodePoints(decoded.at(0).second).substr(0, kLongestName));
  TicketPicture picture{.key = fmt::format("{:016x}{:016x}", game.chance(), game.chance()), .name = name};
  picture.hexBytes.reserve(2 * file.content.size());
  // The byte has to be unsigned: a negative char would give an index outside the digits. 0x4a is
  // kept as "4a", the high half first.
  for (unsigned char byte : file.content)
    picture.hexBytes.append({"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]});
  return game.Add(std::move(picture)).id;
}

void GivePicture(Call& call) {
  const auto& pictures = call.game.All<TicketPicture>();
  auto found = pictures.find(call.question.Long("id"));
  // An unknown id and a wrong key get the same refusal, so the answer doesn't tell whether a
  // picture exists.
  if (found == pictures.end() || found->second.key != call.question.Text("key")) return call.Refuse(Error::Forbidden);
  // Expects the lower-case digits that KeepPicture writes: "4a" gives 4 * 16 + 10 = 74.
  auto digit = [](char c) { return c <= '9' ? c - '0' : c - 'a' + 10; };
  const std::string& hex = found->second.hexBytes;
  std::string& bytes = call.file.emplace();
  for (std::size_t i = 0; i + 1 < hex.size(); i += 2)
    bytes += static_cast<char>(digit(hex[i]) * 16 + digit(hex[i + 1]));
}

// What the player gets to see.

/// The client numbers by the page that it asked for, so one beyond the end is empty.
JSONObject SupportPage(const Call& call, std::size_t count, Slice& slice) {
  slice = Slice::ByPages(call.question, count, kTicketPageSize);
  // With 45 entries there are 3 pages of 20, and a request for page 4 gets an empty slice.
  if (call.question.Number("page") > slice.pages) slice.first = slice.last;
  return JSONObject().Add("page", slice.page).Add("count", count).Add("pageSize", kTicketPageSize);
}

JSONObject BothSides(const Call& call) {
  JSONObject agent = call.Data("support").GetObject("agent"), sides;
  sides.Add("userName", call.player.name).Add("userAvatarId", call.player.avatarId);
  return sides.Add("userTalkName", agent.Get("name")).Add("userTalkAvatarId", agent.Get("avatarId"));
}

void ListTickets(Call& call) {
  // A copy, so that the offer can be appended for display without being stored. It comes last but
  // counts for the paging.
  std::vector<Ticket> tickets = std::as_const(call.player).State<Tickets>().all;
  if (IsOfferedHelp(call.player)) tickets.push_back(HelpOffer(call));
  Slice slice;
  JSONObject page = SupportPage(call, tickets.size(), slice);
  page.Add("tickets", slice.Of(tickets, [&](const Ticket& ticket) {
    const TicketMessage& last = ticket.messages.back();
    JSONObject line = BothSides(call);
    line.Add("ticketId", ticket.id).Add("text", last.text).Add("date", last.writtenAt);
    return line.Add("my", last.isOwn).Add("notRead", ticket.isUnread);
  }));
  call.answer.Add("support", page);
}

JSONObject TicketMessageAnswer(const Call& call, const Ticket& ticket, const TicketMessage& message) {
  JSONObject told;
  told.Add("text", message.text).Add("date", message.writtenAt).Add("my", message.isOwn);
  JSONArray attachments, questions;
  for (Id id : message.pictures) {
    // at() throws when a picture is gone, so pictures have to last as long as the messages that
    // name them. DeleteTicket removes both together.
    const TicketPicture& picture = call.game.All<TicketPicture>().at(id);
    std::string url = fmt::format("/api/support/attachment?id={}&key={}", id, picture.key);
    attachments.Add(JSONObject().Add("name", picture.name).Add("url", url).Add("thumbnailUrl", url));
  }
  if (attachments.Length() > 0) told.Add("attachments", attachments);
  if (!message.asksForRating) return told;

  // A request for a rating carries the questions with the scores given so far; 0 stands for one
  // not yet answered.
  for (JSONObject question : ReadList<JSONObject>(call.Data("support").GetArray("questions"))) {
    auto score = ticket.scores.find(question.GetInt("questionId"));
    questions.Add(question.Add("score", score == ticket.scores.end() ? 0 : score->second));
  }
  told.Add("type", kRatingRequest).Add("id", ticket.id).Add("score", ticket.score);
  return told.Add("comment", ticket.comment).Add("ratingQuestions", questions);
}

void TellTicket(Call& call, const Ticket& ticket) {
  // Messages are stored oldest first, while the first page has to show the latest.
  std::vector<TicketMessage> newestFirst(ticket.messages.rbegin(), ticket.messages.rend());
  Slice slice;
  JSONObject page = SupportPage(call, newestFirst.size(), slice);
  JSONArray messages =
      slice.Of(newestFirst, [&](const TicketMessage& message) { return TicketMessageAnswer(call, ticket, message); });
  JSONObject told = BothSides(call).Add("canPostMessage", !ticket.isClosed).Add("messages", messages);
  call.answer.Add("support", page.Add("ticket", told));
}

void ViewTicket(Call& call) {
  // The offer isn't in the player's list, so OwnTicket would refuse it. Once help has been used,
  // this id falls through to that refusal.
  if (call.question.Number("ticketId") == kBeginnersHelp && IsOfferedHelp(call.player))
    return TellTicket(call, HelpOffer(call));
  Ticket* ticket = OwnTicket(call, "ticketId");
  if (!ticket) return;
  ticket->isUnread = false;
  TellTicket(call, *ticket);
}

// What the player does.

/// The ticket moves to the top of the list. False when the call is refused.
bool WriteInTicket(Call& call, Ticket& ticket, std::string text) {
  const auto& files = call.question.files;
  int length = utf8text::Length(text);
  // A text shorter than 2 is accepted only along with a picture. This check and the next come
  // before KeepPicture, so a message turned down leaves no pictures behind.
  if (length > kLongestTicketText || (length < 2 && files.empty())) throw BadRequest("a text is too short or too long");
  if (ticket.isClosed || files.size() > kMostPictures || !std::ranges::all_of(files, IsFitPicture)) {
    call.Refuse(Error::Forbidden);
    return false;
  }
  TicketMessage message{.text = std::move(text), .writtenAt = call.game.Time(), .isOwn = true};
  for (const Question::File& file : files) message.pictures.push_back(KeepPicture(call.game, file));
  ticket.messages.push_back(std::move(message));
  // A pending answer keeps its time, so several messages in a row get one answer. With a delay of
  // 60, messages at 100 and 130 are both answered at 160.
  if (!ticket.answeredAt) ticket.answeredAt = call.game.Time() + call.game.Data("support").GetInt("answersAfter");
  std::vector<Ticket>& all = call.player.State<Tickets>().all;
  auto place = std::ranges::find(all, ticket.id, &Ticket::id);
  // Moves the ticket to the front and keeps the order of the others: A, B, C becomes C, A, B. From
  // here on the reference "ticket" may denote another ticket, so callers take the front of the
  // list.
  std::rotate(all.begin(), place, place + 1);
  return true;
}

void CreateTicket(Call& call) {
  constexpr int kLongestDescription = 300;
  const Question& asked = call.question;
  Tickets& tickets = call.player.State<Tickets>();
  bool isHelp = asked.Number("category") == kBeginnersHelp;
  // A ticket for beginners starts with the greeting, so the talk keeps the message that the player
  // replied to. New tickets go in at the end, and WriteInTicket brings them to the front.
  Ticket& ticket = tickets.all.emplace_back(isHelp ? HelpOffer(call) : Ticket());
  // The counter isn't lowered when tickets are deleted, so ids aren't used twice. They start at 1
  // and can't meet the negative id of the offer, which is overwritten here.
  ticket.id = ++tickets.made;
  ticket.category = isHelp ? kBeginnersHelp : asked.Number("category", 1, kLastCategory);
  ticket.gmVersion = utf8text::Sub(asked.Text("gmVersion"), 0, kLongestDescription);
  ticket.os = utf8text::Sub(asked.Text("os"), 0, kLongestDescription);
  ticket.device = utf8text::Sub(asked.Text("device"), 0, kLongestDescription);
  tickets.isHelpUsed |= isHelp;
  if (WriteInTicket(call, ticket, asked.Text("description"))) ListTickets(call);
}

void SendTicketMessage(Call& call) {
  Ticket* ticket = OwnTicket(call, "ticketId");
  // Writing has moved the ticket, so the pointer is out of date and the front of the list is told
  // instead.
  if (ticket && WriteInTicket(call, *ticket, call.question.Text("msg")))
    TellTicket(call, call.player.State<Tickets>().all.front());
}

void DeleteTicket(Call& call) {
  Tickets& tickets = call.player.State<Tickets>();
  if (call.question.Number("ticketId") == kBeginnersHelp) {
    // There is no stored ticket to erase; marking the help as used keeps the offer from coming
    // back.
    tickets.isHelpUsed = true;
  } else if (Ticket* ticket = OwnTicket(call, "ticketId")) {
    // Pictures are kept in the game and not in the ticket, so they have to be removed separately,
    // while the messages still name them.
    for (const TicketMessage& message : ticket->messages)
      for (Id picture : message.pictures) call.game.Remove<TicketPicture>(picture);
    // The id is copied because erasing shifts the tickets that the pointer leads into.
    std::erase_if(tickets.all, [id = ticket->id](const Ticket& each) { return each.id == id; });
  }
}

bool WasAskedForRating(const Ticket& ticket) {
  return std::ranges::any_of(ticket.messages, &TicketMessage::asksForRating);
}

void RateTicket(Call& call) {
  Ticket* ticket = OwnTicket(call, "id");
  // A rating needs the support's request first. It can be given again while the ticket is open,
  // and the new one replaces the old.
  if (!ticket || ticket->isClosed || !WasAskedForRating(*ticket)) return call.Refuse(Error::Forbidden);
  ticket->score = call.question.Number("score", 1, kBestScore);
  ticket->comment = utf8text::Sub(call.question.Text("comment"), 0, kLongestTicketText);
  ticket->scores.clear();
  // Question ids are taken to run from 1 to the number of questions, so the data has to number
  // them without gaps.
  int questions = call.game.Data("support").GetArray("questions").Length();
  for (const JSONObject& answer : ReadList<JSONObject>(call.question.List("questions"))) {
    int question = answer.GetInt("questionId"), score = answer.GetInt("score");
    if (question < 1 || question > questions || score < 1 || score > kBestScore) return call.Refuse(Error::BadRequest);
    ticket->scores[question] = score;
  }
}

void ToggleLiveSupport(Call& call) { call.player.State<Tickets>().isLiveSupport = call.question.Flag("toggle"); }

// What the support does.

void AnswerAndCloseTickets(Player& player) {
  if (std::as_const(player).State<Tickets>().all.empty()) return;
  JSONObject data = player.game->Data("support", player.language);
  std::int64_t now = player.game->Time();
  for (Ticket& ticket : player.State<Tickets>().all) {
    if (ticket.answeredAt && ticket.answeredAt <= now) {
      // Clearing the time makes sure that the answer is given once. The message is dated when it
      // was due and not when the hook ran: due at 160 and run at 500, it says 160.
      std::int64_t moment = std::exchange(ticket.answeredAt, 0);
      // Has to be found out before the request for a rating is added below. The first answer goes
      // by category, later ones are the "again" text without another request.
      bool isFirst = !WasAskedForRating(ticket);
      ticket.messages.push_back(
          {data.GetObject("answers").GetString(isFirst ? std::to_string(ticket.category) : "again"), moment});
      if (isFirst) ticket.messages.push_back({data.GetString("askForRating"), moment, false, true});
      ticket.isUnread = true;
    }
    // A ticket with an answer pending stays open. If the last message is from 160 and closesAfter
    // is 1000, it closes at 1160. Because answers carry their due time, one late run can both
    // answer and close a ticket.
    ticket.isClosed = !ticket.answeredAt && now - ticket.messages.back().writtenAt >= data.GetInt("closesAfter");
  }
}

void TellUnreadTickets(Player& player, JSONObject& badges) {
  // Counts tickets, not messages; opening a ticket in ViewTicket takes it off the badge.
  badges.Add("unreadTicket", std::ranges::count_if(std::as_const(player).State<Tickets>().all, &Ticket::isUnread));
}

void TellLiveSupport(Player& player, JSONObject& envelope) {
  envelope.Add("liveSupport", std::as_const(player).State<Tickets>().isLiveSupport);
}

const Area support{
    {{"/api/support", ListTickets},
     {"/api/support/view", ViewTicket},
     {"/api/support/createTicket", CreateTicket},
     {"/api/support/sendMessage", SendTicketMessage},
     {"/api/support/delete", DeleteTicket},
     {"/api/support/rate", RateTicket},
     {"/api/support/attachment", GivePicture, Who::Anybody},
     {"/api/support/toggleLiveSupport", ToggleLiveSupport, Who::Support}},
    {.asTimePassesFor = AnswerAndCloseTickets, .toEnvelope = TellLiveSupport, .toBadges = TellUnreadTickets}};

}  // namespace
}  // namespace practice
