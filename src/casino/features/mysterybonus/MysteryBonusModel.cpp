#include "MysteryBonusModel.h"

#include "base/commands/play/Machines.h"
#include "base/commands/rewards/MysteryBonus.h"
#include "integration/games/IGameLayer.h"

namespace Vorq::Casino {

static const ModelFor<IMysteryBonusModel, MysteryBonusModel> mysteryBonus;

static Ref<IWidgetModel> Widgets() { return ICasinoModel::Instance()->WidgetModel(); }

void MysteryBonusModel::OnStarted() {
  DataUpdateModel::OnStarted();
  Widgets()->AddWidgetTooltipToQueue(WidgetType::MysteryBonus, false);
  const auto games = Integration::IGameLayer::Instance();
  if (!games) return;
  games->FinishedLoading.Add(this, &MysteryBonusModel::GameLoadedHandler);
  games->FinishedUnloading.Add(this, &MysteryBonusModel::GameUnloadedHandler);
}

void MysteryBonusModel::UpdateData(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  if (command == ServerCommands::MysteryBonusUpdate) {
    TakeProgress(message["data"]);
  } else if (command == ServerCommands::MysteryBonusAchieved) {
    currentState = MysteryBonusState::Complete;
    spinCount = spinTarget;
    RestartReminder();
    DispatchDataUpdateEvent();
  } else if (Integration::IsSpin(command) && currentState == MysteryBonusState::Active) {
    RestartReminder();
  }
}

void MysteryBonusModel::TakeProgress(const INetworkData& data) {
  TakeValue(data["daysMultiplier"], multiplierCurrent);
  TakeValue(data["nextDayMultiplier"], multiplierNext);
  TakeValue(data["spinTarget"], spinTarget);
  spinCount = std::min(ValueOr(data["spinCount"], 0), spinTarget);
  currentState = spinCount < spinTarget ? MysteryBonusState::Active : MysteryBonusState::Complete;
  if (currentState == MysteryBonusState::Active) preventFurtherTooltips = false;
  DispatchDataUpdateEvent();
}

// A minute without a spin, or half a minute after the last one that counts.
void MysteryBonusModel::RestartReminder() {
  reminder.Stop();
  if (!preventFurtherTooltips) reminder = StartRoutine(Remind(currentState == MysteryBonusState::Active ? 60 : 30));
}

Routine MysteryBonusModel::Remind(float delay) {
  co_await Seconds(delay);
  Widgets()->AddWidgetTooltipToQueue(WidgetType::MysteryBonus, false);
  preventFurtherTooltips = currentState == MysteryBonusState::Complete;
}

void MysteryBonusModel::GameUnloadedHandler(const std::string&) {
  if (currentState == MysteryBonusState::Active) reminder.Stop();
}

void MysteryBonusModel::RemoveWidgetToolTipFromQueue() {
  reminder.Stop();
  preventFurtherTooltips = true;
  Widgets()->RemoveWidgetTooltipFromQueue(WidgetType::MysteryBonus);
}

}  // namespace Vorq::Casino
