#pragma once

#include "ISymbolWindowForwarder.h"

namespace Games::Shared {

// Works the window out from strips and stops, or takes it as the server sends it.
class SymbolWindowForwarder : public Component, public virtual ISymbolWindowForwarder {
 public:
  enum class RetrievalType { StripBased, Parsed };

  void Describe(Fields& fields) override;

  // A spin's outcome with its stops and window, or the machine's description with its strips.
  void ForwardData(const INetworkData& networkData) override;

  // [reel][row]; empty before the first reply.
  const SymbolNames& SymbolWindow() const { return symbolWindow; }

  RetrievalType retreivalType = RetrievalType::StripBased;
  std::vector<int> symbolWindowDimensions = {3, 3, 3};  // visible rows of each reel

 protected:
  // Reads the window that the server sends.
  virtual SymbolNames ExtractSymbolWindow(const INetworkData& window) const { return ReadSymbolNames(window); }
  // Works the window out. False while stops or strips are missing or don't fit.
  virtual bool UpdateSymbolWindow_StripBased();
  // Tells the new window.
  virtual void InvokeSymbolWindowChanged(bool reelStripsChanged);

  std::vector<int> reelStops;
  SymbolNames reelStrips;
  SymbolNames symbolWindow;
};

}  // namespace Games::Shared
