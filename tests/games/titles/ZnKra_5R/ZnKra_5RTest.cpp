#include <fmt/format.h>

#include "FromJson.h"
#include "TestSounds.h"
#include "games/core/flow/PlayedGame.h"
#include "games/core/flow/StaticObjectManager.h"
#include "games/core/reels/symbols/Symbol.h"
#include "games/titles/ZnKra_5R/ActiveMultipliersHelper.h"
#include "games/titles/ZnKra_5R/ZenKoraBonusSymbolController.h"
#include "games/titles/ZnKra_5R/ZenKoraConditions.h"
#include "games/titles/ZnKra_5R/ZenKoraDashDataUpdater.h"
#include "games/titles/ZnKra_5R/ZenKoraFreeGames.h"
#include "games/titles/ZnKra_5R/ZenKoraLocations.h"
#include "games/titles/ZnKra_5R/ZenKoraReel.h"
#include "games/titles/ZnKra_5R/ZenKoraSymbols.h"

namespace Games::ZnKra_5R {
namespace {

using enum ActiveMultiplierUpdateBehavior;
using Guests = ActiveMultipliersDataForwarder;

// A reel of one row.
class TinyReel : public Component, public virtual IReel {
 public:
  int ReelIndex() const override { return 0; }
  int ReelHeight() const override { return 1; }
  ReelState State() const override { return ReelState::Stopped; }
  bool IsSpinning() const override { return false; }
  Ref<Symbol> GetSymbol(int) const override { return symbol; }
  std::vector<Ref<Symbol>> DisplayingSymbols() const override { return {symbol}; }
  std::vector<Ref<Symbol>> DisplayingSymbolsWithHalfStops() const override { return {symbol}; }
  void SnapSymbolWindow(const std::vector<std::string>&, int) override {}

  Ref<Symbol> symbol;
};

// As many of them as the test shows symbols.
class TinyReels : public Component, public virtual IReelContainer {
 public:
  void Show(const std::vector<std::string>& names) {
    reels.clear();
    for (const std::string& name : names) {
      SceneObject& object = Owner().AddChild(name);
      object.Add<ClipPlayer>();
      reels.push_back(&object.Add<TinyReel>());
      reels.back()->symbol = &object.Add<Symbol>();
      reels.back()->symbol->symbolName = name;
    }
  }

  int ReelCount() const override { return static_cast<int>(reels.size()); }
  Ref<IReel> Reel(int index) const override { return index < ReelCount() ? reels[index] : nullptr; }
  std::vector<std::vector<Ref<Symbol>>> DisplayingSymbols() const override {
    std::vector<std::vector<Ref<Symbol>>> symbols;
    for (const auto& reel : reels) symbols.push_back(reel->DisplayingSymbols());
    return symbols;
  }
  SymbolNames SymbolWindow() const override { return {}; }
  ReelState State() const override { return ReelState::Stopped; }

  std::vector<Ref<TinyReel>> reels;
};

// The hotel with rooms for two, beside the reels of the base game. Rooms open and close in half a second.
class ZnKra_5RHotelTest : public PlayedGame {
 protected:
  ZnKra_5RHotelTest() {
    Open();
    reels = &stage.AddChild("ReelContainer_Base").Add<TinyReels>();
    reels->Owner().Add<StaticObject>();
    SceneObject& winners = stage.AddChild("WinsForwarder_Base");
    wins = &winners.Add<WinsForwarder>();
    winners.Add<StaticObject>();
    guests = &stage.AddChild("Guests").Add<Guests>();
    guests->ForwardData(Named("Base", R"({"RepeatingWinMultipliers":{"FeatureConfig":[
        {"SymbolName":"M1","MaxSpins":8,"Multiplier":2},{"SymbolName":"F4","MaxSpins":5,"Multiplier":3}]}})"));

    SceneObject& object = stage.AddChild("ActiveMultipliersHelper", false);
    object.Add<StaticObject>();
    hotel = &object.Add<ActiveMultipliersHelper>();
    hotel->activeMultipliersData = guests;
    hotel->resetClip = clips.Get<Clip>("Empty");
    hotel->loopClip = clips.Get<Clip>("Sleeps");
    hotel->outroClip = clips.Get<Clip>("Leaves");
    for (const char* name : {"M1", "F4"}) hotel->multiplierWindows.push_back(AddRoom(object, name));
    object.SetActive(true);
    Frames(1);
    Cabinet().BetIndexChangedEvent(1, false);
  }

  ActiveMultiplierWindow AddRoom(SceneObject& object, const char* name) {
    SceneObject& room = object.AddChild(name);
    ActiveMultiplierWindow window;
    window.symbolName = name;
    window.symbolWindowParent = &room.AddChild("Lit", false);
    window.symbolTarget = &room;
    window.symbolToMove = &object.AddChild("Flying", false);
    window.remainingSpinsText = &room.AddChild("Number").Add<Label>();
    window.gamesRemainingText = &room.AddChild("Word").Add<Label>();
    window.lastSpinParent = &room.AddChild("Last");
    window.animationComponent = &room.Add<ClipPlayer>();
    window.introClip = clips.Get<Clip>("Opens");
    return window;
  }

  static INetworkData Named(const char* name, const std::string& json) {
    return FromJson(fmt::format(R"({{"{}":{}}})", name, json))[name];
  }
  // The server's list of guests after a spin.
  void Spin(const std::string& states) {
    guests->ForwardData(Named("spinResult", R"({"SpinEffects":{"SavedStates":[)" + states + "]}}"));
  }
  void Win(const std::vector<std::pair<std::string, int>>& symbols) {
    WinList list;
    for (const auto& [name, reel] : symbols) {
      list.push_back(MakeCounted<IWinData>());
      list.back()->WinName = name;
      list.back()->SymbolLocations = {{reel, 0}};
    }
    wins->ForwardWins(list);
  }
  // "M1 8 GAMES": who stays, and for how long.
  std::string Seen() const {
    std::string seen;
    for (const ActiveMultiplierWindow& window : hotel->multiplierWindows) {
      if (!window.IsShowing()) continue;
      seen += fmt::format("{}{} {} {}{}", seen.empty() ? "" : ", ", window.symbolName, window.remainingSpinsText->text,
                          window.gamesRemainingText->text, window.lastSpinParent->Active() ? ", the last" : "");
    }
    return seen;
  }
  bool Flies(int room) const { return hotel->multiplierWindows[room].symbolToMove->Active(); }

  const Bundle clips{"rooms",
                     {{"Empty.clip.json", R"({"tracks":{"Lit":{"active":[[0,false]]}}})"},
                      {"Opens.clip.json", R"({"tracks":{"Lit":{"active":[[0,false],[0.9,true]]}}})"},
                      {"Sleeps.clip.json", R"({"tracks":{"Lit":{"active":[[0,true]]}}})"},
                      {"Leaves.clip.json", R"({"tracks":{"Lit":{"active":[[0,true],[0.5,false]]}}})"},
                      {"Short.clip.json", R"({"length":0.5})"},
                      {"Long.clip.json", R"({"length":0.9})"}}};
  Ref<TinyReels> reels;
  Ref<WinsForwarder> wins;
  Ref<Guests> guests;
  Ref<ActiveMultipliersHelper> hotel;
};

// Free games that may lead to the wheel. Their flows stand in the diary and end at once.
class ZnKra_5RNightTest : public PlayedGame {
 protected:
  ZnKra_5RNightTest() {
    Open();
    SceneObject& object = stage.AddChild("Night", false);
    forwarder = &object.Add<ZenKoraFreeGamesParametersForwarder>();
    night = &object.Add<ZenKoraFreeGamesGameplayController>();
    night->featureName = "FreeGames";
    night->reelController = &Reels();
    night->freeGamesDataForwarder = forwarder;
    night->transitionInFlow = Add("in ");
    night->preSpinFlow = Add("before ");
    night->postSpinFlow = Add("after ");
    night->summaryFlow = Add("summary ");
    object.SetActive(true);
    Frames(1);
  }
  Ref<TestStep> Add(const char* name) {
    auto& step = stage.AddChild(name).Add<TestStep>();
    step.finishesAtOnce = true;
    return &step;
  }
  void Count(int used, int awarded) {
    forwarder->ForwardData(FromJson(fmt::format(
        R"({{"FreeGamesParameters":{{"FreeGamesUsed":{},"FreeGamesAwarded":{},"TotalBonusWin":500,"TotalFreeGamesWin":300}}}})",
        used, awarded))["FreeGamesParameters"]);
  }

  Ref<ZenKoraFreeGamesParametersForwarder> forwarder;
  Ref<ZenKoraFreeGamesGameplayController> night;
};

// What a forwarder of locations makes of a game that opens.
template <class T>
struct Opened : T {
  using T::DeterminePowerHitLocation;
};

}  // namespace

TEST_F(ZnKra_5RHotelTest, HearsFromTheServerWhoStays) {
  const std::tuple<const char*, int, bool, bool> replies[] = {
      {R"("SpinsRemaining":5,"SpinsWon":8)", 8, true, false},  // won again
      {R"("SpinsRemaining":7)", 7, false, false},
      {R"("SpinsRemaining":0)", 0, false, true},  // was the last one
      {R"("Else":1)", 0, false, false},
  };
  for (const auto& [state, spins, hasCome, isLast] : replies) {
    Spin(fmt::format(R"({{"SymbolName":"M1",{}}})", state));
    const auto* const list = guests->GetActiveMultipliersDataList();
    EXPECT_EQ(Guests::GetRemainingSpins(list, "M1"), spins) << state;
    EXPECT_EQ(Guests::GetTriggeredThisSpin(list, "M1"), hasCome) << state;
    EXPECT_EQ(Guests::GetDisplayZeroGamesRemaining(list, "M1"), isLast) << state;
  }
  EXPECT_EQ(guests->GetActiveMultipliersDataList(4), nullptr);
  EXPECT_EQ(guests->GetMaxSpins("F4"), 5);
  EXPECT_EQ(guests->GetMaxSpins("F4", "FreeGames"), -1);
  EXPECT_EQ(guests->GetMultiplierValue("F4", "Base"), 3);
}

TEST_F(ZnKra_5RHotelTest, TakesInWhoWinsOnTheFirstReelAndCountsTheGames) {
  reels->Show({"M1", "F4"});
  Spin(R"({"SymbolName":"M1","SpinsWon":8},{"SymbolName":"F4","SpinsWon":5})");
  Win({{"M1", 0}, {"M1", 0}, {"F4", 1}, {"F1", 0}});
  bool isOver = false;
  hotel->UpdateMultipliers(WinCycle, {hotel.Get(), [&] { isOver = true; }});
  EXPECT_TRUE(Flies(0) && !Flies(1)) << "the other one has not begun a win";
  Frames(30);
  EXPECT_FALSE(isOver);
  Frames(35);
  EXPECT_TRUE(isOver && !Flies(0));
  EXPECT_EQ(Seen(), "M1 8 GAMES");

  hotel->UpdateMultipliers(PreSpin, {});
  EXPECT_EQ(Seen(), "M1 7 GAMES");
  Spin(R"({"SymbolName":"M1","SpinsRemaining":2})");
  hotel->UpdateMultipliers(PreSpin, {});
  EXPECT_EQ(Seen(), "M1 1 GAME");
  Win({{"M1", 0}});
  hotel->UpdateMultipliers(WinCycle, {});
  EXPECT_FALSE(Flies(0)) << "is there already";
  EXPECT_EQ(Seen(), "M1 8 GAMES");

  Spin(R"({"SymbolName":"M1","SpinsRemaining":0})");
  hotel->UpdateMultipliers(PreSpin, {});
  Frames(40);
  EXPECT_EQ(Seen(), "") << "has left";
}

TEST_F(ZnKra_5RHotelTest, WhoIsInAHurryFindsTheGuestsInTheirRooms) {
  reels->Show({"M1"});
  Spin(R"({"SymbolName":"M1","SpinsWon":8})");
  Win({{"M1", 0}});
  auto& step = stage.AddChild("Step").Add<ActiveMultipliersUpdateDelay>();
  step.updateTypes = {WinCycle};
  int answers = 0;
  step.PerformDelayAction({hotel.Get(), [&](IDelayElement&) { ++answers; }});
  Frames(5);
  step.InterruptReset(true);
  EXPECT_EQ(answers, 1);
  Frames(1);
  EXPECT_FALSE(Flies(0));
  EXPECT_EQ(Seen(), "M1 8 GAMES");
  Frames(70);
  EXPECT_EQ(answers, 1);
}

TEST_F(ZnKra_5RHotelTest, EachBetHasItsOwnGuests) {
  Spin(R"({"SymbolName":"M1","SpinsRemaining":3},{"SymbolName":"F4","SpinsRemaining":0})");
  hotel->UpdateMultipliers(SnapUpdate, {});
  Frames(1);
  EXPECT_EQ(Seen(), "M1 3 GAMES, F4 0 GAMES, the last") << "the last game is still seen";
  guests->Keep(3, {});
  for (const int bet : {2, 3}) {
    Cabinet().BetIndexChangedEvent(bet, false);
    Frames(1);
    EXPECT_EQ(Seen(), "") << "nothing is known, or that there is nobody";
    Cabinet().BetIndexChangedEvent(1, false);
    Frames(1);
    EXPECT_EQ(Seen(), "M1 3 GAMES, F4 0 GAMES, the last");
  }
}

TEST_F(ZnKra_5RHotelTest, ShowsOnTheFirstReelWhoHasARoom) {
  SceneObject& object = stage.AddChild("Reel", false);
  auto& reel = object.Add<ZenKoraReel>();
  reel.dataForwarder = guests;
  auto& symbol = object.AddChild("M1").Add<ZenKoraSymbol>();
  symbol.symbolName = "M1";
  symbol.overlay = &symbol.Owner().AddChild("HasRoom", false);
  reel.symbolMounts = {{0, &symbol.Owner(), &symbol, -1, false}};
  object.SetActive(true);
  Frames(1);
  const auto shows = [&] {
    reel.UpdateAllOverlaysEnableStatus();
    return symbol.overlay->Active();
  };
  Spin(R"({"SymbolName":"M1","SpinsWon":8})");
  EXPECT_FALSE(shows()) << "is on the way to it";
  Spin(R"({"SymbolName":"M1","SpinsRemaining":7})");
  EXPECT_TRUE(shows());
  Spin(R"({"SymbolName":"M1","SpinsRemaining":6,"SpinsWon":8})");
  EXPECT_FALSE(shows()) << "its window says that it stays longer";
  Spin(R"({"SymbolName":"M1","SpinsRemaining":7})");
  reel.reelIndex = 1;
  EXPECT_FALSE(shows()) << "no win begins there";
  reel.reelIndex = 0;
  Spin(R"({"SymbolName":"M1","SpinsRemaining":0})");
  EXPECT_TRUE(shows()) << "this spin was the last one";
  reel.SpinStarted(0);
  EXPECT_FALSE(shows());
}

TEST_F(ZnKra_5RHotelTest, RingsTheBellsOfTheFirstReels) {
  reels->Show({"B1", "M1", "B1", "B1"});
  auto& bells = stage.AddChild("Bells").Add<ZenKoraBonusSymbolController>();
  bells.reelContainer = reels;
  bells.intro = bells.reset = clips.Get<Clip>("Short");
  bells.loop = clips.Get<Clip>("Long");
  EXPECT_EQ(bells.GetBonusSymbols().size(), 2u);
  auto& step = stage.AddChild("Step").Add<ZenKoraBonusSymbolUpdateDelay>();
  step.symbolController = &bells;
  const DelayCallback done{&bells, [](IDelayElement&) { TestStep::diary += "."; }};
  step.PerformDelayAction(done);
  EXPECT_TRUE(reels->reels[2]->symbol->Get<ClipPlayer>()->IsPlaying("Short"));
  EXPECT_FALSE(reels->reels[3]->symbol->Get<ClipPlayer>()->IsPlaying());
  Frames(75);
  EXPECT_EQ(Diary(), "");
  Frames(15);
  EXPECT_EQ(Diary(), ".") << "once for both";
  step.sequence = ZenKoraBonusSymbolController::BonusSequence::PreSpin;
  step.PerformDelayAction(done);
  EXPECT_EQ(Diary(), ".");
}

// A guest that wins with a wild has the stage for itself.
TEST_F(ZnKra_5RHotelTest, ShowsTheWinWithTheMoon) {
  reels->Show({"M2", "WW", "M3"});
  auto& filter = stage.AddChild("Filter").Add<ZenKoraBWSymbolFilter>();
  filter.reelContainer = reels;
  const auto win = [](const char* name, int reel) {
    const auto made = MakeCounted<IWinData>();
    made->WinName = name;
    made->SymbolLocations = {{reel, 0}};
    return made;
  };
  const WinList all = {win("F4", 1), win("M3", 2), win("M2", 1)};
  EXPECT_EQ(filter.AdjustWinsList(all), WinList{all[2]});
  EXPECT_EQ(filter.AdjustWinsList({all[0], all[1]}).size(), 2u);
}

TEST_F(ZnKra_5RHotelTest, TheSlothSnoresWhenItIsTouchedBetweenTwoSpins) {
  reels->Show({"M1", "F1"});
  SceneObject& object = stage.AddChild("Protest", false);
  auto& sound = object.Add<AudioHolder>();
  const std::string file = SoundFileOf(1);
  const auto clip = Make<AudioClip>(file);
  sound.clip = &*clip;
  sound.loadOnEnable = true;
  auto& protest = object.Add<ZenKoraSymbolTouchAudioDelay>();
  protest.reelContainer = reels;
  protest.buttonPressedAudio = &sound;
  object.SetActive(true);
  Frames(2);
  std::vector<Button*> buttons;
  for (const auto& reel : reels->reels) buttons.push_back(&reel->Owner().AddChild("Touch").Add<Button>());
  const auto snores = [&](Button& touched) {
    sound.Stop(false);
    touched.InvokeButtonPress();
    return sound.isPlaying;
  };
  protest.AllDataForwarded("machine/info");
  EXPECT_TRUE(snores(*buttons[0]));
  EXPECT_FALSE(snores(*buttons[1]));
  reels->AllReelsStarted();
  EXPECT_FALSE(buttons[0]->SwitchedOn());
  EXPECT_FALSE(snores(*buttons[0]));
  reels->AllReelsStopped();
  EXPECT_TRUE(snores(*buttons[0]));
}

TEST_F(ZnKra_5RHotelTest, PassesOnWhoHasJustComeToTheNight) {
  auto& features = stage.AddChild("Features").Add<FeatureController>();
  auto& way = stage.AddChild("Way").Add<ZenKoraIntermediarySceneHelper>();
  way.sceneAssociatedGameName = "FreeGames";
  way.featureGameNames = {"FreeGames", "FreeGames.WheelBonus"};
  way.featureController = &features;
  const auto isPassedOnTo = [&](const std::string& next) {
    ForwarderData data;
    data.AddData("Game", next);
    way.UpdateData(data);
    return way.IntermediaryLocation();
  };
  EXPECT_TRUE(isPassedOnTo("FreeGames"));
  EXPECT_TRUE(isPassedOnTo("WheelBonus")) << "which is that of the free games";
  EXPECT_TRUE(isPassedOnTo("FreeGames.WheelBonus"));
  EXPECT_FALSE(isPassedOnTo("Base"));
}

TEST_F(ZnKra_5RHotelTest, ReadsWhatTheWheelHasBrought) {
  auto& totals = stage.AddChild("Totals").Add<GenericDataForwarder>();
  for (const char* name : {"Wheel", "Night"}) {
    totals.dataPieces.push_back({.name = name, .paths = {name}, .type = Integration::DataType::Int, .use64Bit = true});
  }
  ZenKoraDashDataUpdater::ZenKoraGenericDataOrganizer total;
  total.customData = &totals;
  total.itemValueNames = {"Wheel", "Night"};
  for (const auto& [reply, expected] : {std::pair(R"({"Wheel":5,"Night":7})", 5), {R"({"Night":7})", 7}, {"{}", 0}}) {
    totals.ForwardData(FromJson(reply));
    EXPECT_EQ(total.GetDoubleTotal(), expected) << reply;
  }

  auto& kind = stage.AddChild("Kind").Add<WedgeTypeForwarder>();
  auto& isJackpot = stage.Add<WedgeTypeCondition>();
  isJackpot.wedgeTypeToCheck = 2;
  kind.wedgeTypeConditions = {&isJackpot};
  for (const auto& [reply, passes] : {std::pair(R"({"WedgeType":2})", true),
                                      {R"({"WedgeType":-1})", true},
                                      {"{}", true},
                                      {R"({"WedgeType":4})", false}}) {
    kind.ForwardData(FromJson(reply));
    EXPECT_EQ(isJackpot.Passes(), passes) << reply;
  }

  auto& isCounted = stage.Add<CabinetRollupCompleteCondition>();
  Frames(1);
  Cabinet().WinRollupCompleteEvent(false);
  EXPECT_TRUE(isCounted.Passes());
  Cabinet().WinRollupStartedEvent(1);
  EXPECT_FALSE(isCounted.Passes());
}

TEST_F(ZnKra_5RNightTest, GoesOnAfterTheWheel) {
  Count(0, 8);
  night->TakeControl({GameControlReason::Transition});
  EXPECT_EQ(Diary(), "");
  night->TransitionToFeature();
  EXPECT_EQ(Diary(), "in before prepare spin ");

  Count(3, 8);
  night->postSpinFlow.As<TestStep>()->onPerform = [&] { night->ReleaseControl(GameControlReason::Transition); };
  Reels().Stop();
  EXPECT_EQ(Diary(), "stop after ") << "the wheel has taken over";
  Server().TakeRequests();
  Answer("FreeGames");
  night->TakeControl({GameControlReason::Transition});
  night->TransitionToFeature();
  EXPECT_EQ(Diary(), "before prepare spin ");

  night->ReleaseControl(GameControlReason::Transition);
  Reels().Stop();
  Diary();
  Count(8, 8);
  night->TakeControl({GameControlReason::Transition});
  EXPECT_EQ(Diary(), "summary ");
  EXPECT_EQ(forwarder->CurrentData().TotalBonusWin, 500);
  EXPECT_EQ(forwarder->LineWinAmount(), 300);
}

TEST(ZnKra_5RLocationsTest, AGameOpensAtTheWheelThatItHasWon) {
  Opened<ZenKoraModuleFeatureNameDataForwarder> forwarder;
  forwarder.moduleName = "Base";
  const INetworkData saved = FromJson(R"({"ID":1})");
  const std::tuple<INetworkData, const char*, const char*, const char*> cases[] = {
      {saved, "FreeGames", "FreeGames.WheelBonus", "FreeGames.WheelBonus"},
      {{}, "Base", "FreeGames", "FreeGames"},
      {saved, "Base", "FreeGames", "Base"},
      {{}, "Base", "WheelBonus", "Base.WheelBonus"},
  };
  for (const auto& [powerHit, last, next, opened] : cases) {
    std::string current = last, following = next;
    forwarder.DeterminePowerHitLocation(powerHit, current, following);
    EXPECT_EQ(current, opened) << next;
  }
}

}  // namespace Games::ZnKra_5R
