#include "games/bonuses/picks/TouchedButtons.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/MrSld_5R/TalentBonusPickScreenPresentation.h"

namespace Games::MrSld_5R {

class MrSld_5RDolphinsTest : public TouchedButtons {};

TEST_F(MrSld_5RDolphinsTest, ForgiveWhoCannotWaitForThem) {
  Open();
  auto& intro = stage.AddChild("Intro").Add<TestStep>();
  auto& screen = stage.Add<TalentBonusPickScreenPresentation>();
  screen.pickButtonContainer = &AddButtons<PickButton>(3);
  screen.introFlow = &intro;
  screen.PlayIntroFlow();
  for (const int dolphin : {0, 1, 2}) Touch(dolphin);
  intro.Finish();
  EXPECT_TRUE(container->PickedButtons().empty());
  Touch(1);
  EXPECT_TRUE(container->Item(1)->Picked());
}

}  // namespace Games::MrSld_5R
