#pragma once

#include "AmbelLithDeluxeData.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/flow/requests/GameServerRequest.h"
#include "games/core/flow/scenes/ReelSceneController.h"

namespace Games::AmblLth_5R {

// The base game. Each of its spins may lead to a fitting, and the server keeps how often the wheel has been spun there.
// A player who has left in the middle of it sees the rest when he comes back, and only then what it has won.
class AmbelLithSceneController : public ReelSceneController {
 public:
  static constexpr char KING_STACK_DELUXE_NAME[] = "KSD";

  void Describe(Fields& fields) override;

  bool PerformPlay() override;
  void OnPowerHitGameLoaded(const std::string& powerhitFeature, const INetworkData& savedData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& powerhitFeature, const INetworkData& savedData,
                                     const INetworkData& persistentData) override;

  Ref<AmbelLithDeluxeDataForwarder> deluxeDataForwarder;
  Ref<WinsForwarder> winsForwarder;

 protected:
  void OnStarted() override;
  void PostSpinDelayFinished(IDelayElement& step) override;
  bool DisablePopups() const override { return wheelFeaturePowerhit || ReelSceneController::DisablePopups(); }
  bool DisableDash() const override { return wheelFeaturePowerhit || ReelSceneController::DisableDash(); }

 private:
  void DeluxeDataReceived(const KingStackDeluxeData& data) { featureData.CopyData(data); }
  void WinsReceived(const WinList& wins);
  void TellLastWin();

  const INetworkData powerhitData =
      PowerHitServerRequestData::PowerHitData(-1, {Integration::IntData(KING_STACK_DELUXE_NAME, -1)});
  KingStackDeluxeData featureData;
  std::int64_t lastWin = 0;
  bool wheelFeaturePowerhit = false;  // until the game has control
  bool holdsWinBack = false;          // until the fitting has been seen
};

}  // namespace Games::AmblLth_5R
