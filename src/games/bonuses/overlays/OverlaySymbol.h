#pragma once

#include "Overlay.h"
#include "games/core/reels/symbols/Symbol.h"

namespace Games::Shared {

// The part of a symbol that carries overlays, one of each name.
class OverlaySymbol : public Component, public virtual ISymbol {
 public:
  void Describe(Fields& fields) override { fields(NAMED(removeOverlayOnDespawn)); }

  // Another overlay of that name gives way.
  virtual void PlaceOverlayOnSymbol(Overlay& overlay, const std::string& overlayName, bool instant, bool slammed);
  virtual void RemoveOverlayFromSymbol(bool instant);
  void OnSpawn() override {}
  void OnRemoval() override;

  bool HasOverlay() const { return !overlayObjects.empty(); }
  bool ContainsOverlay(const std::string& overlayName) const { return Find(overlayName) != overlayObjects.end(); }
  // The one that was placed first.
  Ref<Overlay> OverlayObject() const { return HasOverlay() ? overlayObjects.front().second : nullptr; }
  // Empty when there is none of that name, or it isn't a T.
  template <class T = Overlay>
  Ref<T> TryGetOverlay(const std::string& overlayName) const {
    const auto found = Find(overlayName);
    return found != overlayObjects.end() ? found->second.template As<T>() : nullptr;
  }
  // Of the first overlay that has one.
  Ref<SpriteSequencePlayer> GetSpriteSequencePlayer() const;

  bool removeOverlayOnDespawn = false;  // else overlays scroll out with the symbol, and come back with it

 private:
  using Overlays = std::vector<std::pair<std::string, Ref<Overlay>>>;  // in the order of their names' first placing
  Overlays::const_iterator Find(const std::string& overlayName) const;

  Overlays overlayObjects;
};

}  // namespace Games::Shared
