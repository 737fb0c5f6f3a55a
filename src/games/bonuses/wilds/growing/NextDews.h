#pragma once

#include "DewDataForwarder.h"
#include "games/bonuses/overlays/OverlayDataForwarder.h"
#include "games/core/data/IBetInfoForwarder.h"

namespace Games::Shared {

// The cells into which wilds will grow: what the server lays on symbols goes elsewhere. After a spin it tells them
// itself. When the game opens they are those of the present bet.
class NextDews : public Object {
 public:
  void Follow(const Ref<DewDataForwarder>& dews, const Ref<IBetInfoForwarder>& bets);
  // What the machine says of itself, once that has been used.
  void ForgetMachineInfo();

  bool GrowInto(int reel, int row) const;

  Event<> Known;

 private:
  void OnStates(const std::map<int, DewSets>& states);
  void OnBetInfo(const IBetInfo& info);
  void OnSpinResult(const DewSets& sets);
  void TryUpdateMachineInfoDewData();

  std::optional<std::map<int, DewSets>> dewDataPerBetStop;
  std::optional<int> betStop;
  DewSets dewSetsPerReel;
};

// Adds to a forwarder of overlays that these keep off such cells. It waits until they are known.
template <class Base>
class AwayFromDews : public Base, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override {
    Base::Describe(fields);
    fields(NAMED(dewDataForwarder, betInfoForwarder));
  }
  void AllDataForwarded(const std::string&) override { nextDews->ForgetMachineInfo(); }

  Ref<DewDataForwarder> dewDataForwarder;
  Ref<IBetInfoForwarder> betInfoForwarder;

 protected:
  void OnCreated() override {
    Base::OnCreated();
    nextDews->Follow(dewDataForwarder, betInfoForwarder);
    nextDews->Known.Add(this, &AwayFromDews::DewsAreKnown);
  }
  bool AllDataRecevied() const override { return Base::AllDataRecevied() && dewDataReceived; }
  void ResetDataRecevied() override {
    Base::ResetDataRecevied();
    dewDataReceived = false;
    nextDews->ForgetMachineInfo();
  }
  bool SymbolQualifies(const std::string& prioritySymbolName, int symbolColToTest, int symbolRowToTest,
                       const OverlayDataForwarderBase::Cells& locationsInUse) const override {
    return !nextDews->GrowInto(symbolColToTest, symbolRowToTest) &&
           Base::SymbolQualifies(prioritySymbolName, symbolColToTest, symbolRowToTest, locationsInUse);
  }

 private:
  void DewsAreKnown() {
    dewDataReceived = true;
    this->SetOverlayPositions();
  }

  const Owned<NextDews> nextDews = Make<NextDews>();
  bool dewDataReceived = false;
};

class DewOverlayDataForwarder : public AwayFromDews<OverlayDataForwarder> {};

}  // namespace Games::Shared
