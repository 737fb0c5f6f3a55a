#pragma once

#include "FreeGamesParametersForwarder.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Shows how many free games there are, how many have been played and how many remain. Games that are added count up,
// with a tick each.
class FreeGamesCounter : public Component, public virtual IPowerhitListener {
 public:
  enum class RollupTimeSettings { Increment, Duration };  // whether the time is for each step or for all of them
  struct FreeGamesRollupTiming {
    int minFreeGames = 0;  // holds for more than these
    float rollupTime = 0;
    void Describe(Fields& fields) { fields(NAMED(minFreeGames, rollupTime)); }
  };

  void Describe(Fields& fields) override;

  void MatchData();
  // A game begins, and its reply is not there yet.
  void IncrementGamesPlayed();
  void ResetText();
  void SetTotalGamesAwardedText(std::int64_t amount);
  void SetGamesUsedText(std::int64_t amount) { Write(gamesUsedText, amount); }
  void SetGamesRemainingText(std::int64_t amount) { Write(gamesRemainingText, amount); }

  virtual void RollupTotalGamesText(const Event<>& complete = {});
  void RollupTotalGamesText_TimeBased(float duration, const Event<>& complete = {});
  // Shows the total at once. Whoever waits for the count is not told.
  void SnapTotalGamesText();
  bool RollingUp() const { return rollingUp; }
  Event<> RollupComplete;

  void OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) override { MatchData(); }
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  bool rollupWithWinMeter = false;      // counts while the dash counts the win that brought the games
  bool dontExceedRollupTiming = false;  // but no longer than by its own time
  bool useVariableRollupTimings = false;
  Ref<FreeGamesParametersForwarder> freeGamesForwarder;
  Ref<AudioHolder> incrementAudio;
  DelayObject incrementAudioDelay;
  RollupTimeSettings rollupSetting = RollupTimeSettings::Increment;
  int incrementAmount = 1;
  float rollupTiming = 0.2f;
  std::vector<FreeGamesRollupTiming> variableRollupTimings = {{0, 0.2f}, {20, 0.15f}, {50, 0.1f}};
  int totalGamesStartValue = 0;
  std::vector<Ref<Label>> totalGamesAwardedText, gamesRemainingText, gamesUsedText;

 protected:
  void OnStarted() override;
  void OnEnabled() override;
  void OnDisabled() override;

  virtual void FreeGamesForwarder_DataReceived(const IFreeGamesParameters& parameters) { freeGamesData = parameters; }
  virtual Routine PerformTotalGamesTextRollup(float incrementTime);
  // What is heard with each game that is counted, the first of them being 1, and after the last one.
  virtual void PlayIncrementAudio(int games);
  virtual void PlayCompleteAudio(int games) {}
  virtual float GetVariableRollupTiming() const;

  std::optional<IFreeGamesParameters> freeGamesData;
  std::int64_t totalGamesAwardedDisplayed = 0;

 private:
  static void Write(const std::vector<Ref<Label>>& texts, std::int64_t amount);
  std::int64_t Awarded() const { return freeGamesData ? freeGamesData->FreeGamesAwarded : totalGamesAwardedDisplayed; }
  void StartRollup(float incrementTime, const Event<>& complete);
  void WinRollupStarted(float duration);

  bool rollingUp = false;
  Event<> rollupCallback;  // also of those who asked while it counted
};

// One that takes its numbers from a generic forwarder, by the names that they have there.
class ToldFreeGamesCounter : public FreeGamesCounter, public virtual IDataListener<ForwarderData> {
 public:
  ToldFreeGamesCounter();
  void Describe(Fields& fields) override;
  void UpdateData(const ForwarderData& data) override;

  std::string totalGamesAwardedDataName = "FreeGamesAwarded";
  std::string gamesRemainingDataName = "FreeGamesRemaining";
  std::string gamesUsedDataName = "FreeGamesUsed";
};

// Has the counter do something in the course of a flow.
class DelayedFreeGamesCounterAction : public Step {
 public:
  enum class AvailableActions { MatchData, IncrementGamesPlayed, RollupTotalGamesText, Reset, WaitRollupComplete };

  void Describe(Fields& fields) override { fields(NAMED(action, freeGamesMeters)); }

  AvailableActions action = AvailableActions::MatchData;
  Ref<FreeGamesCounter> freeGamesMeters;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void RollupFinished() { Finish(); }
};

}  // namespace Games::Shared
