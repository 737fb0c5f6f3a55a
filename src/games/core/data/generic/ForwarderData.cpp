/*
 * Stores values of a reply by name, and knows which names are required. The constructor copies
 * them out of the pieces, so they outlive a Reset of those. Valid checks only presence, while
 * FetchData goes through Find and also demands the exact type.
 */
#include "ForwarderData.h"

#include "platform/Log.h"

namespace Games::Shared {

ForwarderData::ForwarderData(const std::vector<DataPiece>& dataPieces, bool debug, std::string forwarderObjectName)
    : debug(debug), forwarderName(std::move(forwarderObjectName)) {
  for (const DataPiece& piece : dataPieces) {
    for (const std::string& name : piece.Names()) {
      // An absent value gets no entry, but if the piece is required its name is still noted below,
      // which makes Valid fail.
      if (piece.value.has_value()) AddData(name, piece.value);
      if (piece.required) RequireData(name);
    }
  }
}

void ForwarderData::AddData(const std::string& name, std::any value, bool required) {
  if (required) RequireData(name);
  data[name] = std::move(value);
}

bool ForwarderData::Valid() const {
  // With nothing required this is true, even without data.
  return std::all_of(requiredData.begin(), requiredData.end(),
                     [this](const std::string& name) { return (*this)[name].has_value(); });
}

std::any ForwarderData::operator[](const std::string& name) const {
  const auto found = data.find(name);
  return found == data.end() ? std::any() : found->second;
}

const std::any* ForwarderData::Find(const std::string& name, const std::type_info& type) const {
  std::string reason;
  const auto found = data.find(name);
  if (found == data.end() || !found->second.has_value()) {
    reason = "The forwarder does not contain data of the specified name.";
  } else if (found->second.type() != type) {
    // Nothing is converted: a std::int32_t counts as missing when std::int64_t is asked for.
    reason = "The stored and searched data types do not match. Expecting: " + ClassName(type) +
             ". Found: " + ClassName(found->second.type());
  } else {
    return &found->second;
  }
  if (debug) {
    Platform::Log::Warning("Forwarder \"" + forwarderName + "\" could not fetch data '" + name +
                           "', here is why: " + reason);
  }
  return nullptr;
}

}  // namespace Games::Shared
