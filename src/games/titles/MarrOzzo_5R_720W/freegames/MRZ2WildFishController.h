#pragma once

#include "MRZ2BonusData.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/media/animation/ProgramaticAnimation.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/Step.h"

namespace Games::MarrOzzo_5R_720W {

// A pike that swims to a cell of the reels and leaves a wild there.
class MRZ2WildFish final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(animationPlayer, resetClip, swimAnimation, fadeOutClip)); }

  void Initialize();
  // Sends it to a cell. With "initializePosition" it knows the way there already, and waits where it is seen.
  void SetupForAward(const Ref<SceneObject>& overlay, int targetReel, bool initializePosition);
  void Perform();
  // It is there at once. Nobody hears of that.
  void Slam();
  void Cleanup() { IsQueued = false; }

  Event<MRZ2WildFish&> OnMoveToReelsComplete;  // it has left its wild, and is gone

  Ref<ClipPlayer> animationPlayer;
  Ref<Clip> resetClip, swimAnimation, fadeOutClip;
  bool IsQueued = false;
  int TargetReel = -1;

 private:
  void Arrive();
  void Leave();
  Routine FadeOut();

  Ref<ProgramaticAnimation> moveAnimation;
  Ref<SceneObject> wildOverlay;
  RoutineHandle fade;
};

// The pike that have been won swim onto the reels of the next free game while these turn, each to its cell. What stands
// there when a reel stops is wild.
class MRZ2WildFishController final : public Component, public virtual IAllDataForwardedListener {
 public:
  struct ReelPositions {
    void Describe(Fields& fields) { fields(NAMED(list)); }

    std::vector<Ref<SceneObject>> list;  // by row
  };

  void Describe(Fields& fields) override;

  // A reel and a row.
  using Cell = std::pair<int, int>;

  void SetupForSpin(const MRZ2BonusData& data, bool initializePosition);
  void SetupForCells(const std::vector<Cell>& cells, bool initializePosition);
  // Whether there are any.
  bool Perform();
  void Slam();
  void SlamFishOnReel(int reelIndex);
  // On one reel, or on all.
  void SwapReelSymbols(const MRZ2BonusData& data, std::optional<int> reelIndex = {});
  void Cleanup();
  void AllDataForwarded(const std::string& command) override;

  // Where the server has put a wild that the reels don't know of.
  std::vector<Cell> MissingWilds() const;
  void ShowMissingWilds();

  Event<> OnAllFishToReelsComplete;

  std::vector<Ref<MRZ2WildFish>> leftFish, rightFish;
  std::string replaceSymbolName = "WW";
  Ref<ReelContainer> reelContainer;
  Ref<SymbolWindowForwarder> symbolWindowForwarder;
  std::vector<ReelPositions> overlays;  // by reel
  bool IsPerforming = false;

 protected:
  void OnStarted() override;

 private:
  // What some floats have brought: whole reels, and cells by reel and row.
  struct WildInfo {
    explicit WildInfo(std::span<const MRZ2TotalBobberValue> bobbers);

    std::vector<int> stacks;
    std::vector<Cell> singles;
  };

  std::vector<Ref<MRZ2WildFish>> AllFish() const;
  Ref<SceneObject> Overlay(int reel, int row) const;
  void FishArrived(MRZ2WildFish& fish);
  void HideOverlays(std::optional<int> reelIndex = {});
  void Replace(int reel, int row);

  std::vector<Ref<MRZ2WildFish>> animatingFish;
};

// After an ordinary spin, too, pike may come: a whole reel becomes wild before the wins are shown.
class PikeRunDelay final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(wildFish)); }

  Ref<MRZ2WildFishController> wildFish;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void AllThere() { Finish(); }
};

}  // namespace Games::MarrOzzo_5R_720W
