#pragma once

#include "games/bonuses/picks/cycles/PickListeners.h"
#include "games/bonuses/picks/reveals/Catches.h"

// What the buckets of a kitchen hold, and who wants to know of it.
namespace Games::Shared {

// Something in a bucket that is no coins. The server counts them down from -1, in this order.
enum class BucketSubBonus { PlayAgain, ShrimpShack, GrabCrab, GoneFishing };

// What can be won there, and how far the player has come with it.
struct SubBonusPickData {
  SubBonusPickData(std::vector<std::int64_t> values, int picksToMake)
      : PickValues(std::move(values)), PicksToMake(picksToMake) {}

  std::int64_t GetPresentingWin() const { return SumOf(std::min(PicksPresented, PicksToMake)); }
  std::int64_t GetTotalWin() const { return SumOf(PicksToMake); }
  // What the last pick has brought.
  std::int64_t GetCurrentPickAmount() const;

  std::vector<std::int64_t> PickValues;  // in the order in which his picks find them, and then what he misses
  int PicksToMake = 0;
  std::vector<int> PicksMade;
  int PicksPresented = 0;

 private:
  std::int64_t SumOf(int picks) const;
};

struct SubBonusData {
  BucketSubBonus Bonus = BucketSubBonus::PlayAgain;
  Counted<SubBonusPickData> PickData = {};  // all who ask see the same picks; nothing where there are none to make
};

struct BucketBonusPickValueData {
  BucketBonusPickValueData(std::vector<std::int64_t> values, const Counted<SubBonusPickData>& subBonusPicks);

  std::int64_t GetPresentingWin() const;
  // Crabs are no coins: they multiply all that is won.
  int GetMultiplier() const;

  std::vector<std::int64_t> PickValues;  // coins, and below 0 what else there is
  std::optional<Shared::SubBonusData> SubBonusData;
  bool HasTrophy = false;
  int PicksPresented = 0;
};

// What comes out of a bucket next.
struct PresentingPick : Catch {
  std::optional<Shared::SubBonusData> SubBonusData = {};
  bool HasTrophy = false;
};

class ICurrentPresentingPickListener {
 public:
  virtual ~ICurrentPresentingPickListener() = default;
  virtual void UpdatePresentingPick(int pickPresentationIndex) = 0;
};

class IPickPresentationOrderListener {
 public:
  virtual ~IPickPresentationOrderListener() = default;
  virtual void UpdatePickPresentationOrder(const std::vector<PresentingPick>& picks) = 0;  // of this round
};

class ITotalPickMultiplierListener {
 public:
  virtual ~ITotalPickMultiplierListener() = default;
  virtual void UpdateTotalPickMultiplier(std::int64_t multiplier) = 0;
};

// The player is back. So much has come out by then; the last of it may not have been shown to its end.
class IPowerHitPresentingPickIndexListener {
 public:
  virtual ~IPowerHitPresentingPickIndexListener() = default;
  virtual void UpdatePowerHitPresentationIndex(int index, bool completed, std::optional<BucketSubBonus> subBonus) = 0;
};

// Whoever has to know what comes out right now.
class PresentingPickListener : public virtual ICurrentPresentingPickListener,
                               public virtual IPickPresentationOrderListener {
 public:
  void UpdatePresentingPick(int index) override { currentPick = index; }
  void UpdatePickPresentationOrder(const std::vector<PresentingPick>& picks) override { presentingPicks = picks; }

 protected:
  // Nullptr outside of the order.
  const PresentingPick* PickAt(int index) const {
    return index >= 0 && index < std::ssize(presentingPicks) ? &presentingPicks[index] : nullptr;
  }
  const PresentingPick* CurrentPick() const { return PickAt(currentPick); }
  bool Brings(const PresentingPick* pick, BucketSubBonus bonus) const {
    return pick && pick->SubBonusData && pick->SubBonusData->Bonus == bonus;
  }

  std::vector<PresentingPick> presentingPicks;
  int currentPick = -1;
};

}  // namespace Games::Shared
