#include "GameRulesPaytable.h"

#include "engine/drawing/Brush.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<PaytableEntry> registeredPaytableEntry;
static const Registered<PaylineDiagram> registeredPaylineDiagram;
static const Registered<GameRulesPaytable> registeredGameRulesPaytable;

void PaytableEntry::Show(const Symbol& symbol, const std::string& words) {
  if (text) text->text = words;
  if (!symbolPlace) return;
  for (const auto& earlier : symbolPlace->Children()) earlier->Destroy();
  symbol.Clone(*symbolPlace).Owner().SetActive(true);
}

void PaylineDiagram::Describe(Fields& fields) {
  Graphic::Describe(fields);
  fields(NAMED(pattern, number, rows, restColor, gap));
}

void PaylineDiagram::Draw(Brush& brush) const {
  const Rect area = Area();
  const glm::vec2 cells(pattern.size(), rows);
  for (int reel = 0; reel < int(pattern.size()); ++reel) {
    for (int row = 0; row < rows; ++row) {
      const glm::vec2 cell(reel, rows - 1 - row);
      const Rect place{area.At(cell / cells) + gap / 2, area.At((cell + 1.0f) / cells) - gap / 2};
      brush.Draw(Patch::White(), place, pattern[size_t(reel)] == row ? color : restColor);
    }
  }
}

void GameRulesPaytable::Describe(Fields& fields) {
  fields(NAMED(symbolList, paylinesForwarder, payEntries, specialEntries, lineDiagrams, payFormat, wildText,
               scatterFormat));
}

void GameRulesPaytable::OnCreated() {
  if (paylinesForwarder) paylinesForwarder->PaylinesChanged.Add(this, &GameRulesPaytable::ShowLines);
}

// A list begins with what the fewest pay that count; a number is for all of them.
std::string GameRulesPaytable::DescribePays(const INetworkData& pays, int fewestAlike) const {
  if (!Is(pays, DataType::IntArray)) return Format(payFormat, Format("{0}+", fewestAlike), pays.GetLongData());
  std::string text;
  const auto amounts = pays.GetLongArrayData();
  for (size_t i = amounts.size(); i-- > 0;) {
    text += (text.empty() ? "" : "\n") + Format(payFormat, fewestAlike + int(i), amounts[i]);
  }
  return text;
}

void GameRulesPaytable::ForwardData(const INetworkData& machineInfo) {
  const INetworkData paytable = Find(machineInfo, "Paytable", DataType::Object);
  if (!paytable || !symbolList) return;
  const int fewestAlike = paytable["FewestAlike"] ? paytable["FewestAlike"].GetIntData() : 3;
  const std::string wild = TextAt(paytable, "Wild");
  size_t pays = 0, specials = 0;
  const auto show = [](const auto& entries, size_t& used, const Symbol& symbol, const std::string& words) {
    if (used < entries.size() && entries[used]) entries[used]->Show(symbol, words);
    ++used;
  };
  for (const Ref<const Symbol>& symbol : symbolList->AllSymbols()) {
    const INetworkData onLines = paytable["LinePays"][symbol->symbolName];
    const INetworkData anywhere = paytable["ScatterPays"][symbol->symbolName];
    if (symbol->symbolName == wild) show(specialEntries, specials, *symbol, wildText);
    if (onLines) show(payEntries, pays, *symbol, DescribePays(onLines, fewestAlike));
    if (anywhere) show(specialEntries, specials, *symbol, Format(scatterFormat, DescribePays(anywhere, fewestAlike)));
  }
  const auto switchOffRest = [](const auto& entries, size_t used) {
    for (size_t i = 0; i < entries.size(); ++i) {
      if (entries[i]) entries[i]->Owner().SetActive(i < used);
    }
  };
  switchOffRest(payEntries, pays);
  switchOffRest(specialEntries, specials);
}

void GameRulesPaytable::ShowLines(const PaylinePatterns& patterns) {
  int rows = 1;
  for (const auto& pattern : patterns) {
    for (const int row : pattern) rows = std::max(rows, row + 1);
  }
  for (size_t i = 0; i < lineDiagrams.size(); ++i) {
    if (!lineDiagrams[i]) continue;
    PaylineDiagram& diagram = *lineDiagrams[i];
    diagram.Owner().SetActive(i < patterns.size());
    if (i >= patterns.size()) continue;
    diagram.pattern = patterns[i];
    diagram.rows = rows;
    if (diagram.number) diagram.number->text = FormatNumber(std::int64_t(i + 1));
  }
}

}  // namespace Games::Shared
