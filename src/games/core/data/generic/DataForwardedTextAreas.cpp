/*
 * Fills labels with values of a reply, after the base class has read them. DataPieces joins both
 * lists into one for the base to read; ForwardData then fetches each value back from LastData by
 * the first name of its piece. Texts are set even when something required was missing, because the
 * base refreshes LastData before it checks that.
 */
#include "DataForwardedTextAreas.h"

#include "games/core/data/ShortCoins.h"

namespace Games::Shared {

static const Registered<DataForwardedTextAreas> registeredDataForwardedTextAreas;

void DataForwardedTextAreas::Describe(Fields& fields) {
  GenericDataForwarderBase::Describe(fields);
  fields(NAMED(dataList, parameterizedDataList, useAbbreviatedNumbers, addCommas));
}

std::vector<DataPiece>& DataForwardedTextAreas::DataPieces() {
  // Once filled it is kept, so pieces added to the lists later aren't read.
  if (dataPieces.empty()) {
    for (const auto& each : dataList) dataPieces.push_back(each.dataPiece);
    for (const auto& each : parameterizedDataList) dataPieces.push_back(each.dataPiece);
  }
  return dataPieces;
}

std::string DataForwardedTextAreas::Write(std::int64_t number) const {
  if (useAbbreviatedNumbers) return ShortCoins(number);
  return FormatNumber(number, addCommas ? "n0" : "");
}

// As players read it.
static std::optional<std::string> Readable(const std::any& value) {
  // TextOf would write a bool as 1 or 0.
  const auto truth = std::any_cast<bool>(&value);
  return truth ? *truth ? "True" : "False" : TextOf(value);
}

template <class T>
static void AddTexts(std::vector<std::string>& texts, const std::any& value) {
  const auto list = std::any_cast<std::vector<T>>(&value);
  // The T(...) turns the proxy that a vector of bool returns into a real bool, which Readable can
  // recognise.
  for (size_t i = 0; list && i < list->size(); ++i) texts.push_back(*Readable(T((*list)[i])));
}

void DataForwardedTextAreas::ForwardData(const INetworkData& networkData) {
  GenericDataForwarderBase::ForwardData(networkData);
  for (const auto& [piece, textAreas] : dataList) {
    const std::any value = LastData()[piece.Names().front()];
    // Only 64-bit numbers get the abbreviation or the commas; narrower ones go through TextOf.
    const auto number = std::any_cast<std::int64_t>(&value);
    const std::optional<std::string> single = number ? Write(*number) : Readable(value);
    std::vector<std::string> texts;
    if (single) texts.assign(textAreas.size(), *single);
    AddTexts<std::string>(texts, value);
    AddTexts<std::int32_t>(texts, value);
    AddTexts<float>(texts, value);
    AddTexts<bool>(texts, value);
    // A list of 3 for 4 labels, or a missing value, leaves the old texts.
    if (texts.size() != textAreas.size()) continue;
    for (size_t i = 0; i < texts.size(); ++i) {
      if (textAreas[i]) textAreas[i]->text = texts[i];
    }
  }
  for (const auto& [piece, textAreas] : parameterizedDataList) {
    const std::optional<std::string> text = Readable(LastData()[piece.Names().front()]);
    for (const auto& textArea : textAreas) {
      if (text && textArea) textArea->SetText(*text);
    }
  }
}

}  // namespace Games::Shared
