/*
 * Puts two exhibits in the gallery that show one message, the second in the other language, and
 * keeps the bubble as high as its text.
 */
#include "ui/text/RichTextExhibit.h"

#include "shell/Gallery.h"
#include "text/Loc.h"
#include "text/VUI_Localization.h"

void RichTextExhibit::Fill() {
  message->GenerateLabelObjects(Loc::Get("Сообщение со всем, что бывает в сообщениях"));
  FitBubble();
}

/// The message grows when its pictures come.
void RichTextExhibit::FitBubble() {
  bubble->SetHeight(static_cast<int>(-message->object().position.y) + message->object().widget()->Height() + 24);
}

void AddTextExhibits() {
  static Ref<Object> shown;
  static int language = 0;
  auto show = [] {
    shown = UIRoot::First()->object().AddChild("message");
    shown->Add<RichTextExhibit>().Fill();
  };
  Gallery::Add("Message with pictures and links", show, [] { shown->Destroy(); });
  Gallery::Add(
      "The same in the other language",
      [show] {
        // The old code is kept before the switch, and the text is filled after it, so closing the
        // exhibit can bring the first language back.
        language = VUI_Localization::currentLangCode();
        VUI_Localization::SwitchLanguage(language == 0 ? 1 : 0);
        show();
      },
      [] {
        shown->Destroy();
        VUI_Localization::SwitchLanguage(language);
      });
}
