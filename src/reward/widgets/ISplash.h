#pragma once

#include <string>

class Object;

/// A splash that a list or a grid may take for its heading.
class ISplash {
public:
  virtual ~ISplash() = default;
  /// With its own texts.
  virtual void Show() = 0;
  virtual void Show(const std::string& title, const std::string& subTitle) = 0;
  virtual Object& GetObject() = 0;
};
