#pragma once

#include "platform/MainThread.h"

// For the few places of a game that are called from another thread.
namespace Games::Shared::MainThreadUtility {

inline bool IsOnMainThread() { return Platform::IsMainThread(); }

// At once on the main thread; from others in the next frame, in their order.
inline void RunOnMainThread(std::function<void()> functionCallback) {
  if (!functionCallback) return;
  IsOnMainThread() ? functionCallback() : Platform::PostToMainThread(std::move(functionCallback));
}

}  // namespace Games::Shared::MainThreadUtility
