#pragma once

#include "engine/Engine.h"

namespace Games::UmbrvXlo {

struct UVXConstants {
  // The game spins two sets of reels side by side: the zozidu's on the left, the duvod's on the right.
  enum class ReelSection { ZOZIDU, DUVOD };

  // The server counts the cells of a section reel by reel, from the top.
  static constexpr int ReelHeight = 4;
  static constexpr int LocationOf(int reel, int row) { return reel * ReelHeight + row; }
};

}  // namespace Games::UmbrvXlo
