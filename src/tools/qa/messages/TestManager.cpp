/*
 * Builds JSON messages from the rows of testMessages and hands them to a data model as if a server
 * had answered. Labels and Message both walk the table through ForEach and name each combination
 * with LabelOf, so a label from the menu finds its message again. Message takes the first label
 * that fits, FillIn replaces the tokens, and TransformResponseData makes the data that Test passes
 * on. Nothing is kept between calls: the games of the lobby and the times are read anew.
 */
#include "TestManager.h"

#include <chrono>

#include "TestMessages.h"
#include "base/NetworkUtils.h"
#include "base/TakeValue.h"
#include "base/commands/play/Machines.h"
#include "casino/model/ICasinoModel.h"
#include "platform/LowerCase.h"
#include "tools/qa/LabelPath.h"
#include "tools/qa/testing/GameTestingManager.h"

namespace Vorq::Casino::Manager {

using Integration::TextOf;
using Integration::ValueOr;

TestManager& TestManager::Instance() {
  static TestManager instance;
  return instance;
}

// "Info", or "Info=word" when the message has another word for it.
struct Choice {
  std::string name, word;
};

// "Billion=1234567890" gives the name "Billion" and the word "1234567890"; without "=" front and
// back are the same part, so name and word are equal. A list that gave no choice at all would hide
// its message, as ForEach would have nothing to visit.
static std::vector<Choice> ChoicesIn(const char* list) {
  std::vector<Choice> choices;
  for (const std::string& each : Debug::NamesIn(list, ' ')) {
    const auto parts = Debug::NamesIn(each, '=');
    if (each != "%games%") choices.push_back({parts.front(), parts.back()});
    if (each != "%games%" || !ICasinoModel::Instance()) continue;
    for (const std::string& game : Games::Shared::UnitTesting::GameTestingManager::GamesInLobby()) {
      // A game that the list has already named, such as IvrKss_5R before %games%, is not added a
      // second time.
      if (std::ranges::count(choices, game, &Choice::name) == 0) choices.push_back({game, game});
    }
  }
  return choices;
}

// With a name for each way in which the message can be made.
static std::string LabelOf(const TestMessage& message, const Choice& type, const Choice& variant) {
  std::string label = message.name;
  for (const Choice& each : {type, variant}) label += each.name.empty() ? "" : "." + each.name;
  return label;
}

static void ForEach(const std::function<void(const TestMessage&, const Choice&, const Choice&)>& visit) {
  for (const TestMessage& message : testMessages) {
    for (const Choice& type : ChoicesIn(message.types)) {
      for (const Choice& variant : ChoicesIn(message.variants)) visit(message, type, variant);
    }
  }
}

std::vector<std::string> TestManager::Labels() const {
  std::vector<std::string> labels;
  ForEach([&](const auto&... each) { labels.push_back(LabelOf(each...)); });
  return labels;
}

// The lobby of somebody who has just begun.
static std::string Tiles() {
  static constexpr int unlockLevels[] = {1,  1,  1,  1,  3,  5,  7,  10, 13, 15, 17, 20, 24, 27,
                                         30, 35, 40, 45, 50, 55, 60, 65, 70, 75, 80, 85, 90, 95};
  static constexpr int plainTiles[] = {1, 4, 8, 9, 11, 15, 16, 20, 24};
  std::string tiles;
  int number = 0;
  for (const int level : unlockLevels) {
    // The number goes up before it is compared, so plainTiles counts from 1, as the ids do.
    const bool isPlain = std::ranges::count(plainTiles, ++number) > 0;
    const std::string id = "Practice_" + std::to_string(number);
    tiles += tiles.empty() ? "" : ",";
    tiles += R"({"type":")" + std::string(isPlain ? "Slot" : "ProgressiveSlot") + R"(","id":")" + id +
             R"(","assetId":"casino_games_lobby_)" + Platform::LowerCase(id) + "/Carousel_Game_" + id +
             R"(","data":{"state":")" + (number <= 7 ? "Playable" : "Locked") + R"(","isOpen":false,"unlockLevel":)" +
             std::to_string(level) + "}}";
  }
  return tiles;
}

static std::string InSeconds(int seconds) {
  const auto now = std::chrono::system_clock::now().time_since_epoch();
  // Cut to whole seconds first, then given in milliseconds: 1000.9 seconds plus 60 becomes
  // 1060000.
  return std::to_string((std::chrono::duration_cast<std::chrono::seconds>(now).count() + seconds) * 1000);
}

static std::string FillIn(std::string text, const Choice& type, const Choice& variant) {
  const bool isXmas = type.name.ends_with("Xmas");
  // Multi comes first because its panel has the same name with and without Xmas. "Progress_Xmas"
  // with "Mystery" gives SpinToWin_Xmas_Panel, "Progress" with "Mystery" gives
  // SpinToWin_Mystery_Panel.
  const std::string panel = variant.name == "Multi" ? "SpinToWin_Panel_Multi"
                            : isXmas                ? "SpinToWin_Xmas_Panel"
                                                    : "SpinToWin_" + variant.name + "_Panel";
  const auto casino = ICasinoModel::Instance();
  const std::pair<const char*, std::string> values[] = {
      {"%1%", type.word},
      {"%1 lower%", Platform::LowerCase(type.word)},
      {"%2%", variant.word},
      {"%panel%", panel},
      {"%in 60%", InSeconds(60)},
      {"%in 600%", InSeconds(600)},
      {"%server in 600000%", std::to_string((casino ? casino->ServerTime() : 0) + 600'000'000)}};
  for (const auto& [token, value] : values) text = ReplaceAll(text, token, value);
  return text.find("%tiles%") == text.npos ? text : ReplaceAll(text, "%tiles%", Tiles());
}

INetworkData TestManager::Message(const std::string& name, const std::string& type) const {
  const std::string label = type.empty() ? name : name + "." + type;
  std::string text;
  ForEach([&](const TestMessage& message, const Choice& kind, const Choice& variant) {
    const std::string each = LabelOf(message, kind, variant);
    // Stops at the first fit in table order, so "TestBigWin" alone gives
    // TestBigWin.BigWin.Billion. The added dot keeps "Progress" from also fitting "Progress_Xmas".
    if (!text.empty() || (each != label && !each.starts_with(label + "."))) return;
    text =
        FillIn(std::string(R"({"type":")") + message.type + R"(","requestId":"5941b1dac00100c2019ff8b3","command":")" +
                   message.command + R"(","data":)" + message.data + "}",
               kind, variant);
  });
  if (text.empty()) throw std::invalid_argument("there is no message " + label);
  return Integration::NetworkUtils::TransformResponseData(text);
}

void TestManager::Test(IDataUpdateModel& component, const std::string& name, const std::string& type,
                       const INetworkData& receivedData) const {
  // Without a winning spin this returns silently. A wrong name, in contrast, throws from Message
  // before the model is touched.
  if (ComesWithWin(name) && !CheckWinning(receivedData)) return;
  component.UpdateData(Message(name, type));
}

bool TestManager::ComesWithWin(const std::string& name) {
  return name == "TestProgressiveJackpotHit" || name == "TestVIPLevelUp";
}

bool TestManager::CheckWinning(const INetworkData& receivedData) {
  // A missing total counts as 0 and so as no win.
  return receivedData && TextOf(receivedData["command"]) == ServerCommands::GetSpinResult &&
         ValueOr(receivedData["data"]["spinResult"]["SpinResult"]["Winnings"]["Total"], 0.0f) > 0;
}

}  // namespace Vorq::Casino::Manager
