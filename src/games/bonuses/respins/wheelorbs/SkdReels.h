#pragma once

#include "SkdSymbols.h"
#include "games/bonuses/respins/HeldReelContainer.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/reels/ReelStopsDataForwarder.h"
#include "games/core/data/reels/ReelStripsDataForwarder.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// One cell.
class SkdReel : public Shared::Reel {
 public:
  void SetReelStrip(const std::vector<std::string>& newReelStrip) {
    if (!newReelStrip.empty()) reelStrip = newReelStrip;
  }
  // On its only row; empty for any other symbol.
  Ref<SkdSymbol> Orb() const { return GetSymbol(0).As<SkdSymbol>(); }

 protected:
  using Reel::SpawnSymbol;
  void SpawnSymbol(MountedSymbol& mount, const std::string& symbolName) override;
  void SpawnSymbol(MountedSymbol& mount, int symbolReelStripIndex) override;
};

// The cells, with the symbols of the game that has led here. When only one or two are open, they turn longer.
class SkdReelContainer : public HeldReelContainer {
 public:
  static constexpr char orbName[] = "SK";

  void Describe(Fields& fields) override;

  // Nothing is shown before the game has lent its symbols.
  void UpdateAvailableSymbols(SymbolList& triggeringSymbolList, const std::string& gameName,
                              const SymbolNames& reelStrips, int reelHeight);
  using HeldReelContainer::Initialize;
  // As the last spin has left them. Its stops are those of the cells that have turned, or of the reels that have led
  // here.
  void Initialize(const SymbolNames& reelStrips, const SkdSymbolRecords& symbolData, const std::vector<int>& coldStops);
  // As they stand there.
  void Initialize(const SymbolNames& reelStrips, const SkdSymbolRecords& symbolData, const SymbolNames& symbolWindow);
  void Uninitialize() { initialized = symbolsInitialized = false; }
  bool Initialized() const { return initialized; }
  void UpdateLockedStates(const SkdSymbolRecords& symbolData);
  void SetReelStrips(const SkdSymbolRecords& symbolData, const SymbolNames& reelStrips);

  void PrepareSpin() override;
  void Spin() override;
  void SetReelStops(const std::vector<int>& newReelStops) override;
  void Slam() override;
  void CancelSpin() override;

  Ref<SkdReel> Cell(int reelIndex) const { return Reel(reelIndex).As<SkdReel>(); }

  Event<const SymbolNames&> SymbolListUpdatedEvent;  // with the strips of the game that has led here

  Ref<SymbolWindowForwarder> symbolWindowForwarder;
  DelayObject reelShakeDelay;  // when an orb lands

 protected:
  void OnStarted() override {
    HeldReelContainer::OnStarted();
    if (reelAudioPlayer) reelAudioPlayer->Init(this, {});
  }
  void IndividualReelStoppedHandler(int reelIndex) override;
  void IndividualReelBouncedHandler(int reelIndex) override;

 private:
  bool CanInitialize(const SymbolNames& reelStrips, const SkdSymbolRecords& symbolData) const;
  const std::vector<std::string>& StripOf(const SkdSymbolData& symbol, int cell, const SymbolNames& reelStrips) const;
  void ShowOrb(int cell, const SkdSymbolData& symbol, const SymbolNames& reelStrips);
  bool WillShowOrb(int cell) const;
  void GreetOrb(SkdSymbol& orb);
  void RestoreSpinDurations();

  std::set<int> stoppedColumns;  // they have had their sound
  std::map<int, float> lengthened;
  bool symbolsInitialized = false;
  bool initialized = false;
  bool slammed = false;
  std::string triggeringGameName;
};

// Brings what the server says to the cells.
class SkdReelController : public Component, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  void AllDataForwarded(const std::string& command) override;

  bool IsSpinning() const;
  void Spin();
  bool Slam();
  void CancelSpin() { reelContainer->CancelSpin(); }

  Event<> AllReelsStopped;  // those that have caught an orb are locked by now

  Ref<SkdDataForwarder> skdDataForwarder;
  Ref<ReelStripsDataForwarder> reelStripsForwarder;
  Ref<SkdReelContainer> reelContainer;
  Ref<ReelStopsDataForwarder> reelStopsDataForwarder;
  Ref<SymbolWindowForwarder> symbolWindowForwarder;

 protected:
  void OnCreated() override;

 private:
  void SetReelStops();
  void ReelStopsReceived(const std::vector<int>& stops) { currentReelStops = stops; }
  void SymbolListUpdated(const SymbolNames& triggeringStrips);
  void HandleAllReelsStopped();

  bool gotMachineInfo = false;
  std::optional<std::vector<int>> currentReelStops;  // that have yet to be used
};

// Holds the last columns back when orbs have landed in all cells but one or two.
class SkdReelAnticipationController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelContainer, symbolWindowForwarder)); }

  Ref<SkdReelContainer> reelContainer;
  Ref<SymbolWindowForwarder> symbolWindowForwarder;

 protected:
  void OnCreated() override;

 private:
  static constexpr int rows = 3;

  void WindowReceived(const SymbolNames& window, bool) { lockedReels = window; }
  void FirstReelStarted();
  void ReelsSlammed(int reelIndex);
  void ReelBounced(int reelIndex);
  Routine Hold(int column, float seconds);

  SymbolNames lockedReels;
  std::set<int> extendedReelSpins;  // columns
  bool slammed = false;
};

}  // namespace Games::Shared
