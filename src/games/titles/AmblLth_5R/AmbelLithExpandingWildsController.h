#pragma once

#include <array>

#include "games/bonuses/overlays/OverlayController.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/DelayObject.h"

namespace Games::AmblLth_5R {

using namespace Shared;

// A wild on one of the reels in the middle fills all of its reel, from the bottom up, while the others have to wait.
class AmbelLithExpandingWildsController : public Component, public virtual IAllDataForwardedListener {
 public:
  struct WildReelObject {
    Ref<SceneObject> reelParentObject;
    Ref<ClipPlayer> animationComponent;  // with a symbol for each row below it, the lowest one first
    void Describe(Fields& fields) { fields(NAMED(reelParentObject, animationComponent)); }
  };

  void Describe(Fields& fields) override;

  // Where the game opens, they have filled it already.
  void AllDataForwarded(const std::string& command) override;

  Ref<GenericDataForwarderBase> expandingWildForwarder;
  std::vector<WildReelObject> wildReelObjects;  // one for each reel
  Ref<Clip> wildRevealClip;
  Ref<Clip> wildResetClip;
  Ref<ReelContainer> reelContainer;
  Ref<OverlayController> overlayController;
  std::string WILD_SYMBOL_ID = "WW";
  std::vector<float> wildSwapDelayTimes{0.75f, 1.25f, 1.5f,
                                        1.75f};  // when each row follows, from the reel's landing on
  std::vector<DelayObject> wildExpansionSoundDelay, stopWildExpansionSoundDelay;  // of the reels in the middle

 protected:
  void OnCreated() override;
  void OnStarted() override;

 private:
  static constexpr int rows = 4;

  void ExpandingWildForwarderOnOnDataReceived(const ForwarderData& expandingWildData);
  void ReelContainerOnFirstReelStarted();
  void ReelContainerOnReelStopped(int reelIndex);
  void ReelContainerOnReelBounced(int reelIndex);
  void ReelContainerOnSlammed(int reelIndexSlammed);
  Routine SwapWildsOnReel(int reelIndex, float revealTime);
  void SwapRow(int reelIndex, int row);
  void CheckSymbolSwap(int reelIndex, int symbolRow);
  void WildExpansionFinished(int reelIndex);
  void SlamSwapOnReel(int reelIndex);
  void PlaySound(int reelIndex);
  void StopSound(int reelIndex);
  bool Expands(int reelIndex) const { return expandingWild.at(static_cast<size_t>(reelIndex)); }
  bool HasSound(int reelIndex) const { return reelIndex >= 1 && reelIndex <= std::ssize(expansionSoundPlaying); }

  std::array<bool, 3> expansionSoundPlaying{};  // of reels 1 to 3
  std::array<bool, 5> expandingWild{};
  std::vector<std::vector<Ref<Symbol>>> expandingWilds;
  bool reelContainerSlammed = false;
};

}  // namespace Games::AmblLth_5R
