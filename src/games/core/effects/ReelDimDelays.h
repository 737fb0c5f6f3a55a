#pragma once

#include "games/core/data/wins/IWinsListModifier.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/reels/ReelDimSettings.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Darkens the symbols that don't matter, until it is cleaned up. Those of the last wins stay bright.
class ReelDimDelayBase : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override { Dim(false); }

  Ref<ReelContainerBase> reelContainer;
  std::vector<std::string> symbolsToIgnore;
  Ref<WinsForwarder> winsForwarder;
  Ref<IWinsListModifier> winsListModifier;

 protected:
  void OnStarted() override;
  void Perform() override;

  // True when it takes time, and the subclass says when it is over.
  virtual bool Dim(bool dim) = 0;
  bool ShouldDim(const Ref<Symbol>& symbol, int reel, int row) const;

 private:
  void WinsForwarded(const WinList& wins);

  std::vector<SymbolLocation> ignoredSymbolLocations;
};

// Lays something dark over the rows of the reels.
class ReelDimDelay : public ReelDimDelayBase {
 public:
  void Describe(Fields& fields) override;

  bool checkConditionInCleanup = false;
  std::vector<Ref<ReelDimSettings>> dimSettings;  // one for each reel

 protected:
  bool Dim(bool dim) override;
};

// Shows a part that the symbols have for this.
class SymbolDimDelay : public ReelDimDelayBase {
 public:
  void Describe(Fields& fields) override;

  std::string dimmerName = "Dimmer";

 protected:
  bool Dim(bool dim) override;
};

// Colours the symbols' pictures. T is what they are drawn with.
template <class T>
class ReelColorDimDelayBase : public ReelDimDelayBase {
 public:
  void Describe(Fields& fields) override;

  float dimAmount = 0.5f;  // how bright the brightest part of the colour is afterwards
  float dimDuration = 0;

 protected:
  bool Dim(bool dim) override;
  void Rest() override;

 private:
  struct Graphic {
    Ref<T> graphic;
    Color color;  // before
  };

  void FindGraphics();
  void SetColors(float share) const;
  Routine Fade();

  std::vector<Graphic> dimmedGraphics;
};

class ReelGraphicDimDelay : public ReelColorDimDelayBase<Engine::Graphic> {};
class ReelSpriteDimDelay : public ReelColorDimDelayBase<SpriteRenderer> {};

}  // namespace Games::Shared
