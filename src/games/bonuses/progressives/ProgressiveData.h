#pragma once

#include "integration/progressives/IProgressiveManager.h"

namespace Vorq::Progressives {

using namespace Integration::ProgressiveInterface;

struct ProgressiveAmount {
  std::int64_t value = 0;
  float growthPerSecond = 0;
  friend bool operator==(const ProgressiveAmount&, const ProgressiveAmount&) = default;
};

// One jackpot at one bet stop: what it holds now, and the meters that show it. All times are real seconds.
class ProgressiveDataBase : public Object {
 public:
  ProgressiveDataBase() = default;
  ProgressiveDataBase(std::string gameName, int betStopIndex, ProgressiveTriggerType triggerType)
      : gameName(std::move(gameName)), betStopIndex(betStopIndex), triggerType(triggerType) {}

  // The lowest bet stops from which on the jackpots of each game can be won.
  using MinBetIndices = std::map<std::string, int>;
  static inline std::map<ProgressiveTriggerType, MinBetIndices> minBetIndices;

  virtual void AddProgressiveMeter(const Ref<IProgressiveMeter>& meter, bool setMeterValue);
  virtual bool RemoveProgressiveMeter(const Ref<IProgressiveMeter>& meter);
  virtual void AddAvailabilityListener(const Ref<IProgressiveAvailability>& listener);
  virtual bool RemoveAvailabilityListener(const Ref<IProgressiveAvailability>& listener);
  virtual bool HasProgressiveItemsToUpdate() const { return !meters.empty() || !listeners.empty(); }

  // The server has said what it holds.
  virtual void UpdateReceived(ProgressiveAmount amount);
  // It has started again at that time. Its meters jump there.
  virtual void ResetReceived(ProgressiveAmount amount, double resetTime);
  float UpdateGrowthPerSecond() const { return updateAmount.growthPerSecond; }
  // The player has another bet.
  virtual void SignalBetChanged() {}

  virtual std::int64_t GetCurrentValue();
  // Tells meters and listeners what has changed.
  virtual void UpdateMeters();

 protected:
  // Brings currentAmount up to date.
  virtual void RecalculateCurrentAmount(double) {}
  virtual std::int64_t KnownFinalAmount() const { return -1; }

  std::vector<Ref<IProgressiveMeter>> meters;
  std::vector<Ref<IProgressiveAvailability>> listeners;
  ProgressiveAmount updateAmount, currentAmount;  // as the server said, and now
  double updateTime = 0;                          // since which it has grown
  bool currentValueSet = false;                   // the meters jump to it

 private:
  bool IsAvailable() const;

  std::string gameName;
  int betStopIndex = 0;
  ProgressiveTriggerType triggerType = ProgressiveTriggerType::GameTriggered;
  ProgressiveAmount toldAmount;
  std::optional<bool> toldAvailability;
};

// All players fill it, so it grows all the time.
class LinkedProgressiveData : public ProgressiveDataBase {
 public:
  using ProgressiveDataBase::ProgressiveDataBase;

 protected:
  void RecalculateCurrentAmount(double now) override;
};

// Only the player fills it. When he has, it rolls to what it holds now.
class PersonalProgressiveData : public ProgressiveDataBase {
 public:
  PersonalProgressiveData(std::string gameName, int betStopIndex, ProgressiveTriggerType triggerType, bool isOverlay)
      : ProgressiveDataBase(std::move(gameName), betStopIndex, triggerType), isOverlay(isOverlay) {}

  void UpdateReceived(ProgressiveAmount amount) override;
  void ResetReceived(ProgressiveAmount amount, double resetTime) override;
  void SignalBetChanged() override;

 protected:
  void RecalculateCurrentAmount(double now) override;
  std::int64_t KnownFinalAmount() const override { return updateAmount.value; }

 private:
  static constexpr double rollupDuration = 3;
  std::int64_t previousValue = 0;
  bool isKnown = false;
  bool isRolling = false;
  bool isOverlay;  // on the reels, where it rolls on while the bet changes
};

// Stands for the jackpot at the player's bet, or at the highest one, whichever that is. Its meters go along when it
// changes.
class ProgressiveReferenceData : public ProgressiveDataBase {
 public:
  void UpdateReferencedProgressives(ProgressiveDataBase& newReferencedProgressive);

  void AddProgressiveMeter(const Ref<IProgressiveMeter>& meter, bool setMeterValue) override;
  bool RemoveProgressiveMeter(const Ref<IProgressiveMeter>& meter) override;
  void AddAvailabilityListener(const Ref<IProgressiveAvailability>& listener) override;
  bool RemoveAvailabilityListener(const Ref<IProgressiveAvailability>& listener) override;
  void UpdateReceived(ProgressiveAmount) override {}
  void ResetReceived(ProgressiveAmount, double) override {}
  std::int64_t GetCurrentValue() override { return referenced ? referenced->GetCurrentValue() : 0; }
  void UpdateMeters() override {
    if (referenced) referenced->UpdateMeters();
  }

 private:
  Ref<ProgressiveDataBase> referenced;
};

}  // namespace Vorq::Progressives
