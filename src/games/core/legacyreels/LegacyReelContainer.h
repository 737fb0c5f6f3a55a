#pragma once

#include "LegacyReel.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/reels/audio/ReelAudioPlayer.h"

namespace Games::Shared {

// Has the clock of all its reels: it starts them one after another, lets them turn for one common time, and then lands
// them one after another.
class LegacyReelContainer : public ReelContainerBase {
 public:
  struct SpinSettings {
    Shared::SpinDirection spinDirection = Shared::SpinDirection::FORWARD;
    float spinSpeed = 1;  // of the clips
    float spinTime = 1;   // in seconds, from when all of them turn
    void Describe(Fields& fields) { fields(NAMED(spinDirection, spinSpeed, spinTime)); }
  };
  struct ReelSpinSettings : LegacyReel::SpinSettings {
    Ref<LegacyReel> reelReference;
    void Describe(Fields& fields);
  };

  void Describe(Fields& fields) override;

  void Initialize(int reelHeight, const SymbolNames& reelStrips, const PaylinePatterns& paylinePatterns,
                  const std::vector<int>& coldReelStops) override;
  void PrepareSpin() override;
  void Spin() override;
  void SetReelStops(const std::vector<int>& newReelStops) override;
  void Slam() override;
  void CancelSpin() override;
  void SpinForever(bool spinForever, const std::vector<int>& reelIndices) override;
  void SpinForever(bool spinForever, int reelIndex) override;
  void PreventIndividualReelSlam(bool prevent) override;
  bool WillLand() const override { return !reelStops.empty(); }
  // For games that move their reels by themselves: all are at rest, wherever they are.
  void ClearSpin();
  virtual void SetStopDelay(int reelIndex, float stopDelay) { reels.at(reelIndex).stopDelay = stopDelay; }
  float DefaultSpinSpeed() const { return spinSettings.spinSpeed; }

  int ReelCount() const override { return static_cast<int>(reels.size()); }
  Ref<IReel> Reel(int reelIndex) const override;

  Ref<SymbolPool> symbolPool;
  Ref<ReelAudioPlayer> reelAudioPlayer;
  SpinSettings spinSettings;
  std::vector<ReelSpinSettings> reels;  // they are numbered by their place here
  bool allowSlamQueue = true;           // a slam that comes before the stops are known is not forgotten
  bool PreventSlam = false;

 protected:
  void OnCreated() override;
  void OnStarted() override;

  virtual void StartSpin();
  virtual Routine DelaySpinStarts();
  virtual bool CheckForIndividualReelNotStarted(int reel) const;
  virtual float SpinTime() const { return spinSettings.spinTime; }
  // It stands still while the others turn.
  virtual bool StaysLocked(int reel) const { return false; }
  void TellWhenAllHaveStarted();
  // Lands the reels when their time has come, and begins anew when that has changed.
  virtual void MonitorSpin();

  virtual void IndividualReelStarted_Handler(int reelIndex);
  virtual void IndividualReelStopped_Handler(int reelIndex);
  void IndividualReelSlammed_Handler(int reelIndex);
  void IndividualReelBounced_Handler(int reelIndex);
  void IndividualReelSpinForeverChanged_Handler(int reelIndex, bool spinForever);

  bool reelsAreSpinning = false;  // from the first start to the last stop
  std::vector<int> reelStops;     // of the spin that runs; none before the reply

 private:
  Routine WaitForSpin();
  void StartNextReel();

  size_t startedReels = 0;  // that have been told to
  bool allHaveStarted = false;
  bool queueingSpinForever = false;  // more of them are about to be held
  float remainingSpinTime = 0;
  RoutineHandle spinStarts;
  RoutineHandle spinStops;
};

}  // namespace Games::Shared
