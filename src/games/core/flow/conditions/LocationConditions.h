#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/IDataForwarderPathSettings.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/flow/locations/GameLocationData.h"

// Conditions on where in the game the player is.
namespace Games::Shared {

// Compares locations as the replies name them and as the game moves on.
class GameLocationCondition : public ConditionalBase, public virtual IDataForwarderPathSettings {
 public:
  // Which locations have to be in their lists. Next to each other, all checks have to hold.
  enum class LocationCheck { Any, All, None, Next, Current, Previous };

  void Describe(Fields& fields) override;

  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& data) override;

  std::vector<LocationCheck> locationChecks;  // none: Any
  std::vector<std::string> nextLocations;
  std::vector<std::string> currentLocations;
  std::vector<std::string> previousLocations;

 protected:
  void OnStarted() override;

 private:
  void OnGameLocationChanged(const GameLocationData& location) { SetPasses(Fits(location)); }
  bool Fits(const GameLocationData& location) const;
};

// Passes when the player comes from a certain scene.
class PreviousSceneConditional : public Component, public virtual IConditional {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dataForwarder, previousScene, playingScene)); }

  bool Passes() const override { return previousScene == playingScene; }

  Ref<GenericDataForwarderBase> dataForwarder;  // reads a value "Scene"
  std::string previousScene;
  std::string playingScene;  // until a reply names one

 protected:
  void OnCreated() override;

 private:
  void DataReceived(const ForwarderData& data);
};

// Passes when a spin leads to a bonus, or the game is in one.
class BonusTriggeredCondition : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dataForwarder, defaultFeature, nextSceneName)); }

  Ref<IDataReceived<GameLocationData>> dataForwarder;
  std::string defaultFeature = "Base";     // where no bonus is
  std::vector<std::string> nextSceneName;  // only these bonuses; none: any

 protected:
  void OnStarted() override;

 private:
  void LocationReceived(const GameLocationData& location);
};

}  // namespace Games::Shared
