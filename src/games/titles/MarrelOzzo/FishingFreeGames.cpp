/*
 * Divides what free games have won by the number of initiations, so that the dash and a value
 * extractor can give the share of one, and sets up the summary and retrigger screens for several.
 * The divisor comes from NumInitiationsIn, which returns at least 1, so the divisions here need no
 * check for zero. The dim step stands apart from this: it notes the displayed symbols when the
 * reels have stopped, darkens them as a timed delay and puts them back in Cleanup.
 */
#include "FishingFreeGames.h"

#include "FishingRecord.h"
#include "games/core/WriteInto.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "games/core/reels/symbols/Symbol.h"

namespace Games::MarrelOzzo {

using namespace DataForwarderUtility;

static const Registered<FishingSummaryScreenController> registeredFishingSummaryScreenController;
static const Registered<FishingFreeGamesDashDataUpdater> registeredFishingFreeGamesDashDataUpdater;
static const Registered<TotalWinInitiationExtractor> registeredTotalWinInitiationExtractor;
static const Registered<MarrelOzzoRetriggerScreenController> registeredMarrelOzzoRetriggerScreenController;
static const Registered<MarrelOzzoRetriggerSymbolDimDelay> registeredMarrelOzzoRetriggerSymbolDimDelay;

static constexpr int gamesForEachWay = 5;

void FishingSummaryScreenController::Describe(Fields& fields) {
  SummaryScreenController::Describe(fields);
  fields("freeGamesValue, initiatingWaysValue, multiTotalWinValue", unmultipliedValue, initiatingWaysValue,
         multiTotalWinValue);
}

void FishingSummaryScreenController::ForwardData(const INetworkData& count) {
  // The floor is applied after the base call, so whatever that call leaves in initiations, the
  // value is at least 1 from here on.
  MultiInitiationSummaryScreenController::ForwardData(count);
  initiations = std::max(1, initiations);
}

void FishingSummaryScreenController::PerformDelayAction(const DelayCallback& delayFinished) {
  // The total is written before the base class starts the delay, so the label is right from its
  // first moment. With a single initiation the label keeps its text.
  if (initiations > 1 && multiTotalWinValue) multiTotalWinValue->text = Written(GetWinAmount());
  MultiInitiationSummaryScreenController::PerformDelayAction(delayFinished);
}

void FishingFreeGamesDashDataUpdater::ForwardData(const INetworkData& resultData) {
  // Set ahead of the base call, so that the flag already fits this result while the base class
  // works on it.
  currentSpin.IsPart = NumInitiationsIn(Find(resultData, "SpinResult\\FreeGamesParameters")) > 1;
  DashDataUpdater::ForwardData(resultData);
}

double FishingFreeGamesDashDataUpdater::GetSpinWinnings(const INetworkData& resultData) const {
  return DashDataUpdater::GetSpinWinnings(resultData) /
         NumInitiationsIn(Find(resultData, "SpinResult\\FreeGamesParameters"));
}

std::any TotalWinInitiationExtractor::ExtractData(const INetworkData& data, const DataPiece*) {
  // The cast comes before the division to keep the fraction: 250 for 4 initiations gives 62.5, not
  // 62. The std::any holds a double, and a reader has to cast it to exactly that type.
  return static_cast<double>(LongAt(data, "TotalFreeGamesWin")) / NumInitiationsIn(data);
}

void MarrelOzzoRetriggerScreenController::Describe(Fields& fields) {
  RetriggerScreenController::Describe(fields);
  fields(NAMED(multiInitiationDelay, multiplierText, preMultipliedAmountText));
}

void MarrelOzzoRetriggerScreenController::FreeGamesParametersRecieved(const IFreeGamesParameters& parameters) {
  RetriggerScreenController::FreeGamesParametersRecieved(parameters);
  // Up to five games come from a single way, and then the delay and texts of the base class stay.
  // With 15 games the multiplier reads "3" and the amount before it "5".
  if (parameters.AdditionalFreeGamesAwarded <= gamesForEachWay) return;
  currentScreenDelay = multiInitiationDelay;
  WriteInto({multiplierText}, std::to_string(parameters.AdditionalFreeGamesAwarded / gamesForEachWay));
  WriteInto({preMultipliedAmountText}, std::to_string(gamesForEachWay));
}

void MarrelOzzoRetriggerSymbolDimDelay::OnStarted() {
  // Without a container no symbols are ever noted, so Others stays empty and the step only waits.
  if (!reelContainerObject) return;
  reelContainerObject->AllReelsStopped.Add(this, &MarrelOzzoRetriggerSymbolDimDelay::AllReelsStopped);
}

std::vector<Ref<ClipPlayer>> MarrelOzzoRetriggerSymbolDimDelay::Others() const {
  std::vector<Ref<ClipPlayer>> others;
  for (const auto& reel : displayingSymbols) {
    for (const Ref<Symbol>& symbol : reel) {
      // The null check has to come first, since the name is read through the symbol. Symbols
      // without a ClipPlayer are left out as well.
      if (!symbol || std::ranges::count(excludedSymbols, symbol->symbolName) > 0) continue;
      if (const auto player = symbol->Get<ClipPlayer>()) others.push_back(player);
    }
  }
  return others;
}

Routine MarrelOzzoRetriggerSymbolDimDelay::DelayForTime() {
  for (const auto& player : Others()) {
    if (AnimationExtensions::EnsureClip(player, dimClip)) player->Play(dimClip->name);
  }
  // All players start in the same pass, so one wait of the clip's length covers them together.
  // Without a clip the wait is 0 seconds.
  co_await Seconds(dimClip ? dimClip->length : 0);
}

void MarrelOzzoRetriggerSymbolDimDelay::Cleanup() {
  for (const auto& player : Others()) {
    if (!AnimationExtensions::EnsureClip(player, resetClip)) continue;
    // Stopped first, so that a dim clip that is still running doesn't write over the pose sampled
    // next.
    player->Stop();
    AnimationExtensions::SampleAnimationWithoutPlaying(player, resetClip);
  }
}

}  // namespace Games::MarrelOzzo
