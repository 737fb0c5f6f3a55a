#pragma once

#include "VantorRespinDataForwarder.h"
#include "games/bonuses/freegames/FreeGamesPowerHitScene.h"
#include "games/core/reels/ReelController.h"

namespace Games::VantorLund {

// How a cell stands, for a player who comes back: whether it shows the reel of a respin, and where that has stopped.
struct CellState {
  bool RespinReel = false;
  int ReelStop = 0;
};
using CellStates = std::map<int, CellState>;  // by cell

// The concert: free games in which those with the hiccups sing again, before the next game begins. In a respin only
// their reels spin, which lie over the others. It is over when there are no more games and nobody has the hiccups.
class VantorFreeGamesReelSceneController : public FreeGamesPowerHitScene {
 public:
  void Describe(Fields& fields) override;

  bool PerformPlay() override;
  bool Slam() override;
  void OnPowerHitGameLoaded(const std::string& feature, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;

  bool NoFreeGamesRemaining() const override;
  // What the grid shows, also during respins.
  std::vector<std::vector<Ref<Symbol>>> GetSymbolWindow() const;
  // What the server has to know of the respins.
  INetworkData GetRespinPowerhitData();

  // For the log.
  static std::string DebugReelPowerhitData(const CellStates& cells);
  static std::string DebugNextReelsToSpin(const Cells& cells);

  Event<const CellStates&> OnPowerhitDataRecieved;

  Ref<ReelController> RespinReelController;
  Ref<VantorRespinDataForwarder> RespinDataForwarder;
  Ref<ReelStopsDataForwarder> ReelStopForwarder;

 protected:
  std::vector<Ref<IReelController>> ReelControllers() const override;
  void ProcessError(const INetworkData& error) override;
  virtual void InvokePowerhitDataRecieved();

 private:
  void TakeStops(const Cells& cells, bool isRespin);

  bool powerhitDataRecieved = false;  // and the server has not been told yet
  CellStates reelPowerHitData;
  Cells lastSpunReels;  // whose stops the last reply has brought
};

}  // namespace Games::VantorLund
