#pragma once

#include "../sections/UVXReelSceneController.h"
#include "games/bonuses/freegames/FreeGamesPowerHitScene.h"

namespace Games::UmbrvXlo {

// Free games on both sections. Whoever comes from the versus feature is received in one of three ways.
class UVXFreeGamesReelSceneController : public WithReelSections<FreeGamesPowerHitScene> {
 public:
  void Describe(Fields& fields) override;

  void PerformSceneIntro(Ref<IScene> previousScene, const Event<>& transitionFinished) override;
  // The last win is shown before the player goes home.
  void PerformSceneOutro(Ref<IScene> nextScene, const Event<>& transitionFinished) override;

  DelayObject baseVsIntro;               // none of the games has been played yet
  DelayObject freeGamesVsIntro;          // in the middle of them; the win that has led away follows
  DelayObject freeGamesVsLastSpinIntro;  // there are none left, and the game moves on

 private:
  static constexpr std::int64_t allGames = 88;  // what the server says before the first one

  void OnFreeGamesVsIntroFlowComplete(IDelayElement&);
  void OnFreeGamesVsLastSpinIntroFlowComplete(IDelayElement& step);
};

}  // namespace Games::UmbrvXlo
