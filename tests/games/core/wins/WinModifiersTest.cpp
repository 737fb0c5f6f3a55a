/*
 * Checks the filters and sorters that choose and order the wins to be presented. Most are loaded
 * from text, so the names of their settings are tested along with what they do. Adjust builds the
 * object, sets the references that the text leaves out, sends a bet and joins the names of the
 * wins that come out, so the string shows their order as well as the choice.
 */
#include "WinPresentationTest.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/wins/modifiers/WinFilters.h"
#include "games/core/wins/modifiers/WinSorters.h"
#include "games/core/wins/modifiers/WinsListModifiers.h"

namespace Games::Shared {

// Each case is a modifier as content writes it, with "@" for the namespace, the wins that go in, and the names of those
// that come out.
class WinModifiersTest : public SymbolRowTest {
 protected:
  // Hides the helper of the base class but builds on it. The reels decide the symbols of a win: A
  // is on 0, B on 1 and C on 2.
  static Counted<IWinData> Win(const std::string& name, WinType type, int index, std::int64_t pay,
                               std::vector<int> reels = {0, 1, 2}) {
    const auto win = SymbolRowTest::Win(index, reels);
    win->WinName = name;
    win->WinType = type;
    win->AwardValue = pay;
    return win;
  }
  std::string Adjust(const std::string& modifier, const WinList& wins) {
    SceneObject& object = stage.AddChild("Modifier");
    object.Load(ReplaceAll("{\"components\": [" + modifier + "]}", "@", "Games.Shared."));
    if (auto* filter = object.Get<WinSymbolsFilter>()) filter->reelContainer = &row;
    if (auto* sorter = object.Get<WinSymbolsPrioritiesSorter>()) sorter->reelContainer = &row;
    if (auto* filter = object.Get<WinThresholdFilter>()) filter->betInfoForwarder = &bet;
    Frames(1);
    IBetInfo info;
    info.CreditsPerLine = 40;
    bet.ForwardParsedData(info);
    std::string names;
    // The object may carry several modifiers, and the first of them is the one asked. A case
    // therefore lists the modifier under test before its helpers.
    for (const auto& win : object.Get<IWinsListModifier>()->AdjustWinsList(wins)) names += win->WinName;
    return names;
  }

  TestBet& bet = stage.Add<TestBet>();
};

TEST_F(WinModifiersTest, ChooseAndOrderTheWins) {
  // The threshold of 2.5 times the 40 credits per line that Adjust sends is 100, which s just
  // reaches and a misses by 1. As b and c pay the same, a sort by pay has to leave them in the
  // order they came in.
  const WinList wins{Win("s", WinType::ScatterWin, 0, 100, {1, 2}), Win("a", WinType::LineWin, 3, 99, {0}),
                     Win("b", WinType::LineWin, 0, 200), Win("c", WinType::LineWin, 1, 200, {0, 1})};
  // Empty lists of types or names let nothing through, even when names are to be filtered out. A
  // symbol count of 2 keeps wins of two symbols or more. With C before A as priorities, s and b
  // have a C and come first, then a and c.
  const std::pair<const char*, const char*> cases[] = {
      {R"({"@WinTypeFilter": {"winTypes": ["LineWin"]}})", "abc"},
      {R"({"@WinTypeFilter": {}})", ""},
      {R"({"@WinNamesFilter": {"winNames": ["a", "s"]}})", "sa"},
      {R"({"@WinNamesFilter": {"winNames": ["a", "s"], "filterOutNames": true}})", "bc"},
      {R"({"@WinNamesFilter": {"filterOutNames": true}})", ""},
      {R"({"@WinSymbolCountFilter": {"winSymbolCount": 2}})", "sbc"},
      {R"({"@WinThresholdFilter": {"winThreshhold": 2.5}})", "sbc"},
      {R"({"@WinSymbolsFilter": {"validSymbols": ["B", "C"]}})", "sbc"},
      {R"({"@WinSymbolsFilter": {"validSymbols": ["A", "B"], "invalidSymbols": ["C"]}})", "ac"},
      {R"({"@WinCountFilter": {"countToSave": 2}})", "sa"},
      {R"({"@WinCountFilter": {"countToSave": -1}})", ""},
      {R"({"@FirstWinFilter": {"firstWinTypesToIgnore": ["ScatterWin"]}})", "a"},
      {R"({"@FirstWinFilter": {"winsSorter": "."}}, {"@WinPaysSorter": {}})", "b"},
      {R"({"@WinPaysSorter": {"sortingOrder": "LowToHigh"}})", "asbc"},
      {R"({"@WinSymbolCountsSorter": {}})", "bsca"},
      {R"({"@WinPrioritiesSorter": {"winNamePriorities": ["b", "a"]}})", "basc"},
      {R"({"@WinSymbolsPrioritiesSorter": {"symbolPriorities": ["C", "A"]}})", "sbac"},
      {R"({"@LineNumberSorter": {"sortingOrder": "LowToHigh"}})", "bsca"},
      {R"({"@MultiWinsListModifiers": {"filters": [".:WinTypeFilter", ".:WinPaysSorter", ".:WinCountFilter"]}},
          {"@WinTypeFilter": {"winTypes": ["LineWin"]}}, {"@WinPaysSorter": {}}, {"@WinCountFilter": {"countToSave": 2}})",
       "bc"},
  };
  for (const auto& [modifier, expected] : cases) {
    EXPECT_EQ(Adjust(modifier, wins), expected) << modifier;
    EXPECT_EQ(Adjust(modifier, {}), "") << modifier;
  }
}

TEST_F(WinModifiersTest, KeepTheFirstSymbolOrAskACondition) {
  auto& first = stage.Add<FirstSymbolFilter>();
  first.firstWinFilter = &stage.Add<FirstWinFilter>();
  const WinList wins{Win("M1", WinType::LineWin, 0, 0), Win("F1", WinType::LineWin, 1, 0),
                     Win("M1x2", WinType::LineWin, 2, 0)};
  // M1 comes first and sets the symbol. M1x2 begins with the same name and stays, while F1 goes.
  EXPECT_EQ(first.AdjustWinsList(wins), (WinList{wins[0], wins[2]}));

  struct Switch : ConditionalBase {};
  auto& conditional = stage.Add<ConditionalWinsListModifier>();
  auto& condition = stage.Add<Switch>();
  conditional.condition = &condition;
  conditional.winsListModifier = &first;
  // As long as the condition doesn't pass, the list comes through unchanged.
  EXPECT_EQ(conditional.AdjustWinsList(wins), wins);
  condition.SetPasses(true);
  EXPECT_EQ(conditional.AdjustWinsList(wins).size(), 2);
}

}  // namespace Games::Shared
