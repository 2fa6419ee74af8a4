#pragma once

#include <pugixml.hpp>

/// Gives each `<window>` of a layout file its parts as ordinary elements: the shade behind it, the ribbon with its
/// title, and the close button. Their looks are styles.
void CompleteWindows(pugi::xml_document& layout);
