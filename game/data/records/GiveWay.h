#pragma once

#include <algorithm>
#include <utility>

namespace quillmoor {

/// Two phones have gone different ways, and one record gives way to the other. It waits in the one that stays
/// until the game takes it in: so it is saved with that one, and goes to no other account.
template <class Record, class Id>
void GiveWay(Record older, Record& stays, Id Record::*id) {
  for (Record& one : std::exchange(older.givenWay, {})) GiveWay(std::move(one), stays, id);
  if (!older.IsBegun()) return;
  const auto known = std::ranges::find(stays.givenWay, older.*id, id);
  known == stays.givenWay.end() ? stays.givenWay.push_back(std::move(older)) : known->MergeWithOther(older);
}

}  // namespace quillmoor
