#include "PopupLayerComponentType.h"

#include <set>
#include <unordered_map>

#include "platform/Log.h"

namespace Vorq::Casino {

using enum PopupLayerComponentType;

// Most templates add "Popup" to the name of the kind. These do not.
static constexpr PopupLayerComponentType plainNames[] = {AccountManagementScreen,
                                                         VimbletonInfo,
                                                         DailyBonus,
                                                         GameLoadingScreen,
                                                         GenericReward,
                                                         GenericCallToActionCoinAward,
                                                         GoodieBagInfo,
                                                         OnboardingTazzleBingo,
                                                         OnboardingDiamondCurrency,
                                                         OptInDataTracking,
                                                         OnboardingEconomyUpdate,
                                                         PetUnlocked,
                                                         PetPowerUpSaleAward,
                                                         PowerUp,
                                                         PromoBigWinnerBonusProgress,
                                                         PurchaseAnimation,
                                                         ReferralCode,
                                                         PurchaseDailyChallengesStreak,
                                                         ReferralCodeReward,
                                                         RetentionIncentive,
                                                         RetentionIncentiveInfo,
                                                         SuperBet,
                                                         UnderMaintenance,
                                                         IntegratedAdWatch};

static std::unordered_map<std::string, PopupLayerComponentType> NamedTypes() {
  std::unordered_map<std::string, PopupLayerComponentType> types = {
      {"ExtraChanceOfferPopup", BingoExtraChanceOffer},
      {"ChallengesProgressPopup", DailyChallengesProgress},
      {"CardCollectActivatedPopup", PromoCardCollectActivated}};
  for (int i = 0; i <= static_cast<int>(IntegratedAdWatch); ++i) {
    const auto type = static_cast<PopupLayerComponentType>(i);
    if (type == BingoExtraChanceOffer || type == DailyChallengesProgress || type == PromoCardCollectActivated) continue;
    const bool isPlain = std::find(std::begin(plainNames), std::end(plainNames), type) != std::end(plainNames);
    types.emplace(std::string(Engine::NameOf(type)) + (isPlain ? "" : "Popup"), type);
  }
  return types;
}

PopupLayerComponentType PopupLayerComponentTypes::ConvertComponentTypeStringToEnum(const std::string& componentType) {
  static const auto types = NamedTypes();
  const auto found = types.find(componentType);
  if (found != types.end()) return found->second;
  static std::set<std::string> reported = {""};
  if (reported.insert(componentType).second) {
    Platform::Log::Warning("There are no popups of the kind \"" + componentType + "\": its button only closes it");
  }
  return GenericCallToAction;
}

}  // namespace Vorq::Casino
