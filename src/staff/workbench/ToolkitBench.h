#pragma once

#include <memory>

#include "engine/widgets/Controls.h"
#include "shell/Overlays.h"
#include "ui/toolkit/binding/Bindable.h"
#include "ui/toolkit/lists/VerticalLayout.h"

// Panels on which a developer tries parts of the toolkit by hand. Nothing in the game opens them; the gallery does.

/// Data to change at random, and widgets that are bound to it.
class UIDataBindingTest : public Singleton<UIDataBindingTest> {
public:
  struct TestPromo {
    int TypeId = 0, SaleId = 0;
    BINDABLE(TestPromo, TypeId, SaleId)
  };
  using PromoList = ObservableList<TestPromo>;
  struct TestShop {
    bool ShowTitle = false;
    std::string Title = "Test Title";
    TestPromo SpecialPromo{2, 1};
    std::shared_ptr<PromoList> Promos = std::make_shared<PromoList>(std::vector<TestPromo>{{3, 4}, {5, 6}});
    BINDABLE(TestShop, ShowTitle, Title, SpecialPromo, Promos)
  };

  TestShop PanelData;
  BINDABLE(UIDataBindingTest, PanelData, IncrementValue)
  FIELDS(UIDataBindingTest, RandomizeValues, ChangePromoListMembers, ReplacePromoList, OnInvokeUpdateEvent, Close)

  void RandomizeValues();
  void IncrementValue(int value) { PanelData.SpecialPromo.SaleId = value + 1; }
  static TestPromo GetRandomPromoData();
  void ChangePromoListMembers();
  void ReplacePromoList();
  void OnInvokeUpdateEvent();
  void Close() { SetActive(false); }
};

/// Opens a form with a row of each kind.
class CustomFormTest : public Component {
public:
  void OnEnabled() override { RunTest(); }
  void RunTest();
};

/// Adds and removes boxes of any size.
class VerticalLayoutTest : public Component {
public:
  Ref<VerticalLayout> Layout;
  Ref<TextInput> Input;
  FIELDS(VerticalLayoutTest, Layout, Input, ReplaceCollection, AddElement, RemoveElement)

  void OnStart() override { ReplaceCollection(); }
  void ReplaceCollection();
  /// At the place, or of the index, that the input holds.
  void AddElement();
  void RemoveElement();

private:
  static void RandomizeSize(VerticalLayoutElement& element);
  Ref<VerticalLayoutElement> CreateElement(float position);

  std::shared_ptr<VerticalLayout::Elements> Collection;
};

/// Tells the console when a tab comes and goes, and changes colour with it.
class TestTabContent : public Component {
public:
  Ref<::Label> Label;
  FIELDS(TestTabContent, Label)

  void OnCreated() override;
  void OnSelectTab(int index);
  void OnDeselectTab();
  void RandomizeColor();
};
