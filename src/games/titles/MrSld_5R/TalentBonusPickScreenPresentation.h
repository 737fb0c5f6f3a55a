#pragma once

#include "games/bonuses/picks/buttons/PickButton.h"
#include "games/core/steps/Step.h"

namespace Games::MrSld_5R {

using namespace Shared;

// The dolphins introduce themselves, and the player picks one:
//
//   intro, idle, the pick is open; stop idle, the flow of that button, pick completed, outro
class TalentBonusPickScreenPresentation : public Component {
 public:
  struct PickFlow {
    void Describe(Fields& fields) { fields(NAMED(pickIndex, pickFlow)); }

    int pickIndex = 0;
    DelayObject pickFlow;
  };

  void Describe(Fields& fields) override;

  void PlayIntroFlow();

  Event<> introFlowComplete, idleFlowComplete, stopIdleFlowComplete;
  Event<> pickFlowComplete, pickCompletedFlowComplete, outroFlowComplete;

  Ref<PickButtonContainer> pickButtonContainer;
  DelayObject introFlow, idleFlow, stopIdleFlow;
  std::vector<PickFlow> pickFlows;
  DelayObject pickCompletedFlow, outroFlow;

 private:
  void IntroFinished(IDelayElement&);
  void IdleFinished(IDelayElement&);
  void DolphinPicked(IPickButton& button);
  void StopIdleFinished(IDelayElement&);
  void PickFlowFinished(IDelayElement&);
  void PlayPickCompletedFlow();
  void PickCompletedFinished(IDelayElement&);
  void OutroFinished(IDelayElement&) { outroFlowComplete(); }
};

// Lets a flow wait for the pick.
class DelayedPickScreenPresentation : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(PickScreenPresentation)); }

  Ref<TalentBonusPickScreenPresentation> PickScreenPresentation;

 protected:
  void Perform() override;

 private:
  void ScreenFinished();
};

}  // namespace Games::MrSld_5R
