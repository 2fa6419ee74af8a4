#pragma once

#include "engine/layout/Layout.h"
#include "engine/widgets/Label.h"
#include "shell/EventList.h"

/// One notice that the phone will show: its kind, its time, and by how many minutes that was moved.
class NotificationAdminElement : public Component {
public:
  Ref<Label> notifName, time;
  FIELDS(NotificationAdminElement, notifName, time)

  void Set(const NotificationData& data);
};

/// Shows testers which notices are scheduled on the device. The admin panel switches its button on.
class NotificationAdminPanel : public Component {
public:
  static constexpr const char* kSetting = "notifLogEnabled";

  Ref<Object> logPanel, logToggle;
  FIELDS(NotificationAdminPanel, logPanel, logToggle, OnToggle)

  void OnCreated() override;
  void Set(const std::vector<NotificationData>& data);
  void OnToggle() { logPanel->SetActive(!logPanel->IsActive()); }

private:
  void NotifLogUpdated();

  Rows<NotificationAdminElement> list{logPanel, "NotificationAdminPanel", "row"};
};
