#include "ui/toolkit/objects/TagContainer.h"

#include <algorithm>

bool TagContainer::ContainTag(std::string_view tag) const {
  return std::ranges::find(tags, tag) != tags.end() ||
         (!tag.empty() && (" " + tagged + " ").find(" " + std::string(tag) + " ") != std::string::npos);
}

std::string TagContainer::GetTagWithType(std::string_view type, std::string otherwise) const {
  auto found = std::ranges::find_if(tags, [&](const std::string& tag) { return tag.find(type) != std::string::npos; });
  return found == tags.end() ? otherwise : *found;
}

Ref<TagContainer> TagContainer::ChooseContainer(std::string_view type, const std::vector<Ref<TagContainer>>& list) {
  for (const Ref<TagContainer>& container : list)
    if (!type.empty() && container && container->ContainTag(type)) return container;
  return nullptr;
}
