#pragma once

#include "engine/sprites/Sprite.h"

namespace Vorq::Casino {

// A picture from an address that the server has named. Photographs and drawings of pixels are taken, nothing else.
inline Owned<Sprite> ReadWebPicture(const std::string& bytes) {
  const bool isPng = bytes.starts_with("\x89PNG\r\n"), isJpeg = bytes.starts_with("\xFF\xD8\xFF");
  if (!isPng && !isJpeg) throw std::invalid_argument("what came is no PNG or JPEG picture");
  return Make<Sprite>(bytes);
}

}  // namespace Vorq::Casino
