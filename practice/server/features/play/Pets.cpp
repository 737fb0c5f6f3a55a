#include "base/commands/play/Pets.h"

#include <algorithm>
#include <cmath>

#include "base/commands/offers/Store.h"
#include "engine/text/Format.h"
#include "practice/server/Feature.h"

namespace Practice {

using namespace ServerCommands;

// Pets grow hungry and lonely by the hour, and fall asleep when they have nothing left of either. One that is awake
// watches its player spin: it learns from that, and can raise what he wins.
class Pets : public Feature {
 public:
  Pets() {
    On(PetActionActivate, &Pets::Activate);
    On(PetActionFallAsleep, &Pets::FallAsleep);
    On(PetActionFeed, &Pets::Feed);
    On(PetActionLove, &Pets::Love);
    On(PetActionWhistle, &Pets::Whistle);
    On(PetActionPerformTrick, &Pets::PerformTrick);
    On(PetActionUseToy, &Pets::UseToy);
    On(PetActionUseCosmetic, &Pets::Wear);
    On(PetActionUsePerk, &Pets::SwitchPerk);
    On(PetPerkExpired, &Pets::EndPerk);
    On(PetPowerUpActivate, &Pets::StartPowerUp);
    On(PetPowerUpPause, &Pets::PausePowerUp);
    On(PetPowerUpExpired, &Pets::EndPowerUp);
    On(PetPowerUpLevelUp, &Pets::RaisePowerUp);
    On(PetAllocateSupplies, &Pets::ShareOutSupplies);
    On(PetSaveSettings, &Pets::ChangeSettings);
  }

  void SignedIn(Player& player) override {
    player.Update(StoreInventory, {{"petStore", {{"defaultTab", "PetFood"}, {"tabs", Shelves()}}}});
    PauseAfterTheLastSpin(player);
    SayPets(player);
    TellOfExpiredPerks(player);
    player["pets"]["sharesOutLater"] = false;
  }
  void CameBack(Player& player) override { SayPets(player); }  // food may have come meanwhile
  // He chooses himself what power-ups are for. That takes a while, and nobody does it between two spins. Whoever puts
  // it off is asked again when he starts the app anew, or gets more of them.
  void SettledInLobby(Player& player) override {
    if (player.Has("PetPowerUp") == 0 || std::exchange(player["pets"]["sharesOutLater"], true).Bool()) return;
    player.Event(TriggerPetResourceAllocationPopup,
                 {{"assetId", table["presentToShare"]}, {"powerUp", player.Has("PetPowerUp")}});
  }
  void InLobby(Player& player, Json& panels) override {
    if (HasPets(player)) panels["lobbyFooter"].Add(table["button"]);
  }
  void InGame(Player& player, const std::string&, Json& panels) override {
    if (HasPets(player)) panels["sidePanel"].Add(table["besideGames"]);
  }

  void SpinPlayed(Player& player, const Json& spin) override {
    if (!HasPets(player)) return;
    Json& own = player["pets"];
    Json& pet = ActivePet(player);
    const bool isOfUse = IsAwake(pet) && HasUseFor(player, PowerUpOf(pet).first);
    if (isOfUse && GoOn(pet)) SayPets(player);
    if (!isOfUse && Pause(pet)) SayPause(player);
    if (!IsAwake(pet)) return;
    const auto& [type, powerUp] = PowerUpOf(pet);
    if (powerUp && isOfUse) {
      Contribute(player, type, powerUp, spin["SpinResult"]["Winnings"]["Total"].Long());
      pet["helpedAt"] = server->Now();
    } else {
      Pause(pet);  // one that has just run out doesn't rest
    }
    pet["hasHelped"] = powerUp && isOfUse;
    own["spins"] += 1;
    if (own["spins"].Long() % table["spinsToLearn"].Long() == 0) Learn(player);
  }
  // A spin takes the power-up that it was made with along into its free games and bonuses.
  void WonInBonus(Player& player, std::int64_t coins, std::int64_t) override {
    if (!HasPets(player) || !IsAwake(ActivePet(player))) return;
    const auto& [type, powerUp] = PowerUpOf(ActivePet(player));
    const bool isAtWork = powerUp["until"].Long() > server->Now() || (powerUp && ActivePet(player)["hasHelped"].Bool());
    const bool isForWins = type == "IncreasedWins" || type == "IncreasedTournamentPoints";
    if (isAtWork && isForWins) Contribute(player, type, powerUp, coins);
  }

  void Received(Player& player, const std::string& kind, std::int64_t amount) override {
    if (kind == "PlayerLevel") {
      for (const auto& [id, pet] : table["pets"].Members()) {
        const std::int64_t level = player.Has("PlayerLevel");
        if (IsPlayable(player, id) && level - amount < pet["level"].Long()) Welcome(player, id);
      }
    } else if (kind == "PetSuperWhistle" || kind == "PetWhistle") {
      Wake(ActivePet(player), 100);
      player["pets"]["whistleFrom"] = 0;
    }
    if (kind == "PetPowerUp") player["pets"]["sharesOutLater"] = false;
    if (kind.starts_with("Pet")) SayPets(player);
  }

  void TimePassed(Player& player) override {
    RestWithThePlayer(player);
    const Json& pet = player["pets"]["all"][player["pets"]["active"].Text()];
    const double hungryAfter = pet["food"].Double() / table["needs"]["food"]["perHour"].Double();
    if (!HasFoodDish(pet) || !IsAwake(pet) || HoursSince(pet) < hungryAfter) return;
    const std::int64_t food = player.Has("PetFood");
    SayPets(player);
    if (player.Has("PetFood") < food) player.Event(PetAutoFeedComplete);
  }

  // Behind the line stands for which pet, thing or power-up it is. Food and whistles do without one.
  Json MakeToOrder(const std::string& product) const override {
    const size_t line = product.find('|');
    const bool isForOne = line != product.npos;
    const Json shelves = Shelves();
    for (const auto& [name, tab] : shelves.Members()) {
      for (Json made : tab["inventory"].Items()) {
        const std::string pattern = made["id"].Text();
        if (isForOne ? !pattern.starts_with(product.substr(0, line + 1)) : pattern != product) continue;
        made["id"] = product;
        for (auto& [kind, goods] : made["deliverables"].Members()) {
          if (isForOne) goods["id"] = product.substr(line + 1);
        }
        return made;
      }
    }
    return {};
  }

  // Goods for one pet or power-up say for which: "Maple|ToyBall", "IncreasedWins".
  void Purchased(Player& player, const Json& product) override {
    for (const auto& [kind, goods] : product["deliverables"].Members()) {
      if (kind.starts_with("Pet") && goods["id"]) Deliver(player, kind, goods["id"].Text(), goods["amount"].Long());
    }
  }

 private:
  static constexpr std::int64_t hour = 60 * 60 * 1000;

  // Who is there

  bool HasPets(const Player& player) const { return player.Has("PlayerLevel") >= FirstLevel(); }
  std::int64_t FirstLevel() const { return server->UnlockLevel("petFeatureUnlockLevel"); }
  bool IsPlayable(const Player& player, const std::string& id) const {
    const Json& level = table["pets"][id]["level"];
    return level && player.Has("PlayerLevel") >= level.Long();
  }

  // With all that has happened to it since the last time.
  Json& PetOf(Player& player, const std::string& id) {
    if (!std::as_const(table)["pets"][id]) throw Refusal("UnknownPet");
    Json& pet = player["pets"]["all"][id];
    if (!pet || !IsPlayable(player, id)) {
      pet = {{"since", server->Now()}};
      for (const auto& [need, rules] : table["needs"].Members()) pet[need] = rules["atFirst"].Double();
      for (const char* kind : {"toys", "tricks"}) {
        for (const auto& [item, data] : table[kind].Members()) {
          if (data["isOwn"].Bool()) pet["has"][item] = true;
        }
      }
    }
    if (id != player["pets"]["active"].Text()) pet["since"] = server->Now();  // it waits, and needs nothing meanwhile
    GrowHungry(player, pet);
    return pet;
  }
  Json& ActivePet(Player& player) { return PetOf(player, player["pets"]["active"].Text()); }
  Json& AwakePet(Player& player, const Json& request) {
    Json& pet = PetOf(player, request["petId"].Text());
    player.HasFound(TriggerPetFeatureUnlockedPopup);
    return IsAwake(pet) ? pet : throw Refusal("PetIsAsleep");
  }

  // Its needs

  static bool IsAwake(const Json& pet) { return pet["food"].Double() > 0 && pet["love"].Double() > 0; }

  // Up to the moment when it falls asleep. From then on it needs nothing.
  void GrowHungry(Player& player, Json& pet) {
    double hours = HoursSince(pet);
    pet["since"] = server->Now();
    if (player["pets"]["settings"]["snoozeMode"].Bool()) return;
    do {
      double awake = hours;
      for (const auto& [need, rules] : table["needs"].Members()) {
        awake = std::min(awake, pet[need].Double() / rules["perHour"].Double());
      }
      for (const auto& [need, rules] : table["needs"].Members()) {
        const double left = pet[need].Double() - awake * rules["perHour"].Double();
        pet[need] = left < 1e-6 ? 0.0 : left;
      }
      hours -= awake;
    } while (EatsFromDish(player, pet));
  }
  double HoursSince(const Json& pet) const { return static_cast<double>(server->Now() - pet["since"].Long()) / hour; }

  // The dish keeps a pet from hunger, not from loneliness.
  bool EatsFromDish(Player& player, Json& pet) {
    if (!HasFoodDish(pet) || player.Has("PetFood") < 1 || pet["food"].Double() > 0 || pet["love"].Double() <= 0) {
      return false;
    }
    player.Take("PetFood", 1);
    pet["food"] = table["needs"]["food"]["brings"].Double();
    return true;
  }
  bool HasFoodDish(const Json& pet) const {
    const Json& dish = pet["perks"]["FoodDish"];
    return dish["inUse"].Bool() && dish["until"].Long() > server->Now();
  }

  void Bring(Json& pet, const char* need) {
    const Json& rules = table["needs"][need];
    pet[need] = std::min(100.0, pet[need].Double() + rules["brings"].Double());
  }
  void Wake(Json& pet, double needs) {
    for (const auto& [need, rules] : table["needs"].Members()) pet[need] = std::max(pet[need].Double(), needs);
  }

  void Feed(Player& player, const Json& request) {
    Json& pet = AwakePet(player, request);
    if (pet["food"].Double() > table["needs"]["food"]["takesMoreBelow"].Double()) throw Refusal("PetHasEnough");
    player.Take("PetFood", 1);
    Bring(pet, "food");
    SayPets(player);
  }
  // Of which no pet ever has enough.
  void Love(Player& player, const Json& request) {
    Bring(AwakePet(player, request), "love");
    SayPets(player);
  }
  void FallAsleep(Player& player, const Json& request) {
    const bool isAwake = IsAwake(PetOf(player, request["petId"].Text()));
    SayPets(player);
    if (isAwake) throw Refusal("PetIsAwake");
  }
  void Whistle(Player& player, const Json&) {
    Json& from = player["pets"]["whistleFrom"];
    if (from.Long() > server->Now()) throw Refusal("WhistleRests");
    from = server->Now() + table["whistle"]["hours"].Long() * hour;
    Wake(ActivePet(player), table["whistle"]["brings"].Double());
    SayPets(player);
    player.Celebrate({{"PetWhistle", {{"amount", 1}}}});  // beside a game it sleeps on until then
  }

  // What it has

  void PerformTrick(Player& player, const Json& request) { Show(player, request, "trickId"); }
  void UseToy(Player& player, const Json& request) { Show(player, request, "toyId"); }
  void Show(Player& player, const Json& request, const char* item) {
    if (!AwakePet(player, request)["has"][request[item].Text()]) throw Refusal("NotOwned");
    player.Answer({{item, request[item]}});
  }
  void Wear(Player& player, const Json& request) {
    Json& pet = PetOf(player, request["petId"].Text());
    pet["wears"] = Json::Object();
    for (const Json& item : request["inUse"].Items()) {
      if (pet["has"][item.Text()]) pet["wears"][item.Text()] = true;
    }
    SayPets(player);
  }
  void SwitchPerk(Player& player, const Json& request) {
    Json& perk = PetOf(player, request["petId"].Text())["perks"][request["perkType"].Text()];
    if (perk["until"].Long() <= server->Now()) throw Refusal("NotOwned");
    perk["inUse"] = request["inUse"];
    SayPets(player);
    player.Answer({{"petId", request["petId"]}, {"perkType", request["perkType"]}, {"inUse", request["inUse"]}});
  }
  void EndPerk(Player& player, const Json& request) {
    Json& perk = PetOf(player, request["petId"].Text())["perks"][request["perkType"].Text()];
    if (IsOver(perk)) perk["inUse"] = false;
    SayPets(player);
    player.Answer({{"petId", request["petId"]}, {"perkType", request["perkType"]}});
  }

  // One that is in use, and whose end the player hasn't heard of.
  bool IsOver(const Json& perk) const { return perk["inUse"].Bool() && perk["until"].Long() <= server->Now(); }
  // While he was away. At home he sees what is missing, and may have it again.
  void TellOfExpiredPerks(Player& player) {
    Json expired = Json::List();
    for (auto& [type, perk] : ActivePet(player)["perks"].Members()) {
      if (!IsOver(perk)) continue;
      perk["inUse"] = false;
      expired.Add({{"type", type}});
    }
    if (!expired.Items().empty()) player.Update(TriggerPetPerkExpiredEvent, {{"perks", expired}});
  }

  void Deliver(Player& player, const std::string& kind, const std::string& id, std::int64_t amount) {
    const size_t end = id.find('|');
    const std::string item = end == id.npos ? "" : id.substr(end + 1);
    if (kind == "PetPowerUp") {
      player.Take("PetPowerUp", amount);
      player["pets"]["powerUps"][id] += amount;
    } else if (kind == "PetXP") {
      PetOf(player, id)["xp"] += amount;
    } else if (kind == "PetPerk") {
      Json& perk = PetOf(player, id.substr(0, end))["perks"][item];
      const std::int64_t from = std::max(perk["until"].Long(), server->Now());
      perk = {{"until", from + table["perks"][item]["days"].Long() * GameServer::day}, {"inUse", true}};
    } else {
      PetOf(player, id.substr(0, end))["has"][item] = true;
    }
    SayPets(player);
  }

  // Power-ups: a pet has one at a time. While it is paused its time stands still.

  std::pair<std::string, Json> PowerUpOf(const Json& pet) const {
    for (const auto& [type, powerUp] : pet["powerUps"].Members()) {
      if (powerUp["until"].Long() > server->Now() || powerUp["left"].Long() > 0) return {type, powerUp};
    }
    return {};
  }
  // What raises points waits for a tournament, and what finds balls for a bet and a hall that take some.
  static bool HasUseFor(Player& player, const std::string& type) {
    const Json& contest = player["tournaments"];
    if (type == "IncreasedTournamentPoints") return !contest["current"].Text().empty() && contest["isRunning"].Bool();
    return type != "ExtraBingoBalls" || !player["bingo"]["takesNone"].Bool();
  }
  // True when one was running.
  bool Pause(Json& pet) const { return PauseAt(server->Now(), pet); }
  static bool PauseAt(std::int64_t time, Json& pet) {
    bool wasRunning = false;
    for (auto& [type, powerUp] : pet["powerUps"].Members()) {
      const std::int64_t left = powerUp["until"].Long() - time;
      if (left > 0) powerUp["left"] = left;
      wasRunning |= left > 0;
      powerUp["until"] = 0;
    }
    return wasRunning;
  }
  void SayPause(Player& player) {
    SayPets(player);
    player.Say("RESPONSE", PetPowerUpPause, {}, {{"success", true}});  // as if he had asked for that
  }
  // He reads something, or is away. What he has only just started has all its time left when he spins. That may have
  // been long ago: his device has slept.
  void RestWithThePlayer(Player& player) {
    Json& pet = player["pets"]["all"][player["pets"]["active"].Text()];
    const Json& last = pet;
    const bool hasHelped = last["hasHelped"].Bool();
    const std::int64_t helpedAt = last["helpedAt"].Long();
    const std::int64_t patience = table["powerUpRests"][hasHelped ? "afterSpin" : "afterStart"].Long();
    const std::int64_t restsFrom = helpedAt + 1000 * patience;
    const auto isRunning = [&](const auto& powerUp) { return powerUp.second["until"].Long() > restsFrom; };
    if (server->Now() < restsFrom || std::ranges::none_of(last["powerUps"].Members(), isRunning)) return;
    PauseAt(hasHelped ? restsFrom : helpedAt, pet);
    SayPause(player);
  }
  // The app was gone before it could ask for that.
  void PauseAfterTheLastSpin(Player& player) {
    const Json& pet = player["pets"]["all"][player["pets"]["active"].Text()];
    if (pet["helpedAt"]) PauseAt(pet["helpedAt"].Long(), ActivePet(player));
  }

  // With the next spin, after a rest.
  bool GoOn(Json& pet) const {
    bool hasRested = false;
    for (auto& [type, powerUp] : pet["powerUps"].Members()) {
      if (powerUp["left"].Long() <= 0) continue;
      powerUp["until"] = server->Now() + powerUp["left"].Long();
      powerUp["left"] = 0;
      hasRested = true;
    }
    return hasRested;
  }

  void StartPowerUp(Player& player, const Json& request) {
    const std::string& type = request["powerUpType"].Text();
    const std::string& id = request["petId"].Text();
    if (!table["powerUps"][type]) throw Refusal("UnknownPowerUp");
    if (!IsPlayable(player, id)) throw Refusal("PetIsLocked");
    Json& pet = PetOf(player, id);
    const std::int64_t unit = table["casino"]["updates"]["GenericAccountConfig"]["petPowerUpUnit"].Long();
    Json& own = pet["powerUps"][type];
    std::int64_t time = std::max(own["left"].Long(), own["until"].Long() - server->Now());
    if (own["left"].Long() <= 0) {
      Json& uses = player["pets"]["powerUps"][type];
      if (uses.Long() < 1) throw Refusal("NoPowerUpsLeft");
      uses += -1;
      time = std::max<std::int64_t>(time, 0) + unit;
    }
    for (auto& [other, powerUp] : pet["powerUps"].Members()) powerUp["until"] = powerUp["left"] = 0;
    own["until"] = server->Now() + time;
    own["lasts"] = std::max(time, unit);
    pet["helpedAt"] = server->Now();
    pet["hasHelped"] = false;
    if (player["pets"]["active"] != Json(id)) Choose(player, id);
    const bool wasAsleep = !IsAwake(pet);
    if (wasAsleep) Wake(pet, table["whistle"]["brings"].Double());
    SayPets(player);
    player.Answer({{"petId", id}, {"powerUpType", type}, {"awakenPet", wasAsleep}});
  }
  void PausePowerUp(Player& player, const Json& request) {
    Pause(PetOf(player, request["petId"].Text()));
    SayPets(player);
  }
  void EndPowerUp(Player& player, const Json& request) {
    for (auto& [type, powerUp] : PetOf(player, request["petId"].Text())["powerUps"].Members()) {
      if (powerUp["until"].Long() <= server->Now()) powerUp["until"] = 0;
    }
    SayPets(player);
  }

  // So much experience makes the next level.
  std::int64_t ExperienceFor(std::int64_t level) const { return table["experienceForLevel"].Long() * level; }
  void RaisePowerUp(Player& player, const Json& request) {
    Json& pet = PetOf(player, request["petId"].Text());
    Json& powerUp = pet["powerUps"][request["powerUpType"].Text()];
    const std::int64_t level = std::max<std::int64_t>(1, powerUp["level"].Long());
    if (level >= table["levelsOfPowerUps"].Long()) throw Refusal("HighestLevel");
    const std::int64_t missing = ExperienceFor(level) - powerUp["xp"].Long();
    const std::int64_t spent = std::min(missing, pet["xp"].Long());
    pet["xp"] += -spent;
    powerUp["xp"] = spent == missing ? 0 : powerUp["xp"].Long() + spent;
    powerUp["level"] = spent == missing ? level + 1 : level;
    SayPets(player);
    player.Answer({{"petId", request["petId"]}});
  }
  void ShareOutSupplies(Player& player, const Json& request) {
    std::int64_t total = 0;
    for (const auto& [type, uses] : request["powerUp"].Members()) {
      if (!table["powerUps"][type] || uses.Long() < 0) throw Refusal("UnknownPowerUp");
      total += uses.Long();
    }
    player.Take("PetPowerUp", total);
    for (const auto& [type, uses] : request["powerUp"].Members()) player["pets"]["powerUps"][type] += uses.Long();
    SayPets(player);
    player.Answer({{"powerUp", request["powerUp"]}});
  }

  static std::int64_t HelpOf(const Json& rules, const Json& powerUp) {
    return rules["perLevel"].Long() * std::max<std::int64_t>(1, powerUp["level"].Long());
  }

  // What a spin brings more because of it. It is said before the reels stop, and flies to its place afterwards.
  void Contribute(Player& player, const std::string& type, const Json& powerUp, std::int64_t win) {
    const std::int64_t percent = HelpOf(table["powerUps"][type], powerUp);
    std::int64_t amount = 0;
    if (type == "IncreasedWins") {
      amount = (win * percent + 99) / 100;  // no win is too small for it
      if (amount > 0) player.Give({{"Coins", {{"amount", amount}}}});
      player["machines"]["raisedBy"] = amount;
    } else if (type == "ExtraVIPXP") {
      amount = percent;
      player.Give({{"VIPXP", {{"amount", amount}}}});
    } else if (type == "IncreasedPlayerXP") {
      amount = percent;
      player["levels"]["raisedBy"] = percent;  // from the next spin on
    } else if (type == "ExtraBingoBalls" && server->random.Range(0, 100) < percent) {
      amount = 1;
      player.Give({{"BingoBalls", {{"amount", amount}}}});
    } else if (type == "IncreasedTournamentPoints") {
      player["tournaments"]["raisedBy"] = percent;  // only the contest knows of how much, and says so
    }
    if (amount > 0) player.Event(TriggerPetPowerUpContribute, {{"powerUsed", type}, {"amountEarned", amount}});
  }

  // Learning

  void Learn(Player& player) {
    Json& own = player["pets"];
    const std::int64_t experience = table["learns"].Long();
    ActivePet(player)["xp"] += experience;
    own["points"] += experience;
    const bool isLevelUp = own["points"].Long() >= PointsForLevel(player);
    if (isLevelUp) {
      own["points"] = 0;
      own["level"] += 1;
    }
    SayPets(player);
    player.Event(TriggerPetRewardedExperience, {{"petId", own["active"]}, {"petXP", experience}});
    if (isLevelUp) GivePresent(player);
  }
  std::int64_t PointsForLevel(Player& player) const {
    return table["pointsForLevel"].Long() * (player["pets"]["level"].Long() + 1);
  }
  void GivePresent(Player& player) {
    const Json::List& presents = table["presents"].Items();
    const Json& present = presents[static_cast<size_t>(player["pets"]["level"].Long()) % presents.size()];
    player.Give(present);
    if (!present["PetPowerUp"]) player.CelebrateAtHome(present);
  }

  // Coming and going

  // The first one goes along at once. Any other waits at home until the player has met and chosen it.
  void Welcome(Player& player, const std::string& id) {
    if (id == player["pets"]["active"].Text()) {
      player.EventAtHome(TriggerPetFeatureUnlockedPopup, {{"assetId", table["firstPet"]}});
      server->Tell([&](Feature& feature) { feature.PanelsChanged(player); });  // it has a panel beside the games
    } else {
      player.EventAtHome(TriggerPetUnlockedPopup, {{"petId", id}});
    }
    SayPets(player);
  }
  void Choose(Player& player, const std::string& id) {
    Pause(ActivePet(player));
    PetOf(player, id);  // it has waited until now
    player.HasFound(TriggerPetUnlockedPopup, {{"petId", id}});
    player["pets"]["active"] = id;
  }
  void Activate(Player& player, const Json& request) {
    const std::string& id = request["petId"].Text();
    if (!IsPlayable(player, id)) throw Refusal("PetIsLocked");
    Choose(player, id);
    SayPets(player);
  }
  void ChangeSettings(Player& player, const Json& request) {
    ActivePet(player);  // its sleep without needs begins or ends now
    for (const char* setting : {"hidePetDash", "playSounds", "snoozeMode"}) {
      player["pets"]["settings"][setting] = request[setting];
    }
    SayPets(player);
  }

  // Telling of it

  void SayPets(Player& player) {
    Json& own = player["pets"];
    if (HasPets(player) && !own["since"]) own["since"] = server->Today();
    std::vector<Json> pets;
    for (const auto& [id, data] : table["pets"].Members()) pets.push_back(Describe(player, id, data));
    Json powerUps = Json::Object();
    for (const auto& [type, rules] : table["powerUps"].Members()) powerUps[type] = own["powerUps"][type].Long();
    const std::int64_t days = own["since"] ? server->Today() - own["since"].Long() : 0;
    Json data = {
        {"activePet", own["active"]},
        {"supplies",
         {{"food", player.Has("PetFood")},
          {"whistle", {{"inactiveUntil", own["whistleFrom"].Long()}}},
          {"powerUp", powerUps}}},
        {"pets", pets},
        {"level",
         {{"index", own["level"].Long() + 1}, {"points", own["points"].Long()}, {"maximum", PointsForLevel(player)}}},
        {"tutorialState", {{"powerHitData", player["powerHitData"]["PetTutorial"]}}},
        {"accountTracking", {{"dailySessionsSinceFeatureUnlocked", days}}}};
    if (own["settings"]) data["userSettings"] = own["settings"];
    player.Update(PetUpdate, data);
  }

  Json Describe(Player& player, const std::string& id, const Json& data) {
    const Json& pet = PetOf(player, id);
    const bool isPlayable = IsPlayable(player, id);
    Json told = {{"petId", id},
                 {"petName", data["name"]},
                 {"petKind", data["kind"]},
                 {"petXP", pet["xp"].Long()},
                 // Nobody waits for the one that comes with the home.
                 {"unlockLevel", data["level"].Long() > FirstLevel() ? data["level"].Long() : 1},
                 {"status", isPlayable      ? "Playable"
                            : data["level"] ? "Locked"
                                            : "ComingSoon"}};
    const bool isResting = !IsAwake(pet) || player["pets"]["settings"]["snoozeMode"].Bool();
    for (const auto& [need, rules] : table["needs"].Members()) {
      told["resources"][need] = {
          {"balancePercent", pet[need]},
          {"depletionRate", isResting ? Json(0) : rules["perHour"]},
          {"timeLeftWhenPaused", std::llround(pet[need].Double() / rules["perHour"].Double() * hour)},
          {"replenishThreshold", rules["takesMoreBelow"]}};
    }
    for (const char* kind : {"cosmetics", "toys", "tricks"}) told[kind] = ItemsOf(pet, table[kind]);
    told["perks"] = PerksOf(pet);
    std::vector<Json> powerUps;
    for (const auto& [type, rules] : table["powerUps"].Members()) {
      powerUps.push_back(DescribePowerUp(type, rules, pet["powerUps"][type]));
    }
    told["powerUpState"] = powerUps;
    return told;
  }
  std::vector<Json> ItemsOf(const Json& pet, const Json& items) const {
    std::vector<Json> told;
    for (const auto& [id, item] : items.Members()) {
      told.push_back({{"id", id},
                      {"name", item["name"]},
                      {"description", item["text"]},
                      {"productId", id},
                      {"inUse", pet["wears"][id].Bool()},
                      {"unlocked", pet["has"][id].Bool()}});
    }
    return told;
  }
  std::vector<Json> PerksOf(const Json& pet) const {
    std::vector<Json> told;
    for (const auto& [id, item] : table["perks"].Members()) {
      const Json& perk = pet["perks"][id];
      told.push_back(
          {{"id", id},
           {"type", id},
           {"name", item["name"]},
           {"description", Engine::ReplaceAll(item["text"].Text(), "%days%", std::to_string(item["days"].Long()))},
           {"productId", id},
           {"inUse", perk["inUse"].Bool()},
           {"unlocked", perk["until"].Long() > server->Now()}});
      if (perk["until"]) told.back()["expiryTime"] = perk["until"];
    }
    return told;
  }
  Json DescribePowerUp(const std::string& type, const Json& rules, const Json& own) const {
    const std::int64_t level = std::max<std::int64_t>(1, own["level"].Long());
    return {{"type", type},
            {"name", rules["name"]},
            {"description", Engine::ReplaceAll(rules["text"].Text(), "%amount%", std::to_string(HelpOf(rules, own)))},
            {"level", level},
            {"maxLevel", table["levelsOfPowerUps"]},
            {"levelXP", own["xp"].Long()},
            {"terminalXP", ExperienceFor(level)},
            {"expiryTime", own["until"].Long()},
            {"startingDuration", own["lasts"].Long()},
            {"timeLeftWhenPaused", own["left"].Long()}};
  }

  // The store

  Json Shelves() const {
    static constexpr const char* kinds[][3] = {{"cosmetics", "PetCosmetic", "PetCosmetic"},
                                               {"toys", "PetToy", "PetToy"},
                                               {"tricks", "PetTrick", "PetTrick"},
                                               {"perks", "PetPerk", "PetPerk"}};
    Json tabs = Json::Object();
    for (const auto& [name, products] : table["shelves"].Members()) {
      tabs[name] = {{"tab", name}, {"inventory", products}};
    }
    for (const auto& [list, tab, goods] : kinds) {
      tabs[tab]["tab"] = tab;
      for (const auto& [id, item] : table[list].Members()) {
        tabs[tab]["inventory"].Add(
            {{"id", "pet_" + id + "|%petId%|%productId%"},
             {"productId", id},
             {"storeId", ""},
             {"priceList", {{"Diamonds", {{"currency", "Diamonds"}, {"amount", item["price"].Long()}}}}},
             // A perk lasts for some days.
             {"deliverables", {{goods, {{"amount", item["days"] ? item["days"].Long() * GameServer::day : 1}}}}}});
      }
    }
    return tabs;
  }
};

static const NewFeature<Pets> pets("pets");

}  // namespace Practice
