/*
 * Registers both self-closing views; how they close is settled by the template in the header.
 */
#include "SelfClosingAnimatedComponent.h"

namespace Foundation {

static const Registered<SelfClosingAnimatedComponent> registeredSelfClosingAnimatedComponent;
static const Registered<SelfClosingReversableAnimatedComponent> registeredSelfClosingReversableAnimatedComponent;

}  // namespace Foundation
