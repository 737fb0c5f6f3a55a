#include "casino/features/Feature.h"
#include "casino/lobby/promos/PromoItem.h"
#include "casino/views/PromoBigWinnerBonusStateAnimator.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

// The lobby's tile of the promotion, with the coins of the largest win so far.
class PromoBigWinnerBonusItem final : public PromoItem {
 public:
  void Describe(Fields& fields) override {
    PromoItem::Describe(fields);
    fields(NAMED(coinAwardText, stateAnimator));
  }

 protected:
  void OnEnabled() override {
    PromoItem::OnEnabled();
    ICasinoModel::Instance()->NetworkDataReceivedEvent.AddUnique(this, &PromoBigWinnerBonusItem::NewsHandler);
    ShowPromotion();
  }
  void OnDisabled() override {
    PromoItem::OnDisabled();
    ICasinoModel::Instance()->NetworkDataReceivedEvent.Remove(this, &PromoBigWinnerBonusItem::NewsHandler);
  }

 private:
  void NewsHandler(const INetworkData&) { ShowPromotion(); }
  // The model comes and goes with the promotion.
  void ShowPromotion() {
    const auto promotion = ICasinoModel::Instance()->PromoBigWinnerBonusModel();
    if (!promotion || !promotion->PromotionExpiryTime()) return;
    coinAwardText->SetText(Integration::CoinUtils::ConvertNumberToCoinString(promotion->CurrentCoinValue()));
    stateAnimator->UpdateState(*promotion);
    if (shownExpiry == promotion->PromotionExpiryTime()) return;
    shownExpiry = promotion->PromotionExpiryTime();
    UpdateExpirationTime(*shownExpiry);
  }

  Ref<Foundation::TextFieldWrapper> coinAwardText;
  Ref<PromoBigWinnerBonusStateAnimator> stateAnimator;
  std::optional<std::int64_t> shownExpiry;
};
static const Registered<PromoBigWinnerBonusItem> registeredPromoBigWinnerBonusItem;

}  // namespace Vorq::Casino
