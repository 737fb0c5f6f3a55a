#pragma once

#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/IDataForwarder.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/TimedStep.h"

namespace Games::IvrKss_5R {

using namespace Shared;

// In the free games lips leave a kiss on the glass wherever they land. In the last game all kisses become wilds, one
// after another. Which places they are, and when it is the last game, says the server. The step comes between the
// landing of the reels and the winnings.
class IvorKessaKisses : public TimedStep, public virtual IDataForwarder, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;
  void ForwardData(const INetworkData& networkData) override;
  void AllDataForwarded(const std::string& command) override;

  Ref<ReelContainer> reelContainer;
  std::vector<Ref<SceneObject>> places;  // reel by reel, as many as there are rows
  int rows = 3;
  Ref<SceneObject> kiss;                                                    // is copied to the places
  std::string wild = "WD";                                                  // what a kiss becomes
  std::string comes = "KissComes", waits = "KissWaits", goes = "KissGoes";  // its clips
  float secondsBetweenKisses = 0.15f, secondsBetweenWilds = 0.25f, secondsAfterwards = 0.4f;
  Ref<AudioHolder> smack;
  std::vector<Ref<AudioHolder>> pops;  // one for each wild, higher and higher
  DelayObject lastGame;                // begins with the last spin

 protected:
  Routine DelayForTime() override { return areWild ? BecomeWild() : Land(); }
  void Rest() override;

 private:
  struct Kiss {
    int reel = 0, row = 0;
    Ref<SceneObject> mark;  // on the glass, from the moment when the player sees it
    bool isWild = false;
  };

  Routine Land();
  Routine BecomeWild();
  void Mark(Kiss& kiss, const std::string& clip) const;
  void TurnWild(Kiss& kiss) const;

  std::vector<Kiss> kisses;
  bool areWild = false;
};

}  // namespace Games::IvrKss_5R
