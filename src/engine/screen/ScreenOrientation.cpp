#include "ScreenOrientation.h"

#include "Screen.h"
#include "platform/device/Device.h"

namespace Engine {

bool ScreenOrientation::IsPortrait() { return Screen::AspectRatio() < 1; }

void ScreenOrientation::Turn(bool toPortrait) {
  wantsPortrait = toPortrait;
  if (toPortrait == IsPortrait()) return;
  isDue = Platform::Device::hasWindow;
  if (!isDue) Screen::Set({Screen::Size().y, Screen::Size().x}, {}, Screen::Dpi());
}

}  // namespace Engine
