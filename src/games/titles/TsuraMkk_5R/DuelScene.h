#pragma once

#include "games/bonuses/kingstacks/progressives/StackColors.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/wins/WinBoxContainer.h"

namespace Games::TsuraMkk_5R {

using namespace Shared;

// The sabres that cross over the last reel glow in the colour of the jackpot, too.
class TsuraAnticipationColorController : public JorvaneSafariAnticipationColorController {
 public:
  void Describe(Fields& fields) override;

  void UpdateProgressiveColors(int kingStackIndex) override;
  // From 0 to 1, once around the colours from red.
  void SetSaberFXHue(float hueValue);

  std::vector<float> progressiveHueValues;
  std::vector<Ref<Renderer>> saberFXRenderers;
};

// A wild that wins comes forward, with the frame that it brings along.
class TsuraWinBoxContainer : public WinBoxContainer_Gen2 {
 public:
  void Describe(Fields& fields) override;

  void DisplayWinBox(const SymbolLocation& location, WinType winType, int winIndex) override;
  void Stop(const Counted<IWinData>& win) override;

  Ref<IReelContainer> reelContainer;
  float wildOffset = -52;
  float defaultWildPosition = 0;

 private:
  std::vector<Ref<SceneObject>> activeWildWinSymbolObjects;
  std::vector<Ref<SceneObject>> activeWildBoxObjects;
};

// Whoever left when a spin had won a bonus opens the game there.
class TsuraFeatureNameDataForwarder : public FeatureNameDataForwarder {
 public:
  TsuraFeatureNameDataForwarder() {
    for (const char* bonus : {"GrandaVeloRespinsBonus", "FlambrelProgressivesBonus"}) {
      resumedWays.push_back({"Base", bonus, bonus});
    }
  }
};

}  // namespace Games::TsuraMkk_5R
