#include "GiftBoxController.h"

#include "games/core/WriteInto.h"

namespace Games::Shared {

static const Registered<GiftBox> registeredGiftBox;
static const Registered<GiftBoxController> registeredGiftBoxController;

using ButtonType = GiftBoxButtonController::ButtonType;

// A box

void GiftBox::SetValue(const std::string& value) { WriteInto(textValues, value); }

Ref<ClipPlayer> GiftBox::AnimationWith(const std::string& clipName) const {
  const Ref<ClipPlayer> animation = Get<ClipPlayer>();
  return animation && animation->Find(clipName) ? animation : nullptr;
}

void GiftBox::PlayAnimation(const std::string& clipName) {
  if (const auto animation = AnimationWith(clipName)) animation->Play(clipName);
}

void GiftBox::SnapToLastFrame(const std::string& clipName) {
  if (const auto animation = AnimationWith(clipName)) animation->Pose(clipName);
}

void GiftBox::StartRollup(int targetValue, float rollupDuration, const Event<>& callback) {
  StartRoutine(Rollup(std::atoi(Value().c_str()), targetValue, rollupDuration, callback));
}

Routine GiftBox::Rollup(int start, int end, float rollupDuration, Event<> callback) {
  for (float time = 0; start < end && time < rollupDuration; time += Clock::FrameTime()) {
    SetValue(std::to_string(start + static_cast<int>(static_cast<float>(end - start) * time / rollupDuration)));
    co_await NextFrame();
  }
  SetValue(std::to_string(end));
  callback();
}

// The wall

void GiftBoxController::Describe(Fields& fields) {
  fields(NAMED(buttonController, giftBoxDataForwarder, giftBoxes, multiplierGiftBoxes, boxParentAnimation,
               boxResizeAnimationClip, highlightAnimationClip, dimAnimationClip, selectedAnimationClip,
               resetAnimationClip, giftBoxSound_Complete, giftBoxSound_VerySlow));
  fields(NAMED(totalTime, startingDisplayInterval, endingAccelDisplayInterval, endingDecelDisplayInterval,
               accelerationPeakThreshold, decelerationBeginThreshold, waitToStartTime, timeBetweenFinalBoxSounds,
               minNumBoxesHighlighted, maxNumBoxesHighlighted));
}

void GiftBoxController::OnCreated() {
  giftBoxDataForwarder->MachineInfoReceivedEvent.Add(this, &GiftBoxController::MachineInfoHandler);
  UpdateGiftBoxValues();  // the wall may come later than its values
}

void GiftBoxController::MachineInfoHandler() {
  UpdateGiftBoxValues();
  SelectBonusVersion();
}

void GiftBoxController::OnEnabled() {
  giftBoxSound_Complete.Load();
  giftBoxSound_VerySlow.Load();
  SelectBonusVersion();
  Play(allGiftBoxes, highlightAnimationClip);
}

void GiftBoxController::OnDisabled() {
  Snap(std::exchange(selectedGiftBoxes, {}), resetAnimationClip);
  giftBoxSound_Complete.Unload();
  giftBoxSound_VerySlow.Unload();
  EndSlam();
  UpdateGiftBoxValues();
}

void GiftBoxController::Print(const Boxes& boxes, const std::vector<std::string>& values, const char* suffix) {
  if (boxes.size() != values.size()) return;
  for (size_t i = 0; i < boxes.size(); ++i) boxes[i]->SetValue(values[i] + suffix);
}

void GiftBoxController::UpdateGiftBoxValues() {
  const GiftBoxData& data = giftBoxDataForwarder->Data();
  Print(giftBoxes, data.PickList, "");
  Print(multiplierGiftBoxes, data.MultiplierList, "X");
  allGiftBoxes = giftBoxes;
  if (!data.GameHasMultipliers()) return;
  allGiftBoxes.insert(allGiftBoxes.end(), multiplierGiftBoxes.begin(), multiplierGiftBoxes.end());
}

void GiftBoxController::SelectBonusVersion() {
  if (versionSet || !giftBoxDataForwarder->DataReceived()) return;
  versionSet = true;
  const bool makesRoom = giftBoxDataForwarder->Data().GameHasMultipliers() && boxParentAnimation;
  if (makesRoom && boxResizeAnimationClip) boxParentAnimation->Play(boxResizeAnimationClip->name);
}

void GiftBoxController::Play(const Boxes& boxes, const Ref<Clip>& clip) {
  if (!clip) return;
  for (const Ref<GiftBox>& box : boxes) box->PlayAnimation(clip->name);
}

void GiftBoxController::Snap(const Boxes& boxes, const Ref<Clip>& clip) {
  if (!clip) return;
  for (const Ref<GiftBox>& box : boxes) box->SnapToLastFrame(clip->name);
}

void GiftBoxController::StopFinalBoxAnimation() { Snap(selectedGiftBoxes, selectedAnimationClip); }

// The scramble

void GiftBoxController::StartScramble() {
  SelectBonusVersion();
  Play(std::exchange(selectedGiftBoxes, {}), resetAnimationClip);
  StartRoutine(Scramble());
}

Routine GiftBoxController::Scramble() {
  buttonController->Enable(ButtonType::TryAgain, false);
  buttonController->Enable(ButtonType::FastForward, false);
  slammed = slamAllowed = false;
  for (float time = 0; !giftBoxDataForwarder->DataReceived() || (time < waitToStartTime && !slammed);
       time += Clock::FrameTime()) {
    AllowSlam();
    co_await NextFrame();
  }
  AllowSlam();
  float interval = startingDisplayInterval;
  for (float elapsed = 0; elapsed < totalTime; interval = DisplayInterval(elapsed, interval)) {
    UpdateGiftBoxDisplay();
    for (float time = 0; (time == 0 || time < interval) && !slammed; time += Clock::FrameTime()) {
      co_await NextFrame();
      elapsed += Clock::FrameTime();
    }
    if (slammed) break;
  }
  EndSlam();
  ShowFinalGiftBoxes();
}

float GiftBoxController::DisplayInterval(float elapsed, float current) const {
  const float peak = totalTime * accelerationPeakThreshold;
  const float end = totalTime * decelerationBeginThreshold;
  if (elapsed < peak) return glm::mix(startingDisplayInterval, endingAccelDisplayInterval, elapsed / peak);
  if (elapsed <= end) return current;
  return glm::mix(endingAccelDisplayInterval, endingDecelDisplayInterval, (elapsed - end) / (totalTime - end));
}

// Other boxes than the last time, as long as there are enough.
void GiftBoxController::UpdateGiftBoxDisplay() {
  Play(allGiftBoxes, dimAnimationClip);
  std::vector<size_t> indices(allGiftBoxes.size());
  std::iota(indices.begin(), indices.end(), 0);
  Random::Shared().Shuffle(indices);
  std::stable_partition(indices.begin(), indices.end(), [this](size_t index) {
    const auto& lit = previouslyHighlightedIndices;
    return std::find(lit.begin(), lit.end(), index) == lit.end();
  });
  const int count = Random::Shared().Range(minNumBoxesHighlighted, maxNumBoxesHighlighted + 1);
  indices.resize(std::min(indices.size(), static_cast<size_t>(count)));
  for (const size_t index : indices) Play({allGiftBoxes[index]}, highlightAnimationClip);
  previouslyHighlightedIndices = std::move(indices);
  giftBoxSound_VerySlow.Play();
}

void GiftBoxController::ShowFinalGiftBoxes() {
  Play(allGiftBoxes, dimAnimationClip);
  for (const std::string& win : giftBoxDataForwarder->Data().Wins) {
    Boxes candidates;
    for (const Ref<GiftBox>& box : allGiftBoxes) {
      const bool isTaken =
          std::find(selectedGiftBoxes.begin(), selectedGiftBoxes.end(), box) != selectedGiftBoxes.end();
      if (!isTaken && box->Value() == win) candidates.push_back(box);
    }
    if (candidates.empty()) continue;
    const Ref<GiftBox> winner =
        candidates[static_cast<size_t>(Random::Shared().Range(0, static_cast<int>(candidates.size())))];
    selectedGiftBoxes.push_back(winner);
    slammed ? Snap({winner}, selectedAnimationClip) : Play({winner}, selectedAnimationClip);
  }
  StartRoutine(PlayFinalBoxSounds());
}

Routine GiftBoxController::PlayFinalBoxSounds() {
  if (!slammed) co_await Seconds(timeBetweenFinalBoxSounds);
  PlayFlourish();
  GiftBoxScrambleComplete(slammed);
}

// Not before it is known where the scramble leads.
void GiftBoxController::AllowSlam() {
  if (slamAllowed || !giftBoxDataForwarder->DataReceived()) return;
  slamAllowed = true;
  buttonController->Enable(ButtonType::FastForward, true);
  buttonController->Register(ButtonType::FastForward, {this, &GiftBoxController::SlamHandler});
}

void GiftBoxController::EndSlam() {
  if (!std::exchange(slamAllowed, false)) return;
  buttonController->Enable(ButtonType::FastForward, false);
  buttonController->Unregister(ButtonType::FastForward, {this, &GiftBoxController::SlamHandler});
}

void GiftBoxController::SlamHandler() {
  slammed = true;
  buttonController->Enable(ButtonType::FastForward, false);
}

}  // namespace Games::Shared
