#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "PictureFile.h"

namespace Engine {

// The pictures that a frame shows for the first time. A scene that opens has a hundred of them: first they are noted,
// then all processors together make their pixels, and the frame is drawn again, with them.
struct NewPictures {
  // Draws a frame so.
  static void Draw(const std::function<void()>& draw);

  // The pixels with which a picture begins. Any thread may make them.
  struct Pixels {
    std::shared_ptr<const PictureFile> file;
    glm::ivec2 wanted;
    PictureFile::Pixels made = {};
    std::string fault = {};

    void Make();
  };
  std::map<const PictureFile*, Pixels> all;
  bool areMade = false;

  static inline NewPictures* current = nullptr;  // those of the frame that is being drawn

 private:
  NewPictures() { current = this; }
  ~NewPictures() { current = nullptr; }
};

}  // namespace Engine
