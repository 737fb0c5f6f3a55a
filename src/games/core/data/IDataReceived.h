#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// Numbers are handed over as they are, everything else by reference.
template <class T>
using DataArgument = std::conditional_t<std::is_scalar_v<T>, T, const T&>;

// A source that tells whenever it learns a new value.
template <class T>
class IDataReceived {
 public:
  virtual ~IDataReceived() = default;
  Event<DataArgument<T>> DataReceived;
};

// A holder of a current value.
template <class T>
class IDataContainer {
 public:
  virtual ~IDataContainer() = default;
  virtual T Data() const = 0;
};

// Something that a forwarder hands its values to.
template <class T>
class IDataListener {
 public:
  virtual ~IDataListener() = default;
  virtual void UpdateData(DataArgument<T> data) = 0;
};

}  // namespace Games::Shared
