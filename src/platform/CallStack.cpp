#include "CallStack.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <cstdlib>
#include <iterator>
#include <memory>
#include <unordered_map>

namespace Platform {

static void Replace(std::string& text, const std::string& what, const std::string& by) {
  for (size_t at = text.find(what); at != text.npos; at = text.find(what, at)) text.replace(at, what.size(), by);
}

// Without its parameters. Empty for what is not ours.
static std::string FindName(void* call) {
  Dl_info info;
  if (!dladdr(call, &info) || !info.dli_sname) return {};
  const std::unique_ptr<char, decltype(&std::free)> readable(
      abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, nullptr), &std::free);
  if (!readable) return {};
  std::string name = readable.get();
  if (name.starts_with("std::") || name.starts_with("Platform::CallStack")) return {};
  Replace(name, "(anonymous namespace)::", "");
  Replace(name, "[abi:cxx11]", "");
  name = name.substr(0, name.find('('));
  Replace(name, "::", ".");
  return name + "()";
}

// Finding a name goes through all functions of the program, and most stacks begin alike.
static const std::string& NameOf(void* call) {
  thread_local std::unordered_map<void*, std::string> known;
  const auto found = known.find(call);
  return found != known.end() ? found->second : known.emplace(call, FindName(call)).first->second;
}

// Names are looked for only when somebody asks.
struct CallStackFrames {
  void Take() { count = backtrace(calls, most); }
  std::string Names() const {
    std::string names;
    for (int i = 0; i < count; ++i) {
      if (const std::string& name = NameOf(calls[i]); !name.empty()) names += name + "\n";
    }
    return names;
  }

  static constexpr int most = 64;
  void* calls[most];
  int count = 0;
};

static thread_local CallStackFrames lastThrow;

std::string CallStack() {
  CallStackFrames calls;
  calls.Take();
  return calls.Names();
}

std::string CallStackOfLastThrow() { return lastThrow.Names(); }

}  // namespace Platform

// Each throw of the program comes through here, on its way to the language's own.
extern "C" void __cxa_throw(void* exception, void* type, void (*destroy)(void*)) {
  static const auto proceed =
      reinterpret_cast<void (*)(void*, void*, void (*)(void*))>(dlsym(RTLD_NEXT, "__cxa_throw"));
  Platform::lastThrow.Take();
  proceed(exception, type, destroy);
  std::abort();  // nobody comes back from there
}
