#pragma once

#include "MediaContainer.h"
#include "engine/sprites/Sprite.h"

namespace Integration::CabinetInterface {

// The four pictures with which a game dresses up a button of the dash:
//
//   cabinet->SetGameControlledSkin(typeid(GameLayerCategory), Spin, CreateButtonMediaContainers(grey, dark, red,
//   pink));
inline std::vector<MediaContainer> CreateButtonMediaContainers(const Ref<Sprite>& disabled, const Ref<Sprite>& down,
                                                               const Ref<Sprite>& enabled, const Ref<Sprite>& over) {
  constexpr auto type = MediaContainerType::Sprite;
  return {{"Disabled", type, disabled}, {"Down", type, down}, {"Enabled", type, enabled}, {"Over", type, over}};
}

}  // namespace Integration::CabinetInterface
