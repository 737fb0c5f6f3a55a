#pragma once

#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/reels/IReelContainer.h"

namespace Games::GlmBrsk {

using namespace Games::Shared;

// Above the reels stands how many ways there are to win. It changes with their heights: the old number whirls away, and
// the next board comes in with the new one. Two boards take turns.
class GlmBrWaysTextController : public Component, public virtual IAllDataForwardedListener {
 public:
  struct WaysTextHolder {
    Ref<Clip> animationClip;  // brings this board in
    std::vector<Ref<Label>> textAreas;
    void Describe(Fields& fields) { fields(NAMED(animationClip, textAreas)); }
  };

  void Describe(Fields& fields) override;

  void AllDataForwarded(const std::string& command) override;
  // Content may hand on to the next board as well.
  void IncrementTextHolderIndex();
  int SpinningDigitsIndex() const;  // how many digits the old number has, less one

  Ref<GenericDataForwarder> massiveWaysForwarder;  // brings "ReelHeights"
  Ref<IReelContainer> reelContainer;
  Ref<ClipPlayer> indicatorsAnimation;
  Ref<ClipPlayer> waysTextAnimation;
  Ref<ClipPlayer> spinningDigitsAnimation;
  std::vector<WaysTextHolder> valueTextHolders;
  std::vector<Ref<Clip>> spinningDigitsAnimationClips;  // for one digit, for two, and so on
  Ref<Clip> wayTextAnimationClip;
  Ref<Clip> waysTextAnimationClip;

 protected:
  void OnCreated() override;

 private:
  void OnMassiveWaysDataReceived(const ForwarderData& data);
  void OnReelSlammed(int reelIndex);
  Ref<Clip> LabelClip() const { return currentWays > 1 ? waysTextAnimationClip : wayTextAnimationClip; }
  Ref<Clip> DigitsClip() const;
  Ref<Clip> BoardClip() const;
  void Write();

  int textHolderIndex = 0;
  std::int64_t currentWays = 1;
  std::int64_t previousWays = 1;
};

}  // namespace Games::GlmBrsk
