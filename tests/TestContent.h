#pragma once

#include "engine/Engine.h"
#include "platform/bundles/BundleArchive.h"

// A bundle of the practice content.
inline Bundle LoadContent(const std::string& name) {
  const auto files = Platform::BundleArchive::Load("practice/content/" + name);
  return Bundle(name, files->Contents(), files);
}
