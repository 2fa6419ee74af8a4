#include "engine/widgets/Sprite.h"
#include "gallery/Exhibit.h"
#include "harness/LongChat.h"
#include "net/Queue.h"
#include "net/session/Pages.h"
#include "text/Loc.h"
#include "ui/text/VUILabel.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/CustomForm.h"
#include "ui/toolkit/dialogs/HelpData.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/dialogs/UICustomPanel.h"
#include "ui/toolkit/dialogs/UIDIalogYesNo.h"
#include "ui/toolkit/dialogs/UIDisplayImage.h"
#include "ui/toolkit/dialogs/UIInformation.h"
#include "ui/toolkit/dialogs/UINetWarning.h"
#include "ui/toolkit/widgets/UISmiles.h"

/// A message in a chat that holds all that a message can hold.
class RichMessage : public Component {
public:
  Ref<Sprite> bubble;
  Ref<VUILabel> message;
  FIELDS(RichMessage, bubble, message)

  void OnStart() override { message->GenerateLabelObjects(Loc::Get("Сообщение со всем, что бывает в сообщениях")); }
  /// The message grows when its pictures come.
  void OnFrame() override {
    bubble->SetHeight(static_cast<int>(-message->object().position.y) + message->object().widget()->Height() + 24);
  }
};

namespace gallery {
namespace {

void Nothing() {}

Exhibit Shown(std::string name, Step show) { return Exhibit(std::move(name), "veteran", {std::move(show)}); }

std::string Question() { return Loc::Get("Вы действительно хотите остановить просмотр?"); }

std::string LongText(int paragraphs = 1) {
  std::string text = Question();
  for (const char* key : {"Не удалось показать изображение", "Идет обслуживание серверов игры. Попробуйте зайти позже",
                          "Пожалуйста, ожидайте. Идет обработка запроса"})
    text += " " + Loc::Get(key) + ".";
  return paragraphs > 1 ? text + "\n\n" + LongText(paragraphs - 1) : text;
}

void ShowLongDialog() {
  UICommonDialog::ShowDialog({.text = LongText(),
                              .OnOK = Nothing,
                              .text_ok = Loc::Get("Команда успешно скопирована"),
                              .show_close_button = true,
                              .OKButtonGrayscale = true});
}

void ShowWaitingDialog() {
  UICommonDialog::ShowDialog({.text = Loc::Get("Пожалуйста, ожидайте. Идет обработка запроса"),
                              .OnCancel = Nothing,
                              .text_cancel = Loc::Get("Закрыть")});
  UICommonDialog::ShowHideWaiting(true);
}

void ShowForm() {
  auto number = std::make_shared<IntegerInputFieldData>("number");
  number->Label = Loc::Get("Золото");
  auto choice = std::make_shared<TwoOptionsInputFieldData>("choice", Loc::Get("Получить"), Loc::Get("Закрыть"));
  CustomForm::Show(Loc::Get("Золото"), {number, choice}, nullptr);
}

const Room room{
    Shown("dialog-question", [] { UICommonDialog::Ask(Question(), Nothing); }),
    Shown("dialog-long", ShowLongDialog),
    Shown("dialog-notice", [] { UICommonDialog::Notice(Loc::Get("Команда успешно скопирована")); }),
    Shown("dialog-waiting", ShowWaitingDialog),
    Shown("yes-or-no", [] { PanelOf<UIDIalogYesNo>()->Set(Question(), nullptr); }),
    Shown("two-things-to-do",
          [] { PanelOf<UICustomPanel>()->Set(Loc::Get("Получить"), Nothing, Loc::Get("Закрыть"), Nothing); }),
    Shown("one-thing-to-do", [] { PanelOf<UICustomPanel>()->Set(Loc::Get("Получить"), Nothing, "", nullptr); }),
    Shown("picture-on-its-way", [] { UIDisplayImage::OpenPreviewAttachment("screen.png"); }),
    Shown("picture-broken", [] { UIDisplayImage::DisplayAttachment("?", "1", "screen.png"); }),
    Shown("help-short", [] { Taps::Help("help", "ИНФОРМАЦИЯ_КЛАНЫ", HelpData::clanInfoServer); }),
    Shown("help-screen", [] { RequestOf<InformationRequest>()->Send(HelpData::gameRulesServer, true, true); }),
    Shown("help-long",
          [] { PanelOf<UIInformation>()->Set(Loc::Get("ИНФОРМАЦИЯ_ЦИТАДЕЛЬ_КЛАНА"), LongText(9), true, ""); }),
    Shown("slow-connection", [] { UINetWarning::SetPing(4.75f); }),
    Shown("form", ShowForm),
    Shown("smiles", [] { PanelOf<UISmiles>()->Set(nullptr); }),
    // What players write stays in their language.
    Shown("rich-message", [] { UIRoot::First()->object().AddChild("RichMessage").Add<RichMessage>(); })
        .Allowing("Russian"),
    Shown("long-chat", [] { UIRoot::First()->object().AddChild("LongChat").Add<LongChat>().Open(); })
        .Allowing("Russian"),
};

}  // namespace
}  // namespace gallery
