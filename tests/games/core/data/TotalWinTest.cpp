/*
 * Checks how totals and single values are computed from replies. One part follows wins from a
 * forwarder to senders that add them up, with some wins left out by type, name or filter. Another
 * calls extractors directly and looks at both the value and the type they return. The rest
 * combines pushed and stored numbers, where amounts beyond 32 bits and nested groups must come out
 * exactly.
 */
#include <fmt/format.h>

#include "FromJson.h"
#include "WorldTest.h"
#include "games/core/data/generic/NumericalGrouping.h"
#include "games/core/data/wins/IncludedWinsFowarder.h"
#include "games/core/data/wins/TotalWinSenders.h"
#include "games/core/data/wins/WinExtractors.h"

namespace Games::Shared {
namespace {

// Keeps the first win.
class FirstWin : public Component, public virtual IWinsListModifier {
 public:
  // Needs at least one win, because at(0) throws on an empty list.
  WinList AdjustWinsList(const WinList& wins) override { return {wins.at(0)}; }
};

// A value together with its type.
std::string Text(const std::any& value) {
  // The pointer form of any_cast gives null for another type instead of throwing. It matches types
  // exactly, so a 32-bit and a 64-bit number are told apart.
  if (const auto number = std::any_cast<std::int32_t>(&value)) return fmt::format("int {}", *number);
  if (const auto number = std::any_cast<std::int64_t>(&value)) return fmt::format("long {}", *number);
  if (const auto number = std::any_cast<float>(&value)) return fmt::format("float {}", *number);
  if (const auto text = std::any_cast<std::string>(&value)) return "text " + *text;
  // Also the answer for an empty value, which is how a failed conversion shows.
  return "none";
}

constexpr char outcome[] = R"({"SpinResult":{"Winnings":{"Total":60,"PaylineWins":{
    "0":{"WinType":2,"WinName":"Cherry","Amount":10},"1":{"WinType":2,"WinName":"FreeBonusWin","Amount":20},
    "2":{"WinType":3,"WinName":"bonus","Amount":30}}}}})";

}  // namespace

class TotalWinTest : public WorldTest {};

TEST_F(TotalWinTest, AddsUpWins) {
  std::string totals;
  Object writer;
  // A generic lambda, because the three senders have different types and share just the
  // DataReceived event.
  const auto listen = [&](auto& sender) {
    sender.DataReceived.Add({&writer, [&](std::int64_t total) { totals += fmt::format("{} ", total); }});
  };
  auto& forwarder = stage.Add<IncludedWinsFowarder>();
  auto& calculated = stage.AddChild("Sum", false).Add<CalculatedTotalWinSender>();
  calculated.winsForwarder = &forwarder;
  calculated.winTypesToIgnore = {WinType::ScatterWin};
  // Matches a part of the name and minds capitals: FreeBonusWin is left out, but bonus is counted.
  calculated.winNamesToIgnore = {"Bonus"};
  calculated.Owner().SetActive(true);
  auto& filtered = stage.Add<FilteredTotalWinSender>();
  filtered.winsForwarder = &forwarder;
  filtered.winFilter = &stage.Add<FirstWin>();
  Frames(1);
  listen(forwarder);
  listen(calculated);
  listen(filtered);
  forwarder.ForwardIncludedWins.Add({&writer, [&](const std::string& state, const WinList& wins) {
                                       totals += fmt::format("{}:{} ", state, wins.size());
                                     }});
  forwarder.ForwardData(FromJson(outcome));  // a spin without anything included
  EXPECT_EQ(totals, "");
  forwarder.ForwardData(
      FromJson(R"({"NextLocation":{"IncludeMachineState":"Free","MachineState":)" + std::string(outcome) + "}}"));
  // The forwarder reports the total 60 of the reply, then the state with its three wins. The
  // calculated sum is 10 + 30 = 40, and the filtered one counts just the first win, 10.
  EXPECT_EQ(totals, "60 Free:3 40 10 ");
  totals.clear();
  forwarder.ForwardData(FromJson(R"({"NextLocation":{"MachineState":{"SpinResult":{}}}})"));
  // Without a state name the list is still sent, empty and under an empty name. Both senders then
  // report 0, so an old total does not linger, while the forwarder itself sends no total.
  EXPECT_EQ(totals, ":0 0 0 ");
}

TEST_F(TotalWinTest, ComputesValuesOfReplies) {
  const auto number = [](const std::any& value) { return std::any_cast<double>(value); };
  auto& average = stage.Add<WinInitiationExtractor>();
  average.winPaths = {"Win", "Spin\\Win"};
  average.initiationPaths = {"Times"};
  // Win is not at the top, so the second path finds 5000, and 5000 / 4 = 1250. Without a count of
  // times the win stays undivided.
  EXPECT_EQ(number(average.ExtractData(FromJson(R"({"Spin":{"Win":5000},"Times":4})"), nullptr)), 1250);
  EXPECT_EQ(number(average.ExtractData(FromJson(R"({"Win":5000})"), nullptr)), 5000);

  auto& sum = stage.Add<SumLongsDataExtractor>();
  sum.itemValuePaths = {"a", "b", "c"};
  // Adds 5000000000 and 2. The text under b is skipped without spoiling the sum, and d is not
  // among the paths.
  EXPECT_EQ(std::any_cast<std::int64_t>(sum.ExtractData(FromJson(R"({"a":5000000000,"b":"x","d":1,"c":2})"), nullptr)),
            5'000'000'002);

  auto& conversion = stage.Add<TypeConversionDataExtractor>();
  using enum TypeConversionDataExtractor::TargetType;
  const struct {
    const char* value;
    TypeConversionDataExtractor::TargetType target;
    const char* converted;
  } cases[] = {{"2.5", Int, "int 2"},        {"3.5", Long, "long 4"},    {"\"17\"", Int, "int 17"},
               {"\"coins\"", Int, "none"},   {"true", Float, "float 1"}, {"5000000000", Int, "none"},
               {"0.25", String, "text 0.25"}};
  for (const auto& [value, target, converted] : cases) {
    const INetworkData data = FromJson(std::string("{\"v\":") + value + "}")["v"];
    DataPiece piece;
    // The piece describes the type the value has in the reply, while targetType says what it is to
    // become.
    piece.type = data.DataType();
    piece.use64Bit = true;
    conversion.targetType = target;
    EXPECT_EQ(Text(conversion.ExtractData(data, &piece)), converted) << value;
  }
}

// A balance as it was before the spin.
TEST_F(TotalWinTest, TakesTheWinOutOfAValue) {
  struct Source : Component, virtual IDataReceived<std::int64_t> {};
  auto& total = stage.Add<Source>();
  SceneObject& object = stage.AddChild("Value", false);
  auto& extractor = object.Add<SubtractWinDataExtractor>();
  extractor.totalWinForwarder = &total;
  object.SetActive(true);
  const auto value = [&] {
    return std::any_cast<std::int64_t>(extractor.ExtractData(FromJson(R"({"Coins":9000000000})")["Coins"], nullptr));
  };
  // Before a win has been received the value passes unchanged; afterwards 9000000000 - 5000000000
  // = 4000000000.
  EXPECT_EQ(value(), 9'000'000'000);
  total.DataReceived(5'000'000'000);
  EXPECT_EQ(value(), 4'000'000'000);
}

TEST_F(TotalWinTest, TakesSeveralNumbersAsOne) {
  struct Source : Component, virtual IDataReceived<std::int64_t> {};
  // Can be asked for its number but announces nothing, unlike Source, which announces a number and
  // cannot be asked.
  struct Holder : Component, virtual IDataContainer<std::int64_t> {
    std::int64_t Data() const override { return value; }
    std::int64_t value = 0;
  };
  auto& source = stage.AddChild("Source").Add<Source>();
  auto& added = stage.AddChild("Added").Add<Holder>();
  auto& shown = stage.AddChild("Shown").Add<Holder>();
  // Builds the group inactive so that its items are in place before it is switched on.
  const auto group = [this](std::vector<Ref<SceneObject>> add,
                            std::vector<Ref<SceneObject>> subtract) -> LongGrouping& {
    auto& made = stage.AddChild("Group", false).Add<LongGrouping>();
    made.itemsToAdd = add;
    made.itemsToSubtract = subtract;
    made.Owner().SetActive(true);
    return made;
  };
  auto& left = group({&source.Owner(), &added.Owner()}, {&shown.Owner()});
  auto& outer = group({}, {&left.Owner()});
  added.value = 50;
  shown.value = 30;
  // The source has not announced anything and counts as 0, so the sum is 0 + 50 - 30 = 20.
  EXPECT_EQ(left.Data(), 20);
  std::int64_t told = 0;
  outer.DataReceived.Add({&stage, [&](std::int64_t value) { told = value; }});
  source.DataReceived(200);
  // The 200 makes the inner group 200 + 50 - 30 = 220. That change travels on to the outer group,
  // which subtracts it and announces -220.
  EXPECT_EQ(told, -220);
}

}  // namespace Games::Shared
