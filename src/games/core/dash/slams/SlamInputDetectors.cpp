/*
 * Turns the ways a player can ask to see the end, by spin button, dash or game button, or tap,
 * into the one event SlamInputReceived. Initialize subscribes or takes buttons, Enable decides
 * whether input counts, and Cleanup gives back what was taken. Detectors that read input
 * themselves report through Hear, which keeps one touch from being heard twice by the same
 * detector. The last two detectors read nothing themselves and pass these calls on to others.
 */
#include "SlamInputDetectors.h"

#include "engine/drawing/Camera.h"
#include "engine/input/Collider2D.h"
#include "engine/input/Input.h"
#include "engine/input/PointerDispatcher.h"
#include "engine/input/Touch.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/TellEach.h"
#include "games/core/flow/StaticObjectManager.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<SlamInputBlocker> registeredSlamInputBlocker;
static const Registered<CabinetSlamInputDetector> registeredCabinetSlamInputDetector;
static const Registered<DashButtonSlamInputDetector> registeredDashButtonSlamInputDetector;
static const Registered<ButtonSlamInputDetector> registeredButtonSlamInputDetector;
static const Registered<TouchScreenInputDetector> registeredTouchScreenInputDetector;
static const Registered<StaticObjectTouchScreenInputDetector> registeredStaticObjectTouchScreenInputDetector;
static const Registered<EventSystemInputDetector> registeredEventSystemInputDetector;
static const Registered<MultiSlamInputDetector> registeredMultiSlamInputDetector;
static const Registered<StaticInputDetector> registeredStaticInputDetector;

void SlamInputDetector::Listen() {
  // A touch that something has already used, such as the press that led to this detector being
  // enabled, is noted as heard and won't count as a new one.
  if (Touch::IsUsed()) heardTouch = Touch::Current();
}

void SlamInputDetector::Hear() {
  const int touch = Touch::Current();
  // If touch 7 was heard last, another call during touch 7 stops here, while touch 8 is stored and
  // reported. A touch of 0 skips the comparison and is reported each time.
  if (touch != 0 && std::exchange(heardTouch, touch) == touch) return;
  // Marked as used before the event, so a detector that a listener enables in answer can tell in
  // Listen that this touch is spent.
  Touch::Use();
  SlamInputReceived();
}

// The spin button

void CabinetSlamInputDetector::Describe(Fields& fields) {
  fields("InvokeInputReceived", &CabinetSlamInputDetector::InvokeInputReceived);
}

void CabinetSlamInputDetector::Initialize() {
  // Subscribed whether enabled or not; SlamSpinHandler drops what comes while input is off.
  ICabinetManager::Instance()->SlamSpinEvent.AddUnique(this, &CabinetSlamInputDetector::SlamSpinHandler);
}

void CabinetSlamInputDetector::Cleanup() {
  ICabinetManager::Instance()->SlamSpinEvent.Remove(this, &CabinetSlamInputDetector::SlamSpinHandler);
}

void CabinetSlamInputDetector::Enable(bool enable) {
  inputEnabled = enable;
  if (enable) Listen();
}

void CabinetSlamInputDetector::SlamSpinHandler() {
  if (inputEnabled) Hear();
}

// A button of the dash

void DashButtonSlamInputDetector::Describe(Fields& fields) {
  fields(NAMED(dashButton, buttonCleanupState, cleanupStateCondition, clearGraphicOnRelease));
}

void DashButtonSlamInputDetector::Initialize() {
  // A second Initialize before Cleanup would save the disabled state set below as the one to
  // restore.
  if (std::exchange(initialized, true) || !dashButton) return;
  wasEnabled = dashButton->Enabled();
  dashButton->ButtonPressedEvent.AddUnique(this, &DashButtonSlamInputDetector::ButtonPressedHandler);
  // Taken switched off, after its state was read. Presses count from Enable(true) on.
  dashButton->TakeControl(false);
}

void DashButtonSlamInputDetector::Enable(bool enable) {
  if (initialized && dashButton) dashButton->Enable(enable);
}

void DashButtonSlamInputDetector::ButtonPressedHandler() {
  // Presses while the game lacks control are dropped, not kept for later.
  if (GameLoadUtility::GameHasControl()) Hear();
}

void DashButtonSlamInputDetector::Cleanup() {
  using enum DashButtonCleanupState;
  if (!std::exchange(initialized, false) || !dashButton) return;
  dashButton->ButtonPressedEvent.Remove(this, &DashButtonSlamInputDetector::ButtonPressedHandler);
  // Ignore leaves the button as it is, Maintain restores the state from Initialize, and Condition
  // asks now. Of what remains, Enabled switches it on and anything else off.
  if (buttonCleanupState != Ignore) {
    dashButton->Enable(buttonCleanupState == Maintain    ? wasEnabled
                       : buttonCleanupState == Condition ? cleanupStateCondition.Passes()
                                                         : buttonCleanupState == Enabled);
  }
  dashButton->ReleaseControl();
  const auto textured = dashButton.As<TexturedDashButtonController>();
  // Has to follow ReleaseControl, which takes the game's look off the button.
  if (!clearGraphicOnRelease && textured) textured->ReskinButton();
}

// Buttons of the game

void ButtonSlamInputDetector::Initialize() {
  if (std::exchange(initialized, true)) return;
  for (const auto& button : applicableButtons) {
    if (!button) continue;
    // Remembers each button with its own state, so Cleanup returns exactly those taken, even if
    // the list has changed since.
    taken.emplace_back(button, button->SwitchedOn());
    button->ButtonPressed.AddUnique(this, &ButtonSlamInputDetector::ButtonPressedHandler);
  }
}

void ButtonSlamInputDetector::Enable(bool enable) {
  // Before Initialize no states are saved, so switching the buttons would leave nothing to restore
  // them from.
  if (!initialized) return;
  inputEnabled = enable;
  if (enable) Listen();
  TellEach(applicableButtons, "SwitchOn", [enable](ButtonBase& button) { button.SwitchOn(enable); });
}

void ButtonSlamInputDetector::ButtonPressedHandler(const std::string&) {
  if (initialized && inputEnabled && GameLoadUtility::GameHasControl()) Hear();
}

void ButtonSlamInputDetector::Cleanup() {
  using enum ButtonCleanupState;
  if (!std::exchange(initialized, false)) return;
  // Emptied as the loop begins, so the next Initialize starts with a fresh list.
  for (const auto& [button, wasEnabled] : std::exchange(taken, {})) {
    if (!button) continue;
    button->ButtonPressed.Remove(this, &ButtonSlamInputDetector::ButtonPressedHandler);
    if (buttonCleanupState == Ignore) continue;
    button->SwitchOn(buttonCleanupState == Maintain ? wasEnabled : buttonCleanupState == Enabled);
  }
}

// Taps

void TouchScreenInputDetector::Describe(Fields& fields) {
  fields(NAMED(inputType, numObjectsToSortThrough, inputCameras));
  fields("InvokeSlam", &TouchScreenInputDetector::InvokeSlam);
}

void TouchScreenInputDetector::AddCamera(const std::vector<Ref<Camera>>& cameras) {
  for (const auto& camera : cameras) {
    // Keeps the list free of empty and repeated cameras, as the same ones may be handed in at each
    // Initialize.
    const bool isKnown = std::find(inputCameras.begin(), inputCameras.end(), camera) != inputCameras.end();
    if (camera && !isKnown) inputCameras.push_back(camera);
  }
}

void TouchScreenInputDetector::Enable(bool enable) {
  slamEnabled = enable;
  if (enable) Listen();
}

void TouchScreenInputDetector::Update() {
  // Cleared at each update and set again below only for a press on a place that counts. A press
  // that moves onto a blocker is thereby forgotten, and letting go then does nothing.
  const bool wasValid = std::exchange(validMouseDown, false);
  // The camera and collider lookup stands last, so it runs just for a press or the release after a
  // valid one.
  if (!initialized || !slamEnabled || (!Input::Pressed() && !wasValid) || !PointerCounts()) return;
  validMouseDown = Input::Pressed();
  // A press gives true, which suits MouseDown. The first update after it gives false, which suits
  // the other type, so each tap has one moment for either setting.
  const bool isItsMoment = validMouseDown == (inputType == MouseInputType::MouseDown);
  if (isItsMoment && GameLoadUtility::GameHasControl()) Hear();
}

// Whether some camera shows that place, and nothing there wants the tap for itself.
bool TouchScreenInputDetector::PointerCounts() const {
  bool isShown = false;
  for (const auto& camera : Cameras()) {
    // Cameras that are gone, not running or not showing the pointer have no say. If none is left,
    // the tap doesn't count.
    if (!camera || !camera->Running() || !camera->PixelRect().Contains(Input::Position())) continue;
    isShown = true;
    const auto hits = Collider2D::AllAt(camera->ScreenToWorld({Input::Position(), 0}));
    // With 5 hits and a limit of 3, the first 3 are checked. A negative limit becomes 0 before the
    // cast, which would otherwise turn it into a huge count; with 0, blockers are not looked for.
    const size_t count = std::min(hits.size(), static_cast<size_t>(std::max(0, numObjectsToSortThrough)));
    for (size_t i = 0; i < count; ++i) {
      // One blocker under one camera is enough to refuse the tap, even if another camera shows the
      // place uncovered.
      if (hits[i]->Get<ISlamInputBlocker>()) return false;
    }
  }
  return isShown;
}

void StaticObjectTouchScreenInputDetector::Describe(Fields& fields) {
  TouchScreenInputDetector::Describe(fields);
  fields(NAMED(staticCameraNames));
}

std::vector<Ref<Camera>> StaticObjectTouchScreenInputDetector::Cameras() const {
  // Built on a copy, so cameras found by name don't pile up in inputCameras. Looking them up at
  // each call also finds those added later, and PointerCounts passes over empty entries.
  std::vector<Ref<Camera>> cameras = inputCameras;
  for (const std::string& name : staticCameraNames) cameras.push_back(StaticObjectManager::GetObject<Camera>(name));
  return cameras;
}

void EventSystemInputDetector::Enable(bool enable) {
  inputEnabled = enable;
  if (enable) Listen();
}

void EventSystemInputDetector::Update() {
  const bool isItsMoment = inputType == InputType::MouseDown ? Input::Pressed() : Input::Released();
  // Unlike the detector with cameras, this one accepts the pointer anywhere that no blocker lies,
  // and a release counts wherever its press began.
  if (!inputEnabled || !isItsMoment || !GameLoadUtility::GameHasControl()) return;
  for (const auto& object : PointerDispatcher::ObjectsAt(Input::Position())) {
    if (object->Get<ISlamInputBlocker>()) return;
  }
  Hear();
}

// Other detectors

void MultiSlamInputDetector::OnCreated() {
  for (const auto& detector : slamInputDetectors) {
    if (detector) detector->SlamInputReceived.AddUnique(this, &MultiSlamInputDetector::SlamHandler);
  }
}

void MultiSlamInputDetector::Initialize() {
  // AddUnique in there keeps one slam from being handled twice when creation has already
  // subscribed.
  OnCreated();  // its object may never have been seen
  TellEach(slamInputDetectors, "Initialize", [](ISlamInputDetector& detector) { detector.Initialize(); });
}

void MultiSlamInputDetector::Cleanup() {
  TellEach(slamInputDetectors, "Cleanup", [](ISlamInputDetector& detector) { detector.Cleanup(); });
}

void MultiSlamInputDetector::Enable(bool enable) {
  TellEach(slamInputDetectors, "Enable", [enable](ISlamInputDetector& detector) { detector.Enable(enable); });
}

void StaticInputDetector::OnCreated() {
  StaticObjectManager::OnObjectAdded.Add(this, &StaticInputDetector::ObjectAddedHandler);
}

void StaticInputDetector::Find() {
  // Looks again at each call until a detector is found, and then keeps that one.
  if (!detector) Take(StaticObjectManager::GetObject<ISlamInputDetector>(detectorName));
}

void StaticInputDetector::Take(const Ref<ISlamInputDetector>& found) {
  detector = found;
  if (detector) detector->SlamInputReceived.AddUnique(this, &StaticInputDetector::SlamHandler);
}

// It is brought to where this one stands.
void StaticInputDetector::ObjectAddedHandler(const std::string& name, SceneObject& object) {
  // The first object with the name and a detector is kept; later ones are ignored.
  if (detector || name != detectorName) return;
  Take(object.Get<ISlamInputDetector>());
  if (!detector) return;
  // Catches up on calls that came before the detector existed, in the order a detector needs:
  // initialized first, then enabled.
  if (initialized) detector->Initialize();
  if (inputEnabled) detector->Enable(true);
}

void StaticInputDetector::Initialize() {
  Find();
  // The flag is set even while there is no detector, so ObjectAddedHandler knows to initialize it
  // on arrival.
  if (!std::exchange(initialized, true) && detector) detector->Initialize();
}

void StaticInputDetector::Cleanup() {
  Find();
  // Passed on just after an Initialize made through this object, so a stray Cleanup doesn't end
  // the input for others who share the detector.
  if (std::exchange(initialized, false) && detector) detector->Cleanup();
}

void StaticInputDetector::Enable(bool enable) {
  Find();
  // Kept even without a detector, to be applied when one arrives.
  inputEnabled = enable;
  if (detector) detector->Enable(enable);
}

}  // namespace Games::Shared
