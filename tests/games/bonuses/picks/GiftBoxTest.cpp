/*
 * Plays the gift box bonus from the server's parameters to the last summary, without pictures. The
 * fixture wires one data forwarder and one set of dash buttons to the wall, offer and summary
 * screens, under a scene that the tests show themselves. Offer delivers a round, Wait lets its
 * show run, Press acts as the player, and Choice reads what was sent to the server. A round has to
 * be answered with a choice before the next offer comes.
 */
#include "FromJson.h"
#include "games/bonuses/picks/giftboxes/GiftBoxSceneController.h"
#include "games/core/flow/PlayedGame.h"

namespace Games::Shared {
namespace {

// Knows whether it looks ready.
struct LitButton final : TexturedDashButtonController {
  // Keeps the last value it was told, so that a test can ask whether the player sees the button as
  // ready.
  void Enable(bool enable) override {
    TexturedDashButtonController::Enable(enable);
    isLit = enable;
  }
  bool isLit = false;
};

// Four boxes, and one that doubles. The player may try again once.
class GiftBoxTest : public PlayedGame {
 protected:
  GiftBoxTest() {
    Open();
    SceneObject& data = stage.AddChild("Data");
    forwarder = &data.Add<GiftBoxDataForwarder>();
    SceneObject& dash = stage.AddChild("Dash", false);
    buttons = &dash.Add<GiftBoxButtonController>();
    buttons->fastForwardButtonController = AddButton(dash, DashButtonType::Spin);
    buttons->takeOfferButtonController = AddButton(dash, DashButtonType::MaxBet);
    buttons->tryAgainButtonController = AddButton(dash, DashButtonType::IncreaseBet);
    dash.SetActive(true);

    // Both this and the dash are wired while inactive. The dash is switched on at once, the scene
    // only by ShowScene.
    SceneObject& top = stage.AddChild("GiftBoxes", false);
    scene = &top.Add<GiftBoxSceneController>();
    scene->buttonController = buttons;
    wall = scene->giftBoxController = &top.AddChild("Wall").Add<GiftBoxController>();
    offers = scene->offerScreenController = &top.AddChild("Offers").Add<GiftBoxOfferScreenController>();
    summary = scene->summaryScreenController = &top.AddChild("Summary").Add<GiftBoxSummaryScreenController>();
    wall->buttonController = offers->buttonController = summary->buttonController = buttons;
    wall->giftBoxDataForwarder = offers->giftBoxDataForwarder = summary->giftBoxDataForwarder = forwarder;
    for (int i = 0; i < 4; ++i) wall->giftBoxes.push_back(AddBox());
    wall->multiplierGiftBoxes = {AddBox()};
    offers->giftBoxController = wall;
    offers->tryAgainTextObject = &top.AddChild("TryAgain");
    offers->acceptOfferTextObject = &top.AddChild("Accept");
    // One threshold and one label for each round: with one replay there are two.
    offers->thresholdsPerRound = {10, 10};
    for (int i = 0; i < 2; ++i)
      offers->offerLabels.emplace_back().offerValueLitText = &top.AddChild("Offer").Add<Label>();
    summary->currentOfferValue = &top.AddChild("Won").Add<Label>();
    scene->AllPlayElementsFinished.Add({&writer, [this] { ++ends; }});
    // The lists fit the boxes made above, four values to pick and one multiplier.
    Reply(R"({"machineInfo":{"GiftBoxBonus":{"MaxReplays":1,
             "GiftBoxes":{"PickList":["5","5","8","20"],"MultiplierList":["2"]}}}})");
  }

  Ref<TexturedDashButtonController> AddButton(SceneObject& dash, DashButtonType type) {
    auto& button = dash.AddChild("Button").Add<LitButton>();
    button.controlType = type;
    return &button;
  }
  Ref<GiftBox> AddBox() {
    auto& box = wall->Owner().AddChild("Box").Add<GiftBox>();
    box.textValues = {&box.Owner().Add<Label>()};
    return &box;
  }
  void Reply(const std::string& data) { forwarder->ForwardData(FromJson(data)); }
  // The second text is pasted in after a comma, so it must hold at least one member.
  void Offer(const std::string& wins, const std::string& more) {
    Reply(R"({"SpinResult":{"GiftBoxParameters":{"Wins":[)" + wins + "]," + more + "}}}");
  }
  // Goes through the cabinet by control type, so a press can be ignored when the button isn't
  // listening.
  void Press(const Ref<TexturedDashButtonController>& button) {
    Cabinet().GameControlInvokedEvent(button->controlType);
  }
  bool MayTakeTheOffer() { return buttons->takeOfferButtonController.As<LitButton>()->isLit; }
  void Wait(float seconds) { Frames(static_cast<int>(std::ceil(seconds * 60))); }
  // What is printed on the winning boxes.
  std::string Winners() const {
    std::string values;
    for (const auto& box : wall->selectedGiftBoxes) values += box->Value() + " ";
    return values;
  }
  // Takes the requests away, so that each call tells only the choices made since the last.
  std::string Choice() {
    const auto requests = std::exchange(Server().requests, {});
    std::string choices;
    for (const INetworkData& request : requests) {
      choices += request["params"]["ClientResponse"]["pick"].GetStringData() + " ";
    }
    return choices;
  }

  Ref<GiftBoxDataForwarder> forwarder;
  Ref<GiftBoxButtonController> buttons;
  Ref<GiftBoxSceneController> scene;
  Ref<GiftBoxController> wall;
  Ref<GiftBoxOfferScreenController> offers;
  Ref<GiftBoxSummaryScreenController> summary;
  Object writer;
  int ends = 0;
};

}  // namespace

TEST_F(GiftBoxTest, OffersUntilThePlayerTakesOne) {
  // Only two boxes hold a 5, so the third 5 of the reply finds none and is passed over.
  Offer(R"("5","5","5","2X")", R"("OfferHistory":[20],"ReplaysUsed":0,"BonusComplete":false)");
  scene->ShowScene();
  // What was sent while the game opened carries no pick and must not be read by Choice.
  Server().requests.clear();
  Wait(12);
  EXPECT_EQ(Winners(), "5 5 2X ") << "each box wins once";
  EXPECT_EQ(offers->offerLabels[0].offerValueLitText->text, "20x");
  // Three presses, but only the first may count: one offer gets one answer.
  for (int i = 0; i < 2; ++i) Press(buttons->tryAgainButtonController);
  Press(buttons->takeOfferButtonController);
  EXPECT_EQ(Choice(), "TryAgain ");

  Answer("Base");
  Offer(R"("8")", R"("OfferHistory":[20,8],"ReplaysUsed":1)");
  EXPECT_EQ(Winners(), "");
  Wait(1);
  Press(buttons->fastForwardButtonController);
  Frames(2);
  EXPECT_EQ(Winners(), "8 ") << "at once";
  Wait(2);
  // MaxReplays is 1 and has been used, so trying again is no longer heard. Two seconds later the
  // offer is taken without a press.
  Press(buttons->tryAgainButtonController);
  EXPECT_EQ(Choice(), "");
  Wait(2);
  EXPECT_EQ(Choice(), "TakeOffer ") << "the last offer is his in any case";

  Answer("Base");
  Offer(R"("8")", R"("CurrentOffer":1234567,"BonusComplete":true)");
  EXPECT_EQ(summary->currentOfferValue->text, "1,234,567");
  EXPECT_EQ(ends, 0);
  Wait(1);
  // The second press comes when the summary may already be ending. The bonus must still finish
  // just once.
  for (int i = 0; i < 2; ++i) Press(buttons->fastForwardButtonController);
  Wait(6);
  EXPECT_EQ(ends, 1);
  EXPECT_FALSE(buttons->takeOfferButtonController->HasControl());

  scene->HideScene();
  scene->ShowScene();
  EXPECT_FALSE(summary->Owner().Active()) << "it would cover the next bonus";
}

TEST_F(GiftBoxTest, WaitsForTheServerAndForThePlayer) {
  scene->ShowScene();
  Wait(20);
  Press(buttons->fastForwardButtonController);  // there is nothing to skip to
  Offer(R"("20")", R"("OfferHistory":[10],"ReplaysUsed":0)");
  // Switching the screen off and on while an offer has come must neither lose it nor show its
  // winners early.
  offers->Owner().SetActive(false);
  offers->Owner().SetActive(true);
  Frames(2);
  // The press that came before the offer is not remembered. Otherwise the scramble would be
  // skipped here already.
  EXPECT_EQ(Winners(), "");
  Press(buttons->fastForwardButtonController);
  Frames(2);
  EXPECT_EQ(Winners(), "20 ");
  Press(buttons->takeOfferButtonController);
  EXPECT_EQ(Choice(), "") << "a second tap came where he had skipped the scramble";
  EXPECT_FALSE(MayTakeTheOffer()) << "and he sees that it isn't heard";
  const Ref<SceneObject> advice = offers->acceptOfferTextObject;
  // Compares the advice at the start and end of each of five seconds, so it counts at most five
  // changes and misses a blink that is over within a second.
  const auto blinks = [&] {
    int changes = 0;
    for (int second = 0; second < 5; ++second) {
      const bool before = advice->Active();
      Wait(1);
      changes += advice->Active() != before;
    }
    return changes;
  };
  // These five seconds also let the pause after the skipped scramble run out, after which the
  // button is lit.
  EXPECT_EQ(blinks(), 0);
  EXPECT_TRUE(MayTakeTheOffer());
  EXPECT_GE(blinks(), 4) << "who hesitates is reminded";
  Press(buttons->takeOfferButtonController);
  // Once the offer is taken the advice stops blinking and must come to rest visible, not in a dark
  // phase.
  EXPECT_EQ(blinks(), 0);
  EXPECT_TRUE(advice->Active());
  EXPECT_EQ(Choice(), "TakeOffer ");
}

TEST_F(GiftBoxTest, TellsOnTheWayWhatHasBeenWon) {
  SceneObject& object = stage.AddChild("Way", false);
  auto& way = object.Add<GiftBoxTransitionController>();
  way.textArea = &object.Add<Label>();
  way.giftBoxBonusDataForwarder = forwarder;
  way.giftBoxController = wall;
  object.SetActive(true);
  // Gives the controller a frame to start before the offer arrives.
  Frames(1);
  Offer(R"("8")", R"("CurrentOffer":5000,"BonusComplete":true)");
  // The number is printed plain here, while the summary screen sets commas between the thousands.
  EXPECT_EQ(way.textArea->text, "5000");
}

}  // namespace Games::Shared
