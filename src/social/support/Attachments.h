#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"

/// A picture that the player has chosen to send.
class UILocalAttachment : public Component {
public:
  Ref<Label> FilenameLabel;
  Ref<Sprite> thumbnail;
  Ref<Button> ErrorFlag;
  FIELDS(UILocalAttachment, FilenameLabel, thumbnail, ErrorFlag, OnAttachmentPress, OnErrorPress,
         OnRemoveAttachmentPress)

  static std::string FileNameOf(const std::string& path);
  /// Empty for what is neither PNG nor JPEG.
  static std::string MimeTypeOf(const std::string& path);

  /// None when the file is gone.
  static std::optional<std::string> GetData(const std::string& path);

  void Init(std::string attachmentPath);
  const std::string& AttachmentPath() const { return path; }
  /// It is too large, or isn't there any more.
  bool HasError() const { return isBad; }

  Actions RemoveAction;

private:
  std::optional<double> GetFileSizeKb() const;
  void AddError();
  void SetSpriteWithBounds(int maxSideSize);
  void OnAttachmentPress();
  void OnErrorPress();
  void OnRemoveAttachmentPress() { RemoveAction.Run(); }

  std::string path;
  bool isBad = false;
};

/// The pictures for the next message to the support: a button that opens the gallery, and the list of those chosen.
class UIAttachmentsPanel : public Component {
public:
  static constexpr int maxFileSizeKb = 20'480, maxFileCount = 5;

  Ref<ScrollView> AttachmentList;
  Ref<Object> AttachLabel;
  FIELDS(UIAttachmentsPanel, AttachmentList, AttachLabel, OnSelectFilePress)

  /// They come in the next frame, before those that were chosen earlier.
  Routine AddAttachments(std::vector<std::string> paths);
  void Clear();
  std::vector<std::string> Paths() const;
  bool HasAttachments() const { return !attachments.empty(); }
  /// What keeps the choice from being sent, in the player's words.
  std::vector<std::string> ValidationErrors() const;
  void DisplayErrors() const;

private:
  void OnSelectFilePress();
  void RemoveAttachment(Ref<UILocalAttachment> attachment);
  void UpdateAttachmentListPositions();
  void UpdateShowAttachmentPanel();

  std::vector<Ref<UILocalAttachment>> attachments;
};

/// A picture that came with a message; a tap fetches and shows it.
class UIRemoteAttachment : public Component {
public:
  Ref<Label> FilenameLabel;
  FIELDS(UIRemoteAttachment, FilenameLabel, OnAttachmentPress)

  void Init(const std::string& fileName, const std::string& fileUrl);

private:
  void OnAttachmentPress();

  std::string title, url;
};
