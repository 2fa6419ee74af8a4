#pragma once

#include <functional>
#include <vector>

#include "base/Json.h"
#include "engine/layout/Fields.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"
#include "screens/menu/settings/SettingsPage.h"
#include "ui/toolkit/labels/PriceLabel.h"

/// A face that a player can have, and what it costs.
struct UserAvatar {
  int id = 0;
  int price = 0;  // gold; 0: free

  UserAvatar() = default;
  explicit UserAvatar(const JSONObject& json) : id(json.GetInt("id")), price(json.GetInt("price")) {}
};

/// One of the faces in the list.
class UIAvatar : public Component {
public:
  Ref<Button> avatarSprite;
  Ref<Sprite> borderSprite;
  Ref<PriceLabel> price;
  FIELDS(UIAvatar, avatarSprite, borderSprite, price)

  void Set(const UserAvatar& avatar, std::function<void(int)> selectAction);
  void SetBorderColor(Color color) { borderSprite->color = color; }
  int GetId() const { return userAvatar ? userAvatar->id : 0; }
  int GetPrice() const { return userAvatar ? userAvatar->price : kUsualPrice; }
  bool IsUnlocked() const { return GetPrice() == 0; }

private:
  static constexpr int kUsualPrice = 30;

  std::optional<UserAvatar> userAvatar;
};

/// Lets the player take another face.
class UIChangeAvatar : public SettingsPage {
public:
  static constexpr Color borderColor = Color::Hex(0x4c5ea3), borderActiveColor = Color::Hex(0xe9b44c);

  static inline std::vector<UserAvatar> avatars;  // as the server last had them
  static inline int Price = 0;                    // of the selected one

  Ref<ScrollView> scrollView;
  Ref<Object> buttonContainer, wait;
  Ref<PriceLabel> buttonTextBB;
  Ref<Label> buttonText;  // without a price
  FIELDS(UIChangeAvatar, scrollView, buttonContainer, wait, buttonTextBB, buttonText, OnBuy, OnClose)

  void Open();
  /// The list has come.
  void Set();
  void SelectAvatar(int id);
  void OnBuy();

private:
  void PlaceAvatars();

  Rows<UIAvatar> avatarsList{scrollView, "UIChangeAvatar", "avatar"};
  int Selected = 0;
};
