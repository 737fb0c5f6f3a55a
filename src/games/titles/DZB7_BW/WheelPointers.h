#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/steps/sequences/LegacyDynamicDelayController.h"

// The clock of the bank is a wheel with up to five pointers. Each free game may add quarters of one.
namespace Games::DZB7_BW {

using Integration::DataType;
using Shared::DataPiece;
using Shared::DelayCallback;
using Shared::ForwarderData;
using Shared::GenericDataForwarderBase;

// Hears of each reply, and of the last one at once: it may have come before the scene was there.
template <class Listener, class Class>
void ListenTo(const Ref<GenericDataForwarderBase>& forwarder, Listener* listener,
              void (Class::*handler)(const ForwarderData&)) {
  if (!forwarder) return;
  forwarder->onDataReceived.Add(listener, handler);
  (listener->*handler)(forwarder->LastData());
}

// What the free games have earned.
class DZB7FreeGamesData : public GenericDataForwarderBase {
 public:
  static constexpr const char* WheelPointers = "WheelPointers";  // of the wheel, with the fixed one
  static constexpr const char* WheelPoints = "WheelPoints";      // since the free games began
  static constexpr const char* WheelPointsAwardedForSpin = "WheelPointsAwardedForSpin";
  static constexpr const char* WheelPointersAwardedForSpin = "WheelPointersAwardedForSpin";  // of other forwarders
  static constexpr const char* TriggeredSymbols = "TriggeredSymbols";
  static constexpr const char* ZorbixTriggered = "ZorbixTriggered";

 protected:
  std::vector<DataPiece>& DataPieces() override { return pieces; }

 private:
  std::vector<DataPiece> pieces = {
      {WheelPointers, {"SpinResult\\WheelPointersParameters\\WheelPointers"}, DataType::Int, false, false, true},
      {WheelPoints, {"SpinResult\\FreeGamesParameters\\WheelPoints"}, DataType::Int, false, false, true},
      {WheelPointsAwardedForSpin, {"SpinResult\\FreeGamesParameters\\WheelPointsAwardedForSpin"}, DataType::Int},
      {TriggeredSymbols, {"SpinResult\\FreeGamesParameters\\TriggeredSymbols"}, DataType::Int},
      {ZorbixTriggered, {"SpinResult\\FreeGamesParameters\\ZorbixTriggered"}, DataType::Bool, false, false, true},
  };
};

// What stands on the wheel, and how many pointers it has.
class DZB7WheelBonusData : public GenericDataForwarderBase {
 public:
  static constexpr const char* WheelPointers = "WheelPointers";
  static constexpr const char* WheelValues = "WheelValues";  // how many bets each wedge pays, or which jackpot
  static constexpr const char* ZorbixTriggered = "ZorbixTriggered";

 protected:
  std::vector<DataPiece>& DataPieces() override { return pieces; }

 private:
  std::vector<DataPiece> pieces = {
      {WheelPointers, {"SpinResult\\WheelPointersParameters\\WheelPointers"}, DataType::Int, false, false, true},
      {WheelValues, {"wheelSegmentValues"}, DataType::StringArray, false, false, true},
      {ZorbixTriggered, {"SpinResult\\WheelBonusParameters\\ZorbixTriggered"}, DataType::Bool, false, false, true},
  };
};

// How far the clock is. It has as many pointers as symbols have led to the free games, less two, and one more for each
// four points, up to five. Zorbix comes when it would have thirteen.
struct ClockPoints {
  static constexpr int POINTS_PER_POINTER = 4;
  static constexpr int TRIGGER_TO_POINTER_DIFFERENCE = 2;
  static constexpr int MOST_POINTERS = 5;

  // What a reply lacks stays as it was.
  void Read(const ForwarderData& data);

  int PointsBefore() const { return totalPoints - pointsForSpin; }
  int PointersBefore() const;
  // With so many points.
  bool ZorbixComes(int points) const;

  int triggeringSymbols = 0;
  int totalPoints = 0;
  int pointsForSpin = 0;
  int totalPointers = 0;
  std::optional<int> pointersForSpin = {};  // else they follow from the points
};

enum class ComparisonType { Equal, LessThan, LessThanEqual, GreaterThan, GreaterThanEqual };

// Compares a number with how many pointers there are: LessThan passes when it is less.
class PointersCondition : public Shared::ConditionalBase {
 public:
  void Describe(Fields& fields) override;

  Ref<GenericDataForwarderBase> pointerDataForwarder;
  int pointersForComparision = 0;
  ComparisonType comparisionType = ComparisonType::Equal;

 protected:
  void OnCreated() override;
  virtual void PointerDataForwarder_onDataReceived(const ForwarderData& newData);

 private:
  int pointerCount = -1;
};

class ZorbixTriggeredCondition : public Shared::ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(genericDataForwarder)); }

  Ref<GenericDataForwarderBase> genericDataForwarder;

 protected:
  void OnCreated() override;
  virtual void OnDataReceived(const ForwarderData& newData);
};

// A sequence with steps that want a number of pointers: each pointer beyond the first grows in one.
class PointerCountDelayController : public Component, public virtual Shared::IDelayElement {
 public:
  struct Delay {
    void Describe(Fields& fields) { fields(NAMED(delayElement, waitForActiveDelays, requiredPointers)); }

    Shared::DelayObject delayElement;
    bool waitForActiveDelays = false;
    int requiredPointers = -1;
  };

  void Describe(Fields& fields) override { fields(NAMED(pointerDataForwarder, delays)); }

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override { dynamicDelayController->InterruptReset(callDelayFinished); }

  Ref<GenericDataForwarderBase> pointerDataForwarder;
  std::vector<Delay> delays;

 protected:
  void OnCreated() override;
  virtual void OnPointerDataReceived(const ForwarderData& data);

 private:
  void SetupDelays();

  const Owned<Shared::DynamicDelayControllerBase> dynamicDelayController = Make<Shared::LegacyDynamicDelayController>();
  int pointerCount = -1;
};

}  // namespace Games::DZB7_BW
