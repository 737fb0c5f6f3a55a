#pragma once

#include "NudgeReelController.h"
#include "games/core/flow/scenes/OlderWinPresentations.h"
#include "games/core/media/GameLayerAudioPlayer.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Lets the reels that have landed slip to where they end, with a sound, and with symbols that move. What comes after it
// finds the final window. The player who is in a hurry sees that at once.
class DelayedReelNudge : public Step {
 public:
  void Describe(Fields& fields) override;

  bool waitForSound = false;
  bool waitForSymbolAnimation = false;
  bool slamAudio = false;            // the sound ends with the step
  bool slamSymbolAnimation = false;  // and so do the symbols
  float nudgeSpeed = 0.25f;          // of the clips that turn the reels
  Ref<NudgeReelController> reelController;
  Ref<ISymbolAnimationController> symbolAnimationController;
  std::vector<Ref<NudgeReel>> reels;  // by their numbers
  GameLayerAudioPlayer nudgeAudio;

 protected:
  void OnCreated() override { nudgeAudio.Load(); }
  void OnDestroyed() override { nudgeAudio.Unload(); }
  void Perform() override;
  void Rest() override;

  virtual void OnReelNudgeComplete(int reelIndex);
  virtual void RegisterNudgeEvents();
  virtual void UnregisterNudgeEvents();
  // Ends the step when nothing is left to wait for.
  virtual bool TryFinish();
  // These two tell how many seconds it takes, or -1 when there is nothing to see or hear.
  virtual float PlaySymbolAnimations();
  virtual float PlayNudgeAudio();
  virtual bool PlayNudge();  // whether a reel slips
  virtual void CleanupSymbolAnimations();
  virtual void CleanupReelNudge();
  virtual void CleanupNudgeAudio();

 private:
  Routine WaitForSymbolAnimationAndSound(float symbols, float sound);
  bool SomeReelNudges() const;

  bool isRunning = false;
  std::map<int, std::vector<Ref<INudgeSymbol>>> nudgingSymbols;
  std::map<int, bool> nudgingReels;  // whether it still does
  bool symbolAnimationComplete = false, reelNudgeComplete = false, nudgeAudioComplete = false;
};

}  // namespace Games::Shared
