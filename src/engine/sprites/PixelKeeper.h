#pragma once

#include <unordered_set>

namespace Engine {

// A picture or a font: it keeps pixels that it can make again. Those that nobody has seen for a while it lets go, so
// that memory follows what is on the screen, not all that ever was.
class PixelKeeper {
 public:
  // All of them do so, once in a while. Told after each frame.
  static void ForgetUnseen();

 protected:
  PixelKeeper() { all.insert(this); }
  virtual ~PixelKeeper() { all.erase(this); }
  PixelKeeper(const PixelKeeper&) = delete;
  PixelKeeper& operator=(const PixelKeeper&) = delete;

  // Lets go of what was last seen before that frame.
  virtual void Forget(long frame) = 0;

 private:
  static inline std::unordered_set<PixelKeeper*> all;
};

}  // namespace Engine
