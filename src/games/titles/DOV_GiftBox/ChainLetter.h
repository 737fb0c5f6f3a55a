#pragma once

#include "games/core/conditions/IConditional.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/IDataForwarder.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/TimedStep.h"

namespace Games::DOV_GiftBox {

using namespace Shared;

// "Send this to your neighbours, or else!" Somebody on the reels gets a chain letter and passes it on to neighbours,
// who do the same. Whoever has got it is wild. Who they are says the server, in their order. The step comes between the
// landing of the reels and the winnings.
class ChainLetter : public TimedStep,
                    public virtual IDataForwarder,
                    public virtual IAllDataForwardedListener,
                    public virtual IConditional {
 public:
  // Without a letter. Whoever speaks of other things keeps silent while it is read.
  bool Passes() const override { return chain.empty(); }
  void Describe(Fields& fields) override;
  void ForwardData(const INetworkData& spinResult) override;
  void AllDataForwarded(const std::string& command) override;

  Ref<ReelContainer> reelContainer;
  std::vector<Ref<SceneObject>> places;  // reel by reel, as many as there are rows
  int rows = 4;
  Ref<SceneObject> sender;                // the first letter comes from there
  std::vector<Ref<SceneObject>> letters;  // one for each of them
  std::string wild = "WD";
  float flightTime = 0.45f, readingTime = 0.3f, bend = 70;
  DelayObject begins;
  DelayObject arrives;  // each time when some have got theirs

 protected:
  Routine DelayForTime() override;
  void Rest() override;

 private:
  struct Reader {
    int reel = 0, row = 0;
    int turn = 0;     // how often the letter has been passed on until then
    int writer = -1;  // from whom it comes
    bool isWild = false;
  };

  Routine Fly(int turn);
  bool HasTurn(int turn) const;
  Ref<SceneObject> PlaceOf(int reader) const;
  void TurnWild(size_t reader);

  std::vector<Reader> chain;
};

}  // namespace Games::DOV_GiftBox
