#pragma once

#include "games/core/dash/Button.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/reels/ReelContainerBase.h"

namespace Games::CorVandi {

using namespace Shared;

// A donkey that doesn't like to be touched: it bites, flinches or brays. It rarely does the same twice, and keeps quiet
// when the reels turn.
class CRVOnButtonPressed : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(currentReelContainer, buttons, reactionAudio)); }

  Ref<ReelContainerBase> currentReelContainer;
  std::vector<Ref<ButtonBase>> buttons;
  std::vector<Ref<AudioHolder>> reactionAudio;  // for each of them

 protected:
  void OnStarted() override;

 private:
  void OnSpinStart();
  void Button_ButtonPressed(const std::string& action);
  Routine React(int reaction);

  int previousRandomInt = -1, randomInt = -1;
  RoutineHandle reacting;
};

}  // namespace Games::CorVandi
