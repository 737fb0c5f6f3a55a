#pragma once

namespace Engine {

// Whether the screen stands or lies. The app may turn it: a phone its picture, a window its shape.
class ScreenOrientation {
 public:
  static bool IsPortrait();
  static void Turn(bool toPortrait);

 private:
  friend class AppWindow;
  static inline bool isWanted = false;  // of the window, with its next frame
};

}  // namespace Engine
