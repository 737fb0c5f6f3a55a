#pragma once

#include "engine/drawing/Camera.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/effects/ReelSpinTriggers.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/steps/TimedStep.h"

// What the chips need to know of a game whose scenes have reels of their own.
namespace Games::Shared {

// The reels of another scene, which are known from now on.
struct Pick3PotReferenceEventArgs {
  std::vector<Ref<IReelContainer>> newReelContainers;
};

// The reels, cameras and wins of all scenes of the game. Each scene lists its own; the first one to be seen keeps those
// of the others, too.
class Match3BaseGameReferences : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(winsForwarders, reelContainers, cameras)); }

  // Empty as long as the game has none.
  static Ref<Match3BaseGameReferences> Shared();

  // The one that the player sees.
  Ref<IReelContainer> ActiveReelContainer() const;
  std::vector<Ref<IReelContainer>> GetReelContainersInScene(const SceneObject& scene) const;
  Ref<WinsForwarder> GetWinsForwarderInScene(const SceneObject& scene) const;
  void AddReferences(const Match3BaseGameReferences& other);

  Event<Match3BaseGameReferences&, const Pick3PotReferenceEventArgs&> ReferencesMerged;

  std::vector<Ref<WinsForwarder>> winsForwarders;
  std::vector<Ref<IReelContainer>> reelContainers;
  std::vector<Ref<Camera>> cameras;

 protected:
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  bool isStatic = false;
};

// The scene that a component belongs to.
const SceneObject& SceneOf(const Component& component);

// Steps for what the reels do that the player sees.
class Match3ReelEvent : public ReelEventDelay {
 protected:
  void OnStarted() override;
};

// The reels turn longer than usual, because something is coming.
class Match3PrecogDelay : public TimedStep {
 public:
  void Describe(Fields& fields) override { fields(NAMED(precogDuration)); }

  float precogDuration = 3.5f;  // seconds, from the start of the first reel

 protected:
  Routine DelayForTime() override;
  void Rest() override;

 private:
  Ref<ReelContainerBase> held;
};

}  // namespace Games::Shared
