#include "ColorsContainer.h"

namespace Games::Shared {

static const Registered<ColorsContainer> registeredColorsContainer;

Color ColorsContainer::GetColorForIndex(int index) const {
  if (listOfColors.empty()) return {};
  return listOfColors[std::min(static_cast<size_t>(std::max(0, index)), listOfColors.size() - 1)];
}

}  // namespace Games::Shared
