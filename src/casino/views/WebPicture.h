#pragma once

#include "engine/sprites/Sprite.h"

namespace Vorq::Casino {

// A picture from an address that the server has named. Photographs and drawings of pixels are taken, nothing else, and
// none with more pixels than any screen shows of it: the game stands still while they are made.
inline Owned<Sprite> ReadWebPicture(const std::string& bytes) {
  static constexpr float mostPixels = 2048 * 2048;
  const bool isPng = bytes.starts_with("\x89PNG\r\n"), isJpeg = bytes.starts_with("\xFF\xD8\xFF");
  if (!isPng && !isJpeg) throw std::invalid_argument("what came is no PNG or JPEG picture");
  Owned<Sprite> picture = Make<Sprite>(bytes);
  if (picture->Size().x * picture->Size().y > mostPixels) throw std::invalid_argument("the picture is too large");
  return picture;
}

}  // namespace Vorq::Casino
