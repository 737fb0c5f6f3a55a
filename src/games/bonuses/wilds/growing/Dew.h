#pragma once

#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

enum class ExpandDirection { Up, Down };
// How wilds grow: by themselves, across others that come towards them, or into the same cell as they.
enum class ExpandTypes { Normal, Crossing, Overlapping };

// One cell of wilds that grow. It covers the reel while that turns, and says with an arrow where the next one will be.
// Steps of the scene show all that.
class Dew : public Component {
 public:
  void Describe(Fields& fields) override;

  void ActivateOverlay(const std::string& symbol = "");
  void DeactivateOverlay();
  void FadeOut();
  void SlamFadeOut();

  void ActivateArrow(ExpandDirection arrowDirection);
  void FadeInArrow(ExpandDirection expandDirection);
  void SlamArrowFadeIn();
  void ActivateMoon();
  void ActivateSideParticles();
  void StopSideParticles();

  // A wild has come with this spin.
  void Land(const std::string& symbol, ExpandDirection firstExpandDirection);
  void SlamLand();
  // It grows out of this cell, and into its neighbour.
  void ExpandOutwards(ExpandDirection expandDirection, ExpandTypes expandType);
  void SlamExpandingOutward();
  void DataReceivedAfterExpandOutward();
  virtual void ExpandedIn(const std::string& symbol);
  void SlamExpandedIn();

  Event<Dew&> LandComplete, ExpandedOutwardComplete, ExpandedInComplete, SideParticlesDead;

  Ref<SceneObject> overlayParent;
  Ref<SceneObject> expandPartsUp, expandPartsDown;
  Ref<SceneObject> postExpansionMoonGlow;
  Ref<SceneObject> upArrow, downArrow;
  DelayObject activateWy, activateWz;  // a WX looks so already
  DelayObject fadeOut, slamFadeOut;
  DelayObject wxLand, wyLand, wzLand, slamLand;
  DelayObject fadeInUpArrow, fadeOutUpArrow, fadeInDownArrow, fadeOutDownArrow;
  DelayObject expandUp, expandDown, expandUpCrossing, expandDownCrossing, expandUpOverlapping, expandDownOverlapping;
  DelayObject finishExpandWx, finishExpandWy, finishExpandWz;
  DelayObject slamExpand;
  DelayObject sideParticlesOn, sideParticlesOff;

 private:
  void Run(DelayObject& running, const DelayObject& step, void (Dew::*ended)(IDelayElement&));
  static void Slam(const DelayObject& running, const DelayObject& slammed);
  void Cover();
  void Landed(IDelayElement&);
  void ExpandedOutward(IDelayElement&);
  void HasExpandedIn(IDelayElement&);
  void ArrowIsSeen(IDelayElement&) { fadingInArrowDelay = {}; }
  void ParticlesAreDead(IDelayElement&) { SideParticlesDead(*this); }

  std::optional<ExpandDirection> currentArrowDirection;
  DelayObject executingLandDelay, executingExpandOutwardDelay, executingExpandedInDelay, fadingInArrowDelay;
};

}  // namespace Games::Shared
