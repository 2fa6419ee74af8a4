/*
 * Carries the shared course of the forum's editing windows. Show opens one with no place set;
 * BeginWriting then sets the place and puts back a draft kept under it. OnScreenChange saves the
 * inputs as such a draft, while Close itself saves none. The place and the drafts are static, so
 * all editors share them.
 */
#include "social/forum/ForumEditor.h"

#include <set>

#include "base/Format.h"
#include "base/Utf8.h"
#include "data/Player.h"
#include "engine/widgets/Touch.h"
#include "social/Messages.h"
#include "social/forum/UIForum.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

void ForumEditor::Show(const std::string& title, const char* sendTerm) {
  StateMachine::PanelPool()->ActivateOnTop(ClassName());
  labelCreationPanelTitle->SetText(title);
  buttonSend->label().SetTerm(sendTerm);
  place.clear();
  Open();
}

// Needs a current forum view, whose ids become part of the key.
void ForumEditor::BeginWriting(const std::string& what) {
  const ForumView& view = *UIForum::View();
  place =
      Format("{0} {1} {2} {3} {4}", Player::id, static_cast<int>(view.forumType), view.forumId, view.threadId, what);
  // Extracting empties the slot, so the next OnScreenChange fills a new list. Texts go back by
  // position, so the window must have the same inputs in the same order as when it was left.
  auto draft = drafts.extract(place);
  if (!draft) return;
  auto text = draft.mapped().begin();
  for (const Ref<TextInput>& input : object().GetAllBelow<TextInput>()) input->SetText(*text++);
}

void ForumEditor::OnScreenChange() {
  if (!place.empty())
    for (const Ref<TextInput>& input : object().GetAllBelow<TextInput>()) drafts[place].push_back(input->Text());
  Deactivate();
}

void ForumEditor::Close(const std::optional<HttpForm>& sent) {
  if (!IsOpen() || StateMachine::HasMovedOn()) return;
  if (sent) {
    // The empty string is in the set so that a blank input doesn't hold the window open. After
    // "Hello" was sent, an input that now reads "Hello all" does.
    std::set<std::string> texts{""};
    for (const auto& [name, text] : sent->Fields()) texts.insert(text);
    for (const Ref<TextInput>& input : object().GetAllBelow<TextInput>(false))
      if (!texts.contains(input->Text())) return;
  }
  Touch::Select(nullptr);
  Deactivate();
}

void ForumEditor::ShowInput(TextInput& input, const std::string& text, bool isEditable) {
  int limit = std::exchange(input.limit, 0);  // what the staff wrote may be longer
  input.SetText(text);
  input.limit = limit;
  SetEditable(input, isEditable);
}

void ForumEditor::SetEditable(TextInput& input, bool isEditable) {
  input.object().GetOrAdd<Collider>().SetEnabled(isEditable);
  input.object().Find("CharCounter")->SetActive(isEditable);
}

int ForumEditor::LimitOf(int forPlayers) { return Player::rights < 1 ? forPlayers : 999'999; }

void ForumEditor::ShowCantMessage(const std::string& reason, const char* otherwise, float seconds, Widget& footer,
                                  Vec2 offset) {
  // A reason of one or two characters counts as none.
  if (utf8text::Length(reason) > 2) Messages::TellRefusal(reason, footer, 5, offset);
  else Bubble::Set(footer, Loc::Get(otherwise), seconds, Bubble::Up_HorizontalAuto, offset);
}

bool ForumEditor::Check(bool holds, const char* complaint) {
  if (!holds) Bubble::Set(buttonSend, Loc::Get(complaint), 5, Bubble::Up_HorizontalAuto, {0, -40});
  return holds;
}

// "a" isn't enough, "ok" is.
bool ForumEditor::IsWritten(const TextInput& input) { return utf8text::Length(input.Text()) > 1; }
