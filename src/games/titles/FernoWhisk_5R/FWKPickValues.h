#pragma once

#include "ForwardedNumber.h"
#include "games/bonuses/picks/buttons/PickButton.h"
#include "games/bonuses/picks/cycles/PickDisplays.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/meters/TextMeters.h"

// What comes to light behind a pick.
namespace Games::FernoWhisk_5R {

using namespace Shared;

// The sheet over the last lot. It comes off whether it is touched or pulled, wherever the finger lets go.
class FWKSheet : public PickButtonPresentation {
 public:
  void OnColliderUp() override { OnColliderClick(); }
};

// The coins in a box. A fat purse climbs in several steps: is there more? There is.
class FWKPauseTeaseRollupMeter : public TextRollupMeter {
 public:
  void Describe(Fields& fields) override;

  void SetFinalDisplayValue(std::int64_t finalBaseValue, std::int64_t betMultiplier, int initiations);
  void InterruptReset(bool callDelayFinished) override;

  float timeBetweenRollups = 0.25f;
  Ref<AudioHolder> rollupSound;       // as long as it climbs
  Ref<AudioHolder> rollupTerminator;  // there it is

 protected:
  Routine Rollup(float rollupDuration) override;

 private:
  std::int64_t FinalValue() const { return finalWinBaseValue * creditsPerLine * bonusInitiations; }
  int Steps() const;
  Routine Tease();

  std::int64_t finalWinBaseValue = 0;
  std::int64_t creditsPerLine = 1;
  int bonusInitiations = 1;
};

// Writes the coins of the boxes. Where the player picks how many gems he may have, it shows the picture of so many.
class FWKLongPickValueDisplay : public LongPickValueDisplay {
 public:
  enum class BonusPickType { BonusChoice, FreeGamesChoice, WheelBonusChoice, GemPick, WheelSubBonus };

  void Describe(Fields& fields) override;

  Ref<GenericDataForwarder> creditsPerLineForwarder;
  Ref<GenericDataForwarder> bonusInitiationsForwarder;
  BonusPickType pickType = BonusPickType::BonusChoice;

 protected:
  void OnStarted() override;

  std::string GetTextForPick(int pickIndex, const std::int64_t& pickInfo) const override;
  void UpdateTextAreas(const Picks& pickData) override;

 private:
  ForwardedNumber<std::int64_t> creditsPerLine{1};
  ForwardedNumber<int> bonusInitiations{1};
};

}  // namespace Games::FernoWhisk_5R
