#pragma once

#include <string>
#include <string_view>

namespace Platform {

// A name that nobody else has: "0b6ff0c2-5c1e-4f0a-9d0c-3a4c8f1e7b21".
std::string NewGuid();
// Whether a text has that form, and so may also name a file.
bool IsGuid(std::string_view text);

}  // namespace Platform
