#pragma once

#include "casino/events/server/PowerUpEvent.h"

namespace Vorq::Casino {

// Friends may be told of a win, and the player gets something for it.
class WinEvent : public PowerUpEvent {
 public:
  bool ShowInLobby() const override { return false; }
  void ParseData(const INetworkData& data) override;

  // What is celebrated. Not all of it need be awarded here.
  virtual std::int64_t CoinsWon() const { return TotalCoinsAwarded(); }

  std::string ImageUrl, ShareButtonText;
  std::int64_t Reward = 0;
  bool ShowShare = false;

 protected:
  explicit WinEvent(const char* type) : PowerUpEvent(type, EventPriority::Win) {}
};

}  // namespace Vorq::Casino
