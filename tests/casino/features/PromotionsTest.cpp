#include "TestCasinoBundles.h"
#include "base/NetworkUtils.h"
#include "casino/features/Feature.h"
#include "casino/hub/CasinoModel.h"
#include "games/core/GameTest.h"

namespace Vorq::Casino {
namespace {

// Lasts as long as the server says.
class TestPromotion : public DataUpdateModel, public virtual IPromoSpinAndWinModel {
 public:
  void UpdateData(const INetworkData& message) override {
    days = ValueOr(message["data"]["days"], days);
    if (days == 0) PromotionEndedEvent();
  }
  int days = 0;
};

class PromotionsTest : public Games::Shared::GameTest {
 protected:
  PromotionsTest() {
    Integration::ICasinoAssetBundleManager::Use<TestCasinoBundles>();
    ICasinoModel::Use<CasinoModel>();
  }
  // What is left of it when the server has said so; nothing when there is none.
  static std::optional<int> DaysAfter(const std::string& message) {
    const auto models = ICasinoModel::Instance();
    models->NetworkDataReceivedHandler(Integration::NetworkUtils::TransformResponseData(message));
    const auto promotion = models->PromoSpinAndWinModel().As<TestPromotion>();
    return promotion ? std::optional(promotion->days) : std::nullopt;
  }

  // Only here: the app has its own.
  const ModelFor<IPromoSpinAndWinModel, TestPromotion> testPromotion;
};

}  // namespace

TEST_F(PromotionsTest, ComeWithTheirFirstMessageAndGoWhenTheyEnd) {
  const char *news = R"({"command": "PromoSpinToWinProgressUpdate", "data": {"days": 3}})",
             *end = R"({"command": "PromoSpinToWinProgressUpdate", "data": {"days": 0}})";
  EXPECT_EQ(DaysAfter(R"({"command": "LevelUp", "data": {"days": 3}})"), std::nullopt);
  EXPECT_EQ(DaysAfter(news), 3);
  EXPECT_EQ(DaysAfter(R"({"command": "LevelUp", "data": {"days": 2}})"), 2);
  EXPECT_EQ(DaysAfter(end), std::nullopt);
  EXPECT_EQ(DaysAfter(news), 3) << "it may come again";
}

}  // namespace Vorq::Casino
