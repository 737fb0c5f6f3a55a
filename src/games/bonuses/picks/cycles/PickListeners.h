#pragma once

#include "engine/Engine.h"

// What the parts of a pick bonus may hear of it. A cycle is a batch of picks that the player makes before the bonus
// moves on; a part implements what it wants to know.
namespace Games::Shared {

class IPickedIndicesListener {
 public:
  virtual ~IPickedIndicesListener() = default;
  virtual void UpdatedPickedIndices(const std::vector<int>& pickedIndices) = 0;  // in this cycle, in order
};

class IPicksPerCycleListener {
 public:
  virtual ~IPicksPerCycleListener() = default;
  virtual void UpdatePicksPerCycle(int picksPerCycle) = 0;  // -1 while nobody knows
};

class IPicksRemainingListener {
 public:
  virtual ~IPicksRemainingListener() = default;
  virtual void UpdatePicksRemaining(int picksRemaining) = 0;
};

class IPickCycleWinDataListener {
 public:
  virtual ~IPickCycleWinDataListener() = default;
  virtual void UpdatePickCycleWin(std::int64_t win) = 0;
};

class ITotalPickWinDataListener {
 public:
  virtual ~ITotalPickWinDataListener() = default;
  virtual void UpdateTotalPickWin(std::int64_t win) = 0;
};

class ICurrentPickCycleIndexDataListener {
 public:
  virtual ~ICurrentPickCycleIndexDataListener() = default;
  virtual void UpdataCurrentCycleIndex(int cycle) = 0;
};

class IRoundsRemainingListener {
 public:
  virtual ~IRoundsRemainingListener() = default;
  virtual void UpdateRoundsRemaining(int roundsRemaining) = 0;
};

class IPickCycleWinAmountListener {
 public:
  virtual ~IPickCycleWinAmountListener() = default;
  virtual void UpdatePickCycleWinAmount(const std::vector<std::int64_t>& cycleWinAmounts) = 0;
};

// All of the above has been told.
class IAllPickDataUpdatedListener {
 public:
  virtual ~IAllPickDataUpdatedListener() = default;
  virtual void AllPickdataUpdated() = 0;
};

// The player is back in the bonus, maybe just before its summary.
class IPickPowerHitStateListener {
 public:
  virtual ~IPickPowerHitStateListener() = default;
  virtual void UpdatePowerHitState(bool playSummary) = 0;
};

// What lies behind the buttons, as far as the player may know.
template <class T>
class IPickValueDataListener {
 public:
  using Picks = std::vector<std::pair<int, T>>;  // pick indices and their values

  virtual ~IPickValueDataListener() = default;
  virtual void UpdatePickValueData(const Picks& picksData) = 0;
};

}  // namespace Games::Shared
