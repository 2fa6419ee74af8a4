/*
 * Tags come from a list and from a space-separated string, and each query merges both afresh, so a
 * change to either counts at once.
 */
#include "ui/toolkit/objects/TagContainer.h"

#include <algorithm>

#include "base/Lines.h"

// The views point into this object's own strings: use them before tags or tagged changes.
std::vector<std::string_view> TagContainer::All() const {
  std::vector<std::string_view> all(tags.begin(), tags.end());
  for (std::string_view tag : Split(tagged, ' '))
    if (!tag.empty()) all.push_back(tag);
  return all;
}

bool TagContainer::ContainTag(std::string_view tag) const { return std::ranges::count(All(), tag) > 0; }

std::string TagContainer::GetTagWithType(std::string_view type, std::string otherwise) const {
  // Part of a tag is enough: "clan" finds "my_clan".
  for (std::string_view tag : All())
    if (tag.find(type) != tag.npos) return std::string(tag);
  return otherwise;
}

Ref<TagContainer> TagContainer::ChooseContainer(std::string_view type, const std::vector<Ref<TagContainer>>& list) {
  for (const Ref<TagContainer>& container : list)
    if (!type.empty() && container && container->ContainTag(type)) return container;
  return nullptr;
}
