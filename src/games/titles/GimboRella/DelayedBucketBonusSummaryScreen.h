/*
 * Declares a summary step that is both a receiver of bonus data and an element of the flow: the
 * data fills bonusMultiplier and totalBonusWin, and the step later shows them. The data must
 * therefore arrive before the step runs, or it shows a win of 0 at 1x.
 */
#pragma once

#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/steps/DelayObject.h"

namespace Games::GimboRella {

using namespace Shared;

// The total of all buckets. Where crabs multiply it, it is counted up: 1x, 2x, 3x.
class DelayedBucketBonusSummaryScreen final : public GenericDataForwarderBase, public virtual IDelayElement {
 public:
  // Both names serve as keys: DataPieces files the values under them and InvokeDataReceived
  // fetches them by the same names.
  static constexpr char MULTIPLIER_NAME[] = "Multiplier";
  static constexpr char BONUS_WIN_NAME[] = "TotalBonusWin";

  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  Ref<SceneObject> defaultSummaryScreenObject, multiplierSummaryScreenObject;
  Ref<Label> defaultTotalText, multiplierTotalText, preMultipliedWinText, multiplierText;
  float timeBeforeIncrementBegin = 0.5f;             // in seconds
  float timeBetweenMultIncrement = 0.25f;            // likewise
  std::vector<DelayObject> onMultiplierTextUpdated;  // for 1x, 2x, and so on
  std::string multiplierDataPath = "BucketBonusParameters\\Mult";
  std::string totalBonusWinPath = "Winnings\\Total";

 protected:
  std::vector<DataPiece>& DataPieces() override;
  void InvokeDataReceived(const ForwarderData& received) override;

 private:
  Routine CountUp();
  void Show(std::int64_t multiplier, std::int64_t win);
  void PlayUpdate(int multiplier);
  // Whole-number division, so a remainder is lost; a multiplier of 0 or less gives 0 and avoids
  // dividing by zero.
  std::int64_t PreMultipliedWin() const { return bonusMultiplier > 0 ? totalBonusWin / bonusMultiplier : 0; }

  int bonusMultiplier = 1;
  std::int64_t totalBonusWin = 0;
  std::vector<DataPiece> dataPieces;
  // The update played last, kept so that InterruptReset can end it.
  DelayObject currentTextUpdate;
  DelayCallback waiting;
};

}  // namespace Games::GimboRella
