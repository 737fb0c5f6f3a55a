/*
 * Registers both steps and reads a section from an object's name.
 */
#include "UVXWinSteps.h"

namespace Games::UmbrvXlo {

static const Registered<UVXCycleWinsStep> registeredUVXCycleWinsStep;
static const Registered<UVXAllWinsStep> registeredUVXAllWinsStep;

std::string UVXAllWinsStep::SectionOfOthers() const {
  for (const char* section : {"Zozidu", "Duvod"}) {
    // Zozidu is tried first and wins if both occur.
    if (Owner().name.find(section) != std::string::npos) return section;
  }
  return "";
}

}  // namespace Games::UmbrvXlo
