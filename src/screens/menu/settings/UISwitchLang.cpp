/*
 * Turns labels named after a server language into buttons that queue a language request, and
 * colours them by the current language. OnCreated collects the labels once and UpdateState later
 * walks that list, so it has to run first. A tap recolours nothing by itself; the colours change
 * when UpdateState runs, as it does in Show.
 */
#include "screens/menu/settings/UISwitchLang.h"

#include "net/Queue.h"
#include "screens/menu/settings/SettingsRequests.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/VandrelShowEffect.h"

namespace {
constexpr const char *kGreen = "frames/button-green", *kBlue = "frames/button-blue";
}

Ref<UISwitchLang> UISwitchLang::inst() { return PanelOf<UISwitchLang>(); }

void UISwitchLang::OnCreated() {
  // A label whose name is no known language, such as a caption, is passed over and gets no
  // handler.
  for (const Ref<Label>& label : buttons->GetAllBelow<Label>())
    if (const auto* language = VUI_Localization::GetLangByServValue(label->object().name)) {
      langButtonsLabels.push_back(label);
      PrepareButton(*label, *language);
    }
}

void UISwitchLang::PrepareButton(Label& label, const VUI_Localization_Element& language) {
  label.SetText(language.nativeName);
  label.object().Parent()->Get<Button>()->onTap.Add([name = language.serverName] {
    PlayClick();
    QueueChoice("SettingsSwitchLang", &SettingsRequest::SendSwitchLang, name);
  });
}

void UISwitchLang::Show() {
  object().GetOrAdd<VandrelShowEffect>().Show();
  ShowPanel<UISwitchLang>();
  UpdateState();
}

void UISwitchLang::Hide() { object().GetOrAdd<VandrelShowEffect>().HideWithSound(); }

void UISwitchLang::UpdateState() {
  const auto* current = VUI_Localization::GetLangByServValue(VUI_Localization::currentLangServName());
  for (const Ref<Label>& label : langButtonsLabels) {
    // Entries are compared by address, so the lookup has to give the same entry for the same
    // language each time.
    bool isCurrent = VUI_Localization::GetLangByServValue(label->object().name) == current;
    label->object().Parent()->Get<Sprite>()->SetArt(isCurrent ? kGreen : kBlue);
  }
  Updated.Raise(Loc::Get("Язык") + ": " + VUI_Localization::currentLangNativeName());
}
