#pragma once

#include "engine/assets/AudioClip.h"

namespace Foundation {

// Decides which sounds are in memory: a clip is loaded while anybody has asked for it, and released when nobody needs
// it any more and its last playback is over. All groupings share it.
//
// Callbacks come in a later frame, never inside the call that they belong to.
class ClipCoordinator final : public Component {
 public:
  using Loaded = Event<int /*clip*/, bool /*loaded*/>;
  using Unloaded = Event<int /*clip*/>;

  // Takes a reference, to be given back with UnloadClipReference. Returns the clip's id.
  int LoadClipReference(const Ref<AudioClip>& clip, const Loaded& callback = {});
  // The callback comes once the clip has left memory.
  void UnloadClipReference(int clipId, const Unloaded& callback = {});
  bool IsClipLoaded(int clipId) const { return bool(GetClip(clipId)); }
  // Empty until it is loaded.
  Ref<AudioClip> GetClip(int clipId) const;

  // How many playbacks hold the clip.
  void IncrementPlayCount(int clipId);
  void DecrementPlayCount(int clipId);

 protected:
  void Update() override;

 private:
  struct ClipReference {
    bool IsNeeded() const { return references > 0 || playCount > 0; }

    Ref<AudioClip> clip;
    int references = 0;
    int playCount = 0;
    Loaded loaded;
    Unloaded unloaded;
  };

  struct Request {
    int clipId;
    long frame = Clock::Frame();
  };
  ClipReference& Change(int clipId);
  bool Settle(int clipId);

  std::map<int, ClipReference> clips;
  std::vector<Request> requests;  // not settled yet
};

}  // namespace Foundation
