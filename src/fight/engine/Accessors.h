#pragma once

/// A private field with its getter and setter: VALUE(int, Power, power, 0) makes getPower() and setPower().
#define VALUE(Type, Name, field, start)         \
public:                                         \
  Type get##Name() const { return field; }      \
  void set##Name(Type value) { field = value; } \
                                                \
private:                                        \
  Type field = start;

/// The same for a switch: FLAG(Hidden, hidden, true) makes isHidden() and setHidden().
#define FLAG(Name, field, start)                \
public:                                         \
  bool is##Name() const { return field; }       \
  void set##Name(bool value) { field = value; } \
                                                \
private:                                        \
  bool field = start;
