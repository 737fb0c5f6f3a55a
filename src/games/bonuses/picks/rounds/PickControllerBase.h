#pragma once

#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/IDataForwarder.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/flow/powerhit/PowerhitRNG.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"

namespace Games::Shared {

// A pick bonus in one piece: way in, picks, what was behind them, award, way out, and taking up a player who left. It
// knows neither scene nor server. A host starts it:
//
//   controller->Cleanup(); controller->Initialize(); controller->Play();   // and waits for OnPresentationComplete
//
// and a PickControllerForwarder connects it to the server.
class IPickController : public virtual ICleanup {
 public:
  virtual std::string FeatureName() const = 0;
  // All that is needed to go on, under the name of the feature.
  virtual INetworkData PowerhitData() const = 0;
  virtual bool HasRequiredData() const = 0;
  virtual bool FinalPickSelected() const = 0;
  virtual std::int64_t TotalPickSum() const = 0;  // before any multiplier

  Event<IPickController&> OnPresentationComplete;
  Event<IPickController&> OnPowerhitDataChanged;  // is to be saved
  Event<IPickController&> OnServerDataNeeded;
  Event<IPickController&> OnAwardUpdated;

  virtual void Initialize() = 0;
  virtual void Play() = 0;
  virtual bool IsActiveOnFeature(const std::string& feature) const = 0;
  virtual void HandleServerData(const INetworkData& data) = 0;    // may be empty
  virtual void HandlePowerhitData(const INetworkData& data) = 0;  // likewise
  virtual void OnActivePowerhitLoad() = 0;
  virtual void OnActivePowerhitControl() = 0;
};

// One whose picks may multiply the award.
class IPickControllerMultiplier {
 public:
  virtual ~IPickControllerMultiplier() = default;
  virtual int GlobalMultiplier() const = 0;
};

// What all controllers have in common. Games say what lies between the way in and the way out.
class PickControllerBase : public Component, public virtual IPickController {
 public:
  void Describe(Fields& fields) override;

  std::string FeatureName() const override { return featureName; }
  std::int64_t TotalPickSum() const override { return totalPickSum; }
  void Play() override;
  bool IsActiveOnFeature(const std::string& feature) const override { return feature == featureName; }
  void OnActivePowerhitLoad() override;
  void OnActivePowerhitControl() override { powerhitControlFlow->PerformDelayAction({}); }

  std::string featureName;
  bool allowServerRequests = false;  // else the data comes with the reply that leads here
  DelayObject introDelay, outroDelay;
  DelayObject powerhitLoadFlow, powerhitControlFlow;

 protected:
  virtual void SetTotalPickSum(std::int64_t sum) { totalPickSum = sum; }
  virtual void PlayIntro();
  virtual void OnIntroComplete() {}
  virtual void PlayOutro();
  virtual void OnOutroComplete() { InvokePresentationComplete(); }
  virtual void InvokePowerhitDataChanged() { OnPowerhitDataChanged(*this); }
  void InvokePresentationComplete() { OnPresentationComplete(*this); }
  void InvokeAwardUpdated() { OnAwardUpdated(*this); }
  // Asks for the data when it isn't there. Whether it is now.
  bool EnsureData();

 private:
  void IntroShown(IDelayElement&) { OnIntroComplete(); }
  void OutroShown(IDelayElement&) { OnOutroComplete(); }
  Routine AskLater();

  std::int64_t totalPickSum = 0;
};

// Connects a controller to the server: hands it the replies, asks for data when it lacks some, and keeps its state for
// a player who leaves.
class PickControllerForwarder : public Component,
                                public virtual IDataForwarder,
                                public virtual IPowerhitListener,
                                public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pickController, powerhitRNG)); }

  void ForwardData(const INetworkData& data) override { receivedData = data; }
  void AllDataForwarded(const std::string& command) override;
  void OnPowerHitGameLoaded(const std::string& powerhitFeature, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& powerhitFeature, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  Ref<IPickController> pickController;
  Ref<PowerhitRNG> powerhitRNG;

 protected:
  void OnStarted() override;

 private:
  std::vector<INetworkData> GameData() const;
  void SavePowerhitData(IPickController& controller);
  void RequestData(IPickController& controller);

  INetworkData receivedData;
  INetworkData machineInfoResponse;  // until the next spin
  bool hasAsked = false;
};

}  // namespace Games::Shared
