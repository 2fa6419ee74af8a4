/*
 * Gathers the small pieces of behaviour that the clan's screens share: captions, colours, marks
 * and rows of buttons. The functions work on the widgets that they are given and keep no state
 * between calls. `ClanTabs` adds the colouring of its captions and leaves the moving of its light
 * to `MoveLight`.
 */
#include "clan/ClanControls.h"

#include <algorithm>

#include "base/Utf8.h"
#include "data/Player.h"
#include "data/ServerError.h"
#include "profile/ProfileRequest.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/effects/ColorsCollection.h"
#include "ui/toolkit/effects/MaterialsCollection.h"

void ClanControls::Explain(const char* term, Bubble::BubbleDir dir) { Bubble::Set(nullptr, Loc::Get(term), 3, dir); }

std::string ClanControls::Amount(std::int64_t value) { return StringTools::CookNumStringShort(value, "", 10'000); }

std::string ClanControls::PriceCaption(const char* term, const char* coin, int price) {
  return Format("[center]{0} [img=24]{1}[/img][img=4]#SPACE#[/img]{2}[/center]", Loc::Get(term), coin, Amount(price));
}

std::string ClanControls::CharactersLeft(const TextInput& input) {
  // A limit of 20 with 7 letters typed leaves 13. The length is taken as UTF-8 text, where a
  // Cyrillic letter fills two bytes and would count twice by `size()`.
  return Format(Loc::Get("Осталось символов 0"), input.limit - utf8text::Length(input.Text()));
}

void ClanControls::ExplainNameError(int error) {
  if (error == ServerError::NameTaken) UICommonDialog::Tell(Loc::Get("Клан с таким названием уже есть"));
  if (error == ServerError::NameNotAllowed)
    UICommonDialog::Tell(Loc::Get("Название клана должно состоять из букв. Длина от 4 до 20 символов."));
}

void ClanControls::ShowAsUsable(Sprite& button, Widget& caption, bool isUsable) {
  MaterialsCollection::SetGrayScale({Ref<Widget>(button)}, !isUsable);
  caption.color = isUsable ? ColorsCollection::ColorBtnGreen : ColorsCollection::ColorBtnGray;
}

void ClanControls::ShowPresence(Toggle& mark, bool online, int lastGet) {
  constexpr std::int64_t kLongAway = 3 * 24 * 3600;
  mark.SetValue(online, false);
  // Someone offline for one day gets no mark at all; the mark for being away appears only after
  // more than three days, 259200 seconds.
  mark.SetActive(online || TimeTools::ServerTime - lastGet > kLongAway);
}

void ClanControls::ShowLeague(Label& number, Object& legend, int league) {
  number.SetText(FormatStringTool::ToStringWithSpaces(league));
  // The number's parent is switched, so whatever surrounds the number goes with it. League 0 shows
  // the legend instead, and a negative league shows neither.
  number.object().Parent()->SetActive(league > 0);
  legend.SetActive(league == 0);
}

void ClanControls::MoveLight(TweenPosition& light, const Widget& caption) {
  // The target is the position of the caption's parent, so each caption has to be a direct child
  // of the tab that it names.
  TweenPosition::Begin(light.object(), light.duration, caption.object().Parent()->position);
}

Color ClanControls::RowColor(std::int64_t playerId) { return Color::Hex(playerId == Player::id ? 0x9dffb0 : 0xffffff); }

void ClanControls::OpenProfile(std::int64_t playerId) { ProfileRequest::Open(playerId, "OPEN_PROFILE_REQUEST"); }

void ClanControls::CloseToClan() {
  PlayClose();
  StateMachine::SetState(GameState::Clan);
}

int ClanControls::Stack(const Tagged& buttons, float step, std::initializer_list<TagRule> rules) {
  int count = 0;
  for (const Ref<TagContainer>& button : buttons) {
    // A rule matters only to buttons that carry its tag: one that forbids it hides them. A button
    // without any of the tags is shown.
    bool isShown =
        std::ranges::all_of(rules, [&](TagRule rule) { return rule.allows || !button->ContainTag(rule.tag); });
    button->SetActive(isShown);
    // Only shown buttons advance the count, so a hidden one leaves no gap: with a step of 60,
    // three shown buttons stand at 0, -60 and -120.
    if (isShown) button->object().position.y = -step * static_cast<float>(count++);
  }
  return count;
}

void ClanTabs::ShowTab(int num) {
  // Tabs count from 1. A number that no tab has gives every caption the unchosen colour and leaves
  // the light where it is.
  for (int tab = 1; const Ref<Label>& label : labels) {
    label->color = tab == num ? btn_label_col_1 : btn_label_col_0;
    if (tab++ == num) ClanControls::MoveLight(*light_tween, *label);
  }
}
