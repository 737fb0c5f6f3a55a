/*
 * Leads the player through a lake: it shows the catches, hands over to the animals and takes up
 * the visit again when he returns. BobberRevealDelay drives a loop of half steps and remembers how
 * many catches have been seen, also from a saved visit. BobberBonusPickPresentation decides at
 * each start whether to present the lake, to go on after the animals or to leave that to a waiting
 * flow. Its flag isOver and the controller's PowerhitInSubBonus carry this decision from one call
 * to the next and are cleared when read.
 */
#include "BobberBonusScene.h"

#include "games/core/WriteInto.h"

namespace Games::MarrelOzzo {

static const Registered<BobberRevealDelay> registeredBobberRevealDelay;
static const Registered<BobberBonusPickPresentation> registeredBobberBonusPickPresentation;
static const Registered<BobberBonusSceneController> registeredBobberBonusSceneController;
static const Registered<BobberBonusSetNextLocationDelay> registeredBobberBonusSetNextLocationDelay;
static const Registered<BobberBonusAnimationPrefabHelper> registeredBobberBonusAnimationPrefabHelper;
static const Registered<BobberBonusDelayedAnimation> registeredBobberBonusDelayedAnimation;
static const Registered<LinesSummaryTextController> registeredLinesSummaryTextController;

using Controller = MarrelOzzoPowerHitDataController;

// The haul

void BobberRevealDelay::Describe(Fields& fields) {
  fields(NAMED(pickDataHolder, bobberDelay, postBobberDelay));
  fields("slamInputDetector", reveals.slamDetector);
}

void BobberRevealDelay::OnCreated() {
  // Connects the loop once; Perform merely starts it. Complete leads straight to Finish, so the
  // step lasts as long as the loop does.
  reveals.Showing.Add(this, &BobberRevealDelay::Show);
  reveals.HasSeen.Add(this, &BobberRevealDelay::HasSeen);
  reveals.Complete.Add(this, &BobberRevealDelay::Finish);
}

void BobberRevealDelay::Perform() {
  // A second call while the catches are being shown must not start the loop anew.
  if (std::exchange(isShowing, true)) return;
  // Counted in halves: 4 catches with 1 seen make 8 halves, starting at 2. HasSeen halves the
  // number again and rounds down, so a catch that has come up but not gone is shown again.
  reveals.Start(2 * static_cast<int>(presentingPicks.size()), 2 * seen);
}

void BobberRevealDelay::Show(int half) {
  const bool comesUp = half % 2 == 0;
  // Half 4 brings up catch 2 with bobberDelay, and half 5 lets it go with postBobberDelay. The
  // delay is chosen here because the loop has room for one.
  reveals.revealDelay = comesUp ? bobberDelay : postBobberDelay;
  if (comesUp && pickDataHolder) pickDataHolder->StartPickReveal(half / 2);
}

// What the player or the flow has skipped is his, too.
void BobberRevealDelay::Rest() {
  reveals.Stop();
  // A step that wasn't showing has skipped nothing, so the count of catches seen stays as it is.
  if (!std::exchange(isShowing, false)) return;
  seen = static_cast<int>(presentingPicks.size());
  // Moves straight to the last catch, so that listeners don't stay at the one where it was
  // stopped. With 5 catches and currentPick 2, catch 4 is started; if it is already current,
  // nothing is repeated.
  if (pickDataHolder && currentPick < seen - 1) pickDataHolder->StartPickReveal(seen - 1);
}

// The lake

void BobberBonusPickPresentation::Describe(Fields& fields) {
  SequentialPickBonusPresentation::Describe(fields);
  fields(NAMED(subBonusTransitionCondition, postSubBonusPowerhitDelay, subBonusPowerhitLoadedDelay));
}

// The flow that has taken the player to the animals may wait until he is back. Then it goes on by itself.
void BobberBonusPickPresentation::StartPresentation() {
  const bool hasOpenedThere = std::exchange(Controller::PowerhitInSubBonus, false);
  // The exchange stands first, so that isOver is cleared even when hasOpenedThere alone would
  // decide. Left set, it would be mistaken for the end of a later visit.
  const bool nobodyWaits = std::exchange(isOver, false) || hasOpenedThere;
  // Three ways: the lake is presented as usual; or the visit is closed after the delay, because no
  // flow is left to do it; or nothing is started, because the earlier flow still waits and goes
  // on.
  if (!hasOpenedThere && subBonusTransitionCondition.Passes()) {
    SequentialPickBonusPresentation::StartPresentation();
  } else if (nobodyWaits) {
    StartDelay(postSubBonusPowerhitDelay, {this, &BobberBonusPickPresentation::OnPickCycleCompleteCompleted});
  }
}

void BobberBonusPickPresentation::InvokeAllPicksComplete() {
  // Set before the base runs, so that a new start that comes from there already knows the flows
  // have ended.
  isOver = true;
  SequentialPickBonusPresentation::InvokeAllPicksComplete();
}

// While the player is with the animals, his bobbers stay in the water.
void BobberBonusPickPresentation::Cleanup() {
  if (subBonusTransitionCondition.Passes()) SequentialPickBonusPresentation::Cleanup();
}

void BobberBonusSceneController::Describe(Fields& fields) {
  PickBonusSceneController::Describe(fields);
  fields(NAMED(subBonusFeatureName));
}

void BobberBonusSceneController::OnPowerHitGameLoaded(const std::string& feature, const INetworkData& powerhitData,
                                                      const INetworkData& persistentData) {
  if (feature != subBonusFeatureName) {
    return PickBonusSceneController::OnPowerHitGameLoaded(feature, powerhitData, persistentData);
  }
  // The saved data needs an initialized presentation, and the delay that restores the look of the
  // lake comes after both.
  pickPresenation->Initialize();
  pickPresenation->HandlePowerHitData(powerhitData);
  if (const auto lake = pickPresenation.As<BobberBonusPickPresentation>()) lake->OnSubBonusPowerhitLoad();
}

void BobberBonusSetNextLocationDelay::Describe(Fields& fields) {
  DelayedSetNextGameLocation::Describe(fields);
  fields(NAMED(currentLocationHelper, nextLocationHelper));
}

void BobberBonusSetNextLocationDelay::OnCreated() {
  // The helper's text replaces the location set here. Without a helper, that one stays.
  if (currentLocationHelper) currentLocation = currentLocationHelper->Value();
  if (nextLocationHelper) nextLocation = nextLocationHelper->Value();
}

void BobberBonusDelayedAnimation::Describe(Fields& fields) {
  DelayedAnimation::Describe(fields);
  fields(NAMED(animationHelper));
}

void BobberBonusDelayedAnimation::OnCreated() {
  // Before the base is created, so that it finds the shared clip in place. Without a helper the
  // own clip is used.
  if (animationHelper) animationClip = animationHelper->Animation();
  DelayedAnimation::OnCreated();
}

void LinesSummaryTextController::OnCreated() {
  // Without a forwarder nothing is subscribed, which is why DataReceived can use it untested.
  if (LinesPlayed) LinesPlayed->onDataReceived.Add(this, &LinesSummaryTextController::DataReceived);
}

void LinesSummaryTextController::DataReceived(const ForwarderData& data) {
  // Listens once: the first data settles the wording, and later data is not heard.
  LinesPlayed->onDataReceived.Remove(this, &LinesSummaryTextController::DataReceived);
  if (data.FetchData<int>("LinesPlayed") == 40) WriteInto({TopText, BottomText}, "INITIATING\nLINES");
}

}  // namespace Games::MarrelOzzo
