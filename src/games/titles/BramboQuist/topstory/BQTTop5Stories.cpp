/*
 * Announces the next top story and, at the end, sums up what the stories have paid. The transition
 * turns the next location into a clip name, plays that clip and finishes after a fixed wait; Rest
 * poses the same clip instead. The summary listens to a data forwarder, and each delivery first
 * wipes the display through Cleanup, then rebuilds the entries, picks a layout and fills its lines
 * and totals.
 */
#include "BQTTop5Stories.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::BramboQuist {

using namespace DataForwarderUtility;

static const Registered<BQTTop5PlayNextTransition> registeredBQTTop5PlayNextTransition;
static const Registered<BQTTop5SummaryController> registeredBQTTop5SummaryController;

constexpr char SUMMARY_OBJECT_NAME[] = "TopStory_Summary_";

// The headline

std::string BQTTop5PlayNextTransition::NextClip() const {
  static const std::map<std::string, std::string> headlines = {{"CrownHuntSubBonus", "CrownHunt"},
                                                               {"HeartThrobsSubBonus", "HollywoodHeartThrob"},
                                                               {"WorldsRecordSubBonus", "WorldsRecord"},
                                                               {"PaparazziSubBonus", "Paparazzi"},
                                                               {"ReductEnlargeSubBonus", "ReductionsAndEnlargements"}};
  const auto locations = GameLocationManager ? GameLocationManager : Games::Shared::GameLocationManager::Instance();
  if (!locations || !locations->Data()) return "";
  // The key is the name of the location: PaparazziSubBonus gives
  // TopStoryBonus_MultiTransition_Paparazzi. Any location that isn't listed gives an empty name,
  // on which Perform plays nothing but still waits.
  const auto found = headlines.find(locations->Data()->NextLocation);
  return found == headlines.end() ? "" : "TopStoryBonus_MultiTransition_" + found->second;
}

void BQTTop5PlayNextTransition::Perform() {
  // Remembered so that Rest poses the clip that was really played, even if NextLocation has
  // changed in the meantime.
  shownClip = NextClip();
  if (TransitionAnimator && !shownClip.empty()) {
    TransitionAnimator->Stop();
    // The short form enters the clip 2.5 seconds in, and Wait then lasts 2.5 seconds instead of
    // 3.5.
    if (const auto state = TransitionAnimator->State(shownClip)) state->time = slammed ? 2.5 : 0;
    TransitionAnimator->Play(shownClip);
  }
  StartRoutine(Wait());
}

Routine BQTTop5PlayNextTransition::Wait() {
  co_await Seconds(slammed ? 2.5f : 3.5f);
  Finish();
}

void BQTTop5PlayNextTransition::Rest() {
  StopRoutines();
  // Taking the name also clears it, so it serves for one Rest only. If Perform has shown nothing,
  // the clip is worked out afresh from the current location.
  const std::string shown = std::exchange(shownClip, ""), clip = shown.empty() ? NextClip() : shown;
  if (!clip.empty()) AnimationExtensions::SampleAnimationWithoutPlaying(TransitionAnimator, clip);
}

// The summary

void BQTTop5SummaryController::Describe(Fields& fields) {
  fields(NAMED(summaryGroups, multiInitSummaryGroups, bonusTotalText, bonusTotalTextPreMult, initiatingLinesText,
               multiInitiationParent, multiInitiationGroupParent, singleInitiationGroupParent, top5BonusDataForwarder,
               hasMultipleBonusesCondition));
}

void BQTTop5SummaryController::OnStarted() {
  if (top5BonusDataForwarder) {
    top5BonusDataForwarder->onDataReceived.Add(this, &BQTTop5SummaryController::OnDataReceived);
  }
}

void BQTTop5SummaryController::OnDataReceived(const ForwarderData& forwarderData) {
  const INetworkData node = forwarderData.FetchData<INetworkData>("Top5BonusData").value_or(INetworkData());
  if (!node) return;
  // Has to come before the entries are added: it empties bonusWinEntries and hides the layout and
  // labels of the last delivery, which would otherwise stay visible beside the new ones.
  Cleanup();
  const INetworkData stories = Find(node, "TopStories"), awards = Find(node, "TopStoryAwardValues", DataType::IntArray);
  const std::vector<std::string> names = stories ? stories.GetStringArrayData() : std::vector<std::string>();
  const std::vector<std::int64_t> values = awards ? awards.GetLongArrayData() : std::vector<std::int64_t>();
  // Names and awards are matched by position, and whatever the longer list has beyond the shorter
  // is ignored.
  for (size_t i = 0; i < std::min(names.size(), values.size()); ++i) bonusWinEntries.emplace_back(names[i], values[i]);

  const std::int64_t lines = LongAt(node, "Initiations");
  const int count = static_cast<int>(bonusWinEntries.size());
  const auto forEachLine = [&](std::int64_t award) { return lines == 0 ? 0 : award / lines; };
  Tell(hasMultipleBonusesCondition, lines > 1 || count > 1);
  // The two lists start at different counts. Two stories use entry 1 of the layouts for several
  // lines, but entry 0 of those for a single line.
  const BQTTop5SummaryGroup group = lines > 1 ? At(multiInitSummaryGroups, count - 1) : At(summaryGroups, count - 2);
  Switch(group.groupParentObject, true);
  std::int64_t sum = 0;
  for (size_t i = 0; i < std::min(group.labels.size(), bonusWinEntries.size()); ++i) {
    const auto& [story, award] = bonusWinEntries[i];
    const BQTTop5SummaryLabel& line = group.labels[i];
    Write(line.awardValueText, Format("{0:n0}", forEachLine(award)));
    // Adds the full award, while the row shows the share of one line. With 3 lines and awards of
    // 900 and 1500, the rows say 300 and 500, the total 2400 and the total before multiplication
    // 800.
    sum += award;
    // The label is found by the name of its scene object: a story called Paparazzi looks for
    // TopStory_Summary_P. If no object has that name, the row shows its amount without a label.
    const std::string kind = SUMMARY_OBJECT_NAME + story.substr(0, 1);
    const auto label =
        std::ranges::find_if(line.labelObjects, [&](const auto& object) { return object && object->name == kind; });
    if (label != line.labelObjects.end()) Switch(*label, true);
  }
  if (lines > 1) {
    Switch(multiInitiationParent, true);
    Switch(multiInitiationGroupParent, true);
  } else {
    Switch(singleInitiationGroupParent, true);
  }
  Write(bonusTotalText, Format("{0:n0}", sum));
  Write(bonusTotalTextPreMult, Format("{0:n0}", forEachLine(sum)));
  Write(initiatingLinesText, std::to_string(lines));
}

void BQTTop5SummaryController::Cleanup() {
  bonusWinEntries.clear();
  // Both lists are reset, whichever was in use, because the number of lines may differ from one
  // delivery to the next.
  for (const auto* const groups : {&summaryGroups, &multiInitSummaryGroups}) {
    for (const BQTTop5SummaryGroup& group : *groups) {
      for (const BQTTop5SummaryLabel& line : group.labels) {
        for (const Ref<SceneObject>& label : line.labelObjects) Switch(label, false);
        Write(line.awardValueText, "0");
      }
      Switch(group.groupParentObject, false);
    }
  }
  for (const auto& parent : {multiInitiationParent, multiInitiationGroupParent, singleInitiationGroupParent}) {
    Switch(parent, false);
  }
  Tell(hasMultipleBonusesCondition, false);
  for (const Ref<Label>& text : {bonusTotalText, bonusTotalTextPreMult, initiatingLinesText}) Write(text, "0");
}

}  // namespace Games::BramboQuist
