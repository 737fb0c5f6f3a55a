/*
 * Writes the lines of the testers' panel from the debug model. SetDebugItem asks the subclass for
 * its values and puts them into the subclass's pattern behind the red label. A line that changes
 * all the time is held back by a countdown and by a comparison with what was written last; the
 * others are rewritten at each call.
 */
#include "DebugItems.h"

#include "engine/text/Format.h"

namespace Vorq::Casino::Debug {

static const Registered<DebugAssetQuality> registeredDebugAssetQuality;
static const Registered<DebugClientBuild> registeredDebugClientBuild;
static const Registered<DebugClientVersion> registeredDebugClientVersion;
static const Registered<DebugCompressionSettings> registeredDebugCompressionSettings;
static const Registered<DebugEnvironment> registeredDebugEnvironment;
static const Registered<DebugServerBuild> registeredDebugServerBuild;
static const Registered<DebugFrameRate> registeredDebugFrameRate;
static const Registered<DebugMemory> registeredDebugMemory;

void DebugItem::Describe(Fields& fields) {
  fields("InitialValueString, Label, RefreshInterval, TextField", initialValueString, label, refreshInterval,
         textField);
}

std::string DebugItem::GetLabel() const { return ReplaceAll("<color=#ff0000>%DT%</color>", "%DT%", label); }

// With an interval of 3, calls 1, 4 and 7 return true: the counter starts at 0, so the first call
// sets it to 3.
bool DebugItem::CanRefreshValue() {
  if (refreshInterval < 1) return true;
  if (--counter >= 1) return false;
  counter = refreshInterval;
  return true;
}

void DebugItem::SetDebugItem(const Ref<IDebugInfoModel>& model) {
  if (!model || !textField || (ChangesAllTheTime() && !CanRefreshValue())) return;
  const Values values = ValuesOf(*model);
  // A frame rate of 0 is none yet.
  const bool isNew = written.empty() ? values != Values{"0"} : values != written;
  if (ChangesAllTheTime() && !isNew) return;
  written = values;
  std::string text = Pattern();
  for (size_t i = 0; i < values.size(); ++i) {
    // A single value replaces "%DT%"; placeholders are numbered from 1 otherwise.
    text = ReplaceAll(text, values.size() == 1 ? "%DT%" : "%DT" + std::to_string(i + 1) + "%", values[i]);
  }
  textField->SetText(GetLabel() + text);
}

}  // namespace Vorq::Casino::Debug
