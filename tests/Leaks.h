#pragma once

// The search for leaks, where the sanitizers watch: the quick build of the tests goes without.
#ifdef SANITIZED
#include <sanitizer/lsan_interface.h>
#else
namespace __lsan {
struct ScopedDisabler {
  ScopedDisabler() {}
};
}  // namespace __lsan
inline void __lsan_do_leak_check() {}
inline int __lsan_do_recoverable_leak_check() { return 0; }
#endif
