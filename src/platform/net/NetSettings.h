#pragma once

#include <string>

namespace Platform {

// What sockets and requests go by. The times are those of the real clock.
struct NetSettings {
  static inline double connectSeconds = 15;  // to reach a server, with name look-up and encryption
  static inline double silenceSeconds = 30;  // in which a download may stand still
  // Certificates of the authorities to trust, in place of the device's own.
  static inline std::string certificateFile;
};

}  // namespace Platform
