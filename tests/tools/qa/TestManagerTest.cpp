/*
 * Checks the made-up messages that testers can send to themselves. The first test asks the manager
 * for messages by label and looks into the finished JSON, for chosen labels and then for the whole
 * list of them. The second hands a recording model to Test and counts what reaches it, so it shows
 * when a message is held back as well as what it says.
 */
#include "FromJson.h"
#include "WorldTest.h"
#include "casino/model/DataUpdateModel.h"
#include "tools/qa/messages/TestManager.h"

namespace Vorq::Casino::Manager {
namespace {

class Hearer : public Object, public virtual IDataUpdateModel {
 public:
  // Keeps a copy in order of arrival, so a test can read a message by its index after the call has
  // returned.
  void UpdateData(const INetworkData& message) override { heard.push_back(message); }
  std::vector<INetworkData> heard;
};

class TestManagerTest : public WorldTest {
 protected:
  const TestManager& manager = TestManager::Instance();
  Owned<Hearer> model = Make<Hearer>();
};

}  // namespace

TEST_F(TestManagerTest, FillsInWhatWasChosen) {
  const std::pair<const char*, const char*> assets[] = {
      {"TestSalesPopup.DefaultUpTo4XSale", "casino_sale_upto4x_default/Popup_Sale_UpTo4X_Default"},
      {"TestPromoSpinToWinReward.SpinToWin_Xmas.Multi",
       "casino_promo_spintowin_xmas/Popup_Promo_SpinToWin_Xmas_Multi_Reward"},
      {"TestOpenToPublic.IvrKss_5R", "casino_promo_opentoall_ivrkss_5r/Popup_Promo_OpenToAll_IvrKss_5R"}};
  for (const auto& [label, asset] : assets) {
    EXPECT_EQ(manager.Message(label)["data"]["assetId"].GetStringData(), asset) << label;
  }
  // A percent sign left in the text counts as a placeholder that was not filled in, so no message
  // may contain one, not even in its wording.
  for (const std::string& label : manager.Labels()) {
    const INetworkData message = manager.Message(label);
    EXPECT_TRUE(message["data"]) << label;
    EXPECT_EQ(message.ToString().find('%'), std::string::npos) << label << message.ToString();
  }
  EXPECT_EQ(manager.Message("TestCarousel.Xmas")["data"]["carouselData"]["slots"].ChildData().size(), 28);
  EXPECT_THROW(manager.Message("TestBigWin.SmallWin"), std::invalid_argument);
}

TEST_F(TestManagerTest, CelebratesOnlyWhatWasWon) {
  // The text before the winnings opens four objects, which the four braces at the end close. The
  // winnings have to be a complete JSON value themselves.
  const auto spin = [](const char* winnings) {
    return FromJson(std::string(R"({"command":"machine/spin","data":{"spinResult":{"SpinResult":{"Winnings":)") +
                    winnings + "}}}}");
  };
  // Winnings without a total and a total of 0 must both stay silent; the total of 5 below is the
  // first to send something.
  manager.Test(*model, "TestVIPLevelUp", "", spin("{}"));
  manager.Test(*model, "TestVIPLevelUp", "", spin(R"({"Total":0})"));
  EXPECT_TRUE(model->heard.empty());
  manager.Test(*model, "TestVIPLevelUp", "", spin(R"({"Total":5})"));
  manager.Test(*model, "TestBigWin", "GreatWin");
  // Stops here on a wrong count, as reading heard[1] needs two messages: the level-up at 0 and the
  // big win, which was sent without a spin, at 1.
  ASSERT_EQ(model->heard.size(), 2);
  EXPECT_EQ(model->heard[1]["data"]["type"].GetStringData(), "GreatWinEvent");
}

}  // namespace Vorq::Casino::Manager
