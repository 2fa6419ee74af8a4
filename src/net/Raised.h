#pragma once

/// A flag that is up for as long as this lives: a routine that ends early or fails lowers it too.
class Raised {
public:
  explicit Raised(bool& flag) : flag(flag) { flag = true; }
  ~Raised() { flag = false; }
  Raised(const Raised&) = delete;
  Raised& operator=(const Raised&) = delete;

private:
  bool& flag;
};
