/*
 * Writes each amount it is given straight into a label, formatted by formatString; without an
 * assigned label it takes the one on its own object when created, and if that is missing too,
 * amounts are dropped.
 */
#include "SimpleProgressiveMeter.h"

namespace Integration::ProgressiveInterface {

static const Registered<SimpleProgressiveMeter> registeredSimpleProgressiveMeter;

void SimpleProgressiveMeter::Describe(Fields& fields) {
  ProgressiveMeterBase::Describe(fields);
  fields(NAMED(formatString, tmpReference));
  fields.Formerly("textMeshReference", tmpReference);
  fields.Formerly("uiTextReference", tmpReference);
}

void SimpleProgressiveMeter::OnCreated() {
  if (!tmpReference) tmpReference = Get<Label>();
}

void SimpleProgressiveMeter::SetMeter(std::int64_t resetAmount) {
  if (tmpReference) tmpReference->text = FormatNumber(resetAmount, formatString);
}

}  // namespace Integration::ProgressiveInterface
