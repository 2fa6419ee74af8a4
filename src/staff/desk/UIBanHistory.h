#pragma once

#include "engine/layout/Layout.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"
#include "shell/PanelPool.h"
#include "staff/desk/RankedPlayer.h"

/// One thing that a moderator did to a player.
struct BanInfo {
  int type = 0;  // 1 ban, 2 full silence, 3 block, 4 all lifted, 5 messages deleted
  int hours = 0;
  std::int64_t date = 0;
  std::string reason;
  RankedPlayer moder, player;

  explicit BanInfo(const JSONObject& json);
};

/// A row of the history; it is as high as its reason needs.
class UIBanHistory_Item : public Component {
public:
  Ref<Label> name_label, date_label, reason_label, time_label;
  Ref<Sprite> avatar;
  FIELDS(UIBanHistory_Item, name_label, date_label, reason_label, time_label, avatar)

  void Set(const BanInfo& ban, bool isModerActions);
};

/// The sanctions on one player, or those by one moderator.
class UIBanHistory : public Component, public UIRootNode {
public:
  Ref<Label> title;
  Ref<Object> items_root, nothing;
  Ref<ScrollView> my_scroll_view;
  FIELDS(UIBanHistory, title, items_root, nothing, my_scroll_view, OnClose)

  void Set(const std::vector<BanInfo>& ban_list, bool isModerActions);
  void OnClose();

  void OnEnabled() override { my_scroll_view->Reset(); }

private:
  Rows<UIBanHistory_Item> items{items_root, "UIBanHistory", "row"};
};
