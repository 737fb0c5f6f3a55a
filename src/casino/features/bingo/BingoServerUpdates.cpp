#include <cmath>

#include "BingoModel.h"
#include "base/ReadEach.h"
#include "base/commands/Session.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Bingo.h"
#include "base/commands/play/Jackpots.h"
#include "base/commands/play/Levels.h"
#include "casino/model/TimeManager.h"
#include "casino/toasts/ToastKinds.h"
#include "integration/cabinet/ICabinetManager.h"
#include "platform/LowerCase.h"

// What the server says of bingo. The events come last, so that whoever hears of them finds everything as it is now.
namespace Vorq::Casino {

using Integration::AssetData;

void BingoModel::UpdateData(const INetworkData& message) {
  using namespace ServerCommands;
  const std::string command = TextOf(message["command"]);
  const INetworkData data = message["data"];
  if (Integration::IsLogin(command) || command == AccountConfigUpdate || command == LevelUp) {
    ParseUnlockLevel(data);
  } else if (command == StoreInventory) {
    if (data["bingoData"]) addTimeProductData = ProductData::FromServer(data["bingoData"]["product"]);
  } else if (command == BingoBallsAdded) {
    ParseBingoBallsAdded(data);
  } else if (command == TriggerTazzleBingoBallsAddedPopup) {
    ParseTriggerTazzleBingoBallsAddedPopup(data);
  } else if (command == TriggerTazzleBingoUnlocked) {
    playWelcomeAudioClip = true;
  } else if (command == BingoCardUpdate) {
    ParseBingoCardUpdate(data);
  } else if (command == BingoBallRedeem || command == BingoBlackoutBallRedeem) {
    ParseBingoBallRedeem(data["delivered"], command == BingoBlackoutBallRedeem);
  } else if (command == BingoBetStopUpdate) {
    ParseBingoBetStopUpdate(data);
  } else if (command == BingoCardBonusUpdate) {
    ParseBingoCardBonusUpdate(data);
  } else if (command == PurchaseBingo) {
    bingoBallsPending += ValueOr(data["delivered"]["balls"], 0);  // he may buy more than one pack at once
  } else if (command == ProgressiveJackpotWinner) {
    ParseProgressiveJackpotWinner(data);
  }
}

// A beginner has no card yet.
void BingoModel::ForgetAccount() {
  currentState = BingoState::BaseGame;
  currentCardData.reset();
  dataExpiryTime.reset();
  StartExtraChanceTimer();
  bingoBallCount = blackoutBonusBallCount = powerUpBallCount = bingoBallsPending = 0;
}

void BingoModel::ParseUnlockLevel(const INetworkData& data) {
  if (TakeValue(data["tazzleBingoUnlockLevel"], unlockLevel)) DispatchDataUpdateEvent();
  const bool isOpen = ICasinoModel::Instance()->PlayerModel()->Level() >= unlockLevel;
  if (std::exchange(unlocked, isOpen) != isOpen) BingoLockedStateChanged();
}

// Balls

void BingoModel::ParseBingoBallsAdded(const INetworkData& data) {
  const int before = BingoBallCount();
  bingoBallCount = data["bingoBalls"].GetIntData();
  powerUpBallCount = data["powerUpBalls"].GetIntData();
  AnnounceManyBalls(before);
  if (ValueOr(data["debug"], false)) return DispatchDataUpdateEvent();
  BingoBallsAwarded(ValueOr(data["bingoBallsAdded"], 0), ValueOr(data["powerUpBallsAdded"], 0));
  // Those of a spin are counted as they fly in, and those for a film, say, at once.
  if (!ICasinoModel::Instance()->ApplicationStateModel()->SpinActive()) DispatchDataUpdateEvent();
}

// The popup itself waits in the event queue. The buttons count the balls at once.
void BingoModel::ParseTriggerTazzleBingoBallsAddedPopup(const INetworkData& data) {
  const int before = BingoBallCount();
  TakeValue(data["bingoBalls"], bingoBallCount);
  TakeValue(data["bingoUnlocked"], bingoUnlockedOnAward);
  TakeValue(data["powerUpBalls"], powerUpBallCount);
  if (data["newExpiryTime"]) {
    dataExpiryTime = data["newExpiryTime"].GetLongData();
    StartExtraChanceTimer();
  }
  AnnounceManyBalls(before);
  DispatchDataUpdateEvent();
}

// That many balls wait is news, and that no more fit in.
void BingoModel::AnnounceManyBalls(int before) {
  static constexpr int TooltipPromptBingoBallCount = 40;
  const int now = BingoBallCount();
  for (const int many : {TooltipPromptBingoBallCount, BingoBallMaximumCount()}) {
    if (before >= many || now < many) continue;
    return ICasinoModel::Instance()->WidgetModel()->AddWidgetTooltipToQueue(WidgetType::Bingo, false);
  }
}

void BingoModel::ParseBingoBetStopUpdate(const INetworkData& data) {
  const INetworkData stops = data["bingoMinBetIndices"];
  std::vector<BingoBetStopData> odds;
  while (const INetworkData stop = stops[std::to_string(odds.size())]) {
    const int index = static_cast<int>(odds.size());
    odds.push_back({stop["chance"].GetFloatData() / 100, TextOf(stop["text"]), index});
  }
  betStops = odds;
  const auto cabinet = Integration::CabinetInterface::ICabinetManager::Instance();
  if (cabinet) BetIndexChangedHandler(cabinet->GetCurrentDashConfiguration().BetIndex, false);
}

// The card

static BingoSquareData ParseSquare(const INetworkData& data) {
  BingoSquareData square;
  square.DisplayName = TextOf(data["displayName"]);
  square.IsFree = square.DisplayName == "F";
  square.NumberValue = square.IsFree ? -1 : data["numberValue"].GetIntData();
  square.Stamped = square.IsFree || ValueOr(data["stamped"], false);
  square.Highlighted = ValueOr(data["highlight"], false);
  square.PatternEligible = ValueOr(data["patternEligible"], false);
  return square;
}

// All columns are as long as the first one.
static BingoPatternData ParseCard(const INetworkData& data) {
  BingoPatternData card;
  card.Level = ValueOr(data["level"], 0);
  card.PatternName = TextOf(data["patternName"]);
  const std::vector<INetworkData> columns = ChildrenOf(data["bingoSquares"]);
  for (size_t i = 0; i < columns.size(); ++i) {
    auto& column = card.BingoSquares.emplace_back(static_cast<size_t>(columns[0].ChildCount()));
    for (size_t j = 0; j < column.size(); ++j) {
      column[j] = ParseSquare(columns[i][static_cast<int>(j)]);
      column[j].Column = static_cast<int>(i);
      column[j].Row = static_cast<int>(j);
    }
  }
  return card;
}

// "1000100000000000000010001": row by row, which squares it needs.
static BingoPatternData ParsePattern(const std::string& text) {
  const auto size = static_cast<size_t>(std::sqrt(static_cast<double>(text.size())));
  BingoPatternData pattern;
  for (size_t column = 0; column < size; ++column) {
    auto& squares = pattern.BingoSquares.emplace_back(size);
    for (size_t row = 0; row < size; ++row) {
      squares[row].Column = static_cast<int>(column);
      squares[row].Row = static_cast<int>(row);
      squares[row].PatternEligible = text[row * size + column] == '1';
    }
  }
  return pattern;
}

void BingoModel::ParseBingoCardUpdate(const INetworkData& data) {
  dataExpiryTime = data["expiryTime"] ? std::optional(data["expiryTime"].GetLongData()) : std::nullopt;
  duration = ValueOr(data["duration"], std::int64_t{0}) / 1000;
  extraChanceOfferInterval = ValueOr(data["extraChanceOfferThreshold"], std::int64_t{0});
  StartExtraChanceTimer();

  isCompleted = isFastPlay = false;
  const bool isBlackout = ValueOr(data["blackoutInfo"]["isBlackout"], false);
  const BingoState before =
      std::exchange(currentState, isBlackout ? BingoState::BlackoutBonusGame : BingoState::BaseGame);
  TakeValue(data["blackoutCount"], blackoutCount);
  TakeValue(data["bingoBalls"], isBlackout ? blackoutBonusBallCount : bingoBallCount);
  bingoBallsPending = std::min(bingoBallsPending, bingoBallCount);  // the time ran out before he saw what he had bought
  TakeValue(data["powerUpBalls"], powerUpBallCount);

  const int levelBefore = currentCardData ? currentCardData->Level : -1;
  currentCardData = ParseCard(data["currentPattern"]);
  isNewLevel = currentCardData->Level != levelBefore;
  if (isNewLevel) secondNonContributingSquareStampedThisCard = false;
  currentPattern.clear();
  for (const INetworkData& pattern : ChildrenOf(data["patternList"])) {
    currentPattern.push_back(ParsePattern(pattern.GetStringData()));
  }
  TakeValue(data["minPowerUpBalls"], minPowerUpBallCount);
  bingoPopupSkin.BackgroundAssetData = SkinPart(data["assets"]["background"]);
  bingoPopupSkin.BingoCardAssetData = SkinPart(data["assets"]["bingoCard"]);
  bingoPopupSkin.DauberAssetData = SkinPart(data["assets"]["dauber"]);
  hideNonContributingTooltipServerSetting = ValueOr(data["hideContributingBingoTooltip"], false);
  if (!secondNonContributingSquareStampedThisCard) CountNonContributingSquares();

  if (isBlackout) ParseBlackout(data, before);
  if (before == BingoState::BlackoutBonusGame && !isBlackout) QueueBingoPopup();
  DispatchDataUpdateEvent();
}

void BingoModel::ParseBlackout(const INetworkData& data, BingoState before) {
  const INetworkData blackout = data["blackoutInfo"];
  TakeValue(data["shareUrl"], blackoutShareUrl);
  TakeValue(blackout["blackoutPrizeAmount"], blackoutJackpot);
  blackoutSpinsLeftForJackpot =
      blackout["spinsLeftForJackpot"] ? std::optional(blackout["spinsLeftForJackpot"].GetIntData()) : std::nullopt;
  if (ValueOr(blackout["squaresRemaining"], -1) == 0) {
    isCompleted = true;
    blackoutBonusBallCount = 0;
  }
  if (before == BingoState::BonusGame) QueueBingoPopup();
}

void BingoModel::StartExtraChanceTimer() {
  if (!extraChanceOfferTimer.empty()) TimeManager::RemoveListener(std::exchange(extraChanceOfferTimer, {}));
  if (!dataExpiryTime) return;
  const std::int64_t left = *dataExpiryTime - ICasinoModel::Instance()->ServerTime() - extraChanceOfferInterval;
  if (left < 1000) return;
  extraChanceOfferTimer = TimeManager::AddListener(static_cast<float>(left / 1000));
  // What waits was offered for the time before, by an app that has slept over its end.
  ICasinoModel::Instance()->EventQueueModel()->RemoveEventsOfType("TriggerBingoExtraChanceOfferPopup");
}

// With lights out everything looks different, and goes by the same names.
AssetData BingoModel::SkinPart(const INetworkData& assetId) const {
  const std::string id = TextOf(assetId);
  if (id.empty()) return {};
  return AssetData::FromId(IsBlackout() ? ReplaceAll(id, "casino_bingo/", "casino_bingo_blackout/") : id);
}

// The other popup has to take the place of the one that is open.
void BingoModel::QueueBingoPopup() {
  const auto queue = ICasinoModel::Instance()->EventQueueModel();
  queue->RemoveEventsOfType("TriggerBingoPopup");
  queue->AddClientEventToQueue(MakeCounted<LaunchPopupEvent>("TriggerBingoPopup"), true);
}

// After two of them the player knows that not every square counts. The free one is stamped from the beginning.
void BingoModel::CountNonContributingSquares() {
  if (!currentCardData) return;
  const auto& columns = currentCardData->BingoSquares;
  int count = 0;
  for (const auto& column : columns) {
    count += static_cast<int>(std::ranges::count_if(
        column, [](const BingoSquareData& square) { return square.Stamped && !square.PatternEligible; }));
  }
  const bool isFreeOneNeeded = columns.size() > 2 && columns[2].size() > 2 && columns[2][2].PatternEligible;
  secondNonContributingSquareStampedThisCard = count >= (isFreeOneNeeded ? 2 : 3);
}

// A ball

void BingoModel::ParseBingoBallRedeem(const INetworkData& delivered, bool isOfBlackout) {
  ICasinoModel::Instance()->WidgetModel()->RemoveWidgetTooltipFromQueue(WidgetType::Bingo);
  isCompleted = ValueOr(delivered["patternComplete"], false);
  const int ballsLeft = delivered["bingoBalls"].GetIntData();
  (isOfBlackout ? blackoutBonusBallCount : bingoBallCount) = ballsLeft;
  TakeValue(delivered["powerUpBalls"], powerUpBallCount);
  const INetworkData drawn = delivered["currentBingoBall"];
  const BingoBallData ball{drawn["column"].GetIntData(), TextOf(drawn["displayName"]),
                           drawn["numberValue"].GetIntData()};
  const bool hasColumn =
      !currentCardData || (ball.Column >= 0 && ball.Column < std::ssize(currentCardData->BingoSquares));
  if (!hasColumn) throw Integration::NetworkDataError("There is no column for a bingo ball");
  const std::optional<BingoSquareData> square = ParseStampedSquare(delivered, isOfBlackout);

  if (const INetworkData blackout = delivered["blackoutInfo"]) {
    if (const INetworkData prize = blackout["blackoutPrizeAmount"]) {
      const std::int64_t grown = prize.GetLongData() - blackoutJackpot;
      if (isCompleted) blackoutJackpotExtraBallBonus = BingoBallCount() >= 1 ? grown / BingoBallCount() : 0;
      blackoutJackpot = prize.GetLongData();
    }
    const INetworkData spinsLeft = blackout["spinsLeftForJackpot"];
    blackoutSpinsLeftForJackpot = spinsLeft ? std::optional(spinsLeft.GetIntData()) : std::nullopt;
  }
  const bool isBesideThePattern = square && !square->PatternEligible;
  if (isBesideThePattern && !secondNonContributingSquareStampedThisCard) CountNonContributingSquares();
  BingoBallRedeemed(ballsLeft, ball, square);
  if (isCompleted) BingoCardComplete();
}

// An answer may come when the card is another one already. Then the square is only told of.
std::optional<BingoSquareData> BingoModel::ParseStampedSquare(const INetworkData& delivered, bool isOfBlackout) {
  if (!currentCardData) return {};
  auto& columns = currentCardData->BingoSquares;
  std::optional<BingoSquareData> square;
  if (const INetworkData place = delivered["stampedSquare"]) {
    BingoSquareData& stamped = columns.at(static_cast<size_t>(place["column"].GetIntData()))
                                   .at(static_cast<size_t>(place["row"].GetIntData()));
    const BingoState itsState = isOfBlackout ? BingoState::BlackoutBonusGame : BingoState::BaseGame;
    if (currentState == itsState) stamped.Stamped = true;
    square = stamped;
    square->Stamped = true;
  }
  ClearHighlights();
  const std::string highlights = TextOf(delivered["highlights"]);
  for (size_t i = 0; i < highlights.size() && !columns.empty(); ++i) {
    const size_t column = i % columns.size(), row = i / columns.size();
    if (row < columns[column].size()) columns[column][row].Highlighted = highlights[i] == '1';
  }
  return square;
}

// What a full card brings

// "casino_bingo/Balloons_Theme" is in a bundle of its own: "casino_bingo_balloons/Balloons_Theme".
static AssetData BonusView(const std::string& assetId) {
  const std::string name = AssetData::FromId(assetId).PrefabName;
  return {"casino_bingo_" + Platform::LowerCase(ReplaceAll(name, "_Theme", "")), name};
}

void BingoModel::ParseBingoCardBonusUpdate(const INetworkData& data) {
  currentState = BingoState::BonusGame;
  bonusGameData = {};
  bonusGameData.AssetData.push_back(BonusView(TextOf(data["assetId"])));
  for (const INetworkData& other : ChildrenOf(data["backupAssetIds"])) {
    bonusGameData.AssetData.push_back(BonusView(other.GetStringData()));
  }
  bonusGameData.AwardedValues = data["alreadyPicked"].GetLongArrayData();
  bonusGameData.RemainingValues = data["availablePicks"].GetLongArrayData();
  for (const std::int64_t awarded : bonusGameData.AwardedValues) {
    const auto same = std::ranges::find(bonusGameData.RemainingValues, awarded);
    if (same != bonusGameData.RemainingValues.end()) bonusGameData.RemainingValues.erase(same);
  }
  TakeValue(data["coinsAwarded"], bonusGameData.CoinsAwarded);
  bonusGameData.PowerHitData = data["powerHitData"];
  TakeValue(data["shareUrl"], bonusGameData.ShareUrl);
}

void BingoModel::ParseProgressiveJackpotWinner(const INetworkData& data) {
  if (TextOf(data["machineId"]) != "TB_Black_Out" || !IsBlackout()) return;
  BlackoutJackpotWon(MakeCounted<ProgressiveJackpotWinnerToastData>(data), AssetData::FromId(TextOf(data["assetId"])));
}

}  // namespace Vorq::Casino
