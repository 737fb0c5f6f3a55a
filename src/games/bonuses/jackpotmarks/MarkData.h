#pragma once

#include <optional>

#include "games/core/data/IDataForwarder.h"

namespace Games::Shared {

// How a mark lies on a reel, by the server's numbers. One on a half stop peeps in above or below the window; one that
// is ineligible is dim, as the bet is too low for the jackpot.
enum class OverlayPlacement { NoOverlay, Overlay, HalfStop, OverlayIneligible, HalfStopIneligible };

// What the server says of the marks that a spin lays on the reels, and of the jackpot that they may win:
//
//   "Modules": { "GMJ": { "Presence": [1, 1, 0, 0, 0], "Level": "Level2", "Progressives": [{ "Triggered": true }] } }
//
// There are two kinds of readers, which take it a little differently.
class JackpotMarkData : public Component, public virtual IDataForwarder {
 public:
  using Marks = std::vector<int>;  // an OverlayPlacement for each reel

  // Nothing as long as the last reply had none.
  const std::optional<Marks>& ReelPositionInfo() const { return reelPositionInfo; }
  virtual void SetReelPositionInfo(std::optional<Marks> marks) { reelPositionInfo = std::move(marks); }
  OverlayPlacement PlacementOn(int reel) const;
  // The jackpot that the marks are about: the last character of its name. Nothing when there is none.
  const std::optional<std::string>& Level() const { return level; }
  void SetLevel(std::optional<std::string> newLevel) { level = std::move(newLevel); }
  // Whether the marks have won it.
  virtual bool Win() const = 0;

  // Forgets the marks. It returns false, as there are no data then.
  bool ClearProgressiveData();
  bool IsValidJackpotData(const INetworkData& data) { return data ? true : ClearProgressiveData(); }

  Event<> GrommundDataReceivedEvent;

 protected:
  static std::optional<std::string> ReadLevel(const INetworkData& module);

 private:
  std::optional<Marks> reelPositionInfo;
  std::optional<std::string> level;
};

// Reads them for the extension, which games load when they open. The server says whether something is won.
class GrommundDataForwarder : public JackpotMarkData {
 public:
  void ForwardData(const INetworkData& data) override;

  int NumActiveLevels() const { return numActiveLevels; }
  void SetNumActiveLevels(int count) { numActiveLevels = count; }
  // The level of the jackpot that the server calls so, such as "Mini"; empty when it has none of that name.
  std::string LevelCalled(const std::string& name) const;
  bool Win() const override { return win; }
  void SetWin(bool won) { win = won; }

 private:
  void ReadModule(const INetworkData& spin);

  int numActiveLevels = 0;
  std::map<std::string, std::string> levels;  // by name
  bool win = false;
};

// Reads them for games that have the marks in their own scene. Two marks on neighbouring reels win.
class LegacyGrommundJackpotDataForwarder : public JackpotMarkData {
 public:
  void ForwardData(const INetworkData& data) override { UpdateData(data); }
  void UpdateData(const INetworkData& spin);

  void SetReelPositionInfo(std::optional<Marks> marks) override;
  bool Win() const override;

  Event<> SpinResultHasOverlayEvent;  // some reel gets a mark; comes before they are known
  Event<>& GrommundJackpotDataReceivedEvent = GrommundDataReceivedEvent;
};

}  // namespace Games::Shared
