#pragma once

#include "SidePanelCoinPotControllerBase.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

// Steps for the pot beside the game. Where a scene doesn't name it, they find the one of the game.
namespace Games::Shared {

class SidePanelPotStep : public Step {
 protected:
  Ref<SidePanelCoinPotControllerBase> Pot(const Ref<SidePanelCoinPotControllerBase>& authored = {}) const;
};

// Until no coin flies any more.
class DelayedWaitForSidePanelCoins : public SidePanelPotStep {
 public:
  void Describe(Fields& fields) override { fields(NAMED(coinPotController)); }

  Ref<SidePanelCoinPotControllerBase> coinPotController;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void AnimationFinishedHandler() { Finish(); }
};

// Has the pot do something, and doesn't wait for it. Whoever is in a hurry finds it empty at once.
class Match3CoinPotControlDelay : public SidePanelPotStep {
 public:
  enum class PotControl {
    EnableTextureCamera,
    DisableTextureCamera,
    AddCelebrationCoins,
    FadeOutCoins,
    DisableCoinPhysics
  };

  void Describe(Fields& fields) override { fields(NAMED(control)); }
  void InterruptReset(bool callDelayFinished) override;

  PotControl control = PotControl::EnableTextureCamera;

 protected:
  void Perform() override;

 private:
  void PerformControl(bool slam) const;
};

// Takes the pot out of its panel, so that nothing hides it, or puts it back.
class Match3SwapPotDelay : public SidePanelPotStep, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(enableRenderTexture, potController)); }
  void InterruptReset(bool callDelayFinished) override;
  void Cleanup() override { Swap(true); }

  bool enableRenderTexture = false;
  Ref<SidePanelCoinPotControllerBase> potController;

 protected:
  void Perform() override;

 private:
  void Swap(bool enable) const;
};

// The pot comes into the middle of the game, celebrates there, or goes back.
class Match3PotCelebrationDelay : public SidePanelPotStep, public virtual ICleanup {
 public:
  enum class CelebrationSection { Intro, Loop, Outro };

  void Describe(Fields& fields) override {
    fields(NAMED(celebrationTarget, midPointTarget, celebrationSection, cameras, potController));
  }
  void Cleanup() override;

  Ref<SceneObject> celebrationTarget, midPointTarget;
  CelebrationSection celebrationSection = CelebrationSection::Intro;
  std::vector<Ref<Camera>> cameras;
  Ref<SidePanelCoinPotControllerBase> potController;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void SectionOver(IDelayElement&);

  DelayObject currentDelay;
};

}  // namespace Games::Shared
