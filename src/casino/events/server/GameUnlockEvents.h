#pragma once

#include "ServerEventData.h"
#include "casino/model/player/PlayerTypes.h"

namespace Vorq::Casino {

// A game opens. The popup may take the player there.
class SlotUnlockedEvent final : public ServerEventData {
 public:
  SlotUnlockedEvent();
  bool ExitScene() const override { return true; }
  void ParseData(const INetworkData& data) override;

  std::string MachineId, MachineType;
};

// Games are open to everybody, or to some before the others.
class TriggerPromoGameUnlockPopupEvent final : public LobbyEventData {
 public:
  TriggerPromoGameUnlockPopupEvent();
  bool ExitScene() const override { return true; }
  void ParseData(const INetworkData& data) override;

  std::vector<std::string> Machines;
  std::optional<VipLevel> VipUnlockLevel;  // of those who may play first
  bool FeaturedGame = false, NewGame = false;
  bool Qualified = true;  // the player is one of them
};

}  // namespace Vorq::Casino
