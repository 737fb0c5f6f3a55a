#pragma once

#include "engine/text/Label.h"

namespace Games::Shared {

// The same text in several places of a scene. Any of them may be missing.
inline void WriteInto(const std::vector<Ref<Label>>& labels, const std::string& text) {
  for (const Ref<Label>& label : labels) {
    if (label) label->text = text;
  }
}

}  // namespace Games::Shared
