/*
 * Feeds small JSON replies to data forwarders and compares what their events report with an
 * expected text. In the table-driven tests, listeners append to one shared string, and the helper
 * sends a case, then takes and empties that string before the next one. Cases for one forwarder
 * run in order on the same object, so what an earlier reply stored can decide what a later one
 * reports. The last tests watch labels and a small recording component instead, and check when a
 * value becomes visible as well as what it is.
 */
#include <fmt/format.h>
#include <fmt/ranges.h>

#include "FromJson.h"
#include "WorldTest.h"
#include "games/core/data/generic/DataForwardedTextAreas.h"
#include "games/core/data/generic/ValueTextSteps.h"
#include "games/core/data/holders/PreviousDataForwarderListHolder.h"
#include "games/core/data/reels/PaylinesForwarder.h"
#include "games/core/data/reels/ReelStopsDataForwarder.h"
#include "games/core/data/reels/ReelStripsDataForwarder.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/data/wins/WinsForwarder.h"

namespace Games::Shared {
namespace {

using Integration::NetworkUtils;

// What each forwarder makes of a part of a reply, and what it tells of it.
class ForwardersTest : public WorldTest {
 protected:
  // The raw JSON of one node, and the exact text the listeners must have written after it was
  // forwarded.
  struct Case {
    const char* data;
    const char* told;
  };
  void Expect(IDataForwarder& forwarder, const std::vector<Case>& cases) {
    for (const auto& [data, expected] : cases) {
      // Wrapping the text under a key lets a case be a bare value such as 5 or a list; the index
      // then takes that value out again.
      forwarder.ForwardData(FromJson(std::string(R"({"node":)") + data + "}")["node"]);
      // Reading and emptying in one step keeps a failed case from spilling its text into the
      // following one.
      EXPECT_EQ(std::exchange(told, ""), expected) << data;
    }
    // Data made from empty braces must pass without a report, whatever the cases before it left
    // behind in the forwarder.
    forwarder.ForwardData({});
    EXPECT_EQ(told, "");
  }
  // Each fmt has its own way with texts in lists.
  static std::string Told(const SymbolNames& reels) {
    std::vector<std::string> texts;
    for (const auto& reel : reels) texts.push_back(fmt::format("[{}]", fmt::join(reel, ", ")));
    return fmt::format("[{}]", fmt::join(texts, ", "));
  }

  // Holds what was reported since the last check. Listeners append instead of assigning, so a
  // second, unexpected report shows up as extra text.
  std::string told;
  Object writer;
};

}  // namespace

TEST_F(ForwardersTest, ReadWins) {
  auto& forwarder = stage.Add<WinsForwarder>();
  forwarder.sceneName = "BaseGame";
  // The ScatterWins entry of the first reply, with amount 2, must therefore not appear in the
  // expected text.
  forwarder.winsToIgnore = {WinType::ScatterWin};
  forwarder.DataReceived.Add({&writer, [&](std::int64_t total) { told += fmt::format("total {}, ", total); }});
  forwarder.ForwardWins.Add({&writer, [&](const WinList& wins) {
                               for (const Counted<IWinData>& win : wins) {
                                 told +=
                                     fmt::format("{} {}{}: {}={}*{}", NameOf(win->WinType), win->WinName, win->WinIndex,
                                                 win->AwardValue, win->BaseValue, win->PayMultiplier);
                                 // Locations are written as reel/row, so 0/1 is the second row of
                                 // the first reel.
                                 for (const auto& [reel, row] : win->SymbolLocations)
                                   told += fmt::format(" {}/{}", reel, row);
                                 told += "; ";
                               }
                               // The closing dot proves that the list was sent, which tells an
                               // empty list (".") from no report at all ("").
                               told += ".";
                             }});
  // The first reply mixes good and bad entries. The wins "bonus" (no number as key) and "2" (no
  // object) are dropped, while "0" gets amount 0 and multiplier 1 by default. Of the locations,
  // [0,1] and [2,0,5] survive as 0/1 and 2/0; the short, negative, huge and non-list ones do not.
  // The overlay win has no type, so it reads Unknown, and it follows the payline wins although it
  // comes first in the reply. Later, a fractional total is not reported, and another scene than
  // BaseGame silences the forwarder.
  Expect(forwarder,
         {
             {R"({"SpinResult":{"Winnings":{"OverlayWins":{"0":{"Amount":1}},"ScatterWins":{"0":{"Amount":2}},
                             "PaylineWins":{"1":{"WinType":2,"WinName":"A","Amount":9000000000,"BasePay":3,"Mult":0,
                                                 "Locations":[[0,1],[1],7,[2,0,5],[-1,0],[2147483647,0]]},
                                            "bonus":{"Amount":5},"0":{"WinType":2},"2":7},
                             "Total":9000000001}}})",
              "total 9000000001, LineWin A1: 9000000000=3*0 0/1 2/0; LineWin 0: 0=0*1; Unknown 0: 1=0*1; ."},
             {R"({"SpinResult":{}})", "."},
             {R"({"SpinResult":{"Winnings":{"Total":1.5,"PaylineWins":[]}}})", "."},
             {R"({"SpinResult":{},"Location":{"Scene":"BaseGame"}})", "."},
             {R"({"SpinResult":{},"Location":{"Scene":"FreeGames"}})", ""},
             {R"({"SpinResult":null})", ""},
             {"5", ""},
         });
}

TEST_F(ForwardersTest, ReadReels) {
  auto& stops = stage.Add<ReelStopsDataForwarder>();
  stops.DataReceived.Add({&writer, [&](const std::vector<int>& reels) { told += fmt::format("{}", reels); }});
  // One fraction spoils the whole list: [1.5,2] reports nothing instead of a shortened or rounded
  // list.
  Expect(stops, {{"[3,0,7]", "[3, 0, 7]"}, {"[1.5,2]", ""}, {"{}", ""}});
  // The refused replies, and the empty data at the end of Expect, leave the last good stops in
  // place.
  EXPECT_EQ(stops.ReelStops(), std::vector({3, 0, 7}));

  auto& strips = stage.Add<ReelStripsDataForwarder>();
  strips.DataReceived.Add(
      {&writer, [&](const IReelInfo& reels) { told += fmt::format("{} {}", reels.Rows, Told(reels.ReelStrips)); }});
  // Strips are ordered by their keys, not by their place in the reply, so "0" comes before "1".
  // The 5 under "2" becomes an empty strip, which keeps its position as the third reel. Without
  // Rows there is no report.
  Expect(strips, {{R"({"Rows":3,"Strips":{"1":["A","K"],"0":["Q"],"2":5}})", "3 [[Q], [A, K], []]"},
                  {R"({"Strips":{"0":["Q"]}})", ""}});

  auto& lines = stage.Add<PaylinesForwarder>();
  lines.PaylinesChanged.Add({&writer, [&](const PaylinePatterns& patterns) { told += fmt::format("{}", patterns); }});
  Expect(lines, {{R"({"Paylines":{"Patterns":{"0":[1,1],"1":[0,2]}}})", "[[1, 1], [0, 2]]"},
                 {R"({"Paylines":{"Patterns":{"0":[1,1],"5":[0,2]}}})", "[[1, 1], [0, 2]]"},  // as they were
                 {R"({"Rows":3})", ""}});
}

TEST_F(ForwardersTest, WorkOutTheSymbolWindow) {
  auto& forwarder = stage.Add<SymbolWindowForwarder>();
  // The number of visible rows per reel: three for the first and none for the second. The third
  // reel has no entry and also comes out empty.
  forwarder.symbolWindowDimensions = {3, 0};
  const auto tell = [&](const SymbolNames& window, bool newStrips) {
    told += (newStrips ? "new " : "") + Told(window);
  };
  forwarder.SymbolWindowChanged.Add({&writer, tell});
  // Stops alone give no window, but they are remembered until the strips arrive. Stop 3 on A, K,
  // Q, J then starts at J and wraps round to A and K. In the third reply stop 1 gives K, Q, J, and
  // the X that the reply itself offers is not used in this mode. Two stops for three strips give
  // no report.
  Expect(forwarder, {{R"({"SpinResult":{"ReelStops":[3,0,1]}})", ""},
                     {R"({"Reels":{"Strips":{"0":["A","K","Q","J"],"1":["A"],"2":["A"]}}})", "new [[J, A, K], [], []]"},
                     {R"({"ReelStops":[1,0,0],"SymbolWindow":{"0":["X"]}})", "[[K, Q, J], [], []]"},
                     {R"({"SpinResult":{"ReelStops":[1,0]}})", ""}});
  // From here the window is taken from the reply instead of being worked out from stops, so the
  // stops have no effect and a reply without a window stays silent. Reels again follow their keys,
  // "0" before "1".
  forwarder.retreivalType = SymbolWindowForwarder::RetrievalType::Parsed;
  Expect(forwarder, {{R"({"SpinResult":{"ReelStops":[1],"SymbolWindow":{"1":["B"],"0":["A"]}}})", "[[A], [B]]"},
                     {R"({"ReelStops":[1]})", ""}});
}

TEST_F(ForwardersTest, ReadTheSymbolWindowInTheWayOfTheirGame) {
  struct WithoutNumbers : SymbolWindowForwarder {  // a wild with its multiplier is a wild to the wins
    // The override lets the base class parse the reply and then changes the names, so listeners
    // already receive the shortened ones.
    SymbolNames ExtractSymbolWindow(const INetworkData& window) const override {
      SymbolNames names = SymbolWindowForwarder::ExtractSymbolWindow(window);
      for (auto& reel : names) {
        // Cuts after two characters: WW_2 becomes WW, and the shorter K stays whole because substr
        // stops at the end of the text.
        for (std::string& name : reel) name = name.substr(0, 2);
      }
      return names;
    }
  };
  auto& forwarder = stage.Add<WithoutNumbers>();
  forwarder.retreivalType = SymbolWindowForwarder::RetrievalType::Parsed;
  forwarder.DataReceived.Add({&writer, [&](const SymbolNames& window) { told += Told(window); }});
  Expect(forwarder, {{R"({"SymbolWindow":{"0":["WW_2","K"]}})", "[[WW, K]]"}});
}

TEST_F(ForwardersTest, PickNamedValues) {
  auto& forwarder = stage.Add<GenericDataForwarder>();
  using enum Integration::DataType;
  // Paths are tried in turn, with a backslash between levels, so New\Coins is used when Old is
  // absent. The name "Coins , Win" lists two names, and the spaces around the comma do not count.
  // The first piece is required, the second keeps its former value, and the third has neither
  // setting.
  forwarder.dataPieces = {
      {.name = "Coins , Win", .paths = {"Old", "New\\Coins"}, .type = Int, .use64Bit = true, .required = true},
      {.name = "Rate", .paths = {"Rate"}, .type = Float, .maintainOldData = true},
      {.name = "Name", .paths = {"Name"}, .type = String}};
  forwarder.onDataReceived.Add({&writer, [&](const ForwarderData& data) {
                                  // Calling value() without a check relies on the required piece:
                                  // the listener must not run when that piece was not found.
                                  told += fmt::format("{} {} {} {}", data.FetchData<std::int64_t>("Win").value(),
                                                      data.FetchData<std::int32_t>("Coins").has_value(),
                                                      data.FetchData<float>("Rate").value_or(-1),
                                                      data.FetchData<std::string>("Name").value_or("-"));
                                }});
  // 9000000000 does not fit 32 bits and must arrive whole. In the second reply Rate is absent and
  // stays 2, while Name has the wrong type and falls back to "-" instead of keeping x. The third
  // reply has a Rate but not the required piece, so nothing is sent.
  Expect(forwarder, {{R"({"New":{"Coins":9000000000},"Rate":2,"Name":"x"})", "9000000000 false 2 x"},
                     {R"({"Old":1,"Name":5})", "1 false 2 -"},
                     {R"({"Rate":3})", ""}});

  forwarder.debugMode = GenericDataForwarderBase::DebugMode::NullValuesOnly;
  Expect(forwarder, {{R"({"New":{},"Name":5})", ""}});
  // The log names the step at which a path broke: Coins was sought inside New, while Name was
  // found but is no text. Rate is absent too but is not logged. The empty data that Expect sends
  // last adds no lines either.
  EXPECT_EQ(
      TakeLog(),
      "The data forwarder \"Stage\" could not find the data 'Coins , Win'.  Here is where the data path(s) failed:\n"
      "Old Could Not Find [Old]\nNew\\Coins Could Not Find [Coins] @ New\n"
      "The data forwarder \"Stage\" could not find the data 'Name'.  Here is where the data path(s) failed:\n"
      "Name Failed To Extract Data.  Please Verify Type.\n");
}

TEST_F(ForwardersTest, ShowValues) {
  stage.Load(R"({ "components": [ { "Games.Shared.DataForwardedTextAreas": {
      "dataList": [ { "dataPiece": { "name": "Coins", "paths": [ "Coins" ], "type": "Int", "use64Bit": true },
                      "textAreas": [ "A" ] },
                    { "dataPiece": { "name": "Wedges", "paths": [ "Wedges" ], "type": "StringArray" },
                      "textAreas": [ "B", "C" ] } ],
      "parameterizedDataList": [ { "dataPiece": { "name": "Left", "paths": [ "Left" ], "type": "Int" },
                                   "textAreas": [ "D" ] } ] } } ],
    "children": [ { "name": "A", "components": [ { "Engine.Label": {} } ] },
                  { "name": "B", "components": [ { "Engine.Label": {} } ] },
                  { "name": "C", "components": [ { "Engine.Label": {} } ] },
                  { "name": "D", "components": [ { "Engine.Label": { "text": "{0} left" } },
                                                 { "Games.Shared.ParameterizedTextArea": {} } ] } ] })");
  auto& texts = *stage.Get<DataForwardedTextAreas>();
  // Forwards one reply and returns the texts of all four labels, so a label that should have
  // stayed as it was is checked too.
  const auto shown = [&](const char* reply) {
    texts.ForwardData(FromJson(reply));
    std::string all;
    for (const char* name : {"A", "B", "C", "D"}) all += stage.Child(name)->Get<Label>()->text + "|";
    return all;
  };
  // The two items of Wedges are spread over B and C, one to a label, and the 3 replaces {0} in the
  // text that D was loaded with.
  EXPECT_EQ(shown(R"({"Coins":1234567,"Wedges":["x","y"],"Left":3})"), "1.2M|x|y|3 left|");
  texts.useAbbreviatedNumbers = false;
  texts.addCommas = true;
  // One item for two labels changes neither of them: B does not become z. D shows 2 left, so its
  // pattern survived the first filling.
  EXPECT_EQ(shown(R"({"Coins":1234567,"Wedges":["z"],"Left":2})"), "1,234,567|x|y|2 left|");
  EXPECT_EQ(shown("{}"), "1,234,567|x|y|2 left|");
}

TEST_F(ForwardersTest, ShowWhatTheSpinHasWon) {
  auto& wins = stage.Add<WinsForwarder>();
  // The object starts inactive so that the sender, labels and format are set before the step
  // becomes active.
  SceneObject& object = stage.AddChild("Won", false);
  auto& label = object.Add<Label>();
  auto& step = object.Add<DelayedSetWinValue>();
  step._winSender = &wins;
  step.textComponents = {&label};
  step.textFormat = "+{0}";
  step.shortenIdentifier = true;
  object.SetActive(true);
  wins.DataReceived(1'234'567);
  // The win has been received but must stay hidden until the step is performed.
  EXPECT_EQ(label.text, "") << "in its turn";
  step.PerformDelayAction({});
  EXPECT_EQ(label.text, "+1.2M");
  step.abbreviate = false;
  step.numberFormat = "n0";
  wins.DataReceived(7'654'321);
  // Interrupting shows the new amount at once, without a call to PerformDelayAction, so a skipped
  // step still ends with the right text.
  step.InterruptReset(false);
  EXPECT_EQ(label.text, "+7,654,321");
  // Cleaning up must not clear the label or bring back an earlier text.
  step.Cleanup();
  EXPECT_EQ(label.text, "+7,654,321");
}

TEST_F(ForwardersTest, TellSomeWhatWasBeforeTheSpin) {
  // Appends instead of assigning, so being called twice for one reply would be noticed.
  struct Note : Component, virtual IDataForwarder {
    void ForwardData(const Integration::INetworkData& data) override { text += data.GetStringData(); }
    std::string text;
  };
  auto& note = stage.Add<Note>();
  auto& holder = stage.Add<PreviousDataForwarderListHolder>();
  holder.dataForwarders = {&note};
  const auto forward = [&](const std::string& value) {
    holder.ForwardData(FromJson(R"({"v":")" + value + R"("})")["v"]);
    return std::exchange(note.text, "");
  };
  // The holder passes on the value of the call before and keeps the new one for the next call. The
  // first call therefore has nothing to tell.
  EXPECT_EQ(forward("a"), "");
  EXPECT_EQ(forward("b"), "a");
  EXPECT_EQ(forward("c"), "b");
  // Cleanup drops the kept value; otherwise the next call would return c.
  holder.Cleanup();
  EXPECT_EQ(forward("d"), "");
}

}  // namespace Games::Shared
