#pragma once

#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/flow/scenes/ReelSceneController.h"

namespace Games::YvnDorra_5R {

using namespace Shared;

// The reels of the base game. Whoever comes back to them while free games are waiting goes straight on.
class YvanDorraReelSceneController : public ReelSceneController, public virtual IDataListener<ForwarderData> {
 public:
  void TakeControl(const std::vector<GameControlReason>& reasons) override;
  void UpdateData(const ForwarderData& data) override;
  bool AnotherBonus() const { return currentGameName == "FreeGames"; }

 private:
  std::string currentGameName;  // where the last spin leads
};

}  // namespace Games::YvnDorra_5R
