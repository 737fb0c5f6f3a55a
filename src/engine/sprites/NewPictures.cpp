#include "NewPictures.h"

#include <vector>

#include "platform/Workers.h"

namespace Engine {

void NewPictures::Pixels::Make() {
  try {
    made = file->Load(wanted);
  } catch (const std::exception& failure) {
    fault = failure.what();
  }
}

void NewPictures::Draw(const std::function<void()>& draw) {
  NewPictures pictures;
  draw();
  if (pictures.all.empty()) return;
  std::vector<Pixels*> each;
  for (auto& [file, pixels] : pictures.all) each.push_back(&pixels);
  Platform::Workers::Share(static_cast<int>(each.size()), [&](int i) { each[static_cast<size_t>(i)]->Make(); });
  pictures.areMade = true;
  draw();
}

}  // namespace Engine
