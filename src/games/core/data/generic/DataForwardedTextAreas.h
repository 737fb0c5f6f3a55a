#pragma once

#include "GenericDataForwarder.h"
#include "games/core/media/ParameterizedTextArea.h"

namespace Games::Shared {

// Shows values of each reply as texts: the number of free games, the multipliers on a wheel.
class DataForwardedTextAreas : public GenericDataForwarderBase {
 public:
  struct Data {
    DataPiece dataPiece;
    std::vector<Ref<Label>> textAreas;  // all show the value; of a list, each shows one, if there are as many
    void Describe(Fields& fields) { fields(NAMED(dataPiece, textAreas)); }
  };
  struct ParameterizedData {
    DataPiece dataPiece;
    std::vector<Ref<ParameterizedTextArea>> textAreas;
    void Describe(Fields& fields) { fields(NAMED(dataPiece, textAreas)); }
  };

  void Describe(Fields& fields) override;

  void ForwardData(const INetworkData& networkData) override;

  std::vector<Data> dataList;
  std::vector<ParameterizedData> parameterizedDataList;
  // Of whole numbers: 1.2K, or 1,234, or neither.
  bool useAbbreviatedNumbers = true;
  bool addCommas = false;

 protected:
  std::vector<DataPiece>& DataPieces() override;

 private:
  std::string Write(std::int64_t number) const;

  std::vector<DataPiece> dataPieces;  // of both lists
};

}  // namespace Games::Shared
