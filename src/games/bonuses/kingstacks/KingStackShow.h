#pragma once

#include "KingStackPresentation.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// Celebrates a king stack: a clip over the reels for its width and side, the large picture of its symbol, and what the
// stack multiplies. The step lasts as long as the clip over the reels, or else that of the picture, and puts all of it
// away again.
class KingStackShow : public KingStackAnimationController {
 public:
  // One that names no symbol is for all others. Its object has a child for each of them, with the symbol's name.
  struct KingStackMovieObject {
    std::string symbolName;
    Ref<SceneObject> parentObject;  // seen meanwhile
    Ref<Clip> animationClip;
    DelayObject audio;  // or any other step that goes with it
    void Describe(Fields& fields) { fields(NAMED(symbolName, parentObject, animationClip, audio)); }
  };
  struct Badge {
    std::int64_t multiplier = 1;
    Ref<SceneObject> object;
    Ref<Clip> animationClip;
    void Describe(Fields& fields) { fields(NAMED(multiplier, object, animationClip)); }
  };

  void Describe(Fields& fields) override;

  // "KS_4Stack_Left". In the pattern {0} is how many reels, {1} the kind of symbol, {2} the side.
  virtual std::string GetAnimationName(const KingStackInfo& stack) const;

  Ref<ClipPlayer> kingStackAnimation;
  std::string kingStackAnimationString = "KS_{0}Stack_{1}{2}";
  std::vector<KingStackMovieObject> kingStackMovies;
  std::vector<Badge> multipliers;

 protected:
  void PlayKingStack(const KingStackInfo& kingStackInfo) override;
  void StopKingStack() override;

  // What clips call such a symbol, where they differ: "High", "Low".
  virtual std::string KindOf(const std::string& symbol) const { return ""; }
  virtual std::int64_t MultiplierOf(const KingStackInfo& stack) const { return 1; }
  // Shows what belongs to the symbol, and tells how many seconds it takes.
  virtual float ShowSymbol(const std::string& symbol);

  // Shows the object until the step ends, and plays the clip on it. Tells how many seconds that takes: one round, when
  // it repeats itself.
  float Show(const Ref<SceneObject>& object, const std::string& clip);
  float Show(const Ref<SceneObject>& object, const Ref<Clip>& clip) { return Show(object, clip ? clip->name : ""); }
  Routine EndAfter(float seconds);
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
  std::vector<Ref<SceneObject>> shown;
  DelayObject currentAudio;
};

}  // namespace Games::Shared
