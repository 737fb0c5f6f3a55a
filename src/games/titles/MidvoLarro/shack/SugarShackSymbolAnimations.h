#pragma once

#include "engine/animation/ClipPlayer.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/reels/symbols/Symbol.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::MidvoLarro {

// Lights the fires in the sugar shacks on the reels. They smoke until the cleanup.
class SugarShackSymbolAnimations : public Shared::Step, public virtual Shared::ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelContainer, clip, symbolNamesToCheck)); }

  void Play();
  void Stop();
  void Cleanup() override { Stop(); }

  Ref<Shared::ReelContainerBase> reelContainer;
  Ref<Clip> clip;
  std::vector<std::string> symbolNamesToCheck;

 protected:
  void Perform() override;

 private:
  std::vector<Ref<ClipPlayer>> Shacks() const;
};

}  // namespace Games::MidvoLarro
