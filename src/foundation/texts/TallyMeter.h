#pragma once

#include "TextFieldWrapper.h"
#include "foundation/audio/Sound.h"

namespace Vorq::Casino {

// A number of coins that counts to its new value: the balance of the top bar, an award that adds up.
class TallyMeter : public Component {
 public:
  void Describe(Fields& fields) override;

  // While the view is switched off the new balance is there at once.
  void SetBalance(std::int64_t balance, bool animate, bool playSounds);
  // Without a sound, in that time; at once for 0.
  void SetBalance(std::int64_t balance, float duration) {
    if (duration > 0) tallyDuration = duration;
    SetBalance(balance, duration > 0, false);
  }
  void SetTallyDuration(float seconds) { tallyDuration = seconds; }
  // The number that the player sees by now.
  std::int64_t RenderedBalance() const;
  bool RollupActive() const { return bool(balanceAnimation); }

  Event<> BalanceSetEvent;  // it shows what it was told

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Show(std::int64_t balance);
  void PlayAnimation(const char* state);
  void SetBalanceCompleteHandler();

  Ref<Foundation::TextFieldWrapper> balanceText;
  std::string initialBalanceString = "%DT%";
  float tallyDuration = 2;
  Ref<Animator> coinAnimations;  // with the states "Default" and "Tally"
  Foundation::Sound tallyAudioLoop, tallyAudioComplete;

  std::optional<std::int64_t> targetBalance;
  RoutineHandle balanceAnimation;
  bool playRollupAudio = false;
};

}  // namespace Vorq::Casino
