/*
 * Carries the points of the free games from the server's reply to the meter and the lamps, and
 * shows the jackpots that were won. The forwarder tells the banking controller, which passes the
 * amount to its meter, and the tracer controller, which keeps it until its step is performed or it
 * is enabled. The jackpot controller takes its data from the wins and needs neither of them. What
 * the first two remember is given up when they are disabled, so that the next free games can start
 * afresh.
 */
#include "BonusPoints.h"

#include "games/core/GameLoadUtility.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/reels/symbols/Symbol.h"

namespace Games::DZB7 {

static const Registered<BonusPointsForwarder> registeredBonusPointsForwarder{
    "Games.DZB7.FreeGames.Control.BonusPoints.DataForwarding.BonusPointsForwarder"};
static const Registered<DelayedBankingAnimation> registeredDelayedBankingAnimation{
    "Games.DZB7.FreeGames.Control.BonusPoints.Animation.DelayedBankingAnimation"};
static const Registered<BankingController> registeredBankingController{
    "Games.DZB7.FreeGames.Control.BonusPoints.Controller.BankingController"};
static const Registered<BankTracerController> registeredBankTracerController{
    "Games.DZB7.FreeGames.Control.BonusPoints.Controller.BankTracerController"};
static const Registered<BonusPointsProgressivesController> registeredBonusPointsProgressivesController{
    "Games.DZB7.FreeGames.Control.BonusPoints.Controller.BonusPointsProgressivesController"};

void BonusPointsForwarder::ForwardData(const INetworkData& networkData) {
  // The default of -1 marks a reply without an amount, and nobody is told of it. An amount of 0 is
  // passed on.
  const std::int64_t points = Shared::DataForwarderUtility::LongAt(networkData, "SpinResult\\BonusPoints\\Amount", -1);
  if (points >= 0) InvokeForwardBonusPoints(static_cast<int>(points));
}

// On the way

void DelayedBankingAnimation::Describe(Fields& fields) {
  ProgramaticAnimation::Describe(fields);
  fields(NAMED(fadeOutStartTime, fadeOutColor, scaleUpSize, scaleUpDuration, scaleDownSize, scaleDownDuration,
               orderInLayer));
}

void DelayedBankingAnimation::OnCreated() {
  // An object that was assigned is used as it is; a sprite of its own is made just where there is
  // none.
  if (objectToAnimate) return;
  objectToAnimate = &Owner().AddChild("BankingAnimationSprite");
  objectToAnimate->Add<SpriteRenderer>();
  objectToAnimate->localPosition.z = -static_cast<float>(orderInLayer);
}

Routine DelayedBankingAnimation::AnimateObject() {
  const glm::vec3 whole(1);
  scale = {whole, scaleDownSize};
  const Ref<SpriteRenderer> sprite = objectToAnimate->Get<SpriteRenderer>();
  const Color startColor = sprite ? sprite->color : Color();
  // The part of a time that has passed, from 0 to 1. A length of 0 counts as over, which also
  // avoids dividing by it.
  const auto share = [](float time, float all) { return all > 0 ? std::clamp(time / all, 0.0f, 1.0f) : 1; };
  for (elapsed = 0; elapsed < Duration(); elapsed += Clock::FrameTime()) {
    objectToAnimate->SetWorldPosition(glm::mix(position.start, position.end, share(elapsed, Duration())));
    // Two stretches, one after the other. With the default times, 0.5 seconds is a quarter of the
    // way through the second, so the width is 1.25 less a quarter of 0.75, about 1.06.
    objectToAnimate->localScale =
        elapsed < scaleUpDuration
            ? glm::mix(whole, scaleUpSize, share(elapsed, scaleUpDuration))
            : glm::mix(scaleUpSize, scaleDownSize, share(elapsed - scaleUpDuration, scaleDownDuration));
    // Stays 0 until fadeOutStartTime and reaches 1 at the end of the flight. With the defaults, a
    // quarter of the fading is done at 0.75 seconds.
    const float faded = share(elapsed - fadeOutStartTime, Duration() - fadeOutStartTime);
    if (sprite) sprite->color = Color::Mix(startColor, fadeOutColor, faded);
    co_await NextFrame();
  }
  Finish();
}

// Into the bank

BankingController::BankingController() {
  symbolName = "JP";
  oneOfEachReel = true;
}

void BankingController::Describe(Fields& fields) {
  SymbolFlights::Describe(fields);
  fields(NAMED(bonusPointsForwarder, delayedParticleSystem, meterRollup, bankingSound));
  fields("bankingAnimation", flight);
  fields("bankDestination", destination);
}

void BankingController::OnCreated() {
  if (bonusPointsForwarder) {
    bonusPointsForwarder->ForwardBonusPoints.Add(this, &BankingController::BonusPointsHandler);
  }
  // Put together once; Arrive performs this same sequence, and InterruptArrival breaks it off
  // without a callback.
  bankingSequence->AddDelayElement(delayedParticleSystem, false);
  bankingSequence->AddDelayElement(meterRollup, false);
  bankingSequence->AddDelayElement(bankingSound, false);
}

// Whoever comes back finds what is there already.
void BankingController::BonusPointsHandler(int bonusPoints) {
  lastSetBonusPoints = bonusPoints;
  if (!meterRollup) return;
  // The first amount after the object was disabled is set directly, later ones go through
  // ChangeValue. OnDisabled clears the flag for the next time.
  if (std::exchange(bonusPointsInitialized, true)) {
    meterRollup->ChangeValue(bonusPoints);
  } else {
    meterRollup->SetValue(bonusPoints);
  }
}

// What flies is as large as the symbol that it leaves.
void BankingController::SetOff(const Shared::Symbol& symbol) const {
  // The length of the first column of a world matrix is the scale along x, with that of all
  // parents in it.
  const auto sizeOf = [](const SceneObject& object) { return glm::length(glm::vec3(object.WorldMatrix()[0])); };
  const SceneObject* const around = flight->Owner().Parent();
  // localScale is relative to the parent, so the parent's size is divided out: a symbol of size 2
  // under a parent of size 0.5 needs 4. The lower bound keeps a parent scaled to nothing from
  // causing a division by zero.
  flight->Owner().localScale = glm::vec3(sizeOf(symbol.Owner()) / std::max(around ? sizeOf(*around) : 1, 0.001f));
  SymbolFlights::SetOff(symbol);
}

void BankingController::Rest() {
  SymbolFlights::Rest();
  // Flights that were cut short may not have been counted, so the meter is set to the last amount
  // received.
  if (meterRollup) meterRollup->SetValue(lastSetBonusPoints);
}

void BankingController::OnDisabled() {
  lastSetBonusPoints = 0;
  bonusPointsInitialized = false;
}

// The lamps

void BankTracerController::Describe(Fields& fields) {
  DelayedOneShotAudio::Describe(fields);
  fields(NAMED(bonusPointsForwarder, bankTracers));
}

void BankTracerController::OnCreated() {
  // TracerFor keeps the last lamp that fits and so relies on rising amounts. Among equal amounts
  // the one configured later wins.
  std::ranges::stable_sort(bankTracers, {}, &BankTracerConfiguration::bonusPointAmount);
  if (!bonusPointsForwarder) return;
  bonusPointsForwarder->ForwardBonusPoints.Add(this, &BankTracerController::BonusPointsHandler);
}

Ref<SceneObject> BankTracerController::TracerFor(int points) const {
  Ref<SceneObject> highest;
  for (const BankTracerConfiguration& each : bankTracers) {
    // With lamps from 5, 10 and 20 points on, 12 points give the second. Neither 4 points nor the
    // -1 for unknown points give one.
    if (points >= 0 && each.bonusPointAmount <= points) highest = each.tracer;
  }
  return highest;
}

bool BankTracerController::AdjustActiveTracer() {
  const Ref<SceneObject> before = TracerFor(displayingBonusPoints), now = TracerFor(bonusPoints);
  displayingBonusPoints = bonusPoints;
  // Compares lamps, not points: with lamps from 10 and 20 on, going from 12 to 15 changes nothing,
  // and Perform then makes no sound.
  if (before == now) return false;
  if (before) before->SetActive(false);
  if (now) now->SetActive(true);
  return true;
}

void BankTracerController::OnEnabled() {
  DelayedOneShotAudio::OnEnabled();
  // Lights the lamp for points that are known already, without the sound that Perform would make.
  AdjustActiveTracer();
}

void BankTracerController::OnDisabled() {
  DelayedOneShotAudio::OnDisabled();
  for (const BankTracerConfiguration& each : bankTracers) {
    if (each.tracer) each.tracer->SetActive(false);
  }
  // The points are forgotten only if they had been displayed. An amount that came in before
  // anything was shown is kept, and the next OnEnabled lights its lamp.
  if (std::exchange(displayingBonusPoints, -1) != -1) bonusPoints = -1;
}

void BankTracerController::Perform() {
  if (!AdjustActiveTracer()) return Finish();
  DelayedOneShotAudio::Perform();
}

// The jackpots

void BonusPointsProgressivesController::Describe(Fields& fields) {
  fields(NAMED(winsForwarder, singleProgressiveObject, multipleProgressiveObject, progressiveEntries, registerOnStart));
}

void BonusPointsProgressivesController::OnStarted() {
  if (registerOnStart) return OnGameLoaded();
  Shared::GameLoadUtility::RunAfterGameLoaded({this, &BonusPointsProgressivesController::OnGameLoaded});
}

void BonusPointsProgressivesController::OnGameLoaded() {
  if (winsForwarder) winsForwarder->ForwardWins.AddUnique(this, &BonusPointsProgressivesController::WinsHandler);
}

void BonusPointsProgressivesController::OnEnabled() {
  // The handler stays registered while the object is disabled; this flag is what makes it ignore
  // wins in the meantime.
  processWins = true;
  HideAll();
}

void BonusPointsProgressivesController::OnDisabled() {
  processWins = false;
  HideAll();
}

void BonusPointsProgressivesController::HideAll() {
  const auto hide = [](const Ref<SceneObject>& object) {
    if (object) object->SetActive(false);
  };
  // Passes has to fail again as soon as the objects are hidden.
  anyWon = false;
  hide(singleProgressiveObject);
  hide(multipleProgressiveObject);
  for (const ProgressiveEntry& entry : progressiveEntries) {
    std::ranges::for_each(entry.startingProgressiveObjects, hide);
    std::ranges::for_each(entry.endingProgressiveObjects, hide);
  }
}

void BonusPointsProgressivesController::ProcessCurrentWin(const Shared::WinList& currentWins) {
  if (!processWins) return;
  Shared::WinList jackpots;
  std::ranges::copy_if(currentWins, std::back_inserter(jackpots),
                       [](const auto& win) { return !win->ProgressiveLevelName.empty(); });
  // From the highest name to the lowest by the alphabet, so which jackpot comes first does not
  // depend on the order of the wins. If A and B are won, B gets the starting objects and A the
  // ending ones.
  std::ranges::stable_sort(jackpots, std::greater(), [](const auto& win) { return win->ProgressiveLevelName; });
  for (size_t i = 0; i < jackpots.size(); ++i) {
    const auto entry =
        std::ranges::find(progressiveEntries, jackpots[i]->ProgressiveLevelName, &ProgressiveEntry::progressiveName);
    if (entry == progressiveEntries.end()) continue;
    UpdateProgressiveMeter(static_cast<int>(entry - progressiveEntries.begin()), jackpots[i]->AwardValue, i == 0);
  }
  // Jackpots for which there is no entry count here as well, and in the choice between single and
  // multiple.
  anyWon = !jackpots.empty();
  if (!anyWon) return;
  if (singleProgressiveObject) singleProgressiveObject->SetActive(jackpots.size() == 1);
  if (multipleProgressiveObject) multipleProgressiveObject->SetActive(jackpots.size() > 1);
}

void BonusPointsProgressivesController::UpdateProgressiveMeter(int progressiveEntryIndex,
                                                               std::int64_t progressiveAmount,
                                                               bool initialProgressive) {
  const ProgressiveEntry& entry = progressiveEntries.at(static_cast<size_t>(progressiveEntryIndex));
  for (const auto& object : initialProgressive ? entry.startingProgressiveObjects : entry.endingProgressiveObjects) {
    if (object) object->SetActive(true);
  }
  // The starting side has a list of meters and the ending side just one, so both are brought into
  // the same form.
  std::vector<Ref<MeterBase>> meters = entry.startingProgressiveMeters;
  if (!initialProgressive) meters = {entry.endingProgressiveMeter};
  for (const auto& meter : meters) {
    if (meter) meter->SetValue(progressiveAmount);
  }
}

}  // namespace Games::DZB7
