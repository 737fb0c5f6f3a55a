#include "GameLocationContextualComponent.h"

#include "base/ServerTexts.h"

namespace Vorq::Casino {

static const Registered<GameLocationContextualComponent> registeredGameLocationContextualComponent;

void GameLocationContextualComponent::ConfigureForGameLocation(Integration::GameLocation location) {
  const auto isHere = [=](const std::string& name) {
    return Integration::FromServerText(name, Integration::GameLocation::Base) == location;
  };
  if (std::none_of(gameLocationStrings.begin(), gameLocationStrings.end(), isHere)) return;
  for (size_t i = 0; i < std::min(gameLocationStrings.size(), gameLocationAssets.size()); ++i) {
    if (gameLocationAssets[i]) gameLocationAssets[i]->SetActive(isHere(gameLocationStrings[i]));
  }
}

}  // namespace Vorq::Casino
