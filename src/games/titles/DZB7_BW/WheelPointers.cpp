/*
 * Turns forwarded spin data into the state of the wheel. ClockPoints works out how many pointers
 * stood before a spin, two conditions pass or fail on the pointer count or the Zorbix flag, and a
 * delay controller runs the steps that fit the count. Conditions and controller subscribe through
 * ListenTo when created, which also hands them the last data at once. Each pointer count outlives
 * replies that lack it, and the controller applies its own only when a sequence starts.
 */
#include "WheelPointers.h"

namespace Games::DZB7_BW {

static const Registered<DZB7FreeGamesData> registeredDZB7FreeGamesData{
    "Games.DZB7_BW.FreeGames.Control.DataForwarding.DZB7FreeGamesData"};
static const Registered<DZB7WheelBonusData> registeredDZB7WheelBonusData{
    "Games.DZB7_BW.WheelBonus.Control.DataForwarding.DZB7WheelBonusData"};
static const Registered<PointersCondition> registeredPointersCondition{
    "Games.DZB7_BW.WheelBonus.Control.Conditionals.PointersCondition"};
static const Registered<ZorbixTriggeredCondition> registeredZorbixTriggeredCondition{
    "Games.DZB7_BW.WheelBonus.Control.Conditionals.ZorbixTriggeredCondition"};
static const Registered<PointerCountDelayController> registeredPointerCountDelayController{
    "Games.DZB7_BW.Shared.Control.Flow.PointerCountDelayController"};

void ClockPoints::Read(const ForwarderData& data) {
  const auto read = [&](const char* name, int& value) { value = data.FetchData<int>(name).value_or(value); };
  read(DZB7FreeGamesData::TriggeredSymbols, triggeringSymbols);
  read(DZB7FreeGamesData::WheelPoints, totalPoints);
  read(DZB7FreeGamesData::WheelPointsAwardedForSpin, pointsForSpin);
  read(DZB7FreeGamesData::WheelPointers, totalPointers);
  // Has no fallback, unlike the fields above: a reply without it empties it, so PointersBefore
  // counts from the points and not from an earlier spin's award.
  pointersForSpin = data.FetchData<int>(DZB7FreeGamesData::WheelPointersAwardedForSpin);
}

int ClockPoints::PointersBefore() const {
  if (pointersForSpin) return totalPointers - *pointersForSpin;
  // With 3 symbols and 9 points, 2 of them from this spin, 7 came before: 1 + 7 / 4 makes 2
  // pointers. Points that don't fill a pointer are dropped, and the result can't exceed the
  // present total.
  const int first = triggeringSymbols - TRIGGER_TO_POINTER_DIFFERENCE;
  return std::min(totalPointers, std::max(first, 0) + PointsBefore() / POINTS_PER_POINTER);
}

bool ClockPoints::ZorbixComes(int points) const {
  // Passes from 48 points with 3 symbols, 44 with 4 and 40 with 5, where symbols - 2 + points / 4
  // reaches 13.
  return triggeringSymbols >= 3 && triggeringSymbols <= 5 && points > 59 - POINTS_PER_POINTER * triggeringSymbols;
}

void PointersCondition::Describe(Fields& fields) {
  fields(NAMED(pointerDataForwarder, pointersForComparision, comparisionType));
}

void PointersCondition::OnCreated() {
  ListenTo(pointerDataForwarder, this, &PointersCondition::PointerDataForwarder_onDataReceived);
}

void PointersCondition::PointerDataForwarder_onDataReceived(const ForwarderData& newData) {
  pointerCount = newData.FetchData<int>(DZB7FreeGamesData::WheelPointers).value_or(pointerCount);
  // The configured number is the left operand: 2 with LessThan passes from 3 pointers on.
  switch (comparisionType) {
    case ComparisonType::Equal:
      return SetPasses(pointersForComparision == pointerCount);
    case ComparisonType::LessThan:
      return SetPasses(pointersForComparision < pointerCount);
    case ComparisonType::LessThanEqual:
      return SetPasses(pointersForComparision <= pointerCount);
    case ComparisonType::GreaterThan:
      return SetPasses(pointersForComparision > pointerCount);
    case ComparisonType::GreaterThanEqual:
      return SetPasses(pointersForComparision >= pointerCount);
  }
}

void ZorbixTriggeredCondition::OnCreated() {
  ListenTo(genericDataForwarder, this, &ZorbixTriggeredCondition::OnDataReceived);
}

void ZorbixTriggeredCondition::OnDataReceived(const ForwarderData& newData) {
  // A reply without the flag counts as false, so an earlier true doesn't linger.
  SetPasses(newData.FetchData<bool>(DZB7FreeGamesData::ZorbixTriggered).value_or(false));
}

void PointerCountDelayController::OnCreated() {
  ListenTo(pointerDataForwarder, this, &PointerCountDelayController::OnPointerDataReceived);
}

void PointerCountDelayController::OnPointerDataReceived(const ForwarderData& data) {
  pointerCount = data.FetchData<int>(DZB7FreeGamesData::WheelPointers).value_or(pointerCount);
}

void PointerCountDelayController::SetupDelays() {
  dynamicDelayController->ClearDelayElements();
  for (const Delay& each : delays) {
    // With 3 pointers, steps that require 1, 2 or 3 stay and those for 4 or 5 drop out. The
    // default of -1 fits even before a count has arrived.
    if (each.requiredPointers > pointerCount) continue;
    dynamicDelayController->AddDelayElement(each.delayElement, each.waitForActiveDelays);
  }
}

void PointerCountDelayController::PerformDelayAction(const DelayCallback& delayFinished) {
  // Rebuilt for each run, so a count that arrives while the steps play changes the next run only.
  SetupDelays();
  dynamicDelayController->PerformDelayAction(delayFinished);
}

}  // namespace Games::DZB7_BW
