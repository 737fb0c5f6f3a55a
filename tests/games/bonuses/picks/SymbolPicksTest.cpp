/*
 * Checks that pick buttons come to lie on the BN symbols of the reels, first through the whole
 * feature and then through the single step that moves them. Show builds a window of symbols at
 * known places, the code under test moves the buttons there, and Places reads back where they are
 * in the world. Reels, presentation and buttons are put together by the fixture while their
 * objects are inactive, and activated only when their references are set.
 */
#include "games/bonuses/picks/TouchedButtons.h"
#include "games/bonuses/picks/symbols/SymbolLocations.h"
#include "games/core/legacyreels/LegacyReelContainer.h"

namespace Games::Shared {
namespace {

// Reels that stand still, each symbol in a place of its own.
struct StandingReels : LegacyReelContainer {
  // Replaces the setup of the base class with nothing, since Show fills the reels.
  void OnCreated() override {}
  std::vector<std::vector<Ref<Symbol>>> DisplayingSymbols() const override { return symbols; }
  std::vector<std::vector<Ref<Symbol>>> symbols;
};

// As all picks it forgets, when it begins, what has been picked before.
struct TestPresentation : Component, virtual IPickBonusPresentation {
  Ref<IPickButtonContainer> PickButtonContainer() const override { return buttons; }
  void Initialize() override {
    // A mark set before Initialize is lost here, so a button without a symbol has to be marked as
    // picked afterwards.
    for (const auto& button : buttons->PickButtons()) button->SetPicked(false);
  }
  void StartPresentation() override {}
  void StopPresentation() override {}
  void Cleanup() override {}
  void LoadOnPowerHit() override {}
  void RunOnPowerHit() override {}
  void HandlePowerHitData(const INetworkData&) override {}
  Ref<IPickButtonContainer> buttons;
};

class SymbolPicksTest : public TouchedButtons {
 protected:
  SymbolPicksTest() {
    Open();
    // Four buttons for the three BN symbols below leave one over, which has to be hidden and count
    // as picked.
    AddButtons<PickButton>(4);
    Show({{"BN", "A", "BN"}, {"A", "A", "A"}, {"A", "BN", "A"}});
    // The container exists only after AddButtons.
    presentation.buttons = container;
    object.SetActive(true);
  }
  void Show(const SymbolNames& window) {
    reels.symbols.clear();
    for (const auto& names : window) {
      auto& reel = reels.symbols.emplace_back();
      for (const std::string& name : names) {
        auto& symbol = stage.AddChild(name).Add<Symbol>();
        symbol.symbolName = name;
        // The reel is already counted here but the symbol is not yet, so the first symbol of the
        // first reel lies at 100,0 and the second of the third reel at 300,-100. The row count
        // becomes a float before the minus, because an unsigned number would wrap around.
        symbol.Owner().localPosition = 100.f * glm::vec3(reels.symbols.size(), -static_cast<float>(reel.size()), 0);
        reel.emplace_back(&symbol);
      }
    }
  }
  BonusSymbolPickFeatureController& Feature() {
    // Stays inactive until the references are set, so that the controller does not wake up without
    // them.
    SceneObject& place = stage.AddChild("Picks", false);
    auto& feature = place.Add<BonusSymbolPickFeatureController>();
    feature.pickPresentation = &presentation;
    feature.reelContainer = &reels;
    place.SetActive(true);
    Frames(1);
    return feature;
  }
  // Where the buttons lie that can be picked: "100,0 100,-200 ".
  std::string Places() const {
    std::string places;
    for (const auto& button : container->PickButtons()) {
      const glm::vec3 place = button->GameObject().WorldPosition();
      const bool isThere = button->GameObject().ActiveInScene();
      EXPECT_NE(isThere, button->Picked()) << "one that nobody sees can't be picked";
      // Rounded, because scaling can leave a place slightly beside the whole number.
      if (isThere) places += Format("{0},{1} ", std::lround(place.x), std::lround(place.y));
    }
    return places;
  }

  SceneObject& object = stage.AddChild("Reels", false);
  StandingReels& reels = object.Add<StandingReels>();
  TestPresentation& presentation = object.Add<TestPresentation>();
};

}  // namespace

TEST_F(SymbolPicksTest, LayAButtonOnEachSymbolReelByReel) {
  // At half size a button needs the local position 200 to appear at 100 in the world, so copying
  // local positions would fail here.
  container->Owner().localScale = {0.5f, 0.5f, 1};  // as beside a panel
  Feature().TransitionToFeature();
  EXPECT_EQ(Places(), "100,0 100,-200 300,-100 ");
  Show({{"A"}, {"BN"}});
  Feature().LoadOnPowerHit({});
  EXPECT_EQ(Places(), "200,0 ") << "the player comes back to other reels";
}

TEST_F(SymbolPicksTest, LayButtonsInFrontOfTheSymbols) {
  auto& window = stage.Add<SymbolWindowForwarder>();
  SceneObject& place = stage.AddChild("Place", false);
  auto& locations = place.Add<SymbolLocationsController>();
  locations.symbolWindowForwarder = &window;
  auto& step = place.Add<DelayedMovePickButtons>();
  step.bonusSymbolLocations = &locations;
  step.reelContainer = &reels;
  step.pickButtonContainer = container;
  place.SetActive(true);
  Frames(1);
  window.SymbolWindowChanged({{"BN", "A", "BN"}, {"A"}, {"A", "BN"}}, true);
  // The first button now lies on a symbol at -0.5 and the other two on symbols at 0, yet all three
  // are expected at the same depth of -1.
  for (const auto& reel : reels.symbols) reel[0]->Owner().localPosition.z = -0.5f;
  step.PerformDelayAction({});
  EXPECT_EQ(Places(), "100,0 100,-200 300,-100 ");
  for (int i = 0; i < 3; ++i) EXPECT_EQ(container->PickButtons().at(i)->GameObject().localPosition.z, -1);
}

TEST_F(SymbolPicksTest, SayWhereThereIsNoSymbolToLieOn) {
  // Taking the log after each call keeps the messages apart, so exactly one complaint is expected
  // per missing thing.
  const auto logged = [this](const Ref<ReelContainerBase>& container, SymbolLocation place) {
    EXPECT_FALSE(SymbolForPick(container, place, "Picks"));
    return TakeLog();
  };
  EXPECT_EQ(logged({}, {0, 0}), "Picks ReelContainer reference is null.  Please hook up a reel container.\n");
  EXPECT_EQ(logged(&reels, {3, 0}), "ReelContainer.DisplayingSymbols does not contain a reel with index 3.\n");
  EXPECT_EQ(logged(&reels, {0, -1}), "ReelContainer.DisplayingSymbols does not contain a row with index -1.\n");
  // Without any reels the complaint is about the whole list, not about the index 0.
  reels.symbols.clear();
  EXPECT_EQ(logged(&reels, {0, 0}), "ReelContainer.DisplayingSymbols is null.\n");
}

}  // namespace Games::Shared
