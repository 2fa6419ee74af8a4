#pragma once

#include <string_view>
#include <vector>

#include "ui/text/TextContent.h"

/// What a text may hold, and how large its pictures are.
struct MarkupRules {
  bool images = true;  // from the server, by name
  bool webLinks = false;
  bool onlySmiles = false;
  bool onlyCards = false;  // and lists and alignment
  int smileHeight = 48;
  float imageScale = 1;
  bool operator==(const MarkupRules&) const = default;
};

/// Cuts a text with markup into its parts. A tag that isn't one, or isn't allowed, is text. `tags` gets the
/// number of tags and smiles.
///
///     [b] [i] [U] [s]              bold, slanted, underlined, struck out; [/b] ... ends it
///     [color=red] [color=#ffc601]  until [/color]; [font=large|small] until [/font]
///     [center] [left] [right]      until [/center] ...; [ul] [li]one [li]two [/ul] is a list
///     [br] [hr] [space]            a new line; a line across; a space that holds its words together
///     [img=28]#GOLD#[/img]         an icon, or a picture from the server; 28 high, -1 is its own height
///     [card=12,5,2,3,scale=200]    id, level, evolution, quality; [particle=12,100] its shards
///     [url=player=17]Bob[/url]     a link
std::vector<TextContent> ReadMarkup(std::string_view text, const MarkupRules& rules, int* tags = nullptr);
