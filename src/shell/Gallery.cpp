/*
 * Keeps the exhibits in one list, in the order in which they were added.
 */
#include "shell/Gallery.h"

namespace {
std::vector<Gallery::Exhibit> exhibits;
}

void Gallery::Add(std::string name, std::function<void()> show, std::function<void()> hide) {
  exhibits.push_back({std::move(name), std::move(show), std::move(hide)});
}

const std::vector<Gallery::Exhibit>& Gallery::All() { return exhibits; }
