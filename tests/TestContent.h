#pragma once

#include "engine/Engine.h"
#include "platform/bundles/BundleArchive.h"
#include "practice/server/ContentServer.h"

// A bundle of the practice content.
inline Bundle LoadContent(const std::string& name) {
  const auto files =
      std::make_shared<Platform::BundleArchive>(Practice::ContentBundle("practice/content/" + name).Pack());
  return Bundle(name, files->Contents(), files);
}
