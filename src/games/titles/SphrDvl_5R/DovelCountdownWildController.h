#pragma once

#include "DovelCountdownWildSymbol.h"
#include "SpinByWilds.h"
#include "games/bonuses/wilds/LastingWilds.h"
#include "games/core/conditions/SetableCondition.h"
#include "scarabs/ScarabPresentationController.h"

namespace Games::SphrDvl_5R {

// The wilds with counters that lie over the reels. Each counts down before a spin, and leaves with its reel after its
// last one. In free games a new one may have to wait until the symbol on which it has landed has turned.
class DovelCountdownWildController : public LastingWilds {
 public:
  using Wild = Ref<DovelCountdownWildSymbol>;
  struct ScarabSwapSymbols {
    Wild symbol;
    DovelCountdownWildData data;
  };

  void Describe(Fields& fields) override;
  void AllDataForwarded(const std::string& command) override;

  // Empty where none lies.
  Wild GetActiveWild(const SymbolLocation& location) const;
  const std::vector<Wild>& GetActiveWilds() const { return activeWilds; }
  bool CheckWinForWild(const IWinData& win) const;

  // The next spin begins.
  void CountDown();
  // Those that the last reply has wound up again, from the left and from above. They still show the old number.
  std::vector<Wild> GetReInitiatedWilds() const;
  // They show what the server says.
  void FinishReInitiatedWilds();

  // Lets the symbol on the reel stand in for the wild, if it can. Nobody sees the wild meanwhile.
  void SetupWildForWin(DovelCountdownWildSymbol& wild, const Ref<Symbol>& cycleSymbol);
  void TurnOnWild(const Wild& wild);

  // Those that wait for their symbols.
  const std::vector<ScarabSwapSymbols>& GetSymbolsToSwap() const { return wildsToSwap; }
  void EnableScarabSwapWilds(const ScarabSwapSymbols& swap);
  // Also those whose symbols have not turned are there now.
  void FinishSwaps();

  // Shows these and no others, as if they had been there all the time.
  void PowerHitReInitialize(const ICountdownWildParameters& parameters);
  void DeactivateCurrentActiveWilds();

  Ref<CountdownWildDataForwarder> wildDataForwarder;
  Ref<ScarabPresentationController> scarabController;
  Ref<DovelFreeGamesParameters> freeGamesParameters;
  DelayObject betStopChangedFlow, betStopChangedClearWincycle;
  std::vector<Ref<DovelCountdownWildSymbolContainer>> wildGrid;  // by reel
  Ref<SetableCondition> wildsInitiatedCondition;                 // the first one has come in this spin
  Ref<SetableCondition> wildsThereCondition;                     // there are some
  Ref<SetableCondition> wildsReInitiatedCondition;               // some have been wound up again in this spin
  bool inFreeGames = false;

 protected:
  void OnCreated() override;
  void EndLastSpin() override;
  void ShowReply() override;
  void ShowAtRest() override { PowerHitReInitialize(ICountdownWildParameters(wildParameters)); }
  void ShowBet(int betStop) override;

 private:
  void OnWildData(const ICountdownWildParameters& parameters) { nextParameters = parameters; }
  void OnFirstWild(const ICountdownWildParameters& parameters);
  void OnReelStopped(int reel);
  void OnAllReelsStopped() { FinishReInitiatedWilds(); }
  void RemoveExpiredWilds();
  bool ScarabFeatureWildSwap(const DovelCountdownWildData& wild, const Wild& symbol);
  void ShowStateOf(int betStop);
  void ShowGoldenAt(SymbolLocation place, bool isGolden) const;
  void Leave(DovelCountdownWildSymbol& wild);
  void TellOfWilds(bool haveCome) const;

  const std::vector<DovelCountdownWildData>& WildsOf(const ICountdownWildParameters& parameters) const {
    return inFreeGames ? parameters.FreeGamesCountdownWilds : parameters.CountdownWilds;
  }
  Wild At(const SymbolLocation& location) const;
  Ref<DovelReel> ReelOf(const SymbolLocation& location) const;

  ICountdownWildParameters wildParameters;                 // what is shown
  std::optional<ICountdownWildParameters> nextParameters;  // what the reply says
  std::vector<Wild> activeWilds, reInitiatedWilds;
  std::vector<ScarabSwapSymbols> wildsToSwap;
};

}  // namespace Games::SphrDvl_5R
