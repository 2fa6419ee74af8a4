#pragma once

#include "engine/scene/Routine.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "ui/toolkit/lists/VandrelUnlimitedList.h"

/// A message of the chat below.
class LongListMessage : public VandrelUnlimitedListElement {
public:
  Ref<Sprite> bubble;
  Ref<Label> author, time, text;
  FIELDS(LongListMessage, bubble, author, time, text)

protected:
  void Fill() override;
};

/// Shows what a long list can do: a chat of 50,000 messages that comes in pages, from a server that takes its time.
class LongChat : public Component {
public:
  static constexpr int kMessages = 50'000, kPage = 40;

  Ref<VandrelUnlimitedList> list;
  FIELDS(LongChat, list)

  double delay = 0.2;  // seconds that an answer takes

  /// The newest messages.
  void Open();
  /// A message anywhere in the chat.
  void GoTo(int id);
  static VandrelUnlimitedList::Elements Page(int first, int last);

  void OnCreated() override;

private:
  Routine Answer(bool isDown);
};
