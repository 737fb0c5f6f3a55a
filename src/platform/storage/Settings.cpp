/*
 * Keeps the settings in two maps in memory, each with a JSON file behind it, one of them sealed.
 * Getters and setters touch only the maps, and the name decides which one. Load replaces what the
 * maps hold, so it must come before the first Set; Save writes a map only if it has changed since
 * it was last loaded or written.
 */
#include "Settings.h"

#include <rapidjson/document.h>
#include <rapidjson/writer.h>

#include <map>

#include "KeptFile.h"
#include "Seal.h"
#include "platform/Log.h"
#include "platform/device/Device.h"

namespace Platform {

namespace {

struct SettingsFile {
  KeptFile file;
  bool isSealed;
  std::map<std::string, Settings::Value> values = {};
  bool isChanged = false;
};
// Only the file names are fixed here. The disk is not touched before Load, when the folder can be
// known.
SettingsFile ordinary{KeptFile("settings.json"), false};
SettingsFile secret{KeptFile("login"), true};

SettingsFile& FileOf(const std::string& name) {
  return name == "PreviousSessionToken" ? secret : ordinary;  // it logs in without a password
}

// A value of another type counts as missing: what was set as the int 1 gives GetFloat its default.
template <class T>
T Get(const std::string& name, const T& otherwise) {
  const auto& values = FileOf(name).values;
  const auto found = values.find(name);
  const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
  return value ? *value : otherwise;
}

std::map<std::string, Settings::Value> ValuesIn(const std::string& json) {
  std::map<std::string, Settings::Value> values;
  rapidjson::Document document;
  // The iterative parser needs no deeper stack for deeply nested input. NaN and infinity are
  // allowed because JsonOf may write them.
  if (document.Parse<rapidjson::kParseNanAndInfFlag | rapidjson::kParseIterativeFlag>(json.c_str()).HasParseError() ||
      !document.IsObject()) {
    // Empty text is no JSON either, but it is normal on a first start, so there is no warning.
    if (!json.empty()) Log::Warning("A file of settings is damaged.");
    return values;
  }
  for (const auto& [name, value] : document.GetObject()) {
    // Whatever is no int, double or string is passed over, as is 3000000000, which doesn't fit an
    // int. It is then missing from the next file written.
    if (value.IsInt()) values[name.GetString()] = value.GetInt();
    if (value.IsDouble()) values[name.GetString()] = static_cast<float>(value.GetDouble());
    if (value.IsString()) values[name.GetString()] = std::string(value.GetString(), value.GetStringLength());
  }
  return values;
}

std::string JsonOf(const std::map<std::string, Settings::Value>& values) {
  rapidjson::StringBuffer json;
  rapidjson::Writer<rapidjson::StringBuffer, rapidjson::UTF8<>, rapidjson::UTF8<>, rapidjson::CrtAllocator,
                    rapidjson::kWriteNanAndInfFlag>
      writer(json);
  writer.StartObject();
  for (const auto& [name, value] : values) {
    writer.Key(name.c_str());
    if (const int* number = std::get_if<int>(&value)) writer.Int(*number);
    // 2 is written as 2.0, so it comes back as a float and not as an int.
    if (const float* number = std::get_if<float>(&value)) writer.Double(*number);
    if (const std::string* text = std::get_if<std::string>(&value)) {
      // With its size, a text may contain zero characters and still come back whole.
      writer.String(text->data(), static_cast<rapidjson::SizeType>(text->size()));
    }
  }
  writer.EndObject();
  return json.GetString();
}

void Load(SettingsFile& settings) {
  const std::string text = settings.file.Read();
  settings.values = ValuesIn(settings.isSealed ? Unseal(text) : text);
  settings.isChanged = false;
}

void Save(SettingsFile& settings) {
  if (!settings.isChanged) return;
  const std::string text = JsonOf(settings.values);
  // After a failed write it still counts as changed, so the next Save tries again.
  settings.isChanged = !settings.file.Write(settings.isSealed ? Seal(text) : text);
}

}  // namespace

bool Settings::Has(const std::string& name) { return FileOf(name).values.contains(name); }
int Settings::GetInt(const std::string& name, int otherwise) { return Get(name, otherwise); }
float Settings::GetFloat(const std::string& name, float otherwise) { return Get(name, otherwise); }
std::string Settings::GetText(const std::string& name, const std::string& otherwise) { return Get(name, otherwise); }

void Settings::Set(const std::string& name, Value value) {
  SettingsFile& settings = FileOf(name);
  // Leaves a value that is already there alone, so the next line can compare old and new. Setting
  // 5 over 5 changes nothing and causes no write.
  const auto [place, isNew] = settings.values.try_emplace(name, value);
  settings.isChanged |= isNew || place->second != value;
  place->second = std::move(value);
}

void Settings::Delete(const std::string& name) {
  SettingsFile& settings = FileOf(name);
  settings.isChanged |= settings.values.erase(name) > 0;
}

void Settings::Load() {
  // Made once, however often Load is called. It saves on every such notice, whatever the bool
  // says.
  static const Notice<bool>::Listener savesInTime{Device::Paused, [](bool) { Save(); }};
  // Without the namespace, Load would mean this method.
  Platform::Load(ordinary);
  Platform::Load(secret);
}

void Settings::Save() {
  Platform::Save(ordinary);
  Platform::Save(secret);
}

}  // namespace Platform
