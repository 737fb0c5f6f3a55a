/*
 * Sends the bonus spin through the shared power hit flow, and lets a condition pass for as long as
 * the latest forwarded command is the machine info.
 */
#include "BZB7PowerHit.h"

#include "base/commands/play/Machines.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"

namespace Games::BZB7 {

static const Registered<BZB7BonusPowerHitController> registeredBZB7BonusPowerHitController{
    "Assets.Games.BonusZB7s.Bonus.Control.BZB7BonusPowerHitController"};
static const Registered<BZB7BonusPowerhitCondition> registeredBZB7BonusPowerhitCondition{
    "Assets.Games.BonusZB7s.Bonus.Control.BZB7BonusPowerhitCondition"};

void BZB7BonusPowerHitController::RequestPowerhitTolerantSpin() { Shared::PowerHitFlows::SendSpin({}); }

void BZB7BonusPowerhitCondition::AllDataForwarded(const std::string& command) {
  // Set anew on each command, so the first one of another kind turns it off.
  SetPasses(command == ServerCommands::GetMachineInfo);
}

}  // namespace Games::BZB7
