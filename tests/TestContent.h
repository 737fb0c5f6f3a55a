#pragma once

#include "engine/Engine.h"
#include "platform/bundles/BundleArchive.h"
#include "practice/server/ContentServer.h"

// A bundle of the practice content.
inline Bundle LoadContent(const std::string& name) {
  static const Practice::ContentFolders folders("practice/content");
  const auto files = std::make_shared<Platform::BundleArchive>(Practice::ContentBundle(folders, name).Pack());
  return Bundle(name, files->Contents(), files);
}
