#pragma once

#include "LegacyGrommundJackpotOverlayController.h"
#include "games/bonuses/jackpotmarks/JackpotCelebration.h"
#include "games/bonuses/jackpotmarks/MarkFade.h"
#include "games/core/steps/ICleanup.h"

namespace Games::Shared {

class LegacyGrommundJackpotCelebrationController : public JackpotCelebration {
 public:
  void Describe(Fields& fields) override;

  Ref<LegacyGrommundJackpotManager> legacyGrommundJackpotManager;

 protected:
  void OnCreated() override;

 private:
  void StopHandler() { Stop(); }

  const Owned<SpinMoments> spin = Make<SpinMoments>();
};

// The jackpots on the reels of the open game. Hands their data on as they come from the server, when they are about the
// scene that it serves. Whoever hears of a reply in that scene finds them there.
class LegacyGrommundJackpotSceneController : public Component {
 public:
  void Describe(Fields& fields) override;

  void UpdateData(const INetworkData& message);
  // Empty when the game has none.
  static Ref<LegacyGrommundJackpotSceneController> Instance() { return instance; }

  Ref<LegacyGrommundJackpotOverlayController> overlayController;
  Ref<LegacyGrommundJackpotCelebrationController> celebrationController;
  Ref<LegacyGrommundJackpotDataForwarder> dataForwarder;
  std::string locationToFilter;  // the scene, or the game where the server names no scene

 protected:
  void OnCreated() override;
  virtual void ProcessLastSpin(const INetworkData& spin) { dataForwarder->UpdateData(spin); }
  virtual void ProcessResult(const INetworkData& spin) { dataForwarder->UpdateData(spin); }
  virtual bool LocationIsApplicable(const INetworkData& location) const;

 private:
  static inline Ref<LegacyGrommundJackpotSceneController> instance;
};

// Steps of a game's flows

// Celebrates a jackpot among the wins.
class LegacyGrommundJackpotWinCycleController : public Step, public virtual ICleanup {
 public:
  void Cleanup() override;

 protected:
  void Perform() override;
};

// Shows the lights around the reels at once.
class LegacyDelayedActivateGMJOutline : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(celebrationController)); }

  Ref<LegacyGrommundJackpotCelebrationController> celebrationController;

 protected:
  void Perform() override;
};

// Ends the celebration, and waits until it is over.
class LegacyDelayedFadeGMJFX : public TimedStep {
 public:
  void Describe(Fields& fields) override { fields(NAMED(celebrationController)); }

  Ref<LegacyGrommundJackpotCelebrationController> celebrationController;

 protected:
  Routine DelayForTime() override;
  void Rest() override;
};

class LegacyDelayedGMJOverlayAction : public Step {
 public:
  enum class Action { StopLoopAnimations };

  void Describe(Fields& fields) override { fields(NAMED(overlayController, action)); }

  Ref<LegacyGrommundJackpotOverlayController> overlayController;
  Action action = Action::StopLoopAnimations;

 protected:
  void Perform() override;
};

// Fades the marks that lie on some reels, all with one clip. At its beginning they are seen, at its end they are gone.
class LegacyDelayedGMJOverlayFade : public MarkFade {
 public:
  struct GrommundJackpotOverlayReference {
    std::string level;
    Ref<ClipPlayer> overlay;
    void Describe(Fields& fields) {
      fields(NAMED(level, overlay));
      fields.Formerly("symbol", overlay);
    }
  };

  void Describe(Fields& fields) override;

  Ref<LegacyGrommundJackpotDataForwarder> gmjDataForwarder;
  Ref<Clip> fadeAnimation;
  Ref<ClipPlayer> triggerOverlay;
  std::vector<GrommundJackpotOverlayReference> gmjOverlays;

 protected:
  std::vector<int> Reels() const override;  // those with a mark
  float Fade(int reel) override;
  void Rest() override;

 private:
  Ref<ClipPlayer> MarkOn(int reel) const;

  std::vector<Ref<ClipPlayer>> animatingOverlays;
};

}  // namespace Games::Shared
