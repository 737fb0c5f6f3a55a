#pragma once

#include "GenericDataForwarder.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Writes values of the last reply into texts: the number of free games, the coins of a bonus.
class DelayedSetValues : public Step {
 public:
  class TextAndValue {
   public:
    virtual ~TextAndValue() = default;
    void Describe(Fields& fields);
    // Leaves the texts alone while there is no such value.
    virtual void SetText() const;

    Ref<Label> OBSOLETE_textComponent;  // one more, in older scenes
    int abbreviateDigitThreshold = -1;  // numbers below it are written in full; below 0 all are
    Ref<GenericDataForwarderBase> dataForwarder;
    std::string genericDataName;
    std::vector<Ref<Label>> textComponents;
    std::string preFixString;
    std::string postFixString;
  };

  void Describe(Fields& fields) override { fields(NAMED(textAndValues)); }

  std::vector<TextAndValue> textAndValues;

 protected:
  void Perform() override;
};

// Writes what the spin has won in all.
class DelayedSetWinValue final : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  // Forgets the win. The labels keep what they show.
  void Cleanup() override { winText.clear(); }

  Ref<IDataReceived<std::int64_t>> _winSender;
  std::string numberFormat = "0.#";
  std::string textFormat = "{0}";
  bool abbreviate = true;
  bool shortenIdentifier = false;
  bool round = false;
  std::vector<Ref<Label>> textComponents;

 protected:
  void OnCreated() override;
  void Perform() override { Finish(); }
  void Rest() override;

 private:
  void WinReceived(std::int64_t win);

  std::string winText;
};

}  // namespace Games::Shared
