#pragma once

#include "games/core/conditions/ComparisonTypes.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/ReplyValueForwarders.h"

// Conditions on what the replies say of player, jackpots and tests.
namespace Games::Shared {

class PlayerLevelConditional : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(playerLevelForwarder, levelToCompareTo, comparison)); }

  Ref<PlayerLevelDataForwarder> playerLevelForwarder;
  int levelToCompareTo = 0;
  ComparisonTypes comparison = ComparisonTypes::Equal;

 protected:
  void OnStarted() override;

 private:
  void LevelReceived(int level);
};

// Passes when the tester has asked for a certain outcome.
class CheatCondition : public ConditionalBase, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(cheatName, cheatNameForwarder)); }

  void Cleanup() override { SetPasses(false); }

  std::string cheatName;  // or a part of it
  Ref<CheatNameForwarder> cheatNameForwarder;

 protected:
  void OnStarted() override;

 private:
  void CheatNameReceived(const std::string& name) { SetPasses(name.find(cheatName) != name.npos); }
};

// Passes when a spin has won a level of a jackpot.
class ProgressiveWonCondition : public ConditionalBase,
                                public virtual IDataForwarderPathSettings,
                                public virtual IFailableDataForwarder {
 public:
  enum class ProgressiveTypes { Module, GameTriggered };  // a jackpot of the casino, or of the game

  void Describe(Fields& fields) override;

  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& data) override;
  void OnDataPathFailed(const std::string& command) override;

  ProgressiveTypes progressiveType = ProgressiveTypes::GameTriggered;
  std::string moduleName = "GMJ";
  int level = -1;  // a part of the level's name
  bool updateIfInactive = true;
};

// Passes when the server says so of the last spin in this scene: { "word": "Sneezes" } asks for
// "SpinResult": { "Sneezes": true }. What it doesn't mention isn't so. It hears of that by itself, wherever it stands.
class SpinSaysCondition : public ConditionalBase, public virtual IDataForwarderPathSettings {
 public:
  void Describe(Fields& fields) override { fields(NAMED(word)); }

  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& data) override;

  std::string word;
};

}  // namespace Games::Shared
