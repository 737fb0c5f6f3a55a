#pragma once

#include "BobberAwards.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/IParameterizedDelayElement.h"
#include "games/core/steps/Step.h"

namespace Games::MarrOzzo_5R_720W {

// Ozzo does something else each time, out of what is there for the size of the catch.
class MRZ2PickRevealDelay : public Step, public virtual IParameterizedDelayElement<int>, public virtual ICleanup {
 public:
  struct LevelDelays {
    void Describe(Fields& fields) { fields(NAMED(revealLevel, delays)); }

    int revealLevel = 0;
    std::vector<DelayObject> delays;
    DelayObject LastDelay;  // of this level
  };

  void Describe(Fields& fields) override { fields(NAMED(levelDelays)); }
  void SetParameter(int level) override { currentLevel = level; }
  void Cleanup() override;

  std::vector<LevelDelays> levelDelays;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void DelayOver(IDelayElement&);

  std::optional<int> currentLevel;
  DelayObject lastPlayedDelay, playingDelay;
};

// Ozzo with his rod. He celebrates whatever bites, and the more of it the louder.
class OzzoController : public Component {
 public:
  struct OzzoCreditCelebrations {
    void Describe(Fields& fields) { fields("minWinThreshold, _ozzoReveal", minWinThreshold, ozzoReveal); }

    float minWinThreshold = 0;  // in bets on a line
    DelayObject ozzoReveal;
  };

  void Describe(Fields& fields) override;

  // The player has made his last pick.
  void PlayEndIntroAnimation(int pickCount);
  void PlayOzzoRevealAnimation(MRZ2PickValueType awardType, std::int64_t awardValue);
  void StopOzzoCelebration();

  virtual DelayObject GetOzzoReveal(MRZ2PickValueType awardType, std::int64_t awardValue);
  DelayObject GetOzzoCreditsCelebration(std::int64_t pickValue);

  Event<> OnOzzoCelebrationComplete;  // he is idle again

  std::vector<OzzoCreditCelebrations> creditCelebrations;  // the smallest first
  DelayObject idleDelay, endIntroReveal, endIntroRevealWithVO;
  // What he does for it, and what the fish do to him.
  Ref<IParameterizedDelayElement<int>> pickLevelDelay, noseBiteLevelDelay, fingerBiteLevelDelay;

 protected:
  void OnDisabled() override { currentOzzoReveal = {}; }

 private:
  void Reveal(const DelayObject& reveal);
  void InvokeOzzoCelebrationComplete(IDelayElement&);

  DelayObject currentOzzoReveal;
};

}  // namespace Games::MarrOzzo_5R_720W
