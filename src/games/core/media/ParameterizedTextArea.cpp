#include "ParameterizedTextArea.h"

namespace Games::Shared {

static const Registered<ParameterizedTextArea> registeredParameterizedTextArea;

}  // namespace Games::Shared
