#pragma once

#include "games/core/anticipation/IAnticipationPattern.h"
#include "games/core/anticipation/legacy/AnticipationIncreaseSpinTime.h"
#include "games/core/anticipation/legacy/AnticipationSmartAnimation.h"
#include "games/core/anticipation/legacy/AnticipationSounds.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/steps/DelayObject.h"

// Surfboards lead to the waves, but only from the first reel on. Without one there nobody has to wait for another.
namespace Games::Pellucine {

using namespace Shared;

// Lets the next reel run on that may bring one, with a sound of its own, while the music draws back.
class PLCAnticipationReelSpinTimeWithSound : public AnticipationIncreaseSpinTime {
 public:
  void Describe(Fields& fields) override;

  // Whether the first reel shows it, or will.
  bool CheckForB1Symbol() const;
  bool CheckForBonusSymbol(int reel) const;

  std::vector<DelayObject> anticipationSound;  // by reel
  DelayObject fadeOutReelSpinMusic;
  Ref<SymbolWindowForwarder> symbolWindowForwarder;
  std::string RequiredSymbol;
  float increasedSpinTimeFinal = 3;  // for the fifth reel and those behind it

 protected:
  void AnticipationCleared() override;
  void EligibleReelProcess(const AnticipationStatus& status) override;
  void ReelSlammed(int reel) override;
  Routine ReleaseReel() override;

 private:
  bool musicFaded = false;
};

// What both of these ask: the controller above, or the window itself.
template <class Base>
class FromTheFirstReel : public Base {
 public:
  void Describe(Fields& fields) override {
    Base::Describe(fields);
    fields(NAMED(anticipationReelController, symbolWindowForwarder));
  }

  Ref<PLCAnticipationReelSpinTimeWithSound> anticipationReelController;
  Ref<SymbolWindowForwarder> symbolWindowForwarder;

 protected:
  bool HasBegun() const {
    if (anticipationReelController) return anticipationReelController->CheckForB1Symbol();
    const SymbolNames window = symbolWindowForwarder ? symbolWindowForwarder->SymbolWindow() : SymbolNames();
    return !window.empty() && std::ranges::count(window.front(), "B1") > 0;
  }
};

// One that comes to nothing sounds otherwise, and leaves the floor to another near win.
class PLCAnticipationSmartSoundController : public FromTheFirstReel<AnticipationSmartSound> {
 public:
  void Describe(Fields& fields) override;

  std::vector<SmartSound> smartSoundsScatter;
  Ref<IAnticipationPattern> gvrPattern;  // that other one

 protected:
  void LoadSmartSounds(int possibleReelHits) override;
  void UnloadSmartSounds(int possibleReelHits) override;
  void EligibleReelFinished(const AnticipationStatus& status) override;
};

// One that comes to nothing lies still.
class PLCAnticipationSmartAnimationController : public FromTheFirstReel<AnticipationSmartAnimation> {
 protected:
  bool PlaySymbolAnimation(const AnticipationStatus& status, const Ref<Symbol>& symbol) override {
    return HasBegun() && FromTheFirstReel::PlaySymbolAnimation(status, symbol);
  }
};

}  // namespace Games::Pellucine
