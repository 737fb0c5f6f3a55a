#include "SidePanelPotSteps.h"

#include "games/core/flow/StaticObjectManager.h"
#include "integration/games/IGameLayer.h"

namespace Games::Shared {

static const Registered<DelayedWaitForSidePanelCoins> registeredDelayedWaitForSidePanelCoins;
static const Registered<Match3CoinPotControlDelay> registeredMatch3CoinPotControlDelay{
    "Games.OshiVeth.OshiVethCoinPotControlDelay"};
static const Registered<Match3SwapPotDelay> registeredMatch3SwapPotDelay;
static const Registered<Match3PotCelebrationDelay> registeredMatch3PotCelebrationDelay;

Ref<SidePanelCoinPotControllerBase> SidePanelPotStep::Pot(const Ref<SidePanelCoinPotControllerBase>& authored) const {
  return authored ? authored : StaticObjectManager::GetObject<SidePanelCoinPotControllerBase>();
}

void DelayedWaitForSidePanelCoins::Perform() {
  const auto pot = Pot(coinPotController);
  if (!pot || !pot->AreCoinsAnimating()) return Finish();
  Integration::IGameLayer::Instance()->SidePanelAnimationFinished.AddUnique(
      this, &DelayedWaitForSidePanelCoins::AnimationFinishedHandler);
}

void DelayedWaitForSidePanelCoins::Rest() {
  if (const auto games = Integration::IGameLayer::Instance()) {
    games->SidePanelAnimationFinished.Remove(this, &DelayedWaitForSidePanelCoins::AnimationFinishedHandler);
  }
}

void Match3CoinPotControlDelay::Perform() {
  PerformControl(false);
  Step::InterruptReset(true);
}

void Match3CoinPotControlDelay::InterruptReset(bool callDelayFinished) {
  PerformControl(true);
  Step::InterruptReset(callDelayFinished);
}

void Match3CoinPotControlDelay::PerformControl(bool slam) const {
  const auto pot = Pot();
  if (!pot) return;
  switch (control) {
    case PotControl::EnableTextureCamera:
    case PotControl::DisableTextureCamera:
      return pot->EnablePotCamera(control == PotControl::EnableTextureCamera);
    case PotControl::AddCelebrationCoins:
      return pot->AddCelebrationCoins();
    case PotControl::FadeOutCoins:
      return pot->FadeOutCoins(slam);
    case PotControl::DisableCoinPhysics:
      return pot->DisableCoinPhysics();
  }
}

void Match3SwapPotDelay::Perform() {
  Swap(enableRenderTexture);
  Step::InterruptReset(true);
}

void Match3SwapPotDelay::InterruptReset(bool callDelayFinished) {
  Swap(enableRenderTexture);
  Step::InterruptReset(callDelayFinished);
}

void Match3SwapPotDelay::Swap(bool enable) const {
  if (const auto pot = Pot(potController)) pot->SwapRenderTexture(enable);
}

void Match3PotCelebrationDelay::Perform() {
  const auto pot = Pot(potController);
  if (!pot) return Finish();
  const Ref<Camera> camera = SidePanelCoinPotControllerBase::FirstActive(cameras);
  const DelayObject section = celebrationSection == CelebrationSection::Intro
                                  ? pot->GetJackpotIntroFlow(celebrationTarget, midPointTarget, camera)
                              : celebrationSection == CelebrationSection::Loop
                                  ? pot->GetJackpotLoopFlow()
                                  : pot->GetJackpotOutroFlow(midPointTarget, camera);
  currentDelay = section;
  section->PerformDelayAction({this, &Match3PotCelebrationDelay::SectionOver});
}

void Match3PotCelebrationDelay::SectionOver(IDelayElement&) {
  currentDelay = {};
  Finish();
}

void Match3PotCelebrationDelay::Rest() {
  if (const DelayObject section = std::exchange(currentDelay, {})) section->InterruptReset(false);
}

void Match3PotCelebrationDelay::Cleanup() {
  if (const auto pot = Pot(potController)) pot->CleanupJackpot();
}

}  // namespace Games::Shared
