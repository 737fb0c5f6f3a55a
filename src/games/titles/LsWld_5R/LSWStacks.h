#pragma once

#include "games/bonuses/kingstacks/multiplied/MultipliedStacks.h"

namespace Games::LsWld_5R {

using namespace Shared;

// Every symbol that covers three reels has a show of its own.
class LSWKingStackAnimationController : public VMRKingStackAnimationController {
 public:
  void Describe(Fields& fields) override;

  DelayObject F5SecondaryDelay, F6SecondaryDelay, F7SecondaryDelay, F8SecondaryDelay, F9SecondaryDelay;
  DelayObject M1SecondaryDelay, M2SecondaryDelay, M3SecondaryDelay, M4SecondaryDelay;
  DelayObject stopAllSecondaryDelays;

 protected:
  void PlaySecondaryAssets(const std::string& symbolName) override { GetDelay(symbolName)->PerformDelayAction({}); }
  void StopSecondaryAssets(const std::string& symbolName) override;
  // Empty for any other symbol.
  DelayObject GetDelay(const std::string& symbolName) const;
};

// One hears how many times a show pays.
class LSWSymbolMultiplierController : public VMRSymbolMultiplierController {
 public:
  void Describe(Fields& fields) override;

  DelayObject multiplierInAudio, multiplierMessageAudio, multiplier3xAudio, multiplier5xAudio, multiplier10xAudio;

 protected:
  void FrameShown() override { multiplierInAudio->PerformDelayAction({}); }
  void StackShown() override { multiplierMessageAudio->PerformDelayAction({}); }
  void AwardShown(std::int64_t multiplier) override;
};

}  // namespace Games::LsWld_5R
