/*
 * Holds the answers that the versus feature's flows branch on. Three of the conditions listen to
 * forwarders or to the scene and store the result in passes.
 * UVXVSNonDataForwardedSectionSelectedController stores nothing and asks the scene controller
 * whenever it is queried.
 */
#include "UVXVSFeatureConditions.h"

namespace Games::UmbrvXlo {

static const Registered<UVXVSReelSectionSelectedConditional> registeredUVXVSReelSectionSelectedConditional;
static const Registered<UVXVSNonDataForwardedSectionSelectedController>
    registeredUVXVSNonDataForwardedSectionSelectedController;
static const Registered<UVXVSReelSectionWinConditional> registeredUVXVSReelSectionWinConditional;
static const Registered<UVXVSRespinReelsConditional> registeredUVXVSRespinReelsConditional;

void UVXVSReelSectionSelectedConditional::OnStarted() {
  vsFeatureDataForwarder->DataReceived.Add(this, &UVXVSReelSectionSelectedConditional::OnVSFeatureDataReceived);
}

void UVXVSReelSectionSelectedConditional::OnVSFeatureDataReceived(const IVSFeatureParameters& data) {
  passes = data.SelectionIndex == int(reelSection);
}

void UVXVSReelSectionWinConditional::OnStarted() {
  zoziduVSWinForwarder->ForwardWins.Add(this, &UVXVSReelSectionWinConditional::OnZoziduWins);
  duvodVSWinForwarder->ForwardWins.Add(this, &UVXVSReelSectionWinConditional::OnDuvodWins);
}

// The two totals come by separate events, so they are compared only here, when both have had their
// chance to arrive. With 300 against 200 ZoziduWins passes; with 0 against 0 Draw does.
void UVXVSReelSectionWinConditional::AllDataForwarded(const std::string&) {
  switch (comparison) {
    case ReelSectionWins::ZoziduWins:
      passes = totalZoziduWin > totalDuvodWin;
      return;
    case ReelSectionWins::DuvodWins:
      passes = totalZoziduWin < totalDuvodWin;
      return;
    case ReelSectionWins::Draw:
      passes = totalZoziduWin == totalDuvodWin;
      return;
  }
}

// The answer changes only with the index, so the respin data has to come before it. With 3 respins
// the indexes 0 to 2 pass and 3 does not.
void UVXVSRespinReelsConditional::OnCreated() {
  if (respinDataForwarder) {
    respinDataForwarder->DataReceived.Add(this, &UVXVSRespinReelsConditional::DataReceivedEvent);
  }
  if (reelSceneController) {
    reelSceneController->CurrentRespinIndexUpdated.Add(this, &UVXVSRespinReelsConditional::RespinIndexUpdated);
  }
}

}  // namespace Games::UmbrvXlo
