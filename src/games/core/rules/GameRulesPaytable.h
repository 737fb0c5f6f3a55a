#pragma once

#include "GameRulesDragComponent.h"
#include "engine/ui/Graphic.h"
#include "games/core/data/reels/PaylinesForwarder.h"
#include "games/core/reels/symbols/SymbolList.h"

namespace Games::Shared {

// A place on a page of the rules for a symbol and what there is to say of it.
class PaytableEntry : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(symbolPlace, text)); }

  void Show(const Symbol& symbol, const std::string& words);

  Ref<SceneObject> symbolPlace;
  Ref<Label> text;
};

// A small picture of the window of a machine in which the cells of a line are lit.
class PaylineDiagram : public Graphic {
 public:
  void Describe(Fields& fields) override;
  void Draw(Brush& brush) const override;

  std::vector<int> pattern;  // the row that it crosses on each reel
  Ref<Label> number;
  int rows = 3;
  Color restColor{1, 1, 1, 0.2f};
  float gap = 2;
};

// Fills the rules of a game: its symbols with what they pay, the wild, the scatters and what they open, and the lines,
// which the description of the machine tells. Where a page is full, another one like it follows; one that would be
// empty is left out. What is paid stands there in coins, for the bet that is chosen when the player opens the rules.
class GameRulesPaytable : public Component, public virtual IDataForwarder {
 public:
  // What a symbol is good for. Amounts begin with that for the fewest alike, and go on with that for one more.
  struct SymbolPays {
    std::string symbol;
    std::vector<std::int64_t> linePays;     // so many times the bet on a line
    bool isWild = false;                    // stands in for others
    std::vector<std::int64_t> scatterPays;  // so many times the whole bet, wherever they lie
    std::string feature;                    // to which they lead
    void Describe(Fields& fields) { fields(NAMED(symbol, linePays, isWild, scatterPays, feature)); }
  };
  struct TriggerText {
    std::string feature;  // what three of the symbol lead to
    std::string text;
    std::string potText;  // follows it, as that of the wild does
    void Describe(Fields& fields) { fields(NAMED(feature, text, potText)); }
  };

  void Describe(Fields& fields) override;

  void ForwardData(const INetworkData& machineInfo) override;

  int fewestAlike = 3;  // that pay
  std::vector<SymbolPays> pays;
  Ref<SymbolList> symbolList;
  Ref<IPaylinesForwarder> paylinesForwarder;
  Ref<GameRulesDragComponent> pages;
  std::vector<Ref<PaytableEntry>> payEntries;
  std::vector<Ref<PaytableEntry>> specialEntries;
  std::vector<Ref<PaylineDiagram>> lineDiagrams;
  std::string payFormat = "{0} {1}";  // so many alike, and what they pay
  Ref<Label> payNote;                 // how that is reckoned; {0} in it is the bet
  std::string waysNote;               // the same where there are no lines, because every way from the left pays
  std::string wildText;
  std::string potText;                // follows it where the server has a pot beside the reels
  std::vector<Ref<SceneObject>> potObjects;  // pages and entries that are only for such servers
  std::string scatterFormat = "{0}";  // what so many of them pay
  std::vector<TriggerText> triggerTexts;

 protected:
  void OnCreated() override;
  void OnStarted() override;

 private:
  using Described = std::vector<std::pair<Ref<const Symbol>, std::string>>;

  void ShowPays();
  std::string DescribePays(const std::vector<std::int64_t>& amounts, std::int64_t bet) const;
  std::string DescribeTrigger(const std::string& feature) const;
  void Fill(std::vector<Ref<PaytableEntry>>& entries, const Described& symbols);
  void ShowLines(const PaylinePatterns& patterns);
  // Has as many of the entries to be seen as are needed.
  template <class Entry>
  void SetCount(std::vector<Ref<Entry>>& entries, size_t count);
  SceneObject* PageOf(const Component& entry) const;

  std::int64_t shownBet = -1;
  bool hasPot = false;
  std::string noteFormat;
};

}  // namespace Games::Shared
