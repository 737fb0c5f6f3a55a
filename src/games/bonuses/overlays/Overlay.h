#pragma once

#include "games/core/media/sprites/SpriteSequencePlayer.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// What lies over a symbol for one spin: an orb, a chip, a jackpot's mark. It comes and goes with flows of its own, and
// a pool keeps it in between.
class Overlay : public Component {
 public:
  void Describe(Fields& fields) override;

  // Lays it over the symbol and plays how it arrives. Instantly means that it has been there all the time; on a slammed
  // reel it makes less of its arrival.
  virtual void OnSpawn(SceneObject& symbol, const std::string& overlayName, bool instant, bool slammed);
  // Plays how it leaves. Where nobody sees it, it is gone at once.
  virtual void OnRemoval(bool instant);
  // Is gone now, if it is about to leave.
  void EndRemoval();

  Ref<SpriteSequencePlayer> GetSpriteSequencePlayer() const { return spriteSequencePlayer; }
  const std::string& OverlayName() const { return overlayName; }

  Event<Overlay&> OnRemovalStart;
  Event<Overlay&> OnRemovalComplete;

  bool preserveScale = false;
  glm::vec3 overlayLocalPosition{0, 0, 5};
  DelayObject onSpawnFlow;
  DelayObject onSpawnSlammedFlow;  // without one it arrives as always
  DelayObject onRemovalFlow;
  DelayObject onSpawnInstantFlow;
  Ref<SpriteSequencePlayer> spriteSequencePlayer;

 protected:
  void OnCreated() override;
  void OnDisabled() override;

  // Where it lies, as seen from the symbol.
  virtual glm::vec3 PlaceOnSymbol() const { return overlayLocalPosition; }
  // How it arrives.
  virtual const DelayObject& SpawnFlow(bool slammed) const { return slammed ? onSpawnSlammedFlow : onSpawnFlow; }
  virtual void OnSpawnFlowFinished(IDelayElement&);
  virtual void OnRemovalFlowFinished(IDelayElement&);
  void SendOnRemovalStart() { OnRemovalStart(*this); }
  void SendOnRemovalComplete() { OnRemovalComplete(*this); }

  bool spawnInProgress = false;
  bool removalInProgress = false;
  DelayObject currentSpawnFlow;

 private:
  std::string overlayName;
};

}  // namespace Games::Shared
