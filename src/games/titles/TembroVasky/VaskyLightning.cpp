/*
 * Turns a server reply about lightning into a timed show on the struck reel. The forwarder reads
 * the reply and hands it to the presentation, which keeps it until all reels have started, holds
 * the reels behind and starts the lightning routine when the struck reel stops. The routine spawns
 * better wilds strike by strike and then lets the reels go. When all reels have stopped, the final
 * wilds are set from the same data, so a routine that was cut short ends alike. The search for
 * near wins waits while the lightning is pending or performing. A separate step sets the last
 * received wilds again without any show.
 */
#include "VaskyLightning.h"

#include "games/core/data/DataForwarderUtility.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "games/core/reels/symbols/Symbol.h"
#include "platform/Log.h"

namespace Games::TembroVasky {

using namespace DataForwarderUtility;

static const Registered<VaskyLightningFeatureDataForwarder> registeredVaskyLightningFeatureDataForwarder;
static const Registered<VaskyBonusAnticipationPresentationWithFeature> registeredVaskyPresentationWithFeature;
static const Registered<VaskyDelayedPowerHitWildController> registeredVaskyDelayedPowerHitWildController;

// What the server says

std::string ILightningFeatureParameters::GetUpgradedSymbolName(int currentMult, int symbolIdx) const {
  // A 'B' anywhere in the server's name marks a bonus. Strike 1 carries no number: "WW" or "WB";
  // strike 3 gives "W3" or "WB3X". The index must lie within SymbolNames, as at() throws
  // otherwise.
  const std::string times = std::to_string(currentMult);
  const bool isBonus = SymbolNames.at(static_cast<size_t>(symbolIdx)).find('B') != std::string::npos;
  if (isBonus) return currentMult == 1 ? "WB" : "WB" + times + "X";
  return currentMult == 1 ? "WW" : "W" + times;
}

void ILightningFeatureParameters::ShowWild(const ReelContainer& reels, int currentMult, int row) const {
  const auto& reel = reels.reels.at(FEATURE_REEL_IDX);
  // The rows come from a fixed count of four in the routine, so a shorter reel or list of names
  // just skips those it lacks. A negative row is not caught here.
  if (row >= static_cast<int>(SymbolNames.size()) || row >= reel->ReelHeight()) return;
  reel->SpawnSymbol(row, GetUpgradedSymbolName(currentMult, row));
}

void ILightningFeatureParameters::ShowAllWilds(const ReelContainer& reels) const {
  // Goes straight to the final multiplier, without the steps between.
  for (int row = 0; row < static_cast<int>(SymbolNames.size()); ++row) ShowWild(reels, Multiplier, row);
}

void VaskyLightningFeatureDataForwarder::ForwardData(const INetworkData& networkData) {
  // A reply without the feature object reaches nobody; one with a Multiplier of 0 is still passed
  // on, and Take then knows that no lightning comes.
  if (const auto data = ExtractData(networkData)) InvokeForwardLightingFeatureData(*data);
}

std::optional<ILightningFeatureParameters> VaskyLightningFeatureDataForwarder::ExtractData(
    const INetworkData& networkData) const {
  const INetworkData feature = Find(networkData, "SpinResult\\FreeGamesParameters\\LightningFeature", DataType::Object);
  if (!feature) return std::nullopt;
  ILightningFeatureParameters data;
  data.Multiplier = static_cast<int>(LongAt(feature, "Multiplier"));
  if (const auto places = Find(feature, "SymbolLocations", DataType::IntArray)) {
    data.SymbolLocations = places.GetIntArrayData();
  }
  if (const auto names = Find(feature, "SymbolNames", DataType::StringArray)) {
    data.SymbolNames = names.GetStringArrayData();
  }
  return data;
}

// The course of a spin

void VaskyBonusAnticipationPresentationWithFeature::Describe(Fields& fields) {
  VaskyBonusAnticipationPresentation::Describe(fields);
  fields(NAMED(lightningFeatureDataForwarder, lightningAnimationObject, lightningExpandingObject, CloudAnimationObject,
               TouchdownAnimationObject, wwCloudAudio, wwLightningAudio, wwInAudios));
}

void VaskyBonusAnticipationPresentationWithFeature::OnCreated() {
  using Self = VaskyBonusAnticipationPresentationWithFeature;
  goodContainer = reelContainer.As<ReelContainer>();
  // Without the right container nothing is subscribed, so none of the handlers that use
  // goodContainer is ever called by an event.
  if (!goodContainer) {
    Platform::Log::Error("Error: Reel Container is not of type ReelContainer: " +
                         (reelContainer ? reelContainer->Owner().name : ""));
    return;
  }
  if (lightningFeatureDataForwarder) {
    lightningFeatureDataForwarder->DataReceived.Add(this, &Self::LightningFeatureDataForwarder_DataReceived);
  }
  goodContainer->FirstReelStarted.Add(this, &Self::SpinBegins);
  spin->Follow(*goodContainer);  // hears of each reel first
  spin->LastSpinEnds.Add(this, &Self::GoodContainer_AllReelsStarted);
  goodContainer->ReelStopped.Add(this, &Self::GoodContainer_ReelStopped);
  goodContainer->Slammed.Add(this, &Self::GoodContainer_Slammed);
  goodContainer->AllReelsStopped.Add(this, &Self::GoodContainer_AllReelsStopped);
}

// Nobody sees the end of it: the reels must not wait for that.
void VaskyBonusAnticipationPresentationWithFeature::OnDisabled() {
  // With these down, StopIdleRoutines may stop the lightning and HoldForAnticipation takes its
  // ordinary way, should the base class come to them.
  featurePerforming = pendingFeature = pendingReel3Perform = false;
  VaskyBonusAnticipationPresentation::OnDisabled();
}

void VaskyBonusAnticipationPresentationWithFeature::GoodContainer_AllReelsStarted() {
  StopRoutines();
  // Everything of the last spin has to go before the early reply is taken below, or this reset
  // would wipe out what Take has just set.
  featurePerforming = featureTriggered = pendingReel3Perform = dataRecieved = pendingFeature = landsAtOnce = false;
  feature = {};
  ShowStorm(false);
  for (const auto& symbol : goodContainer->Reel(FEATURE_REEL_IDX)->DisplayingSymbols()) {
    if (!symbol || symbol->symbolName.find("WB") == std::string::npos) continue;
    for (ClipPlayer* const clips : symbol->Owner().AllBelow<ClipPlayer>()) clips->Play("WBX_Still");
  }
  isUnderWay = true;
  // The exchange empties the store, so that one reply can't serve two spins.
  if (const auto data = std::exchange(early, {})) Take(*data);
}

void VaskyBonusAnticipationPresentationWithFeature::LightningFeatureDataForwarder_DataReceived(
    const ILightningFeatureParameters& data) {
  // A reply between the start of the first reel and that of the last is kept for
  // GoodContainer_AllReelsStarted. What is older has no effect, since SpinBegins drops it.
  isUnderWay ? Take(data) : void(early = data);
}

void VaskyBonusAnticipationPresentationWithFeature::Take(const ILightningFeatureParameters& data) {
  dataRecieved = true;
  feature = data;
  featureTriggered = data.Multiplier > 0;
  // If the player stopped the struck reel before the reply, GoodContainer_ReelStopped could not
  // start the show, so it starts from here.
  const bool hasLanded = std::exchange(pendingFeature, false);
  // After a slam of all reels nothing is held and no routine starts; featureTriggered stays set,
  // and GoodContainer_AllReelsStopped shows the wilds.
  if (!featureTriggered || landsAtOnce) return;
  featurePerforming = true;
  HoldReelsBehind(true);
  if (hasLanded) StartFeature();
}

void VaskyBonusAnticipationPresentationWithFeature::GoodContainer_ReelStopped(int reelIdx) {
  if (reelIdx == FEATURE_REEL_IDX && featurePerforming && !pendingFeature) StartFeature();
}

void VaskyBonusAnticipationPresentationWithFeature::GoodContainer_Slammed(int reelIdx) {
  // A negative index stands for all reels at once.
  landsAtOnce |= reelIdx < 0;
  if (reelIdx == FEATURE_REEL_IDX && !dataRecieved) pendingFeature = true;
}

// However the lightning has ended, the reel shows what the server says.
void VaskyBonusAnticipationPresentationWithFeature::GoodContainer_AllReelsStopped() {
  isUnderWay = false;
  if (!featureTriggered) return;
  // Has to be asked before StopRoutines ends the routine.
  const bool isCutShort = bool(lightning);
  featurePerforming = pendingReel3Perform = false;
  StopRoutines();
  ShowStorm(false);
  feature.ShowAllWilds(*goodContainer);
  if (wwCloudAudio) wwCloudAudio->Stop(true);
  if (isCutShort && wwLightningAudio) wwLightningAudio->Stop(true);  // else its last clap rolls on
}

void VaskyBonusAnticipationPresentationWithFeature::HoldReelsBehind(bool hold) const {
  std::vector<int> behind;
  // With five reels and the struck one at 2, these are 3 and 4.
  for (int reel = FEATURE_REEL_IDX + 1; reel < goodContainer->ReelCount(); ++reel) behind.push_back(reel);
  if (!behind.empty()) goodContainer->SpinForever(hold, behind);
}

// The lightning

static constexpr char touchdown[] = "Touchdown_Symbol_4";

void VaskyBonusAnticipationPresentationWithFeature::ShowStorm(bool show) const {
  for (const auto& part : {lightningAnimationObject, CloudAnimationObject}) {
    if (part) part->Owner().Parent()->SetActive(show);
  }
  // Back to the first frame, so that no half-played strike is left over.
  if (TouchdownAnimationObject) TouchdownAnimationObject->Pose(touchdown, 0);
}

static void Sound(const Ref<AudioHolder>& sound) {
  if (!sound) return;
  sound->Stop(true);  // the last clap may just be ending
  sound->Play();
}

static std::string GetLoopMovieTitle(int multiplier) {
  const std::string number = std::to_string(multiplier);
  // Three strikes give "LightningFeature_Loop_33"; there are titles for 1 to 4 only.
  return multiplier >= 1 && multiplier <= 4 ? "LightningFeature_Loop_" + number + number : "";
}

void VaskyBonusAnticipationPresentationWithFeature::StartFeature() {
  // The reel's stop and a late reply can both lead here; the second finds the routine running and
  // changes nothing.
  if (lightning) return;
  // The parents must be active before the intro is played on what stands in them. The intro's
  // length becomes the routine's first wait.
  ShowStorm(true);
  Sound(wwCloudAudio);
  lightning = StartRoutine(
      UpgradeSymbolsWithLightning(AnimationExtensions::PlayFromStart(CloudAnimationObject, "LightningFeature_Intro")));
}

// Plays the intro, then a loop with one clap, then one round for each strike, and last the end
// clip. Each round goes over all four rows and raises them by one step: with a multiplier of 3, a
// plain row shows "WW", "W2" and "W3" in turn.
Routine VaskyBonusAnticipationPresentationWithFeature::UpgradeSymbolsWithLightning(float waitTime) {
  // Seconds after each wild, the long one after the fourth. A round lasts 2.8125 seconds, so three
  // strikes take about 8.4.
  static constexpr float timesBetween[] = {0.25f, 0.27083334f, 0.29166666f, 2};
  co_await Seconds(waitTime);
  Sound(wwLightningAudio);
  AnimationExtensions::PlayFromStart(CloudAnimationObject, GetLoopMovieTitle(feature.Multiplier));
  co_await Seconds(wwLightningAudio && wwLightningAudio->clip ? wwLightningAudio->clip->Length() : 0);
  for (int times = 1; times <= feature.Multiplier; ++times) {
    Sound(wwLightningAudio);
    AnimationExtensions::PlayFromStart(TouchdownAnimationObject, touchdown);
    for (int wild = 0; wild < 4; ++wild) {
      // Row 3 comes first and row 0 last, while the sounds are taken from index 0 up.
      feature.ShowWild(*goodContainer, times, 3 - wild);
      if (wild < static_cast<int>(wwInAudios.size())) Sound(wwInAudios[wild]);
      co_await Seconds(timesBetween[wild]);
    }
    if (TouchdownAnimationObject) TouchdownAnimationObject->Pose(touchdown, 0);
  }
  if (CloudAnimationObject) CloudAnimationObject->Stop();
  Sound(wwLightningAudio);
  co_await Seconds(AnimationExtensions::PlayFromStart(CloudAnimationObject, "LightningFeature_End"));
  ShowStorm(false);
  if (wwCloudAudio) wwCloudAudio->Stop(true);
  // Must be down before Perform is called, or that would only put itself off again. The call is
  // the last thing here because it leads to StopIdleRoutines, which stops this very routine.
  featurePerforming = false;
  // Either of them lets the reels behind go, now or a little later.
  pendingReel3Perform ? void(Perform(FEATURE_REEL_IDX, false, false)) : HoldReelsBehind(false);
}

// Near wins

void VaskyBonusAnticipationPresentationWithFeature::StopIdleRoutines() {
  // The lightning goes on while any of the three flags still needs it; the longer spin never does.
  if (!pendingFeature && !featurePerforming && !pendingReel3Perform) lightning.Stop();
  extension.Stop();
}

bool VaskyBonusAnticipationPresentationWithFeature::Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) {
  if (reelToAntic && reelToAntic->reelIndex == stoppedReel) ShowResult();
  // While the lightning is due or running, the look at the struck reel is put off, and the routine
  // calls this again at its end.
  pendingReel3Perform = stoppedReel == FEATURE_REEL_IDX && (featurePerforming || pendingFeature);
  if (pendingReel3Perform) return false;
  StopIdleRoutines();
  // Naming the class calls its own version, past any override in between. If it finds nothing to
  // perform, what is left of an earlier anticipation is cleared.
  if (AnticipateNextReelBase::Perform(stoppedReel, allReelsSlammed, lastReel)) return true;
  Cleanup();
  return false;
}

void VaskyBonusAnticipationPresentationWithFeature::PerformNextReelAnticipation(int reelToAnticipate,
                                                                                const Ref<IAnticipationPattern>&) {
  // Cleanup empties reelToAntic, so it has to come before the new choice.
  Cleanup();
  ChooseReel(reelToAnticipate);
  if (reelToAntic) extension = StartRoutine(ExtendSpinTime());
}

// While the lightning holds the reels behind, only those before them are let go.
void VaskyBonusAnticipationPresentationWithFeature::HoldForAnticipation(bool hold) {
  if (!featurePerforming) return VaskyBonusAnticipationPresentation::HoldForAnticipation(hold);
  if (!reelToAntic) return;
  // An anticipated reel 1 gives {1, 2}, as the struck reel must not land before it; an anticipated
  // reel 2 gives {2}. The reels behind stay with HoldReelsBehind.
  std::vector<int> held = {reelToAntic->reelIndex};
  if (held.front() == FEATURE_REEL_IDX - 1) held.push_back(FEATURE_REEL_IDX);
  reelContainer->SpinForever(hold, held);
}

void VaskyBonusAnticipationPresentationWithFeature::Cleanup() {
  StopIdleRoutines();
  // Reads reelToAntic to know which reels to free, so it must come before the reset. After a
  // success the lights stay on, but just for this one call.
  HoldForAnticipation(false);
  reelToAntic.reset();
  if (!std::exchange(reelToAnticSuccess, false)) ResetLights();
  StopSounds();
}

// Coming back

void VaskyDelayedPowerHitWildController::OnCreated() {
  if (!lightningFeatureDataForwarder) return;
  lightningFeatureDataForwarder->DataReceived.Add(
      this, &VaskyDelayedPowerHitWildController::LightningFeatureDataForwarder_DataReceived);
}

void VaskyDelayedPowerHitWildController::Perform() {
  // Only the last data received counts, and a multiplier of 0 leaves the reel as it is. Finish
  // comes in either case, so the step can't hang.
  if (feature.Multiplier > 0 && reelContainer) feature.ShowAllWilds(*reelContainer);
  Finish();
}

}  // namespace Games::TembroVasky
