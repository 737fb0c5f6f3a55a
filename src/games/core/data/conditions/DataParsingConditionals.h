#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/conditions/IDataParsingConditional.h"

// Conditions that read the reply before anything of it is forwarded.
namespace Games::Shared {

class DataParsingConditionalBase : public ConditionalBase, public virtual IDataParsingConditional {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dataPaths)); }

  std::vector<std::string> DataPaths() const override { return dataPaths; }

  std::vector<std::string> dataPaths;
};

// Passes when the reply has anything at one of the paths, or nothing at any of them.
class DataExistsParsingConditional : public DataParsingConditionalBase {
 public:
  void Describe(Fields& fields) override;

  void ParseData(const std::vector<INetworkData>& data) override;

  bool checkExists = true;
};

// Compares a text of the reply; the first path that has one counts.
class StringParsingConditional : public DataParsingConditionalBase {
 public:
  void Describe(Fields& fields) override;

  void ParseData(const std::vector<INetworkData>& data) override;

  std::vector<std::string> comparedStrings;
  bool findMatch = true;  // else it passes for all other texts
  bool passIfNullData = false;
};

// Passes when the reply says true there, or false.
class BooleanParsingConditional : public Component, public virtual IDataParsingConditional {
 public:
  void Describe(Fields& fields) override { fields(NAMED(BooleanDataPath, isTrue)); }

  bool Passes() const override { return passes; }
  std::vector<std::string> DataPaths() const override;
  void ParseData(const std::vector<INetworkData>& data) override;

  std::string BooleanDataPath;
  bool isTrue = false;

 private:
  bool passes = false;
};

// Passes when a spin was played at one of the places, or leads there.
class DataParsingGameLocationConditional : public Component, public virtual IDataParsingConditional {
 public:
  void Describe(Fields& fields) override;

  bool Passes() const override { return passes; }
  std::vector<std::string> DataPaths() const override;
  void ParseData(const std::vector<INetworkData>& data) override;

  bool useSceneName = false;  // the names of scenes, not those of locations
  bool useCurrentLocation = true;
  bool useNextLocation = true;
  bool useMachineState = false;                  // where an unfinished feature stands
  std::vector<std::string> applicableLocations;  // by scenes, without any: the one to which the condition belongs

 protected:
  void OnCreated() override;

 private:
  bool passes = false;
};

}  // namespace Games::Shared
