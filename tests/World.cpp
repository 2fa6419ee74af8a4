/*
 * Builds a wired game for tests: texts first, then the rooms from platform up to toolkit, and last
 * the state machine on the UI root.
 */
#include "World.h"

#include "data/Player.h"
#include "data/wiring.h"
#include "engine/layout/Layout.h"
#include "net/ActionManager.h"
#include "net/wiring.h"
#include "platform/wiring.h"
#include "practice/Game.h"
#include "practice/Server.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/text/wiring.h"
#include "ui/toolkit/wiring.h"

namespace {

// A root that the scene already has is used again, so no second one is added.
Object& RootOfUI() {
  if (Ref<UIRoot> present = UIRoot::First()) return present->object();
  return Scene::Root().AddChild("UI Root").Add<UIRoot>().object();
}

}  // namespace

World::World() : root(RootOfUI()) {
  Loc::AddTables("assets/texts");
  Loc::SetLanguage("Russian");
  Layout::translate = Loc::Label;
  WirePlatform();
  WireData();
  WireNet();
  WireRichText();
  WireToolkit();
  StateMachine::Create(root).object().GetOrAdd<ActionManager>();
}

// Only the token is taken over; Player::id stays as it was.
void World::LogIn() { Player::token = server.Practice().World().NewPlayer().token; }
