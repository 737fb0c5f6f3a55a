#pragma once

#include "AmbelLithDeluxeData.h"
#include "games/bonuses/kingstacks/KingStackController.h"

namespace Games::AmblLth_5R {

// A spin that leads to a fitting tells of the stack as it is after that. This one also knows how the reels land: near
// wins look at that.
class AmbelLithKingStackController : public KingStackController {
 public:
  void Describe(Fields& fields) override;
  void AllDataForwarded(const std::string& command) override;

  Ref<ReelStopsDataForwarder> reelStopsForwarder;
  Ref<AmbelLithDeluxeDataForwarder> ksdDataForwarder;

 protected:
  void OnCreated() override;
  void EvaluateKingStacks() override;

 private:
  void KsdDataForwarderOnDataReceived(const KingStackDeluxeData& data) { ksdData.CopyData(data); }

  KingStackDeluxeData ksdData;
  SymbolNames initialSymbolWindow;
  std::optional<ForwarderData> kingStackForwarderData;  // of the reply that is being read
};

}  // namespace Games::AmblLth_5R
