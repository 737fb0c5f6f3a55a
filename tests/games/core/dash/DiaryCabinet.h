#pragma once

#include "TestCabinet.h"

namespace Integration::CabinetInterface {

// Writes down what it is told. A win counts until the test ends it.
class DiaryCabinet : public TestCabinet {
 public:
  void EnableDash(bool) override { diary += "on "; }
  void DisableDash() override { diary += "off "; }
  float PlayWinRollupAnimation() override {
    diary += "count ";
    return 1;
  }
  void SlamRollup() override {
    diary += "slam ";
    WinRollupCompleteEvent(true);
  }
  void StopAutoPlay() override { autoPlays = false; }
  DashConfiguration GetCurrentDashConfiguration() const override {
    return {.AutoPlayEnabled = autoPlays, .FreePlay = isFree};
  }
  void SetGameControlledBehavior(ControlCategory, DashButtonType, std::optional<bool> active) override {
    diary += active ? "take " : "release ";
  }
  void SetGameControlledSkin(ControlCategory, DashButtonType, const std::vector<MediaContainer>& media) override {
    for (const auto& each : media) diary += each.MediaName + " ";
  }
  void SetSpinResult(const SpinResult& result) override {
    diary += std::to_string(std::llround(result.SpinWinnings)) + "/" +
             std::to_string(std::llround(result.TotalWinnings)) + " ";
  }
  void AllDataReceived() override { diary += "all "; }
  void SetBetIndex(int index, bool, bool) override { diary += "bet" + std::to_string(index) + " "; }

  bool autoPlays = false, isFree = false;
  std::string diary;
};

}  // namespace Integration::CabinetInterface
