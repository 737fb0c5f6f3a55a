/*
 * Turns the stop of the wheel into a sorted list of wins and plays them one by one with growing
 * sums. The forwarders store the wedge values, the bet, the jackpots and the wheel parameters as
 * they come; nothing is worked out until StartSummary builds the list. That list then decides the
 * segment group, the kind of intro and the length reported to the caller. PlaySummary runs as a
 * routine, and SlamSummary stops it and puts the final state in its place, so it relies on a list
 * that StartSummary has made.
 */
#include "DZB7WheelSummary.h"

#include <charconv>

#include "DZB7Wheel.h"

namespace Games::DZB7_BW {

static const Registered<DZB7WheelSummary> registeredDZB7WheelSummary{
    "Assets.Games.DZB7_BW.WheelBonus.Control.DZB7WheelSummary"};
static const Registered<DelayedSlamWheelSummary> registeredDelayedSlamWheelSummary{
    "Games.DZB7_BW.Shared_All.Control.Flow.DelayedSlamWheelSummary"};

void DZB7WheelSummary::Describe(Fields& fields) {
  fields(NAMED(wheelForwarder, betInfoForwarder, progressiveWinDataForwarder, dzb7WheelBonusForwarder, sparkleSound,
               finalSparkleSound, zorbixAwardedSound, delayBetweenWins, summaryParent, summaryTextAreas,
               summaryTextAnimations, sumaryIntros, segmentsContainer));
}

// What the server says

void DZB7WheelSummary::OnCreated() {
  if (wheelForwarder) wheelForwarder->DataReceived.Add(this, &DZB7WheelSummary::OnWheelDataReceived);
  if (betInfoForwarder) betInfoForwarder->ForwardBetInfo.Add(this, &DZB7WheelSummary::OnBetInfoReceived);
  ListenTo(dzb7WheelBonusForwarder, this, &DZB7WheelSummary::OnDZB7WheelValuesReceived);
  if (!progressiveWinDataForwarder) return;
  progressiveWinDataForwarder->DataReceived.Add(this, &DZB7WheelSummary::ProgressiveHit);
  // Jackpots that were known before this component subscribed are taken over at once.
  ProgressiveHit(progressiveWinDataForwarder->GetProgressiveLevelData());
}

// Missing keys fall back to no values, one pointer and no Zorbix, so nothing of an earlier wheel
// is kept.
void DZB7WheelSummary::OnDZB7WheelValuesReceived(const ForwarderData& data) {
  wheelStopValues =
      data.FetchData<std::vector<std::string>>(DZB7WheelBonusData::WheelValues).value_or(std::vector<std::string>());
  pointerCount = data.FetchData<int>(DZB7WheelBonusData::WheelPointers).value_or(1);
  zorbixTriggered = data.FetchData<bool>(DZB7WheelBonusData::ZorbixTriggered).value_or(false);
}

// The new levels replace the old ones as a whole; if a name comes twice, its last amount counts.
void DZB7WheelSummary::ProgressiveHit(const Shared::ProgressiveLevels& data) {
  awardedProgressives.clear();
  for (const auto& level : data) awardedProgressives[level.LevelName] = level.WinAmount;
}

// What has been won

static std::optional<std::int64_t> NumberIn(const std::string& text) {
  std::int64_t number = 0;
  const char* const end = text.data() + text.size();
  const auto [stop, error] = std::from_chars(text.data(), end, number);
  return error == std::errc() && stop == end ? std::optional(number) : std::nullopt;
}

// None for a wheel that can't be.
std::vector<int> DZB7WheelSummary::FindWedges() const {
  if (wheelStopValues.empty() || !wheelBonusParameters) return {};
  // The count is checked here because GetWedgeIndex throws for a pointer without an offset.
  if (pointerCount < 0 || pointerCount > std::ssize(DZB7WheelUtilities::POINTER_OFFSETS)) return {};
  return DZB7WheelUtilities::GetWedgeIndices(wheelBonusParameters->WheelStopIndex, pointerCount,
                                             static_cast<int>(wheelStopValues.size()));
}

std::string DZB7WheelSummary::WinAtIndex(int index) const {
  // "0" reads as a number, so an index off the wheel becomes a win of zero bets and not an unknown
  // jackpot.
  return index >= 0 && index < std::ssize(wheelStopValues) ? wheelStopValues[static_cast<size_t>(index)] : "0";
}

void DZB7WheelSummary::GenerateWinList() {
  wins.clear();
  for (const int wedge : FindWedges()) AddWin(GetWinByString(wedge, WinAtIndex(wedge)));
  int jackpots = 0;
  // Jackpots get their numbers only after sorting, since each insertion can move the others. The
  // numbers follow the order of display from 0; plain wins get -1.
  for (WheelWin& win : wins) win.progressiveIndex = win.IsProgressive() ? jackpots++ : -1;
}

WheelWin DZB7WheelSummary::GetWinByString(int index, const std::string& win) const {
  // A plain win holds a number of whole bets and is multiplied by the bet later, whereas the
  // amount of a jackpot is already the sum it pays.
  if (const auto bets = NumberIn(win)) return {.amount = *bets, .wheelStop = index, .progressiveName = ""};
  const auto jackpot = awardedProgressives.find(win);
  const std::int64_t amount = jackpot == awardedProgressives.end() ? UntoldAmount() : jackpot->second;
  return {.amount = amount, .wheelStop = index, .progressiveName = win};
}

// Jackpots of which nothing is known share what the others leave of the whole win.
std::int64_t DZB7WheelSummary::UntoldAmount() const {
  int untold = 0;
  std::int64_t rest = wheelBonusParameters->TotalBonusWin - ZorbixAmount();
  for (const int wedge : FindWedges()) {
    const std::string win = WinAtIndex(wedge);
    const auto jackpot = awardedProgressives.find(win);
    if (const auto bets = NumberIn(win)) {
      rest -= *bets * totalBetAmount;
    } else if (jackpot != awardedProgressives.end()) {
      rest -= jackpot->second;
    } else {
      ++untold;
    }
  }
  return untold > 0 ? std::max<std::int64_t>(rest, 0) / untold : 0;
}

// Keeps the list ascending by amount. Among equal amounts the new win goes in front of those
// already listed.
void DZB7WheelSummary::AddWin(const WheelWin& win) {
  const auto place = std::ranges::find_if(wins, [&](const WheelWin& listed) { return listed.amount >= win.amount; });
  wins.insert(place, win);
}

SummaryType DZB7WheelSummary::GetSummaryType() const {
  using enum SummaryType;
  const auto jackpots = std::ranges::count_if(wins, &WheelWin::IsProgressive);
  if (jackpots == 0) return NoProgressives;
  // Checked before Zorbix, so a single jackpot is ProgressiveOnly even when Zorbix has been
  // triggered. Further down, three or more jackpots count as two.
  if (wins.size() == 1) return ProgressiveOnly;
  if (jackpots == 1) return zorbixTriggered ? ZorbixOneProgressive : MixedOneProgressive;
  return zorbixTriggered ? ZorbixTwoProgressives : MixedTwoProgressives;
}

// How it is shown

const SummaryIntro* DZB7WheelSummary::FindIntro(SummaryType type) const {
  const auto intro = std::ranges::find(sumaryIntros, type, &SummaryIntro::type);
  return intro == sumaryIntros.end() ? nullptr : &*intro;
}

float DZB7WheelSummary::StartSummary() {
  // A summary that is still running must end before its list is rebuilt.
  StopRoutines();
  GenerateWinList();
  if (summaryParent) summaryParent->SetActive(true);
  // The group is chosen by the number of wins, so the list has to be complete by now. Without a
  // group nothing is played, and PlaySummary and GetSummaryLength can rely on there being one.
  const SegmentGrouping* const group = GetSegmentGroup();
  segmentsContainer.HideOthers(group);
  if (wins.empty() || !group) return 0;
  const SummaryType type = GetSummaryType();
  StartRoutine(PlaySummary(type));
  return GetSummaryLength(type);
}

void DZB7WheelSummary::StopSummary() {
  if (summaryParent) summaryParent->SetActive(false);
  StopRoutines();
}

// Each win takes as long as the slower of its segment and its text, with a pause before all but
// the first. An intro of 1 second, two wins of 2 and a pause of 0.5 make 5.5; a Zorbix of 3 brings
// it to 9. HandleWheelSummary waits this long, so a wait added to PlaySummary belongs here too.
float DZB7WheelSummary::GetSummaryLength(SummaryType type) const {
  const SummaryIntro* const intro = FindIntro(type);
  const SegmentGrouping& group = *GetSegmentGroup();
  float length = intro ? intro->Duration() : 0;
  for (int i = 0; i < group.Count(); ++i) {
    length += std::max(group.Duration(i), summaryTextAnimations.Duration(wins, i)) + (i > 0 ? delayBetweenWins : 0);
  }
  return zorbixTriggered ? length + summaryTextAnimations.ZorbixDuration() + delayBetweenWins : length;
}

// Shows the sums up to and including winIndex. With -1 they are empty, and an index past the end
// simply means all wins.
void DZB7WheelSummary::UpdateDisplayValues(int winIndex, bool showZorbix) const {
  const std::vector<std::int64_t> jackpots = UpdateProgressiveValues(winIndex, showZorbix);
  std::int64_t bets = 0;
  for (int i = 0; i <= winIndex && i < std::ssize(wins); ++i) {
    const WheelWin& win = wins[static_cast<size_t>(i)];
    if (!win.IsProgressive()) bets += win.amount;
  }
  summaryTextAreas.UpdateText(bets, totalBetAmount, jackpots, showZorbix ? ZorbixAmount() : 0);
}

// The amounts are collected in list order, so the place of each in the result equals its
// progressiveIndex.
std::vector<std::int64_t> DZB7WheelSummary::UpdateProgressiveValues(int winIndex, bool showZorbix) const {
  std::vector<std::int64_t> jackpots;
  for (int i = 0; i <= winIndex && i < std::ssize(wins); ++i) {
    const WheelWin& win = wins[static_cast<size_t>(i)];
    if (!win.IsProgressive()) continue;
    jackpots.push_back(win.amount);
    summaryTextAreas.UpdateDisplayNames(win.progressiveIndex, win.progressiveName);
  }
  summaryTextAreas.UpdateProgressiveText(jackpots, showZorbix ? ZorbixAmount() : 0);
  return jackpots;
}

static void Play(const Ref<Shared::DelayedOneShotAudio>& sound) {
  if (sound) sound->PerformDelayAction({});
}

// Zorbix comes last, also when no jackpot has been won.
Routine DZB7WheelSummary::PlaySummary(SummaryType type) {
  const SegmentGrouping& group = *GetSegmentGroup();
  // Clears what an earlier summary has left before the intro plays.
  UpdateDisplayValues(-1, false);
  const SummaryIntro* const intro = FindIntro(type);
  co_await Seconds(intro ? intro->Play() : 0);
  const int last = static_cast<int>(wins.size()) - 1;
  for (int i = 0; i <= last; ++i) {
    const WheelWin win = wins[static_cast<size_t>(i)];
    float scaleDownTime = 0, progressiveInTime = 0;
    if (i > 0) co_await Seconds(delayBetweenWins);
    segmentsContainer.SetupSegment(group[i], win, zorbixTriggered);
    const float segmentTime = group.DisplaySegment(i);
    // From the second win on, the old sums shrink first and change only once they are small. The
    // first win has nothing to shrink.
    if (i > 0) {
      UpdateProgressiveValues(i, false);
      scaleDownTime = summaryTextAnimations.PlayScaleDown(win.IsProgressive(), win.progressiveIndex, progressiveInTime);
      co_await Seconds(scaleDownTime);
    }
    UpdateDisplayValues(i, false);
    // With Zorbix still to come, the last wedge isn't the end and gets the ordinary sound. The
    // final one also steps in where no ordinary sound is set.
    const bool isFinal = i == last && !zorbixTriggered;
    Play(isFinal || !sparkleSound ? finalSparkleSound : sparkleSound);
    const float scaleUpTime = i == 0 ? summaryTextAnimations.PlayFirstAnimation(win.IsProgressive())
                                     : summaryTextAnimations.PlayScaleUp(win.IsProgressive());
    // The time for shrinking has already passed and is taken off. With a segment of 2 seconds, a
    // jackpot coming in for 1.2 and 0.4 of shrinking, 1.6 remain, and the longer of that and the
    // growing is waited for.
    const float others = i == 0 ? 0 : std::max(segmentTime, progressiveInTime) - scaleDownTime;
    co_await Seconds(std::max(scaleUpTime, others));
  }
  if (!zorbixTriggered) co_return;
  co_await Seconds(delayBetweenWins);
  float progressiveInTime = 0;
  // As with the wins, the jackpot texts are set before the shrinking and the sums after it.
  UpdateProgressiveValues(last, true);
  const float scaleDownTime = summaryTextAnimations.PlayZorbixScaleDown(progressiveInTime);
  Play(zorbixAwardedSound);
  co_await Seconds(scaleDownTime);
  UpdateDisplayValues(last, true);
  co_await Seconds(std::max(summaryTextAnimations.PlayScaleUp(true), progressiveInTime - scaleDownTime));
}

void DZB7WheelSummary::SlamSummary() {
  // The routine must stop first, or it would go on and write partial sums over the final ones.
  StopRoutines();
  if (wins.empty() || pointerCount <= 0) return;
  if (const SummaryIntro* const intro = FindIntro(GetSummaryType())) intro->Slam();
  segmentsContainer.Slam(wins, zorbixTriggered);
  // One win per pointer makes this the last index. Zorbix can be passed as true in any case, since
  // its amount is 0 unless it was triggered.
  UpdateDisplayValues(pointerCount - 1, true);
  summaryTextAnimations.Slam();
  for (const auto& sound : {zorbixAwardedSound, sparkleSound, finalSparkleSound}) {
    if (!sound) continue;
    sound->InterruptReset(false);
    sound->Cleanup();
  }
}

void DelayedSlamWheelSummary::Perform() {
  if (wheelSummary) {
    // The start comes first because it builds the wins that the slam shows; its length is ignored,
    // as nothing is waited for. Finish is called even without a summary, so that the step still
    // ends.
    wheelSummary->StartSummary();
    wheelSummary->SlamSummary();
  }
  Finish();
}

}  // namespace Games::DZB7_BW
