#pragma once

#include "games/core/data/IDataReceived.h"
#include "games/core/data/wins/WinsForwarder.h"

// What the server says of the versus feature. The player backs one of the sections; both spin, and then spin again a
// few times. All of that comes in a single reply: spin 0 is the first one, spin NumberOfRespins the last.
namespace Games::UmbrvXlo {

using namespace Shared;

struct IVSFeatureParameters {
  bool InitiatedFromFreeGames = false;
  int NumberOfRespins = 0;
  int SelectionIndex = 0;  // who is backed: 0 is the zozidu, 1 the duvod
  std::int64_t TotalBaseGameWin = 0;
  std::int64_t TotalBonusWin = 0;
  int VSGamesAwarded = 0;
  int VSGamesRemaining = 0;
  int VSGamesUsed = 0;
};

// What a reply leaves out stays as it was.
class UVXVSFeatureDataForwarder : public Component,
                                  public virtual IDataForwarder,
                                  public virtual IDataReceived<IVSFeatureParameters> {
 public:
  void ForwardData(const INetworkData& networkData) override;

 private:
  IVSFeatureParameters VSFeatureData;
};

// Where the reels of a section stop after each spin but the last one, whose stops stand where they always do.
struct IVSFeatureRespinParameters {
  std::vector<std::vector<int>> RespinReelStops;
};

class UVXVSFeatureRespinReelStopForwarder : public Component,
                                            public virtual IDataForwarder,
                                            public virtual IDataReceived<IVSFeatureRespinParameters> {
 public:
  void ForwardData(const INetworkData& networkData) override;
};

// Where wilds lie on a section after each spin, the last one included.
struct IUVXWildOverlayDataParameters {
  std::vector<std::vector<SymbolLocation>> WildOverlayInfo;
};

class UVXVSFeatureWildOverlayDataForwarder : public Component,
                                             public virtual IDataForwarder,
                                             public virtual IDataReceived<IUVXWildOverlayDataParameters> {
 public:
  void ForwardData(const INetworkData& networkData) override;
};

// The wins of one section in the whole feature.
class UVXVSFeatureWinsForwarder : public WinsForwarder {
 public:
  void Describe(Fields& fields) override;
  void ForwardData(const INetworkData& resultData) override;

  static std::int64_t TotalOf(const WinList& wins);

  std::string reelSectionName;  // "Zozidu" or "Duvod"
};

}  // namespace Games::UmbrvXlo
