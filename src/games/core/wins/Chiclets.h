#pragma once

#include "WinCyclePresentation.h"
#include "games/core/data/BetInfoForwarder.h"
#include "games/core/data/reels/PaylinesForwarder.h"

// Chiclets are the small plates beside the reels, one for each line, that say what is bet on it.
namespace Games::Shared {

// Lights the plate of the line that has won.
class ChicletContainer : public Component, public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(chiclets)); }
  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override { Light(*win, false); }

  std::vector<Ref<SceneObject>> chiclets;  // by the numbers of their lines

 protected:
  // Empty when it has none.
  virtual Ref<SceneObject> GetChicletForPayline(int paylineIndex) const;

 private:
  void Light(const IWinData& win, bool on) const;
};

// Hangs what belongs to a line where that line begins: each server has its lines in an order of its own.
class HungBesideLines : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(paylinesForwarder, signs, rowHeight, gap)); }

  Ref<IPaylinesForwarder> paylinesForwarder;
  std::vector<Ref<SceneObject>> signs;  // by the numbers of their lines
  float rowHeight = 150;
  float gap = 50;  // between those of one row

 protected:
  void OnCreated() override;

 private:
  void Hang(const PaylinePatterns& lines);
};

// Writes on the plates what a line is played for.
class ChicletTextController : public Component {
 public:
  struct TextFormat {
    bool useCommas = false;
    bool useShortAbbreviation = false;
    int abbreviatedDigits = 0;         // from which number on it is abbreviated; 0 for never
    std::string parameterizedDisplay;  // "BET {0}"

    void Describe(Fields& fields);
    std::string Display(int betPerLine) const;

   private:
    std::string ValueDisplay(int betPerLine) const;
  };

  void Describe(Fields& fields) override;

  Ref<IBetInfoForwarder> betInfoForwarder;
  Ref<BetStopsForwarder> betStopsForwarder;
  TextFormat textFormat;
  std::vector<Ref<Label>> chicletDisplays;

 protected:
  void OnStarted() override;

 private:
  void BetInfoReceived(const IBetInfo& betInfo);
  void BetStopsReceived(const std::vector<int>& betStops);
  void SetDisplay();

  std::vector<int> betMultipliers;  // on a line, by the bet stop
  int betStop = -1;
};

}  // namespace Games::Shared
