#pragma once

#include "base/INetworkData.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

using Integration::INetworkData;

// How a feature takes up a player who left in the middle of it. Each of its spins and picks tells the server how far
// the player has come, and so may any step between them. When the game opens there again, the feature is first shown as
// it stood, and plays something before it goes on:
//
//   void Wheel::OnPicked(int wedge) { powerHit.SendPick(std::to_string(wedge), {IntData("Wedge", wedge)}); }
//   void Wheel::LoadOnPowerHit(const INetworkData& saved) { powerHit.ShowAsItStood(); }
//   void Wheel::RunOnPowerHit(const INetworkData& saved) { powerHit.GoOn({this, &Wheel::Turn}); }
class PowerHitFlows {
 public:
  using Items = std::vector<INetworkData>;

  // Content has several pairs of names for the flows.
  void Describe(Fields& fields, std::string_view names = "powerHitLoadedFlow, powerHitControlFlow") {
    fields(names, loadedFlow, controlFlow);
  }

  void ShowAsItStood(const DelayCallback& shown = {}) const { loadedFlow->PerformDelayAction(shown); }
  void GoOn(const DelayCallback& ready = {}) const { controlFlow->PerformDelayAction(ready); }

  // The requests of the game that is open. The state is whatever the feature wants to find again in "GameData". Each
  // one carries the next id, so that the server keeps the newest.
  static void SendSpin(Items state, const INetworkData& persistentData = {});
  static void SendPick(std::string pick, Items state);
  static void SendPick(const Items& pickInfo, Items state);
  // The state as an item, for requests that carry more than these.
  static INetworkData WithNextId(Items state);
  static void Save(Items state);
  static void Forget();

  DelayObject loadedFlow;
  DelayObject controlFlow;
};

}  // namespace Games::Shared
