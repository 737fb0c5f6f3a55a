#pragma once

#include "Dew.h"
#include "DewDataForwarder.h"

namespace Games::Shared {

// Wilds that grow together on one reel, with a cell for each of its rows. It says which cell lands, which one grows,
// and into which.
class DewSetController : public Object {
 public:
  // Makes the cells, from the top row down.
  void Begin(const std::vector<Ref<SceneObject>>& dewParents, const Dew& dewTemplate, const IDewSet& initialDewData);
  // Takes the cells away, at once.
  void DeleteSet();

  const IDewSet& DewData() const { return dewData; }
  // What the reply says of them. They show it with PresentData.
  void SetDewData(const IDewSet& data);
  void PresentData();
  // Something will be shown, and PresentationComplete comes.
  bool WillPresent() const { return isGrowing || landsWithReel; }

  // Shows where they will grow next.
  void ActivateArrow();
  void ActivateSideParticles();
  void StayAsTheyAre();
  // All reels turn: they grow, or leave with their reel.
  void HandleNewSpin(ExpandTypes expandType);
  // Their reel has stopped.
  void PresentInitialLand();

  void SlamInProgressPresentation();
  void SlamExpandingOutward();
  void SlamExpandedIn();

  void FadeOverlay(int row);
  void SlamFadeOverlay(int row);
  void SetOverlaysActive(bool active);
  void HideOverlay(int row);

  Event<DewSetController&> PresentationComplete;
  Event<DewSetController&, int> StartingPostExpansionFlow;  // with the row that is added

 private:
  Ref<Dew> At(int row) const;
  static ExpandDirection DirectionOf(const IDewSet& set);
  void Leave();
  void OnLandComplete(Dew& dew);
  void OnExpandedOutwardComplete(Dew& dew);
  void OnExpandedInComplete(Dew& dew);
  void OnSideParticlesDead(Dew& dew);

  std::vector<Ref<Dew>> dewObjects;  // by row
  IDewSet dewData;
  Ref<Dew> latestArrowContainer;  // from where they grow next
  Ref<Dew> dewLanded, dewExpandingOutward, dewExpandedIn;
  Ref<Dew> waitsForData;  // has grown, but nobody has said what comes
  int sideParticlesDying = 0;
  bool waitingOnData = false;
  bool isGrowing = false;
  bool landsWithReel = false;
};

}  // namespace Games::Shared
