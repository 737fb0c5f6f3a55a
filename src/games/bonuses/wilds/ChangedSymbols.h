#pragma once

#include "ArrivingWilds.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/flow/scenes/OlderWinPresentations.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/reels/Reel.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/TimedStep.h"

namespace Games::Shared {

// Somebody changes what has landed, one symbol after another: a god strikes them with lightning, a cook throws them
// out. First he may look long and hard at one place. The server says where, and what comes instead:
//
//   { "At": [1, 2], "Changes": [{ "Loc": [0, 2], "Symbol": "WD" }] }
//
// Without a place he looks at the first change, and without either the step is over at once. A slam has all of it in
// place, and so has a game that opens: there the scene's AllDataForwardedListenersHolder tells it, after the reels.
class ChangedSymbols : public TimedStep,
                       public virtual IDataForwarder,
                       public virtual IFailableDataForwarder,
                       public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;
  void ForwardData(const INetworkData& data) override;
  void OnDataPathFailed(const std::string& command) override;
  void AllDataForwarded(const std::string& command) override;

  Ref<ReelContainer> reelContainer;
  std::string wild = "WD";   // comes where the server names no symbol
  std::string landsAs;       // what lies there as the reels land, where their strips have what comes
  DelayObject begins, ends;  // run along, and nobody waits for them

  // Goes to the place at which he looks, for as long as its clip.
  Ref<ClipPlayer> look;
  std::string lookClip;

  // What happens to each symbol. It is copied to its place, and gone with the end of its clip.
  Ref<ClipPlayer> strike;
  std::string strikeClip;
  float secondsToChange = 0.15f, secondsBetween = 0.3f, secondsAfterwards = 0.3f;
  std::string arrivalClip;               // of the symbol that comes
  std::vector<Ref<AudioHolder>> sounds;  // one for each, the last one again and again

  // In older games this moves the winners, and has to know those that come.
  Ref<ISymbolAnimationController> symbolAnimationController;

 protected:
  void OnStarted() override;
  void Perform() override;
  Routine DelayForTime() override;
  void Rest() override;

 private:
  struct Change {
    SymbolLocation place;
    std::string symbol;
  };

  void SymbolSpawned(const SymbolSpawnEventArgs& spawned);
  bool PutAt(const Ref<ClipPlayer>& thing, const SymbolLocation& place) const;
  void StrikeNext();
  void ChangeNext();

  std::optional<SymbolLocation> toldPlace, place;
  std::vector<Change> told, left;  // by the reply, and of this spin
  std::vector<Ref<SceneObject>> strikes;
};

}  // namespace Games::Shared
