/*
 * Starts the animations that fly between a pet and the rest of the screen. Experience comes to it
 * from the middle of the reels, and what its power-ups add leaves it for the place where that is
 * counted. Both functions only choose the parameters and hand them to the overlay controller.
 */
#include "PetStreams.h"

#include "casino/model/IAnimationOverlayController.h"

namespace Vorq::Casino {

void PetStreams::BringExperience(const std::string& petId, std::int64_t experience, const Rect& pet) {
  // A single particle carries the whole amount.
  IAnimationOverlayController::Instance()->CreateAndPlayStreamAnimation(
      AnimationOverlayType::PetExperienceStream, {.AssetId = petId,
                                                  .ParticleCount = 1,
                                                  .StreamValue = experience,
                                                  .StartPointId = UIAnimationPoint::GameReelsCenter,
                                                  .EndBounds = pet});
}

void PetStreams::SendContribution(PetPowerUpType powerUp, std::int64_t amount, const Rect& pet) {
  using enum AnimationOverlayType;
  struct Way {
    AnimationOverlayType type;
    UIAnimationPoint end;
  };
  // Built once, on the first call. IncreasedWins shares the plain coin stream and ends at the coin
  // balance.
  static const std::map<PetPowerUpType, Way> ways{
      {PetPowerUpType::ExtraVIPExperience, {PetPowerUpExtraVIPExperience, UIAnimationPoint::TopHudVipButton}},
      {PetPowerUpType::IncreasedPlayerExperience,
       {PetPowerUpIncreasedPlayerExperience, UIAnimationPoint::TopHudExperienceBar}},
      {PetPowerUpType::IncreasedTournamentPoints,
       {PetPowerUpIncreasedTournamentPoints, UIAnimationPoint::TournamentPanelPlayerScore}},
      {PetPowerUpType::IncreasedWins, {CoinStream, UIAnimationPoint::TopHudCoinBalance}}};
  const auto way = ways.find(powerUp);
  // A type without an entry, such as ExtraBingoBalls, plays nothing.
  if (way == ways.end()) return;
  IAnimationOverlayController::Instance()->CreateAndPlayStreamAnimation(
      way->second.type,
      {.EmissionDuration = 1, .StreamValue = amount, .EndPointId = way->second.end, .StartBounds = pet});
}

}  // namespace Vorq::Casino
