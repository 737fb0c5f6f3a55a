#pragma once

#include "TalentShowPickedDolphin.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/flow/scenes/ReelsceneControllerWithFeatures.h"

namespace Games::MrSld_5R {

// The reels by the pool. Three ways lead away from them, and one may follow the other: who comes back while another
// bonus is waiting goes straight on.
class MariSoldeReelSceneController : public ReelsceneControllerWithFeatures,
                                     public virtual IDataListener<ForwarderData> {
 public:
  void AllDataForwarded(const std::string& command) override;
  void TakeControl(const std::vector<GameControlReason>& reasons) override;
  void OnPowerHitGameReceivedControl(const std::string& feature, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;
  void UpdateData(const ForwarderData& data) override;

 private:
  bool AnotherBonus() const;
  void SetDolphinPickedIndex(int index) const;
  void GoOnTo(const std::string& location) const;

  std::string currentGameName;  // where the last spin leads
};

}  // namespace Games::MrSld_5R
