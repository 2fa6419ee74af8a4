#pragma once

#include <string>
#include <string_view>

#include "base/Hook.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/dialogs/PopUp.h"

/// The picture that came with a support ticket, in full size. While it is on its way the window waits.
class UIDisplayImage : public PopUp {
public:
  /// Ends the download; set by the room that writes to the support.
  static inline Hook<void()> stopDownload;

  Ref<Object> AttachmentDisplayPanel, WaitAnim;
  Ref<ScrollView> AttachmentScrollView;
  Ref<Sprite> AttachmentDisplaySprite;
  Ref<Label> HeaderLabel, ErrorLabel;
  FIELDS(UIDisplayImage, AttachmentDisplayPanel, WaitAnim, AttachmentScrollView, AttachmentDisplaySprite, HeaderLabel,
         ErrorLabel, OnCloseAttachment)

  static Ref<UIDisplayImage> instance() { return PanelOf<UIDisplayImage>(); }

  static void OpenPreviewAttachment(const std::string& filename);
  static void DisplayAttachment(std::string_view attachmentData, const std::string& ticketId,
                                const std::string& filename);
  static void CloseAttachment();
  void OnCloseAttachment();
};
