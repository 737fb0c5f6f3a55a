/*
 * Declares the components that show the news of a pick bonus. Value displays share a template that
 * saves the latest list of picks, finds the labels of each pick by its index and leaves only the
 * wording to the derived class. The other displays are told single numbers and write them as they
 * come. Each delayed win display overrides the listener method to store the win, and uses the
 * inherited writing method when its turn comes.
 */
#pragma once

#include "PickValueDataHolder.h"
#include "games/core/WriteInto.h"
#include "games/core/meters/MeterBase.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

// What a pick bonus writes and counts. Some of them wait for their turn in a flow, so that the player sees a value when
// its chest is open and not before.
namespace Games::Shared {

// Where the value of one pick is written.
struct PickDisplay {
  // Matched against the index that comes with each value, so the order of the displays in the list
  // doesn't matter.
  int pickIndex = 0;
  std::vector<Ref<Label>> textAreas;
  void Describe(Fields& fields) { fields(NAMED(pickIndex, textAreas)); }
};

// Listener and step in one. Without setTextUsingDelay the news is written on arrival and the step
// merely finishes; with it the news is saved and the step writes it.
template <class T>
class PickValueDisplayBase : public Step, public virtual IPickValueDataListener<T> {
 public:
  using Picks = IPickValueDataListener<T>::Picks;

  void Describe(Fields& fields) override { fields(NAMED(setTextUsingDelay, pickDisplays)); }

  // The list is saved in both modes. If several arrive before the step runs, only the last one is
  // written.
  void UpdatePickValueData(const Picks& picksData) override {
    savedPickData = picksData;
    if (!setTextUsingDelay) UpdateTextAreas(picksData);
  }

  bool setTextUsingDelay = false;
  std::vector<PickDisplay> pickDisplays;

 protected:
  // Finishes in both modes, so a flow that contains this step can go on even when there is nothing
  // to write.
  void Perform() override {
    if (setTextUsingDelay) UpdateTextAreas(savedPickData);
    Finish();
  }

  virtual std::string GetTextForPick(int pickIndex, const T& pickInfo) const = 0;
  // Picks without a display are skipped, and displays whose pick isn't in the list keep their
  // text. Only the first display with a given index is found, so indices should be unique.
  virtual void UpdateTextAreas(const Picks& pickData) {
    for (const auto& [index, value] : pickData) {
      const auto display = std::find_if(pickDisplays.begin(), pickDisplays.end(),
                                        [&](const PickDisplay& each) { return each.pickIndex == index; });
      if (display == pickDisplays.end()) continue;
      const std::string text = GetTextForPick(index, value);
      WriteInto(display->textAreas, text);
    }
  }

 private:
  // A copy, because the holder builds the list for each forwarding and drops it afterwards, while
  // the step may run much later.
  Picks savedPickData;
};

// How the value of a pick is written.
struct PickValueFormat {
  void Describe(Fields& fields) { fields(NAMED(format, abbreviateValue, useShortenedIdentifier, truncateValues)); }
  std::string Write(std::int64_t value) const;

  std::string format = "{0}";
  // The two flags below matter only while this is on; otherwise the whole number goes into the
  // format.
  bool abbreviateValue = false;
  bool useShortenedIdentifier = false;
  bool truncateValues = false;  // rounds what is left out; else it is cut off
};

// The index is ignored: equal values read the same on every button.
class LongPickValueDisplay : public PickValueDisplayBase<std::int64_t> {
 public:
  void Describe(Fields& fields) override;

  PickValueFormat format;

 protected:
  std::string GetTextForPick(int, const std::int64_t& value) const override { return format.Write(value); }
};

// Writes the number alone and leaves IsMultiplier out, so a multiplier of 3 and a win of 3 share
// one text.
class LongWithMultiplierPickValueDisplay : public PickValueDisplayBase<LongPickMultiplierValue> {
 public:
  void Describe(Fields& fields) override;

  PickValueFormat format;

 protected:
  std::string GetTextForPick(int, const LongPickMultiplierValue& value) const override {
    return format.Write(value.PickValue);
  }
};

// The number of the cycle, from 1.
class PickCycleTextDisplay : public Component, public virtual ICurrentPickCycleIndexDataListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(cycleTextArea)); }

  void UpdataCurrentCycleIndex(int cycle) override;

  std::vector<Ref<Label>> cycleTextArea;
};

// The two counts arrive separately and have their own labels, so news of one never touches the
// text of the other.
class PicksRemainingValueDisplay : public Component,
                                   public virtual IPicksRemainingListener,
                                   public virtual IPicksPerCycleListener {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(showZeroRemaining, picksRemainingTextAreas, totalPicksPerCycleTextAreas));
  }

  void UpdatePicksRemaining(int picksRemaining) override;
  void UpdatePicksPerCycle(int picksPerCycle) override;

  bool showZeroRemaining = false;  // else the last text stays
  std::vector<Ref<Label>> picksRemainingTextAreas, totalPicksPerCycleTextAreas;
};

// "1 pick left", "2 picks left".
class PluralPicksRemainingTextDisplay : public Component, public virtual IPicksRemainingListener {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(singularText, pluralText, picksRemainingParameter, textAreas));
  }

  void UpdatePicksRemaining(int picksRemaining) override;

  std::string singularText, pluralText;
  // Replaced wherever it occurs in the chosen text. When empty, the text is written as it stands,
  // without a number.
  std::string picksRemainingParameter = "{0}";
  std::vector<Ref<Label>> textAreas;
};

// What the picks have won together.
class WinAmountTextDisplay : public Component, public virtual ITotalPickWinDataListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(textAreas, abbreviate, useFormattedString, useCommas)); }

  void UpdateTotalPickWin(std::int64_t win) override { Write(win); }

  std::vector<Ref<Label>> textAreas;
  bool abbreviate = false;
  bool useFormattedString = false;  // the first text says where the number goes
  bool useCommas = true;

 protected:
  void Write(std::int64_t win);

 private:
  // Kept from the first write on, since that write replaces the labels' own texts and later ones
  // still need the pattern.
  std::string defaultString;
};

// Several wins told before its turn leave only the last to be shown. If none has been told, it
// writes 0.
class DelayedWinAmountTextDisplay : public WinAmountTextDisplay, public virtual IDelayElement {
 public:
  void UpdateTotalPickWin(std::int64_t win) override { savedWinAmount = win; }
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

 private:
  std::int64_t savedWinAmount = 0;
  DelayCallback waiting;
};

// Cleanup snaps the meters to 0 whatever snapValue says, so they don't visibly count down and the
// next win starts from 0.
class WinAmountRollupDisplay : public Component, public virtual ITotalPickWinDataListener, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(snapValue, meters)); }

  void UpdateTotalPickWin(std::int64_t win) override { SetMeterValue(win, snapValue); }
  void Cleanup() override { SetMeterValue(0, true); }

  bool snapValue = false;
  std::vector<Ref<MeterBase>> meters;

 protected:
  virtual void SetMeterValue(std::int64_t value, bool snap);
};

// Overrides only the arrival of the win; the inherited Cleanup still resets the meters at once,
// without waiting for a flow.
class DelayedWinAmountRollupDisplay : public WinAmountRollupDisplay, public virtual IDelayElement {
 public:
  void UpdateTotalPickWin(std::int64_t win) override { totalWin = win; }
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

 private:
  std::int64_t totalWin = 0;
  DelayCallback waiting;
};

}  // namespace Games::Shared
