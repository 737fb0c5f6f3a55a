/*
 * Finds out, frame by frame, whether winning symbols move and whether a sound goes with them. The
 * constructor gathers, for each step that presents all wins, the reels, overlays and sounds of its
 * scene into one record. Watch then compares the look of each winning place with its look in the
 * frame before. When the wins vanish, or Take is called, the record is closed and its findings
 * join one text, which Take hands out and empties. Watch has to run in every frame, since whatever
 * changes between two calls counts as one change.
 */
#pragma once

#include <fmt/format.h>

#include <map>
#include <set>

#include "engine/Contains.h"
#include "engine/Engine.h"
#include "games/bonuses/overlays/OverlaySymbol.h"
#include "games/bonuses/wilds/crashing/CrashingWilds.h"
#include "games/core/flow/scenes/SceneBase.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/media/GameLayerAudio.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/reels/symbols/StackedSymbols.h"
#include "games/core/wins/WinCycleSteps.h"
#include "games/core/wins/sounds/LegacyWinSounds.h"
#include "integration/cabinet/ICabinetManager.h"

// Watches wins while they are shown together, and notes the symbols that lie still in them, and those that nobody
// hears. What brings back less than the bet may do so.
class StillWins {
 public:
  // Everything is looked up once, here, so the game must be open already, and parts that are added
  // later go unwatched.
  explicit StillWins(const SceneObject& game) {
    for (const auto* scene : game.AllBelow<Games::Shared::SceneBase>(true)) {
      const auto reels = scene->Owner().AllBelow<Games::Shared::ReelContainerBase>(true);
      if (reels.size() != 1) continue;  // a place would belong to either
      for (auto* step : scene->Owner().AllBelow<Games::Shared::AllWinsStep>(true)) {
        Show& show = shows.emplace_back();
        show.step = step;
        show.reels = reels.front();
        show.wilds = scene->Owner().GetBelow<Games::Shared::QRLCollidingWildObjectContainer>(true);
        for (auto* place : scene->Owner().AllBelow<Games::Shared::OverlaySymbol>(true)) {
          if (!place->Owner().GetAbove<Games::Shared::IReel>()) show.overlays.emplace_back(place);
        }
        show.sounds = scene->Owner().AllBelow<Games::Shared::AudioHolder>(true);
        show.olderSounds = scene->Owner().AllBelow<Games::Shared::LegacySymbolSoundController>(true);
      }
    }
  }

  // In each frame.
  void Watch() {
    for (Show& show : shows) {
      Games::Shared::WinList wins;
      for (const auto& [element, win] : show.step->PresentingElements()) {
        // Several elements may present the same win. Without this check an award of 100 shown by
        // two of them would count as 200 against the bet.
        if (!Contains(wins, win)) wins.push_back(win);
      }
      // Settled before the first counted frame and then kept, so a win that drops out of the
      // presentation later can't change the verdict halfway.
      if (show.frames == 0) show.paysBack = BringBackTheBet(wins);
      if (!show.paysBack) std::erase_if(wins, [](const auto& win) { return !LeadsOn(*win); });
      if (wins.empty()) {
        End(show);
      } else {
        ++show.frames;
        Look(show, wins);
      }
    }
  }
  // Since the last time.
  std::string Take() {
    // This also closes presentations that are still running. Their frames start again at zero, and
    // what follows is judged as a new one.
    for (Show& show : shows) End(show);
    return std::exchange(found, "");
  }

 private:
  using Wins = Games::Shared::WinList;
  struct Seen {
    std::string name, look;
    int changes = 0;
  };
  struct Show {
    Ref<Games::Shared::AllWinsStep> step;
    Ref<Games::Shared::ReelContainerBase> reels;
    Ref<Games::Shared::QRLCollidingWildObjectContainer> wilds;
    std::vector<Ref<Games::Shared::OverlaySymbol>> overlays;  // over the reels, on places of their own
    // Plain pointers that are read while a win is shown, so these components must outlive the
    // watcher.
    std::vector<Games::Shared::AudioHolder*> sounds;
    std::vector<Games::Shared::LegacySymbolSoundController*> olderSounds;
    int frames = 0;
    bool paysBack = false, isHeard = false;
    std::map<Games::Shared::SymbolLocation, Seen> symbols;
  };

  static bool LeadsOn(const Games::Shared::IWinData& win) {
    return win.WinType == Games::Shared::WinType::BonusTriggerScatterWin;
  }
  static bool BringBackTheBet(const Wins& wins) {
    std::int64_t coins = 0;
    for (const auto& win : wins) coins += win->AwardValue;
    // Exactly the bet is enough: at a wager of 200, wins of 150 and 50 are watched in full, while
    // 150 alone is dropped unless it triggers a bonus.
    return coins >= Integration::CabinetInterface::ICabinetManager::Instance()->GetCurrentTotalWager();
  }

  void Look(Show& show, const Wins& wins) {
    // Once true it stays true, so a sound in a single frame is enough for the whole presentation.
    show.isHeard |= std::ranges::any_of(show.sounds, [](const auto* sound) { return sound->isPlaying; }) ||
                    std::ranges::any_of(show.olderSounds, PlaysOne);
    const auto window = show.reels->DisplayingSymbols();
    for (const auto& win : wins) {
      for (const auto& place : win->SymbolLocations) {
        if (IsCovered(show, place)) continue;
        const auto reel = static_cast<size_t>(place.reel), row = static_cast<size_t>(place.row);
        // A negative reel or row has become a huge number in the cast above, so these comparisons
        // catch it too. Places skipped here get no entry, and End can't name them.
        if (reel >= window.size() || row >= window[reel].size() || !window[reel][row]) continue;
        const auto& symbol = *window[reel][row];
        Seen& seen = show.symbols[place];
        const std::string look = LookOf(Games::Shared::LookOf(symbol)) + OverlaysAt(show, symbol);
        // An empty look means that the place is new, since LookOf gives at least "-" for an
        // object. The first sight is therefore no change.
        if (!seen.look.empty() && seen.look != look) ++seen.changes;
        seen.name = symbol.symbolName;
        seen.look = look;
      }
    }
  }
  static bool PlaysOne(const Games::Shared::LegacySymbolSoundController* sounds) {
    const auto& playing = Games::Shared::GameLayerAudio::Grouping();
    return std::ranges::any_of(sounds->symbolAudioEntries, [&](const auto& entry) {
      return entry.symbolAudioClip && playing.IsClipPlaying(entry.symbolAudioClip->SoundId());
    });
  }
  // By wilds that have slid onto the reels.
  static bool IsCovered(const Show& show, const Games::Shared::SymbolLocation& place) {
    if (!show.wilds) return false;
    const auto& wilds = show.wilds->crashingWildParameters;
    return place.reel == wilds.FullReelIndex || place == wilds.LastNamedLocation();
  }
  // A wild that hovers there moves in its place.
  static std::string OverlaysAt(const Show& show, const Games::Shared::Symbol& symbol) {
    std::string look;
    for (const auto& place : show.overlays) {
      if (!place || !place->HasOverlay()) continue;
      const glm::vec3 apart = place->Owner().WorldPosition() - symbol.Owner().WorldPosition();
      // Depth is ignored, and the limit itself is too far: 6 across and 8 up make exactly 10, so
      // that overlay doesn't count.
      if (glm::length(glm::vec2(apart)) < 10) look += LookOf(place->Owner());
    }
    return look;
  }
  // Its picture, place, size and angle, and those of its parts. Light doesn't count.
  static std::string LookOf(const SceneObject& object) {
    if (!object.Active()) return "-";
    const auto& place = object.localPosition;
    // Rounding hides tiny drifts: 1.001 and 1.004 both print as 1.00 and make no change.
    std::string look = fmt::format("{:.2f} {:.2f} {:.3f} {:.3f} {:.2f} ", place.x, place.y, object.localScale.x,
                                   object.localScale.y, object.LocalAngles().z);
    const auto* const picture = object.Get<SpriteRenderer>();
    if (picture && picture->sprite) look += picture->sprite->name;
    for (const auto& child : object.Children()) look += LookOf(*child);
    return look;
  }

  void End(Show& show) {
    const int frames = std::exchange(show.frames, 0);
    const bool isHeard = std::exchange(show.isHeard, false);
    const auto symbols = std::exchange(show.symbols, {});
    if (frames < 5) return;
    std::set<std::string> still;
    for (const auto& [place, seen] : symbols) {
      // Looks A, A, B make one change and count as still; A, B, A make two and pass. One still
      // place is enough to name a symbol, even if the same symbol moves elsewhere, and the set
      // names it once.
      if (seen.changes < 2) still.insert(seen.name);
    }
    for (const std::string& name : still) found += name + " lies still in " + Identify(*show.step) + "\n";
    if (!isHeard) found += "nobody hears " + Identify(*show.step) + "\n";
  }

  std::vector<Show> shows;
  std::string found;
};
