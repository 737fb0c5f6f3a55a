/*
 * Collects the listeners found on the listed objects. The search is made anew with each call, so
 * nothing is cached here.
 */
#include "PreDataForwardedListenersHolder.h"

namespace Games::Shared {

static const Registered<PreDataForwardedListenersHolder> registeredPreDataForwardedListenersHolder;

void PreDataForwardedListenersHolder::Describe(Fields& fields) { fields(NAMED(listeners)); }

std::vector<Ref<IPreDataForwardedListener>> PreDataForwardedListenersHolder::Listeners() const {
  return ListenersOn<IPreDataForwardedListener>(listeners);
}

}  // namespace Games::Shared
