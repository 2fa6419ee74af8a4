/*
 * Fills and lays out the two dialogs that tell how a competition stands. Texts are set first and
 * the layout follows, since positions and background sizes are computed from the texts' heights.
 * The waiting dialog picks its goal and rules by type for a championship and uses fixed terms for
 * the clan war.
 */
#include "competitions/common/CompetitionDialogs.h"

#include <algorithm>

#include "base/Format.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace {

// Types count from 1: type 2 takes the second term, while 0 or a type past the list gives an empty
// text.
std::string TextOfDay(int type, std::initializer_list<const char*> terms) {
  return type >= 1 && type <= std::ssize(terms) ? Loc::Get(terms.begin()[type - 1]) : "";
}

void PlaceAbove(Widget& upper, const Widget& lower, int distance) {
  upper.object().position.y = lower.object().position.y + static_cast<float>(distance);
}

}  // namespace

void UIChampionshipDialog::Set(const std::string& newText, const std::string& title_text,
                               const std::string& bottom_btn_txt, Action OnBottomClick, Action OnTopClick) {
  background->SetArt(isGold ? "frames/window" : "competitions/window-silver");
  button_top->SetArt(isGold ? "competitions/badge-gold" : "competitions/badge-silver");
  glow->SetActive(isGold);
  title->SetText(title_text);
  // Needs the title in place, as its text and height decide the layout.
  SetText(newText);
  // Must come before the move below, after which OnTopClick can't be relied on. Without an action
  // the badge's collider is off.
  button_top->object().GetOrAdd<Collider>().SetEnabled(static_cast<bool>(OnTopClick));
  button_top->onTap.Set(std::move(OnTopClick));
  button_bottom->onTap.Set(std::move(OnBottomClick));
  bottom_button_text->SetText(bottom_btn_txt);
}

void UIChampionshipDialog::SetText(const std::string& txt) {
  text->SetText(txt);
  bool hasTitle = !title->Text().empty();
  title->SetActive(hasTitle);
  PlaceAbove(*title, *text, text->Height() + 5);
  // With a text of 40 and a title of 30 the height is 199. Without a title the same text gives
  // 164, and one of 20 stops at the minimum of 148.
  background->SetHeight(hasTitle ? text->Height() + title->Height() + 129 : std::max(148, text->Height() + 124));
}

void UIChampionshipDialog::SetTitleCenter(const std::string& txt) {
  title_center->SetText(txt);
  title_center->SetActive(true);
  title_top->SetActive(false);
  title_bottom->SetActive(false);
}

void UIChampionshipDialog::SetTitleTopBottom(const std::string& top, const std::string& bottom) {
  title_top->SetText(top);
  title_bottom->SetText(bottom);
  title_center->SetActive(false);
  title_top->SetActive(true);
  title_bottom->SetActive(true);
}

void UIChampionshipWaitFightDlg::Set(int goal_wins, int type, bool champ) {
  constexpr int kGap = 24;
  text_top->SetText(Format(GetGoalString(type, champ), goal_wins));
  text_bottom->SetText(GetRulesString(type, champ));
  // Built from the bottom up: each call reads the position that the one before has set, so the
  // order can't change.
  PlaceAbove(*line_sprite, *text_bottom, text_bottom->Height() + kGap);
  PlaceAbove(*text_top, *line_sprite, kGap);
  PlaceAbove(*title, *text_top, text_top->Height() + kGap);
  text_area->SetHeight(text_top->Height() + text_bottom->Height() + line_sprite->Height() + title->Height() + 164 +
                       (StateMachine::State() == GameState::ClanWar ? 20 : 0));
}

std::string UIChampionshipWaitFightDlg::GetGoalString(int type, bool champ) {
  if (!champ) return Loc::Get("В битве действуют особые правила");
  return TextOfDay(type, {"championship_goal", "championship_goal2", "championship_goal3"});
}

std::string UIChampionshipWaitFightDlg::GetRulesString(int type, bool champ) {
  if (!champ) return Loc::Get("clanWar_rules");
  return TextOfDay(type, {"championship_rules_short", "championship_rules_short_2", "championship_rules_short_2j"});
}
