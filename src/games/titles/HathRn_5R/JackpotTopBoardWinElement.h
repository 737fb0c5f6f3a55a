#pragma once

#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/wins/WinCyclePresentation.h"

namespace Games::HathRn_5R {

using namespace Shared;

// The moons above the reels. Those over the reels of a win rise, and shine brighter where it has several symbols.
class JackpotTopBoardWinElement : public Component,
                                  public virtual IWinCyclePresentationElement,
                                  public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(singleIntros, singleOutros, doubleIntros, doubleOutros)); }
  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;
  void Cleanup() override;

  // By reel.
  std::vector<DelayObject> singleIntros, singleOutros;
  std::vector<DelayObject> doubleIntros, doubleOutros;  // for two symbols and more

 private:
  static void Run(const IWinData& win, const std::vector<DelayObject>& singles,
                  const std::vector<DelayObject>& doubles);

  bool introDisplayed = false;
};

}  // namespace Games::HathRn_5R
