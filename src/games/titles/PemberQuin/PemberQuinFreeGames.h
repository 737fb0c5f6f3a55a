#pragma once

#include "games/bonuses/jackpotmarks/legacy/LegacyGrommundJackpotSceneController.h"
#include "games/bonuses/kingstacks/KingStackController.h"
#include "games/core/steps/EndedByStop.h"
#include "games/core/steps/TimedStep.h"

namespace Games::PemberQuin {

using namespace Shared;

// The picture that hangs there is sold: for as many times as the multiplier in its win says, in a size for its width.
class DelayedPemberQuinMultiplierAnimation : public EndedByStop<TimedStep> {
 public:
  struct MultiplierObject {
    std::string symbolName;
    Ref<ClipPlayer> animationComponent;
    void Describe(Fields& fields) { fields(NAMED(symbolName, animationComponent)); }
  };
  struct MultiplierAnimation {
    int reelCount = 0;
    Ref<Clip> animation;
    void Describe(Fields& fields) { fields(NAMED(reelCount, animation)); }
  };

  void Describe(Fields& fields) override;

  // Empty when nothing fits.
  std::pair<Ref<ClipPlayer>, Ref<Clip>> FindMultiplierToPlay() const;

  Ref<ISymbolWindowForwarder> symbolWindowForwarder;
  Ref<WinsForwarder> winsForwarder;
  Ref<KingStackController> kingStackController;
  std::vector<MultiplierObject> multiplierObjects;
  std::vector<MultiplierAnimation> multiplierAnimations;

 protected:
  void OnStarted() override;
  Routine DelayForTime() override;
  void Rest() override;

 private:
  void WindowChanged(const SymbolNames& window, bool) { savedSymbolWindow = window; }
  void WinsReceived(const WinList& wins) { savedWins = wins; }

  SymbolNames savedSymbolWindow;
  WinList savedWins;
  Ref<ClipPlayer> activeAnimation;
  Ref<Clip> activeAnimationClip;
};

// Takes the marks of the jackpots off the reels where a picture will hang, or off those that lead to the free games.
class DelayedPemberQuinGMJSymbolFade : public LegacyDelayedGMJOverlayFade {
 public:
  enum class PlayType { Normal, FirstFrame, LastFrame };  // it fades, is there, is gone

  DelayedPemberQuinGMJSymbolFade();
  void Describe(Fields& fields) override;

  PlayType fades = PlayType::Normal;

 protected:
  void Perform() override;
};

// Does nothing, and belongs to scenes all the same.
class WebGL2dRectMaskEnabler : public Component {};

}  // namespace Games::PemberQuin
