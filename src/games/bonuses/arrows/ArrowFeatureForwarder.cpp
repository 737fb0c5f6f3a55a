/*
 * Turns each network reply into the arrows' targets and multipliers and passes them to the
 * listeners of DataReceived. ForwardData tells them only when ExtractData has found the free games
 * object. TargetNamed checks the key that names a target.
 */
#include "ArrowFeatureForwarder.h"

#include <charconv>

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<ArrowFeatureForwarder> registeredArrowFeatureForwarder;

void ArrowFeatureForwarder::ForwardData(const INetworkData& reply) {
  if (ExtractData(reply)) InvokeForwardArrowFeautreParameters(currentData);
}

// The number of a target, or -1 for what is none.
static int TargetNamed(const std::string& name) {
  // The whole name has to be a number from 1 to 9: "5" gives 5, while "5a", "0" and "10" give -1.
  int id = -1;
  const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), id);
  const bool isNumber = error == std::errc() && end == name.data() + name.size();
  return isNumber && id >= 1 && id <= IArrowFeatureParameters::Targets ? id : -1;
}

bool ArrowFeatureForwarder::ExtractData(const INetworkData& reply) {
  const INetworkData games = Find(Find(reply, "SpinResult", DataType::Object), "FreeGamesParameters", DataType::Object);
  // Leaves before the lists are touched, and nobody is told.
  if (!games) return false;
  auto &targets = *currentData.TargetIDs, &multipliers = *currentData.TargetMultipliers;
  // Refilled in place, since copies given out earlier point to these same lists. The loop stops at
  // the first arrow without a target, so the -1 entries all lie at the end.
  std::ranges::fill(targets, -1);
  std::ranges::fill(multipliers, -1);
  for (int arrow = 0; arrow < IArrowFeatureParameters::Arrows; ++arrow) {
    const INetworkData shot = Find(games, "Arrow" + std::to_string(arrow + 1), DataType::Object);
    const int target = shot && shot.ChildCount() > 0 ? TargetNamed(shot.Keys().front()) : -1;
    if (target == -1) break;
    multipliers[arrow] = shot[shot.Keys().front()].GetIntData();
    targets[arrow] = target;
  }
  return true;
}

}  // namespace Games::Shared
