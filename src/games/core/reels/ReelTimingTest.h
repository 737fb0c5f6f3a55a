#pragma once

#include "ReelContainer.h"
#include "base/INetworkData.h"

namespace Games::Shared {

// Measures how the reels behave in time, spin after spin, for testers to read. Slammed spins don't count, nor those
// for which the server was so slow that the reels waited.
class ReelTimingTest : public Component {
 public:
  struct ReelTimeInfo {
    ReelTimeInfo(int reelIndex, float time) : reelIndex(reelIndex), spliceTime(time), stopTime(time) {}
    friend ReelTimeInfo operator-(ReelTimeInfo a, const ReelTimeInfo& b);

    int reelIndex;
    // In seconds, since all reels started or since the reel before.
    float spliceTime;
    float stopTime;
  };

  struct SpinTimeInfo {
    void AddFrame(float frameTime);
    friend SpinTimeInfo operator-(const SpinTimeInfo& a, const SpinTimeInfo& b);

    // Frames in a second. Everybody reads them as whole numbers.
    float minFrameRate = -1;
    float maxFrameRate = -1;
    float averageFrameRate = 0;
    int frameCount = 0;
    float responseTime = 0;  // that the server took
  };

  using ReelTimes = std::vector<ReelTimeInfo>;

  void Describe(Fields& fields) override { fields(NAMED(displayName, reelContainer)); }

  // The last spins, newest first, a line for each.
  std::string GetHistory(int count) const;
  std::string GetAverages() const;
  std::string GetMinimumsDisplay() const { return GetReelStopTimes(GetMinFrameRates(), GetMinimums()); }
  std::string GetMaximumsDisplay() const { return GetReelStopTimes(GetMaxFrameRates(), GetMaximums()); }
  std::string GetRangeDisplay() const;
  void ClearHistory() { history.clear(); }

  ReelTimes GetMinimums() const;
  ReelTimes GetMaximums() const;
  SpinTimeInfo GetMinFrameRates() const;
  SpinTimeInfo GetMaxFrameRates() const;

  std::string displayName;
  Ref<ReelContainer> reelContainer;  // without one that on the same object

 protected:
  void OnStarted() override;
  void Update() override;
  virtual void UpdateData(const Integration::INetworkData& message);

 private:
  void AllReelsStarted();
  void ReelSpliceBegins(int reel);
  void ReelLanded(int reel);
  void Slammed(int) { slammed = true; }
  void AllReelsStopped();
  void RemoveLongResponseTimes();
  float Elapsed() const { return static_cast<float>(Clock::Now() - startTime); }

  // The best of each, among all spins.
  template <class Better>
  ReelTimes GetExtremes(Better isBetter) const;
  template <class Better>
  SpinTimeInfo GetExtremeFrameRates(Better isBetter) const;

  static ReelTimeInfo& GetReelInfo(int reelIndex, ReelTimes& list, float defaultTimes);
  std::string GetReelStopTimes(const SpinTimeInfo& spinInfo, const ReelTimes& stopTimes) const;

  double startTime = 0;
  bool slammed = false;
  std::optional<SpinTimeInfo> currentSpinInfo;
  ReelTimes currentStopTimes;
  std::vector<std::pair<SpinTimeInfo, ReelTimes>> history;  // oldest first
};

}  // namespace Games::Shared
