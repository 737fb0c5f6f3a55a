#pragma once

#include "games/core/media/AudioHolder.h"
#include "games/core/media/sprites/SpriteSequence.h"

namespace Games::Shared {

// Dresses an extension in the art of a game. On both sides a mapping lists assets and the components that show them,
// under the same ids; copying gives each component of the extension what the game has for it.
class IAssetMapping {
 public:
  virtual ~IAssetMapping() = default;

  // Does nothing when that is of another kind, or stands on an object of another name.
  virtual void CopyTo(IAssetMapping& copyTo) = 0;
  // Takes the assets out of the components again.
  virtual void RemoveAssets() = 0;
  // Forgets the components.
  virtual void RemoveComponents() = 0;
};

class AssetMappingBase : public Component, public virtual IAssetMapping {
 public:
  struct AssetMap {
    std::string assetId;
  };
};

// What all kinds have in common. A map knows how its assets get into its components.
template <class Map>
class AssetMappingOf : public AssetMappingBase {
 public:
  using Item = typename Map::Item;

  void CopyTo(IAssetMapping& copyTo) override;
  void RemoveAssets() override {
    for (Map& map : maps) map.RemoveAssets();
  }
  void RemoveComponents() override {
    for (Map& map : maps) map.RemoveComponents();
  }

  // Lists a component with what it shows now. Does nothing when it is listed already.
  void AddNewMap(Item& item);
  // The name of the component's object, with those of the objects above it as far as it takes to be the only one.
  std::string GenerateAssetName(const Item& item) const;

  std::vector<Map> maps;

 private:
  Map* Find(const std::string& assetId) {
    const auto found = std::find_if(maps.begin(), maps.end(), [&](const Map& map) { return map.assetId == assetId; });
    return found == maps.end() ? nullptr : &*found;
  }
};

struct AudioAssetMap : AssetMappingBase::AssetMap {
  using Item = AudioHolder;
  static constexpr bool tellsOfMissingPartner = false;
  void Describe(Fields& fields) { fields(NAMED(assetId, audioHolder, audioClip)); }

  bool Lists(const Item& holder) const { return audioHolder.Get() == &holder; }
  bool TakeIn(Item&) { return false; }
  void Begin(Item& holder);
  bool HasAssets() const { return true; }
  void GiveTo(AudioAssetMap& map) const;
  void RemoveAssets();
  void RemoveComponents() { audioHolder = {}; }

  Ref<AudioHolder> audioHolder;
  Ref<AudioClip> audioClip;
};

struct SpriteAssetMap : AssetMappingBase::AssetMap {
  using Item = SpriteRenderer;
  static constexpr bool tellsOfMissingPartner = true;
  void Describe(Fields& fields) { fields(NAMED(assetId, sprite, spriteRenderers)); }

  bool Lists(const Item& renderer) const;
  bool TakeIn(Item& renderer);  // one that shows the same picture
  void Begin(Item& renderer);
  bool HasAssets() const { return bool(sprite); }
  void GiveTo(SpriteAssetMap& map) const { map.Show(sprite); }
  void RemoveAssets() { Show({}); }
  void RemoveComponents() { spriteRenderers.clear(); }

  Ref<Sprite> sprite;
  std::vector<Ref<SpriteRenderer>> spriteRenderers;

 private:
  void Show(Ref<Sprite> picture);
};

struct SpriteSequenceAssetMap : AssetMappingBase::AssetMap {
  using Item = SpriteSequence;
  static constexpr bool tellsOfMissingPartner = true;
  void Describe(Fields& fields) { fields(NAMED(assetId, spriteSequences, sprites)); }

  bool Lists(const Item& sequence) const;
  bool TakeIn(Item&) { return false; }
  void Begin(Item& sequence);
  bool HasAssets() const { return !sprites.empty(); }
  void GiveTo(SpriteSequenceAssetMap& map) const;
  void RemoveAssets();
  void RemoveComponents() { spriteSequences.clear(); }

  std::vector<Ref<SpriteSequence>> spriteSequences;
  std::vector<Ref<Sprite>> sprites;
};

struct AnimationAssetMap : AssetMappingBase::AssetMap {
  using Item = ClipPlayer;
  static constexpr bool tellsOfMissingPartner = false;
  void Describe(Fields& fields) { fields(NAMED(assetId, animationComponents, animationClips)); }

  bool Lists(const Item& player) const;
  bool TakeIn(Item&) { return false; }
  void Begin(Item& player);
  bool HasAssets() const { return true; }
  void GiveTo(AnimationAssetMap& map) const;
  void RemoveAssets();
  void RemoveComponents() { animationComponents.clear(); }

  std::vector<Ref<ClipPlayer>> animationComponents;
  std::vector<Ref<Clip>> animationClips;
};

class AudioMapping : public AssetMappingOf<AudioAssetMap> {
 public:
  void Describe(Fields& fields) override { fields("audioMaps", maps); }
};

class SpriteMapping : public AssetMappingOf<SpriteAssetMap> {
 public:
  void Describe(Fields& fields) override { fields("assetMaps", maps); }
};

class SpriteSequenceMapping : public AssetMappingOf<SpriteSequenceAssetMap> {
 public:
  void Describe(Fields& fields) override { fields("assetMaps", maps); }
};

class AnimationMapping : public AssetMappingOf<AnimationAssetMap> {
 public:
  void Describe(Fields& fields) override { fields("animationMaps", maps); }
};

}  // namespace Games::Shared
