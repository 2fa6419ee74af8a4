#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Cause.h"
#include "base/Event.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "shell/BackKey.h"
#include "ui/text/VUILabel.h"

/// The one message that the whole game shares: a text, up to two buttons, and a mark while the game works on it. A new
/// message takes the place of the one that shows, whose buttons then do nothing any more. But a question is only
/// covered by what the game merely tells: it comes back afterwards, unless the screen has changed.
///
/// Whoever wants to close its own message later names it first:
///
///     UICommonDialog::OpenType("Processing");
///     UICommonDialog::ShowDialog({.text = ..., .OnCancel = ...});
///     ...
///     if (UICommonDialog::OpenType() == "Processing") UICommonDialog::HideDialog();
class UICommonDialog : public Component {
public:
  using Action = std::function<void()>;

  struct Settings {
    std::string text = {};
    Action OnOK = {};      // the button shows when there is something to do
    Action OnCancel = {};  // also for a tap beside the message
    std::string text_ok = {};
    std::string text_cancel = {};  // without one there is no such button
    bool auto_close = false;       // when the time has run out
    bool use_bbcodes = false;      // the text is a rich one
    bool show_close_button = false;
    bool isReplaceButtons = false;  // OK to the left
    bool dontCancelOnBackground = false;
    float delayBeforeClose = 0;  // seconds; a touch closes it sooner
    bool OKButtonGrayscale = false;
    bool isWaiting = false;  // the game works on it; with the turning mark
  };

  Ref<Object> panel_root, waiting_obj, back_shadow, buttons;
  Ref<Sprite> frame;
  Ref<Button> button_1, button_2, button_close;  // OK, cancel
  Ref<Label> text, label_1, label_2;
  Ref<VUILabel> text_bbcode;
  FIELDS(UICommonDialog, panel_root, waiting_obj, back_shadow, buttons, frame, button_1, button_2, button_close, text,
         label_1, label_2, text_bbcode, OnOK, OnCancel, OnBackgroundCancel)

  static void ShowDialog(Settings settings);
  static void ShowDialog(std::string text, Action OnOK, Action OnCancel, std::string text_ok, std::string text_cancel,
                         bool auto_close, bool use_bbcodes, bool show_close_button, bool isReplaceButtons);
  static void ShowDialogAutoClose(std::string text, Action OnOK, Action OnCancel, std::string text_ok,
                                  std::string text_cancel, bool auto_close, bool use_bbcodes, bool show_close_button,
                                  bool isReplaceButtons, float delayBeforeClose = 3);
  /// Yes or no; a "no" does nothing more.
  static void Ask(std::string text, Action OnYes, Action OnNo = [] {});
  /// The same with the "yes" at the left, and with a close button.
  static void Confirm(std::string text, Action OnYes);
  /// A text to read and close.
  static void Tell(std::string text);
  /// The same once the message that shows now has gone, as the one about a lost connection.
  static void TellNext(std::string text);
  /// Goes by itself.
  static void Notice(std::string text, float seconds = 5);
  static void HideDialog();
  /// The turning mark under the text.
  static void ShowHideWaiting(bool show);
  /// What the message that shows is about; set, it counts for the next one.
  static std::string OpenType();
  static void OpenType(std::string type);

  static Ref<UICommonDialog> instance();
  bool IsShown() const { return panel_root && panel_root->IsActive(); }
  const Settings& Request() const { return m_settings; }

  void OnOK();
  void OnCancel();
  void OnBackgroundCancel();
  void Close();

  void OnCreated() override;
  void OnFrame() override;
  void OnDestroyed() override;

private:
  void ShowDialogBase(Settings settings);
  void ShowButtons();
  void ShowText();
  /// Fits the window to what is in it.
  void Arrange();

  struct Message {
    Settings settings;
    std::string type;
    Cause::Shared opener;
  };

  bool IsQuestion() const { return IsShown() && m_settings.OnOK && m_settings.OnCancel; }
  void Answer(Action action);

  Settings m_settings;
  Cause::Shared opener;  // the deed that the message follows from
  std::vector<Message> covered;
  float closing_delay = 0;
  HardButtonsController::BackAction back;
  static inline std::string inner_openType, outer_openType;
};
