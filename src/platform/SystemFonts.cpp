#include "SystemFonts.h"

#include <map>

namespace Platform {

// Looked through once. The name that is asked for comes from content, and is never made part of a path.
static std::map<std::string, std::filesystem::path> ListFonts() {
  std::map<std::string, std::filesystem::path> fonts;
  for (const char* folder : {"/usr/share/fonts", "/usr/local/share/fonts"}) {
    std::error_code failure;
    using Files = std::filesystem::recursive_directory_iterator;
    for (Files file(folder, failure), end; !failure && file != end; file.increment(failure)) {
      fonts.emplace(file->path().filename(), file->path());
    }
  }
  return fonts;
}

std::filesystem::path FindSystemFont(const std::string& fileName) {
  static const auto fonts = ListFonts();
  const auto found = fonts.find(fileName);
  return found == fonts.end() ? std::filesystem::path() : found->second;
}

static std::vector<std::filesystem::path> ListFontsForAllScripts() {
  std::vector<std::filesystem::path> fonts;
  for (const char* name : {"Lato-Bold.ttf", "NotoSans-Bold.ttf", "NotoSansCJK-Bold.ttc", "NotoSansArabic-Bold.ttf",
                           "NotoSansHebrew-Bold.ttf", "NotoSansThai-Bold.ttf", "NotoSansDevanagari-Bold.ttf",
                           "DejaVuSans-Bold.ttf", "NotoSansSymbols2-Regular.ttf"}) {
    if (const auto file = FindSystemFont(name); !file.empty()) fonts.push_back(file);
  }
  return fonts;
}

const std::vector<std::filesystem::path>& FontsForAllScripts() {
  static const auto fonts = ListFontsForAllScripts();
  return fonts;
}

}  // namespace Platform
