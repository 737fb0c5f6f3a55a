#pragma once

#include "Json.h"

namespace Practice {

// The small words of a step or a feature are the table's own. The first one that nobody understands, or nothing.
std::string UnknownWord(const Json& step);

// And what is laid over the reply: all that begins with a capital letter.
Json PieceOfReply(const Json& step);

// Puts numbers in the place of the texts that ask for them: "=4*bet". Among others, a list stands for what is in it.
// { "each": "cells", "Value": "=worth" } becomes a list with one such object for each of them; "by": "reel" makes such
// a list for each reel, and "under": "round" an object with one for each round.
Json Reckon(const Json& piece, const Json& numbers);

// What something pays: a number, all in a list that is not below 0, or what an object says first.
std::int64_t CoinsIn(const Json& thing);

}  // namespace Practice
