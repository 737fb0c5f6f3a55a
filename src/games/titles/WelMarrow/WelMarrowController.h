#pragma once

#include "PickToBonusDataForwarder.h"
#include "PickToBonusPick.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/flow/IOffer.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"

namespace Games::WelMarrow {

// The player looks behind the symbols on the reels, one after another, and collects coins until he finds a ghost. Then
// all places show what they hid, and the ghost leads him to the others. It is a step of the game's flow.
class WelMarrowController : public Step,
                            public virtual IPreDataForwardedListener,
                            public virtual IAllDataForwardedListener,
                            public virtual IPowerhitListener,
                            public virtual IOffer {
 public:
  struct SymbolReferenceBank {
    std::string symbolName;
    Ref<Sprite> symbolSprite;
    void Describe(Fields& fields) { fields(NAMED(symbolName, symbolSprite)); }
  };

  void Describe(Fields& fields) override;

  void PreDataForwarded(const std::string& command) override;
  void AllDataForwarded(const std::string& command) override;
  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  bool WaitsForThePlayer() const override { return WhatToTouch(); }
  SceneObject* WhatToTouch() const override;

  virtual void EnableButtons(bool enable);

  Event<bool> pickResultFinalPlay;  // whether that was the final pick

  int reelStripCount = 0;
  Ref<SymbolWindowForwarder> symbolWindowForwarder;
  Ref<PickToBonusDataForwarder> pickToBonusDataForwarder;
  DelayObject pickToBonusDelay;  // for the flow that leads here
  DelayObject pickToBonusPowerHitDelay;
  DelayObject preRevealDelay, pickRevealDelay, postRevealDelay, transitionToBonusDelay;
  std::vector<SymbolReferenceBank> symbolReferenceBank;
  std::vector<Ref<PickToBonusPick>> pickToBonusPicks;  // reel by reel, from the top

 protected:
  void OnCreated() override;
  void OnStarted() override;
  void Perform() override;
  void Rest() override;

 private:
  using PickInfo = PickToBonusDataForwarder::PickToBonusPickInfo;

  void SymbolWindowChanged(const SymbolNames& window, bool);
  void PickInfoReceived(const PickInfo& info);
  void PickPressed(PickToBonusPick& pick);
  void ServerErrorHandler(const INetworkData& error);
  // The server has not taken the pick: the player may try again.
  void TakeBackPick();
  void TakePicksFrom(const PickInfo& info);
  bool IsPicked(const PickToBonusPick& pick) const;

  void FinalReveal(IDelayElement&);
  void PreRevealFinished(IDelayElement&);
  void PickRevealFinished(IDelayElement&);
  void PostRevealFinished(IDelayElement&);
  void TransitionFinished(IDelayElement&);

  Ref<PickToBonusPick> currentPick;  // that the last reply is about
  std::vector<Ref<PickToBonusPick>> currentPicks;
  std::optional<PickInfo> latestReceivedPickInfo;
  std::vector<std::int64_t> valuesByPlace;  // as far as they are known
  bool finalPick = false;
  bool awaitsReply = false;
};

}  // namespace Games::WelMarrow
