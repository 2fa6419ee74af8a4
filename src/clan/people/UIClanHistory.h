#pragma once

#include "engine/widgets/Label.h"
#include "shell/PanelPool.h"
#include "ui/toolkit/lists/VandrelUnlimitedList.h"

/// Who came, left and rose in a clan; the newest stands at the bottom.
class UIClanHistory : public Component, public UIPopUpWindow {
public:
  struct PanelData {
    VandrelUnlimitedList::Elements listOfElements;
  };
  struct Data {
    int code;
    std::int64_t actorId, userId;
    std::string actorName, userName;
    std::string data;  // the new rank, name or description

    explicit Data(const JSONObject& json);
  };
  static constexpr const char *cPlayer = "[80D7EEFF]", *cNormal = "[b9c3ea]", *cAlert = "[ff8a7a]", *cGood = "[7fd35a]";

  Ref<VandrelUnlimitedList> VUL;
  FIELDS(UIClanHistory, VUL, OnClose)

  /// Empty for an event that this version doesn't know.
  static std::string GetActionText(const Data& data);

  void Set(const PanelData& pdata);
  void SetJump(const PanelData& pdata, bool isToStart, bool isForced);
  void SetNull() { VUL->SetNull(); }
  void LoadChatAdditional(bool isDown);

  void OnClose();
  void OnCreated() override;
};

class UIClanHistory_Item : public VandrelUnlimitedListElement {
public:
  Ref<Label> label;
  FIELDS(UIClanHistory_Item, label)

protected:
  void Fill() override;
};
