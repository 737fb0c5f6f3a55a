#pragma once

#include "games/bonuses/freegames/FreeGamesMeters.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/steps/ICleanup.h"
#include "games/titles/SorelLinne/picks/FreeGamesPickValues.h"

// More free games, out of a basket on the reels.
namespace Games::SorelLinne {

// Whether the last spin has brought some.
class FreeGamesRetriggerCondition : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dataForwarder, freeGamesRetriggeredPathName)); }

  Ref<GenericDataForwarderBase> dataForwarder;
  std::string freeGamesRetriggeredPathName = "FreeGamesRetriggered";

 protected:
  void OnCreated() override;

 private:
  void DataForwarder_onDataReceived(const ForwarderData& data);
};

// The game that is played, and how many there are. New ones are counted in by whoever shows them.
class SorelLinneFreeGamesMetersController : public FreeGames::MetersController {
 public:
  void SetTotalFreeGamesRollupValue(std::int64_t increment);

 protected:
  void DisplayMeters(bool displayNextSpin) override;

 private:
  std::int64_t totalGamesValue = 0;  // without those that are being counted in
};

// Counts them one by one, and the meter climbs along.
class DelayedRetriggerPickRollup : public Step,
                                   public virtual ICleanup,
                                   public virtual IPickValueDataListener<FreeGamesPickValueData> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(timeBetweenIncrement, textArea, metersController)); }

  void UpdatePickValueData(const Picks& pickData) override;
  void Cleanup() override { InterruptReset(true); }

  float timeBetweenIncrement = 0.3f;  // in seconds
  Ref<Label> textArea;
  Ref<SorelLinneFreeGamesMetersController> metersController;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  Routine RollupValue();
  void Write(std::int64_t value) const;

  std::int64_t finalValue = 1;
};

// Writes the same into all of them, as a rule nothing.
class DelayedClearText : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(listOfTextMeshPros, listOfTexts, stringToSet)); }

  std::vector<Ref<Label>> listOfTextMeshPros, listOfTexts;
  std::string stringToSet;

 protected:
  void Perform() override;
};

}  // namespace Games::SorelLinne
