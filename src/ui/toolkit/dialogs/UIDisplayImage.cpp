/*
 * Shows an attached picture in a window that goes from waiting to either the picture or an error.
 * OpenPreviewAttachment opens it with the waiting sign, DisplayAttachment decodes the bytes and
 * switches the parts over, and CloseAttachment stops the download and drops the picture.
 */
#include "ui/toolkit/dialogs/UIDisplayImage.h"

#include "engine/drawing/Picture.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/objects/GameTools.h"

void UIDisplayImage::OpenPreviewAttachment(const std::string& filename) {
  auto window = instance();
  if (!window) return;
  window->HeaderLabel->SetText(filename);
  GameTools::SetObjActive(window->ErrorLabel, false);
  GameTools::SetObjActive(window->AttachmentDisplayPanel);
  GameTools::SetObjActive(window->AttachmentDisplaySprite, false);
  GameTools::SetObjActive(window->WaitAnim);
  window->Open();
}

void UIDisplayImage::DisplayAttachment(std::string_view attachmentData, const std::string&,
                                       const std::string& filename) {
  auto window = instance();
  if (!window) return;
  window->AttachmentScrollView->Reset();
  window->HeaderLabel->SetText(filename);
  GameTools::SetObjActive(window->WaitAnim, false);
  PictureRef picture = Pictures::Decode(attachmentData);
  GameTools::SetObjActive(window->AttachmentDisplayPanel, picture != nullptr);
  GameTools::SetObjActive(window->AttachmentDisplaySprite, picture != nullptr);
  GameTools::SetObjActive(window->ErrorLabel, !picture);
  // The window may still be closed here, as nothing requires the preview to have come first.
  if (!window->IsOpen()) window->Open();
  if (!picture) return;

  Sprite& sprite = *window->AttachmentDisplaySprite;
  sprite.object().scale = {1, 1};
  sprite.SetPicture(picture);
  sprite.MakePixelPerfect();
  // Once more, now that the sprite has the new picture's size.
  window->AttachmentScrollView->Reset();
}

void UIDisplayImage::CloseAttachment() {
  // Runs even when there is no window to close.
  stopDownload();
  auto window = BuiltPanelOf<UIDisplayImage>();
  if (!window) return;
  window->AttachmentDisplaySprite->SetPicture(nullptr);
  GameTools::SetObjActive(window->AttachmentDisplayPanel, false);
  window->Deactivate();
}

void UIDisplayImage::OnCloseAttachment() { CloseAttachment(); }
