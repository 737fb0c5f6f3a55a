#pragma once

#include "games/core/anticipation/legacy/AnticipationSmartAnimation.h"
#include "games/core/dash/returns/BonusCompleteDashDataUpdater.h"
#include "games/core/data/IBetInfoForwarder.h"
#include "games/core/data/reels/ISymbolWindowForwarder.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/reels/symbols/SymbolList.h"
#include "games/core/wins/legacy/LegacySymbolAnimationController.h"
#include "games/core/wins/sounds/SymbolSoundController.h"

// How the reels of the angler win.
namespace Games::MarrelOzzo {

using namespace Shared;

// What lakes and free games have paid.
class FishingBonusWinDataHolder final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dataForwarder, bobberBonusWinName, freeGamesWinName)); }

  double FreeGamesWin = 0;
  double BobberBonusWin = 0;

  Ref<GenericDataForwarderBase> dataForwarder;
  std::string bobberBonusWinName, freeGamesWinName;

 protected:
  void OnCreated() override;

 private:
  void DataReceived(const ForwarderData& data);
};

// The dash says what the player comes back with.
class FishingBonusDashDataUpdater final : public BonusCompleteDashDataUpdater {
 public:
  void Describe(Fields& fields) override;

  Ref<FishingBonusWinDataHolder> bonusDataHolder;

 protected:
  double GetBonusTotalWin(const std::string& bonusWinName) const override;
  // Of the spin that has led there: the player may have closed the game since.
  double BaseGameWin() const override;
};

// The reels fall silent behind a popup of the casino. While they are hidden, the music belongs to somebody else.
class GameLayerAudioPopupMuter final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(stopSpinMusicFlow)); }

  DelayObject stopSpinMusicFlow;

 protected:
  void OnStarted() override;

 private:
  void PopupOpened() {
    if (Running()) stopSpinMusicFlow->PerformDelayAction({});
  }
};

// Symbols that have hoped for a bonus stay as they were when they landed.
class MarrelOzzoBonusSmartAnimation final : public AnticipationLoopingSmartAnimation {
 public:
  void Cleanup() override;
};

// A reel full of wilds has a sound of its own.
class FishingSymbolSoundController final : public SymbolSoundController {
 protected:
  using SymbolSoundController::GetWinAudio;
  Ref<AudioHolder> GetWinAudio(const Counted<IWinData>& win) const override;
  virtual int GetMaxWildReelCount(const IWinData& win) const;
};

// Symbols stand still in wins below the bet, and make much of great ones.
class FishingSymbolSpriteController final : public SymbolSpriteSequenceController {
 public:
  void Describe(Fields& fields) override;
  void AnimateSymbols(const std::vector<SymbolLocation>& symbolsToAnimate, const std::string& winName) override;

  Ref<IBetInfoForwarder> betInfoForwarder;
  Ref<WinsForwarder> winsForwarder;
  float animationWinThreshold = 5;  // in bets; from here on they have an intro

 protected:
  void OnStarted() override;

 private:
  void BetInfoForwarderOnForwardBetInfo(const IBetInfo& info) { totalBet = info.TotalWager; }
  void WinsForwarderOnForwardWins(const WinList& wins) { winData = wins; }

  std::int64_t totalBet = 0;
  WinList winData;
};

// A reel full of wilds lands, and something may still come of it.
class WildWaysSmartSoundController final : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<ISymbolWindowForwarder> symbolWindowForwarder;
  Ref<WinsForwarder> winsForwarder;
  Ref<IReelContainer> reelContainerObject;
  Ref<SymbolList> symbolList;
  int requiredWildsPerReel = 3;
  std::vector<std::string> wildSymbolNames, symbolsToIgnore;
  std::vector<Ref<AudioHolder>> smartSoundHolders;  // for the first such reel of a spin, the second …

 protected:
  void OnStarted() override;

 private:
  void WinsForwarderOnForwardWins(const WinList& wins) { winData = wins; }
  void SymbolWindowForwarderOnSymbolWindowChanged(const SymbolNames& window, bool);
  void ReelContainerOnReelBounced(int reel);
  bool CheckInWin(int reel) const;
  bool MayStillWin(int reel);
  int GetGreatestStoppedReel(int reel) const;
  void IncreaseSymbolCount(const std::string& name);
  static std::string ModifySymbolName(std::string name);
  bool IsWild(const std::string& name) const { return std::ranges::count(wildSymbolNames, name) > 0; }
  bool HasRequiredWilds(int reel) const;
  std::set<std::string> NamesOn(int reel) const;

  SymbolNames symbolWindow;
  WinList winData;
  std::map<std::string, int> symbolCounts;
  std::vector<bool> stoppedReels;
  int currentSmartIndex = 0;
};

}  // namespace Games::MarrelOzzo
