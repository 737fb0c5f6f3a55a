#include "ReelTimingTest.h"

#include <fmt/format.h>

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "integration/INetworkManager.h"

namespace Games::Shared {

using Integration::INetworkManager;
using Integration::ServerProxy;

static const Registered<ReelTimingTest> registeredReelTimingTest;

// Measuring

void ReelTimingTest::OnStarted() {
  if (!reelContainer) reelContainer = Get<ReelContainer>();
  reelContainer->AllReelsStarted.Add(this, &ReelTimingTest::AllReelsStarted);
  reelContainer->ReelBounced.Add(this, &ReelTimingTest::ReelLanded);
  reelContainer->AllReelsStopped.Add(this, &ReelTimingTest::AllReelsStopped);
  reelContainer->Slammed.Add(this, &ReelTimingTest::Slammed);
  for (const auto& reel : reelContainer->reels) reel->OnReelSpliceBegin.Add(this, &ReelTimingTest::ReelSpliceBegins);
  INetworkManager::Instance()->SelectProxy(ServerProxy::RGS)->ServerMessageEvent.Add(this, &ReelTimingTest::UpdateData);
}

void ReelTimingTest::AllReelsStarted() {
  currentStopTimes.clear();
  currentSpinInfo.emplace();
  startTime = Clock::Now();
}

void ReelTimingTest::Update() {
  if (currentSpinInfo) currentSpinInfo->AddFrame(Clock::FrameTime());
}

void ReelTimingTest::UpdateData(const Integration::INetworkData& message) {
  if (!Integration::IsSpin(DataForwarderUtility::TextAt(message, "command"))) return;
  if (!currentSpinInfo) currentSpinInfo.emplace();
  currentSpinInfo->responseTime = Elapsed();
}

void ReelTimingTest::ReelSpliceBegins(int reel) { GetReelInfo(reel, currentStopTimes, 0).spliceTime = Elapsed(); }

void ReelTimingTest::ReelLanded(int reel) { GetReelInfo(reel, currentStopTimes, 0).stopTime = Elapsed(); }

void ReelTimingTest::AllReelsStopped() {
  if (std::exchange(slammed, false)) return;
  ReelTimes times;
  for (int reel = 0; reel < reelContainer->ReelCount(); ++reel) {
    const ReelTimeInfo before = reel == 0 ? ReelTimeInfo(-1, 0) : GetReelInfo(reel - 1, currentStopTimes, 0);
    times.push_back(GetReelInfo(reel, currentStopTimes, 0) - before);
  }
  history.emplace_back(currentSpinInfo.value_or(SpinTimeInfo()), times);
  currentSpinInfo.reset();
  RemoveLongResponseTimes();
}

void ReelTimingTest::RemoveLongResponseTimes() {
  ReelTimes fastest = GetMinimums();
  const float firstSplice = GetReelInfo(0, fastest, -1).spliceTime;
  std::erase_if(history, [&](const auto& spin) { return spin.first.responseTime > firstSplice; });
}

void ReelTimingTest::SpinTimeInfo::AddFrame(float frameTime) {
  const float rate = 1 / frameTime;
  if (minFrameRate < 0 || minFrameRate > rate) minFrameRate = rate;
  if (maxFrameRate < 0 || maxFrameRate < rate) maxFrameRate = rate;
  averageFrameRate = (rate + averageFrameRate * static_cast<float>(frameCount)) / static_cast<float>(frameCount + 1);
  ++frameCount;
}

// Counting

ReelTimingTest::ReelTimeInfo operator-(ReelTimingTest::ReelTimeInfo a, const ReelTimingTest::ReelTimeInfo& b) {
  a.spliceTime -= b.spliceTime;
  a.stopTime -= b.stopTime;
  return a;
}

ReelTimingTest::SpinTimeInfo operator-(const ReelTimingTest::SpinTimeInfo& a, const ReelTimingTest::SpinTimeInfo& b) {
  return {std::trunc(a.minFrameRate) - std::trunc(b.minFrameRate),
          std::trunc(a.maxFrameRate) - std::trunc(b.maxFrameRate),
          std::trunc(a.averageFrameRate) - std::trunc(b.averageFrameRate)};
}

ReelTimingTest::ReelTimeInfo& ReelTimingTest::GetReelInfo(int reelIndex, ReelTimes& list, float defaultTimes) {
  const auto found = std::ranges::find(list, reelIndex, &ReelTimeInfo::reelIndex);
  return found == list.end() ? list.emplace_back(reelIndex, defaultTimes) : *found;
}

// Keeps the one that is better than the other. Below 0 there is none yet.
template <class Better>
static void Keep(float& best, float value, Better isBetter) {
  if (best < 0 || isBetter(value, best)) best = value;
}

ReelTimingTest::ReelTimes ReelTimingTest::GetMinimums() const { return GetExtremes(std::less()); }
ReelTimingTest::ReelTimes ReelTimingTest::GetMaximums() const { return GetExtremes(std::greater()); }
ReelTimingTest::SpinTimeInfo ReelTimingTest::GetMinFrameRates() const { return GetExtremeFrameRates(std::less()); }
ReelTimingTest::SpinTimeInfo ReelTimingTest::GetMaxFrameRates() const { return GetExtremeFrameRates(std::greater()); }

template <class Better>
ReelTimingTest::ReelTimes ReelTimingTest::GetExtremes(Better isBetter) const {
  ReelTimes best;
  for (const auto& spin : history) {
    for (const ReelTimeInfo& time : spin.second) {
      ReelTimeInfo& info = GetReelInfo(time.reelIndex, best, -1);
      Keep(info.spliceTime, time.spliceTime, isBetter);
      Keep(info.stopTime, time.stopTime, isBetter);
    }
  }
  return best;
}

template <class Better>
ReelTimingTest::SpinTimeInfo ReelTimingTest::GetExtremeFrameRates(Better isBetter) const {
  SpinTimeInfo best{-1, -1, -1};
  for (const auto& spin : history) {
    Keep(best.minFrameRate, std::trunc(spin.first.minFrameRate), isBetter);
    Keep(best.maxFrameRate, std::trunc(spin.first.maxFrameRate), isBetter);
    Keep(best.averageFrameRate, std::trunc(spin.first.averageFrameRate), isBetter);
  }
  return best;
}

// Telling

static std::string FPS(float value) { return fmt::format("{:02}fps", static_cast<int>(value)); }

std::string ReelTimingTest::GetReelStopTimes(const SpinTimeInfo& spinInfo, const ReelTimes& stopTimes) const {
  std::string text = FPS(spinInfo.minFrameRate) + " - " + FPS(spinInfo.maxFrameRate) + " (" +
                     FPS(spinInfo.averageFrameRate) + ")  ||   ";
  ReelTimes times = stopTimes;
  for (int reel = 0; reel < reelContainer->ReelCount(); ++reel) {
    const ReelTimeInfo& time = GetReelInfo(reel, times, 0);
    text += fmt::format("{}{:.2f}s / {:.2f}s", reel == 0 ? "" : "  |  ", time.spliceTime, time.stopTime);
  }
  return text;
}

std::string ReelTimingTest::GetHistory(int count) const {
  const size_t shown = std::min<size_t>(std::max(count, 0), history.size());
  std::string text = fmt::format("History (Recent {} Spins):", shown);
  for (size_t i = 0; i < shown; ++i) {
    const auto& [spinInfo, stopTimes] = history[history.size() - 1 - i];
    text += "\n" + GetReelStopTimes(spinInfo, stopTimes);
  }
  return text;
}

std::string ReelTimingTest::GetRangeDisplay() const {
  ReelTimes minimums = GetMinimums();
  ReelTimes range;
  for (const ReelTimeInfo& time : GetMaximums()) range.push_back(time - GetReelInfo(time.reelIndex, minimums, 0));
  return GetReelStopTimes(GetMaxFrameRates() - GetMinFrameRates(), range);
}

std::string ReelTimingTest::GetAverages() const {
  SpinTimeInfo rates{0, 0, 0};
  ReelTimes times;
  for (const auto& [spinInfo, stopTimes] : history) {
    rates.minFrameRate += std::trunc(spinInfo.minFrameRate);
    rates.maxFrameRate += std::trunc(spinInfo.maxFrameRate);
    rates.averageFrameRate += std::trunc(spinInfo.averageFrameRate);
    for (const ReelTimeInfo& time : stopTimes) {
      ReelTimeInfo& sum = GetReelInfo(time.reelIndex, times, 0);
      sum.spliceTime += time.spliceTime;
      sum.stopTime += time.stopTime;
    }
  }
  const auto count = static_cast<float>(std::max<size_t>(history.size(), 1));
  for (float* const rate : {&rates.minFrameRate, &rates.maxFrameRate, &rates.averageFrameRate}) *rate /= count;
  for (ReelTimeInfo& time : times) {
    time.spliceTime /= count;
    time.stopTime /= count;
  }
  return GetReelStopTimes(rates, times);
}

}  // namespace Games::Shared
