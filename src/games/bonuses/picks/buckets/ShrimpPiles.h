#pragma once

#include "BucketContents.h"
#include "games/core/data/BetInfoForwarder.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/ReplyValueForwarders.h"
#include "games/core/steps/DelayObject.h"

// What lies on the table when a bucket has been tossed out: the more it is worth, the larger the pile.
namespace Games::Shared {

enum class ShrimpPileState { Disabled, Intro, Idle, Outro };

// It comes with a word from somebody, lies there, and goes. Whoever asks for something that it cannot do now goes on at
// once.
class ShrimpPile : public Component {
 public:
  void Describe(Fields& fields) override;

  virtual void PlayShrimpPileIntro(const DelayCallback& done);
  virtual void InterruptShrimpIntro(bool callHandler);
  virtual void PlayShrimpPileOutro(const DelayCallback& done);
  virtual void InterruptShrimpOutro(bool callHandler);
  virtual void Cleanup();
  ShrimpPileState State() const { return state; }

  DelayObject introDelay, voiceOverDelay, outroDelay, cleanupDelay;

 protected:
  virtual void PlayIntroSteps();
  virtual void InterruptVoiceOver() { voiceOverDelay->InterruptReset(false); }
  virtual void OnIntroComplete(IDelayElement&);
  void OnVoiceOverComplete(IDelayElement&);
  // As soon as everything has been played.
  virtual void EnterIdle(bool callHandler);

  ShrimpPileState state = ShrimpPileState::Disabled;
  bool voiceOverComplete = false;
  bool introDelayComplete = false;

 private:
  void OnOutroComplete(IDelayElement&) { EnterDisabled(true); }
  void EnterDisabled(bool callHandler);

  DelayCallback introCompleteHandler, outroCompleteHandler;
};

// A pile that is worth coins. Mostly it is shrimp, and sometimes junk or one of those things that nobody has a name
// for.
class CreditPickShrimpPile : public ShrimpPile, public virtual IPreDataForwardedListener {
 public:
  enum class ShrimpPileDisplay { None, Default, Junk, Zazedaz };

  void Describe(Fields& fields) override;
  void PreDataForwarded(const std::string&) override { cheatName.clear(); }
  void InterruptShrimpIntro(bool callHandler) override;

  Ref<CheatNameForwarder> cheatNameForwarder;
  DelayObject junkIntroDelay, zazedazIntroDelay, nonJunkAudioDelay, zazedazVoiceOverDelay;

 protected:
  void OnStarted() override;
  void PlayIntroSteps() override;
  void InterruptVoiceOver() override;
  void OnIntroComplete(IDelayElement&) override;
  void EnterIdle(bool callHandler) override;

 private:
  ShrimpPileDisplay GetRandomDisplayState() const;
  void CheatNameReceived(const std::string& name) { cheatName = name; }
  void OnExtraPileObjectDelayComplete(IDelayElement& step);

  ShrimpPileDisplay display = ShrimpPileDisplay::None;
  std::string cheatName;
  std::vector<DelayObject> executingExtraDelays;
};

// Chooses the pile for what comes out of a bucket.
class ShrimpPileController : public Component, public PresentingPickListener {
 public:
  struct WeightedShrimpPile {
    void Describe(Fields& fields) { fields(NAMED(weight, pile)); }
    int weight = 1;
    Ref<ShrimpPile> pile;
  };
  // For wins of so many bets on a line. Below its least one, the highest is none.
  struct CreditPickShrimPiles {
    void Describe(Fields& fields) { fields(NAMED(minWinRatio, maxWinRatio, piles)); }
    bool ValidateThreshold(std::int64_t win, std::int64_t bet) const;
    Ref<ShrimpPile> GetPile() const;

    float minWinRatio = 0, maxWinRatio = 0;
    std::vector<WeightedShrimpPile> piles;
  };
  struct SubBonusShrimpPile {
    void Describe(Fields& fields) { fields(NAMED(bonus, pile)); }
    bool ValidateBonus(BucketSubBonus which) const { return which == bonus; }

    BucketSubBonus bonus = BucketSubBonus::PlayAgain;
    Ref<ShrimpPile> pile;
  };

  void Describe(Fields& fields) override;
  void UpdatePresentingPick(int index) override;

  void PlayCurrentSequenceIntro(const DelayCallback& done);
  void PlayCurrentSequenceOutro(const DelayCallback& done);
  void InterruptCurrentSequenceIntro();
  void InterruptCurrentSequenceOutro();
  void Cleanup();

  Ref<IBetInfoForwarder> betInfoForwarder;
  std::vector<CreditPickShrimPiles> thresholdPairings;  // the first one that fits counts
  std::vector<SubBonusShrimpPile> subBonusPairings;

 protected:
  void OnStarted() override;
  Ref<ShrimpPile> PileFor(const PresentingPick& pick) const;

  Ref<ShrimpPile> currentPile;
  std::int64_t betFactor = -1;

 private:
  void BetReceived(const IBetInfo& bet) { betFactor = bet.CreditsPerLine; }
};

}  // namespace Games::Shared
