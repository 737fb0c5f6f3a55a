#pragma once

#include "KeptForEachBet.h"
#include "games/core/data/generic/ForwarderData.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// Tells a number that the machine keeps for each bet, such as how high the water stands: as the game opens, with each
// spin, and when the player chooses another bet. It is 0 where he has left nothing.
//
//   "Games.Shared.NumberForEachBet": { "dataName": "Water", "savedStateForwarder": "../SavedStates",
//                                      "dataListeners": [ "../../Leak/*" ] }
class NumberForEachBet : public KeptForEachBet<int>, public virtual IDataForwarderPathSettings {
 public:
  void Describe(Fields& fields) override;

  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& savedStates) override;

  int Number() const { return Left() ? *Left() : 0; }

  std::string dataName;  // among the "savedStates", and for those who listen
  std::vector<Ref<IDataListener<ForwarderData>>> dataListeners;
  // It changes without a spin: the player has chosen another bet, or the game has opened. Runs when the reels stand.
  DelayObject betShownDelay;
  Event<int> BetShown;

 protected:
  void OnCreated() override;
  std::optional<int> ReadState(const INetworkData& savedState) const override;
  void BetChosen() override;

 private:
  void StatesReceived(const States&);
  void Tell() const;
  void ShowBet();
};

}  // namespace Games::Shared
