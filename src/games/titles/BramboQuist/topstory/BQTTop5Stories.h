#pragma once

#include <map>

#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "games/core/steps/Step.h"
#include "games/titles/BramboQuist/Helpers.h"

// What holds the top stories together.
namespace Games::BramboQuist {

// Announces the next story by its headline.
class BQTTop5PlayNextTransition final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(GameLocationManager, TransitionAnimator, slammed)); }

  Ref<Games::Shared::GameLocationManager> GameLocationManager;  // that of the game, when there is none
  Ref<ClipPlayer> TransitionAnimator;
  bool slammed = false;  // in short

 protected:
  void Perform() override;
  void Rest() override;

 private:
  std::string NextClip() const;
  Routine Wait();

  std::string shownClip;
};

// Lists what each story has paid, when there were several or several lines have led to them.
class BQTTop5SummaryController final : public Component, public virtual ICleanup {
 public:
  struct BQTTop5SummaryLabel {
    void Describe(Fields& fields) { fields(NAMED(awardValueText, labelObjects)); }

    Ref<Label> awardValueText;
    std::vector<Ref<SceneObject>> labelObjects;  // one for each kind of story, by the first letter of its name
  };
  struct BQTTop5SummaryGroup {
    void Describe(Fields& fields) { fields(NAMED(groupParentObject, labels)); }

    Ref<SceneObject> groupParentObject;
    std::vector<BQTTop5SummaryLabel> labels;
  };

  void Describe(Fields& fields) override;

  void OnDataReceived(const ForwarderData& forwarderData);
  void Cleanup() override;

  std::vector<BQTTop5SummaryGroup> summaryGroups;           // for two stories, three, and so on
  std::vector<BQTTop5SummaryGroup> multiInitSummaryGroups;  // for one story, two, and so on
  Ref<Label> bonusTotalText, bonusTotalTextPreMult, initiatingLinesText;
  Ref<SceneObject> multiInitiationParent, multiInitiationGroupParent, singleInitiationGroupParent;
  Ref<GenericDataForwarder> top5BonusDataForwarder;
  Ref<SetableCondition> hasMultipleBonusesCondition;
  std::vector<std::pair<std::string, std::int64_t>> bonusWinEntries;  // in the order of play

 protected:
  void OnStarted() override;
};

}  // namespace Games::BramboQuist
