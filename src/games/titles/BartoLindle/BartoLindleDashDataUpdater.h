#pragma once

#include "games/core/dash/returns/BonusCompleteDashDataUpdater.h"

namespace Games::BartoLindle {

using namespace Shared;

// Tells the dash what the reels and their two bonuses have won. While the player picks the handy-man's tools, WIN is
// theirs alone; what the spin has won besides is added when he is done.
class BartoLindleDashDataUpdater : public BonusCompleteDashDataUpdater {
 public:
  void Describe(Fields& fields) override;

  void PreDataForwarded(const std::string& command) override;
  void AllDataForwarded(const std::string& command) override;

  std::string bartoLindleTriggerWinName = "B1";
  std::string handyManTriggerWinName = "B2";

 protected:
  void OnCreated() override;
  void ReturnFromFeature() override;
  std::string WonFeature() const override;

 private:
  bool IsTrigger(const std::string& win) const;

  std::set<std::string> toldOf;  // bonuses whose total has come with this reply
};

}  // namespace Games::BartoLindle
