/*
 * Leads the player from the reels straight into the talent show or the pearl pick when the
 * forwarded data names one of them. UpdateData keeps that name, and TakeControl reads it when
 * control comes back through a transition. The picked index of the dolphin is reset on the way
 * into the show, so that an old choice does not count there. OnPowerHitGameReceivedControl goes by
 * the index in its own data instead of the kept name.
 */
#include "MariSoldeReelSceneController.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/locations/GameLocationManager.h"

namespace Games::MrSld_5R {

static const Registered<MariSoldeReelSceneController> registeredMariSoldeReelSceneController;

static constexpr char baseName[] = "Base";
static constexpr char talentShowName[] = "TalentShowPickBonus";
static constexpr char pearlBonusName[] = "PearlPickBonus";

// Data without a "Game" entry empties the name. It then matches neither bonus, and TakeControl
// leaves the player at the reels.
void MariSoldeReelSceneController::UpdateData(const ForwarderData& data) {
  currentGameName = data.FetchData<std::string>("Game").value_or("");
}

bool MariSoldeReelSceneController::AnotherBonus() const {
  return currentGameName == talentShowName || currentGameName == pearlBonusName;
}

void MariSoldeReelSceneController::SetDolphinPickedIndex(int index) const {
  if (const auto dolphin = DolphinOf({})) dolphin->SetIndexPicked(index, true);
}

void MariSoldeReelSceneController::AllDataForwarded(const std::string& command) {
  ReelsceneControllerWithFeatures::AllDataForwarded(command);
  const auto& locations = featureNameForwarder;  // once there, the dolphin has been picked
  // Data that arrives while the show is already the current location must not wipe out the pick
  // made there.
  const bool leadsToShow =
      locations && locations->NextLocation() == talentShowName && locations->CurrentLocation() != talentShowName;
  if (Integration::IsSpin(command) && leadsToShow) SetDolphinPickedIndex(notPickedYet);
}

void MariSoldeReelSceneController::GoOnTo(const std::string& location) const {
  GameController::Instance()->SetGameLocation(baseName, location);
  if (const auto locations = GameLocationManager::Instance()) locations->SetGameLocation(baseName, location, false);
}

// No popup may come between two bonuses.
void MariSoldeReelSceneController::TakeControl(const std::vector<GameControlReason>& reasons) {
  const bool comesBack = std::ranges::count(reasons, GameControlReason::Transition) > 0;
  // The flag is raised for the base call alone and then put back. Popups that were already
  // disabled stay so.
  const bool usually = std::exchange(disablePopups, disablePopups || (comesBack && AnotherBonus()));
  ReelSceneController::TakeControl(reasons);
  disablePopups = usually;
  if (!comesBack) return;
  if (currentGameName == talentShowName) {
    GoOnTo(talentShowName);
    SetDolphinPickedIndex(notPickedYet);
    GameController::Instance()->TransitionToNextLocation();
  } else if (currentGameName == pearlBonusName) {
    GoOnTo(pearlBonusName);
    if (featureController) featureController->TransitionToNextFeature();
  }
}

void MariSoldeReelSceneController::OnPowerHitGameReceivedControl(const std::string& feature,
                                                                 const INetworkData& powerhitData,
                                                                 const INetworkData& persistentData) {
  ReelsceneControllerWithFeatures::OnPowerHitGameReceivedControl(feature, powerhitData, persistentData);
  const std::optional<int> picked = DolphinIn(powerhitData);
  // No index, or one from 0 up, leaves everything to the base class. A negative one moves on at
  // once: notPickedYet keeps the win cycle as it is set, and another negative value suppresses it
  // for this transition.
  if (!picked || *picked >= 0) return;
  const bool showsScreen = *picked == notPickedYet;
  const bool usually = std::exchange(performWinCycleBeforeTransition, performWinCycleBeforeTransition && showsScreen);
  GameController::Instance()->TransitionToNextLocation();
  performWinCycleBeforeTransition = usually;
}

}  // namespace Games::MrSld_5R
