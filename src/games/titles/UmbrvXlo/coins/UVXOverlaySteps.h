#pragma once

#include "UVXOverlayController.h"
#include "games/core/data/wins/IWinsListModifier.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/Step.h"

// Steps by which the flows of the game play the coins that lie on the reels.
namespace Games::UmbrvXlo {

// Plays one of the flows that coins have, on all coins of a name. It doesn't wait for them.
class UVXOverlayCoinAnimPlayer : public Step {
 public:
  enum class OverlayMovieType { WIN, FEATURE_INITIATED, FEATURE_COMPLETE, RESET };

  void Describe(Fields& fields) override;

  Ref<UVXOverlayController> zoziduOverlayController, duvodOverlayController;
  Ref<ReelContainer> zoziduReelContainer, duvodReelContainer;
  // With it, the coins know whether the symbols beneath them win as well.
  Ref<WinsForwarder> winsForwarder;
  Ref<IWinsListModifier> winsListModifier;
  std::string overlayName;
  bool spinBlankCoins = false;  // the coins of other names turn along
  OverlayMovieType movieTypeToPlay = OverlayMovieType::WIN;

 protected:
  void OnStarted() override;
  void Perform() override;

 private:
  void WinsForwarderOnForwardWins(const WinList& wins);
  void HandleOverlaySymbols(const UVXOverlayController& coins, const ReelContainer& reels,
                            const std::vector<SymbolLocation>& winPositions) const;
  bool PlaysOn(const std::string& coinName) const;
  void RunOverlayDelays(UVXOverlay& coin) const;
  void PlayMovie(const UVXOverlay::UVXOverlayComponents& flows) const;

  std::vector<SymbolLocation> zoziduWinPositions, duvodWinPositions;
};

// What the coins have led to is over: they say so.
class UVXSetOverlayToFeatureCompleteTextDelay : public Step {
 public:
  enum class MovieType { BONUS_COMPLETE, VS_COMPLETE };

  void Describe(Fields& fields) override { fields(NAMED(zoziduOverlayController, duvodOverlayController, movieType)); }

  Ref<UVXOverlayController> zoziduOverlayController, duvodOverlayController;
  MovieType movieType = MovieType::BONUS_COMPLETE;

 protected:
  void Perform() override;
};

// Brings the symbol on the other side of a coin to life. It is one of the coin's own flows.
class UVXAnimateSymbolUnderCoinDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(overlay)); }

  Ref<UVXOverlay> overlay;

 protected:
  void Perform() override;
};

// Wilds have jumped: where one has landed beneath a coin of the section, the coin gets it on its other side.
class UVXUpdateUnderCoinSymbolsDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(wildsDataForwarder, overlayController, ZoziduReels)); }

  Ref<UVXJumpingWildsDataForwarder> wildsDataForwarder;
  Ref<UVXOverlayController> overlayController;
  bool ZoziduReels = false;

 protected:
  void OnStarted() override;
  void Perform() override;

 private:
  void OnBaseGameJumpingWildsDataReceived(const IJumpingWildDataParameters& data) { jumpingWildsData = data; }

  IJumpingWildDataParameters jumpingWildsData;
};

}  // namespace Games::UmbrvXlo
