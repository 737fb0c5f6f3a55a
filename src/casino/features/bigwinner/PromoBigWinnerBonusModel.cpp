#include "base/commands/Session.h"
#include "base/commands/offers/BigWinner.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IPromoBigWinnerBonusModel.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/INetworkManager.h"
#include "integration/games/IGameLayer.h"
#include "network/requests/rewards/RefreshPromoRequest.h"

namespace Vorq::Casino {

// Two clocks: that of the bonus, and that of the sale which goes with it.
class PromoBigWinnerBonusModel final : public DataExpirationModel, public virtual IPromoBigWinnerBonusModel {
 public:
  void UpdateData(const INetworkData& message) override {
    using namespace ServerCommands;
    const std::string command = TextOf(message["command"]);
    const INetworkData data = message["data"];
    if (command == TriggerPromoBigWinnerBonusActivatedPopup) {
      promotionActive = true;
      TakeValues(data);
      PromotionActivatedEvent();
      DispatchDataUpdateEvent();
    } else if (command == TriggerPromoBigWinnerBonusInfoPopup) {
      TakeValue(data["accountId"], lastKnownActiveStateAccountId);
      TakeTime(data["expiryTime"], saleExpirationTime);
      TakeValue(data["winCapMultiplier"], maximumMultiplier);
      CalculateNextExpirationTime();
      infoPopupData = ICasinoModel::Instance()->EventQueueModel()->GetQueuedEventByType(command, false);
    } else if (command == PromoBigWinnerBonusUpdate) {
      TakeProgress(data);
    } else if (Integration::IsLogin(command) || command == AuthenticateUser) {
      const bool isOther = lastKnownActiveStateAccountId != ICasinoModel::Instance()->PlayerModel()->AccountId();
      if (isOther) HandlePromotionEnded();
    }
  }

  bool PromotionActive() const override { return promotionActive; }
  Counted<IEventData> InfoPopupData() const override { return infoPopupData; }
  std::int64_t CurrentCoinValue() const override { return currentCoinValue; }
  std::int64_t MaximumCoinValue() const override { return maximumCoinValue; }
  int MaximumMultiplier() const override { return maximumMultiplier; }
  std::optional<std::int64_t> PromotionExpiryTime() const override { return promotionExpiryTime; }
  bool StoreSaleActive() const override { return saleExpirationTime.has_value(); }
  Integration::AssetData StoreMarqueeAssetData() const override {
    return {"casino_promo_bigwinnerbonus", "Marquee_Promo_BigWinnerBonus"};
  }

 protected:
  // The store tells of it, too.
  void OnCreated() override {
    DataExpirationModel::OnCreated();
    using enum Integration::AssetBundleStatus;
    const auto bundles = Integration::ICasinoAssetBundleManager::Instance();
    const std::string bundle = StoreMarqueeAssetData().BundleId;
    const auto status = bundles->CheckBundleLoadedStatus(bundle);
    if (status != Unknown && status != Loaded) bundles->ImmediatelyLoadAssetBundle(bundle);
  }
  void HandleDataExpiration() override;

 private:
  static void TakeTime(const INetworkData& time, std::optional<std::int64_t>& field) {
    if (time) field = time.GetLongData();
  }
  void TakeValues(const INetworkData& data) {
    TakeValue(data["accountId"], lastKnownActiveStateAccountId);
    TakeTime(data["expiryTime"], saleExpirationTime);
    TakeTime(data["bigWinUntil"], promotionExpiryTime);
    TakeValue(data["largestBigWin"], currentCoinValue);
    TakeValue(data["maximumBonus"], maximumCoinValue);
    TakeValue(data["winCapMultiplier"], maximumMultiplier);
    CalculateNextExpirationTime();
  }
  void TakeProgress(const INetworkData& data) {
    const std::int64_t before = currentCoinValue;
    TakeValues(data);
    if (maximumCoinValue > 0 && promotionExpiryTime) promotionActive = true;
    if (currentCoinValue >= before) {
      const bool isInGame = Integration::IGameLayer::Instance()->Loaded();
      if (isInGame) {
        ICasinoModel::Instance()->WidgetModel()->AddWidgetTooltipToQueue(WidgetType::PromoBigWinnerBonus, false);
      }
      CurrentCoinValueIncreasedEvent(before, currentCoinValue);
    }
    DispatchDataUpdateEvent();
  }
  void CalculateNextExpirationTime();
  void HandlePromotionEnded() {
    dataExpiryTime.reset();
    promotionActive = false;
    infoPopupData = nullptr;
    PromotionEndedEvent();
  }

  bool promotionActive = false;
  Counted<IEventData> infoPopupData;
  std::int64_t currentCoinValue = 0, maximumCoinValue = 0;
  int maximumMultiplier = 0;
  std::optional<std::int64_t> promotionExpiryTime, saleExpirationTime;
  std::string lastKnownActiveStateAccountId;
};
static const ModelFor<IPromoBigWinnerBonusModel, PromoBigWinnerBonusModel> model;

// The bonus and the sale may end one after the other.
void PromoBigWinnerBonusModel::CalculateNextExpirationTime() {
  const std::int64_t now = ICasinoModel::Instance()->ServerTime();
  for (const auto& [time, news] : {std::pair{&saleExpirationTime, ServerCommands::TriggerPromoBigWinnerBonusInfoPopup},
                                   {&promotionExpiryTime, ServerCommands::TriggerPromoBigWinnerBonusActivatedPopup}}) {
    if (!*time || **time > now) continue;
    time->reset();
    // They may still wait for their turn, and have nothing to tell any more.
    ICasinoModel::Instance()->EventQueueModel()->RemoveEventsOfType(news);
  }
  if (saleExpirationTime || promotionExpiryTime) {
    dataExpiryTime = std::min(saleExpirationTime.value_or(std::numeric_limits<std::int64_t>::max()),
                              promotionExpiryTime.value_or(std::numeric_limits<std::int64_t>::max()));
  }
}

void PromoBigWinnerBonusModel::HandleDataExpiration() {
  const bool isBonusOver = promotionExpiryTime && *promotionExpiryTime <= ICasinoModel::Instance()->ServerTime();
  if (isBonusOver) Integration::INetworkManager::Send(Integration::RefreshPromoRequest("BigWinPromo"));
  CalculateNextExpirationTime();
  if (promotionExpiryTime) return;
  if (!saleExpirationTime) return HandlePromotionEnded();
  promotionActive = false;
  currentCoinValue = maximumCoinValue = 0;
  DispatchDataUpdateEvent();
}

}  // namespace Vorq::Casino
