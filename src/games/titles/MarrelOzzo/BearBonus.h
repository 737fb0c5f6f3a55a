/*
 * Splits a round of baskets among small classes that are fed by the same messages.
 * BearBonusPickValueDataHolder sends out the values, and the listeners keep their own copies of
 * these, of the picked baskets and of the number of picks. From that number they derive the index
 * of the prize, one less than the count. The messages come one by one, so the copies may disagree
 * until AllPickdataUpdated, where the total, the sound and the condition are settled. BasketHolder
 * instead answers from its copies whenever it is asked for the baskets of a status.
 */
#pragma once

#include "PickedThings.h"
#include "SubBonus.h"
#include "games/bonuses/picks/cycles/PickDisplays.h"
#include "games/core/media/ParameterizedTextArea.h"

// The bear has taken the baskets of other anglers. In each is a multiplier, and in the last one that the player opens,
// a prize. The multiplier before it counts.
namespace Games::MarrelOzzo {

// Hears all values of a round, in the order of the picks.
template <class T>
class IPickValueListListener {
 public:
  virtual ~IPickValueListListener() = default;
  // The list has values without their baskets, also for picks still to come, so a listener can
  // read the prize before it is found.
  virtual void UpdatePickValueList(const std::vector<T>& picksData) = 0;
};

class BearBonusPickValueDataHolder final : public LongPickValueDataHolder {
 public:
  void ForwardPickValueData(int cycle, const std::vector<Ref<SceneObject>>& pickValueInfoListeners) override;
  void ParseCycleData(int cycle, const INetworkData& cycleData) override;
  // The last multiplier, times the prize. Nothing is won before that is found.
  std::int64_t CalculateCycleWin(int cycle) const override;

 private:
  // Taken from the reply. CalculateCycleWin holds the win back until this many picks are made.
  int picksPerCycle = 0;
};

// What the player would win if the next basket held the prize.
class BearBonusTotalTextDisplay final : public Component,
                                        public virtual IPickValueListListener<std::int64_t>,
                                        public virtual IPicksPerCycleListener,
                                        public virtual IAllPickDataUpdatedListener,
                                        public virtual IPickedIndicesListener {
 public:
  void Describe(Fields& fields) override;

  void UpdatePickValueList(const std::vector<std::int64_t>& picksData) override { pickData = picksData; }
  // The prize comes with the last pick: 4 picks put it at index 3. At -1, before the count is
  // known, AllPickdataUpdated writes nothing.
  void UpdatePicksPerCycle(int picksPerCycle) override { creditValueIndex = picksPerCycle - 1; }
  void UpdatedPickedIndices(const std::vector<int>& picked) override {
    // Place of the newest pick in the order of picks, not its basket; -1 when none has been made.
    currentPickIndex = static_cast<int>(picked.size()) - 1;
  }
  void AllPickdataUpdated() override;

  // A missing label is passed over, so content may show just some of these numbers.
  Ref<Label> multiplierText, trophyWinText, totalWinText;
  Ref<ParameterizedTextArea> totalWinInfoText;
  // Applies to the prize and the total. The multiplier is written in full, and totalWinInfoText is
  // filled just when this is set.
  bool abbreviate = false;
  bool shortenIdentifier = false;

 private:
  std::vector<std::int64_t> pickData;
  int creditValueIndex = -1, currentPickIndex = -1;
};

// The multiplier has risen, or fallen.
class BearMultiplierAudioController final : public Step,
                                            public virtual IPickValueDataListener<std::int64_t>,
                                            public virtual IPicksPerCycleListener,
                                            public virtual IAllPickDataUpdatedListener,
                                            public virtual IPickedIndicesListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(higherMultiplierDelay, lowerMultiplierDelay)); }

  // Picks holds pairs, and the value is the second part. It goes by the order of picks, so the
  // entry before the newest is the multiplier to compare with.
  void UpdatePickValueData(const Picks& picksData) override { pickData = picksData; }
  void UpdatePicksPerCycle(int picksPerCycle) override { trophyIndex = picksPerCycle - 1; }
  void UpdatedPickedIndices(const std::vector<int>& picked) override { picks = static_cast<int>(picked.size()); }
  void AllPickdataUpdated() override;

  // Perform plays one of the two, so both must be set by then.
  DelayObject higherMultiplierDelay, lowerMultiplierDelay;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void SoundOver(IDelayElement&) {
    // Must be set before Finish, so that a Rest that follows from it finds the sound ended and
    // doesn't interrupt it.
    isOver = true;
    Finish();
  }

  Picks pickData;
  int trophyIndex = -1, picks = 0;
  bool isOver = false;
  // Newest multiplier minus the one before it. It is kept between AllPickdataUpdated and Perform,
  // and Rest uses its sign to find the delay that was started.
  std::int64_t multiplierDifference = 0;
};

// The prize was in that basket.
class TrophyBasketCondition final : public ConditionalBase,
                                    public virtual IPickedIndicesListener,
                                    public virtual IPicksPerCycleListener,
                                    public virtual IAllPickDataUpdatedListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(basketIndex)); }

  void UpdatedPickedIndices(const std::vector<int>& picked) override { pickData = picked; }
  void UpdatePicksPerCycle(int picksPerCycle) override { trophyIndex = picksPerCycle - 1; }
  void AllPickdataUpdated() override {
    // Passes for one basket of the round, the last one opened, and not before the round is full.
    // With 3 picks per cycle, trophyIndex is 2: the picks 5, 1, 4 pass for basketIndex 4, while 5,
    // 1 pass for none. The max demands at least one pick, which back() needs.
    SetPasses(std::ssize(pickData) > std::max(0, trophyIndex) && pickData.back() == basketIndex);
  }

  int basketIndex = 0;

 private:
  std::vector<int> pickData;
  int trophyIndex = -1;
};

// Multipliers are written in full, the prize as content wants it.
class BasketPickValueDisplay final : public LongPickValueDisplay,
                                     public virtual IPicksPerCycleListener,
                                     public virtual IPickedIndicesListener {
 public:
  void UpdatePicksPerCycle(int picksPerCycle) override { lastPickIndex = picksPerCycle - 1; }
  // Basket numbers in the order they were opened. GetTextForPick compares the last of them with
  // the basket it writes for.
  void UpdatedPickedIndices(const std::vector<int>& picked) override { picks = picked; }

 protected:
  std::string GetTextForPick(int pickIndex, const std::int64_t& value) const override;

 private:
  std::vector<int> picks;
  int lastPickIndex = -1;
};

// He is impressed by multipliers.
class BearBonusPickReactionController final : public BobberSubBonusPickReactionController {
 protected:
  // The value as it was opened, without the multiplication that CalculateCycleWin does.
  std::int64_t CurrentWin() const override { return LastValue(); }
};

enum class BasketState { Reveal, Dim, Cleanup, Flash, TrophyReveal };

class Basket final : public PickedThing<BasketState> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(basketStates)); }

  // The flows of a basket, listed by state in the content.
  std::vector<StateDelay<BasketState>> basketStates;

 protected:
  // Waits for OnCreated, since the list is filled through Describe and not by the constructor.
  void OnCreated() override { SetFlows(basketStates); }
};

class BasketHolder final : public PickedThingHolder<Basket>,
                           public virtual IPickedIndicesListener,
                           public virtual IPicksRemainingListener {
 public:
  // The text names the arguments in their order, so things is known to content as baskets. Names
  // and arguments must be changed together.
  void Describe(Fields& fields) override { fields("pickButtonContainer, baskets", pickButtonContainer, things); }

  void UpdatedPickedIndices(const std::vector<int>& picked) override { pickedIndices = picked; }
  void UpdatePicksRemaining(int remaining) override { picksRemaining = remaining; }
  Things Get(ButtonStatus status) const override;

 private:
  std::vector<int> pickedIndices;
  // At 0 the round is over, and Get leaves one more basket out of those previously picked.
  int picksRemaining = 0;
};

class BasketProxyDelay final : public PickedThingProxyDelay<BasketHolder, Basket> {
 public:
  void Describe(Fields& fields) override {
    // As in BasketHolder, the names follow the order of the arguments: holder is basketHolder, and
    // index is basketIndex.
    fields("basketHolder, state, buttonStatus, basketIndex", holder, state, buttonStatus, index);
  }
};

}  // namespace Games::MarrelOzzo
