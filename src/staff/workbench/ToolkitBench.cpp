/*
 * Drives toolkit widgets with random or typed values so that their reactions can be watched. The
 * binding test changes PanelData in different ways, the form test reads its answers back by key,
 * the layout test keeps a Collection of boxes in step with its VerticalLayout, and the tab test
 * reports selection events.
 */
#include "staff/workbench/ToolkitBench.h"

#include <cmath>

#include "base/Random.h"
#include "engine/layout/Layout.h"
#include "engine/system/Console.h"
#include "shell/Log.h"
#include "staff/Forms.h"
#include "staff/Typed.h"
#include "ui/toolkit/binding/DataBinding.h"
#include "ui/toolkit/controls/TabsController.h"

void UIDataBindingTest::RandomizeValues() {
  // Gives 1 to 6; 1 takes the short title, the others a numbered one.
  int sample = 1 + Random::Below(6);
  PanelData.Title = sample == 1 ? "Kek" : Format("Sample text {0}", sample);
  PanelData.SpecialPromo = {Random::Below(10), Random::Below(10)};
}

UIDataBindingTest::TestPromo UIDataBindingTest::GetRandomPromoData() {
  return {Random::Below(100), Random::Below(100)};
}

void UIDataBindingTest::ChangePromoListMembers() {
  // Keeps the same list object and changes its members, while ReplacePromoList swaps the object
  // itself and then fills the new one.
  PanelData.Promos->Clear();
  for (int left = 1 + Random::Below(4); left > 0; --left) PanelData.Promos->Add(GetRandomPromoData());
}

void UIDataBindingTest::ReplacePromoList() {
  PanelData.Promos = std::make_shared<PromoList>();
  ChangePromoListMembers();
}

void UIDataBindingTest::OnInvokeUpdateEvent() { object().Get<DataBindingUpdateTrigger>()->TriggerUpdate(); }

void CustomFormTest::RunTest() {
  auto number = std::make_shared<IntegerInputFieldData>("Integer2");
  number->Label = "Int Input 2";
  number->DefaultValue = 1337;
  number->MaxValue = 2000;
  CustomForm::Show("Test Heading", {EitherRow("2opt", "Первый", "Второй"), number},
                   [](const CustomForm::Values& values) {
                     // The keys must match the names given to the rows above, since at() throws
                     // for an unknown one.
                     Log::WriteError("2opt: {0}", IsSecondChosen(values, "2opt"));
                     Log::WriteError("Integer2: {0}", values.at("Integer2").GetValue<int>());
                   });
}

void VerticalLayoutTest::RandomizeSize(VerticalLayoutElement& element) {
  element.SizeWidget()->SetSize(100 + Random::Below(200), 100 + Random::Below(200));
  // Has to follow SetSize, to report the new size.
  element.NotifySizeChanged();
}

Ref<VerticalLayoutElement> VerticalLayoutTest::CreateElement(float position) {
  // The leading colons are needed because the member Layout hides the global name.
  auto& element = ::Layout::Make<VerticalLayoutElement>(Layout->object(), "VerticalLayoutTest", "box");
  element.object().position = {0, -position};
  element.object().GetBelow<Label>()->SetText(Format("{0}", position));
  RandomizeSize(element);
  return element;
}

void VerticalLayoutTest::ReplaceCollection() {
  auto old = std::exchange(Collection, std::make_shared<VerticalLayout::Elements>());
  for (int i = 0, count = 1 + Random::Below(4); i < count; ++i) Collection->Add(CreateElement(static_cast<float>(i)));
  // The layout gets the new collection before the old boxes are destroyed, so it is not left with
  // dead elements. On the first call, from OnStart, there is no old collection.
  Layout->InitLayout(Collection);
  Layout->Align();
  if (!old) return;
  for (const Ref<VerticalLayoutElement>& element : *old) element->object().Destroy();
}

void VerticalLayoutTest::AddElement() {
  float position = 0;
  // Text that is no number adds nothing, nor do infinity and NaN, which could not serve as a
  // position.
  if (FieldList::ReadValue(Input->Text(), position) && std::isfinite(position))
    Collection->Add(CreateElement(position));
}

void VerticalLayoutTest::RemoveElement() {
  // Unreadable input becomes -1, which the range check below turns away.
  int index = TypedNumber(*Input).value_or(-1);
  if (index < 0 || index >= Collection->Count()) return;
  // Taken before RemoveAt, after which the index no longer leads to this element.
  Ref<VerticalLayoutElement> element = (*Collection)[index];
  Collection->RemoveAt(index);
  element->object().Destroy();
}

void TestTabContent::OnCreated() {
  for (const Ref<TabButton>& tab : object().GetAllBelow<TabButton>()) {
    tab->OnTabSelect.push_back([this](int index) { OnSelectTab(index); });
    tab->OnTabDeselect.push_back([this] { OnDeselectTab(); });
  }
}

void TestTabContent::OnSelectTab(int index) {
  Console::Error("Tab selected");
  Console::Error(Format("Kek {0}", index));
  RandomizeColor();
}

void TestTabContent::OnDeselectTab() { Console::Error("Tab deselected"); }

void TestTabContent::RandomizeColor() {
  // The bound is 2 to the 24th, so the colour has a full six hexadecimal digits to draw from.
  Label->color = Color::Hex(static_cast<std::uint32_t>(Random::Below(0x1000000)));
}
