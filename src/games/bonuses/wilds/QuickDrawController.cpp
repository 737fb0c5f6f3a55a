/*
 * Plays a duel over winning cells that the server gave a multiplier, and then leaves the reels as
 * the symbol window has them. AllDataForwarded gathers what the forwarders brought into
 * quickDrawData, by reel, row and multiplier. Duel picks the winning entries and runs hits,
 * curtains and multipliers over them, with copies that hang on the mounts and are kept in
 * quickDrawMountObjects. Rest ends in DisplayFinalSymbols, which empties both lists, so a duel
 * needs data gathered since the last one.
 */
#include "QuickDrawController.h"

#include <fmt/format.h>

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "platform/Log.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<QuickDrawController> registeredQuickDrawController{
    "Games.MrkTlss_5R.MurkoTulisseQuickDrawController"};

void QuickDrawController::Describe(Fields& fields) {
  fields(NAMED(quickDrawDataForwarder, bonusMultipliersDataForwarder, symbolWindowForwarder, winsForwarder,
               reelContainer, qdCondtion, quickDrawSymbolList, quickDrawWildSymbolList, overlayObject, qdMountObjects,
               highNoonAudioA, highNoonAudioB));
}

void QuickDrawController::OnStarted() {
  using Self = QuickDrawController;
  if (quickDrawDataForwarder) quickDrawDataForwarder->onDataReceived.Add(this, &Self::OnQuickDrawData);
  if (bonusMultipliersDataForwarder) bonusMultipliersDataForwarder->onDataReceived.Add(this, &Self::OnBonusMultipliers);
  if (symbolWindowForwarder) symbolWindowForwarder->SymbolWindowChanged.Add(this, &Self::OnSymbolWindow);
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &Self::OnWins);
}

// What the server says

void QuickDrawController::AllDataForwarded(const std::string& command) {
  // Both Take methods only append, so entries of an earlier reply have to go first.
  quickDrawData.clear();
  TakeBonusMultipliers();
  TakeQuickDraws();
  // One entry is enough to pass, whether it wins or not; WinningPlaces sorts that out later.
  if (qdCondtion) qdCondtion->SetPasses(!quickDrawData.empty());
  if (command == ServerCommands::GetMachineInfo) return DisplayFinalSymbols();
  // Stable, so entries on one reel keep the order in which they were taken, bonus multipliers
  // before quick draws: reels 3, 0, 3 become 0, 3, 3.
  std::stable_sort(quickDrawData.begin(), quickDrawData.end(),
                   [](const QuickDrawData& a, const QuickDrawData& b) { return a.reel < b.reel; });
}

// The server says only how many of them there are: "W3" in the window is one that pays three times.
void QuickDrawController::TakeBonusMultipliers() {
  // Taken out of the member, so a later reply without such data counts none instead of using the
  // old list again.
  const auto bag = std::exchange(bonusMultipliersForwarderData, {});
  const auto list = bag ? bag->FetchData<std::vector<int>>("BonusMultiplierWildFeature") : std::nullopt;
  size_t left = list ? list->size() : 0;
  for (int reel = 0; reel < int(symbolWindow.size()); ++reel) {
    for (int row = 0; row < int(symbolWindow[reel].size()) && left > 0; ++row) {
      const std::string& name = symbolWindow[reel][row];
      // "W3" on reel 2, row 1 becomes {3, 2, 1}. "WW" is passed over and uses up none of the
      // count.
      if (name.size() < 2 || name[0] != 'W' || name[1] == 'W') continue;
      quickDrawData.push_back({name[1] - '0', reel, row});
      --left;
    }
  }
}

void QuickDrawController::TakeQuickDraws() {
  const auto draws = quickDrawForwarderData.FetchData<std::vector<INetworkData>>("QuickDrawWildFeature");
  for (const INetworkData& draw : draws.value_or(std::vector<INetworkData>())) {
    const INetworkData place = Find(draw, "Properties", Integration::DataType::IntArray);
    // The first two numbers are reel and row; a shorter list names no cell. Below, a draw without
    // a multiplier counts as 1.
    if (!place || place.ChildCount() < 2) continue;
    const auto where = place.GetIntArrayData();
    quickDrawData.push_back({int(LongAt(draw, "Multiplier", 1)), where[0], where[1]});
  }
}

bool QuickDrawController::IsWinningSymbol(int reel, int row) const {
  return std::any_of(winData.begin(), winData.end(), [&](const Counted<IWinData>& win) {
    return std::count(win->SymbolLocations.begin(), win->SymbolLocations.end(), SymbolLocation{reel, row}) > 0;
  });
}

std::vector<QuickDrawController::Place> QuickDrawController::WinningPlaces() const {
  const auto symbols = reelContainer->DisplayingSymbols();
  std::vector<Place> places;
  for (const QuickDrawData& draw : quickDrawData) {
    // Mounts are listed reel by reel, four to each: reel 2, row 1 is mount 2 * 4 + 1 = 9. The
    // formula holds for rows 0 to 3, and an index past the list leaves the entry out.
    const size_t mount = size_t(draw.reel * 4 + draw.row);
    if (!IsWinningSymbol(draw.reel, draw.row) || mount >= qdMountObjects.size()) continue;
    places.push_back({draw, symbols.at(draw.reel).at(draw.row), qdMountObjects[mount]});
  }
  return places;
}

// The duel

Routine QuickDrawController::Duel() {
  // Worked out once, so that all three phases deal with the same places; the routines take them by
  // value and keep them through their waits.
  const std::vector<Place> places = WinningPlaces();
  co_await HitSymbols(places);
  co_await DrawCurtains(places);
  for (const Place& place : places) {
    if (place.data.multiplier != 1) co_await ShowMultiplier(place);
  }
}

SceneObject& QuickDrawController::Spawn(const Place& place, const Ref<SceneObject>& original, float depth) {
  SceneObject& copy = original->Copy(*place.mount);
  copy.localPosition = {0, 0, depth};
  copy.SetActive(true);
  // Remembered so that DisplayFinalSymbols can destroy the copy, even if the duel is cut short.
  quickDrawMountObjects.push_back(&copy);
  return copy;
}

// Gives the clip's length for the caller to wait, or 0 when there is nothing to play, and then the
// shot isn't heard either. A new shot stops the one before it.
float QuickDrawController::PlaySymbolAnimation(const QuickDrawSymbol* record, ClipPlayer* animation) {
  const auto clip = record && animation ? animation->Find(record->symbolAnimationName) : nullptr;
  if (!clip) return 0;
  animation->Play(record->symbolAnimationName);
  if (record->bulletAudio) {
    if (currentBulletAudio) currentBulletAudio->Stop(false);
    currentBulletAudio = record->bulletAudio;
    currentBulletAudio->Play();
  }
  return clip->length;
}

static void Hide(const Ref<Symbol>& symbol) {
  if (symbol) symbol->Owner().SetActive(false);
}

// One after another.
Routine QuickDrawController::HitSymbols(std::vector<Place> places) {
  for (const Place& place : places) {
    // These get no hit; ShowMultiplier deals with them if their multiplier isn't 1.
    if (place.Shows("WW") || place.Shows("B1")) continue;
    const auto record =
        std::find_if(quickDrawSymbolList.begin(), quickDrawSymbolList.end(),
                     [&](const QuickDrawSymbol& each) { return place.Shows(each.symbolToReplaceName); });
    if (record == quickDrawSymbolList.end() || !record->symbolObject) continue;
    ClipPlayer* const animation = Spawn(place, record->symbolObject, record->zIndex).GetBelow<ClipPlayer>();
    if (!animation) continue;
    // Hidden only once a player is there to take its place, so a cell without one keeps its
    // symbol.
    Hide(place.symbol);
    co_await Seconds(PlaySymbolAnimation(&*record, animation));
  }
}

// All at once.
Routine QuickDrawController::DrawCurtains(std::vector<Place> places) {
  float seconds = 0;
  for (const Place& place : places) {
    if (place.data.multiplier == 1 || place.Shows("B1")) continue;
    const QuickDrawSymbol* const wild = WildFor("WW", place.data.multiplier);
    if (!wild || !wild->symbolObject || !overlayObject) continue;
    // ShowMultiplier later puts the wild at zIndex itself, so the two stay 10 apart: 20 for the
    // curtain where the wild has 30.
    ClipPlayer* const curtain = Spawn(place, overlayObject, wild->zIndex - 10).GetBelow<ClipPlayer>();
    const auto clip = curtain ? curtain->Find("QD_OverlayIn") : nullptr;
    if (!clip) continue;
    curtain->Play("QD_OverlayIn");
    // The length is still 0 at the first curtain, so the sound starts with that one and not again
    // with the others.
    if (seconds == 0 && highNoonAudioA) highNoonAudioA->Play();
    seconds = clip->length;
    StartRoutine(LoopCurtain(curtain, seconds));
  }
  if (seconds > 0) co_await Seconds(seconds);
}

Routine QuickDrawController::LoopCurtain(Ref<ClipPlayer> curtain, float seconds) {
  co_await Seconds(seconds);
  // Both waits have the same length, so ShowMultiplier may already be opening the first curtain,
  // and the loop mustn't replace that clip.
  if (curtain && !curtain->IsPlaying("QD_OverlayOut")) curtain->Play("QD_OverlayLoop");  // the first one goes at once
}

// Name and multiplier must both match, so "WW" with 3 and "WW" with 5 are separate records. The
// pointer leads into the list, which mustn't change while a routine holds it.
const QuickDrawController::QuickDrawSymbol* QuickDrawController::WildFor(std::string_view name, int multiplier) const {
  for (const QuickDrawSymbol& each : quickDrawWildSymbolList) {
    if (each.symbolToReplaceName == name && each.multiplier == multiplier) return &each;
  }
  return nullptr;
}

Routine QuickDrawController::ShowMultiplier(Place place) {
  const bool isBonus = place.Shows("B1");
  // "B1" starts with its record for 1, and the one for its real multiplier follows on the same
  // player.
  const QuickDrawSymbol* const record = isBonus ? WildFor("B1", 1) : WildFor("WW", place.data.multiplier);
  if (!record) {
    Platform::Log::Warning(fmt::format(
        "Error: symbol not found\n\nsymbolToReplace: {}\nsymbolWindowSymbol: {}\nquickDrawDataPiece.multiplier: {}\n"
        "quickDrawDataPiece.reel: {}\nquickDrawDataPiece.row: {}",
        place.symbol ? place.symbol->symbolName : "", symbolWindow.at(place.data.reel).at(place.data.row),
        place.data.multiplier, place.data.reel, place.data.row));
    co_return;
  }
  if (!record->symbolObject) co_return;
  // On a mount that began empty, a hit and a curtain make two children, and the front one, the
  // hit, is turned off. A curtain alone stays on.
  if (place.mount->Children().size() > 1) place.mount->Children().front()->SetActive(false);
  // Looked up before Spawn hangs another player on the same mount, which could be found instead.
  const Ref<ClipPlayer> curtain = isBonus ? nullptr : place.mount->GetBelow<ClipPlayer>();
  const Ref<ClipPlayer> animation = Spawn(place, record->symbolObject, record->zIndex).GetBelow<ClipPlayer>();
  if (animation) {
    Hide(place.symbol);
    const float seconds = PlaySymbolAnimation(record, animation.Get());
    // With a curtain the wild's clip runs while the curtain opens, and the wait comes further
    // down.
    if (!curtain) co_await Seconds(seconds);
    if (isBonus) co_await Seconds(PlaySymbolAnimation(WildFor("B1", place.data.multiplier), animation.Get()));
  }
  const auto leaving = curtain ? curtain->Find("QD_OverlayOut") : nullptr;
  if (!leaving) co_return;
  if (highNoonAudioB) highNoonAudioB->Play();
  curtain->Play("QD_OverlayOut");
  Hide(place.symbol);
  const float sound = highNoonAudioB && highNoonAudioB->clip ? highNoonAudioB->clip->Length() : 0;
  // The longer one counts: a clip of 1 second and a sound of 1.5 make a wait of 1.5. Without a
  // sound the clip decides.
  co_await Seconds(std::max(leaving->length, sound));
  if (highNoonAudioB) highNoonAudioB->Stop(true);
}

// The end

void QuickDrawController::Rest() {
  TimedStep::Rest();
  DisplayFinalSymbols();
}

void QuickDrawController::DisplayFinalSymbols() {
  for (const auto& sound : {currentBulletAudio, highNoonAudioA, highNoonAudioB}) {
    if (sound && sound->isPlaying) sound->Stop(true);
  }
  for (const QuickDrawData& draw : std::exchange(quickDrawData, {})) {
    const auto index = static_cast<size_t>(draw.reel);
    if (index >= reelContainer->reels.size() || index >= symbolWindow.size()) continue;
    Reel& reel = *reelContainer->reels[index];
    // The duel may have hidden this symbol, so it is turned on before the reel replaces it with
    // the one named in the window.
    if (const auto symbol = reel.GetSymbol(draw.row)) symbol->Owner().SetActive(true);
    reel.SpawnSymbol(draw.row, symbolWindow[index].at(draw.row));
  }
  // The list is emptied as it is read, so a repeated call has no copies left to destroy.
  for (const auto& object : std::exchange(quickDrawMountObjects, {})) {
    if (object) object->Destroy();
  }
}

}  // namespace Games::Shared
