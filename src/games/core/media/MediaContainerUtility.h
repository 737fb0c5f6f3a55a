#pragma once

#include "integration/cabinet/MediaContainer.h"

// The pictures with which a game dresses a button of the dash.
namespace Games::Shared::MediaContainerUtility {

using Integration::CabinetInterface::MediaContainer;

inline std::vector<MediaContainer> CreateButtonMediaContainers(const Ref<Sprite>& buttonDisabled,
                                                               const Ref<Sprite>& buttonDown,
                                                               const Ref<Sprite>& buttonEnabled,
                                                               const Ref<Sprite>& buttonOver) {
  using enum Integration::CabinetInterface::MediaContainerType;
  return {{"Disabled", Sprite, buttonDisabled},
          {"Down", Sprite, buttonDown},
          {"Enabled", Sprite, buttonEnabled},
          {"Over", Sprite, buttonOver}};
}

}  // namespace Games::Shared::MediaContainerUtility
