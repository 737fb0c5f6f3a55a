#pragma once

#include "engine/Engine.h"

namespace Vorq::Casino {

// What flies across the screen, from where it was won to where it is counted.
enum class AnimationOverlayType {
  CoinStream,
  DiamondStream,
  BingoBallAwardedStream,
  BingoPowerUpBallAwardedStream,
  BingoBallStreamBlackoutPopup,
  BingoPowerUpBallStreamBlackoutPopup,
  PetExperienceStream,
  PetExperienceStreamPopup,
  PetPowerUpAddTime,
  PetPowerUpExtraBingoBalls,
  PetPowerUpExtraVIPExperience,
  PetPowerUpIncreasedPlayerExperience,
  PetPowerUpIncreasedTournamentPoints
};

// Places on the screen where streams start and end. Their views say where they are.
enum class UIAnimationPoint {
  BingoWigetButton,
  BingoWidgetPanelBingoBall,
  BingoWidgetPanelPowerUpBall,
  DailyBonusCollect,
  DiamondBalancePopup,
  DiamondPurchaseButton,
  FooterBingo,
  FooterPeriodicBonus,
  GameReelsCenter,
  PetAnimatorDash,
  PetPowerUpTimeAddedPanelTarget,
  PromoBigWinnerBonusPanelCoinBalance,
  TopHudCoinBalance,
  TopHudDiamondBalance,
  TopHudExperienceBar,
  TopHudVipButton,
  TournamentPanelPlayerScore,
  WinPopupCoinBalance
};

enum class FullScreenTransitionType { BingoBallShower, CoinShower };

struct AnimationProperties {
  std::string AssetId = {};    // the pet, for its experience
  float EmissionDuration = 0;  // seconds
  int ParticleCount = 0;
  std::int64_t StreamValue = 0;  // coins
  // Explicit bounds, in the world, win over points.
  std::optional<UIAnimationPoint> StartPointId = {}, EndPointId = {};
  std::optional<Rect> StartBounds = {}, EndBounds = {};
};

// The layer in front of everything, on which coins, balls and stars fly and transitions cover the screen.
class IAnimationOverlayController : public Single<IAnimationOverlayController> {
 public:
  virtual ~IAnimationOverlayController() = default;
  using Types = std::vector<AnimationOverlayType>;

  virtual void CreateAndPlayStreamAnimation(AnimationOverlayType type, const AnimationProperties& properties) = 0;
  // What the player has won flies from there to his balance.
  void BringCoins(const Rect& from, std::int64_t coins = 0) {
    CreateAndPlayStreamAnimation(AnimationOverlayType::CoinStream, {.EmissionDuration = 2,
                                                                    .StreamValue = coins,
                                                                    .EndPointId = UIAnimationPoint::TopHudCoinBalance,
                                                                    .StartBounds = from});
  }
  virtual bool IsAnimationPlaying(const Types& types) const = 0;
  // Slamming brings a stream to its end at once.
  virtual bool IsAnimationSlammed(const Types& types) const = 0;
  virtual void SlamActiveStreamAnimation(const Types& types) = 0;
  virtual void SlamAllActiveStreamAnimations() = 0;

  // The coins that are still flying.
  virtual std::int64_t GetActiveStreamsValue(AnimationOverlayType type) const = 0;
  virtual float GetRemainingParticleSystemStreamTime(AnimationOverlayType type) const = 0;
  virtual int GetRemainingPrefabStreamParticles(AnimationOverlayType type) const = 0;

  // Streams under way follow the point.
  virtual void RegisterUiAnimationPoint(UIAnimationPoint point, const Rect& bounds) = 0;

  virtual bool FullScreenTransitionPlaying() const = 0;
  virtual void PlayFullScreenTransitionAnimation(FullScreenTransitionType type) = 0;

  using EndPoint = std::optional<UIAnimationPoint>;
  Event<AnimationOverlayType> StreamAnimationStartedEvent;
  Event<AnimationOverlayType, EndPoint> StreamAnimationEndPointReachedEvent;  // by the first coin, and by every ball
  Event<AnimationOverlayType, EndPoint> StreamAnimationExhaustedEvent;
  Event<AnimationOverlayType, EndPoint> StreamAnimationCompleteEvent;
  Event<> FullscreenTransitionCompleteEvent;
  Event<> ScreenObscuredEvent;
};

}  // namespace Vorq::Casino
