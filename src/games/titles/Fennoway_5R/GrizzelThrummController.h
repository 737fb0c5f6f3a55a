#pragma once

#include "games/bonuses/wilds/ReelsAwaitWilds.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/IDataForwarderPathSettings.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/meters/MeterBase.h"

namespace Games::Fennoway_5R {

using namespace Shared;

enum class GrizzelDirection { None, Up, Down, Left, Right, LeftUp, LeftDown, RightUp, RightDown };

// Knows where the two cows are that have left the barn: WX, whose wins pay twice, and WY, whose wins pay three times.
// In each free game they take a step, until both are home in the middle. They turn the cells where they stand into
// wilds when these land.
class GrizzelThrummController : public Component,
                                public virtual IDataForwarder,
                                public virtual IDataForwarderPathSettings,
                                public virtual IPowerhitListener {
 public:
  static constexpr int COLUMNS = 5;
  static constexpr int CENTER_REEL_INDEX = 12;

  // Where they stand. A cow whose place nobody has named yet is in the barn, but has not come home.
  struct ThrummPosition {
    std::optional<int> wxThrummReel, wyThrummReel;

    int WxThrummReel() const { return wxThrummReel.value_or(CENTER_REEL_INDEX); }
    int WyThrummReel() const { return wyThrummReel.value_or(CENTER_REEL_INDEX); }
    bool IsWxCenter() const { return WxThrummReel() == CENTER_REEL_INDEX; }
    bool IsWyCenter() const { return WyThrummReel() == CENTER_REEL_INDEX; }
    bool AreAllOffReel() const { return wxThrummReel && wyThrummReel && IsWxCenter() && IsWyCenter(); }
    void Reset() { *this = {}; }
  };

  void Describe(Fields& fields) override;

  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& node) override;
  void OnPowerHitGameLoaded(const std::string& feature, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  static int GetThrummReel(const INetworkData& location);
  static GrizzelDirection GetDirection(int diff);
  void SwapWildReel(int reel);
  void UpdateTotalCows();
  void ShowCows(int cows) const;  // so many are still out
  // Hangs the bell of one of them on whoever walks from that cell.
  void WearBell(int reel, bool isWx) const;

  const ThrummPosition& PrevPositions() const { return prevPositions; }
  const ThrummPosition& CurrentPositions() const { return currentPositions; }
  bool AreAllOffReel() const { return currentPositions.AreAllOffReel(); }
  GrizzelDirection WxDirection() const { return wxDirection; }
  GrizzelDirection WyDirection() const { return wyDirection; }
  // They leave the barn, or come home.
  bool IsWxIntro() const { return prevPositions.IsWxCenter() && !currentPositions.IsWxCenter(); }
  bool IsWyIntro() const { return prevPositions.IsWyCenter() && !currentPositions.IsWyCenter(); }
  bool IsWxOutro() const { return !prevPositions.IsWxCenter() && currentPositions.IsWxCenter(); }
  bool IsWyOutro() const { return !prevPositions.IsWyCenter() && currentPositions.IsWyCenter(); }

  Event<int> GrizzelReelSpinStarted;  // a cell on which one stands
  Event<int> GrizzelReelStopped;      // one has arrived; carries the cell that it has left

  Ref<ReelContainerBase> reelContainer;
  Ref<MeterBase> cowsRemainingMeter;
  std::vector<Ref<SpriteRenderer>> bells;  // of those who walk, by cell
  Ref<Sprite> wxBell, wyBell;

 protected:
  void OnStarted() override;
  void OnDisabled() override;

 private:
  void CalculateThrummPositionChange();
  void OnReelStarted(int reel);
  void OnReelStopped(int reel);
  void OnAllReelsStopped() { parsedSpinData = false; }

  ThrummPosition prevPositions, currentPositions;
  GrizzelDirection wxDirection = GrizzelDirection::None, wyDirection = GrizzelDirection::None;
  int currentSpin = 0;
  bool parsedSpinData = false;  // the reels still turn for the places that are known
};

// Lets all cells turn until the cows have taken their steps.
class GrizzelThrummReelController : public ReelsAwaitWilds {
 public:
  void Describe(Fields& fields) override;
};

// So many of them are out.
class GrizzelThrummCountCondition : public Component, public virtual IConditional {
 public:
  void Describe(Fields& fields) override { fields(NAMED(grizzelThrummController, grizzelThrummCount)); }
  bool Passes() const override;

  Ref<GrizzelThrummController> grizzelThrummController;
  int grizzelThrummCount = 0;
};

}  // namespace Games::Fennoway_5R
