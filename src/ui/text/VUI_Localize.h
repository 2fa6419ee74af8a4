#pragma once

#include <string>
#include <vector>

#include "engine/layout/Fields.h"

/// Writes a term with values in its places into the label of its object, or into the hint of its input, each time it
/// is enabled. A plain `term` in a layout needs none of this, and follows the language by itself.
///
///     <label add="VUI_Localize" key="Осталось символов 0" params="200" isToUppercase="true"/>
class VUI_Localize : public Component {
public:
  std::string key, preString, postString;
  std::string params;          // `paramsValues` as a layout says them, with "|" between
  bool isToLowercase = false;  // goes before upper case
  bool isToUppercase = false;
  bool isRemoveNewLinetag = false;
  FIELDS(VUI_Localize, key, preString, postString, params, isToLowercase, isToUppercase, isRemoveNewLinetag)

  std::vector<std::string> paramsValues;

  void OnEnabled() override { ForceUpdate(); }
  void ForceUpdate();
  static void LocalizeLabel(Object& object, const std::string& text);
};
