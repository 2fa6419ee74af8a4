/*
 * Lists views of dialogs, pictures, help, chats and changes between windows. Those that a call can
 * open go through Shown, which makes the callable their only step; the others are given as longer
 * lists of steps. The two chat samples at the end are built as new objects under the first UIRoot,
 * and RichMessage then sizes its bubble every frame.
 */
#include "engine/widgets/Sprite.h"
#include "gallery/Ways.h"
#include "harness/LongChat.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/text/VUILabel.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/dialogs/UIDisplayImage.h"
#include "ui/toolkit/dialogs/UIInformation.h"

/// A message in a chat that holds all that a message can hold.
class RichMessage : public Component {
public:
  Ref<Sprite> bubble;
  Ref<VUILabel> message;
  FIELDS(RichMessage, bubble, message)

  void OnStart() override { message->GenerateLabelObjects(Loc::Get("Сообщение со всем, что бывает в сообщениях")); }
  /// The message grows when its pictures come.
  void OnFrame() override {
    // The label hangs below the bubble's top at a negative y, so the height is its offset plus its
    // own height plus a margin of 24: y = -30 and a label of 200 give 254. It is worked out each
    // frame, since the label's height is not final after OnStart.
    bubble->SetHeight(static_cast<int>(-message->object().position.y) + message->object().widget()->Height() + 24);
  }
};

namespace gallery {
namespace {

constexpr const char *kTalk = "UIMainMenu/communication", *kChat = "UICommunicationPanel/chat";

void Nothing() {}

Exhibit Shown(std::string name, Step show) { return Exhibit(std::move(name), "veteran", {std::move(show)}); }

std::string Question() { return Loc::Get("Вы действительно хотите остановить просмотр?"); }

// Each call builds one paragraph, the question and three sentences, and recurses for the rest, so
// LongText(9) gives nine equal paragraphs parted by blank lines. A count of 1 or less still gives
// one paragraph.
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

// Runs only until UIFakeFrame is shown, and its entry adds no more than Wait(0.1), so the view
// catches the change between the two windows and not its end.
void GoOnToTheLanguages(HeadlessGame& game) { game.Tap("language_btn").RunUntilShown("UIFakeFrame"); }

// In slow-connection the delay has to be set before ComeBack, because DelayNext concerns a request
// that is still to come.
const Room room{
    Shown("dialog-question", [] { UICommonDialog::Ask(Question(), Nothing); }),
    Shown("dialog-long", ShowLongDialog),
    Shown("dialog-notice", [] { UICommonDialog::Notice(Loc::Get("Команда успешно скопирована")); })
        .Allowing("by UICommonDialog"),  // it lies over the menu until it is gone
    Shown("dialog-waiting", ShowWaitingDialog),
    Exhibit("yes-or-no", "veteran", {kTalk, "UICommunicationPanel/mail", "btnDeleteAll"}),
    Exhibit("window-to-window", "veteran",
            {"CommonPanelHeader/button_settings", Hurried(GoOnToTheLanguages), Wait(0.1)}),
    Exhibit("one-thing-to-do", "veteran", {kTalk, kChat, "UIChatV2/VUL/ground"}),
    Shown("picture-on-its-way", [] { UIDisplayImage::OpenPreviewAttachment("screen.png"); }),
    Shown("picture-broken", [] { UIDisplayImage::DisplayAttachment("?", "1", "screen.png"); }),
    Exhibit("help-short", "veteran", {"CommonPanelFooter_v05/sectors1", "UICardColl/footer/help"}),
    Shown("help-long",
          [] { PanelOf<UIInformation>()->Set(Loc::Get("ИНФОРМАЦИЯ_ЦИТАДЕЛЬ_КЛАНА"), LongText(9), true, ""); }),
    Exhibit("slow-connection", "veteran",
            {[](HeadlessGame& game) { game.server.DelayNext("/api/main", 4.75); }, Hurried(ComeBack), Wait(5.2)}),
    Exhibit("smiles", "veteran", {kTalk, kChat, "UIChatV2/smiles"}),
    // What players write stays in their language.
    Shown("rich-message", [] { UIRoot::First()->object().AddChild("RichMessage").Add<RichMessage>(); })
        .DeadEnd()
        .Allowing("Russian"),
    Shown("long-chat", [] { UIRoot::First()->object().AddChild("LongChat").Add<LongChat>().Open(); })
        .DeadEnd()
        .Allowing("Russian"),
};

}  // namespace
}  // namespace gallery
