#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/media/scenes/SpriteColors.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"
#include "games/core/messages/MessageCycleManager.h"
#include "games/core/steps/ICleanup.h"

// What tells of a multiplier, and two small things beside the reels.
namespace Games::MazzoRin {

// The greatest one with which a win of the spin was paid, or 1.
std::int64_t GreatestMultiplier(const Shared::WinList& wins);

// Whether there was one. Some things happen only with the odd ones, or the even ones.
class MultiplierActiveConditional : public Shared::ConditionalBase {
 public:
  enum class ActiveTypeCheck { Active, ActiveAndOdd, ActiveAndEven };

  void Describe(Fields& fields) override { fields(NAMED(winsForwarder, activeTypeCheck)); }

  Ref<Shared::WinsForwarder> winsForwarder;
  ActiveTypeCheck activeTypeCheck = ActiveTypeCheck::Active;

 protected:
  void OnStarted() override { winsForwarder->ForwardWins.Add(this, &MultiplierActiveConditional::WinsForwarded); }

 private:
  void WinsForwarded(const Shared::WinList& wins);
};

// Writes it into texts, each of which says "{0}" where it belongs.
class DelayedUpdateMultiplierText : public Shared::Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(textComponents, winsForwarder)); }

  std::vector<Ref<Label>> textComponents;
  Ref<Shared::WinsForwarder> winsForwarder;

 protected:
  void OnStarted() override;
  void Perform() override;

 private:
  std::vector<std::string> originalFormatting;
  std::int64_t multiplerValue = 1;
};

// A message that tells of it goes when it holds no longer.
class DelayedCleanUpMultiplierMessage : public Shared::Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(cycleManager, indexToLookFor)); }

  Ref<Shared::MessageCycleManager> cycleManager;
  int indexToLookFor = 0;

 protected:
  void Perform() override;
};

// Whoever is touched too often becomes annoyed, and from then on nobody knows.
class MZRSymbolTouchSoundDelay : public Shared::Step, public virtual Shared::ICleanup {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(touchSound, annoyedSound, annoyedTouchCount, stopSoundsOnCleanup));
  }
  void Cleanup() override;

  Ref<Shared::AudioHolder> touchSound;
  Ref<Shared::AudioHolder> annoyedSound;
  int annoyedTouchCount = 3;
  bool stopSoundsOnCleanup = false;

 protected:
  void Perform() override;

 private:
  int touchCount = 0;
};

// Lights beside a jackpot go out or on again, as long as it can be won at all.
class MZRDelayedDimFLPOverlays : public Shared::Step {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(overlay1, overlay2, overlayFlame1, overlayFlame2, progressiveAvailableCondition, dim));
  }

  Ref<Shared::SpriteDimEffect> overlay1, overlay2;
  Ref<Shared::SpriteDimEffect> overlayFlame1, overlayFlame2;  // with a flip-book beside it
  Ref<Shared::IConditional> progressiveAvailableCondition;
  bool dim = false;

 protected:
  void Perform() override;
};

}  // namespace Games::MazzoRin
