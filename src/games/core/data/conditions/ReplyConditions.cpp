/*
 * Keeps answers about level, cheats, jackpots and spins up to date. The level and cheat conditions
 * subscribe to a forwarder when they start, while the other two name their own paths and are
 * handed the nodes. All of them end in SetPasses, so the last answer holds until something new is
 * judged.
 */
#include "ReplyConditions.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/data/ServerCommandSelection.h"

namespace Games::Shared {

static const Registered<PlayerLevelConditional> registeredPlayerLevelConditional;
static const Registered<CheatCondition> registeredCheatCondition;
static const Registered<ProgressiveWonCondition> registeredProgressiveWonCondition;
static const Registered<SpinSaysCondition> registeredSpinSaysCondition;

void PlayerLevelConditional::OnStarted() {
  // Without a forwarder the condition never hears of a level and keeps its first answer.
  if (playerLevelForwarder) playerLevelForwarder->DataReceived.Add(this, &PlayerLevelConditional::LevelReceived);
}

void PlayerLevelConditional::LevelReceived(int level) {
  SetPasses(ComparisonTypeUtils::Compare(comparison, level, levelToCompareTo));
}

void CheatCondition::OnStarted() {
  if (cheatNameForwarder) cheatNameForwarder->CheatNameReceived.Add(this, &CheatCondition::CheatNameReceived);
}

void ProgressiveWonCondition::Describe(Fields& fields) {
  fields(NAMED(progressiveType, moduleName, level, updateIfInactive));
}

std::vector<DataForwardingSetting> ProgressiveWonCondition::ForwarderSettings() const {
  const bool ofGame = progressiveType == ProgressiveTypes::GameTriggered;
  return SpinOutcomeSettings(ofGame ? "Progressives\\GameTriggered" : "Modules\\" + moduleName + "\\Progressives");
}

void ProgressiveWonCondition::ForwardData(const INetworkData& data) {
  // This also holds for a reply without jackpots: while inactive, the old answer stays.
  if (!updateIfInactive && !Running()) return;
  const std::string number = std::to_string(level);
  // An empty node gives an empty list, so the loop is skipped and the answer becomes false.
  for (const INetworkData& each : data ? data.ChildData() : std::vector<INetworkData>()) {
    if (each.Name().find(number) == std::string::npos) continue;
    const INetworkData triggered = DataForwarderUtility::Find(each, "Triggered", Integration::DataType::Bool);
    // The first matching child with a boolean "Triggered" decides, even if it says false; matching
    // children without one are passed over.
    if (triggered) return SetPasses(triggered.GetBoolData());
  }
  SetPasses(false);
}

// A spin that says nothing of jackpots has won none.
void ProgressiveWonCondition::OnDataPathFailed(const std::string& command) {
  // Replies to other commands say nothing about a spin, so they leave the answer alone.
  if (Integration::IsSpin(command) || command == ServerCommands::GetMachineInfo) ForwardData({});
}

std::vector<DataForwardingSetting> SpinSaysCondition::ForwarderSettings() const {
  std::vector<DataForwardingSetting> settings = SpinOutcomeSettings();
  // Only the commands are taken from the common settings; each path is replaced to lead to this
  // scene's own spin.
  for (DataForwardingSetting& setting : settings) setting.Path = pathFromHere;
  return settings;
}

void SpinSaysCondition::ForwardData(const INetworkData& data) {
  const INetworkData said = DataForwarderUtility::Find(data, "SpinResult\\" + word, Integration::DataType::Bool);
  // A missing word sets false, so a true from an earlier spin doesn't linger.
  SetPasses(said && said.GetBoolData());
}

}  // namespace Games::Shared
