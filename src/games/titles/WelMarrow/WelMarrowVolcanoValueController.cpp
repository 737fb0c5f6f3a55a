/*
 * Writes what the win comes to at each level, and after a pick shows the object of the level that
 * was reached. The starting value comes from two forwarders, and the one that spoke last counts.
 * Rest works from the latest pick, first putting the texts right where the server's total differs
 * from the sum reckoned here.
 */
#include "WelMarrowVolcanoValueController.h"

#include "foundation/formats/NumberAbbreviationUtility.h"
#include "games/core/WriteInto.h"

namespace Games::WelMarrow {

static const Registered<WelMarrowVolcanoValueController> registeredWelMarrowVolcanoValueController;

void WelMarrowVolcanoValueController::Describe(Fields& fields) {
  fields(NAMED(pickToBonusDataForwarder, welMarrowDataForwarder, volcanoDataList, incrementAudio));
}

void WelMarrowVolcanoValueController::OnCreated() {
  if (pickToBonusDataForwarder) {
    pickToBonusDataForwarder->PickToBonusParametersReceivedEvent.Add(this,
                                                                     &WelMarrowVolcanoValueController::ValueReceived);
  }
  if (welMarrowDataForwarder) {
    welMarrowDataForwarder->WelMarrowParametersReceivedEvent.Add(this,
                                                                 &WelMarrowVolcanoValueController::PickInfoReceived);
  }
}

void WelMarrowVolcanoValueController::OnEnabled() { heldClips.Hold(incrementAudio); }

void WelMarrowVolcanoValueController::OnDisabled() {
  // Without a pick Rest does nothing, so an old level cannot show up again before new data
  // arrives.
  currentVolcanoData.reset();
  heldClips.ReleaseAll();
}

void WelMarrowVolcanoValueController::ValueReceived(const PickToBonusDataForwarder::PickToBonusPickInfo& info) {
  initializedWinvalue = info.totalPickToBonusValue;
}

void WelMarrowVolcanoValueController::PickInfoReceived(const PickInfo& info) {
  currentVolcanoData = info;
  initializedWinvalue = info.pickToBonusInitiatingValue;
}

static std::string Written(std::int64_t coins) {
  return Integration::NumberAbbreviationUtility::GetAbbreviatedNumber(coins, 7, true, "0.#");
}

void WelMarrowVolcanoValueController::InitializeVolcanoTextData() {
  for (const VolcanoData& level : volcanoDataList) {
    // With a starting value of 500, a level whose multiplier is 2 reads 1000.
    WriteInto(level.valueTexts, Written(level.multValueLevel * initializedWinvalue));
  }
}

// Needs currentVolcanoData, which Rest has checked. If the reached level already agrees with the
// total, or nothing was won, all texts stay. Otherwise, where 1000 was written and the total is
// 1200, that level gets 1200 and the later ones are emptied.
void WelMarrowVolcanoValueController::CorrectTexts(int current) {
  const std::int64_t coins = currentVolcanoData->pickTotalValue;
  for (int level = current; level < std::ssize(volcanoDataList); ++level) {
    const VolcanoData& each = volcanoDataList[static_cast<size_t>(level)];
    if (level == current && (coins <= 0 || coins == each.multValueLevel * initializedWinvalue)) return;
    WriteInto(each.valueTexts, level == current ? Written(coins) : "");
  }
}

// The ghost with the laser does not help.
int WelMarrowVolcanoValueController::LevelOf(const PickInfo& info) {
  const int picks = static_cast<int>(info.currentGhostPicks.size());
  // No picks give level 0, and more than highestLevel give highestLevel, without a look at the
  // last pick.
  if (picks < 1 || picks > highestLevel) return std::clamp(picks, 0, highestLevel);
  const auto last = static_cast<size_t>(picks - 1);
  // Three picks give level 3, or 2 if the third was final. A list too short to tell counts as not
  // final.
  return picks - (last < info.finalPicksList.size() && info.finalPicksList[last] ? 1 : 0);
}

void WelMarrowVolcanoValueController::Rest() {
  if (!currentVolcanoData) return;
  const int current = LevelOf(*currentVolcanoData);
  CorrectTexts(current);
  for (int level = 0; level < std::ssize(volcanoDataList); ++level) {
    if (const auto& object = volcanoDataList[static_cast<size_t>(level)].valueObject)
      object->SetActive(level == current);
  }
  // A level past the end of the list has no object to show, and so makes no sound.
  if (incrementAudio && current < std::ssize(volcanoDataList)) {
    GameLayerAudio::Grouping().PlayClip(incrementAudio->SoundId());
  }
}

}  // namespace Games::WelMarrow
