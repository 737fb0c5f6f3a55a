/*
 * Hands out one permanent console log, made whenever none is there.
 */
#include "ConsoleLog.h"

namespace Foundation {

ConsoleLog& ConsoleLog::Instance() {
  static Ref<ConsoleLog> instance;
  if (!instance) instance = &World::Instance().MakePermanent<ConsoleLog>();
  return *instance;
}

}  // namespace Foundation
