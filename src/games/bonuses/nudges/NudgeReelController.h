#pragma once

#include <map>

#include "NudgeReel.h"
#include "NudgeSymbol.h"
#include "games/core/conditions/IConditional.h"
#include "games/core/legacyreels/LegacyReelContainer.h"
#include "games/core/reels/ReelController.h"

namespace Games::Shared {

// Lets the reels land somewhere else than where they stop in the end. The server tells both with the same reply; where
// it tells only one place, nothing slips. When the game opens the reels stand where they have ended.
class NudgeReelController : public ReelController {
 public:
  void Describe(Fields& fields) override;
  void AllDataForwarded(const std::string& command) override;

  // By how far each of these reels has to slip, the short way round its strip. Others are left out.
  virtual std::map<int, int> GetNudgeDistances(const std::vector<Ref<NudgeReel>>& nudgeReels) const;
  // What they show and what moves by itself then, from the top.
  virtual std::map<int, std::vector<Ref<INudgeSymbol>>> GetNudgingSymbols() const;

  bool IsReelNudging(int index) const;
  int NudgeDistance(int index) const;  // 0 for a reel that stays
  // The reels have landed, and some of them have still to slip.
  bool NudgeIsDue() const { return !WillLand() && preNudgeReelStops != postNudgeReelStops; }
  // From here on the reels stand where they end.
  void UpdateReelStopsPostNudge();

  Ref<ReelStopsDataForwarder> nudgeStopsDataForwarder;  // where they land first

 protected:
  void OnCreated() override;
  void OnReelStopsReceived(const std::vector<int>& reelStops) override;
  void OnPreNudgeStopsReceived(const std::vector<int>& reelStops);

  std::vector<int> preNudgeReelStops, postNudgeReelStops;
  bool receviedPreNudgeStops = false;  // with the reply that is being forwarded

 private:
  int NudgeDistance(int index, int stripLength) const;
};

// Passes while reels have landed from where they have still to slip.
class NudgeIsDueCondition : public Component, public virtual IConditional {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelController)); }
  bool Passes() const override { return reelController && reelController->NudgeIsDue(); }

  Ref<NudgeReelController> reelController;
};

}  // namespace Games::Shared
