/*
 * Adds pieces of the main menu to the gallery, each with a name, an action that shows it and one
 * that hides it. Parts that the menu already owns are switched on and off in place, while the
 * donation page is built on a new child of the root and destroyed on closing.
 */
#include "screens/menu/hub/Exhibits.h"

#include "engine/widgets/Widget.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "screens/menu/hub/UIMainMenuClanDonate.h"
#include "shell/Gallery.h"
#include "shell/StateMachine.h"

namespace {

constexpr const char* kClan = R"({"clanId": 5, "clanName": "Wardens of the Vale", "avatarId": 3, "clanBuilds": [
    {"id": 1, "bonus": 15, "bonusTower": 40}, {"id": 2, "bonus": 10, "bonusTower": 2},
    {"id": 3, "bonus": 20, "bonusTower": 10}, {"id": 4, "bonus": 12, "bonusTower": 3000}]})";

/// A part of the menu that is hidden most of the time.
void AddPart(const char* name, std::function<Object&(UIMainMenu&)> part) {
  // The part is looked up at each showing and hiding, so the invitation is also filled again when
  // it is hidden.
  auto show = [part](bool shown) { part(*PanelOf<UIMainMenu>()).SetActive(shown); };
  Gallery::Add(name, [show] { show(true); }, [show] { show(false); });
}

/// A page that other screens open.
template <class Page>
Page& Open(Ref<Object>& shown) {
  shown = UIRoot::First()->object().AddChild("exhibit");
  return shown->Add<Page>();
}

}  // namespace

void AddMenuExhibits() {
  AddPart("Invitation to a clan", [](UIMainMenu& menu) -> Object& {
    menu.clan_invite->Set(ClanUser(JSONObject::Parse(kClan)));
    return menu.clan_invite->object();
  });
  AddPart("Leaving the game", [](UIMainMenu& menu) -> Object& { return menu.exit_game_dialog->object(); });
  AddPart("Card festival", [](UIMainMenu& menu) -> Object& { return *menu.cardFest; });

  // Static because the gallery's actions run after this function has returned; opening fills it
  // and closing destroys what it holds.
  static Ref<Object> shown;
  auto close = [] { shown->Destroy(); };
  Gallery::Add("The clan asks for gold", [] { Open<UIMainMenuClanDonate>(shown).Set(true); }, close);
}
