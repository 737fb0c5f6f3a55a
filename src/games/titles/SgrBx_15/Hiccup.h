#pragma once

#include "Mouth.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/IDataForwarder.h"
#include "games/core/data/wins/IWinData.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/steps/TimedStep.h"

namespace Games::SgrBx_15 {

// Aunt Eater takes the heaviest box that has landed, pretends that nothing has happened, and gets the hiccups. A slam
// has the box back in its place at once, with what it holds now.
class Hiccup : public TimedStep, public virtual IDataForwarder, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelContainer, mouth, innocence)); }
  void ForwardData(const INetworkData& swallowed) override;
  void AllDataForwarded(const std::string& command) override;

  Ref<IReelContainer> reelContainer;
  Ref<Mouth> mouth;
  float innocence = 1.1f;  // seconds

 protected:
  void Perform() override;
  Routine DelayForTime() override;
  void Rest() override;

 private:
  Ref<HoldAndRespinOrbSymbol> Box() const;

  SymbolLocation place;
  std::int64_t worth = 0;  // doubled; 0 when nothing is to be swallowed
  bool isOpen = true;
};

}  // namespace Games::SgrBx_15
