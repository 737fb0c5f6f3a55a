#include "Settings.h"

#include <rapidjson/document.h>
#include <rapidjson/writer.h>

#include <algorithm>
#include <map>
#include <stdexcept>

#include "Folders.h"
#include "platform/Files.h"
#include "platform/Log.h"
#include "platform/device/Device.h"

namespace Platform {

namespace {

struct SettingsFile {
  const char* name;
  void (*write)(const std::filesystem::path& path, std::string_view bytes);
  std::map<std::string, Settings::Value> values = {};
  bool isChanged = false;
};
SettingsFile ordinary{"settings.json", &WriteFile};
SettingsFile secret{"login.json", &WriteSecretFile};

SettingsFile& FileOf(const std::string& name) {
  return name == "PreviousSessionToken" ? secret : ordinary;  // it logs in without a password
}

template <class T>
T Get(const std::string& name, const T& otherwise) {
  const auto& values = FileOf(name).values;
  const auto found = values.find(name);
  const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
  return value ? *value : otherwise;
}

std::map<std::string, Settings::Value> ValuesIn(const std::string& json) {
  rapidjson::Document document;
  if (document.Parse<rapidjson::kParseNanAndInfFlag>(json.c_str()).HasParseError() || !document.IsObject()) {
    throw std::runtime_error("a file of settings is damaged");
  }
  std::map<std::string, Settings::Value> values;
  for (const auto& [name, value] : document.GetObject()) {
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
    if (const float* number = std::get_if<float>(&value)) writer.Double(*number);
    if (const std::string* text = std::get_if<std::string>(&value)) {
      writer.String(text->data(), static_cast<rapidjson::SizeType>(text->size()));
    }
  }
  writer.EndObject();
  return json.GetString();
}

void Load(SettingsFile& file) {
  file.values.clear();
  file.isChanged = false;
  if (Folders::data.empty() || !std::filesystem::exists(Folders::data / file.name)) return;
  try {
    file.values = ValuesIn(ReadFile(Folders::data / file.name));
  } catch (const std::exception& fault) {
    Log::Warning(fault.what());
  }
}

void Save(SettingsFile& file) {
  if (!file.isChanged || Folders::data.empty()) return;
  try {
    file.write(Folders::data / file.name, JsonOf(file.values));
    file.isChanged = false;
  } catch (const std::exception& fault) {
    Log::Warning(fault.what());
  }
}

}  // namespace

bool Settings::Has(const std::string& name) { return FileOf(name).values.contains(name); }
int Settings::GetInt(const std::string& name, int otherwise) { return Get(name, otherwise); }
float Settings::GetFloat(const std::string& name, float otherwise) { return Get(name, otherwise); }
std::string Settings::GetText(const std::string& name, const std::string& otherwise) { return Get(name, otherwise); }

void Settings::Set(const std::string& name, Value value) {
  SettingsFile& file = FileOf(name);
  const auto [place, isNew] = file.values.try_emplace(name, value);
  file.isChanged |= isNew || place->second != value;
  place->second = std::move(value);
}

void Settings::Delete(const std::string& name) {
  SettingsFile& file = FileOf(name);
  file.isChanged |= file.values.erase(name) > 0;
}

void Settings::Load() {
  static const Notice<bool>::Listener savesInTime{Device::Paused, [](bool) { Save(); }};
  Platform::Load(ordinary);
  Platform::Load(secret);
}

void Settings::Save() {
  Platform::Save(ordinary);
  Platform::Save(secret);
}

}  // namespace Platform
