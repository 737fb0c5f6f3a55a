#include "AwardSequenceEvent.h"

#include "base/ReadEach.h"
#include "base/commands/rewards/Presents.h"
#include "casino/features/Feature.h"
#include "casino/model/features/ICardCollectModel.h"
#include "platform/LowerCase.h"

namespace Vorq::Casino {

static const ServerEvent<TriggerAwardSequencePresentationEvent> award(
    ServerCommands::TriggerAwardSequencePresentationEvent);

static constexpr char awards[] = "casino_awardsequence", cards[] = "casino_cardcollect";

TriggerAwardSequencePresentationEvent::TriggerAwardSequencePresentationEvent(ProductDeliverableType type,
                                                                             std::int64_t value,
                                                                             std::optional<float> overridePriority)
    : overridePriority(overridePriority) {
  ProductDeliverableData& goods = Deliverables.emplace_back();
  goods.Type = type;
  goods.Value = value;
  ChooseCelebration();
}

std::string TriggerAwardSequencePresentationEvent::Type() const {
  return ServerCommands::TriggerAwardSequencePresentationEvent;
}

float TriggerAwardSequencePresentationEvent::Priority() const {
  return overridePriority.value_or(awardSequencePriority + float{EventPriority::TriggerAwardSequencePresentation});
}

static ProductDeliverableData ReadDeliverable(const INetworkData& data) {
  using enum ProductDeliverableType;
  ProductDeliverableData deliverable;
  deliverable.Type = ProductDeliverableTypes::ConvertTypeStringToEnum(TextOf(data["type"]));
  deliverable.Id = TextOf(data["id"]);
  TakeValue(data["amount"], deliverable.Value);
  if (deliverable.Type == Coins && data["totalAmount"]) {
    deliverable.ValueRegular = deliverable.Value;
    TakeValue(data["totalAmount"], deliverable.Value);
  }
  if (deliverable.Type == BingoTime) deliverable.Value /= 1000;  // seconds
  if (deliverable.Type == GameUnlock && !deliverable.Id.empty()) {
    const std::string bundle = "casino_games_" + Platform::LowerCase(deliverable.Id);
    deliverable.Id = bundle + "/Carousel_TournamentGame_" + deliverable.Id;
  }
  return deliverable;
}

void TriggerAwardSequencePresentationEvent::ParseData(const INetworkData& data) {
  EventData::ParseData(data);
  ActionType = RewardedActionTypes::ConvertStringToRewardedActionType(TextOf(data["actionType"]));
  Deliverables.clear();
  Integration::ReadEach(data["deliverables"], [this](const INetworkData& child) {
    Deliverables.push_back(ReadDeliverable(child));
    ForceConsume = ValueOr(child["forced"], false);
  });
  OtherHoldings = data["otherHoldings"];
  TakeValue(OtherHoldings["bingoBalls"], BingoBallCount);
  TakeValue(OtherHoldings["powerUpBalls"], PowerUpBallCount);
  ChooseCelebration();
}

// The last of the goods says which. Coins come before all others, and cards after them.
void TriggerAwardSequencePresentationEvent::ChooseCelebration() {
  using enum ProductDeliverableType;
  struct Celebration {
    std::string bundle;
    std::string name;
    float priority;
  };
  if (Deliverables.empty()) return;
  const ProductDeliverableData& last = Deliverables.back();
  const std::string powerUp = last.Id.empty() ? "" : Deliverables.size() > 1 ? "PetPowerUp_Multiple" : "PetPowerUp";
  const std::map<ProductDeliverableType, Celebration> celebrations = {
      {Coins, {awards, "Coins", 0}},
      {Diamonds, {awards, "Diamonds", 0.01f}},
      {VipExperience, {awards, "VIP", 0.02f}},
      {ProductDeliverableType::VipLevel, {awards, "VIPUpgrade_" + last.Id, 0.03f}},
      {PlayerLevel, {awards, "AdvanceLevel", 0.04f}},
      {GameUnlock, {awards, "GameUnlock", 0.05f}},
      {BingoBalls, {awards, "BingoBalls", 0.06f}},
      {BingoPowerUpBalls, {awards, "BingoBlackoutBalls", 0.07f}},
      {PetPowerUp, {awards, powerUp, 0.08f}},
      {PetExperience, {awards, "PetXP_" + last.Id, 0.09f}},
      {PetFood, {awards, "PetFood", 0.10f}},
      {PetCosmetic, {awards, "PetCosmetic", 0.11f}},
      {PetToy, {awards, "PetToy", 0.12f}},
      {PetTrick, {awards, "PetTrick", 0.13f}},
      {PetPerk, {awards, "PetPerk", 0.14f}},
      {PetWhistle, {awards, "PetWhistle", 0.15f}},
      {PetSuperWhistle, {awards, "PetSuperWhistle", 0.16f}},
      {CardCollectBoosterPackSmall, {cards, "CardBooster", 0.16f}},
      {CardCollectBoosterPackMedium, {cards, "CardBooster", 0.17f}},
      {CardCollectBoosterPackLarge, {cards, "CardBooster", 0.18f}}};
  const auto found = celebrations.find(last.Type);
  const bool isKnown = found != celebrations.end();
  if (isKnown) awardSequencePriority = found->second.priority;
  assetData = Integration::AssetData{isKnown ? found->second.bundle : awards,
                                     "ItemCelebration_" + (isKnown ? found->second.name : "")};
  if (isKnown && found->second.bundle == cards) {
    AddSecondaryAssetBundle(ICasinoModel::Instance()->CardCollectModel()->CurrentAlbumData().AssetData.BundleId);
  }
  for (const ProductDeliverableData& goods : Deliverables) {
    if (goods.Type != ProductDeliverableType::VipLevel) continue;
    const int level = static_cast<int>(FromServerText(goods.Id, Casino::VipLevel::Bronze));
    PreviousVipLevel = static_cast<Casino::VipLevel>(std::max<std::int64_t>(0, level - goods.Value));
  }
}

}  // namespace Vorq::Casino
