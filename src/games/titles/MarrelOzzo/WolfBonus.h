/*
 * Connects the picks of a bonus with the wolves that show their values and the clips they do it
 * with. The helper listens for values and picked indices, and a wolf asks it for its win on
 * entering a state. The holder keeps the wolves and deals out reveal clips, seeded by the pick
 * data holder, whose seed is saved with the bonus. The delayed animation takes its clip from the
 * holder each time it is performed.
 */
#pragma once

#include "PickedThings.h"
#include "SubBonus.h"
#include "games/core/flow/powerhit/SavedOrder.h"
#include "games/core/media/ParameterizedTextArea.h"
#include "games/core/media/animation/DelayedAnimation.h"
#include "games/core/meters/MeterBase.h"

// Each wolf has hidden some coins, and has a way of its own to show them.
namespace Games::MarrelOzzo {

class WolfBonusPickDataHolder final : public BobberSubBonusPickDataHolder {
 public:
  void ResetData() override;
  // Decides who does what. The same when the player comes back.
  int WolfSeed() const;

 protected:
  Items GeneratePowerHitData(bool startSummary) const override;
  bool ParsePowerhitData(const INetworkData& gameData) override;

 private:
  // Empty until it is needed; mutable because the const methods that read or save the seed may
  // have to draw it.
  mutable std::optional<int> wolfSeed;
};

class WolfBonusPresentationHelper final : public Component,
                                          public virtual IPickValueDataListener<std::int64_t>,
                                          public virtual IPickedIndicesListener,
                                          public virtual IAllPickDataUpdatedListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(abbreviate, shortenIdentifier, winTextAreas)); }

  // The whole map is replaced, so a pick missing from the new data counts as 0.
  void UpdatePickValueData(const Picks& picksData) override { pickData = {picksData.begin(), picksData.end()}; }
  void UpdatedPickedIndices(const std::vector<int>& picked) override { pickedIndices = picked; }
  void AllPickdataUpdated() override;

  std::int64_t GetWinForPick(int pickIndex) const;
  std::int64_t GetCurrentTotalWin() const;

  bool abbreviate = false;
  // Has an effect only while abbreviate is set.
  bool shortenIdentifier = false;
  std::vector<Ref<ParameterizedTextArea>> winTextAreas;

 private:
  std::map<int, std::int64_t> pickData;
  std::vector<int> pickedIndices;
};

// Reveal counts the meter up to the win unless it is entered at once, Dim sets it directly, Reset
// puts it to 0 and Flash does not touch it.
enum class WolfState { Reveal, Flash, Reset, Dim };

class Wolf final : public PickedThing<WolfState> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(wolfHelper, winMeter, index, wolfStates)); }

  Ref<WolfBonusPresentationHelper> wolfHelper;
  Ref<MeterBase> winMeter;
  int index = -1;
  std::vector<StateDelay<WolfState>> wolfStates;

 protected:
  void OnCreated() override { SetFlows(wolfStates); }
  void Enter(WolfState state, bool atOnce) override;
};

class WolfHolder final : public PickedThingHolder<Wolf>, public virtual IPickedIndicesListener {
 public:
  void Describe(Fields& fields) override;

  void UpdatedPickedIndices(const std::vector<int>& picked) override { pickIndices = picked; }
  Things Get(ButtonStatus status) const override;
  // Nothing where there are none. With exhaustAllClips each has its turn before one comes again.
  Ref<Clip> FindRandomRevealClip(bool allowRepeat, bool exhaustAllClips);

  Ref<WolfBonusPickDataHolder> pickDataHolder;
  std::vector<Ref<Clip>> revealClips;

 protected:
  void OnDisabled() override;

 private:
  // Includes the newest pick, which Get takes off again for those picked previously.
  std::vector<int> pickIndices;
  std::vector<Ref<Clip>> recentlyPlayedClips;
  // The clip drawn last, which the next draw avoids unless repeats are allowed.
  Ref<Clip> playingClip;
  // Empty until the first draw and again after OnDisabled, which makes the order start over from
  // the seed.
  std::optional<SavedOrder> wolfRng;
};

// A wolf jumps, howls or turns a somersault.
class DelayedWolfRevealAnimation final : public DelayedAnimation {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  bool allowRepeat = false;
  bool exhaustAllClips = false;
  Ref<WolfHolder> wolfHolder;

 protected:
  void OnCreated() override {}  // it has no clip yet
  // As long as no clip is drawn the base class is not asked: nothing loops, and the duration is 0.
  bool Loop() const override { return animationClip && DelayedAnimation::Loop(); }
  float Duration() const override { return animationClip ? DelayedAnimation::Duration() : 0; }

 private:
  void DrawClip();
};

class WolfProxyDelay final : public PickedThingProxyDelay<WolfHolder, Wolf> {
 public:
  void Describe(Fields& fields) override {
    // The holder and index of the base class are described here under names of their own.
    fields("wolfHolder, state, buttonStatus, wolfIndex", holder, state, buttonStatus, index);
  }
};

}  // namespace Games::MarrelOzzo
