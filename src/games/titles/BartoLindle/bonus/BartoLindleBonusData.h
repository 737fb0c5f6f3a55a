#pragma once

#include <map>

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/steps/sequences/LoopingDelayElement.h"
#include "games/titles/BartoLindle/AvailablePicksForwarder.h"

// The second-hand shop: most things are worth some coins, some are a real Barto Lindle, and one may multiply all.
namespace Games::BartoLindle {

// What is known of the things, by their places.
struct BartoLindleBonusData {
  void ClearData() { *this = {}; }

  std::map<int, std::int64_t> PayValues;
  std::map<int, int> MultiplierValues;
  std::map<int, std::int64_t> BartoLindleValues;  // for which there are bids
};

class BartoLindleBonusDataForwarder : public AvailablePicksForwarder {
 public:
  void ForwardData(const INetworkData& networkData) override;
  const BartoLindleBonusData& BonusData() const { return bonusData; }
  int CurrentPick() const { return data ? data->CurrentPick() : -1; }
  // Whether a reply may have brought something new.
  static bool Concerns(const std::string& command);

  Event<const BartoLindleBonusData&> BartoLindleDataReceived;

 protected:
  void SaveAmount(int pickIndex, int pickType, std::int64_t amount) override;

 private:
  BartoLindleBonusData bonusData;
};

// What the things are called, and how they are written about.
class BartoLindlePickInfo : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pickNames, multiplierTextFormat, winMeterTextFormat)); }

  int Count() const { return static_cast<int>(pickNames.size()); }
  // Empty for what has no name.
  std::string operator[](int index) const;
  std::string Times(int multiplier) const { return Format(multiplierTextFormat, multiplier); }
  std::string Won(std::int64_t coins) const { return Format(winMeterTextFormat, Format("{0:n0}", coins)); }

  std::vector<std::string> pickNames;
  std::string multiplierTextFormat = "{0}x";
  std::string winMeterTextFormat = "{0} CREDITS WON";
};

// What kind of thing the last one was.
class BartoLindlePickCondition : public ConditionalBase, public virtual IAllDataForwardedListener {
 public:
  enum class PickType { Default, Multiplier, BartoLindle };

  void Describe(Fields& fields) override { fields(NAMED(dataForwarder, pickType)); }
  void AllDataForwarded(const std::string& command) override;

  Ref<BartoLindleBonusDataForwarder> dataForwarder;
  PickType pickType = PickType::Default;
};

// Repeats a step once for each time that the last thing multiplies, and not at all for another.
class BartoLindleMultiplierLoopingElement : public LoopingDelayElement {
 public:
  void Describe(Fields& fields) override;
  void PerformDelayAction(const DelayCallback& delayFinished) override;

  Ref<BartoLindleBonusDataForwarder> dataForwarder;
};

}  // namespace Games::BartoLindle
