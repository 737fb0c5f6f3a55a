/*
 * Offers a container of single cells through the interface of a container of columns. Commands for
 * the spin pass to the wrapped container, while the count and the lookup of reels use the wrappers
 * that OnStarted builds. Events travel the other way: private handlers receive them and call
 * virtual methods, which by default raise the adapter's own events.
 */
#pragma once

#include "games/core/reels/IndividualReelContainer.h"

namespace Games::Shared {

// Shows a window in which each cell is a reel of its own as if it had one reel for each column: a column has landed
// when its last cell has.
class GrommundIndividualReelAdapter : public ReelContainerBase {
 public:
  // One column.
  class GrommundReelAdapter : public Object, public virtual IReel {
   public:
    // There must be rowCount cells, and at least one: GetSymbol indexes them up to rowCount - 1
    // without a check of the size, and front() needs an element.
    GrommundReelAdapter(int col, int rowCount, std::vector<Ref<IReel>> cells)
        : col(col), rowCount(rowCount), cells(std::move(cells)) {}

    int ReelIndex() const override { return col; }
    int ReelHeight() const override { return rowCount; }
    ReelState State() const override { return cells.front()->State(); }
    bool IsSpinning() const override { return cells.front()->IsSpinning(); }
    Ref<Symbol> GetSymbol(int mountPoint) const override;
    std::vector<Ref<Symbol>> DisplayingSymbols() const override;
    std::vector<Ref<Symbol>> DisplayingSymbolsWithHalfStops() const override;
    void SnapSymbolWindow(const std::vector<std::string>& symbolWindow, int aboveReelStopOffset) override;

   private:
    int col, rowCount;
    std::vector<Ref<IReel>> cells;  // from top to bottom
  };

  void Describe(Fields& fields) override;

  void Initialize(int reelHeight, const SymbolNames& reelStrips, const PaylinePatterns& paylinePatterns,
                  const std::vector<int>& coldReelStops) override;
  void PrepareSpin() override { reelContainerBaseImplementation->PrepareSpin(); }
  void Spin() override { reelContainerBaseImplementation->Spin(); }
  void SetReelStops(const std::vector<int>& stops) override { reelContainerBaseImplementation->SetReelStops(stops); }
  void Slam() override { reelContainerBaseImplementation->Slam(); }
  void CancelSpin() override { reelContainerBaseImplementation->CancelSpin(); }
  void SpinForever(bool spinForever, const std::vector<int>& reelIndices) override;
  void SpinForever(bool spinForever, int reelIndex) override;
  bool WillLand() const override { return reelContainerBaseImplementation->WillLand(); }
  // This is 0 until OnStarted has run, and until then Reel gives null for whatever index it gets.
  int ReelCount() const override { return static_cast<int>(reelWrappers.size()); }
  Ref<IReel> Reel(int reelIndex) const override;

  Ref<IndividualReelContainer> reelContainerBaseImplementation;
  // Both must fit the wrapped container, which is asked for reels 0 to columnCount * rowCount - 1,
  // so up to 24 with these defaults. As rowCount also divides a cell's index to find its column,
  // it must not be 0.
  int columnCount = 5;
  int rowCount = 5;

 protected:
  void OnStarted() override;
  virtual void OnFirstReelStarted() { InvokeFirstReelStarted(); }
  virtual void OnAllReelsStarted() { InvokeAllReelsStarted(); }
  virtual void ReelContainerBaseImplementationOnReelBounced(int reelIndex);

 private:
  // These are what gets subscribed. Since they call virtual methods, a derived class can change
  // the reaction without touching the subscription.
  void FirstHandler() { OnFirstReelStarted(); }
  void AllHandler() { OnAllReelsStarted(); }
  void BounceHandler(int reelIndex) { ReelContainerBaseImplementationOnReelBounced(reelIndex); }

  // Filled in column order, so that a column's number is its index here.
  std::vector<Owned<GrommundReelAdapter>> reelWrappers;
};

}  // namespace Games::Shared
