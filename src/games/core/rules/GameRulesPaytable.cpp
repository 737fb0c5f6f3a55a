#include "GameRulesPaytable.h"

#include "GameRulesController.h"
#include "engine/drawing/Brush.h"
#include "games/core/data/DataForwarderUtility.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

using namespace DataForwarderUtility;
using Integration::CabinetInterface::ICabinetManager;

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
  fields(NAMED(fewestAlike, pays, symbolList, paylinesForwarder, pages, payEntries, specialEntries, lineDiagrams,
               payFormat, payNote, waysNote, wildText, potText, potObjects, scatterFormat, triggerTexts));
}

void GameRulesPaytable::OnCreated() {
  if (paylinesForwarder) paylinesForwarder->PaylinesChanged.Add(this, &GameRulesPaytable::ShowLines);
  if (payNote) noteFormat = payNote->text;
}

void GameRulesPaytable::OnStarted() {
  const auto rules = Get<GameRulesController>();
  if (rules) rules->Opened.Add(this, &GameRulesPaytable::ShowPays);
}

// Where more of them pay no more, that is one line.
std::string GameRulesPaytable::DescribePays(const std::vector<std::int64_t>& amounts, std::int64_t bet) const {
  std::string text;
  for (size_t i = amounts.size(); i-- > 0;) {
    if (i > 0 && amounts[i] == amounts[i - 1]) continue;
    const bool isForMore = i + 1 < amounts.size() && amounts[i] == amounts[i + 1];
    const std::string alike = std::to_string(fewestAlike + int(i)) + (isForMore ? "+" : "");
    text += (text.empty() ? "" : "\n") + Format(payFormat, alike, bet * amounts[i]);
  }
  return text;
}

// A text without a feature is for those that have none of their own.
std::string GameRulesPaytable::DescribeTrigger(const std::string& feature) const {
  if (feature.empty()) return "";
  auto known = std::ranges::find(triggerTexts, feature, &TriggerText::feature);
  if (known == triggerTexts.end()) known = std::ranges::find(triggerTexts, "", &TriggerText::feature);
  return known == triggerTexts.end() ? "" : known->text + (hasPot ? known->potText : "");
}

void GameRulesPaytable::ForwardData(const INetworkData& machineInfo) {
  if (TextAt(machineInfo, "EvalType") == "Ways") {
    ShowLines({});
    noteFormat = waysNote;
  }
  // What hands of cards are worth the machine says itself.
  for (SymbolPays& hand : pays) {
    const std::int64_t pay = LongAt(machineInfo, "PokerPaysTable\\" + hand.symbol);
    if (pay > 0) hand.linePays = {pay};
  }
  hasPot = bool(machineInfo["Pot"]);
  for (const auto& each : potObjects) {
    if (each) each->SetActive(hasPot);
  }
  shownBet = -1;
  ShowPays();
}

void GameRulesPaytable::ShowPays() {
  const std::int64_t bet = ICabinetManager::Instance()->GetCurrentTotalWager();
  const std::int64_t lineBet = ICabinetManager::Instance()->GetCurrentDashConfiguration().WagerPerLine;
  if (!symbolList || std::exchange(shownBet, bet) == bet) return;
  Described onLines, specials;
  const auto paysOf = [&](const Ref<const Symbol>& symbol) {
    const auto found = std::ranges::find(pays, symbol->symbolName, &SymbolPays::symbol);
    return found == pays.end() ? SymbolPays() : *found;
  };
  const auto best = [&](const Ref<const Symbol>& symbol) {
    const auto amounts = paysOf(symbol).linePays;
    return amounts.empty() ? 0 : amounts.back();
  };
  auto symbols = symbolList->AllSymbols();
  std::ranges::stable_sort(symbols, std::greater(), best);
  for (const Ref<const Symbol>& symbol : symbols) {
    const SymbolPays each = paysOf(symbol);
    const std::string trigger = DescribeTrigger(each.feature);
    if (!each.linePays.empty()) onLines.emplace_back(symbol, DescribePays(each.linePays, lineBet));
    if (each.isWild) specials.emplace_back(symbol, wildText + (hasPot ? potText : ""));
    if (!each.scatterPays.empty()) {
      specials.emplace_back(symbol, Format(scatterFormat, DescribePays(each.scatterPays, bet)));
    }
    if (!trigger.empty()) specials.emplace_back(symbol, trigger);
  }
  Fill(payEntries, onLines);
  Fill(specialEntries, specials);
  for (const auto& entry : payNote ? payEntries : std::vector<Ref<PaytableEntry>>()) {
    SceneObject* const page = entry ? PageOf(*entry) : nullptr;
    SceneObject* const note = page ? page->Child(payNote->Owner().name) : nullptr;
    if (note) note->Ensure<Label>().text = Format(noteFormat, bet);
  }
}

void GameRulesPaytable::Fill(std::vector<Ref<PaytableEntry>>& entries, const Described& symbols) {
  SetCount(entries, symbols.size());
  for (size_t i = 0; i < std::min(entries.size(), symbols.size()); ++i) {
    if (entries[i]) entries[i]->Show(*symbols[i].first, symbols[i].second);
  }
}

void GameRulesPaytable::ShowLines(const PaylinePatterns& patterns) {
  // Above the lines there is as much room as below them.
  int first = 100, last = 0;
  for (const auto& pattern : patterns) {
    for (const int row : pattern) {
      if (row < 0 || row > 99) continue;  // no reel is so high
      first = std::min(first, row);
      last = std::max(last, row);
    }
  }
  SetCount(lineDiagrams, patterns.size());
  for (size_t i = 0; i < std::min(lineDiagrams.size(), patterns.size()); ++i) {
    if (!lineDiagrams[i]) continue;
    PaylineDiagram& diagram = *lineDiagrams[i];
    diagram.pattern = patterns[i];
    diagram.rows = first + last + 1;
    if (diagram.number) diagram.number->text = FormatNumber(std::int64_t(i + 1));
  }
}

// The pages

SceneObject* GameRulesPaytable::PageOf(const Component& entry) const {
  SceneObject* object = &entry.Owner();
  const auto& all = pages->rulePagesContainers;
  while (object && std::count(all.begin(), all.end(), Ref<SceneObject>(object)) == 0) object = object->Parent();
  return object;
}

template <class Entry>
void GameRulesPaytable::SetCount(std::vector<Ref<Entry>>& entries, size_t count) {
  SceneObject* const last = pages && !entries.empty() && entries.back() ? PageOf(*entries.back()) : nullptr;
  if (last) {
    auto& all = pages->rulePagesContainers;
    auto place = std::find(all.begin(), all.end(), Ref<SceneObject>(last));
    const size_t onPage = last->AllBelow<Entry>(true).size();
    while (entries.size() < count) {
      SceneObject& next = last->Copy(*last->Parent());
      place = all.insert(place + 1, &next);
      for (Entry* each : next.AllBelow<Entry>(true)) entries.push_back(each);
    }
    if (count == 0 && entries.size() == onPage) last->SetActive(false);
  }
  for (size_t i = 0; i < entries.size(); ++i) {
    if (entries[i]) entries[i]->Owner().SetActive(i < count);
  }
}

}  // namespace Games::Shared
