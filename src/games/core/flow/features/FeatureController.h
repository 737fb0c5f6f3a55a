#pragma once

#include "IFeature.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"

namespace Games::Shared {

// Plays the features of a scene one after another, as the server names them.
class FeatureController : public Component, public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override;

  Ref<IFeature> CurrentFeature() const { return currentFeature; }
  Ref<IFeature> NextFeature() const { return nextFeature; }
  bool HasFeature(const std::string& featureName) const { return bool(Find(featureName)); }
  void SetNextFeature(const std::string& featureName) { nextFeature = Find(featureName); }
  // False when the game stays where it is.
  bool TransitionToNextFeature();

  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  Event<const std::string&> AllFeaturesComplete;  // the last one's name

  Ref<FeatureNameDataForwarder> featureNameDataForwarder;
  std::vector<Ref<IFeature>> features;

 protected:
  void OnCreated() override;

 private:
  Ref<IFeature> Find(const std::string& featureName) const;
  void OnFeatureNameReceived(const GameLocationData& location) { SetNextFeature(location.NextLocation); }
  void OnFeatureComplete(const std::string& featureName) { TransitionToNextFeature(); }

  Ref<IFeature> currentFeature;
  Ref<IFeature> nextFeature;
};

}  // namespace Games::Shared
