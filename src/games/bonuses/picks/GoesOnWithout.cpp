/*
 * Decides whether the game can move on when a reply brought nothing for a listener. It logs what
 * was missing and where, then compares the current location with the next. If they differ, the
 * caller may go on; if not, the spin result is treated as refused.
 */
#include "GoesOnWithout.h"

#include <fmt/format.h>

#include "base/commands/play/Machines.h"
#include "games/core/data/holders/DataForwarderHolder.h"
#include "games/core/flow/GameController.h"
#include "platform/Log.h"

namespace Games::Shared {

// As the scene has it.
static std::string PathTo(const Component& listener) {
  const SceneObject* scene = &listener.Owner();
  while (scene->Parent()) scene = scene->Parent();
  // The path serves the log message alone, so a listener without a holder simply yields an empty
  // one.
  for (const auto* holder : scene->AllBelow<DataForwarderHolder>(true)) {
    const bool isFor = holder->dataForwarder.As<Component>().Get() == &listener;
    if (isFor && !holder->settings.empty()) return holder->settings.front().path;
  }
  return "";
}

bool GoesOnWithout(const Component& listener) {
  const auto game = GameController::Instance();
  const auto* const scene = listener.Owner().GetAbove<Integration::IScene>();
  if (!scene || !game->IsIn(*scene)) return false;  // the reply has taken the player away already
  const auto place = game->featureNameForwarder;
  const std::string here = place ? place->CurrentLocation() : "";
  Platform::Log::Warning(
      fmt::format("{} goes on without {}: the reply has nothing at \"{}\"", game->GameName(), here, PathTo(listener)));
  // Without a location forwarder there is nowhere to lead on to, which counts as refused as well.
  const bool leadsOn = place && place->NextLocation() != here;
  if (!leadsOn) GameLayerRequestManager::TakeForRefused(ServerCommands::GetSpinResult);
  return leadsOn;
}

}  // namespace Games::Shared
