#include "WorldTest.h"
#include "casino/hud/TopHud.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/features/ICasinoStoreModel.h"
#include "casino/model/features/IDealModel.h"
#include "casino/model/features/IPiggyBankModel.h"
#include "casino/model/features/IVipRewardsModel.h"

namespace Vorq::Casino {
namespace {

// A casino with offers that run out. Its clock begins at 0.
class TestBank : public Object, public virtual IPiggyBankModel {
 public:
  bool Capped() const override { return isFull; }
  std::optional<Integration::AssetData> AssetData() const override { return look; }

  bool isFull = false;
  std::optional<Integration::AssetData> look = Integration::AssetData{"bank", "Pig"};
};

class TestOffers : public Object,
                   public virtual ICasinoModel,
                   public virtual ICasinoStoreModel,
                   public virtual IDealModel,
                   public virtual IVipRewardsModel {
 public:
  TestOffers() { sale.AssetData = {"store", "Coins"}; }
  Ref<ICasinoStoreModel> CasinoStoreModel() const override { return const_cast<TestOffers*>(this); }
  Ref<IDealModel> DealModel() const override { return const_cast<TestOffers*>(this); }
  Ref<IVipRewardsModel> VipRewardsModel() const override { return const_cast<TestOffers*>(this); }
  Ref<IPiggyBankModel> PiggyBankModel() const override { return const_cast<TestBank*>(&bank); }
  std::int64_t ServerTime() const override { return static_cast<std::int64_t>(Clock::RealNow() * 1000); }
  CasinoStoreSectionData GetCasinoStoreSectionData(CasinoStoreSection) const override { return sale; }
  std::optional<std::int64_t> ExpiryTime() const override { return dealEnd; }
  std::vector<Casino::VipLevelData> VipLevelData() const override { return tiers; }

  CasinoStoreSectionData sale;
  std::vector<Casino::VipLevelData> tiers;
  std::optional<std::int64_t> dealEnd;
  TestBank bank;
};

class HudButtonsTest : public WorldTest {
 protected:
  HudButtonsTest() {
    const std::string view = R"({ "components": [ { "Vorq.Casino.TopHud": {
        "VisualState": "Shown", "storeButton": "Store", "dealStoreButton": "DealStore", "dealButton": "Deal", "piggyBankButton": "Bank", "vipButton": "Vip" } } ],
      "children": [
        { "name": "Store", "components": [ { "Engine.Image": {} }, { "Vorq.Casino.BuyCoinsButton": { "DefaultSkin": { "Enabled": "plain" }, "SaleSkin": { "Enabled": "special" } } } ] },
        { "name": "DealStore", "components": [ { "Engine.Image": {} }, { "Vorq.Casino.BuyCoinsButton": {} } ] },
        { "name": "Deal", "components": [ { "Vorq.Casino.DealButton": {
            "OfferCountdownClock": "Clock", "timeExpiringTooltip": "Hurry", "timeExpiringTooltipMinThreshold": 5, "timeExpiringTooltipMaxThreshold": 2 } } ],
          "children": [ { "name": "Clock", "components": [ { "Engine.Label": {} }, { "Vorq.Casino.CasinoTextFieldTMP": {} }, { "Vorq.Casino.CountdownClock": {} } ] },
                        { "name": "Hurry", "components": [ { "Engine.Animator": { "controller": "Any" } }, { "Foundation.AnimatedComponent": { "ComponentAnimator": "." } } ] } ] },
        { "name": "Bank", "components": [ { "Engine.Image": {} }, { "Vorq.Casino.PiggyBankButton": { "DefaultSkin": { "Enabled": "plain" }, "PiggyBankFullSkin": { "Enabled": "special" } } } ] },
        { "name": "Vip", "components": [ { "Foundation.AnalyticButton": {} } ] } ] })";
    stage.Load(view, &pictures);
    stage.Get<TopHud>()->SetLobbyState();
    Frames(1);
  }
  static TestOffers& UseOffers() {
    ICasinoModel::Use<TestOffers>();
    return dynamic_cast<TestOffers&>(*ICasinoModel::Instance());
  }
  // Which of the buttons are on, and which of them look special.
  std::string Shown() const {
    std::string names;
    for (const auto& button : stage.Children()) {
      const auto image = button->Get<Image>();
      const bool isSpecial = image && image->sprite == special;
      if (button->Active()) names += button->name + (isSpecial ? "! " : " ");
    }
    return names;
  }
  void After(float seconds) { Frames(static_cast<int>(seconds * 10), 0.1f); }

  const std::string svg = R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8"></svg>)";
  const Bundle pictures{"pictures",
                        {{"plain.svg", svg},
                         {"special.svg", svg},
                         {"Any.animator.json", R"({ "states": [ { "name": "Show" }, { "name": "Hide" } ] })"}}};
  const Ref<Sprite> special = pictures.Get<Sprite>("special");
  TestOffers& offers = UseOffers();
};

}  // namespace

TEST_F(HudButtonsTest, ADealStandsBesideTheStoreUntilItRunsOut) {
  EXPECT_EQ(Shown(), "Store Bank ");
  offers.dealEnd = offers.ServerTime() + 10'000;
  offers.DataUpdateEvent();
  EXPECT_EQ(Shown(), "DealStore Deal Bank ");
  const SceneObject& hurry = *stage.Child("Deal")->Child("Hurry");
  After(4);
  EXPECT_FALSE(hurry.Active());
  After(2);
  EXPECT_TRUE(hurry.Active());
  After(6);
  EXPECT_EQ(Shown(), "Store Bank ");
}

TEST_F(HudButtonsTest, EachComesWhenTheServerHasToldOfWhatIsBehindIt) {
  const auto offer = [&](const CasinoStoreSectionData& store, const std::optional<Integration::AssetData>& bank) {
    offers.sale = store;
    offers.bank.look = bank;
    offers.DataUpdateEvent();
    offers.bank.DataUpdateEvent();
    return Shown();
  };
  const auto store = offers.sale;
  EXPECT_EQ(offer({}, {}), "");
  offers.dealEnd = offers.ServerTime() + 10'000;
  EXPECT_EQ(offer({}, {}), "Deal ");
  offers.tiers.resize(7);
  EXPECT_EQ(offer(store, store.AssetData), "DealStore Deal Bank Vip ");
  stage.Get<TopHud>()->SetInGameState();
  EXPECT_EQ(Shown(), "DealStore Deal Bank ");
}

TEST_F(HudButtonsTest, SaysWhenThereIsASaleAndWhenTheBankIsFull) {
  offers.sale.SaleActive = true;
  offers.sale.SaleExpirationTime = offers.ServerTime() + 3000;
  offers.bank.isFull = true;
  offers.DataUpdateEvent();
  offers.bank.DataUpdateEvent();
  EXPECT_EQ(Shown(), "Store! Bank! ");
  After(4);
  EXPECT_EQ(Shown(), "Store Bank! ");
  offers.bank.isFull = false;
  offers.sale.SaleActive = false;
  offers.DataUpdateEvent();
  offers.bank.DataUpdateEvent();
  EXPECT_EQ(Shown(), "Store Bank ");
}

}  // namespace Vorq::Casino
