/*
 * Feeds hand-written server replies to overlay forwarders and checks what they keep and what the
 * player then sees. The first test moves between two bets and reads the stored overlays back as
 * text. The second wires two forwarders, a tag picture and three queue places to one landing
 * element, spins, and follows a tag frame by frame.
 */
#include "FromJson.h"
#include "TestCabinet.h"
#include "games/core/reels/SpinningReels.h"
#include "games/titles/QmblDrr_5R/QodMultiplierController.h"

namespace Games::QmblDrr_5R {

class QmblDrr_5ROverlaysTest : public SpinningReels {
 protected:
  QmblDrr_5ROverlaysTest() {
    Integration::CabinetInterface::ICabinetManager::Use<Integration::CabinetInterface::TestCabinet>();
  }
};

// Some servers say null where nothing lies, others an empty list. A spin that says nothing of wilds leaves none.
TEST_F(QmblDrr_5ROverlaysTest, LieWhereTheServerSays) {
  auto& wilds = stage.AddChild("Wilds").Add<QodWIldOverlayDataForwarder>();
  const auto places = [&] {
    std::string text;
    const OverlaysOfSpin all = wilds.Overlays();
    // No overlays at all read as "none"; an empty list would give an empty text instead.
    if (!all) return std::string("none");
    for (const auto& each : all->OverlaySymbols)
      text += Format("{0}/{1} {2} ", each->Column, each->Row, each->OverlayName);
    return text;
  };
  const auto spin = [&](const char* state) {
    wilds.PreDataForwarded("machine/spin");
    wilds.ForwardData(FromJson(state));
    wilds.AllDataForwarded("machine/spin");
  };
  wilds.SetCurrentBetIndex(3, false);
  // The key is the column and the place in the array is the row. Column 2 has A in row 1 and B in
  // row 3, where only the first of the two names counts.
  spin(R"({ "WildOverlays": { "2": [ null, [ "A" ], null, [ "B", "C" ] ], "4": [ [], [], [ "A" ] ] } })");
  EXPECT_EQ(places(), "2/1 A 2/3 B 4/2 A ");
  wilds.SetCurrentBetIndex(1, false);
  EXPECT_EQ(places(), "none");
  // Empties only the bet in force, index 1, so index 3 still has its wilds when the player returns
  // to it.
  spin("{}");
  wilds.SetCurrentBetIndex(3, false);
  EXPECT_EQ(places(), "2/1 A 2/3 B 4/2 A ") << "they wait for the player at their bet";
  spin("{}");
  EXPECT_EQ(places(), "none");
}

// A new promise flies from its symbol to the end of the queue. The symbol has its tag back then, also when the player
// can't wait, and nobody is told of that.
TEST_F(QmblDrr_5ROverlaysTest, FlyFromTheirSymbolToTheEndOfTheQueue) {
  for (const auto& symbol : symbols.Children()) {
    SceneObject& tag = symbol->AddChild("Tag", false);
    auto& flight = tag.Add<ProgramaticAnimation>();
    flight.duration = 0.5f;
    tag.Add<QodMultiplierOverlay>().toColumnAnimation = &flight;
  }
  auto& overlays = parts.AddChild("Overlays").Add<QODOverlayDataForwarder>();
  auto& multipliers = parts.AddChild("Multipliers").Add<QodMultiplierDataForwarder>();
  auto& sprites = parts.AddChild("Pictures").Add<QodMultiplierSprites>();
  auto& landing = parts.AddChild("Landing").Add<QodMultiplierOverlayElement>();
  overlays.overlayType = QODOverlayDataForwarder::OverlayType::FutureMultiplierOverlays;
  sprites.sprites.emplace_back().multiplier = 4;
  landing.reelContainer = &reels;
  landing.overlayDataForwarder = &overlays;
  landing.multiplierDataForwarder = &multipliers;
  landing.sprites = &sprites;
  for (int place = 0; place < 3; ++place) {
    SceneObject& object = parts.AddChild("Place");
    object.localPosition = {-700, 100 * static_cast<float>(place), 0};
    landing.futureMultiplierPosition.push_back(&object);
  }
  int arrived = 0;
  landing.MultiplierOverlayPresentationComplete.Add({&writer, [&] { ++arrived; }});
  Begin();
  for (const bool waits : {true, false}) {
    SCOPED_TRACE(waits);
    arrived = 0;
    overlays.PreDataForwarded("machine/spin");
    overlays.ForwardData(FromJson(R"({ "FutureMultiplierOverlays": { "1": [ [], [ "4x" ], [] ] } })"));
    // Entry 8 is the one that flies: its 4 matches the "4x" in column 1, row 1. As the second
    // entry it belongs at the place with y = 100.
    multipliers.ForwardData(FromJson(R"({ "FutureMultipliers": {
        "7": { "ID": 7, "InitMult": 3, "CurrentMult": 3, "CT": 1, "NumSpinsPresent": 3 },
        "8": { "ID": 8, "InitMult": 4, "CurrentMult": 4, "CT": 3, "NumSpinsPresent": 1 } } })"));
    StartSpin();
    reels.SetReelStops({0, 0, 0, 0});
    while (!landing.PostSpinPresenting()) Frames(1);
    // In flight the tag hangs below the landing element, so it is looked up there and remembered,
    // as it returns to its symbol at the end.
    const Ref<SceneObject> tag = &landing.Owner().GetBelow<QodMultiplierOverlay>()->Owner();
    glm::vec3 last{};
    for (int frame = 0; landing.PostSpinPresenting(); ++frame) {
      // Taken before the frame runs, as the last frame already puts the tag back. The position can
      // be a frame short of the goal, hence the 60 units of leeway.
      last = tag->WorldPosition();
      if (!waits && frame == 5) landing.SlamPostSpin();
      Frames(1);
    }
    EXPECT_EQ(arrived, waits);
    EXPECT_EQ(glm::distance(last, glm::vec3(-700, 100, 0)) < 60, waits) << "the second place of the queue";
    EXPECT_FALSE(tag->Active());
    EXPECT_EQ(tag->Parent(), &ReelAt(1).GetSymbol(1)->Owner());
    EXPECT_EQ(tag->localPosition, glm::vec3(0));
    WaitForAll();
  }
}

}  // namespace Games::QmblDrr_5R
