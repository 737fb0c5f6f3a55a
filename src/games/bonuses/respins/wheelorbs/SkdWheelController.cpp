/*
 * Takes the player through the wheels of the bonus one at a time: intro, idle, throw, stop,
 * celebration, outro, each begun by the end of the one before or by an event. The scene's
 * WheelSpinIndex says which wheel it is and is shared with the celebration step; it goes up with
 * each real throw and down again when the server refuses. The reply fills WinningWedgeIndices,
 * from which later wheels stop without asking again. Beside this flow, the wedge forwarder turns
 * machine info and bet into the amounts written on the wedges.
 */
#include "SkdWheelController.h"

#include "base/commands/play/Machines.h"
#include "engine/input/Collider2D.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/data/ShortCoins.h"
#include "games/core/media/VerticalText.h"
#include "games/core/steps/FlowUtility.h"
#include "integration/INetworkManager.h"

namespace Games::Shared {

using namespace DataForwarderUtility;
using namespace Integration;

static const Registered<SkdWheelWedgeForwarder> registeredSkdWheelWedgeForwarder;
static const Registered<SkdWheelSpinButton> registeredSkdWheelSpinButton;
static const Registered<SkdWheelController> registeredSkdWheelController;
static const Registered<SkdWheelWedgeCelebrationDelay> registeredSkdWheelWedgeCelebrationDelay;

static constexpr float slowest = 200, fastest = 400;  // degrees a second

// What stands on the wedges

std::vector<DataForwardingSetting> SkdWheelWedgeForwarder::ForwarderSettings() const {
  return {{ServerCommands::GetMachineInfo, "data\\machineInfo\\HoldAndRespin"}};
}

void SkdWheelWedgeForwarder::OnCreated() {
  if (betInfoForwarder) betInfoForwarder->ForwardBetInfo.Add(this, &SkdWheelWedgeForwarder::BetChanged);
}

void SkdWheelWedgeForwarder::ForwardData(const INetworkData& node) {
  constexpr int coins = 4;  // the others are jackpots
  const INetworkData wheels = Find(node, "Wheels");
  const auto all = wheels ? wheels.ChildData() : std::vector<INetworkData>();
  // A node without wheels leaves the earlier values standing; only the first wheel is read.
  if (all.empty()) return;
  baseWedgeValues.clear();
  for (const INetworkData& wedge : all[0].ChildData()) {
    if (LongAt(wedge, "Type") == coins) baseWedgeValues.push_back(LongAt(wedge, "Value"));
  }
}

void SkdWheelWedgeForwarder::BetChanged(const IBetInfo& bet) {
  // Only a different bet raises the flag. The amounts wait for AllDataForwarded, when new base
  // values are in as well.
  if (std::exchange(totalBet, bet.TotalWager) != bet.TotalWager) betChanged = true;
}

void SkdWheelWedgeForwarder::AllDataForwarded(const std::string& command) {
  // The flag is taken down whatever the command is. Machine info always leads to new amounts, any
  // other command only after a change of bet.
  if (!std::exchange(betChanged, false) && command != ServerCommands::GetMachineInfo) return;
  wedgeValues.clear();
  // A wedge of 5 at a total bet of 200 shows 1000.
  for (const std::int64_t value : baseWedgeValues) wedgeValues.push_back(totalBet * value);
  DataReceived(wedgeValues);
}

// The hand

void SkdWheelSpinButton::ResetButton() {
  AllowTouch(false);
  spinButtonRotating = false;
  rotationSpeed = 0;
  handSpeed.Reset();
  spinButtonTouchState = TouchState::Idle;
}

void SkdWheelSpinButton::TakeAsPressed() {
  // The countdown has to end here, or it could throw the wheel a second time.
  StopAutoSpinDelay();
  spinButtonPressed = true;
}

// The wheel

void SkdWheelController::Describe(Fields& fields) {
  fields(NAMED(wheelParent, spinButton, spinController, skdDataForwarder, sceneController, wheelWedgeForwarder,
               introFlow, idleFlow, outroFlow, spinStartFlow, wheelCreditCelebrationFlow,
               wheelProgressiveCelebrationFlow, inputDetector, decelerationSettings, digitSizes, creditWedges));
}

void SkdWheelController::OnCreated() {
  // Without a stage the stop profile would be empty, so a single one of four seconds to standstill
  // is put in.
  if (decelerationSettings.empty()) decelerationSettings.push_back({.EndSpeed = 0, .Duration = 4});
  spinButton->ButtonPressEvent.Add(this, &SkdWheelController::ButtonPressed);
  spinController->WheelSpinComplete.Add(this, &SkdWheelController::SpinComplete);
  // The detector is optional, so each use of it checks for null first.
  if (inputDetector) slamInputDetector = inputDetector->Get<ISlamInputDetector>();
  if (slamInputDetector) slamInputDetector->SlamInputReceived.Add(this, &SkdWheelController::SlamReceived);
  if (wheelWedgeForwarder) wheelWedgeForwarder->DataReceived.Add(this, &SkdWheelController::WriteWedges);
}

void SkdWheelController::OnStarted() {
  INetworkManager::Instance()
      ->SelectProxy(ServerProxy::RGS)
      ->ServerErrorEvent.Add(this, &SkdWheelController::ServerRefused);
  Hide();
}

void SkdWheelController::Hide() {
  spinButton->DeactivateSpinButton();
  wheelParent->SetActive(false);
}

bool SkdWheelController::IsLastWheel() const {
  // Before the reply the wheels are counted on the reels, afterwards in the results. With three
  // wheels, index 2 is the last, as 2 + 1 = 3.
  const auto wheels = skdDataForwarder->IsWheelResponse ? skdDataForwarder->WinningWedgeIndices.size()
                                                        : skdDataForwarder->WheelSymbolReelIndices().size();
  return static_cast<int>(wheels) == sceneController->WheelSpinIndex + 1;
}

// Sixteen wedges of 22.5 degrees, counted backwards: wedge 4 stands at 360 - 90 = 270.
float SkdWheelController::GetAngleFromWedge(int wedgeIndex) { return 360 - 22.5f * static_cast<float>(wedgeIndex); }

// Whoever has been told what all of them have won, and has seen them all, has nothing left to spin.
void SkdWheelController::PerformDelayAction(const DelayCallback& delayFinished) {
  const int next = sceneController->WheelSpinIndex + 1;
  const int known = static_cast<int>(skdDataForwarder->WinningWedgeIndices.size());
  // With two results and index 1, next is 2, so the step ends at once and the wheel stays hidden.
  if (skdDataForwarder->IsWheelResponse && next >= known) return delayFinished(*this);
  // Kept until InterruptReset, which OutroFinished calls once the wheel is hidden again.
  delayComplete.Add(delayFinished);
  wheelParent->SetActive(true);
  spinButton->DeactivateSpinButton();
  if (slamInputDetector) slamInputDetector->Initialize();
  introFlow->PerformDelayAction({this, &SkdWheelController::IntroFinished});
}

void SkdWheelController::IntroFinished(IDelayElement&) {
  idleFlow->PerformDelayAction({});
  OfferSpin();
}

void SkdWheelController::OfferSpin() {
  spinButton->ActivateSpinButton();
  spinButton->StartAutoSpinDelay();
  AllowSlam(true);
}

void SkdWheelController::AllowSlam(bool allow) {
  if (slamInputDetector) slamInputDetector->Enable(allow);
}

void SkdWheelController::SlamReceived() {
  if (!wheelParent->ActiveInScene()) return;
  // One slam for each time it is allowed; StopWhereTheServerSays allows the next.
  AllowSlam(false);
  // While the wheel turns without a known stop, CanSlam is false. Before the throw a slam counts
  // as the throw itself, at full speed.
  if (CanSlam()) return spinController->Slam();
  if (spinButton->SpinButtonPressed()) return;
  spinButton->TakeAsPressed();
  StartSpin(fastest, WheelRotation::Clockwise);
}

void SkdWheelController::ButtonPressed(const SpinButtonPressedEventArgs& press) {
  AllowSlam(false);
  StartSpin(press.WheelSpeed, press.WheelRotation);
}

WheelSpinProfile::Elements SkdWheelController::GetSpinForeverElements(float speed) {
  // The sign is dropped because the direction travels separately: -90 becomes 200, and 650 becomes
  // 400.
  speed = std::clamp(std::abs(speed), slowest, fastest);
  return {std::make_shared<ConstantSpeedElement>(ConstantSpeedElement::WithAngleAndSpeed(360, speed))};
}

WheelSpinProfile::Elements SkdWheelController::GetSpinToStopElements(float speed) const {
  speed = std::clamp(std::abs(speed), slowest, fastest);
  WheelSpinProfile::Elements elements;
  for (const DecelerationConfig& stage : decelerationSettings) {
    elements.push_back(std::make_shared<VariableSpeedElement>(
        VariableSpeedElement::WithInitialAndFinalSpeed(speed, stage.EndSpeed, stage.Duration)));
    // Each stage starts at the speed where the last one ended. From 300, stages ending at 100 and
    // 0 give 300 to 100, then 100 to 0.
    speed = stage.EndSpeed;
  }
  return elements;
}

void SkdWheelController::StartSpin(float speed, WheelRotation rotation) {
  if (spinController->Spinning()) return;
  idleFlow->InterruptReset(false);
  spinButton->ResetButton();
  const bool clockwise = rotation == WheelRotation::Clockwise;
  // The wheel gets plain pointers to both profiles, so they are members and are replaced only
  // while it stands still.
  foreverProfile = Make<WheelSpinProfile>(GetSpinForeverElements(speed), clockwise);
  stopProfile = Make<WheelSpinProfile>(GetSpinToStopElements(speed), clockwise);
  spinController->SpinWithoutStop(&*foreverProfile, nullptr, &*stopProfile);
  // Has to follow SpinWithoutStop: if the results are already known, this sets the stop at once,
  // and the wheel must be turning by then.
  SendSpinRequest(false);
  spinStartFlow->PerformDelayAction({});
}

void SkdWheelController::SendSpinRequest(bool preSpin) {
  // A request ahead of time belongs to no wheel yet, so the index stays.
  if (!preSpin) ++sceneController->WheelSpinIndex;
  const bool isLast = IsLastWheel();
  if (isLast) sceneController->SetNextLocation();
  // Set before the check for a pending reply. If the player throws while the early request is
  // still out, no second one is sent; its reply now finds isPreSpin false and stops the wheel.
  isPreSpin = preSpin;
  if (waitingOnSpinResult) return;
  if (skdDataForwarder->IsWheelResponse) {
    if (preSpin) return;
    sceneController->SavePowerhitData(isLast);
    return StopWhereTheServerSays();
  }
  waitingOnSpinResult = true;
  PowerHitFlows::SendSpin(sceneController->GetPowerhitData(isLast));
}

void SkdWheelController::AllDataForwarded(const std::string& command) {
  if (!waitingOnSpinResult || !IsSpin(command)) return;
  waitingOnSpinResult = false;
  // An early reply moves nothing; the first throw will find the results there.
  if (!isPreSpin) StopWhereTheServerSays();
}

void SkdWheelController::StopWhereTheServerSays() {
  const std::vector<int>& wedges = skdDataForwarder->WinningWedgeIndices;
  const int wheel = sceneController->WheelSpinIndex;
  // Listeners hear of it before the stop is set; the anticipation starts its waiting time here.
  WheelSpunWithResponse();
  // An index outside the results falls back to wedge 0.
  const int wedge = wheel >= 0 && wheel < static_cast<int>(wedges.size()) ? wedges[static_cast<size_t>(wheel)] : 0;
  spinController->SetWheelStop(GetAngleFromWedge(wedge));
  AllowSlam(true);
}

// The wheel stops anywhere, and the player may spin it again.
void SkdWheelController::ServerRefused(const INetworkData& error) {
  if (!waitingOnSpinResult || !IsSpin(TextAt(error, "command"))) return;
  waitingOnSpinResult = false;
  // An early request has neither raised the index nor turned the wheel, so there is nothing to
  // take back.
  if (isPreSpin) return;
  // The next throw raises it again and so counts for the same wheel: 0, -1, then 0.
  --sceneController->WheelSpinIndex;
  // Must be set before Slam, as SpinComplete reads it to offer the spin again and leave out the
  // celebration.
  wasRefused = true;
  spinController->SetWheelStop(0.0f);
  spinController->Slam();
}

void SkdWheelController::SpinComplete(Wheel_Gen2&) {
  AllowSlam(false);
  spinStartFlow->InterruptReset(false);
  if (std::exchange(wasRefused, false)) return OfferSpin();
  const SkdSymbolData* const orb = skdDataForwarder->SymbolAt(sceneController->PresentingReel());
  // Level 0 is a jackpot too. Without an orb at the presenting reel, the coins are celebrated.
  const bool isJackpot = orb && orb->ProgressiveLevel() >= 0;
  (isJackpot ? wheelProgressiveCelebrationFlow : wheelCreditCelebrationFlow)
      ->PerformDelayAction({this, &SkdWheelController::CelebrationFinished});
}

void SkdWheelController::OutroFinished(IDelayElement&) {
  Hide();
  InterruptReset(true);
}

void SkdWheelController::InterruptReset(bool callDelayFinished) {
  if (slamInputDetector) slamInputDetector->Cleanup();
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, callDelayFinished);
}

void SkdWheelController::Cleanup() {
  // The first throw raises this to 0, the first entry of the results.
  sceneController->WheelSpinIndex = -1;
  // A reply that comes after this is ignored.
  waitingOnSpinResult = false;
  Hide();
}

void SkdWheelController::WriteWedges(const std::vector<std::int64_t>& values) {
  // Values and labels are matched by position, so unequal counts write nothing. An empty label is
  // skipped but keeps its place.
  if (values.empty() || values.size() != creditWedges.size()) return;
  for (size_t i = 0; i < values.size(); ++i) {
    const auto& label = creditWedges[i];
    if (!label) continue;
    const std::string text = ShortCoins(values[i]);
    if (const auto vertical = label->Owner().Get<VerticalText>()) {
      vertical->SetText(text);
      continue;
    }
    std::string sized;
    for (size_t k = 0; k < text.size(); ++k) {
      if (!digitSizes.empty()) {
        // Characters beyond the list keep its last size: with 100, 95, 90 and 85, a fifth one also
        // gets 85.
        sized += "<size=" + std::to_string(std::lround(digitSizes[std::min(k, digitSizes.size() - 1)])) + "%>";
      }
      sized += text[k];
    }
    if (!digitSizes.empty()) label->verticalAlignment = Label::VerticalAlignment::Top;
    label->text = sized;
  }
}

// The wedge on which it stands

void SkdWheelWedgeCelebrationDelay::Perform() {
  const int wheel = sceneController->WheelSpinIndex;
  const auto& wedges = dataForwarder->WinningWedgeIndices;
  // Here an unknown result gives -1, not wedge 0, so nothing is celebrated and the step finishes
  // at once.
  const int wedge = wheel >= 0 && wheel < static_cast<int>(wedges.size()) ? wedges[static_cast<size_t>(wheel)] : -1;
  if (wedge < 0 || wedge >= static_cast<int>(wedgeDelays.size())) return Finish();
  // Remembered so that Rest can interrupt the celebration that is running.
  wedgeDelay = wedgeDelays[static_cast<size_t>(wedge)];
  wedgeDelay->PerformDelayAction({this, &SkdWheelWedgeCelebrationDelay::WedgeFinished});
}

void SkdWheelWedgeCelebrationDelay::WedgeFinished(IDelayElement&) {
  wedgeDelay = {};
  Finish();
}

void SkdWheelWedgeCelebrationDelay::Rest() { std::exchange(wedgeDelay, {})->InterruptReset(false); }

}  // namespace Games::Shared
