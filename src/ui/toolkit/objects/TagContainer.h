#pragma once

#include <string>
#include <vector>

#include "engine/layout/Fields.h"

/// What others find an object by.
class TagContainer : public Component {
public:
  std::vector<std::string> tags;
  std::string tagged;  // more of them, as a layout says them: "general my_clan"
  FIELDS(TagContainer, tagged)
  bool ContainTag(std::string_view tag) const;
  /// The first tag with this text in it.
  std::string GetTagWithType(std::string_view type, std::string otherwise) const;
  /// The first one with that tag; none for an empty one.
  static Ref<TagContainer> ChooseContainer(std::string_view type, const std::vector<Ref<TagContainer>>& list);

private:
  std::vector<std::string_view> All() const;
};
