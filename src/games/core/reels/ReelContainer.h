#pragma once

#include "Reel.h"
#include "ReelContainerBase.h"
#include "audio/ReelAudioPlayer.h"

namespace Games::Shared {

// Starts its reels together and lets them land one after another, the first reel first: each begins to count its spin
// time when the one before it scrolls its final symbols in.
class ReelContainer : public ReelContainerBase {
 public:
  void Describe(Fields& fields) override;

  void Initialize(int reelHeight, const SymbolNames& reelStrips, const PaylinePatterns& paylinePatterns,
                  const std::vector<int>& coldReelStops) override;
  void PrepareSpin() override;
  void Spin() override;
  void SetReelStops(const std::vector<int>& newReelStops) override;
  // The reels land at once, or as soon as their stops are known.
  void Slam() override;
  void CancelSpin() override;
  void SpinForever(bool spinForever, const std::vector<int>& reelIndices) override;
  void SpinForever(bool spinForever, int reelIndex) override;
  bool WillLand() const override;

  int ReelCount() const override { return static_cast<int>(reels.size()); }
  Ref<IReel> Reel(int reelIndex) const override;

  Ref<SymbolPool> symbolPool;
  std::vector<Ref<Shared::Reel>> reels;  // they are numbered by their place here
  Ref<ReelAudioPlayer> reelAudioPlayer;
  bool allowSlamQueue = false;  // a slam that comes before the stops are known is not forgotten

 protected:
  void OnCreated() override;
  void OnStarted() override;
  void Update() override;

  void InvokeAllReelsStarted() override;

  virtual void IndividualReelStartedHandler(int reelIndex);
  virtual void IndividualReelSpliceBeginHandler(int reelIndex);
  virtual void IndividualReelSlammedHandler(int reelIndex);
  virtual void IndividualReelBouncedHandler(int reelIndex);
  virtual void IndividualReelStoppedHandler(int reelIndex);
  virtual void StartNextReelTime(int stoppedReelIndex);

  bool reelsSpinning = false;  // from the first start to the last stop
  std::vector<int> reelStops;  // of the spin that runs; none before the reply

 private:
  void TellWhenAllHaveStarted();

  bool allHaveStarted = false;
};

}  // namespace Games::Shared
