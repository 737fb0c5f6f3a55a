#include "Bundle.h"

#include <algorithm>

#include "engine/scenes/SceneObject.h"
#include "platform/Log.h"

namespace Engine {

static constexpr std::string_view templateEnding = ".prefab.json";
static constexpr std::string_view sceneEnding = ".scene.json";

struct Bundle::Entry {
  std::string file;
  std::string_view ending;
  std::string_view bytes;
  bool isReading = false;
  bool wasRead = false;
  std::unique_ptr<Object> object;
};

static std::vector<const Bundle*>& LoadedBundles() {
  static std::vector<const Bundle*> bundles;
  return bundles;
}

Bundle::Bundle(std::string name, Files files, std::shared_ptr<const void> memory)
    : name(std::move(name)), memory(std::move(memory)) {
  // A template may ask for a picture or an animator of its own name, which are therefore found before it.
  for (const bool areTemplates : {false, true}) {
    for (const auto& [path, bytes] : files) {
      if (path.ends_with(templateEnding) != areTemplates) continue;
      const std::string file = path.substr(path.rfind('/') + 1);
      const size_t dot = std::min(file.find('.'), file.size());
      auto entry = std::make_unique<Entry>();
      entry->file = path;
      entry->ending = std::string_view(entry->file).substr(path.size() - (file.size() - dot));
      entry->bytes = bytes;
      entries.emplace(file.substr(0, dot), std::move(entry));
    }
  }
  LoadedBundles().push_back(this);
}

Bundle::~Bundle() { std::erase(LoadedBundles(), this); }

static std::string_view WithoutEnding(std::string_view name) {
  for (const std::string_view ending : {".prefab", ".asset"}) {
    if (name.ends_with(ending)) return name.substr(0, name.size() - ending.size());
  }
  return name;
}

bool Bundle::Contains(std::string_view assetName) const { return entries.contains(WithoutEnding(assetName)); }

Ref<SceneObject> Bundle::Template(std::string_view templateName) const { return Get<SceneObject>(templateName); }

Object* Bundle::Find(std::string_view assetName, bool (*fits)(Object&)) const {
  const auto [first, last] = entries.equal_range(WithoutEnding(assetName));
  for (auto each = first; each != last; ++each) {
    Object* object = Read(*each->second);
    if (object && fits(*object)) return object;
  }
  return nullptr;
}

Object* Bundle::Read(Entry& entry) const {
  if (entry.wasRead || entry.ending == sceneEnding) return entry.object.get();
  const AssetFile file{name + "/" + entry.file, entry.bytes, this};
  const size_t start = entry.file.rfind('/') + 1;
  const std::string ownName = entry.file.substr(start, entry.file.size() - entry.ending.size() - start);
  if (std::exchange(entry.isReading, true)) {
    Platform::Log::Error(file.name + " is part of itself");
    return nullptr;
  }
  try {
    if (entry.ending == templateEnding) {
      auto object = std::make_unique<SceneObject>(ownName);
      SceneLoader(this, file.name).Load(*object, entry.bytes);
      entry.object = std::move(object);
    } else if (const AssetClass::Read read = AssetClass::Find(entry.ending)) {
      auto asset = read(file);
      if (asset) asset->name = ownName;
      entry.object = std::move(asset);
    }
  } catch (const std::exception& failure) {
    Platform::Log::Error(file.name + " cannot be read: " + failure.what());
  }
  entry.wasRead = true;
  return entry.object.get();
}

const Bundle* Bundle::Loaded(std::string_view name) {
  const auto found = std::find_if(LoadedBundles().begin(), LoadedBundles().end(),
                                  [&](const Bundle* bundle) { return bundle->name == name; });
  return found == LoadedBundles().end() ? nullptr : *found;
}

// Takes the bundle off a path that names one.
static const Bundle* TakeBundle(std::string_view& path, const Bundle* home) {
  const size_t slash = path.find('/');
  if (slash != path.npos) home = Bundle::Loaded(path.substr(0, slash));
  path.remove_prefix(slash + 1);
  return home;
}

Object* Bundle::Find(std::string_view path, const Bundle* home, bool (*fits)(Object&)) {
  const Bundle* const bundle = TakeBundle(path, home);
  return bundle ? bundle->Find(path, fits) : nullptr;
}

std::optional<AssetFile> Bundle::TemplateFile(std::string_view path, const Bundle* home) {
  const Bundle* const bundle = TakeBundle(path, home);
  if (!bundle) return std::nullopt;
  const auto [first, last] = bundle->entries.equal_range(WithoutEnding(path));
  const auto found = std::find_if(first, last, [](const auto& each) { return each.second->ending == templateEnding; });
  if (found == last) return std::nullopt;
  return AssetFile{bundle->name + "/" + found->second->file, found->second->bytes, bundle};
}

const Bundle::Entry* Bundle::Scene(std::string_view sceneName) const {
  const auto [first, last] = entries.equal_range(sceneName);
  const auto found = std::find_if(first, last, [](const auto& each) { return each.second->ending == sceneEnding; });
  return found == last ? nullptr : found->second.get();
}

bool Bundle::HasScene(std::string_view sceneName) {
  return std::any_of(LoadedBundles().begin(), LoadedBundles().end(),
                     [&](const Bundle* bundle) { return bundle->Scene(sceneName) != nullptr; });
}

void Bundle::LoadScene(std::string_view sceneName, SceneObject& into) {
  for (const Bundle* bundle : LoadedBundles()) {
    const Entry* scene = bundle->Scene(sceneName);
    if (scene) return into.Load(scene->bytes, bundle, bundle->name + "/" + scene->file);
  }
}

}  // namespace Engine
