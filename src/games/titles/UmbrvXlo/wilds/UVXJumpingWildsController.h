#pragma once

#include "../UVXJumpingWildsDataForwarder.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/media/AudioHolder.h"

namespace Games::UmbrvXlo {

using namespace Shared;

// A wild that lies over one place of the reels. It is the object itself that is switched on and off.
class LandingWildObject : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(WWSymbolObjectAnimation, multiplierAnimations)); }

  // Shows it with the sign for a multiplier of two or more. Tells which sign that is.
  Ref<ClipPlayer> Show(const Ref<Clip>& clip, int multiplier);
  void Hide();

  Ref<ClipPlayer> WWSymbolObjectAnimation;
  std::vector<Ref<ClipPlayer>> multiplierAnimations;  // from the one that pays twice on
};

// Wilds that jump from one section into the other. Where they land they stay until the next spin, and one that lands on
// another multiplies. All scenes of the game share them.
class UVXJumpingWildsController : public Component, public virtual IAllDataForwardedListener {
 public:
  using ReelSection = UVXConstants::ReelSection;

  // Empty while no scene has them.
  static Ref<UVXJumpingWildsController> Instance() { return instance; }

  void Describe(Fields& fields) override;

  // Lets one jump, and says how many seconds that takes.
  float PlayJumpingWilds(ReelSection sectionToJumpFrom, int startingLocation, int finalLocation, int multiplierValue);
  // It has landed there already, without a sound.
  void ShowJumpingWildsInFinalPosition(ReelSection sectionToLandOn, int finalLocation, int multiplierValue);
  void ShowJumpingWildsInFinalPosition(const IJumpingWildDataParameters& jumps);
  void HideJumpingWilds();
  // The next landing sounds like the first one.
  void ResetCurrentLandedIndex();
  // When the game opens, what has jumped in the last spin is there.
  void AllDataForwarded(const std::string& command) override;

  Event<int, int, ReelSection> OnJumpingWildLanded;  // reel, row and section

  Ref<Clip> WWGoldGlowAnim, MultiplierInAnim;
  // One for each location. Those that jump have a player with the ways that they can take: "JumpingWilds_R5" leads five
  // columns to the right.
  std::vector<Ref<SceneObject>> JumpingZoziduWilds, JumpingDuvodWilds;
  std::vector<Ref<LandingWildObject>> ZoziduLandingWilds, DuvodLandingWilds;
  Ref<AudioHolder> jumpAudioClip, wildLandedOnWildAudioClip;
  std::vector<Ref<AudioHolder>> wildLandedAudioClips, multiplierAudioClips;
  Ref<UVXJumpingWildsDataForwarder> baseGameDataForwarder;

 protected:
  void OnCreated() override { instance = this; }
  void OnStarted() override;

 private:
  static constexpr const char* jumpAnimPrefix = "JumpingWilds_";
  static inline Ref<UVXJumpingWildsController> instance;

  Routine WaitForAnimationFinished(Ref<SceneObject> jumper, ReelSection landingSection, int endingLocation,
                                   float animationTime, int multiplier);
  // False when one has landed there already.
  bool Land(ReelSection section, int location, int multiplier);
  void PlayLandingSound(ReelSection section, int location, int multiplier);
  void OnBaseGameDataReceived(const IJumpingWildDataParameters& data) { baseGameJumpingWildsData = data; }

  std::optional<IJumpingWildDataParameters> baseGameJumpingWildsData;
  size_t currentLandedIndex = 0;
  std::array<bool, 8> hasJumpingWildlanded{};  // in each column of both sections
};

}  // namespace Games::UmbrvXlo
