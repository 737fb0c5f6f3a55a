#pragma once

#include "BartoLindleBonusData.h"
#include "engine/text/Label.h"
#include "games/core/steps/Step.h"

// What the shop has in writing.
namespace Games::BartoLindle {

// While the player may pick, he is asked to, and reads in between what his things are worth before they multiply.
class BartoLindleMeterIdle : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  std::int64_t GetTotalWinMeterAmount() const;
  void SetTotalWinMeter(std::int64_t winAmount);
  void SetPickNagText() { Show(pickAnItemText); }

  Ref<Label> messageText;
  Ref<BartoLindleBonusDataForwarder> dataForwarder;
  Ref<BartoLindlePickInfo> pickInfo;
  float flashRate = 0.5f;
  float idleBeforeFlash = 5;
  std::string pickAnItemText = "PICK AN ITEM";

 protected:
  void Perform() override { Finish(); }
  void Rest() override;  // it goes on until it is cleaned up

 private:
  void Show(const std::string& text);
  Routine Flash();
};

// What each thing is worth, and how many picks are left.
class BartoLindleTextController : public Component, public virtual IAllDataForwardedListener {
 public:
  struct PickTextAreas {
    void Describe(Fields& fields) { fields(NAMED(textAreas)); }
    void SetText(const std::string& text) const;

    std::vector<Ref<Label>> textAreas;
  };

  void Describe(Fields& fields) override { fields(NAMED(dataForwarder, pickNames, picksRemainingText, pickTextAreas)); }
  void AllDataForwarded(const std::string& command) override;

  Ref<BartoLindleBonusDataForwarder> dataForwarder;
  Ref<BartoLindlePickInfo> pickNames;
  Ref<Label> picksRemainingText;
  std::vector<PickTextAreas> pickTextAreas;

 private:
  void SetText(int pickIndex, const std::string& text) const;
};

// The bill: a line for each thing.
class BartoLindleSummaryScreen : public Component, public virtual IAllDataForwardedListener {
 public:
  struct SummaryComponent {
    void Describe(Fields& fields) { fields(NAMED(parentObject, pickSymbolObjects, amountTextArea, nameTextArea)); }
    void Enable(bool enable) const { parentObject->SetActive(enable); }
    void SetValues(int pickIndex, const std::string& name, const std::string& amount) const;

    Ref<SceneObject> parentObject;
    std::vector<Ref<SceneObject>> pickSymbolObjects;
    Ref<Label> amountTextArea, nameTextArea;
  };

  void Describe(Fields& fields) override { fields(NAMED(dataForwarder, totalWinText, pickNames, summaryComponents)); }
  void AllDataForwarded(const std::string& command) override;

  Ref<BartoLindleBonusDataForwarder> dataForwarder;
  Ref<Label> totalWinText;
  Ref<BartoLindlePickInfo> pickNames;
  std::vector<SummaryComponent> summaryComponents;

 private:
  std::string TextOf(int pickIndex) const;
};

// In the end everybody sees what was a real Barto Lindle, and what the player has left there.
class DelayedBartoLindleSummaryTextSetup : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  std::vector<Ref<SceneObject>> bartoLindleTextObjects, dimAmountTextObjects;  // by the thing
  Ref<Label> meterText;
  Ref<BartoLindlePickInfo> pickInfo;
  Ref<BartoLindleBonusDataForwarder> pickDataForwarder;

 protected:
  void Perform() override { Finish(); }
  void Rest() override;
};

}  // namespace Games::BartoLindle
