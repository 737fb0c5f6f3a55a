#pragma once

#include "PickListeners.h"
#include "base/INetworkData.h"
#include "games/core/TellEach.h"
#include "games/core/data/IDataForwardedListener.h"

namespace Games::Shared {

using Integration::INetworkData;

// Keeps what the server has put behind the picks of each cycle. The first value belongs to the first pick, whichever
// button that is; what is left over once the cycle is finished lies behind the other buttons, in their order.
class IPickValueDataHolder {
 public:
  virtual ~IPickValueDataHolder() = default;

  virtual bool HasData() const = 0;
  // Whether every pick has its value.
  virtual bool RequestDataForPicks(int cycle, const std::vector<int>& pickedIndices,
                                   const std::optional<std::vector<int>>& nonPickedIndices) = 0;
  virtual void ForwardPickValueData(int cycle, const std::vector<Ref<SceneObject>>& pickValueInfoListeners) = 0;
  virtual void ParseCycleData(int cycle, const INetworkData& cycleData) = 0;
  virtual std::int64_t CalculateCycleWin(int cycle) const = 0;
  virtual std::int64_t CalculateTotalWin() const = 0;
  virtual void ResetData() = 0;
};

template <class T>
struct IPickCycleValueData {
  using Picks = IPickValueDataListener<T>::Picks;

  std::optional<std::vector<T>> PickValues;  // as the server sent them
  Picks PickedData;
  Picks RemainingPicksData;  // of the other buttons, once the cycle is finished
};

// What holders have in common whose values are of some type. They say how to read the values and what a cycle wins.
template <class T>
class PickValueDataHolderBase : public Component, public virtual IPickValueDataHolder {
 public:
  bool HasData() const override { return !pickValuesData.empty(); }

  bool RequestDataForPicks(int cycle, const std::vector<int>& pickedIndices,
                           const std::optional<std::vector<int>>& nonPickedIndices) override {
    if (cycle < 0) return false;
    IPickCycleValueData<T>& data = GetCycleData(cycle);
    const size_t picks = pickedIndices.size();
    if (!data.PickValues || picks == 0 || data.PickValues->size() < picks) return false;
    const auto valuesFor = [&](const std::vector<int>& indices, size_t first) {
      typename IPickCycleValueData<T>::Picks pairs;
      for (const int index : indices) {
        if (first < data.PickValues->size()) pairs.emplace_back(index, (*data.PickValues)[first++]);
      }
      return pairs;
    };
    data.PickedData = valuesFor(pickedIndices, 0);
    const std::vector<int> others = nonPickedIndices.value_or(std::vector<int>());
    const bool goesRound = picks + others.size() == data.PickValues->size();
    data.RemainingPicksData = valuesFor(goesRound || dealsAsFarAsItGoes ? others : std::vector<int>(), picks);
    return true;
  }

  void ForwardPickValueData(int cycle, const std::vector<Ref<SceneObject>>& pickValueInfoListeners) override {
    if (cycle < 0) return;
    const IPickCycleValueData<T>& data = GetCycleData(cycle);
    auto shown = data.PickedData;
    shown.insert(shown.end(), data.RemainingPicksData.begin(), data.RemainingPicksData.end());
    TellEach(ListenersOn<IPickValueDataListener<T>>(pickValueInfoListeners), "UpdatePickValueData",
             [&](auto& listener) { listener.UpdatePickValueData(shown); });
  }

  std::int64_t CalculateTotalWin() const override {
    std::int64_t total = 0;
    for (int cycle = 0; cycle < static_cast<int>(pickValuesData.size()); ++cycle) total += CalculateCycleWin(cycle);
    return total;
  }

  void ResetData() override { pickValuesData.clear(); }

 protected:
  // Of a cycle that there is to be.
  IPickCycleValueData<T>& GetCycleData(int cycle) {
    if (pickValuesData.size() <= static_cast<size_t>(cycle)) pickValuesData.resize(static_cast<size_t>(cycle) + 1);
    return pickValuesData[static_cast<size_t>(cycle)];
  }
  typename IPickCycleValueData<T>::Picks PickedIn(int cycle) const {
    const bool exists = cycle >= 0 && static_cast<size_t>(cycle) < pickValuesData.size();
    return exists ? pickValuesData[static_cast<size_t>(cycle)].PickedData : typename IPickCycleValueData<T>::Picks();
  }

  // The other buttons get values, too, when there are more or fewer of them than are left over.
  bool dealsAsFarAsItGoes = false;
  std::vector<IPickCycleValueData<T>> pickValuesData;
};

// Each pick wins coins.
class LongPickValueDataHolder : public PickValueDataHolderBase<std::int64_t> {
 public:
  void ParseCycleData(int cycle, const INetworkData& cycleData) override;
  std::int64_t CalculateCycleWin(int cycle) const override;
};

struct LongPickMultiplierValue {
  std::int64_t PickValue = 0;
  bool IsMultiplier = false;
};

// Some picks win coins, others multiply what the cycle wins.
class LongWithMultiplierValueHolder : public PickValueDataHolderBase<LongPickMultiplierValue> {
 public:
  void ParseCycleData(int cycle, const INetworkData& cycleData) override;
  std::int64_t CalculateCycleWin(int cycle) const override;
  bool IsPickMultiplier(int cycle, int pickIndex) const;
};

}  // namespace Games::Shared
