#pragma once

#include "ForwardedNumber.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/media/sounds/DelayedOneShotAudio.h"
#include "games/core/meters/TextMeters.h"

namespace Games::FernoWhisk_5R {

using namespace Shared;

// The price on a wedge. It may keep its zeros, so that all prices that grow together look alike: 2.0K, 2.5K.
class FWKWheelRollupMeter : public TextRollupMeter {
 public:
  void SetValue(std::int64_t value) override;

  bool keepZeroesInSet = false;
};

// What a wedge of either wheel offers; -1 is unknown.
struct FWKWheelWedgeInfo {
  int creditValue = -1;
  int freeGamesValue = -1;
  int multiplier = -1;
};

// Writes on the wedges of a wheel what the machine says that they are worth. Prices rise with the bet and with the
// number of bids; the player may watch that.
class FWKWheelWedgeDataForwarder : public Component, public virtual IDataForwarder {
 public:
  enum class FWKWheelType { RazazeWheel, FreeGamesWheel };
  struct FWKWheelWedgeTextAreaHolder {
    void Describe(Fields& fields) { fields(NAMED(textAreas, multiplierParent, freeGamesTextArea)); }
    std::vector<Ref<Label>> textAreas;
    Ref<SceneObject> multiplierParent;
    Ref<SceneObject> freeGamesTextArea;
  };
  using Wheels = std::vector<std::vector<FWKWheelWedgeInfo>>;

  void Describe(Fields& fields) override;

  void ForwardData(const INetworkData& networkData) override { ExtractData(networkData); }
  // The first wheels that the machine has told of stay.
  const Wheels* ExtractData(const INetworkData& spinData);
  // Returns the number of bids.
  int SetupWheelWedges(bool useFinal, float rollupTime, float timeBetweenRollups);

  Event<> OnRollupComplete;

  std::vector<Ref<RollupMeterBase>> creditWedges;
  std::vector<FWKWheelWedgeTextAreaHolder> freeGamesInitiationTextAreas;
  std::vector<FWKWheelWedgeTextAreaHolder> multiplierTextAreas;
  FWKWheelType wheelType = FWKWheelType::RazazeWheel;
  Ref<GenericDataForwarder> creditsPerLineForwarder;
  Ref<GenericDataForwarder> bonusInitiationsDataForwarder;
  Ref<SetableCondition> hasMultiplierConditional;
  std::vector<Ref<SceneObject>> twoXObjects, threeXObjects, fourXObjects;
  std::vector<Ref<SceneObject>> particleObjects;                 // from two bids on
  std::vector<Ref<DelayedOneShotAudio>> multiplierRollupSounds;  // from one bid on

 protected:
  void OnStarted() override;

 private:
  void SetMultiplierText();
  void SetWedgeValues(float rollupTime, float timeBetweenRollups, bool useFinal, std::int64_t betMultiplier);
  void WriteFreeGames();
  Routine Rollup(float rollupTime, float timeBetweenRollups, std::int64_t betMultiplier);
  FWKWheelRollupMeter* PriceOn(size_t wedge) const;
  void ShowParticles(bool show);

  Wheels wedgeValues;
  ForwardedNumber<std::int64_t> creditsPerLine{0};
  ForwardedNumber<int> bonusInitiations{1};
};

// Writes them as a step, at once or in front of the player.
class FWKDelayedSetWheelWedgeValues : public Step {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(useMultipliedValue, wedgeForwarder, rollupTime, timeBetweenRollups));
  }

  bool useMultipliedValue = true;
  Ref<FWKWheelWedgeDataForwarder> wedgeForwarder;
  float rollupTime = 0;
  float timeBetweenRollups = 0;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void RollupComplete() { Finish(); }
};

}  // namespace Games::FernoWhisk_5R
