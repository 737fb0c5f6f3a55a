/*
 * Receives the player into the free games scene and sees him out. An arrival from the scene named
 * VSFeature is sent by freeGamesRemaining to one of three delay actions, which all lead to
 * OnTransitionInFlowComplete. Arrivals from elsewhere go to the base class.
 */
#include "UVXFreeGamesReelSceneController.h"

namespace Games::UmbrvXlo {

static const Registered<UVXFreeGamesReelSceneController> registeredUVXFreeGamesReelSceneController;

void UVXFreeGamesReelSceneController::Describe(Fields& fields) {
  WithReelSections::Describe(fields);
  fields(NAMED(baseVsIntro, freeGamesVsIntro, freeGamesVsLastSpinIntro));
}

void UVXFreeGamesReelSceneController::PerformSceneIntro(Ref<IScene> previousScene, const Event<>& transitionFinished) {
  if (!previousScene || previousScene->SceneName() != "VSFeature") {
    return WithReelSections::PerformSceneIntro(previousScene, transitionFinished);
  }
  using Self = UVXFreeGamesReelSceneController;
  // The base intro is not called on this path, so the callback is stored here, before an action
  // starts that leads to OnTransitionInFlowComplete.
  transitionFlowCompleteHandler = transitionFinished;
  // With 88 remaining baseVsIntro runs, with 87 down to 1 freeGamesVsIntro, and with 0
  // freeGamesVsLastSpinIntro.
  if (freeGamesRemaining == allGames) {
    baseVsIntro->PerformDelayAction({this, &Self::OnTransitionInFlowComplete});
  } else if (freeGamesRemaining != 0) {
    freeGamesVsIntro->PerformDelayAction({this, &Self::OnFreeGamesVsIntroFlowComplete});
  } else {
    freeGamesVsLastSpinIntro->PerformDelayAction({this, &Self::OnFreeGamesVsLastSpinIntroFlowComplete});
  }
}

void UVXFreeGamesReelSceneController::OnFreeGamesVsIntroFlowComplete(IDelayElement&) {
  winCycleFlow->PerformDelayAction({this, &UVXFreeGamesReelSceneController::OnTransitionInFlowComplete});
}

// He comes only to see what they have paid. Another spin would cost him a bet.
void UVXFreeGamesReelSceneController::OnFreeGamesVsLastSpinIntroFlowComplete(IDelayElement& step) {
  // The flag is up only while the transition completes, and down again before the finish is
  // announced.
  playCurrentlyExecuting = true;
  OnTransitionInFlowComplete(step);
  playCurrentlyExecuting = false;
  InvokeAllPlayElementsFinished();
}

void UVXFreeGamesReelSceneController::PerformSceneOutro(Ref<IScene> nextScene, const Event<>& transitionFinished) {
  // Set ahead of the base outro, which starts the transition. A null next scene gives false.
  performWinCycleBeforeTransition = nextScene && nextScene->SceneName().find("Base") != std::string::npos;
  WithReelSections::PerformSceneOutro(nextScene, transitionFinished);
}

}  // namespace Games::UmbrvXlo
