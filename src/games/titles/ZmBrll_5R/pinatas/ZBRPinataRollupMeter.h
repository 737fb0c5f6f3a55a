#pragma once

#include "games/core/data/IBetInfoForwarder.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/meters/TextMeters.h"

namespace Games::ZmBrll_5R {

using namespace Games::Shared;

// What the player hears while a prize is counted: the more bets it is worth, the grander.
class ZBRPinataRollupAudioController final : public Component {
 public:
  struct ZBRPinataRollup {
    void Describe(Fields& fields) { fields(NAMED(winThreshold, rollup, terminator)); }

    int winThreshold = 0;  // in bets
    Ref<AudioHolder> rollup;
    Ref<AudioHolder> terminator;  // when it has been counted
  };

  void Describe(Fields& fields) override { fields(NAMED(betInfoForwarder, rollups)); }

  void StartRollupAudio(std::int64_t winValue);
  void StopRollupAudio();

  Ref<IBetInfoForwarder> betInfoForwarder;
  std::vector<ZBRPinataRollup> rollups;  // the highest first

 protected:
  void OnStarted() override;

 private:
  void OnBetInfoReceived(const IBetInfo& betInfo) { currentBet = betInfo.TotalWager; }

  std::int64_t currentBet = 0;
  std::optional<ZBRPinataRollup> currentRollup;
};

class ZBRPinataRollupMeter final : public TextRollupMeter {
 public:
  void Describe(Fields& fields) override;
  // A count that is cut short falls silent, too.
  void SetValue(std::int64_t value) override;
  void InterruptReset(bool callDelayFinished) override;

  Ref<ZBRPinataRollupAudioController> rollupAudioController;

 protected:
  Routine Rollup(float rollupDuration) override;
};

}  // namespace Games::ZmBrll_5R
