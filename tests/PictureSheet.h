#pragma once

#include "engine/drawing/Picture.h"

// Pictures of the screen side by side, for looking at many at once.
class PictureSheet {
 public:
  explicit PictureSheet(int columns) : columns(columns) {}

  void Add() { pictures.push_back(Engine::Picture::OfScreen()); }

  void Save(const std::string& file) {
    const glm::ivec2 size = pictures.at(0).Size();
    const int count = static_cast<int>(pictures.size());
    Engine::Picture sheet({size.x * std::min(columns, count), size.y * ((count + columns - 1) / columns)});
    for (int i = 0; i < count; ++i) {
      for (int y = 0; y < size.y; ++y) {
        std::copy_n(pictures[static_cast<size_t>(i)].Row(y), size.x,
                    sheet.Row(i / columns * size.y + y) + i % columns * size.x);
      }
    }
    sheet.Save(file);
  }

 private:
  int columns;
  std::vector<Engine::Picture> pictures;
};
