// What chat, mail and forum ask about those who write.

#include "practice/social/Authors.h"

#include "base/Utf8.h"
#include "practice/clan/Clan.h"

namespace practice {

// Tells who an author is, whether a player may write, what they typed and whose words staff may
// delete. A refusal by MayWrite goes into the answer, while a bad text is thrown. Callers
// therefore have to look at the result of the one and needn't check the other.
bool IsOnline(const Player& player) { return MemberAnswer(player).GetBoolean("isOnline"); }

JSONObject AuthorAnswer(const Player& author) {
  constexpr const char* kRanks[] = {"NOVICE", "VETERAN", "GENERAL", "MARSHAL", "LEADER"};
  JSONObject told;
  told.Add("id", author.id).Add("name", author.name).Add("avatarId", author.avatarId).Add("online", IsOnline(author));
  told.Add("rights", static_cast<int>(author.rank)).Add("playerRatingLocale", author.language);
  if (ClanOf(author)) told.Add("clanRank", kRanks[SeniorityOf(author.State<Membership>().rank)]);
  return told;
}

bool MayWrite(Call& call, Audience audience) {
  // When both reasons hold, the player is told of the silence, since that is checked first.
  const char* reason = IsSilenced(call.player, audience) ? "silenced" : !call.player.saved ? "nameless" : nullptr;
  if (!reason) return true;
  call.answer.Add("acl", JSONObject().Add("cantMessage", call.Data("talk").GetString(reason)));
  return false;
}

std::string WrittenText(const Call& call, std::string_view field, int longest) {
  constexpr const char* kBlanks = " \t\r\n";
  std::string text = call.question.Text(field);
  int length = utf8text::Length(text);
  text.erase(text.find_last_not_of(kBlanks) + 1);
  text.erase(0, text.find_first_not_of(kBlanks));
  if (text.empty() || length < 2 || length > longest) throw BadRequest("a text of the wrong length");
  return text;
}

bool MayDeleteWordsOf(const Player& staff, const Player& author) {
  if (staff.rank == Rank::Player || staff.rank < author.rank) return false;
  // A moderator passes only for a plain player's words or their own; higher ranks are held back
  // only by the line above.
  return staff.rank > Rank::Moderator || author.rank == Rank::Player || staff.id == author.id;
}

}  // namespace practice
