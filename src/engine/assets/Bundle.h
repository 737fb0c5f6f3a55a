#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Asset.h"
#include "engine/objects/Owned.h"
#include "engine/objects/Ref.h"

namespace Engine {

class SceneObject;

// A part of the content that is loaded and unloaded as one: "casino_tophud", a game. Its files are known by their names
// without folder and ending:
//
//   TopHud.prefab.json     a template of scene objects
//   BaseGame.scene.json    a scene
//   coin.svg, click.ogg    pictures, sounds and other assets
//
// Everything is read when it is first asked for.
class Bundle final : public Object {
 public:
  using Files = std::map<std::string, std::string_view, std::less<>>;
  // The memory behind the files is kept as long as the bundle.
  Bundle(std::string name, Files files, std::shared_ptr<const void> memory = nullptr);
  ~Bundle() override;

  const std::string& Name() const { return name; }
  // Whether it has anything of that name. Names may carry ".prefab" or ".asset".
  bool Contains(std::string_view assetName) const;

  // A template, to be copied into a scene. Empty when there is none.
  Ref<SceneObject> Template(std::string_view templateName) const;
  // Any other asset that is a T. Empty when there is none.
  template <class T>
  Ref<T> Get(std::string_view assetName) const {
    return dynamic_cast<T*>(Find(assetName, [](Object& found) { return dynamic_cast<T*>(&found) != nullptr; }));
  }

  // Looks in all loaded bundles: "casino_shared_sprites/coin", or "coin" in the given one.
  static Object* Find(std::string_view path, const Bundle* home, bool (*fits)(Object&));
  // A template as it is written, for content that begins with it.
  static std::optional<AssetFile> TemplateFile(std::string_view path, const Bundle* home);
  static const Bundle* Loaded(std::string_view name);
  // Whether any loaded bundle has that scene.
  static bool HasScene(std::string_view sceneName);
  static void LoadScene(std::string_view sceneName, SceneObject& into);

 private:
  struct Entry;

  Object* Find(std::string_view assetName, bool (*fits)(Object&)) const;
  Object* Read(Entry& entry) const;
  const Entry* Scene(std::string_view sceneName) const;

  std::string name;
  std::shared_ptr<const void> memory;
  std::multimap<std::string, std::unique_ptr<Entry>, std::less<>> entries;
};

}  // namespace Engine
