#pragma once

#include "PickValueDataHolder.h"

namespace Games::Shared {

// One cycle of a pick bonus. Games derive their own when a cycle wins otherwise.
struct IPickCycleData {
  virtual ~IPickCycleData() = default;

  // Below 0 while the number of picks isn't known.
  int PicksRemaining() const { return PicksPerCycle - static_cast<int>(PreviouslyPickedIndices.size()); }
  virtual std::int64_t Win() const { return win; }
  virtual void SetWin(std::int64_t value) { win = value; }

  std::vector<int> PreviouslyPickedIndices;  // in the order of the picks
  std::vector<int> AvailablePickIndices;
  int PicksPerCycle = -1;

 private:
  std::int64_t win = 0;
};

// Tells the parts of a bonus how it stands. The scene lists the objects that listen; games add kinds of news.
class PickDataSenderBase : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(allListeners)); }

  std::vector<Ref<SceneObject>> allListeners;

 protected:
  template <class Listener, class... Parameters>
  void Tell(const char* what, void (Listener::*operation)(Parameters...),
            const std::type_identity_t<Parameters>&... values) const {
    TellEach(ListenersOn<Listener>(allListeners), what, [&](Listener& each) { (each.*operation)(values...); });
  }
};

class PickDataSender : public PickDataSenderBase {
 public:
  using Cycles = std::vector<Counted<IPickCycleData>>;

  void Describe(Fields& fields) override;

  // Everything, in a fixed order.
  void ForwardAllData(int cycle, const Cycles& data);
  void ForwardValueData(int cycle);
  void ForwardPickedIndicesData(const Counted<IPickCycleData>& data);
  void ForwardPicksPerCycleData(const Counted<IPickCycleData>& data);
  void ForwardPicksRemainingData(const Counted<IPickCycleData>& data);
  void ForwardCycleWinsData(const Counted<IPickCycleData>& data);
  void ForwardTotalPickWinData();
  void ForwardCurrentCycleIndexData(int cycle);
  void ForwardRoundsRemainingData(int cycle, int totalRounds);
  void ForwardCycleWinAmounts(const Cycles& data);
  void ForwardAllPickDataUpdated();
  void ForwardPowerHitStateData(bool playSummary);

  Ref<IPickValueDataHolder> pickValueDataHolder;
};

}  // namespace Games::Shared
