#pragma once

#include "games/bonuses/respins/BaseGameOrbs.h"
#include "games/core/anticipation/AnticipationController.h"
#include "games/core/data/IDataForwarderPathSettings.h"
#include "games/core/data/reels/ExpandingSymbolsForwarder.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/EndedByStop.h"
#include "games/core/steps/Step.h"

// Reels that catch fire: each turns wild from below, and those behind it have to wait.
namespace Games::MazzoRin {

// Which reels do, and how many times they pay: "WildStacksMultipliers": { "2": { "Multiplier": 3 } }.
class WildStackMultiplierDataForwarder : public Component,
                                         public virtual Shared::IDataForwarder,
                                         public virtual Shared::IDataForwarderPathSettings {
 public:
  using Multipliers = std::vector<std::pair<int, int>>;  // by reel

  std::vector<Shared::DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const Integration::INetworkData& data) override;

  Event<const Multipliers&> WildStackMultipliersReceived;

 private:
  Multipliers savedWildStackMultipliers;
};

// One of the reels.
class WildExpansionController : public Component,
                                public virtual Shared::IPreDataForwardedListener,
                                public virtual Shared::IAllDataForwardedListener {
 public:
  static constexpr const char* WILD_SYMBOL_ID = "WW";

  void Describe(Fields& fields) override;

  void PreDataForwarded(const std::string& command) override;
  void AllDataForwarded(const std::string& command) override;

  bool HasWildStack() const { return wildStackMultiplier > 0; }
  // Otherwise no line can win with it any more, and it stays as it is.
  bool ExpandStillEligible() const;
  bool WillPresent() const { return HasWildStack() && ExpandStillEligible(); }

  // Lets the others turn until it has burnt. False when they need not.
  bool SpinForever();
  // It has landed, and catches fire. False when it doesn't.
  bool HandleReelStopped();
  // It is wild at once.
  void Slam() { SnapWildExpansion(); }

  Event<int> WildExpansionComplete;  // the reel

  Ref<Shared::ReelContainerBase> reelContainer;
  Ref<Shared::Reel> reel;
  Ref<WildStackMultiplierDataForwarder> wildStackMultiplierDataForwarder;
  Ref<Shared::ExpandingSymbolsForwarder> expandingSymbolsForwarder;
  std::vector<Ref<Shared::IAnticipationPattern>> lineWinPatternObjects;
  Shared::DelayObject introReelDelay;
  Shared::DelayObject onSlamDelay;
  Ref<Shared::GrandaVeloRespinsOverlayController> grandaVeloRespinsOverlayController;  // what lies on the symbols stays
  // By row, from the top.
  std::vector<Ref<SceneObject>> dimmerObjects;
  std::vector<Shared::DelayObject> transformDelays;
  std::vector<Shared::DelayObject> preSwapDelays;

 protected:
  void OnStarted() override;
  virtual void SwapToNewSymbol(int row);
  void ShowWild(int row);
  void InvokeWildExpansionComplete();

 private:
  void SnapWildExpansion();
  void SwapAll();
  void OnIntroComplete(Shared::IDelayElement&);
  Routine TransformReels();
  Routine Transform(int row);

  int wildStackMultiplier = -1;
  std::optional<std::pair<int, std::vector<int>>> expandingSymbol;
  int symbolsTransforming = 0;
  bool slammed = false;
  bool presentationCompleteFired = false;
};

// Waits until all reels of the spin have burnt.
class WildExpansionPresentationMonitor : public Shared::EndedByStop<Shared::Step>,
                                         public virtual Shared::IPreDataForwardedListener,
                                         public virtual Shared::IPowerhitListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(wildStackMultiplierDataForwarder, wildExpansionControllers)); }

  void PreDataForwarded(const std::string& command) override { expansionsRemaining = 0; }
  void OnPowerHitGameLoaded(const std::string&, const Integration::INetworkData&,
                            const Integration::INetworkData&) override;
  void OnPowerHitGameReceivedControl(const std::string&, const Integration::INetworkData&,
                                     const Integration::INetworkData&) override {}

  Ref<WildStackMultiplierDataForwarder> wildStackMultiplierDataForwarder;
  std::vector<Ref<WildExpansionController>> wildExpansionControllers;

 protected:
  void OnStarted() override;
  void Perform() override;
  void Rest() override;

 private:
  void MultipliersReceived(const WildStackMultiplierDataForwarder::Multipliers& multipliers);
  void ExpansionComplete(int reel);
  void SlamAll();

  int expansionsRemaining = 0;
  bool monitoring = false;
};

// Tells the reels when they land. What else is exciting about a reel waits until it has burnt.
class MazzoAnticipationController : public Shared::AnticipationController {
 public:
  void Describe(Fields& fields) override;

  void AllDataForwarded(const std::string& command) override;

  std::vector<Ref<Shared::IAnticipationPresentation>> postWildExpandPresentationObjects;
  std::vector<Ref<WildExpansionController>> wildsExpansionControllers;  // reel by reel, some may be missing

 protected:
  void ReelContainer_ReelBounced(int reel) override;
  void ReelContainer_ReelStopped(int reel) override;
  void ReelContainer_Slammed(int reel) override;

 private:
  Ref<WildExpansionController> At(int reel) const;
  void PerformPostWildExpandPresentation(int reel);
};

}  // namespace Games::MazzoRin
