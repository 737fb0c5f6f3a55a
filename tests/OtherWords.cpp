/*
 * Rewrites the server's replies in ways that a game should understand just as well: default values
 * left out or added, another order, numbers of another kind. Retell parses the replies about a
 * machine or a spin and sends four pieces of their data through RetellPiece; other texts pass as
 * they are. The constructor reads from the game which features ask for their data and how respins
 * are named. KeepUntilAsked holds such data back from the machine's reply, and AnswerTo hands it
 * out when the game asks.
 */
#include "OtherWords.h"

#include <algorithm>
#include <cstdlib>

#include "base/commands/play/Machines.h"
#include "games/bonuses/picks/rounds/PickControllerBase.h"
#include "games/bonuses/respins/extension/HoldAndRespinExtensionData.h"

using Practice::Json;

namespace {

// What a game takes for granted where nothing is said, by what it stands in.
struct Granted {
  const char* place;  // "Winnings/PaylineWins/#": the end of its path
  Json members;
};
// The values have to be those that the game itself assumes. A wrong one would change what a reply
// means, since RetellPiece both adds and removes members by this table. The slash in front keeps a
// longer name with the same ending from matching.
const std::vector<Granted>& AllGranted() {
  const Json none = Json::Object(), list = Json::List();
  const Json win = {{"Amount", 0}, {"BasePay", 0}, {"Mult", 1}, {"Locations", list}};
  const Json bonus = {{"PicksRemaining", -1}, {"TotalBonusWin", 0}};
  static const std::vector<Granted> all = {
      {"/Winnings", {{"PaylineWins", none}, {"ScatterWins", none}, {"WaysWins", none}, {"OverlayWins", none}}},
      {"/PaylineWins/#", win},
      {"/ScatterWins/#", win},
      {"/WaysWins/#", win},
      {"/OverlayWins/#", win},
      {"/FreeGamesParameters",
       {{"AdditionalFreeGamesAwarded", 0},
        {"FreeGamesAwarded", 0},
        {"FreeGamesUsed", 0},
        {"TotalBaseGameWin", 0},
        {"TotalFreeGamesWin", 0},
        {"NumInitiations", 1}}},
      {"/HoldAndRespin", {{"GamesPlayed", 0}, {"GamesRemaining", 0}, {"SpinsAwarded", 0}, {"TotalBonusWin", 0}}},
      {"/WindowPositions/#",
       {{"ReelIndex", 0},
        {"ReelStripIndex", -1},
        {"ReelStop", -1},
        {"ProgIndex", -1},
        {"CreditValue", 0},
        {"Locked", false}}},
      {"/NonLockingOrbs/#/#", {{"StripPositionIndex", 0}, {"CreditValue", 0}, {"ProgIndex", -1}}},
      {"/HoldAndRespinParameters",
       {{"HoldAndRespinGamesRemaining", 0}, {"GameNameThatTriggerdHoldAndRespin", ""}, {"IsP1P2Possible", false}}},
      {"/SymbolData/#", {{"ProgressiveAward", -1}}},
      {"/BartoLindleBonus", bonus},
      {"/HandyManBonus", bonus},
      {"/PickToBonus", {{"PicksRemaining", 0}, {"PickedIndex", -1}, {"TotalPickBonusWin", 0}}},
      {"/BartoLindleBonus/AvailablePicks/#", {{"PickType", 0}}},
      {"/HandyManBonus/AvailablePicks/#", {{"PickType", 0}}},
      {"/PickToBonusDataParameters", {{"PickToBonusInitiatingValue", 0}}},
      {"/WelMarrowBonusParameters", {{"PickToBonusInitiatingValue", 0}}},
      {"/TempleBonus/Rounds/#/AvailablePicks/#", {{"TotalAward", 0}, {"PickSum", 0}}},
      {"/PinataBonus/Rounds/#/AvailablePicks/#", {{"PinataFell", false}}},
      {"/CashGrab/PicksMade/#", {{"Value", 0}}},
      {"/DartBonus", {{"TotalWin", 0}, {"Multiplier", -1}}},
      {"/WheelBonusParameters", {{"ZorbixTriggered", false}, {"BonusInitiationValue", 0}}},
      {"/Wild2XLoc", {{"Row", -1}, {"Column", -1}}},
      {"/Wild3XLoc", {{"Row", -1}, {"Column", -1}}},
      {"/ActiveMultiplier", {{"Applied", false}}},
      {"/BaseDEWS/#", {{"NextRow", -1}}},
      {"/FreeGamesDEWS/#", {{"NextRow", -1}}},
      {"/LandedWedges/#", {{"WedgeStops", 0}, {"WedgeBaseValue", 0}}},
      {"/BuoyBonus", {{"BuoyBonusTotalWin", 0}}},
      {"/CountdownWildFeature", {{"CountdownWilds", list}}},
      {"/HospitalCharges/Rounds/#/AvailablePicks/#",
       {{"PickValue", 0}, {"SubBonus", ""}, {"EndRound", false}, {"EndBonus", false}}},
      {"/EyeExam", {{"ConsolationPay", 0}}},
      {"/SpinEffects", {{"KingStacks", none}, {"SymbolExpansions", none}}},
      {"/SpinResult", {{"OverlayLocations", list}, {"WildBlossoms", list}}},
      {"/SubBonusParameters", {{"NumInitiations", 1}}},
  };
  return all;
}

// Lists whose entries say where they belong.
constexpr const char* marked[] = {"/WindowPositions", "/NonLockingOrbs/#", "/SymbolData",         "/CountdownWilds",
                                  "/ActiveWilds",     "/WildBlossoms",     "/PersistentCdWilds/#"};

// Objects whose members are found by their numbers.
constexpr const char* numbered[] = {"/SymbolWindow",  "/Patterns",       "/machineInfo/Reels/Strips",
                                    "/CreditAmounts", "/NonLockingOrbs", "/SymbolCreditAmounts"};
// Here the first member is the reel and the second the row.
constexpr const char* ordered[] = {"/SingleWild", "/WildOverlayPos"};

// Numbers and lists that are read whatever kind they are.
constexpr std::pair<const char*, const char*> readAsTheyCome[] = {
    {"/OrbProperties/Progressive", "Index"}, {"/OrbProperties/Progressive", "Total"},
    {"/OrbProperties/Credit", "Value"},      {"/OrbProperties/Multiplier", "Value"},
    {"/PickToBonus", "PicksRemaining"},      {"/PickToBonus", "PickedIndex"},
    {"/PickToBonus", "TotalPickBonusWin"},   {"/WheelWins/#", "WedgeStop"},
    {"/AvailablePicks/#", "PickType"},       {"/GiftBoxes", "PickList"},
    {"/GiftBoxParameters", "Wins"}};

// Without ONLY_WORDS each kind of change is made. With it, only those whose word occurs in it:
// "less order" leaves out "more", "kinds", "places" and "asked". That helps to find the change
// that a game stumbles over. The variable is read once, at the first call.
bool Says(const char* what) {
  static const char* const only = std::getenv("ONLY_WORDS");
  return !only || std::string(only).find(what) != std::string::npos;
}

bool IsNumber(const std::string& name) {
  // Without the first check an empty name would count as a number, because all_of is true for
  // nothing.
  return !name.empty() && std::ranges::all_of(name, [](char letter) { return letter >= '0' && letter <= '9'; });
}

bool IsAmong(const auto& places, const std::string& place) {
  return std::ranges::any_of(places, [&](const char* each) { return place.ends_with(each); });
}

// A number as a fraction or a text, and a text as a number.
Json AsAnotherKind(const Json& value) {
  if (value.IsList()) {
    Json::List all;
    for (const Json& each : value.Items()) all.push_back(AsAnotherKind(each));
    return all;
  }
  const std::string text = value.Write();
  // Even numbers become fractions and odd ones texts, so both kinds occur and the same value
  // changes the same way each time: 4 becomes 4.0, 7 becomes "7", and -1, whose remainder is -1,
  // becomes "-1".
  if (text[0] != '"') return value.Long() % 2 == 0 ? Json(value.Double()) : Json(text);
  // Only texts made of digits become numbers; "-1" or an empty text stays.
  return IsNumber(value.Text()) ? Json(std::stoi(value.Text())) : value;
}

// Turns [a, b] into {"0": a, "1": b}.
Json Numbered(const Json::List& list) {
  Json::Object members;
  for (const Json& each : list) members.emplace_back(std::to_string(members.size()), each);
  return members;
}

void RetellPiece(Json& piece, const std::string& place) {
  if (piece.IsList()) {
    for (Json& each : piece.Items()) RetellPiece(each, place + "/#");
    if (Says("order") && IsAmong(marked, place)) std::ranges::reverse(piece.Items());
    // The entries are done by now, under the place "/Rounds/#". The new object goes on through the
    // part for objects below, where it keeps its order, because "/Rounds" is not among the
    // numbered places.
    if (Says("kinds") && place.ends_with("/Rounds")) piece = Numbered(piece.Items());
  }
  if (!piece.IsObject()) return;
  Json::Object& members = piece.Members();
  // Numbers in names become "#", as for the entries of lists. So "/PaylineWins/3" is found as
  // "/PaylineWins/#", whether the wins stand in a list or in an object.
  for (auto& [name, value] : members) RetellPiece(value, place + "/" + (IsNumber(name) ? "#" : name));
  for (const Granted& granted : AllGranted()) {
    if (!place.ends_with(granted.place)) continue;
    // A payline win {"Amount": 50, "Mult": 1} becomes {"Amount": 50, "BasePay": 0, "Locations":
    // []}: Amount differs from its default and stays, Mult equals it and goes, the other two are
    // added. Each name comes up once, so what was erased is not added again.
    for (const auto& [name, value] : granted.members.Members()) {
      const auto found = std::ranges::find(members, name, &Json::Object::value_type::first);
      if (found == members.end()) {
        if (Says("more")) members.emplace_back(name, value);
      } else if (found->second == value && Says("less")) {
        members.erase(found);
      }
    }
  }
  // This comes after the defaults, which are compared with the numbers as the server wrote them.
  // Added members change too: a missing PickedIndex of "/PickToBonus" is added as -1 and then
  // becomes the text "-1".
  for (const auto& [where, name] : readAsTheyCome) {
    if (place.ends_with(where) && std::as_const(piece)[name] && Says("kinds")) {
      piece[name] = AsAnotherKind(std::as_const(piece)[name]);
    }
  }
  if (place.ends_with("/GameTriggered") || place.ends_with("/CasinoTriggered")) {  // those that were hit, or all
    if (Says("less")) std::erase_if(members, [](const auto& jackpot) { return !jackpot.second["Triggered"].Bool(); });
  }
  // Of wins, for example, the server chooses the order.
  const bool isList = !members.empty() && IsNumber(members.front().first);
  // Members with real names are turned round, except where the order has a meaning. Whether the
  // names are numbers is judged by the first one; such members are turned round only at the
  // numbered places, where "0", "1", "2" become "2", "1", "0".
  if (Says("order") && !IsAmong(ordered, place) && (!isList || IsAmong(numbered, place))) members.reverse();
}

// Shortens a name such as "Game.HoldAndRespin" to "HoldAndRespin", for where the spin was and for
// where the next one will be. Other places keep their names.
void NameRespinsAlone(Json& spin) {
  static const std::string respins = "HoldAndRespin";
  for (const char* word : {"Location", "NextLocation"}) {
    Json& place = spin[word]["Game"];
    if (place.Text().ends_with("." + respins)) place = respins;
  }
}

}  // namespace

// The game is searched only here, so it has to be complete by now. The last one constructed is the
// one on the line, and it must live as long as texts are told.
OtherWords::OtherWords(SceneObject& game) {
  for (const auto* controller : game.AllBelow<Games::Shared::PickControllerBase>(true)) {
    if (controller->allowServerRequests) askingFeatures.insert(controller->featureName);
  }
  knowsRespinsByName = game.GetBelow<Games::Shared::HoldAndRespinFeatureNameDataForwarder>();
  onTheLine = this;
}

double OtherWords::PauseBefore(const std::string& text) {
  // The command is searched for in the raw text without parsing it. The quotation marks keep a
  // longer name that contains it from matching.
  const bool isReport = text.find("\"" + std::string(ServerCommands::PresentationComplete) + "\"") != text.npos;
  return isReport ? pauseBeforeReport : 0;
}

// A feature that is taken up in the middle hears what is in it only when it asks.
void OtherWords::KeepUntilAsked(Json& data) {
  const std::string& feature = std::as_const(data)["lastSpin"]["Location"]["Game"].Text();
  // What was kept for an earlier reply is forgotten, even if nothing is kept this time.
  kept = {};
  if (!askingFeatures.contains(feature) || data["wasPresentationCompleteCalled"].Bool() || !Says("asked")) return;
  // Has to come before the erasing below, while the spin still has its rounds and picks. The last
  // spin is filed under "spinResult", as in the reply to a spin.
  kept = {{"spinResult", data["lastSpin"]}, {"player", data["player"]}, {"serverTime", data["serverTime"]}};
  std::erase_if(data["lastSpin"]["SpinResult"].Members(), [](const auto& each) {
    return each.second.IsObject() && (std::as_const(each.second)["Rounds"] || std::as_const(each.second)["PicksMade"]);
  });
}

std::string OtherWords::AnswerTo(const std::string& text) {
  const Json request = Json::Parse(text);
  const std::string& command = request["command"].Text();
  // A request with BetInformation is a new spin and goes to the server, as does everything else
  // while nothing is kept.
  if (!kept || command != ServerCommands::GetSpinResult || request["params"]["BetInformation"]) return "";
  // The exchange empties what was kept, so a second request reaches the server. The answer is left
  // in plain words here, because it passes through Retell on its way to the player.
  return Json{{"type", "RESPONSE"},
              {"command", command},
              {"requestId", request["requestId"]},
              {"success", true},
              {"data", std::exchange(kept, {})}}
      .Write();
}

std::string OtherWords::Retell(const std::string& text) {
  Json message = Json::Parse(text);
  const std::string command = message["command"].Text();
  if (command != ServerCommands::GetMachineInfo && command != ServerCommands::GetSpinResult) return text;
  Json& data = message["data"];
  if (command == ServerCommands::GetMachineInfo) {
    // Reads the name of the place before NameRespinsAlone may shorten it.
    KeepUntilAsked(data);
    if (knowsRespinsByName && std::as_const(data)["lastSpin"] && Says("places")) NameRespinsAlone(data["lastSpin"]);
  }
  for (const char* piece : {"machineInfo", "machineStates", "spinResult", "lastSpin"}) {
    // The name of the piece begins the path, so a place in the tables can reach up to it, as
    // "/machineInfo/Reels/Strips" does.
    if (std::as_const(data)[piece]) RetellPiece(data[piece], std::string("/") + piece);
  }
  return message.Write();
}
