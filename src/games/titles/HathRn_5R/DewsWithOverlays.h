#pragma once

#include "games/bonuses/matchthree/ChipData.h"
#include "games/bonuses/respins/BaseGameOrbs.h"
#include "games/bonuses/wilds/growing/DewController.h"
#include "games/bonuses/wilds/growing/DewWins.h"
#include "games/bonuses/wilds/growing/NextDews.h"

// Drops of dew run over symbols on which orbs or the chips of the jackpots lie. These don't lie where dew is about to
// come, and stay where they are when the symbol below them becomes a wild.
namespace Games::HathRn_5R {

using namespace Shared;

// What lies on an orb's cell makes room for the orb, if there is another one for it.
class GVRDewOverlayDataForwarder : public DewOverlayDataForwarder {
 public:
  void Describe(Fields& fields) override;

  Ref<OverlayDataForwarderBase> additionalOverlayDataForwarder;  // of the orbs

 protected:
  void OnStarted() override;
  bool AllDataRecevied() const override;
  void ResetDataRecevied() override;
  void CalculateOverlayPositions() override;

 private:
  void OnOrbs(const Counted<IOverlayDataParameters>& orbs);

  bool additionalOverlayDataReceived = false;
  Cells additionalOverlayPositions;
};

class Match3DewOverlayDataForwarder : public AwayFromDews<Match3OverlayDataForwarder> {};

class GVRDewController : public DewController {
 public:
  void Describe(Fields& fields) override;

  Ref<GrandaVeloRespinsOverlayController> gvrOverlayController;

 protected:
  void ShowBet(int betStop) override;
  void SpawnSwappedSymbol(int reel, const IDewSet::Wild& wild, Symbol& currentSymbol) override;
};

class Match3DewController : public DewController {
 public:
  void Describe(Fields& fields) override;

  Ref<OverlayController> match3OverlayController;  // of the chips

 protected:
  void ShowBet(int betStop) override;
  void SpawnSwappedSymbol(int reel, const IDewSet::Wild& wild, Symbol& currentSymbol) override;
};

class Match3DewSwapSymbolElement : public DewSwapSymbolElement {
 public:
  void Describe(Fields& fields) override;

  Ref<OverlayController> match3OverlayController;

 protected:
  void Swap(const SymbolLocation& location, const std::string& name) override;
};

}  // namespace Games::HathRn_5R
