#include <set>

#include "base/commands/Session.h"
#include "base/commands/offers/SpinToWin.h"
#include "casino/features/Feature.h"
#include "casino/lobby/ICarouselController.h"
#include "casino/model/features/IPromoSpinAndWinModel.h"

namespace Vorq::Casino {

// The time is up.
class TriggerPromoSpinToWinEndedPopupEvent final : public ServerEventData {
 public:
  TriggerPromoSpinToWinEndedPopupEvent(int winCount, const std::string& assetId)
      : ServerEventData("TriggerPromoSpinToWinEndedPopup", EventPriority::TriggerPromoSpinToWinEndedPopup,
                        Repeat::IsAbsorbed),
        WinCount(winCount) {
    if (!assetId.empty()) SetView(assetId);  // with none it has nothing to say
  }

  const int WinCount;
};

// Counts the player's spins until the time is up.
class PromoSpinAndWinModel final : public DataExpirationModel, public virtual IPromoSpinAndWinModel {
 public:
  void UpdateData(const INetworkData& message) override {
    using namespace ServerCommands;
    const std::string command = TextOf(message["command"]);
    if (command == PromoSpinToWinProgressUpdate || command == TriggerPromoSpinToWinProgressPopup) {
      TakeProgress(message["data"]);
      DispatchDataUpdateEvent();
    } else if (command == TriggerPromoSpinToWinRewardPopup) {
      promotionExpiryTime.reset();
      HandleDataExpiration();
    } else if (Integration::IsLogin(command) || command == AuthenticateUser) {
      const bool isOther = lastKnownActiveStateAccountId != ICasinoModel::Instance()->PlayerModel()->AccountId();
      if (isOther) PromotionEndedEvent();
    }
  }

  float CurrentProgress() const override { return currentProgress; }
  int SpinCount() const override { return spinCount; }
  int SpinTarget() const override { return spinTarget; }
  int WinCount() const override { return winCount; }
  Counted<IEventData> ProgressPopupData() const override { return progressPopupData; }
  std::optional<std::int64_t> PromotionExpiryTime() const override { return promotionExpiryTime; }

 protected:
  void HandleDataExpiration() override {
    DataExpirationModel::HandleDataExpiration();
    Queue(MakeCounted<TriggerPromoSpinToWinEndedPopupEvent>(winCount, endedAssetId));
    if (const auto lobby = ICarouselController::Instance()) lobby->RemoveItem("BannerSpinBonusPromo");
    PromotionEndedEvent();  // with which the model goes
  }

 private:
  void TakeProgress(const INetworkData& data) {
    lastKnownActiveStateAccountId = TextOf(data["accountId"]);
    if (const INetworkData end = data["expiryTime"]) promotionExpiryTime = dataExpiryTime = end.GetLongData();
    TakeValue(data["endedAssetId"], endedAssetId);
    // Whoever comes back, or has won a prize, only hears how it goes on. He may read it all the same.
    if (const std::string view = TextOf(data["assetId"]); !view.empty()) {
      progressPopupData = MakeCounted<LaunchPopupEvent>(ServerCommands::TriggerPromoSpinToWinProgressPopup,
                                                        Integration::AssetData::FromId(view));
    }
    currentProgress = data["progressBar"].GetFloatData();
    spinCount = data["spinCount"].GetIntData();
    spinTarget = data["spinTarget"].GetIntData();
    winCount = data["winCount"].GetIntData();
    AnnounceProgress();
  }
  // One step with each message, the highest first.
  void AnnounceProgress() {
    static constexpr float thresholds[] = {1, 0.95f, 0.9f, 0.8f, 0.7f, 0.6f, 0.5f, 0.4f, 0.3f, 0.2f, 0.1f};
    for (const float threshold : thresholds) {
      if (threshold > currentProgress || !shownThresholds.insert(threshold).second) continue;
      ICasinoModel::Instance()->WidgetModel()->AddWidgetTooltipToQueue(WidgetType::PromoSpinAndWin, false);
      break;
    }
    if (shownThresholds.size() == std::size(thresholds)) shownThresholds.clear();
  }

  float currentProgress = 0;
  int spinCount = 0, spinTarget = 0, winCount = 0;
  Counted<IEventData> progressPopupData;
  std::optional<std::int64_t> promotionExpiryTime;
  std::string endedAssetId;  // of the popup that says how it went
  std::string lastKnownActiveStateAccountId;
  std::set<float> shownThresholds;
};
static const ModelFor<IPromoSpinAndWinModel, PromoSpinAndWinModel> model;

}  // namespace Vorq::Casino
