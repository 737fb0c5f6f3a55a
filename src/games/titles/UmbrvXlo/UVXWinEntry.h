#pragma once

#include "games/core/data/wins/IWinData.h"

namespace Games::UmbrvXlo {

// A win on the reels of one section: "Zozidu" or "Duvod".
struct UVXWinEntry : Shared::IWinData {
  std::string ReelSection;
};

}  // namespace Games::UmbrvXlo
