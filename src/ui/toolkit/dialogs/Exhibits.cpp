/*
 * Registers sample dialogs with the gallery, each under a name with a function that shows it and,
 * but for the slow connection, one that puts it away. Nothing is shown during registration: the
 * texts and settings are made inside the functions, when an exhibit is opened. The common dialog's
 * variants go through AddMessage, while the other dialogs are added directly.
 */
#include "ui/toolkit/dialogs/Exhibits.h"

#include "shell/Gallery.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/CustomForm.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/dialogs/UICustomPanel.h"
#include "ui/toolkit/dialogs/UIDIalogYesNo.h"
#include "ui/toolkit/dialogs/UIDisplayImage.h"
#include "ui/toolkit/dialogs/UIInformation.h"
#include "ui/toolkit/dialogs/UINetWarning.h"

namespace {

using Settings = UICommonDialog::Settings;

// For buttons that need a handler though the exhibit has nothing to do.
void Nothing() {}

// Takes a function instead of finished settings, so that labels are looked up at each showing. The
// lambda holds copies, because it outlives this call.
void AddMessage(const char* name, std::function<Settings()> settings, bool isWaiting = false) {
  Gallery::Add(
      name,
      [settings, isWaiting] {
        UICommonDialog::ShowDialog(settings());
        // The waiting display is switched on after the dialog has been set up by ShowDialog, not
        // through its settings.
        if (isWaiting) UICommonDialog::ShowHideWaiting(true);
      },
      UICommonDialog::HideDialog);
}

// Joins four translated sentences, each followed by a period and a space, to get a text of several
// lines' worth in the present language.
std::string LongText() {
  std::string text;
  for (const char* key :
       {"Вы действительно хотите остановить просмотр?", "Не удалось показать изображение",
        "Идет обслуживание серверов игры. Попробуйте зайти позже", "Пожалуйста, ожидайте. Идет обработка запроса"})
    text += Loc::Label(key) + ". ";
  return text;
}

void AddMessages() {
  AddMessage("Dialog with two buttons", [] {
    return Settings{.text = Loc::Label("Вы действительно хотите остановить просмотр?"),
                    .OnOK = Nothing,
                    .OnCancel = Nothing,
                    .text_ok = Loc::Label("Да"),
                    .text_cancel = Loc::Label("Нет")};
  });
  // Strains the layout twice: a long text, and a whole sentence as the label of a grey button.
  AddMessage("Dialog with a long text", [] {
    return Settings{.text = LongText(),
                    .OnOK = Nothing,
                    .text_ok = Loc::Label("Команда успешно скопирована"),
                    .show_close_button = true,
                    .OKButtonGrayscale = true};
  });
  // Has neither handlers nor button labels; the delay is what sets it apart.
  AddMessage("Dialog that goes by itself",
             [] { return Settings{.text = Loc::Label("Команда успешно скопирована"), .delayBeforeClose = 100}; });
  AddMessage(
      "Dialog that waits",
      [] {
        return Settings{.text = Loc::Label("Пожалуйста, ожидайте. Идет обработка запроса"),
                        .OnCancel = Nothing,
                        .text_cancel = Loc::Label("Закрыть")};
      },
      true);
}

}  // namespace

void AddDialogExhibits() {
  AddMessages();
  Gallery::Add(
      "Question",
      [] { UIDIalogYesNo::inst()->Set(Loc::Label("Вы действительно хотите остановить просмотр?"), nullptr); },
      [] { UIDIalogYesNo::inst()->Deactivate(); });
  Gallery::Add(
      "Two things to do",
      [] { UICustomPanel::inst()->Set(Loc::Label("Получить"), Nothing, Loc::Label("Закрыть"), Nothing); },
      [] { UICustomPanel::inst()->Deactivate(); });
  // The same panel as above, with an empty label and no handler for the second button.
  Gallery::Add(
      "One thing to do", [] { UICustomPanel::inst()->Set(Loc::Label("Получить"), Nothing, "", nullptr); },
      [] { UICustomPanel::inst()->Deactivate(); });
  // Only the preview is opened and no DisplayAttachment follows, so the exhibit stays in the state
  // before a picture arrives.
  Gallery::Add(
      "Picture on its way", [] { UIDisplayImage::OpenPreviewAttachment("screen.png"); },
      UIDisplayImage::CloseAttachment);
  Gallery::Add(
      "Picture that is none", [] { UIDisplayImage::DisplayAttachment("?", "1", "screen.png"); },
      UIDisplayImage::CloseAttachment);
  Gallery::Add(
      "Help text", [] { UIInformation::instance()->Set(Loc::Label("ИНФОРМАЦИЯ_КЛАНЫ"), LongText(), false, ""); },
      [] { UIInformation::instance()->OnClose(); });
  Gallery::Add(
      "Long help text",
      [] {
        std::string text;
        // Nine copies of four sentences make 36, in paragraphs divided by empty lines, against
        // four in the exhibit before.
        for (int i = 0; i < 9; ++i) text += LongText() + "\n\n";
        UIInformation::instance()->Set(Loc::Label("ИНФОРМАЦИЯ_ЦИТАДЕЛЬ_КЛАНА"), text, true, "");
      },
      [] { UIInformation::instance()->OnClose(); });
  Gallery::Add("Slow connection", [] { UINetWarning::SetPing(4.75f); });
  Gallery::Add(
      "Form",
      [] {
        // The keys of the two fields have to differ, or applying the form throws. Without a
        // callback, applying checks the rows and closes the form; HideDialog closes it too, with
        // its sound.
        auto number = std::make_shared<IntegerInputFieldData>("number");
        number->Label = Loc::Label("Золото");
        auto choice =
            std::make_shared<TwoOptionsInputFieldData>("choice", Loc::Label("Получить"), Loc::Label("Закрыть"));
        CustomForm::Show(Loc::Label("Золото"), {number, choice}, nullptr);
      },
      [] { CustomForm::Instance().HideDialog(); });
}
