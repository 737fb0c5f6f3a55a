/*
 * Moves assets from the mappings of a game into the components listed by those of an extension.
 * AddNewMap fills a mapping from components; CopyTo pairs the maps of two mappings by assetId and
 * leaves the handing over to GiveTo of the map type. The template relies on each map type for
 * Lists, TakeIn, Begin, HasAssets and GiveTo. RemoveAssets keeps the components listed, so they
 * can be dressed again, whereas after RemoveComponents there is nothing left to reach them by;
 * assets that are to go must go first.
 */
#include "AssetMappings.h"

#include "platform/Log.h"

namespace Games::Shared {

static const Registered<AudioMapping> registeredAudioMapping;
static const Registered<SpriteMapping> registeredSpriteMapping;
static const Registered<SpriteSequenceMapping> registeredSpriteSequenceMapping;
static const Registered<AnimationMapping> registeredAnimationMapping;

// Compares addresses, so this is about the very same object and not about one with equal content.
template <class T>
static bool Contains(const std::vector<Ref<T>>& list, const T& one) {
  return std::any_of(list.begin(), list.end(), [&](const Ref<T>& each) { return each.Get() == &one; });
}

template <class T>
static void AddMissing(std::vector<Ref<T>>& list, const std::vector<Ref<T>>& others) {
  // The list grows while the loop runs, so something that occurs twice in others is still added
  // once.
  for (const Ref<T>& each : others) {
    if (each && !Contains(list, *each)) list.push_back(each);
  }
}

// All kinds

template <class Map>
void AssetMappingOf<Map>::CopyTo(IAssetMapping& copyTo) {
  const auto other = dynamic_cast<AssetMappingOf*>(&copyTo);
  // The cast succeeds just for a mapping with the same map type. The objects' names must match
  // too, since an assetId is unique within one mapping and may recur in another.
  if (!other || other->maps.empty() || other->Owner().name != Owner().name) return;
  for (const Map& own : maps) {
    // A map without assets is passed over, so the partner keeps what it shows instead of being
    // emptied.
    if (own.assetId.empty() || !own.HasAssets()) continue;
    if (Map* const its = other->Find(own.assetId)) {
      own.GiveTo(*its);
    } else if (Map::tellsOfMissingPartner) {
      Platform::Log::Warning("Couldn't find SpriteMapping for - " + Owner().name + " (" + own.assetId + ") in " +
                             other->Owner().name);
    }
  }
}

template <class Map>
void AssetMappingOf<Map>::AddNewMap(Item& item) {
  // This has to run before TakeIn, which would list a renderer a second time because its picture
  // matches.
  if (std::any_of(maps.begin(), maps.end(), [&](const Map& map) { return map.Lists(item); })) return;
  if (std::any_of(maps.begin(), maps.end(), [&](Map& map) { return map.TakeIn(item); })) return;
  Map map;
  // The id is made before the map joins the list, so the new map can't make its own name count as
  // taken.
  map.assetId = GenerateAssetName(item);
  map.Begin(item);
  maps.push_back(std::move(map));
}

template <class Map>
std::string AssetMappingOf<Map>::GenerateAssetName(const Item& item) const {
  const auto isTaken = [this](const std::string& name) {
    return std::any_of(maps.begin(), maps.end(), [&](const Map& map) { return map.assetId == name; });
  };
  std::string name = item.Owner().name;
  // With "Icon" already taken, a second "Icon" below "Right" becomes "Right.Icon"; if that is
  // taken as well, the name of the next object above goes in front.
  for (const SceneObject* above = item.Owner().Parent(); above && isTaken(name); above = above->Parent()) {
    name = above->name + "." + name;
  }
  return name;
}

// The template's larger members are defined in this file, so a new map type needs a line here or
// its mapping won't link.
template class AssetMappingOf<AudioAssetMap>;
template class AssetMappingOf<SpriteAssetMap>;
template class AssetMappingOf<SpriteSequenceAssetMap>;
template class AssetMappingOf<AnimationAssetMap>;

// Sounds

void AudioAssetMap::Begin(Item& holder) {
  audioHolder = &holder;
  audioClip = holder.clip;
}

// The holder may have loaded the sound that it was made with.
static void Hand(AudioHolder& holder, Ref<AudioClip> clip) {
  // Asked before Unload, after which IsClipLoaded could no longer tell that the old sound had been
  // loaded.
  const bool isToBeLoaded = holder.loadOnEnable || holder.loadOnStart || holder.IsClipLoaded();
  holder.Stop(true);
  holder.Unload();
  holder.clip = clip;
  holder.clipId = clip ? clip->SoundId() : -1;
  if (isToBeLoaded) holder.Load(false);
}

void AudioAssetMap::GiveTo(AudioAssetMap& map) const {
  if (!map.audioHolder) return;
  map.audioClip = audioClip;
  Hand(*map.audioHolder, audioClip);
}

void AudioAssetMap::RemoveAssets() {
  audioClip = {};
  if (audioHolder) Hand(*audioHolder, {});
}

// Pictures

bool SpriteAssetMap::Lists(const Item& renderer) const { return Contains(spriteRenderers, renderer); }

bool SpriteAssetMap::TakeIn(Item& renderer) {
  // Renderers with the same picture share one map, and thus one assetId, which comes from the
  // first of them.
  if (renderer.sprite != sprite) return false;
  spriteRenderers.emplace_back(&renderer);
  return true;
}

void SpriteAssetMap::Begin(Item& renderer) {
  sprite = renderer.sprite;
  spriteRenderers = {&renderer};
}

void SpriteAssetMap::Show(Ref<Sprite> picture) {
  // Remembered in the map too: once this is empty, HasAssets is false and CopyTo no longer hands
  // the map on.
  sprite = picture;
  for (const auto& renderer : spriteRenderers) {
    if (renderer) renderer->sprite = picture;
  }
}

// Sequences of pictures

bool SpriteSequenceAssetMap::Lists(const Item& sequence) const { return Contains(spriteSequences, sequence); }

void SpriteSequenceAssetMap::Begin(Item& sequence) {
  spriteSequences = {&sequence};
  sprites = sequence.sprites;
}

void SpriteSequenceAssetMap::GiveTo(SpriteSequenceAssetMap& map) const {
  // The map's list gathers pictures without repeats, while the sequences get the exact order. From
  // A, B, A an empty list becomes A, B, but each sequence plays A, B, A.
  AddMissing(map.sprites, sprites);
  for (const auto& sequence : map.spriteSequences) {
    if (sequence) sequence->sprites = sprites;
  }
}

void SpriteSequenceAssetMap::RemoveAssets() {
  sprites.clear();
  for (const auto& sequence : spriteSequences) {
    if (sequence) sequence->sprites.clear();
  }
}

// Clips

bool AnimationAssetMap::Lists(const Item& player) const { return Contains(animationComponents, player); }

void AnimationAssetMap::Begin(Item& player) {
  animationComponents = {&player};
  for (const auto& state : player.States()) animationClips.push_back(player.Find(state->name));
}

void AnimationAssetMap::GiveTo(AnimationAssetMap& map) const {
  if (map.animationComponents.empty()) return;
  // The map must list the new clips as well, because RemoveAssets takes out of the players just
  // what is listed here.
  AddMissing(map.animationClips, animationClips);
  for (const auto& player : map.animationComponents) {
    for (const Ref<Clip>& clip : animationClips) {
      if (!player || !clip) continue;
      // Read before Add, so that a player that was playing a clip of this name goes on with the
      // one it has been given.
      const bool isPlaying = player->IsPlaying(clip->name);
      player->Add(clip);
      if (isPlaying) player->Play(clip->name);
    }
  }
}

void AnimationAssetMap::RemoveAssets() {
  for (const auto& player : animationComponents) {
    for (const Ref<Clip>& clip : animationClips) {
      if (player && clip) player->Remove(clip->name);
    }
  }
  // Cleared last, since the loop above needs the clips' names.
  animationClips.clear();
}

}  // namespace Games::Shared
