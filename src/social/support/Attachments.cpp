/*
 * Keeps the files a player picks to send, and shows files that lie on the server. Chosen files
 * pass from the gallery through AddAttachments into rows, each of which checks its own size and
 * draws a small picture. A file that fails stays in the list with an error mark, and
 * ValidationErrors reports it. Adding, removing and clearing all go through
 * UpdateAttachmentListPositions, which lays the rows out anew. A file on the server is held as a
 * name and an address, and asked for when tapped.
 */
#include "social/support/Attachments.h"

#include <algorithm>
#include <filesystem>

#include "base/Utf8.h"
#include "engine/layout/Layout.h"
#include "engine/system/Files.h"
#include "net/Queue.h"
#include "platform/Gallery.h"
#include "shell/AudioManager.h"
#include "shell/Log.h"
#include "social/Messages.h"
#include "social/support/SupportRequest.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/dialogs/UIDisplayImage.h"
#include "ui/toolkit/effects/SpriteByPath.h"

namespace {

/// The label becomes as wide as the name; a long one loses its beginning.
void ShowFileName(Label& label, const std::string& name, int widest) {
  constexpr int kMostCharacters = 60;
  label.SetFit(Label::Fit::Free);
  int cut = std::max(utf8text::Length(name) - kMostCharacters, 0);
  // A name of 70 characters starts with cut at 10, so its last 60 show after the dots, and each
  // further step drops one more until it fits. The end, with the file's extension, is what stays,
  // and at least one character remains of a name that isn't empty.
  do label.SetText((cut > 0 ? "…" : "") + Messages::OneLine(utf8text::Sub(name, cut)));
  while (label.Width() > widest && ++cut < utf8text::Length(name));
}

}  // namespace

std::string UILocalAttachment::FileNameOf(const std::string& path) { return std::filesystem::path(path).filename(); }

std::string UILocalAttachment::MimeTypeOf(const std::string& path) {
  // Lowering the case lets .JPG count as .jpg; an empty answer means a kind that isn't known here.
  std::string ending = utf8text::Lower(std::filesystem::path(path).extension().string());
  return ending == ".png" ? "image/png" : ending == ".jpg" || ending == ".jpeg" ? "image/jpeg" : "";
}

std::optional<std::string> UILocalAttachment::GetData(const std::string& path) { return Files::Read(path); }

void UILocalAttachment::Init(std::string attachmentPath) {
  path = std::move(attachmentPath);
  ErrorFlag->SetActive(false);
  ShowFileName(*FilenameLabel, FileNameOf(path), 338);
  std::optional<double> size = GetFileSizeKb();
  if (!size || *size > UIAttachmentsPanel::maxFileSizeKb) AddError();
  else SetSpriteWithBounds(thumbnail->Height());
}

std::optional<double> UILocalAttachment::GetFileSizeKb() const {
  std::error_code isGone;
  // With an error code, file_size reports a failure instead of throwing, and its number then means
  // nothing, so isGone decides whether bytes is used.
  auto bytes = static_cast<double>(std::filesystem::file_size(path, isGone));
  return isGone ? std::nullopt : std::optional(bytes / 1024);
}

void UILocalAttachment::AddError() {
  isBad = true;
  ErrorFlag->SetActive(true);
}

void UILocalAttachment::SetSpriteWithBounds(int maxSideSize) {
  try {
    PictureRef picture = SpriteByPath::LoadNewSprite(path, maxSideSize);
    int width = Pictures::Width(*picture), height = Pictures::Height(*picture), longer = std::max(width, height);
    thumbnail->SetPicture(picture);
    // The longer side gets the full size and the other follows: 400 by 100 with a limit of 50
    // becomes 50 by 12. The lower bound of 1 keeps a very thin picture from losing a side.
    thumbnail->SetSize(std::max(width * maxSideSize / longer, 1), std::max(height * maxSideSize / longer, 1));
  } catch (const std::runtime_error&) {
    // A kind of picture that the game can't show keeps the plain icon, and may be sent all the same.
  }
}

void UILocalAttachment::OnAttachmentPress() {
  UIDisplayImage::DisplayAttachment(isBad ? "" : GetData(path).value_or(""), "", Messages::OneLine(FileNameOf(path)));
}

void UILocalAttachment::OnErrorPress() {
  Bubble::Set(ErrorFlag, Loc::Get("Превышен максимальный размер вложения"), 5, Bubble::Up_HorizontalAuto, {0, -40});
}

void UIAttachmentsPanel::OnSelectFilePress() {
  PlayClick();
  Gallery::Pick(true, [panel = Ref(this)](const Gallery::Choice& choice) {
    Log::WriteToScreen("Permission: {0}", choice.forbidden ? "Denied" : "Granted");
    if (!panel) return;
    if (!choice.files.empty()) panel->AddAttachments(choice.files);
    else Bubble::Set(nullptr, Loc::Get("Картинка не выбрана"), 3, Bubble::Up_HorizontalAuto, {0, -40});
  });
}

// The paths are taken by value because the routine goes on after the wait, when the caller's list
// may be gone.
Routine UIAttachmentsPanel::AddAttachments(std::vector<std::string> paths) {
  co_await NextFrame();
  // New files go in front, in the order chosen: A and B added to C give A, B, C. The place is
  // found after the wait, and taken anew from each insert, since a change of the vector can
  // invalidate it.
  auto place = attachments.begin();
  for (std::string& path : paths) {
    Ref added = Layout::Make<UILocalAttachment>(AttachmentList->object(), "SupportParts", "chosenFile");
    added->Init(std::move(path));
    added->RemoveAction.Set([this, added] { RemoveAttachment(added); });
    place = attachments.insert(place, added) + 1;
  }
  UpdateAttachmentListPositions();
  AttachmentList->Reset();
  DisplayErrors();
}

void UIAttachmentsPanel::RemoveAttachment(Ref<UILocalAttachment> attachment) {
  PlayClick();
  std::erase(attachments, attachment);
  attachment->object().Destroy();
  UpdateAttachmentListPositions();
  AttachmentList->Push({});  // back within its ends
}

void UIAttachmentsPanel::Clear() {
  // This also stops an AddAttachments that still waits for its frame, which would otherwise fill
  // the emptied list.
  StopRoutines();
  for (const auto& attachment : std::exchange(attachments, {})) attachment->object().Destroy();
  UpdateAttachmentListPositions();
}

void UIAttachmentsPanel::UpdateAttachmentListPositions() {
  for (int i = 0; i < std::ssize(attachments); ++i) {
    Object& row = attachments[i]->object();
    row.name = "chosenFile" + std::to_string(i + 1);
    row.position.y = static_cast<float>(-i * row.widget()->Height());
  }
  UpdateShowAttachmentPanel();
}

void UIAttachmentsPanel::UpdateShowAttachmentPanel() {
  AttachLabel->SetActive(HasAttachments());
  if (auto hint = object().Find("NoAttachments")) hint->SetActive(!HasAttachments());
}

std::vector<std::string> UIAttachmentsPanel::Paths() const {
  std::vector<std::string> paths;
  for (const auto& attachment : attachments) paths.push_back(attachment->AttachmentPath());
  return paths;
}

std::vector<std::string> UIAttachmentsPanel::ValidationErrors() const {
  std::vector<std::string> errors;
  // Several bad files give one line between them. AddAttachments sets no limit on the number of
  // files, so too many are reported here as well.
  if (std::ranges::any_of(attachments, [](const auto& attachment) { return attachment->HasError(); }))
    errors.push_back(Loc::Get("Некоторые вложения не могут быть загружены"));
  if (attachments.size() > maxFileCount) errors.push_back(Loc::Get("Выберите не более 5 файлов"));
  return errors;
}

void UIAttachmentsPanel::DisplayErrors() const {
  std::string list;
  for (const std::string& error : ValidationErrors()) list += "\n - " + error;
  if (!list.empty())
    UICommonDialog::ShowDialog(
        {.text = Loc::Get("Обнаружены ошибки") + ":" + list, .OnOK = [] {}, .text_ok = Loc::Get("Ок")});
}

void UIRemoteAttachment::Init(const std::string& fileName, const std::string& fileUrl) {
  constexpr int kBesideName = 64;
  title = Messages::OneLine(fileName);
  url = fileUrl;
  ShowFileName(*FilenameLabel, fileName, 306);
  // The widget is as wide as the shown name plus 64: a name of 200 gives 264.
  object().widget()->SetWidth(FilenameLabel->Width() + kBesideName);
}

void UIRemoteAttachment::OnAttachmentPress() {
  UIDisplayImage::OpenPreviewAttachment(title);
  Queue("Support_GetImage", &SupportRequest::SendGetImage, url, title);
}
