#pragma once

#include "casino/model/DataUpdateModel.h"
#include "casino/model/ICasinoModel.h"

namespace Vorq::Casino {

// Seats the models and hands every message to each of them in one fixed order, so that a model may rely on those before
// it: the player's level is new already when the others hear of the level-up.
class CasinoModel : public Component, public virtual ICasinoModel {
 public:
  Ref<IApplicationStateModel> ApplicationStateModel() const override { return applicationStateModel; }
  Ref<IEventQueueModel> EventQueueModel() const override { return eventQueueModel; }
  Ref<IPlayerModel> PlayerModel() const override { return playerModel; }
  Ref<IWidgetModel> WidgetModel() const override { return widgetModel; }
  Ref<IBingoModel> BingoModel() const override { return bingoModel; }
  Ref<ICardCollectModel> CardCollectModel() const override { return cardCollectModel; }
  Ref<ICarouselModel> CarouselModel() const override { return carouselModel; }
  Ref<ICasinoStoreModel> CasinoStoreModel() const override { return casinoStoreModel; }
  Ref<ICrashOutModel> CrashOutModel() const override { return crashOutModel; }
  Ref<IDailyBonusModel> DailyBonusModel() const override { return dailyBonusModel; }
  Ref<IDailyChallengesModel> DailyChallengesModel() const override { return dailyChallengesModel; }
  Ref<IDealModel> DealModel() const override { return dealModel; }
  Ref<IDebugInfoModel> DebugInfoModel() const override { return debugInfoModel; }
  Ref<IDoubleXpZandorModel> DoubleXpZandorModel() const override { return doubleXpZandorModel; }
  Ref<IGiftingModel> GiftingModel() const override { return giftingModel; }
  Ref<IIntegratedAdsModel> IntegratedAdsModel() const override { return integratedAdsModel; }
  Ref<IMysteryBonusModel> MysteryBonusModel() const override { return mysteryBonusModel; }
  Ref<IPeriodicBonusModel> PeriodicBonusModel() const override { return periodicBonusModel; }
  Ref<IPetModel> PetModel() const override { return petModel; }
  Ref<IPiggyBankModel> PiggyBankModel() const override { return piggyBankModel; }
  Ref<IStickerCardModel> StickerCardModel() const override { return stickerCardModel; }
  Ref<IToastQueueModel> ToastQueueModel() const override { return toastQueueModel; }
  Ref<ITournamentModel> TournamentModel() const override { return tournamentModel; }
  Ref<IVipRewardsModel> VipRewardsModel() const override { return vipRewardsModel; }
  Ref<IPromoBigWinnerBonusModel> PromoBigWinnerBonusModel() const override { return promoBigWinnerBonusModel; }
  Ref<IPromoGameUnlockModel> PromoGameUnlockModel() const override { return promoGameUnlockModel; }
  Ref<IPromoGoodieBagModel> PromoGoodieBagModel() const override { return promoGoodieBagModel; }
  Ref<IPromoSpinAndWinModel> PromoSpinAndWinModel() const override { return promoSpinAndWinModel; }
  Ref<IRetentionIncentiveModel> RetentionIncentiveModel() const override { return retentionIncentiveModel; }

  Ref<SceneObject> Models() const override { return &Owner(); }

  std::int64_t ServerTime() const override;
  void UpdateServerTime(std::int64_t timestamp) override;
  std::string ServerVersion() const override { return serverVersion; }
  std::string Version() const override { return version; }
  std::int64_t GetVisibleCoinBalance() const override;
  bool WaitOnAnimation() const override { return awaitedAnimations > 0; }
  void SetWaitOnAnimation(bool wait) override { awaitedAnimations += wait ? 1 : -1; }
  bool ShareFlag() const override { return shareFlag.value_or(playerModel->ShareEnabled()); }
  void SetShareFlag(bool share) override;

  void NetworkDataReceivedHandler(const INetworkData& message) override;
  void NetworkErrorReceivedHandler(const INetworkData& message) override;

 protected:
  void OnCreated() override;

 private:
  // Adds a model, as the last to hear of a message.
  template <class Contract>
  void Seat(Ref<Contract>& seat);
  void TakeVersions(const INetworkData& message);
  void ForgetAccount();
  bool HandTo(const Ref<IDataUpdateModel>& model, const INetworkData& message);
  void UpdatePromotions(const INetworkData& message);
  // A promotion begins with one of its messages. At its end, what still tells of it goes too.
  template <class Contract>
  void UpdatePromotion(Ref<Contract>& seat, const INetworkData& message,
                       std::initializer_list<std::string_view> beginnings, const char* popup,
                       std::optional<WidgetType> widget = {});

  Ref<IApplicationStateModel> applicationStateModel;
  Ref<IEventQueueModel> eventQueueModel;
  Ref<IPlayerModel> playerModel;
  Ref<IWidgetModel> widgetModel;
  Ref<IBingoModel> bingoModel;
  Ref<ICardCollectModel> cardCollectModel;
  Ref<ICarouselModel> carouselModel;
  Ref<ICasinoStoreModel> casinoStoreModel;
  Ref<ICrashOutModel> crashOutModel;
  Ref<IDailyBonusModel> dailyBonusModel;
  Ref<IDailyChallengesModel> dailyChallengesModel;
  Ref<IDealModel> dealModel;
  Ref<IDebugInfoModel> debugInfoModel;
  Ref<IDoubleXpZandorModel> doubleXpZandorModel;
  Ref<IGiftingModel> giftingModel;
  Ref<IIntegratedAdsModel> integratedAdsModel;
  Ref<IMysteryBonusModel> mysteryBonusModel;
  Ref<IPeriodicBonusModel> periodicBonusModel;
  Ref<IPetModel> petModel;
  Ref<IPiggyBankModel> piggyBankModel;
  Ref<IStickerCardModel> stickerCardModel;
  Ref<IToastQueueModel> toastQueueModel;
  Ref<ITournamentModel> tournamentModel;
  Ref<IVipRewardsModel> vipRewardsModel;
  Ref<IPromoBigWinnerBonusModel> promoBigWinnerBonusModel;
  Ref<IPromoGameUnlockModel> promoGameUnlockModel;
  Ref<IPromoGoodieBagModel> promoGoodieBagModel;
  Ref<IPromoSpinAndWinModel> promoSpinAndWinModel;
  Ref<IRetentionIncentiveModel> retentionIncentiveModel;
  std::vector<Ref<IDataUpdateModel>> models;  // all of them, in the order in which they hear of a message

  std::string serverVersion, version;
  std::int64_t captureTime = 0, captureOffset = 0;  // what the server's clock read, and when; milliseconds
  int awaitedAnimations = 0;
  std::optional<bool> shareFlag;  // as the player has chosen since the start
};

}  // namespace Vorq::Casino
