#pragma once

#include "PickToBonusDataForwarder.h"
#include "WelMarrowDataForwarder.h"
#include "games/core/media/HeldClips.h"
#include "games/core/steps/Step.h"

namespace Games::WelMarrow {

// The lava rises with every friendly ghost, and says what the player has by now. As a step it shows where it stands.
class WelMarrowVolcanoValueController : public Step {
 public:
  struct VolcanoData {
    std::string name;              // for the authors
    Ref<SceneObject> valueObject;  // seen while the lava stands there
    int multValueLevel = 0;        // so many times what the player has brought
    std::vector<Ref<Label>> valueTexts;
    void Describe(Fields& fields) { fields(NAMED(name, valueObject, multValueLevel, valueTexts)); }
  };

  void Describe(Fields& fields) override;

  void InitializeVolcanoTextData();

  Ref<PickToBonusDataForwarder> pickToBonusDataForwarder;
  Ref<WelMarrowDataForwarder> welMarrowDataForwarder;
  std::vector<VolcanoData> volcanoDataList;  // from the bottom
  Ref<AudioClip> incrementAudio;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void Perform() override { Finish(); }
  void Rest() override;

 private:
  using PickInfo = WelMarrowDataForwarder::WelMarrowPickInfo;

  static constexpr int highestLevel = 7;

  void ValueReceived(const PickToBonusDataForwarder::PickToBonusPickInfo& info);
  void PickInfoReceived(const PickInfo& info);
  static int LevelOf(const PickInfo& info);
  // A server may multiply by other numbers: its own amount stands there, and nothing where the lava may still rise.
  void CorrectTexts(int current);

  std::optional<PickInfo> currentVolcanoData;
  std::int64_t initializedWinvalue = 0;  // what the player has brought
  HeldClips heldClips;
};

}  // namespace Games::WelMarrow
