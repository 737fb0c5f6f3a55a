/*
 * Finds out which jackpot a spin has won and presents it. The data controller takes level, amount
 * and index from the forwarded wins; two steps then read them, one to register a rollup sound with
 * the cabinet, the other to show the meter and the character. Both finish at once, and what they
 * started lasts until their Cleanup. The wins must therefore have been forwarded before the steps
 * run.
 */
#include "StackJackpots.h"

#include "games/core/data/DataForwarderUtility.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

using namespace DataForwarderUtility;
using Integration::CabinetInterface::CustomRollup;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<DrvProgWinsForwarder> registeredDrvProgWinsForwarder;
static const Registered<DrvProgOverlayWinsForwarder> registeredDrvProgOverlayWinsForwarder;
static const Registered<DrvProgProgressiveDataController> registeredDrvProgProgressiveDataController;
static const Registered<DrvProgProgressiveRollupHelper> registeredDrvProgProgressiveRollupHelper;
static const Registered<DrvProgProgressiveWinCelebrationController>
    registeredDrvProgProgressiveWinCelebrationController;

// '1' gives 0 and '9' gives 8. '0', letters and other characters give -1, which stands for no
// jackpot.
int JackpotIndexOf(char number) { return number >= '1' && number <= '9' ? number - '1' : -1; }

template <class Forwarder>
void WithProgressiveWins<Forwarder>::ParseWinTypes(const INetworkData& winnings, WinList& winEntries) {
  // Entries are added in the order of these names. A list that is absent or isn't an object is
  // skipped.
  for (const char* const list : {"PaylineWins", "ScatterWins", "WaysWins", "ProgressiveWins", "OverlayWins"}) {
    if (const INetworkData wins = Find(winnings, list, DataType::Object)) this->AddWinEntries(winEntries, wins);
  }
}

template class WithProgressiveWins<WinsForwarder>;
template class WithProgressiveWins<OverlayWinForwarder>;

// Which one

void DrvProgProgressiveDataController::OnCreated() {
  if (!winsForwarder) return;
  winsForwarder->ForwardWins.Add(this, &DrvProgProgressiveDataController::WinsForwarder_ForwardWins);
}

void DrvProgProgressiveDataController::ResetProgressiveInfo() {
  ProgressiveLevelName.clear();
  ProgressiveAmount = ProgressiveIndex = -1;
}

void DrvProgProgressiveDataController::WinsForwarder_ForwardWins(const WinList& wins) {
  // The reset comes first, so that a spin without a jackpot leaves -1 and not the values of the
  // last one.
  ResetProgressiveInfo();
  // The first win with a level name counts, and later ones are ignored. The search also ensures
  // that back() below has a character to read: a name ending in 3 gives index 2.
  const auto win = std::ranges::find_if(wins, [](const auto& each) { return !each->ProgressiveLevelName.empty(); });
  if (win == wins.end()) return;
  ProgressiveLevelName = (*win)->ProgressiveLevelName;
  ProgressiveAmount = (*win)->AwardValue;
  ProgressiveIndex = JackpotIndexOf(ProgressiveLevelName.back());
}

// What the player hears and sees of it

void DrvProgProgressiveRollupHelper::Perform() {
  // An earlier rollup is removed first, because its reference is overwritten below and Cleanup
  // could no longer find it.
  Cleanup();
  const int index = progressiveDataController ? progressiveDataController->ProgressiveIndex : -1;
  if (index >= 0 && index < static_cast<int>(progressiveRollups.size())) {
    currentProgressiveRollup = MakeCounted<CustomRollup>(progressiveRollups[index]);
    ICabinetManager::Instance()->AddCustomRollupSound(currentProgressiveRollup);
  }
  Finish();
}

void DrvProgProgressiveRollupHelper::Cleanup() {
  // Emptying the member here makes a repeated Cleanup do nothing.
  const auto rollup = std::exchange(currentProgressiveRollup, {});
  const auto cabinet = ICabinetManager::Instance();
  if (rollup && cabinet) cabinet->RemoveCustomRollupSound(rollup);
}

void DrvProgProgressiveWinCelebrationController::Describe(Fields& fields) {
  fields(NAMED(progressiveTextMeters, jackpotCharacterObjects, progressiveDataController));
}

void DrvProgProgressiveWinCelebrationController::Perform() {
  SetupProgressive();
  Finish();
}

void DrvProgProgressiveWinCelebrationController::SetupProgressive() {
  if (!progressiveDataController || progressiveDataController->ProgressiveAmount < 1) return;
  // An index of -1 becomes the largest size_t, so the two bounds checks below reject it as well.
  const auto index = static_cast<size_t>(progressiveDataController->ProgressiveIndex);
  if (index < progressiveTextMeters.size() && progressiveTextMeters[index]) {
    progressiveTextMeters[index]->text = Format("{0:n0}", progressiveDataController->ProgressiveAmount);
    progressiveTextMeters[index]->Owner().SetActive(true);
  }
  if (index < jackpotCharacterObjects.size() && jackpotCharacterObjects[index]) {
    jackpotCharacterObjects[index]->SetActive(true);
  }
}

void DrvProgProgressiveWinCelebrationController::Cleanup() {
  // All meters and characters are hidden, whichever was shown, because the index may have changed
  // with newer wins.
  for (const auto& meter : progressiveTextMeters) {
    if (!meter) continue;
    meter->text.clear();
    meter->Owner().SetActive(false);
  }
  for (const auto& character : jackpotCharacterObjects) {
    if (character) character->SetActive(false);
  }
}

}  // namespace Games::Shared
