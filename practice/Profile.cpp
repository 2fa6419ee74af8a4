// Name, looks and language of a player.

#include "practice/Operations.h"

namespace {

enum Refused { NotEnough = 420 };

// In gold, once the free change is used up.
constexpr int kNamePrice = 100;

JSONObject Looks(Call& call) { return JSONObject(call.Data("looks")); }

void CardsBacks(Call& call) {
  call.answer.Add("userCardsBack", JSONObject().Add("cardsBacks", Looks(call).Get("cardsBacks")));
}

void Avatars(Call& call) { call.answer.Add("avatars", Looks(call).Get("avatars")); }

// The price comes from the game's data, never from the client. An id that isn't in the list
// changes nothing and isn't refused.
void ChangeAvatar(Call& call) {
  int id = call.question.Number("avatarId");
  for (const JSONValue& value : Looks(call).GetArray("avatars")) {
    JSONObject avatar(value);
    if (avatar.GetInt("id") != id) continue;
    // Leaves before the avatar is set, so a failed payment keeps the old one.
    if (!call.player.Pay("gold", avatar.GetInt("price"))) return call.Refuse(NotEnough);
    call.player.Set("avatarId", id);
  }
}

// Only a back that is marked as found can be worn; for any other id the request passes without
// effect.
void ChangeCardsBack(Call& call) {
  int id = call.question.Number("backId");
  for (const JSONValue& value : Looks(call).GetArray("cardsBacks")) {
    JSONObject back(value);
    if (back.GetInt("backId") == id && back.GetBoolean("found")) call.player.Set("activeCardsBack", id);
  }
}

// The name is checked before the payment, so a name that is turned down costs nothing and doesn't
// use up the free change.
void ChangeName(Call& call) {
  PracticePlayer& player = call.player;
  std::string name = call.question.Text("name");
  if (int error = call.game.CheckName(name, player)) return call.Refuse(error);
  // The free change short-circuits the payment: `Pay` is called only when the flag is gone.
  if (!player.user.GetBoolean("canChangeNameFree") && !player.Pay("gold", kNamePrice)) return call.Refuse(NotEnough);
  // From here on each change costs `kNamePrice`.
  player.user.Remove("canChangeNameFree");
  player.Set("name", name);
}

void ChangeLanguage(Call& call) { call.player.Set("language", call.question.Text("language")); }

}  // namespace

std::vector<Operation> ProfileOperations() {
  return {
      {"/api/main/cardsBacks", CardsBacks},    {"/api/main/avatars", Avatars},
      {"/api/profile/avatar", ChangeAvatar},   {"/api/profile/changeActiveCardsBack", ChangeCardsBack},
      {"/api/profile/changeName", ChangeName}, {"/api/profile/changeLanguage", ChangeLanguage},
  };
}
