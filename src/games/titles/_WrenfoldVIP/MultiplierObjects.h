#pragma once

#include "games/bonuses/freegames/MultiplierController.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/media/GameLayerAudioPlayer.h"
#include "games/core/media/animation/AnimatorEvents.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"

namespace Games::_WrenfoldVIP {

// One of the guests, who stands for a multiplier. An animator lets him come, wait, cheer and go.
class MultiplierController : public Component, public virtual Shared::IAnimatorStateHandler {
 public:
  // Its parameters and states.
  static constexpr const char* WINNING_BOOL = "WinPlaying";
  static constexpr const char* START_WIN_TRIGGER = "StartWin";
  static constexpr const char* FINISHED_TRIGGER = "MultiplierFinished";
  static constexpr const char* SLAM_INTRO_TRIGGER = "SlamIntro";
  static constexpr const char* INTRO_STATE = "Multiplier_Intro";
  static constexpr const char* LOOP_STATE = "Multiplier_Loop";
  static constexpr const char* FINISHED_STATE = "Finished";

  void Describe(Fields& fields) override;

  bool IsShowing() const { return Owner().ActiveInScene(); }
  // Told once, when he is there, or gone.
  void PlayIntro(const Event<>& callback);
  void PlayOutro(const Event<>& callback);
  void SetWinning(bool winning);
  // There or gone at once. Nobody is told.
  void InterruptReset(bool show);

  virtual void LoadAudio();
  virtual void UnloadAudio();

  void OnStateEnter(Animator& animator, const Animator::StateInfo& state) override;
  void OnStateExit(Animator& animator, const Animator::StateInfo& state) override;

  int multiplier = 0;
  Ref<Animator> animator;
  Ref<SceneObject> effects;
  Shared::GameLayerAudioPlayer introAudio;
  Shared::GameLayerAudioPlayer introAudioDing;
  float introDingDelay = 1;  // in seconds

 protected:
  void OnDestroyed() override { UnloadAudio(); }

 private:
  void Show(bool show, bool playAudio, float scale);
  Routine PlayIntroAudio();

  bool allowIntroAudio = false;
  Event<> introDelayFinished;
  Event<> outroDelayFinished;
};

// Lets the right guest stand beside the reels: the last one goes before the next one comes.
class AnimatingMultiplierDisplay : public Shared::Step, public virtual Shared::IMultiplierDisplayElement {
 public:
  void Describe(Fields& fields) override;

  void SetMultiplier(int value) override { multiplier = value; }
  void InterruptReset(bool callDelayFinished) override {
    sameMultiplierDelay->InterruptReset(callDelayFinished);
    Step::InterruptReset(callDelayFinished);
  }

  std::vector<Ref<MultiplierController>> multipliers;
  Ref<SceneObject> lightObject;             // on while somebody stands there
  Shared::DelayObject sameMultiplierDelay;  // is seen with each game

 protected:
  void OnStarted() override;
  void Perform() override;
  void Rest() override;

 private:
  int FindMultiplierDisplayIndex(int value) const;
  void SetDisplayingIndex(int index);
  void PlayShowingOutro();
  void PlayIntro();
  void IntroComplete();

  int multiplier = 0;
  int displayingMultiplier = -1;
  int displayingIndex = -1;
  bool isChanging = false;
};

// He cheers while the player sees what has been won.
class WinningMultiplierDisplay : public Shared::Step, public virtual Shared::ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(playWinAnimation, winsForwarder, multipliers)); }
  void Cleanup() override { Show(false); }

  bool playWinAnimation = true;
  Ref<Shared::WinsForwarder> winsForwarder;
  std::vector<Ref<MultiplierController>> multipliers;

 protected:
  void OnStarted() override { winsForwarder->ForwardWins.Add(this, &WinningMultiplierDisplay::WinsForwarded); }
  void Perform() override;

 private:
  void WinsForwarded(const Shared::WinList& wins);
  void Show(bool winning) const;

  bool hasWin = false;
};

// Sets a display to a multiplier, whatever the game pays: 0 when it is over.
class DelayedForceMultiplier : public Shared::Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(multiplierDisplayElement, forcedMultiplier)); }

  Ref<Shared::IMultiplierDisplayElement> multiplierDisplayElement;
  int forcedMultiplier = 0;

 protected:
  void Perform() override;
};

}  // namespace Games::_WrenfoldVIP
