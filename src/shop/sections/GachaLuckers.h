#pragma once

#include <cstdint>
#include <optional>
#include <set>

#include "base/Json.h"
#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Scroll.h"
#include "engine/widgets/Sprite.h"
#include "ui/text/VUILabel.h"

/// Somebody who has won something rare.
struct Lucker {
  int id = 0;  // of the entry; later ones have greater ones
  std::int64_t luckerId = 0;
  int luckerAvatarId = 0;
  std::string luckerName;
  std::string message;  // rich text

  Lucker() = default;
  explicit Lucker(const JSONObject& json);
};

/// A row of a list of winners, which hangs down from its place. A tap opens the winner's profile.
class UILucker : public Component {
public:
  Ref<Label> luckerName;
  Ref<Sprite> luckerAvatar;
  Ref<VUILabel> luckerBBMessage;
  Ref<Widget> mainWgt;
  FIELDS(UILucker, luckerName, luckerAvatar, luckerBBMessage, mainWgt, OnProfile)

  void Set(const Lucker& luckerData);
  void Reset();
  bool HasWinner() const { return lucker.has_value(); }
  float GetHeight() const { return static_cast<float>(mainWgt->Height()); }
  float GetPosY() const { return object().position.y; }
  void OnProfile();

private:
  std::optional<Lucker> lucker;
};

/// The last ten winners, the newest on top. While the top is in sight it looks for new ones.
class LuckersList : public Component {
public:
  using Lucker = ::Lucker;

  Ref<ScrollView> scrollView;
  Ref<Object> wait, bottomContainer;
  FIELDS(LuckersList, scrollView, wait, bottomContainer)

  void Init();
  void ScrollToUp(float yPos);
  void OnFrame() override;

protected:
  virtual void Ask(const char* filter, bool isUpdate) = 0;
  /// Shows those that are new, and scrolls to the newest, `shift` further up. False for an empty list.
  bool UpdateContainers(std::vector<Lucker> list, float shift);

private:
  std::vector<Ref<UILucker>> luckersObjects;  // the first is the next to be used
  std::set<int> luckers;                      // all that were shown
  float lastPos = 0, lastHeight = 0;          // of the newest row
  float timer = 0;
};

/// Who was lucky with a casket.
class UIGachaLuckers : public LuckersList {
public:
  void Set(std::vector<Lucker> list, bool isUpdate);

private:
  void Ask(const char* filter, bool isUpdate) override;
};

class GachaLuckersRequest : public Component {
public:
  Routine Send(bool isUpdateRequest);
};
