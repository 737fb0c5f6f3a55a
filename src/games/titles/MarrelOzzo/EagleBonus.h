#pragma once

#include "BobberPresentationHelper.h"
#include "PickedThings.h"
#include "SubBonus.h"
#include "games/bonuses/picks/cycles/PickBonusPresentationBase.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/dash/Button.h"
#include "games/core/flow/powerhit/SavedOrder.h"

// Eagles bring fish. The player takes what the first one offers, or waits for a better one; one of them has the trophy.
namespace Games::MarrelOzzo {

static constexpr int MAX_OFFERS = 3;

class EagleOfferPickDataHolder final : public BobberSubBonusPickDataHolder {
 public:
  static constexpr char FISH_SEED_DATA_PATH[] = "FishSeed";

  void RequestPickData() override;
  void ForwardData(const INetworkData& node) override;
  void AllDataForwarded(const std::string& command) override;
  void ResetData() override;
  bool StartNextCycle() override;

  // The player's answer to the offer.
  void RequestOffer(bool accept);
  // Decides which fish they bring. Each offer has its own.
  int FishSeed() const;

 protected:
  Items GeneratePowerHitData(bool startSummary) const override;
  bool ParsePowerhitData(const INetworkData& gameData) override;
  void SetLocationViaCycleData(MarrelOzzoPowerHitData& record, const IPickCycleData& cycle,
                               bool startSummary) const override;

 private:
  bool isFinalOffer = false;
  int previousOffers = 0;  // with the one on the table
  mutable std::optional<int> fishSeed;
};

// Whoever comes back goes on with the offer, not with another pick.
class EagleOfferPickPresentation final : public SequentialPickBonusPresentation {
 protected:
  void ResumeAfterPowerHit() override;
};

// What several parts want to know of an offer.
class EagleOfferListener : public virtual IPickValueDataListener<std::int64_t>,
                           public virtual ICurrentPickCycleIndexDataListener,
                           public virtual IPickedIndicesListener {
 public:
  void UpdatePickValueData(const Picks& picksData) override;
  void UpdataCurrentCycleIndex(int cycle) override { currentCycle = cycle; }
  void UpdatedPickedIndices(const std::vector<int>& picked) override { pickedIndices = picked; }

 protected:
  int trophyPickIndex = -1;  // the eagle with the greatest value
  int currentCycle = 0;
  std::vector<int> pickedIndices;
};

class EagleBonusPresentationHelper final : public Component,
                                           public EagleOfferListener,
                                           public virtual IPickCycleWinDataListener,
                                           public virtual IAllPickDataUpdatedListener {
 public:
  void Describe(Fields& fields) override;

  void UpdatePickCycleWin(std::int64_t win) override;
  void UpdataCurrentCycleIndex(int cycle) override;
  void AllPickdataUpdated() override;

  bool IsFinalOffer() const { return currentCycle == MAX_OFFERS - 1; }
  int FishIndex() const { return fishIndex; }
  bool EagleHasTrophy(int eagle) const { return eagle == trophyPickIndex; }
  // No fish comes twice before all have come.
  int GetRandomFishIndex(bool chosenEagle);

  Ref<Label> offerWinTextArea, totalOffersDisplay, remainingOffersDisplay;
  Ref<ParameterizedTextArea> totalWinInfoText;
  Ref<EagleOfferPickDataHolder> pickDataHolder;
  std::vector<Ref<SceneObject>> offerFishObjects;  // beside the offer, one for each picture

 protected:
  void OnDisabled() override;

 private:
  void RefillFish();

  std::vector<int> availableFish;
  std::optional<SavedOrder> fishRng;
  int fishIndex = -1;
};

enum class EagleState { Reveal, Dim, Reset, Idle };

class Eagle final : public PickedThing<EagleState> {
 public:
  void Describe(Fields& fields) override;

  int FishIndex() const { return fishIndex.value_or(-1); }

  Ref<EagleBonusPresentationHelper> eagleHelper;
  // Their children are the trophy and then the fish.
  Ref<SceneObject> litObjectParent, dimObjectParent;
  int eagleIndex = -1;
  std::vector<StateDelay<EagleState>> eagleStates;

 protected:
  void OnCreated() override { SetFlows(eagleStates); }
  void Enter(EagleState state, bool atOnce) override;

 private:
  void EnableFishOrTrophy(bool dim);

  std::optional<int> fishIndex;
};

class EagleHolder final : public PickedThingHolder<Eagle> {
 public:
  void Describe(Fields& fields) override { fields("pickButtonContainer, eagles", pickButtonContainer, things); }
};

class EagleProxyDelay final : public PickedThingProxyDelay<EagleHolder, Eagle> {
 public:
  void Describe(Fields& fields) override {
    fields("eagleHolder, state, buttonStatus, eagleIndex", holder, state, buttonStatus, index);
  }
};

// What the lake had brought. The replies to declined offers no longer tell that.
class EagleBonusWinMeterDisplay final : public FishingSubBonusWinMeterDisplay,
                                        public virtual IAllPickDataUpdatedListener {
 public:
  void ForwardData(const INetworkData& result) override;
  void AllPickdataUpdated() override;

 private:
  bool declinedFirstOffer = false;
  std::int64_t pickWin = 0;
  int numInitiations = 1;
};

// The player takes the offer, or waits for another one.
class WaitForOfferDelay final : public Step, public virtual IOffer {
 public:
  void Describe(Fields& fields) override;

  bool WaitsForThePlayer() const override { return isOpen; }
  SceneObject* WhatToTouch() const override { return acceptButton ? &acceptButton->Owner() : nullptr; }

  Ref<ButtonBase> acceptButton, declineButton;
  Ref<SetableCondition> offerResponseCondition, offerAcceptedCondition;
  Ref<EagleOfferPickDataHolder> pickDataHolder;

 protected:
  void OnCreated() override;
  void Perform() override;
  void Rest() override { Open(false); }

 private:
  void Open(bool open);
  void Accepted(const std::string&) { Answer(true); }
  void Declined(const std::string&) { Answer(false); }
  void Answer(bool accept);

  bool isOpen = false;
};

class OfferRecommendationCondition final : public ConditionalBase, public virtual IDataForwarder {
 public:
  void ForwardData(const INetworkData& node) override;
};

// The server has heard the player's answer.
class OfferResponseCondition final : public SetableCondition, public virtual IAllDataForwardedListener {
 public:
  void AllDataForwarded(const std::string& command) override;
};

// There is something to decide: it is not the trophy, and another eagle may come.
class ShowOfferCondition final : public ConditionalBase,
                                 public EagleOfferListener,
                                 public virtual IAllPickDataUpdatedListener {
 public:
  void AllPickdataUpdated() override;
};

class TrophyPickedCondition final : public ConditionalBase, public virtual IPickedIndicesListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(eagleHelper)); }
  void UpdatedPickedIndices(const std::vector<int>& picked) override {
    if (!picked.empty() && eagleHelper) SetPasses(eagleHelper->EagleHasTrophy(picked.back()));
  }

  Ref<EagleBonusPresentationHelper> eagleHelper;
};

}  // namespace Games::MarrelOzzo
