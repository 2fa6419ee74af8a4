// Name, looks and language of a player.

#include "practice/profile/Profile.h"

#include "practice/Area.h"
#include "practice/profile/Names.h"
#include "practice/reward/Grant.h"

namespace practice {
namespace {

constexpr int kNamePrice = 100;

// The avatars this player may put on for nothing, whatever price the data gives them.
struct WonAvatars {
  std::set<int> ids;
  KEPT(ids)
};

void CardsBacks(Call& call) {
  JSONArray backs;
  for (const JSONValue& value : call.Data("looks").GetArray("cardsBacks")) {
    JSONObject back(value);
    backs.Add(back.Add("found", call.player.cardsBacks.contains(back.GetInt("backId"))));
  }
  call.answer.Add("userCardsBack", JSONObject().Add("cardsBacks", backs));
}

// ChangeAvatar charges from this same list, so the price a player is shown is the one they pay.
JSONArray AvatarsOnOffer(Call& call) {
  JSONArray avatars;
  for (JSONObject avatar : ReadList<JSONObject>(call.Data("looks").GetArray("avatars")))
    avatars.Add(call.player.State<WonAvatars>().ids.contains(avatar.GetInt("id")) ? avatar.Add("price", 0) : avatar);
  return avatars;
}

void Avatars(Call& call) { call.answer.Add("avatars", AvatarsOnOffer(call)); }

// Putting on the avatar already worn costs nothing and isn't an error. The refusal at the end is
// reached only when the id isn't on offer; a failed charge returns earlier and leaves the avatar
// as it was.
void ChangeAvatar(Call& call) {
  int id = call.question.Number("avatarId");
  if (id == call.player.avatarId) return;
  for (const JSONObject& avatar : ReadList<JSONObject>(AvatarsOnOffer(call))) {
    if (avatar.GetInt("id") != id) continue;
    if (Charge(call, {.gold = avatar.GetInt("price")})) GiveAvatar(call.player, id);
    return;
  }
  call.Refuse(Error::BadRequest);
}

void ChangeCardsBack(Call& call) {
  int id = call.question.Number("backId");
  if (!call.player.cardsBacks.contains(id)) return call.Refuse(Error::BadRequest);
  call.player.cardsBack = id;
}

// The order protects the player: the same name returns before the free change is used up, and a
// name that CheckName rejects is refused before any gold is taken. The free change is spent only
// when the new name is really set.
void ChangeName(Call& call) {
  Player& player = call.player;
  std::string name = call.question.Text("name");
  if (name == player.name) return;
  if (auto error = CheckName(player, name)) return call.Refuse(*error);
  if (!player.canChangeNameFree && !Charge(call, {.gold = kNamePrice})) return;
  player.canChangeNameFree = false;
  player.name = name;
}

void ChangeLanguage(Call& call) {
  std::string language = call.question.Text("language");
  if (language != "RU" && language != "EN") return call.Refuse(Error::BadRequest);
  call.player.language = language;
}

const Area profile{{
    {"/api/main/cardsBacks", CardsBacks},
    {"/api/main/avatars", Avatars},
    {"/api/profile/avatar", ChangeAvatar},
    {"/api/profile/changeActiveCardsBack", ChangeCardsBack},
    {"/api/profile/changeName", ChangeName},
    {"/api/profile/changeLanguage", ChangeLanguage},
}};

}  // namespace

void GiveAvatar(Player& player, int avatarId) {
  // The old avatar has to be noted before the next line overwrites it. Wearing 3 and getting 7
  // puts both into the set, so both then cost 0.
  player.State<WonAvatars>().ids.insert({avatarId, player.avatarId});
  player.avatarId = avatarId;
}

}  // namespace practice
