/*
 * Keeps one dialog for all messages and decides what happens when they meet. A new message goes as
 * Settings to ShowDialogBase, which may first put the one that shows on the covered stack, then
 * fills, sizes and shows the panel. Buttons, back key, touch and time running out lead to Close,
 * which hides the panel and shows the newest covered message by the same path. Name and opener are
 * stored with a covered message, so it comes back with both.
 */
#include "ui/toolkit/dialogs/UICommonDialog.h"

#include <algorithm>

#include "base/Cause.h"
#include "engine/scene/Clock.h"
#include "engine/widgets/Touch.h"
#include "shell/AudioManager.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {

constexpr int kButtonWidth = 194, kWidestButton = 460;
constexpr int kCaptionMargin = 25;
constexpr float kButtonPlace = 100;

constexpr float kNoticePlace = 190;  // above clocks and ribbons, which most screens have in their middle
constexpr int kMargin = 56, kGap = 28, kButtonRow = 74, kWaitingRow = 56;

/// Makes a lone button as wide as its caption needs.
void WidenForCaption(Button& button, Label& caption) {
  caption.SetFit(Label::Fit::Free);
  // The free width is measured first: 100 gives 150, raised to 194; 200 gives 250; 450 gives 500,
  // cut to 460.
  button.SetWidth(std::clamp(caption.Width() + 2 * kCaptionMargin, kButtonWidth, kWidestButton));
}

/// A longer caption is written smaller.
void KeepCaptionInside(const Button& button, Label& caption) {
  caption.SetFit(Label::Fit::Shrink);
  // Needs the button's final width: at 460 the caption gets 436, and a wider one shrinks.
  caption.SetSize(button.Width() - 24, button.Height() - 20);
}

void Place(Button& button, float x, int width) {
  button.object().position = {x, 0};
  button.SetWidth(width);
}

}  // namespace

Ref<UICommonDialog> UICommonDialog::instance() { return PanelOf<UICommonDialog>(); }

void UICommonDialog::ShowDialog(Settings settings) {
  if (auto dialog = instance()) dialog->ShowDialogBase(std::move(settings));
}

void UICommonDialog::ShowDialog(std::string text, Action OnOK, Action OnCancel, std::string text_ok,
                                std::string text_cancel, bool auto_close, bool use_bbcodes, bool show_close_button,
                                bool isReplaceButtons) {
  ShowDialogAutoClose(std::move(text), std::move(OnOK), std::move(OnCancel), std::move(text_ok), std::move(text_cancel),
                      auto_close, use_bbcodes, show_close_button, isReplaceButtons, 0);
}

void UICommonDialog::ShowDialogAutoClose(std::string text, Action OnOK, Action OnCancel, std::string text_ok,
                                         std::string text_cancel, bool auto_close, bool use_bbcodes,
                                         bool show_close_button, bool isReplaceButtons, float delayBeforeClose) {
  ShowDialog({.text = std::move(text),
              .OnOK = std::move(OnOK),
              .OnCancel = std::move(OnCancel),
              .text_ok = std::move(text_ok),
              .text_cancel = std::move(text_cancel),
              .auto_close = auto_close,
              .use_bbcodes = use_bbcodes,
              .show_close_button = show_close_button,
              .isReplaceButtons = isReplaceButtons,
              .delayBeforeClose = delayBeforeClose});
}

void UICommonDialog::Ask(std::string text, Action OnYes, Action OnNo) {
  ShowDialog({.text = std::move(text),
              .OnOK = std::move(OnYes),
              .OnCancel = std::move(OnNo),
              .text_ok = Loc::Get("Да"),
              .text_cancel = Loc::Get("Нет")});
}

void UICommonDialog::Confirm(std::string text, Action OnYes) {
  // The empty cancel action still counts: it brings up the second button and makes this a
  // question, which can be covered and come back.
  ShowDialog({.text = std::move(text),
              .OnOK = std::move(OnYes),
              .OnCancel = [] {},
              .text_ok = Loc::Get("Да"),
              .text_cancel = Loc::Get("Нет"),
              .show_close_button = true,
              .isReplaceButtons = true});
}

void UICommonDialog::Tell(std::string text) { ShowDialog({.text = std::move(text), .show_close_button = true}); }

void UICommonDialog::TellNext(std::string text) {
  Ref<UICommonDialog> dialog = instance();
  if (!dialog->IsShown()) return Tell(std::move(text));
  // Put on top of the stack, so it comes up before what was covered earlier, with the present
  // cause as its opener.
  dialog->covered.push_back({{.text = std::move(text), .show_close_button = true}, "", Cause::Share()});
}

void UICommonDialog::Notice(std::string text, float seconds) {
  ShowDialog({.text = std::move(text), .auto_close = true, .delayBeforeClose = seconds});
}

void UICommonDialog::HideDialog() {
  if (auto dialog = BuiltPanelOf<UICommonDialog>()) dialog->Close();
}

void UICommonDialog::ShowHideWaiting(bool show) {
  auto dialog = BuiltPanelOf<UICommonDialog>();
  if (!dialog) return;
  GameTools::SetObjActive(dialog->waiting_obj, show);
  if (show) dialog->text->SetText(dialog->text->Text() + "\n");
  dialog->Arrange();
}

std::string UICommonDialog::OpenType() { return inner_openType; }
void UICommonDialog::OpenType(std::string type) { outer_openType = std::move(type); }

void UICommonDialog::OnCreated() {
  Hear(EventList::ChangeState, [this](GameState) {
    // What the player was about to do belongs to the screen before; what the game tells stays until it is read.
    std::erase_if(covered, [](const Message& one) { return one.settings.OnOK && one.settings.OnCancel; });
    // A question opened by a deed of the player goes too, unless that same deed is what changes
    // the screen. The stack is rid of questions before this, since Close brings up its newest
    // message.
    if (IsQuestion() && Cause::IsPlayers(*opener) && Cause::Current() != *opener) Close();
  });
}

void UICommonDialog::ShowDialogBase(Settings settings) {
  // Worked out while m_settings and the waiting mark still belong to the message before.
  bool mustBeRead = IsShown() && !waiting_obj->IsActive() && !m_settings.auto_close;
  // A new question drops all that is covered. A waiting message covers what must be read, any
  // other covers just a question: Tell over Ask brings the question back later, Tell over Tell
  // replaces the first.
  if (settings.OnOK && settings.OnCancel) covered.clear();
  else if (settings.isWaiting ? mustBeRead : IsQuestion()) covered.push_back({m_settings, inner_openType, opener});
  // Otherwise OnFrame would find no time left and close the message at once.
  if (settings.delayBeforeClose == 0) settings.auto_close = false;
  m_settings = std::move(settings);
  opener = Cause::Share();
  if (m_settings.delayBeforeClose == 0 && !m_settings.isWaiting) StateMachine::NoteWindow();
  // A name counts for one message; the next has none unless it is named again.
  inner_openType = std::exchange(outer_openType, "");
  closing_delay = m_settings.delayBeforeClose;

  ShowButtons();
  ShowText();
  GameTools::SetObjActive(waiting_obj, false);
  GameTools::SetObjActive(button_close, m_settings.show_close_button);
  Arrange();
  if (m_settings.isWaiting) ShowHideWaiting(true);

  panel_root->position.y = m_settings.auto_close && !m_settings.isWaiting ? kNoticePlace : 0;
  GameTools::SetObjActive(panel_root);
  GameTools::SetObjActive(back_shadow, m_settings.delayBeforeClose == 0);

  // A message that replaces another without Close finds the earlier action still registered.
  HardButtonsController::RemoveCurrentButtonFromPool(back);
  back.own.Set([this] { OnBackgroundCancel(); });
  HardButtonsController::RegisterBackAction(back);
}

void UICommonDialog::ShowButtons() {
  bool hasOK = static_cast<bool>(m_settings.OnOK);
  // Without a caption the cancel action has no button, but the back key and a tap beside the
  // message can still run it.
  bool hasCancel = m_settings.OnCancel && !m_settings.text_cancel.empty();
  GameTools::SetObjActive(button_1, hasOK);
  GameTools::SetObjActive(button_2, hasCancel);
  label_1->SetText(m_settings.text_ok);
  label_2->SetText(m_settings.text_cancel);
  MaterialsCollection::SetGrayScale(button_1, m_settings.OKButtonGrayscale);

  if (hasOK && hasCancel) {
    // With centres 200 apart and widths of 194, the two leave 6 between them; OK stands at 100, or
    // at -100 when replaced.
    float side = m_settings.isReplaceButtons ? -kButtonPlace : kButtonPlace;
    Place(*button_1, side, kButtonWidth);
    Place(*button_2, -side, kButtonWidth);
  } else if (hasOK) {
    button_1->object().position = {};
    WidenForCaption(*button_1, *label_1);
  } else if (hasCancel) {
    button_2->object().position = {};
    WidenForCaption(*button_2, *label_2);
  }
  KeepCaptionInside(*button_1, *label_1);
  KeepCaptionInside(*button_2, *label_2);
}

// Either way the plain label ends up with the height of the text, which is what Arrange reads.
void UICommonDialog::ShowText() {
  bool isRich = text_bbcode && m_settings.use_bbcodes;
  if (text_bbcode) {
    if (isRich) text_bbcode->GenerateLabelObjects(m_settings.text);
    else text_bbcode->SetNull();
  }
  if (!isRich) {
    text->SetFit(Label::Fit::Height);
    text->SetText(m_settings.text);
    return;
  }
  // The plain one keeps the room for the rich one.
  const Widget& rich = *text_bbcode->object().widget();
  text->SetFit(Label::Fit::Clamp);
  text->SetSize(rich.Width(), rich.Height());
  text->SetText("");
}

void UICommonDialog::Arrange() {
  bool hasButtons = button_1->object().IsActive() || button_2->object().IsActive();
  bool isWaiting = waiting_obj->IsActive();
  int textHeight = text->Height();
  // A text 100 high with buttons gives 112 + 100 + 28 + 74 = 314; from the top at 157, the middle
  // of the text lies at 51 and that of the buttons at -64.
  int height = 2 * kMargin + textHeight + (isWaiting ? kWaitingRow : 0) + (hasButtons ? kGap + kButtonRow : 0);
  frame->SetHeight(height);

  float top = static_cast<float>(height) / 2, half = static_cast<float>(textHeight) / 2;
  text->object().position = {0, top - kMargin - half};
  waiting_obj->position = {0, top - static_cast<float>(kMargin + textHeight + kWaitingRow / 2)};
  buttons->position = {0, -top + kMargin + static_cast<float>(kButtonRow) / 2};
  if (!text_bbcode) return;
  Widget* rich = text_bbcode->object().widget();
  // The rich label is placed by its upper left corner: 400 by 100 around a middle of 51 gives
  // (-200, 101).
  text_bbcode->object().position = {-static_cast<float>(rich->Width()) / 2,
                                    static_cast<float>(rich->Height()) / 2 + text->object().position.y};
}

void UICommonDialog::OnOK() { Answer(m_settings.OnOK); }
void UICommonDialog::OnCancel() { Answer(m_settings.OnCancel); }

void UICommonDialog::Answer(Action action) {
  m_settings.OnOK = m_settings.OnCancel = nullptr;  // what this leads to mustn't bring the question back
  if (action) action();
  Close();
}

void UICommonDialog::OnBackgroundCancel() {
  // The back key comes here too, so dontCancelOnBackground holds it off as well.
  if (!m_settings.dontCancelOnBackground) OnCancel();
}

void UICommonDialog::Close() {
  inner_openType.clear();
  outer_openType.clear();
  // Hidden before the next one shows, so that ShowDialogBase doesn't take the closed message for
  // one to cover.
  GameTools::SetObjActive(panel_root, false);
  GameTools::SetObjActive(back_shadow, false);
  HardButtonsController::RemoveCurrentButtonFromPool(back);
  if (covered.empty()) return;
  // Taken off the stack before it shows, because showing a question clears the stack.
  Message message = std::move(covered.back());
  covered.pop_back();
  // Name and cause are put back as they were, for ShowDialogBase reads both afresh.
  OpenType(message.type);
  Cause::Following deed(message.opener);
  ShowDialogBase(std::move(message.settings));
}

void UICommonDialog::OnFrame() {
  // A delay may also run without auto_close: then a touch closes the message while it lasts, and
  // afterwards the message stays.
  if (Touch::IsHeld() && IsShown() && closing_delay > 0) Close();
  if (closing_delay <= 0 && m_settings.auto_close) Close();
  if (closing_delay > 0) closing_delay -= static_cast<float>(Clock::Delta());
}

// The back action holds a pointer to this dialog, so it mustn't outlive it.
void UICommonDialog::OnDestroyed() { HardButtonsController::RemoveCurrentButtonFromPool(back); }
