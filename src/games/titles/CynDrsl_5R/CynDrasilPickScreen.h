#pragma once

#include "games/bonuses/picks/buttons/PickButton.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/steps/ICleanup.h"

namespace Games::CynDrsl_5R {

using namespace Shared;

// The player picks one of several things, and with it how many free games there are. The server says what was in all of
// them; the picked one is shown first and then what the others held.
class CynDrasilPickScreen : public Component,
                            public virtual IPowerhitListener,
                            public virtual IAllDataForwardedListener,
                            public virtual ICleanup {
 public:
  // What a thing held that was not picked.
  struct PickAwardDisplay {
    void Set(int value) const;
    void Describe(Fields& fields) { fields(NAMED(awardTextAreas)); }

    std::vector<Ref<Label>> awardTextAreas;
  };

  void Describe(Fields& fields) override;

  // With its way in or at once. The player may pick when it invites him to.
  void Show(bool animate, bool enterIdle);
  void Hide() { pickSnapOffFlow->PerformDelayAction({}); }
  void EnterIdle();
  // Goes on for a player who has come back: with what he has picked, if he has.
  void PerformPowerhit();
  // The server would not take the pick: the player has another try.
  void PickRefused();
  void Cleanup() override;
  void AllDataForwarded(const std::string& command) override;

  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  Event<> OnPickScreenClosed;  // all has been shown

  Ref<PickButtonContainer> pickButtons;
  std::vector<PickAwardDisplay> pickDisplays;  // by the index of the pick
  Ref<GenericDataForwarderBase> availablePicksForwarder;
  DelayObject pickSnapOnFlow, pickSnapOffFlow, pickIntroFlow, pickIdleFlow;
  DelayObject pickSelectionPreDataFlow;          // while the server is asked
  DelayObject pickSelectionPostDataFlow;         // shows what it has said
  std::vector<DelayObject> parameterizedDelays;  // are told the pick first

 protected:
  void OnStarted() override;

 private:
  void OnPickButtonSelected(IPickButton& button);
  void OnPickDataReceived(const ForwarderData& data);
  void PresentPick();
  void FillDisplays();
  void GoOnWithoutValues();
  void IntroShown(IDelayElement&) { EnterIdle(); }
  void PickShown(IDelayElement&);
  void Reveal();
  void AllShown(IDelayElement&) { OnPickScreenClosed(); }

  int pickedIndex = -1;         // none
  std::vector<int> pickValues;  // that of the pick first, then those of the others
  bool receivedData = false;
  bool pendingData = false;  // the pick has been shown, and the server has not answered yet
};

}  // namespace Games::CynDrsl_5R
