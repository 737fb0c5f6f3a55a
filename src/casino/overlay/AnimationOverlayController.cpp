#include "AnimationOverlayController.h"

#include "casino/model/ICasinoModel.h"
#include "casino/model/features/IPetModel.h"
#include "engine/Contains.h"
#include "network/bundles/CasinoPrefabs.h"
#include "platform/Log.h"

namespace Vorq::Casino {

static std::string ViewOf(AnimationOverlayType type, const std::string& petId) {
  using enum AnimationOverlayType;
  switch (type) {
    case CoinStream:
      return "casino_shared_animation/Coin_Stream";
    case DiamondStream:
      return "casino_shared_animation/Diamond_Stream";
    case BingoBallAwardedStream:
      return "casino_shared_animation/BingoBall_Stream";
    case BingoPowerUpBallAwardedStream:
      return "casino_shared_animation/BingoPowerUpBall_Stream";
    case BingoBallStreamBlackoutPopup:
      return "casino_shared_animation/BingoBall_Stream_Popup";
    case BingoPowerUpBallStreamBlackoutPopup:
      return "casino_shared_animation/BingoPowerUpBall_Stream_Popup";
    case PetPowerUpAddTime:
      return "casino_pet/Pet_PowerUp_Stream";
    case PetPowerUpExtraBingoBalls:
      return "casino_pet/PowerUp_ExtraBingoBalls_Stream";
    case PetPowerUpExtraVIPExperience:
      return "casino_pet/PowerUp_ExtraVIPXP_Stream";
    case PetPowerUpIncreasedPlayerExperience:
      return "casino_pet/PowerUp_IncreasedPlayerXP_Stream";
    case PetPowerUpIncreasedTournamentPoints:
      return "casino_pet/PowerUp_IncreasedTournamentPoints_Stream";
    case PetExperienceStream:
    case PetExperienceStreamPopup:
      const bool isUnlocked = ICasinoModel::Instance()->PetModel()->GetPetDataById(petId).Unlocked;
      return "casino_pet/" + Network::CasinoPrefabs::GetPetExperienceStreamAnimationId(
                                 petId, isUnlocked, type == PetExperienceStreamPopup);
  }
  return "";
}

// Several awards may send balls from the same place to the same widget.
static bool StartsAtOneWidget(AnimationOverlayType type) {
  using enum AnimationOverlayType;
  return type == BingoBallAwardedStream || type == BingoPowerUpBallAwardedStream || type == PetPowerUpExtraBingoBalls;
}

void AnimationOverlayController::InitializeController() {
  AddSortingLayerCanvas("Toasts", 20);
  fullscreenTransitionContainer = &Container->AddChild("FullscreenTransitionContainer");
  fullscreenTransitionContainer->EnsureRect().StretchToParent();
  fullscreenTransitionContainer->Add<Foundation::RectTransformHeightScaler>().SetReferenceSize(referenceHeight);
  BindRemote();
}

// Explicit bounds win over registered points.
std::optional<Rect> AnimationOverlayController::BoundsOf(const std::optional<Rect>& bounds, EndPoint point) const {
  if (bounds || !point) return bounds;
  const auto registered = animationPoints.find(*point);
  return registered == animationPoints.end() ? std::nullopt : std::optional(registered->second);
}

void AnimationOverlayController::CreateAndPlayStreamAnimation(AnimationOverlayType type,
                                                              const AnimationProperties& properties) {
  const auto start = BoundsOf(properties.StartBounds, properties.StartPointId);
  const auto end = BoundsOf(properties.EndBounds, properties.EndPointId);
  if (!start || !end) {
    return Platform::Log::Error("Attempting to start stream animation without providing valid coordinates.");
  }
  const auto stream = CreateView<StreamAnimation>(ViewOf(type, properties.AssetId));
  if (!stream) return;
  if (const auto counted = stream.As<PrefabParticleStreamAnimation>()) {
    if (properties.ParticleCount < 1) return stream->Owner().Destroy();
    if (StartsAtOneWidget(type)) Queue(*counted);
  }
  stream->StreamReachedEndPointEvent.Add(this, &AnimationOverlayController::ReachedEndPointHandler);
  stream->StreamExhaustedEvent.Add(this, &AnimationOverlayController::ExhaustedHandler);
  stream->AnimationCompleteEvent.Add(this, &AnimationOverlayController::CompleteHandler);
  activeStreamAnimations.push_back(stream);
  stream->SetStreamProperties(type, properties);
  stream->UpdateStartRect(*start, properties.StartPointId);
  stream->UpdateEndRect(*end, properties.EndPointId);
  stream->StartAnimation();
  StreamAnimationStartedEvent(type);
}

// Balls that are won together fly one batch after another, not on top of each other.
void AnimationOverlayController::Queue(PrefabParticleStreamAnimation& stream) const {
  float delay = 0;
  int particles = 0;
  for (const auto& active : activeStreamAnimations) {
    const auto counted = active.As<PrefabParticleStreamAnimation>();
    if (!counted) continue;
    delay += counted->RemainingParticleDelayTime();
    particles += counted->RemainingParticles();
  }
  stream.AdjustStreamPropertiesForConflictingAnimation(delay, 10 * particles);
}

void AnimationOverlayController::ReachedEndPointHandler(StreamAnimation& stream) {
  StreamAnimationEndPointReachedEvent(stream.AnimationType(), stream.EndPointIdentifier());
}

void AnimationOverlayController::ExhaustedHandler(StreamAnimation& stream) {
  StreamAnimationExhaustedEvent(stream.AnimationType(), stream.EndPointIdentifier());
}

void AnimationOverlayController::CompleteHandler(StreamAnimation& stream) {
  std::erase_if(activeStreamAnimations, [&](const auto& each) { return !each || &*each == &stream; });
  stream.Owner().Destroy();
  StreamAnimationCompleteEvent(stream.AnimationType(), stream.EndPointIdentifier());
}

// Coins count until the last one is there, whatever the player does.
bool AnimationOverlayController::IsAnimationPlaying(const Types& types) const {
  return std::any_of(activeStreamAnimations.begin(), activeStreamAnimations.end(), [&](const auto& stream) {
    return Contains(types, stream->AnimationType()) &&
           (stream->AnimationType() == AnimationOverlayType::CoinStream || !stream->Slammed());
  });
}

bool AnimationOverlayController::IsAnimationSlammed(const Types& types) const {
  return std::any_of(activeStreamAnimations.begin(), activeStreamAnimations.end(),
                     [&](const auto& stream) { return Contains(types, stream->AnimationType()) && stream->Slammed(); });
}

void AnimationOverlayController::SlamActiveStreamAnimation(const Types& types) {
  for (const auto& stream : activeStreamAnimations) {
    if (Contains(types, stream->AnimationType()) && !stream->Slammed()) stream->SlamAnimation();
  }
}

void AnimationOverlayController::SlamAllActiveStreamAnimations() {
  for (const auto& stream : activeStreamAnimations) stream->SlamAnimation();
}

std::int64_t AnimationOverlayController::GetActiveStreamsValue(AnimationOverlayType type) const {
  std::int64_t value = 0;
  for (const auto& stream : activeStreamAnimations)
    value += stream->AnimationType() == type ? stream->StreamValue() : 0;
  return value;
}

float AnimationOverlayController::GetRemainingParticleSystemStreamTime(AnimationOverlayType type) const {
  float time = 0;
  for (const auto& stream : activeStreamAnimations) {
    const auto flowing = stream.As<ParticleSystemStreamAnimation>();
    if (flowing && flowing->AnimationType() == type) time = std::max(time, flowing->TimeRemaining());
  }
  return time;
}

int AnimationOverlayController::GetRemainingPrefabStreamParticles(AnimationOverlayType type) const {
  int particles = 0;
  for (const auto& stream : activeStreamAnimations) {
    const auto counted = stream.As<PrefabParticleStreamAnimation>();
    if (counted && counted->AnimationType() == type) particles += counted->RemainingParticles();
  }
  return particles;
}

void AnimationOverlayController::RegisterUiAnimationPoint(UIAnimationPoint point, const Rect& bounds) {
  animationPoints[point] = bounds;
  for (const auto& stream : activeStreamAnimations) {
    if (stream->StartPointIdentifier() == point) stream->UpdateStartRect(bounds, point);
    if (stream->EndPointIdentifier() == point) stream->UpdateEndRect(bounds, point);
  }
}

void AnimationOverlayController::PlayFullScreenTransitionAnimation(FullScreenTransitionType type) {
  if (fullscreenTransition) return;
  const bool isCoins = type == FullScreenTransitionType::CoinShower;
  const auto view =
      CreateView(isCoins ? "casino_shared_prefabs/LoadingSlate_Transition" : "casino_bingo/BingoBall_Transition",
                 *fullscreenTransitionContainer);
  if (!view) return;
  fullscreenTransition = view->Get<FullscreenTransition>();
  fullscreenTransition->ScreenObscuredEvent.Add(this, &AnimationOverlayController::ScreenObscuredHandler);
  fullscreenTransition->ComponentHiddenEvent.Add(this, &AnimationOverlayController::TransitionHiddenHandler);
  fullscreenTransition->Show();
}

void AnimationOverlayController::TransitionHiddenHandler(Foundation::IVisualComponent&) {
  fullscreenTransition->Owner().Destroy();
  fullscreenTransition = nullptr;
  FullscreenTransitionCompleteEvent();
}

}  // namespace Vorq::Casino
