#pragma once

namespace Engine {

// Whether the screen stands or lies. The app may turn it: a phone its picture, a window its shape.
class ScreenOrientation {
 public:
  static bool IsPortrait();
  static void Turn(bool toPortrait);
  // Whether the app wants it to stand.
  static bool WantsPortrait() { return wantsPortrait; }

 private:
  friend class AppWindow;
  static inline bool wantsPortrait = false;
  static inline bool isDue = false;  // with the next frame of the window
};

}  // namespace Engine
