#pragma once

#include "casino/model/features/IDebugInfoModel.h"
#include "foundation/texts/TextFieldWrapper.h"

namespace Vorq::Casino::Debug {

// A line of the testers' panel: what it is called, in red, and a figure.
class DebugItem : public Component {
 public:
  void Describe(Fields& fields) override;

  void SetDebugItem(const Ref<IDebugInfoModel>& model);

 protected:
  using Values = std::vector<std::string>;
  virtual Values ValuesOf(IDebugInfoModel& model) const = 0;
  virtual std::string Pattern() const { return initialValueString; }
  // One that changes all the time is written only when it has, and only now and then.
  virtual bool ChangesAllTheTime() const { return false; }

 private:
  std::string GetLabel() const;
  // True the first time, and then every so many times.
  bool CanRefreshValue();

  std::string initialValueString = "%DT%";  // "%DT1%" and "%DT2%" where there are two values
  std::string label;
  int refreshInterval = 0;  // in frames, for what changes all the time
  Ref<Foundation::TextFieldWrapper> textField;
  int counter = 0;
  Values written;
};

struct DebugAssetQuality final : DebugItem {
  Values ValuesOf(IDebugInfoModel& model) const override { return {model.AssetResolution()}; }
};
struct DebugClientBuild final : DebugItem {
  Values ValuesOf(IDebugInfoModel& model) const override { return {model.ClientBuild()}; }
};
struct DebugClientVersion final : DebugItem {
  Values ValuesOf(IDebugInfoModel& model) const override { return {model.ClientVersion()}; }
};
struct DebugCompressionSettings final : DebugItem {
  Values ValuesOf(IDebugInfoModel& model) const override { return {model.CompressionSettings()}; }
  std::string Pattern() const override { return "%DT%"; }
};
struct DebugEnvironment final : DebugItem {
  Values ValuesOf(IDebugInfoModel& model) const override { return {model.Environment()}; }
};
struct DebugServerBuild final : DebugItem {
  Values ValuesOf(IDebugInfoModel& model) const override { return {model.ServerVersion()}; }
};
struct DebugFrameRate final : DebugItem {
  Values ValuesOf(IDebugInfoModel& model) const override { return {std::to_string(model.FrameRate())}; }
  bool ChangesAllTheTime() const override { return true; }
};
struct DebugMemory final : DebugItem {
  Values ValuesOf(IDebugInfoModel& model) const override {
    return {std::to_string(model.TotalUsedMemory()), std::to_string(model.AllocatedMemory())};
  }
  bool ChangesAllTheTime() const override { return true; }
};

}  // namespace Vorq::Casino::Debug
