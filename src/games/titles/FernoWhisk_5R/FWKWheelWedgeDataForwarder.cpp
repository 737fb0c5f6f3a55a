/*
 * Turns the wedge data of a wheel into texts, written at once or counted up in front of the
 * player. ExtractData stores the wheels, and SetupWheelWedges later combines them with the latest
 * credits per line and number of bids. SetWedgeValues leads to OnRollupComplete whether it writes,
 * rolls or finds that the counts don't match. The step at the end relies on that event to finish.
 */
#include "FWKWheelWedgeDataForwarder.h"

#include "games/core/WriteInto.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/data/ShortCoins.h"
#include "platform/Log.h"

namespace Games::FernoWhisk_5R {

using namespace DataForwarderUtility;

static const Registered<FWKWheelRollupMeter> registeredFWKWheelRollupMeter;
static const Registered<FWKWheelWedgeDataForwarder> registeredFWKWheelWedgeDataForwarder;
static const Registered<FWKDelayedSetWheelWedgeValues> registeredFWKDelayedSetWheelWedgeValues;

void FWKWheelRollupMeter::SetValue(std::int64_t value) {
  // A rollup still running would write over the new value.
  StopRoutines();
  // The value may be set before there are any text components, so OnCreated is run by hand first.
  if (textComponents.empty()) OnCreated();
  if (updateRollupValuesInSet) displayStartValue = displayEndValue = value;
  SetCurrentDisplayValue(value);
  // The text is written here, so keepZeroesInSet must be set before SetValue is called, as both
  // callers below do.
  UpdateTextValue(value, keepZeroesInSet);
}

void FWKWheelWedgeDataForwarder::Describe(Fields& fields) {
  fields(NAMED(creditWedges, freeGamesInitiationTextAreas, multiplierTextAreas, wheelType, creditsPerLineForwarder,
               bonusInitiationsDataForwarder, hasMultiplierConditional, twoXObjects, threeXObjects, fourXObjects,
               particleObjects, multiplierRollupSounds));
}

void FWKWheelWedgeDataForwarder::OnStarted() {
  creditsPerLine.Listen(*this, creditsPerLineForwarder, "CreditsPerLine");
  bonusInitiations.Listen(*this, bonusInitiationsDataForwarder, "Initiations");
}

// What the machine says

const FWKWheelWedgeDataForwarder::Wheels* FWKWheelWedgeDataForwarder::ExtractData(const INetworkData& spinData) {
  if (!Is(spinData, DataType::Object)) return nullptr;
  for (const INetworkData& wheel : spinData.ChildData()) {
    if (!wheel || wheel.Name().find("Wheel") == std::string::npos || !Is(wheel, DataType::ObjectArray)) continue;
    // Wheels are kept in the order of the data and later read by position: prices from the first,
    // free games from the first three.
    std::vector<FWKWheelWedgeInfo>& wedges = wedgeValues.emplace_back();
    for (const INetworkData& wedge : wheel.GetObjectArrayData()) {
      // A free games wedge is stored even when a number is missing, which then stays -1. A price
      // wedge without CreditValue is left out, and the shorter list then fails the size check in
      // SetWedgeValues.
      if (wheelType == FWKWheelType::FreeGamesWheel) {
        wedges.push_back({.freeGamesValue = static_cast<int>(LongAt(wedge, "BonusInitiationValue", -1)),
                          .multiplier = static_cast<int>(LongAt(wedge, "Multiplier", -1))});
      } else if (wedge["CreditValue"]) {
        wedges.push_back({.creditValue = static_cast<int>(LongAt(wedge, "CreditValue", -1))});
      }
    }
  }
  return &wedgeValues;
}

// The wedges

int FWKWheelWedgeDataForwarder::SetupWheelWedges(bool useFinal, float rollupTime, float timeBetweenRollups) {
  const bool hasPrices = wheelType == FWKWheelType::RazazeWheel;
  // A factor of 1 leaves the values as they came. With a forwarder set, prices are 0 until it has
  // told its first number.
  SetWedgeValues(rollupTime, timeBetweenRollups, useFinal,
                 hasPrices && creditsPerLineForwarder ? std::int64_t(creditsPerLine) : 1);
  if (hasPrices) SetMultiplierText();
  return bonusInitiations;
}

void FWKWheelWedgeDataForwarder::SetMultiplierText() {
  if (hasMultiplierConditional) hasMultiplierConditional->SetPasses(bonusInitiations > 1);
  const std::pair<int, const std::vector<Ref<SceneObject>>*> signs[] = {
      {2, &twoXObjects}, {3, &threeXObjects}, {4, &fourXObjects}};
  for (const auto& [bids, objects] : signs) {
    for (const Ref<SceneObject>& object : *objects) {
      // Signs that don't fit are switched off in the same pass: three bids leave only
      // threeXObjects on, and one bid leaves none.
      if (object) object->SetActive(bonusInitiations == bids);
    }
  }
}

static void WarnOfMismatch(const char* kind) {
  Platform::Log::Warning(std::string("Amount of wedges to populate does not match the number of ") + kind + " values");
}

// Null for an empty entry or another kind of meter; callers skip those. The index must lie within
// creditWedges.
FWKWheelRollupMeter* FWKWheelWedgeDataForwarder::PriceOn(size_t wedge) const {
  return dynamic_cast<FWKWheelRollupMeter*>(creditWedges[wedge].Get());
}

// Whoever waits for the values goes on without them where they don't fit.
void FWKWheelWedgeDataForwarder::SetWedgeValues(float rollupTime, float timeBetweenRollups, bool useFinal,
                                                std::int64_t betMultiplier) {
  // A rollup stopped halfway never gets to switch its particles off, so that is done here for
  // every new start.
  for (const Ref<SceneObject>& particles : particleObjects) {
    if (particles) particles->SetActive(false);
  }
  StopRoutines();
  if (wheelType == FWKWheelType::FreeGamesWheel) {
    WriteFreeGames();
    return OnRollupComplete();
  }
  if (wedgeValues.empty() || creditWedges.size() != wedgeValues.front().size()) {
    WarnOfMismatch("credit");
    return OnRollupComplete();
  }
  // Counting up needs time, more than one bid and an active object. Otherwise the prices are
  // written at once below.
  if (rollupTime > 0 && bonusInitiations > 1 && Owner().ActiveInScene()) {
    StartRoutine(Rollup(rollupTime, timeBetweenRollups, betMultiplier));
    return;
  }
  for (size_t i = 0; i < creditWedges.size(); ++i) {
    FWKWheelRollupMeter* const price = PriceOn(i);
    if (!price) continue;
    price->keepZeroesInSet = bonusInitiations > 1;
    if (price->RollingUp()) price->InterruptReset(true);
    // A CreditValue of 50 at 5 credits per line with two bids gives 500, or 250 when useFinal is
    // false.
    price->SetValue(betMultiplier * wedgeValues.front()[i].creditValue * (useFinal ? int(bonusInitiations) : 1));
  }
  OnRollupComplete();
}

// There are wheels for one bid, for two and for four. The texts stand the other way round than the wedges are counted.
void FWKWheelWedgeDataForwarder::WriteFreeGames() {
  // Any other number of bids, three included, uses the first wheel. If the chosen wheel hasn't
  // been received, wedges is 0 and only the warning follows.
  const size_t wheel = bonusInitiations == 4 ? 2 : bonusInitiations == 2 ? 1 : 0;
  const size_t wedges = wheel < wedgeValues.size() ? wedgeValues[wheel].size() : 0;
  if (wedges == 0 || freeGamesInitiationTextAreas.size() != wedges || multiplierTextAreas.size() != wedges) {
    return WarnOfMismatch("free games");
  }
  for (size_t i = 0; i < wedges; ++i) {
    const FWKWheelWedgeInfo& wedge = wedgeValues[wheel][i];
    // With 8 wedges, wedge 0 goes to place 0, wedge 1 to place 7 and wedge 7 to place 1. The
    // remainder brings wedge 0 back from 8 to 0.
    const size_t place = (wedges - i) % wedges;
    const FWKWheelWedgeTextAreaHolder& multiplier = multiplierTextAreas[place];
    WriteInto(freeGamesInitiationTextAreas[place].textAreas, ShortCoins(wedge.freeGamesValue));
    if (multiplier.multiplierParent) multiplier.multiplierParent->SetActive(wedge.multiplier > 1);
    // The opposite of the line above, so only one of the two is on. A multiplier of 1 or an
    // unknown one shows the plain text area.
    if (multiplier.freeGamesTextArea) multiplier.freeGamesTextArea->SetActive(wedge.multiplier < 2);
    WriteInto(multiplier.textAreas, ShortCoins(wedge.multiplier) + "X");
  }
}

void FWKWheelWedgeDataForwarder::ShowParticles(bool show) {
  // Two bids use entry 0. For one bid the -1 becomes a huge unsigned number and fails the range
  // check, so nothing is shown.
  const size_t which = static_cast<size_t>(bonusInitiations - 2);
  if (which < particleObjects.size() && particleObjects[which]) particleObjects[which]->SetActive(show);
}

// Once for each bid, until everything is worth so many times more.
Routine FWKWheelWedgeDataForwarder::Rollup(float rollupTime, float timeBetweenRollups, std::int64_t betMultiplier) {
  // Copied once, because the number could change during the waits and the steps would no longer
  // add up.
  const int bids = bonusInitiations;
  for (int step = 0; step < bids; ++step) {
    if (step > 0) co_await Seconds(timeBetweenRollups);
    for (size_t i = 0; i < creditWedges.size(); ++i) {
      FWKWheelRollupMeter* const price = PriceOn(i);
      if (!price) continue;
      const std::int64_t once = wedgeValues.front()[i].creditValue * betMultiplier;
      // For a price of 500 and three bids, more is 1000 / 3 = 333, and the steps run 500 to 833,
      // 833 to 1166 and 1166 to 1500. The last one aims at the exact product, as adding 333 again
      // would stop at 1499.
      const std::int64_t more = (once * bids - once) / bids, from = once + more * step;
      price->keepZeroesInSet = true;
      price->SetValue(from);
      price->ChangeValue(step + 1 == bids ? once * bids : from + more);
      price->RollupToChangedValue(rollupTime);
    }
    ShowParticles(true);
    // Chosen by the number of bids, not by the step, so each step of a rollup plays the same
    // sound.
    const size_t sound = static_cast<size_t>(bids - 1);
    if (sound < multiplierRollupSounds.size() && multiplierRollupSounds[sound])
      multiplierRollupSounds[sound]->PerformDelayAction({});
    // With 1 second per rollup, 0.5 between them and three bids, the whole takes 3 * 1 + 2 * 0.5 =
    // 4 seconds.
    co_await Seconds(rollupTime);
    ShowParticles(false);
  }
  OnRollupComplete();
}

// The step

void FWKDelayedSetWheelWedgeValues::Perform() {
  // Without a rollup time nothing is written here; Rest puts the values on the wedges.
  if (rollupTime <= 0 || !wedgeForwarder) return Finish();
  // Must come before the setup, which can raise the event within the call, for instance with a
  // single bid.
  wedgeForwarder->OnRollupComplete.AddUnique(this, &FWKDelayedSetWheelWedgeValues::RollupComplete);
  wedgeForwarder->SetupWheelWedges(useMultipliedValue, rollupTime, timeBetweenRollups);
}

void FWKDelayedSetWheelWedgeValues::Rest() {
  if (!wedgeForwarder) return;
  // Removed before writing, because the setup without time raises the event at once and would call
  // Finish from here.
  wedgeForwarder->OnRollupComplete.Remove(this, &FWKDelayedSetWheelWedgeValues::RollupComplete);
  wedgeForwarder->SetupWheelWedges(useMultipliedValue, 0, 0);
}

}  // namespace Games::FernoWhisk_5R
