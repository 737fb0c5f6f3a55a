#pragma once

#include "BartoLindleBonusData.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/text/Label.h"
#include "games/core/media/HeldClips.h"
#include "games/core/steps/TimedStep.h"

// Who wants a real Barto Lindle has to bid for it.
namespace Games::BartoLindle {

// Looks at whoever bids, and holds up the amount on that side.
class BartoLindleCashierAnimationController : public Component {
 public:
  enum class CashierHeadPositions { Left, Middle, Right };

  struct HandModel {
    void Describe(Fields& fields) { fields(NAMED(position, topObject, amountTextAreas)); }
    void Show(std::int64_t amount) const;
    void Hide() const;

    CashierHeadPositions position = CashierHeadPositions::Left;
    Ref<SceneObject> topObject;
    std::vector<Ref<Label>> amountTextAreas;
  };
  struct CashierHeadAnimation {
    void Describe(Fields& fields) { fields(NAMED(startPosition, endPosition, animation)); }

    CashierHeadPositions startPosition = CashierHeadPositions::Left;
    CashierHeadPositions endPosition = CashierHeadPositions::Left;
    Ref<Clip> animation;
  };

  void Describe(Fields& fields) override;

  // Returns for how many seconds the head turns, or -1. The price itself is always shown at the default position, and
  // the last bid before it never is, so that the head turns once more.
  float ShowRandomHand(std::int64_t amount, bool lastCreditCalloutBeforeFinal, bool final);
  void HideHands();
  void ResetPosition() { currentPosition = defaultHeadPosition; }
  CashierHeadPositions CurrentPosition() const { return currentPosition; }

  Ref<ClipPlayer> cashierAnimationComponent;
  CashierHeadPositions defaultHeadPosition = CashierHeadPositions::Middle;
  std::vector<HandModel> hands;
  std::vector<CashierHeadAnimation> headAnimations;

 protected:
  void OnCreated() override { ResetPosition(); }

 private:
  CashierHeadPositions currentPosition = CashierHeadPositions::Middle;
};

// The bids, each higher than the last and from another voice, and then the price. They are made up here: the server
// only knows the price.
class DelayedBartoLindle : public TimedStep {
 public:
  // How a voice calls an amount. A thousand times as much sounds the same.
  struct CreditCallout {
    void Describe(Fields& fields) { fields(NAMED(baseValue, clip)); }
    // The most that it can stand for below the price, or -1.
    std::int64_t ValidAmountForCallout(std::int64_t pickValue) const;

    std::int64_t baseValue = 0;
    Ref<AudioClip> clip;
  };
  struct AuctionVoice {
    void Describe(Fields& fields) { fields(NAMED(voiceID, creditCallouts, finalCallouts)); }
    std::map<std::int64_t, Ref<AudioClip>> FindValuesBelow(std::int64_t pickValue) const;

    int voiceID = 0;
    std::vector<CreditCallout> creditCallouts;
    std::vector<Ref<AudioClip>> finalCallouts;
  };
  struct Bid {
    std::int64_t amount = 0;
    int voice = 0;
    Ref<AudioClip> clip;
  };

  void Describe(Fields& fields) override;

  // Makes up the next auction. There is none unless the last thing is for sale.
  void FindAndLoadAudioToPlay();
  const std::vector<Bid>& Bids() const { return bids; }

  int auctionCalloutCount = 5;
  float timeBetweenCallouts = -1;
  float timeAfterLastCallout = 1;
  Ref<BartoLindleBonusDataForwarder> dataForwarder;
  Ref<BartoLindleCashierAnimationController> cashierAnimationController;  // may be missing
  std::vector<AuctionVoice> creditCalloutsByVoice;

 protected:
  void Perform() override;
  Routine DelayForTime() override;
  void Rest() override;

 private:
  void FindCalloutsToPlay();
  // False when there is no room between the others.
  bool AddValidCallout(const std::vector<Bid>& available);
  // Returns for how many seconds it is heard and seen.
  float PlayCallout(const Bid& bid, bool isLastBid, bool isPrice, float extendedDelay);

  std::int64_t bartoLindlePickAmount = -1;
  std::vector<Bid> bids;
  Ref<AudioClip> finalCallout;
  HeldClips clips;
};

class DelayedCalculateAndLoadBartoLindleAudio : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(bartoLindleDelay)); }

  Ref<DelayedBartoLindle> bartoLindleDelay;

 protected:
  void Perform() override;
};

}  // namespace Games::BartoLindle
