#pragma once

#include <string>
#include <string_view>

namespace Platform {

// Whether a message keeps something under that name which must not leave the memory of the app in clear text: a token,
// a password, a receipt, who the player is and where he lives.
bool IsSecret(std::string_view name);

// A text that may quote messages, with their secrets replaced:  {"email":"***","coins":7}
// For everything that is logged, written to a file or sent as an error notice.
std::string MaskSecrets(std::string text);

}  // namespace Platform
