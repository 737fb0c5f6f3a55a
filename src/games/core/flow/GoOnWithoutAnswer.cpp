#include "GoOnWithoutAnswer.h"

#include <fmt/format.h>

#include "base/commands/play/Machines.h"
#include "games/core/data/holders/DataForwarderHolder.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/features/IFeature.h"
#include "integration/cabinet/ICabinetManager.h"
#include "platform/Log.h"

namespace Games::Shared {

// In the reply to a spin.
static std::string PathTo(const Component& listener) {
  const SceneObject* scene = &listener.Owner();
  while (scene->Parent()) scene = scene->Parent();
  for (const auto* holder : scene->AllBelow<DataForwarderHolder>(true)) {
    if (holder->dataForwarder.As<Component>().Get() != &listener) continue;
    for (const DataForwardingSetting& setting : holder->ForwarderSettings()) {
      if (Integration::IsSpin(setting.Command)) return setting.Path;
    }
  }
  return "";
}

Routine GoOnWithoutAnswer(const Component& listener, Event<> end) {
  co_await NextFrame();  // the whole game has to hear the reply first
  const auto game = GameController::Instance();
  const auto* const scene = listener.Owner().GetAbove<IScene>();
  const bool isFeature = dynamic_cast<const IFeature*>(scene);  // it is played in another's scene
  if (!scene || !(isFeature || game->IsIn(*scene))) co_return;  // the reply has taken the player away already
  const auto place = game->featureNameForwarder;
  const std::string here = place ? place->CurrentLocation() : "";
  Platform::Log::Warning(fmt::format("{} goes on without {}: the reply has nothing for it at \"{}\"", game->GameName(),
                                     here, PathTo(listener)));
  const bool leadsOn = place && place->NextLocation() != here;
  if (leadsOn) {
    // The reply may pay all the same.
    Integration::CabinetInterface::ICabinetManager::Instance()->PlayWinRollupAnimation();
    end();
  } else {
    GameLayerRequestManager::TakeForRefused(ServerCommands::GetSpinResult);
  }
}

}  // namespace Games::Shared
