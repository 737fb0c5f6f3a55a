#pragma once

#include <array>

#include "games/core/data/IDataForwarderPathSettings.h"
#include "games/core/steps/DelayObject.h"

namespace Games::AmblLth_5R {

using namespace Shared;

struct WheelWedgeInfo;

// What the wheel makes of a king stack: each of its spins but the last lets it out by some reels, and the last one says
// how many times it pays. Everybody who needs it keeps a copy.
struct KingStackDeluxeData {
  enum class ExpandDirections { None, Left, Right, LeftAndRight };
  static constexpr int maxSpins = 3;

  // Without the reels on which the stack begins, which are the copy's own.
  void CopyData(const KingStackDeluxeData& data);
  void ResetData();

  std::array<ExpandDirections, maxSpins> expandDirections{};
  std::array<int, maxSpins> expandLengths{};
  int numSpins = 0;  // 0 when the wheel doesn't come
  int Multiplier = 0;
  std::array<Counted<WheelWedgeInfo>, maxSpins> wheelInfo;  // on which face it is spun
  std::array<int, maxSpins> wheelSpinReelIndex{-1, -1, 0};  // where the stack begins before each spin
};

// Reads what the wheel will say out of the reply, and tells of it also when there is nothing.
class AmbelLithDeluxeDataForwarder : public Component,
                                     public virtual IDataForwarder,
                                     public virtual IDataForwarderPathSettings,
                                     public virtual IFailableDataForwarder {
 public:
  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& networkData) override;
  void OnDataPathFailed(const std::string& command) override;

  Event<const KingStackDeluxeData&> DataReceived;
};

// A face of the wheel: which of its wedges say what. Wedges that let the stack out are there only while it has room.
struct WheelWedgeInfo {
  using ExpandDirections = KingStackDeluxeData::ExpandDirections;
  struct ExpandWedge {
    Ref<SceneObject> wedge;
    int wedgeIndex = 0;
    void Describe(Fields& fields) { fields(NAMED(wedge, wedgeIndex)); }
    void SetActive(bool active) const {
      if (wedge) wedge->SetActive(active);
    }
  };

  void Describe(Fields& fields);

  std::vector<int> GetMultiplierIndicies(int multiplier) const;
  void EnableExpandWedges(int expandLeftOptions, int expandRightOptions) const;
  void DisableExpandWedges() const;
  // Where all wedges let it out.
  std::vector<int> GetFullExpandWedges(int expandLength, ExpandDirections direction) const;
  int GetExpandWedge(ExpandDirections direction, int expandLength) const;

  DelayObject wedgeSetupFlow;
  DelayObject fullExpandSetupFlow;
  int numberWedges = 0;
  std::vector<int> oneXMultiplierIndexes, twoXMultiplierIndexes, threeXMultiplierIndexes, fourXMultiplierIndexes,
      fiveXMultiplierIndexes, tenXMultiplierIndexes;
  ExpandWedge left1Expand, left2Expand, right1Expand, right2Expand, leftRightExpand;
  std::vector<int> leftExpandIndices, rightExpandIndices, doubleExpandIndices, bothExpandIndices;
};

}  // namespace Games::AmblLth_5R
