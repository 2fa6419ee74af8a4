#pragma once

#include <functional>
#include <initializer_list>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/Hook.h"
#include "engine/scene/Object.h"

/// A component that is a screen of its own, to be found through the panel pool.
struct UIRootNode {
  virtual ~UIRootNode() = default;
};
/// A panel that opens and closes as a window, with a transition.
struct UIPopUpWindow : UIRootNode {};

/// Every panel of the game by the name of its class. A panel is built when it is first asked for; until then only its
/// place in the order is kept. Shows exactly the panels of a state, hides the others, and leaves alone those it was
/// told to keep.
class PanelPool : public Component {
public:
  struct Hooks {
    /// Hides the window `last` and shows `next` with a transition; either may be none. Unset: both at once. One that
    /// stays is both, for it may be on its way out.
    Hook<void(Ref<Object> last, Ref<Object> next)> fadeInOut;
    /// Whether a window is on its way in, but not there yet.
    Hook<bool(const Object& window)> isOpening;
    /// Whether the pictures of these panels are there; else the loader is asked and calls back with the same panels.
    Hook<bool(const std::vector<std::string>&)> isLoaded;
    Hook<void(const std::vector<std::string>&)> load;
    Hook<void(const std::string&)> loadSingle;
  };
  static Hooks hooks;

  /// Announces a panel class; for the `wiring.cpp` of a feature. Panels are ordered by name, screens before windows,
  /// whichever feature is wired first.
  template <class T>
  static void Announce() {
    AnnounceByName(NameFor<T>(), std::is_base_of_v<UIPopUpWindow, T>,
                   [](Object& object) -> Component& { return object.Add<T>(); });
  }
  static bool IsAnnounced(std::string_view name);
  static std::vector<std::string> AnnouncedNames();

  /// The name of the class is the panel's key.
  template <class T>
  static const std::string& NameFor() {
    static const std::string name = TypeName(typeid(T));
    return name;
  }

  /// The panel of this class, built if need be; none when no feature announced it.
  template <class T>
  Ref<T> Get() {
    Ref<Component> panel = GetByName(NameFor<T>());
    if (!panel) return nullptr;
    return Ref<T>(dynamic_cast<T*>(panel.get()), panel.get());
  }
  Ref<Component> GetByName(std::string_view name);
  /// Without building it: none unless somebody needed it before.
  template <class T>
  Ref<T> GetBuilt() {
    return IsBuilt(NameFor<T>()) ? Get<T>() : nullptr;
  }
  bool IsBuilt(std::string_view name) const;
  bool IsShown(std::string_view name) const;
  /// Names of the panels that the player sees, in order.
  std::vector<std::string> Shown() const;

  void DoNotDeactivate(const std::vector<std::string>& panels);
  void DoNotAnimate(const std::vector<std::string>& panels);
  /// Shows exactly these panels.
  void Activate(const std::vector<std::string>& panels);
  /// Shows a panel on top of what is there.
  template <class T>
  void Activate() {
    ActivateOnTop(NameFor<T>());
  }
  void ActivateOnTop(const std::string& panel);
  void ActivateSingle(std::string_view panel);
  void DeactivateAll();

  static const std::vector<std::string> not_deactivate;
  static bool IsNotDeactivated(std::string_view panel);

  /// Panels become children of this object, in their order.
  void SetRoot(Object& root) { this->root = root; }

private:
  struct Entry {
    std::string name;
    bool isPopUp = false;
    std::function<Component&(Object&)> build;
    Ref<Component> panel;
    bool wasBuilt = false;
  };
  static void AnnounceByName(std::string name, bool isPopUp, std::function<Component&(Object&)> build);
  static std::vector<Entry>& Entries();
  static Entry* Find(std::string_view name);

  Ref<Object> root;
  std::vector<std::string> donotdeactivate, donotanimatewindow;
};
