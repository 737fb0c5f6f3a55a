#pragma once

#include <string>

namespace Practice {

// Pictures may have words in them. Devices differ in their fonts, so each letter becomes a path:
//
//   <text x="280" y="84" font-size="90" text-anchor="middle" fill="#FFD98A" stroke="#402010"
//   stroke-width="8">MENAGERIE</text>
//
// They are written in "LeagueSpartan-Bold.otf", unless font-family names another font file of the device. Whatever else
// the text says, its colours for example, holds for the path. Outlines have round corners unless it says otherwise.
std::string WithOutlines(std::string svg);

}  // namespace Practice
