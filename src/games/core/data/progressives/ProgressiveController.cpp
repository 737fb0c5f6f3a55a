/*
 * Connects the levels of a jackpot with the meters that show them. Each new set of levels is kept
 * and then matched to the meters by name; a change of bet shows the kept set again without
 * counting. Both ways go through ForEachMeter, which reads the kept set, so it must be stored
 * first.
 */
#include "ProgressiveController.h"

#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

static const Registered<ProgressiveController> registeredProgressiveController;

static constexpr float hour = 3600;

// With a base of 1000 and an increment of 50 this gives 1050. If the level was triggered with a
// win of 1200 and showWin is set, it gives 1200.
static std::int64_t ValueOf(const IProgressiveData& level, bool showWin) {
  return showWin && level.Triggered ? level.WinAmount : level.BaseAmount + level.Increment;
}

void ProgressiveController::OnStarted() {
  Integration::CabinetInterface::ICabinetManager::Instance()->BetIndexChangedEvent.Add(
      this, &ProgressiveController::BetIndexChanged);
  if (progressiveSource) progressiveSource->DataReceived.Add(this, &ProgressiveController::ProcessProgressives);
}

template <class Show>
void ProgressiveController::ForEachMeter(Show&& show) {
  // A copy, so that the search results stay valid even if showing a value brings new levels.
  const ProgressiveLevels levels = currentProgressiveData;
  for (const auto& [meter, levelName] : progressiveMeters) {
    const auto level = std::find_if(levels.begin(), levels.end(),
                                    [&name = levelName](const auto& each) { return each.LevelName == name; });
    // A meter whose name matches no level keeps what it shows. Where two levels share a name, the
    // first counts.
    if (meter && level != levels.end()) show(*meter, *level);
  }
}

void ProgressiveController::ProcessProgressives(const ProgressiveLevels& progressiveData) {
  currentProgressiveData = progressiveData;
  ForEachMeter([this](MeterBase& meter, const IProgressiveData& level) {
    const std::int64_t value = ValueOf(level, true);
    const auto rollup = dynamic_cast<RollupMeterBase*>(&meter);
    if (!rollup || snapMeter) {
      snapMeter = false;
      // Meters that cannot count get the value directly.
      meter.SetValue(value);
    } else if (level.GrowthPerHour < 1) {
      // Growth is a whole number, so below 1 means none: the meter counts to the value and stays
      // there.
      rollup->ChangeValue(value);
      rollup->RollupToChangedValue();
    } else {
      rollup->SetValue(level.BaseAmount);
      rollup->ChangeValue(value + level.GrowthPerHour);
      rollup->RollupToChangedValue(hour);
    }
  });
}

void ProgressiveController::SnapMeters(bool snapToProgressive) {
  ForEachMeter([&](MeterBase& meter, const IProgressiveData& level) {
    snapMeter = false;
    meter.SetValue(ValueOf(level, snapToProgressive));
  });
}

void ProgressiveController::BetIndexChanged(int, bool) {
  // A change of bet shows what can be won, even for a level that was just triggered.
  if (Running()) SnapMeters(false);
}

}  // namespace Games::Shared
