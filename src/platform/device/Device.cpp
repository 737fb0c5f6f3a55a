#include "Device.h"

#include <SDL.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>

#include "Guid.h"
#include "platform/Log.h"
#include "platform/net/WebAddress.h"
#include "platform/services/local/StandIn.h"
#include "platform/storage/KeptFile.h"
#include "platform/storage/Seal.h"

namespace Platform {

static std::string FirstLine(const char* path) {
  std::string line;
  std::getline(std::ifstream(path), line);
  return line;
}

static std::string ProcessorName() {
  std::ifstream facts("/proc/cpuinfo");
  for (std::string line; std::getline(facts, line);) {
    if (line.starts_with("model name")) return line.substr(line.find(':') + 2);
  }
  return {};
}

// It signs a guest in. The casino of the practice server lies in the same folder, and whoever copies that takes it
// along. On any other server a copy is of no use, and only an older version has kept the id as it is.
static std::string InstallationId() {
  const KeptFile file("device-id");
  std::string id = file.Read();
  if (standInsServe) {
    if (!IsGuid(id)) file.Write(id = NewGuid());
  } else if (IsGuid(id)) {
    file.Write(Seal(id));
  } else {
    id = Unseal(id);
    if (!IsGuid(id)) id = NameOfDevice();
  }
  return id;
}

static DeviceFacts Learn() {
  utsname system{};
  uname(&system);
  DeviceFacts facts;
  facts.id = InstallationId();
  facts.model = FirstLine("/sys/class/dmi/id/product_name");
  if (facts.model.empty()) facts.model = system.machine;
  facts.name = system.nodename;
  facts.type = "Desktop";
  facts.system = std::string(system.sysname) + " " + system.release + " " + system.machine;
  facts.systemFamily = system.sysname;
  facts.processor = ProcessorName();
  facts.systemMemory = SDL_GetSystemRAM();
  return facts;
}

DeviceFacts& Device::About() {
  static DeviceFacts facts = Learn();
  return facts;
}

float Device::BatteryLevel() {
  int percent = -1;
  SDL_GetPowerInfo(nullptr, &percent);
  return percent < 0 ? -1 : static_cast<float>(percent) / 100;
}

Device::Memory Device::MemoryOfApp() {
  std::int64_t reserved = 0, used = 0;
  std::ifstream("/proc/self/statm") >> reserved >> used;
  const std::int64_t page = sysconf(_SC_PAGESIZE);
  return {reserved * page, used * page};
}

// Some mail programs attach the files that a link names.
static bool IsPlainMail(const std::string& link) {
  for (size_t field = link.find('?'); field != std::string::npos; field = link.find('&', field + 1)) {
    const std::string name = link.substr(field + 1, link.find('=', field) - field - 1);
    if (name != "subject" && name != "body") return false;
  }
  return true;
}

static bool MayOpen(const std::string& link) {
  const auto& own = Device::appLinks;
  if (std::find(own.begin(), own.end(), link) != own.end()) return true;
  if (std::any_of(link.begin(), link.end(), [](char each) { return each >= 0 && each <= ' '; })) return false;
  if (link.starts_with("mailto:")) return IsPlainMail(link);
  if (link.starts_with("sms:")) return true;
  try {
    return WebAddress(link, "http").isSecure;
  } catch (const std::exception&) {
    return false;
  }
}

bool Device::OpenLink(const std::string& link) {
  if (!MayOpen(link)) {
    Log::Warning("A link is not opened, because it leads neither to a safe page nor to a message: " +
                 link.substr(0, link.find(':')));
    return false;
  }
  requests.link = link;
  return !hasWindow || SDL_OpenURL(link.c_str()) == 0;
}

void Device::CopyToClipboard(const std::string& text) {
  requests.clipboard = text;
  if (hasWindow) SDL_SetClipboardText(text.c_str());
}

void Device::Vibrate() { ++requests.vibrations; }

void Device::KeepAwake(bool awake) {
  requests.awake = awake;
  if (hasWindow) awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

void Device::Quit() { requests.quit = true; }

}  // namespace Platform
