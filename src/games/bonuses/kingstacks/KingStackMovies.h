#pragma once

#include "KingStackPresentation.h"

namespace Games::Shared {

// Celebrates a king stack with a clip for its width and place, and a movie for its symbol.
class NLMFGKingStackAnimationController : public KingStackAnimationController {
 public:
  // One that names no symbol is for all others. Its object has a child for each of them, with the symbol's name.
  struct KingStackMovieObject {
    std::string symbolName;
    Ref<SceneObject> parentObject;  // seen meanwhile
    Ref<Clip> animationClip;
    void Describe(Fields& fields) { fields(NAMED(symbolName, parentObject, animationClip)); }
  };

  void Describe(Fields& fields) override;

  // "KS_4Stack_Left": how many reels, and on which side where there are several.
  std::string GetAnimationName(int startingIndex, int endingIndex) const;

  Ref<ClipPlayer> kingStackAnimation;
  std::string kingStackAnimationString = "KS_{0}Stack_{1}{2}";
  std::vector<KingStackMovieObject> kingStackMovies;

 protected:
  void PlayKingStack(const KingStackInfo& kingStackInfo) override;
  void StopKingStack() override;

  // The clip of the stack, after which the step is over.
  void PlayStackClip(const KingStackInfo& kingStackInfo);
  // Shows the object and plays the clip on it.
  static void PlayOn(const Ref<SceneObject>& object, const Ref<Clip>& clip);
  // Empty when the list has none for the symbol.
  template <class Entry>
  static const Entry* EntryFor(const std::string& symbol, const std::vector<Entry>& entries) {
    for (const std::string& name : {symbol, std::string()}) {
      const auto found = std::ranges::find(entries, name, &Entry::symbolName);
      if (found != entries.end()) return &*found;
    }
    return nullptr;
  }
  template <class Entry>
  static Ref<SceneObject> ObjectFor(const std::string& symbol, const Entry& entry, const Ref<SceneObject>& object) {
    return object && entry.symbolName.empty() ? Ref<SceneObject>(object->Child(symbol)) : object;
  }

 private:
  Routine WaitForKSAnimation(float seconds);

  Ref<SceneObject> currentlyPlayingMovie;
};

}  // namespace Games::Shared
