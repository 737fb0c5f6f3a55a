#include "WorldTest.h"
#include "games/titles/NmbrFrGms/NembraFGKingStackController.h"

namespace Games::NmbrFrGms {
namespace {

class NmbrFrGmsTest : public WorldTest {};

}  // namespace

TEST_F(NmbrFrGmsTest, AStackHasAClipForItsWidthAndPlace) {
  const auto& stacks = stage.Add<NembraFGKingStackController>();
  const std::tuple<int, int, const char*> cases[] = {{0, 4, "KS_5Stack"},        {0, 3, "KS_4Stack_Left"},
                                                     {1, 4, "KS_4Stack_Right"},  {0, 2, "KS_3Stack_Left"},
                                                     {1, 3, "KS_3Stack_Center"}, {2, 4, "KS_3Stack_Right"}};
  for (const auto& [first, last, name] : cases) EXPECT_EQ(stacks.GetAnimationName(first, last), name);
}

}  // namespace Games::NmbrFrGms
