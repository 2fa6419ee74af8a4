#pragma once

#include <memory>

#include "base/Json.h"
#include "engine/widgets/Widget.h"

/// One element of a `VandrelUnlimitedList` as the server sent it.
struct UnlimitedListData {
  int id = 0;    // no other in the list has it; the smallest stands on top
  int page = 0;  // of the server, as the owner counts them
  bool isPoll = false;
  JSONObject pollResponse = JSONObject::None();
  JSONObject response;

  UnlimitedListData(int id, int page, JSONObject response) : id(id), page(page), response(std::move(response)) {}
  UnlimitedListData(int id, int page, JSONObject poll, JSONObject response)
      : id(id), page(page), isPoll(true), pollResponse(std::move(poll)), response(std::move(response)) {}
  UnlimitedListData(int id, int page, bool isPoll, JSONObject response)
      : id(id), page(page), isPoll(isPoll), response(std::move(response)) {}
};

/// A row of a `VandrelUnlimitedList`: what a player sees of one element. It hangs on its main widget's pivot and may be
/// of any height.
class VandrelUnlimitedListElement : public Component {
public:
  using Data = std::shared_ptr<UnlimitedListData>;

  /// Shows an element; again when it has changed.
  void Init(Data data) {
    elementData = std::move(data);
    Fill();
  }
  const Data& GetElement() const { return elementData; }

  virtual Widget& GetMainWidget() { return object().GetOrAdd<Widget>(); }
  virtual int GetHeight() { return GetMainWidget().Height(); }

protected:
  /// Writes what `elementData` says into the row's widgets.
  virtual void Fill() = 0;

  Data elementData;
};
