#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/Notice.h"

namespace Platform {

struct DeviceFacts {
  std::string id;            // the same at every start
  std::string model;         // "XPS 13"
  std::string name;          // which its owner gave it
  std::string type;          // "Desktop"
  std::string system;        // "Linux 6.1.0 x86_64"
  std::string systemFamily;  // "Linux"
  std::string processor;
  int systemMemory = 0;  // in megabytes
  bool hasSound = false;
  bool canVibrate = false;
  // Known once there is a window.
  std::string graphicsDevice;
  int graphicsMemory = 0;  // in megabytes
  int largestTexture = 0;  // in pixels
};

// What the app has asked of the device last.
struct DeviceRequests {
  std::string link;
  std::string clipboard;
  int vibrations = 0;
  bool awake = false;
  bool quit = false;
};

// The phone or computer that the app runs on.
class Device {
 public:
  static DeviceFacts& About();
  static float BatteryLevel();  // from 0 to 1; -1 where there is no battery
  struct Memory {
    std::int64_t reserved, used;  // in bytes
  };
  static Memory MemoryOfApp();

  // Opens a page, or begins a mail or text message, in the app that the device has for it. Addresses come from servers:
  // only https, mailto, sms and the app's own links are opened. False for all others.
  static bool OpenLink(const std::string& link);
  static inline std::vector<std::string> appLinks;  // such as the app's page in its store

  static void CopyToClipboard(const std::string& text);
  static void Vibrate();  // phones do, this system has nothing to do it with
  // Whether the screen stays on while nobody touches it.
  static void KeepAwake(bool awake);
  // Asks the app to end after this frame.
  static void Quit();

  // Told by the window.
  static inline Notice<> LowMemory;
  static inline Notice<bool> Paused;   // the player turns to another app, or comes back
  static inline Notice<bool> Focused;  // the same, but the app may still be seen
  static inline Notice<> Woke;         // after a sleep, in which connections have died without a word

  // What was asked for. Without a window it goes no further than here.
  static inline DeviceRequests requests;
  static inline bool hasWindow = false;
};

}  // namespace Platform
