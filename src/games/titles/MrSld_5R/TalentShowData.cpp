/*
 * Keeps the amounts of the talent show and turns them into texts, meters and events. The pick
 * holder adds up finished rounds, and the threshold forwarder keeps what each round asks for. The
 * sign step joins the two: it takes the current round from the holder and looks up the threshold
 * for it. The meter raises an event once its count reaches a threshold that has been set on it,
 * and the lines conditional is fed by a forwarder of its own.
 */
#include "TalentShowData.h"

#include "TalentShowSigns.h"
#include "engine/scenes/Switch.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/data/ShortCoins.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::MrSld_5R {

static const Registered<TalentShowPickDataHolder> registeredTalentShowPickDataHolder;
static const Registered<TalentShowThresholdDataForwarder> registeredTalentShowThresholdDataForwarder;
static const Registered<RollupMeterWithThreshold> registeredRollupMeterWithThreshold;
static const Registered<TalentShowPickDataValueDisplay> registeredTalentShowPickDataValueDisplay;
static const Registered<DelayedUpdateTalentShowThresholdValue> registeredDelayedUpdateTalentShowThresholdValue;
static const Registered<TalentShowInitiatingLinesConditional> registeredTalentShowInitiatingLinesConditional;
static const Registered<TalentShowPickDataValueHolder> registeredTalentShowPickDataValueHolder;

// The picks

void TalentShowPickDataHolder::Describe(Fields& fields) {
  PickDataHolder::Describe(fields);
  fields(NAMED(pickedDolphinController));
}

// The base class takes the new cycle first, and the listeners are told after that.
void TalentShowPickDataHolder::SetCurrentCycleValue(int cycle) {
  PickDataHolder::SetCurrentCycleValue(cycle);
  OnPickCycleChanged(cycle);
}

// A round outside the data, or one with picks still to make, counts as 0, so callers need not
// check the range.
std::int64_t TalentShowPickDataHolder::GetWinAmountForRound(int round) const {
  if (round < 0 || round >= static_cast<int>(pickCycleData.size())) return 0;
  return pickCycleData[round]->PicksRemaining() <= 0 ? pickCycleData[round]->Win() : 0;
}

// Unfinished rounds add nothing. With 300 and 200 won in rounds 0 and 1 and round 2 still open,
// asking for round 2 gives 500. A negative round gives 0.
std::int64_t TalentShowPickDataHolder::GetYouHaveAmount(int round) const {
  std::int64_t sum = 0;
  for (int i = 0; i <= round; ++i) sum += GetWinAmountForRound(i);
  return sum;
}

int TalentShowPickDataHolder::GetPowerhitFishCount(int trainerIndex) const {
  constexpr int fishOfRound = 2;
  int fish = 0;
  // Looks only at rounds before the current one. Each in which this trainer was picked adds two
  // fish, however often the index is listed: picked in two of three past rounds, he has 4.
  for (int i = 0; i < currentCycle && i < static_cast<int>(pickCycleData.size()); ++i) {
    if (std::ranges::count(pickCycleData[i]->PreviouslyPickedIndices, trainerIndex)) fish += fishOfRound;
  }
  return fish;
}

// Whatever is saved of the show, the dolphin goes along with it.
PickDataHolder::Items TalentShowPickDataHolder::GeneratePowerHitData(bool startSummary) const {
  Items items = PickDataHolder::GeneratePowerHitData(startSummary);
  const auto dolphin = DolphinOf(pickedDolphinController);
  // The entry of the dolphin goes in front of those of the base class. Without a dolphin the items
  // stay as they are.
  if (dolphin) items.insert(items.begin(), dolphin->GetPowerhitData());
  return items;
}

// What the dolphin wants

void TalentShowThresholdDataForwarder::ForwardData(const INetworkData& node) {
  using namespace DataForwarderUtility;
  // The shape of the node tells what it holds: an array is the list of thresholds, and an object
  // carries the base value of the first round. Only the array is announced to listeners, and an
  // object without the key keeps the earlier base value.
  if (Is(node, DataType::IntArray)) {
    ThresholdValues = node.GetLongArrayData();
    DataReceived(*ThresholdValues);
  } else if (Is(node, DataType::Object)) {
    FirstRoundBetThresholdBaseValue =
        static_cast<int>(LongAt(node, "FirstRoundBaseThreshold", FirstRoundBetThresholdBaseValue));
  }
}

// Rounds outside the list take the nearest entry: with three thresholds, round 5 gets the third
// and round -1 the first. A round past the end therefore does not look free here, and IsBonusRound
// has to be asked for that. Without a list the answer is 0.
std::int64_t TalentShowThresholdDataForwarder::GetThresholdValueForRound(int round) const {
  if (!ThresholdValues || ThresholdValues->empty()) return 0;
  return (*ThresholdValues)[std::clamp(round, 0, static_cast<int>(ThresholdValues->size()) - 1)];
}

void RollupMeterWithThreshold::FireThresholdValueMet() {
  // Marked before the event goes out, so that a listener who changes the meter does not set it off
  // again. A call from outside also uses up the event until the next rollup.
  eventFired = true;
  ThresholdValueMet();
}

Routine RollupMeterWithThreshold::Rollup(float rollupDuration) {
  // Each rollup may report once, so the mark is cleared before the count begins.
  eventFired = false;
  return TextRollupMeter::Rollup(rollupDuration);
}

// The value is capped at the end of the count before it is compared. With an end of 500 and a
// threshold of 505, a last frame that reaches 510 counts as 500 and does not fire. A threshold of
// 0 is met by the first value that is not negative.
void RollupMeterWithThreshold::ValueChanged(std::int64_t newMeterValue) {
  // The last frame may count beyond the end.
  if (std::min(newMeterValue, displayEndValue) >= thresholdValue && !eventFired) FireThresholdValueMet();
  TextRollupMeter::ValueChanged(newMeterValue);
}

// What the trainers hold

std::string TalentShowPickDataValueDisplay::GetTextForPick(std::int64_t value) { return ShortCoins(value, true); }

void TalentShowPickDataValueDisplay::UpdatePickValueData(const Picks& pickData) {
  for (const auto& [index, value] : pickData) {
    // Both the bright and the dim meter of a trainer get the value. The lists may differ in length
    // or have gaps, and a missing meter is skipped.
    for (const auto* const meters : {&rollupMeters, &dimRollupMeters}) {
      const bool exists = index >= 0 && index < static_cast<int>(meters->size()) && (*meters)[index];
      if (exists) (*meters)[index]->SetValue(value);
    }
  }
}

// The sign

void DelayedUpdateTalentShowThresholdValue::Describe(Fields& fields) {
  fields(NAMED(ThresholdValueText, PickDataHolder, ThresholdDataForwarder, CreditsPerLineForwarder,
               BonusRoundThresholdText, TalentShowMessageObject, FlashAnimationComponent, FlashAnimation,
               PickPromptSignController, ManualUpdate, ManualValue, SetToInitialThresholdValue));
}

void DelayedUpdateTalentShowThresholdValue::OnStarted() {
  if (!PickPromptSignController) return;
  PickPromptSignController->ShowBonusRoundText.Add(this, &DelayedUpdateTalentShowThresholdValue::DisplayBonusRoundText);
  PickPromptSignController->BonusRoundShowDefaultMessage.Add(
      this, &DelayedUpdateTalentShowThresholdValue::SwitchBonusToDefaultMessage);
}

// A manual value comes before all else. The first round, or a sign set to the initial value,
// multiplies the base by the credits per line: a base of 50 at 2 credits gives 100, and missing
// credits give 0. Later rounds read the list, and a bonus round gives 0.
std::int64_t DelayedUpdateTalentShowThresholdValue::Threshold() const {
  if (ManualUpdate) return ManualValue;
  const int round = PickDataHolder ? PickDataHolder->GetCurrentCycle() : 0;
  if (!ThresholdDataForwarder) return 0;
  if (round == 0 || SetToInitialThresholdValue) {
    const auto credits = CreditsPerLineForwarder
                             ? CreditsPerLineForwarder->LastData().FetchData<std::int64_t>("CreditsPerLine")
                             : std::nullopt;
    return ThresholdDataForwarder->FirstRoundBetThresholdBaseValue * credits.value_or(0);
  }
  return ThresholdDataForwarder->IsBonusRound(round) ? 0 : ThresholdDataForwarder->GetThresholdValueForRound(round);
}

void DelayedUpdateTalentShowThresholdValue::Perform() {
  // Undoes what the bonus messages have switched, so that the label is visible again in a new
  // round.
  Switch(BonusRoundThresholdText, false);
  Switch(TalentShowMessageObject, false);
  if (ThresholdValueText) ThresholdValueText->Owner().SetActive(true);
  const std::int64_t threshold = Threshold();
  // A threshold of 0 leaves the old text on the label, unless it was set by hand: then 0 is
  // written, too.
  if (ThresholdValueText && (threshold > 0 || ManualUpdate)) {
    ThresholdValueText->text = TalentShowPickDataValueDisplay::GetTextForPick(threshold);
  }
  Finish();
}

// The bonus text takes the place of the threshold label. The flash is extra: without a usable clip
// the text still appears.
void DelayedUpdateTalentShowThresholdValue::DisplayBonusRoundText() {
  if (ThresholdValueText) ThresholdValueText->Owner().SetActive(false);
  Switch(BonusRoundThresholdText, true);
  if (AnimationExtensions::EnsureClip(FlashAnimationComponent, FlashAnimation)) {
    FlashAnimationComponent->Play(FlashAnimation->name);
  }
}

// The threshold label stays off here, since the message takes the place of the bonus text. Perform
// brings the label back.
void DelayedUpdateTalentShowThresholdValue::SwitchBonusToDefaultMessage() {
  if (FlashAnimationComponent) FlashAnimationComponent->Stop();
  Switch(BonusRoundThresholdText, false);
  Switch(TalentShowMessageObject, true);
}

void TalentShowInitiatingLinesConditional::OnCreated() {
  if (!initiatingLinesGenericForwarder) return;
  initiatingLinesGenericForwarder->onDataReceived.Add(this, &TalentShowInitiatingLinesConditional::DataReceived);
}

void TalentShowInitiatingLinesConditional::DataReceived(const ForwarderData& data) {
  // Data without the entry counts as 0 lines, which can still pass LessThan or Equals. With a
  // conditional value of 2, three lines pass GreaterThan and two pass Equals.
  const int lines = data.FetchData<std::int32_t>(dataName).value_or(0);
  SetPasses(comparisonCondition == Condition::GreaterThan ? lines > conditionalValue
            : comparisonCondition == Condition::LessThan  ? lines < conditionalValue
                                                          : lines == conditionalValue);
}

}  // namespace Games::MrSld_5R
