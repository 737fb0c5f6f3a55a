#pragma once

#include "practice/server/Machine.h"

namespace Practice {

// What the rules of its game say of a slot machine: what each symbol pays, or where it leads.
Json PaytableOf(const Machine& machine);
// The file in which the game has it.
std::filesystem::path PaytableFile(const std::string& id);

}  // namespace Practice
