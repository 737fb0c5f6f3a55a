#pragma once

#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/steps/Step.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

// Tells the win meter what to count next, where that is not simply the win of the spin: the scatters first, and the
// feature after them. The shown balance lags behind by what is yet to be counted.
class DelayedSetRollupValuesBase : public Step {
 public:
  void Describe(Fields& fields) override;

  void SetSpinWinnings(double coins) { spinData.SpinWinnings = coins; }
  void SetTotalWinnings(double coins) { spinData.TotalWinnings = coins; }

  bool rollFromSpinToTotal = false;  // the meter goes on from this win to the total
  bool useCoinWithholding = true;
  bool freePlay = false;
  bool useExternalPropertySets = false;  // somebody has set the amounts already

 protected:
  void Perform() override;

  virtual double CoinsOtherThanWin() const = 0;
  // False when there is nothing to tell.
  virtual bool SetCustomRollupAmount() = 0;

  Integration::CabinetInterface::SpinResult spinData;
};

// The amounts are values of the reply by their names, or one of the wins and the total.
class DelayedSetRollupValues : public DelayedSetRollupValuesBase {
 public:
  void Describe(Fields& fields) override;

  Ref<GenericDataForwarderBase> customValuesForwarder;
  std::string spinWinningsName;
  std::string totalWinningsName;
  Ref<WinsForwarder> winsForwarder;
  std::string winName;  // or a part of it; the first win that has it counts
  Ref<TotalWinSenderBase> totalWinForwarder;

 protected:
  void OnStarted() override;

  double CoinsOtherThanWin() const override { return coinsOtherThanWin; }
  bool SetCustomRollupAmount() override;

 private:
  void ForwardWinsHandler(const WinList& wins) { currentWinData = wins; }
  void TotalWinHandler(std::int64_t total) { currentTotalWin = total; }
  bool TakeNamedValues();
  bool TakeWin();
  // The win is a part of the total.
  void Split(double win);

  double coinsOtherThanWin = 0;
  WinList currentWinData;
  std::int64_t currentTotalWin = 0;
};

// The amounts are told by anything that tells numbers.
class DelayedSetLongRollupValues : public DelayedSetRollupValuesBase {
 public:
  void Describe(Fields& fields) override;

  Ref<IDataReceived<std::int64_t>> totalWinForwarder;
  Ref<IDataReceived<std::int64_t>> spinWinForwarder;

 protected:
  void OnStarted() override;

  double CoinsOtherThanWin() const override { return spinData.TotalWinnings - spinData.SpinWinnings; }
  bool SetCustomRollupAmount() override;

 private:
  void TotalWinHandler(std::int64_t total) { totalWin = total; }
  void SpinWinHandler(std::int64_t win) { spinWin = win; }

  std::int64_t totalWin = 0;
  std::int64_t spinWin = 0;
};

}  // namespace Games::Shared
