#pragma once

#include "games/bonuses/freegames/FreeGamesCounter.h"
#include "games/core/media/steps/ObjectSteps.h"

namespace Games::TembroVasky {

using namespace Shared;

// One long sound goes with the games that are added, and another one ends it.
class VaskyFreeGamesCounter : public FreeGamesCounter {
 public:
  void Describe(Fields& fields) override;

  Ref<AudioHolder> incrementTermAudio;

 protected:
  void PlayIncrementAudio(int games) override;
  void PlayCompleteAudio(int games) override;
};

// Keeps the numbers on the screens of the free games up to date, before anybody sees them.
class VaskyBonusMessagingController : public Component {
 public:
  void Describe(Fields& fields) override;
  static std::string UpdateCompleteTextWithCommas(std::int64_t totalBonusWin);

  Ref<FreeGamesParametersForwarder> freeGamesDataForwarder;
  std::vector<Ref<Label>> freeGamesAwardedTextInputs;  // count up from 1
  std::vector<Ref<Label>> bonusCompleteTextInputs;     // what they have paid
  std::vector<Ref<Label>> freeGamesLimitAwardedTextInputs;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void FreeGamesDataForwarder_DataReceived(const IFreeGamesParameters& parameters);
};

// Some things go, and others come: the sun and the storm.
class DelayedToggleGameObjects : public DelayedObjectSetActive {
 public:
  void Describe(Fields& fields) override { fields(NAMED(objectsToDisable, objectsToEnable, executeInInterrupt)); }

  std::vector<Ref<SceneObject>> objectsToDisable, objectsToEnable;

 protected:
  void SetActive() override { ToggleObjects(); }
  virtual void ToggleObjects();
};

}  // namespace Games::TembroVasky
