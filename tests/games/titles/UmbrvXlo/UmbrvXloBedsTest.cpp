#include "engine/animation/Skeleton.h"
#include "games/core/reels/ReelContainer.h"
#include "games/titles/TitleInCasino.h"
#include "games/titles/UmbrvXlo/wilds/UVXJumpingWildsController.h"

// What goes on in two beds.
class UmbrvXloBedsTest : public TitleInCasino {
 protected:
  void Touch(SceneObject& symbol) {
    const Ref<Camera> camera = Canvas::Above(symbol)->ViewCamera();
    Input::Press(0, glm::vec2(camera->WorldToScreen(symbol.WorldPosition())));
    player->Frame();
    Input::Release(0, {});
  }
  // Where pillows have landed.
  static std::string Pillows() {
    const auto wilds = Games::UmbrvXlo::UVXJumpingWildsController::Instance();
    std::string seen;
    for (const auto* bed : {&wilds->ZoziduLandingWilds, &wilds->DuvodLandingWilds}) {
      for (const auto& wild : *bed) seen += wild->Owner().Active() ? '+' : '-';
    }
    return seen;
  }
};

TEST_F(UmbrvXloBedsTest, KeepsThePillowsAndWakesWhoIsTouched) {
  Open("UmbrvXlo");
  Spin("wilds jump");
  const std::string thrown = Pillows();
  EXPECT_NE(thrown.find('+'), thrown.npos);
  Kill();
  Open("UmbrvXlo");
  EXPECT_EQ(Pillows(), thrown);

  auto* const reels = player->Find("Machine")->Child("Duvod")->GetBelow<Games::Shared::ReelContainer>();
  const auto animation = [&] { return player->Find("duvod")->GetBelow<Skeleton>()->Current(0)->clip->name; };
  EXPECT_EQ(animation(), "DuvodWaits");
  Touch(reels->DisplayingSymbols()[0][3]->Owner());
  player->Watch(0.5f);
  Look("duvod roars");
  EXPECT_EQ(animation(), "DuvodRoars");
  player->Watch(3);
  EXPECT_EQ(animation(), "DuvodWaits");
  Spin("loss");
  EXPECT_EQ(Pillows().find('+'), std::string::npos);
}
