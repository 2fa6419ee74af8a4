#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>

#include "engine/layout/Fields.h"
#include "engine/scene/Countdown.h"
#include "engine/widgets/Controls.h"
#include "shell/PanelPool.h"
#include "social/MessageList.h"

/// The general chat and the clan's: messages and duels in one list, the newest at the bottom, and the line to write in.
class UIChatV2 : public Component, public UIPopUpWindow {
public:
  struct PanelData {
    VandrelUnlimitedList::Elements listOfElements = {};
    std::optional<std::string> cantWrite = {};  // why not
    int onlineCount = 0;
  };

  static Ref<UIChatV2> inst();
  /// The clan whose chat was opened last; 0: the general one.
  static inline int clanOfChannel = 0;
  static bool InClan();
  /// In a clan war messages and duels can only be read.
  static bool CanActiveActions();

  Ref<MessageList> VUL;
  Ref<Widget> frame;
  Ref<Object> closeButton, returnButton, usualHeader, clanWarHeader, downScrollBtn, inputButton, emptyNote;
  Ref<Label> title, playersCounter;
  Ref<TextInput> inpText;
  Ref<Widget> wgtOnSubmit, wgtOnSubmitCards;
  Ref<Object> friendlyFightObject, friendlyFightButtonGo, friendlyFightButtonCancel;
  Ref<Toggle> friendlyFightToggle;
  FIELDS(UIChatV2, VUL, frame, closeButton, returnButton, usualHeader, clanWarHeader, downScrollBtn, inputButton,
         emptyNote, title, playersCounter, inpText, wgtOnSubmit, wgtOnSubmitCards, friendlyFightObject,
         friendlyFightButtonGo, friendlyFightButtonCancel, friendlyFightToggle, OnSend, OnAddCards, OnSmiles,
         OnScrollBtn, OnPressInput, OnClose, OnReturn, OnFriendlyFight, OnFriendlyFightCancel)

  std::optional<std::string> stringCantWrite;
  std::int64_t answerId = 0;  // the player whom the next message answers

  void OnCreated() override;
  void OnEnabled() override;
  void OnFrame() override;

  void Set(const PanelData& pdata);
  void SetJump(const PanelData& pdata, bool isForced);
  void SetNull();
  /// False when the list doesn't have it.
  bool Remove(int messageId);
  void SetTitle();
  /// In a clan war it is a page below the lobby's tabs.
  void SetFrameSize();
  /// What was begun in one chat isn't for the others: it waits there, with the player whom it answers.
  void OpenChannel(int clan);
  /// The player isn't in the clan any more.
  void LoseClanChat();

  void LoadChatAdditional(bool isDown);
  /// -1 for an empty list; without a duel, the last.
  int GetFirstDuelIndex() const;
  /// Before a page of newer messages is shown.
  void NoteReadDown(const PanelData& pdata, bool isFull);

  /// If not, it says why.
  bool checkCanWrite();
  bool checkMessage();
  void ShowCantMessage();
  /// The server has refused a message.
  void BarWriting(const std::string& reason);
  void SetSubmitButtonColor();
  /// After a message with these words: what has been typed since stays.
  void ClearWriteLine(const std::string& sent);
  void BeginAnswer(std::int64_t playerId, const std::string& name);

  void OnSend();
  void OnAddCards();
  void OnSmiles();
  void OnScrollBtn();
  void OnPressInput() { ShowCantMessage(); }
  void OnClose() { Leave(false); }
  void OnReturn() { Leave(true); }

  void OnFriendlyFight();
  void OnFriendlyFightCancel();
  void OnSetHideFriendlyFight();
  void SetHideFriendlyFight();
  /// Asks whether to withdraw the player's challenge.
  static void ShowDuelAlert(std::function<void()> yes_action = {});

private:
  void SetCantWrite(std::optional<std::string> reason);
  void ShowDuelControls();
  void UpdateDuels(const PanelData& pdata);
  int ReadDownFrom() const;
  void Leave(bool goesBack);

  struct BegunLine {
    std::string text;
    std::int64_t answerId = 0;
  };
  std::map<int, BegunLine> begun;  // in the chats that aren't open, by their clan
  Countdown timeToUpdateTimers;
  bool isListOld = false;  // the player is back, from a duel perhaps, whose card still offers it
  int readDownTo = 0;      // the last read of newer messages filled its page with known ones, up to this one
};
