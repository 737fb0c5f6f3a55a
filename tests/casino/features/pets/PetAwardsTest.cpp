#include "FromJson.h"
#include "casino/features/pets/PetAwards.h"
#include "casino/features/pets/common/PetContentTest.h"
#include "casino/popups/PopupController.h"

namespace Vorq::Casino {

class PetAwardsTest : public PetContentTest {
 protected:
  using enum ProductDeliverableType;

  PetAwardsTest() { Screen::Set({1334, 750}); }

  PetAwardSequencePopup& Open(const char* celebration) {
    return *Copy((std::string("ItemCelebration_") + celebration).c_str(), canvas, "casino_awardsequence")
                .Get<PetAwardSequencePopup>();
  }
  static ProductDeliverableData Goods(ProductDeliverableType type, const char* id, std::int64_t value = 1) {
    ProductDeliverableData goods;
    goods.Type = type, goods.Id = id, goods.Value = value;
    return goods;
  }
  static std::string TextsIn(Component& popup, const char* part) {
    std::string texts;
    for (const Label* label : popup.Owner().Child(part)->AllBelow<Label>()) texts += label->text + " ";
    return texts;
  }
};

TEST_F(PetAwardsTest, ShowThingsAndSupplies) {
  PetAwardSequencePopup* popup = &Open("PetCosmetic");
  popup->SetPetItem(Goods(PetCosmetic, "Maple|CosmeticCrown"));
  popup->Show();
  Frames(20, 0.05f);
  Save("AwardThing");
  popup->Owner().Destroy();

  popup = &Open("PetFood");
  popup->SetSequence(PetFood, 2);
  popup->SetPetFood(Pets().pets[0].FoodData, 2);
  popup->Show();
  Frames(20, 0.05f);
  EXPECT_NE(TextsIn(*popup, "Owned").find(" 1 "), std::string::npos) << TextsIn(*popup, "Owned");
  Frames(10, 0.05f);
  Save("AwardFood");
  EXPECT_NE(TextsIn(*popup, "Owned").find(" 3 "), std::string::npos) << TextsIn(*popup, "Owned");
}

// One pet learns for itself, also while another one is with the player.
TEST_F(PetAwardsTest, CountWhatAPetAtHomeHasLearnt) {
  Pets().pets[1].CurrentPowerUpExperience = 500;
  const auto award = MakeCounted<TriggerAwardSequencePresentationEvent>();
  award->Deliverables = {Goods(PetExperience, "Bubbles", 300)};
  PetAwardSequencePopup& popup = Open("PetXP_Bubbles");
  const auto controller =
      PopupController::CreatePopupComponentController(Ref<IPopupLayerComponent>(&popup), false, award);
  popup.Show();
  Frames(20, 0.05f);
  EXPECT_EQ(TextsIn(popup, "Owned"), "200 ");
  Frames(10, 0.05f);
  EXPECT_EQ(TextsIn(popup, "Owned"), "500 ");
}

// The pets are told of later. Only with their supplies does it know how much there is.
TEST_F(PetAwardsTest, CountWhatTheServerTellsAlongWithThem) {
  for (const auto& [supplies, before, after] :
       {std::tuple(R"(, "petSupplies": { "food": 11 })", " 9 ", " 11 "), {"", " 1 ", " 3 "}}) {
    const auto award = MakeCounted<TriggerAwardSequencePresentationEvent>();
    award->ParseData(FromJson(std::string(R"({ "deliverables": [ { "type": "PetFood", "amount": 2 } ],
      "otherHoldings": { "petState": [ { "petId": "Maple" } ])") +
                              supplies + "} }"));
    PetAwardSequencePopup& popup = Open("PetFood");
    const auto controller =
        PopupController::CreatePopupComponentController(Ref<IPopupLayerComponent>(&popup), false, award);
    popup.Show();
    Frames(20, 0.05f);
    EXPECT_NE(TextsIn(popup, "Owned").find(before), std::string::npos) << TextsIn(popup, "Owned");
    Frames(10, 0.05f);
    EXPECT_NE(TextsIn(popup, "Owned").find(after), std::string::npos) << TextsIn(popup, "Owned");
  }
}

TEST_F(PetAwardsTest, ShowPowerUpsOneAfterAnother) {
  PetAwardSequencePopup& popup = Open("PetPowerUp_Multiple");
  bool isComplete = false;
  popup.AwardSequenceCompleteEvent.Add({&popup, [&] { isComplete = true; }});
  popup.SetPetPowerUps(Pets().pets[0], {Goods(PetPowerUp, "IncreasedWins"), Goods(PetPowerUp, "Unknown"),
                                        Goods(PetPowerUp, "ExtraVIPXP", 2)});
  popup.Show();
  Frames(20, 0.05f);
  Save("AwardPowerUps");
  EXPECT_EQ(TextsIn(popup, "Owned"), "2 mins 3 mins ") << "the next one is not there yet";
  EXPECT_EQ(TextsIn(popup, "Award"), "2 mins POWER-UPS! ");
  Frames(50, 0.05f);
  EXPECT_EQ(TextsIn(popup, "Award"), "3 mins POWER-UPS! ");
  EXPECT_FALSE(isComplete);
  Frames(50, 0.05f);
  EXPECT_TRUE(isComplete);
}

// Also where frames are long.
TEST_F(PetAwardsTest, HurryOnlyThePowerUpThatWasTapped) {
  PetAwardSequencePopup& popup = Open("PetPowerUp_Multiple");
  popup.SetPetPowerUps(Pets().pets[0], {Goods(PetPowerUp, "IncreasedWins"), Goods(PetPowerUp, "ExtraVIPXP", 2)});
  popup.Show();
  Frames(4, 0.05f);
  Input::Press(0, {600, 300});
  Frames(4, 0.2f);
  EXPECT_EQ(TextsIn(popup, "Award"), "3 mins POWER-UPS! ");
  Frames(8, 0.2f);
  EXPECT_TRUE(popup.ShownOrShowing());
}

// Each has a clip of its own, which asks for the next one. There is no button on the way out.
TEST_F(PetAwardsTest, LeaveEachPowerUpToItsOwnClip) {
  const Bundle own("own", {{"One.clip.json", R"({ "length": 1, "events": [ [1, "CheckForAndProcessPowerUps"] ] })"},
                           {"Gone.clip.json", R"({ "length": 0.1, "events": [ [0.1, "AnimationComplete"] ] })"},
                           {"Award.animator.json", R"({ "states": [
                               { "name": "Show" }, { "name": "Hide", "clip": "Gone" },
                               { "name": "PowerUp1", "clip": "One" }, { "name": "PowerUp2", "clip": "One" } ] })"},
                           {"Award.prefab.json", R"({ "components": [
                               { "Engine.Animator": { "controller": "Award" } },
                               { "Vorq.Casino.PetAwardSequencePopup": { "ComponentAnimator": "." } } ] })"}});
  auto& popup = *own.Template("Award")->Copy(canvas).Get<PetAwardSequencePopup>();
  popup.SetPetPowerUps(Pets().pets[0], {Goods(PetPowerUp, "ExtraVIPXP"), Goods(PetPowerUp, "IncreasedWins")});
  popup.Show();
  for (const char* state : {"PowerUp2", "PowerUp1"}) {
    Frames(10, 0.05f);
    EXPECT_EQ(popup.componentAnimator->CurrentState().name, NameHash(state)) << state;
    Frames(11, 0.05f);
  }
  Frames(5, 0.05f);
  EXPECT_FALSE(popup.Owner().Active());
}

}  // namespace Vorq::Casino
