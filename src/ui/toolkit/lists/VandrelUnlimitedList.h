#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "base/Event.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Actions.h"
#include "engine/widgets/Scroll.h"
#include "ui/toolkit/lists/VandrelUnlimitedListElement.h"

/// A list of any length that the server hands out page by page: chat, forum, mail, ratings. It keeps every element that
/// came, but has rows only for what is in sight and a little beyond. Near either end it asks its owner for more.
///
///     <scroll name="VUL" at="0 20" size="600 800" content="bottom"/>
///
///     VUL->SetTemplate<ChatElement>("UIChatV2", "message");
///     VUL->onLoadUp.Add([this] { LoadChatAdditional(false); });
///
/// The owner answers with `AddElement` for each new element, and sets the status of that end to `Waiting` or `Closed`
/// when the server has no more.
class VandrelUnlimitedList : public Component {
public:
  using ElementData = UnlimitedListData;
  using Element = VandrelUnlimitedListElement::Data;
  using Elements = std::vector<Element>;

  enum EndStatus {
    Open,     // there may be more: asks as soon as the player is near
    Loading,  // has asked; asks again when nothing comes
    Waiting,  // that was all for now, like the newest end of a chat: looks again every few seconds
    Closed,   // that was all
  };
  enum JumpStatus { NoJump = 0, ToBottom = -1, ToTop = -2 };

  /// Rows, and polls where a list has them, are usually templates of a layout file.
  using MakeRow = std::function<VandrelUnlimitedListElement&(Object& parent)>;
  template <class Row>
  void SetTemplate(std::string layout, std::string name) {
    SetTemplate(Maker<Row>(std::move(layout), std::move(name)));
  }
  void SetTemplate(MakeRow make) { makeRow = std::move(make); }
  template <class Row>
  void SetPollTemplate(std::string layout, std::string name) {
    makePoll = Maker<Row>(std::move(layout), std::move(name));
  }
  /// What shows beyond an end that may have more; an empty name: nothing.
  void SetLoadingTemplate(std::string layout, std::string name) {
    loadingTemplate = {std::move(layout), std::move(name)};
  }
  /// The list usually sits on its scroll view's object.
  void SetScrollAndAnchor(ScrollView& newScroll, Ref<Object> loadingBottom, Ref<Object> loadingTop);

  Actions onLoadUp, onLoadDown;
  int topCloseStatus = Open, bootomCloseStatus = Open;
  /// Where the next filling of the empty list begins; -1: at its beginning.
  int startElementNum = -1;

  Elements listOfElements;                                      // by id; the operations below keep it so
  std::vector<Ref<VandrelUnlimitedListElement>> listOfObjects;  // the rows that are there now, from top to bottom

  /// Adds one, unless its id is known. A new one beyond an end opens that end again.
  void AddElement(Element element);
  void AddElement(ElementData element) { AddElement(std::make_shared<ElementData>(std::move(element))); }
  void AddElement(int id, int page, JSONObject response) { AddElement(ElementData(id, page, std::move(response))); }
  void AddElement(int id, int page, JSONObject poll, JSONObject response) {
    AddElement(ElementData(id, page, std::move(poll), std::move(response)));
  }
  /// Takes over what changed of a known element, and shows it.
  void ForceUpdateElement(const Element& element);
  void ForceUpdateElement(int id, int page, JSONObject response) {
    ForceUpdateElement(std::make_shared<ElementData>(id, page, std::move(response)));
  }
  /// `isReplaceOther`: where ids are places, those after it move up by one. Its row stays until `CheckForceDeleting`.
  void DeleteElement(const Element& element, bool isReplaceOther);
  void CheckForceDeleting();
  /// Empties the list and opens both ends.
  void SetNull();

  Element Find(int id) const;
  bool ElementExists(const Element& element) const { return Find(element->id) != nullptr; }
  bool CheckNewElementsInList(const Elements& elementList) const;
  int GetMaxElementId() const { return listOfElements.empty() ? -1 : listOfElements.back()->id; }

  /// Goes to another part of the list, which takes the place of the present one unless they meet: first
  /// `AddElementJump` for each of its elements, then `Jump` in the same frame. `isForced`: moves even when everything
  /// fits on the screen.
  void AddElementJump(Element element);
  void Jump(int stat, bool isForced);
  /// A page with newer elements came while the player looks at the last ones: the list should jump to them, but never
  /// under the finger.
  bool WantsToFollow(const Elements& page) const;

  bool isJumpToNewElement() const;
  bool isElementsFillPanel() { return scroll().Bounds().Height() >= panel().clipSize.y; }
  bool isScrollNotInStart();  // well away from it, so that a button back is worth its place
  bool isScrollNotInEnd();
  /// How far the rows reach below the window.
  float bottomLineOfPanel();

  Ref<VandrelUnlimitedListElement> GetElement(int pos) const { return listOfObjects.at(pos); }
  /// The row at the window's upper edge, its page and its id; none and 1 without one, and for the lower edge.
  Ref<VandrelUnlimitedListElement> GetEdgeElement(bool isFromTop);
  int GetPage(bool isFromTop);
  int GetIdOfElement(bool isFromTop);

  /// Remembers the list while the player looks at one of its elements, and brings it back to the same place.
  class SaveStateClass {
  public:
    explicit SaveStateClass(VandrelUnlimitedList& list) : mainInst(list) {}
    void Save();
    void Load();
    /// The page to ask for before coming back.
    int pageToLoad() const;
    /// The page as it is now, unless the player's place isn't on it any more.
    void UpdateList(Elements elementList);

  private:
    VandrelUnlimitedList& mainInst;
    Elements listOfData;
    int indexOfTopElement = 0, numberOfObjects = 0;
    Vec2 positionOfTopElement, scrollPos, offsetPos;
    int topClose = Open, bottomClose = Open;
    float timerTop = 0, timerBottom = 0;
  };
  SaveStateClass saveData{*this};

  /// Fresh data about somebody whose elements may be in sight: rows subscribe while they show.
  static inline Event<const Element&> RefreshOnline;
  static void OnRefreshOnline(const Element& element) { RefreshOnline.Raise(element); }

  ScrollView& scroll();
  void OnLateFrame() override;

private:
  using Row = VandrelUnlimitedListElement;
  template <class T>
  static MakeRow Maker(std::string layout, std::string name) {
    return [layout = std::move(layout), name = std::move(name)](Object& parent) -> Row& {
      return Layout::Make<T>(parent, layout, name);
    };
  }

  /// One end of the list, as the frame sees it.
  struct End {
    bool isTop;
    int& status;
    float& timer;
    Actions& load;
    Ref<Object>& loading;
  };
  End Top() { return {true, topCloseStatus, loadUpTimer, onLoadUp, loadingTop}; }
  End Bottom() { return {false, bootomCloseStatus, loadDownTimer, onLoadDown, loadingBottom}; }

  Panel& panel() { return scroll().object().GetOrAdd<Panel>(); }
  Spring& spring() { return scroll().object().GetOrAdd<Spring>(); }
  float topLineOfPanel();
  int IndexOf(const Element& element) const;
  void Put(const Element& element);

  void KeepWindow();
  void FillFirst();
  void FollowWindow();
  void FollowWindow(End end, float beyond);
  static bool CheckLoadTimer(int closeStat, float timer);
  void AskForMore(End end);
  void ShowLoading(End end);
  void StayNearOrigin();

  Row& Make(const Element& element);
  void Attach(Row& row, bool isToEnd);
  Row& AddElementToPanel(bool isToEnd, const Element& item);
  void Restack(int fixed);
  void ForceRepositElements() { Restack(static_cast<int>(listOfObjects.size()) - 1); }
  int RowAtTopEdge();
  int RowThatStays();

  void SpringToObject(Row& row, bool isLower);
  /// What is left of the way; 0 at rest.
  float GetSpringDiv();
  void AddJumpElementFinal(Row& row) { Put(row.GetElement()); }
  void JumpFinishEvent();
  void StopMoving();

  MakeRow makeRow, makePoll;
  std::pair<std::string, std::string> loadingTemplate{"VandrelUnlimitedList", "loading"};
  Ref<ScrollView> scrollView;
  Ref<Object> loadingTop, loadingBottom;
  float loadUpTimer = 0, loadDownTimer = 0;
  float timerForReposition = 0;  // seconds for which a new filling stays at its beginning
  float bottomLine = 0;

  int jumpStat = NoJump;
  bool isNeedDeleteAfterJump = false;
  Elements listOfElementsJump;  // for a jump that is about to begin
  Elements jumpTargets;         // of the one under way, and its rows:
  std::vector<Ref<Row>> listObjJump;
};
