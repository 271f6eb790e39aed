#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

/// Of two accounts the player keeps one. What was paid for in the other one comes along, however often it is
/// asked for, and also when the game or the network ends in between.
class GivenUpAccount {
 public:
  /// The names of the records of which something comes along.
  static std::vector<std::string> Records();
  /// The stored text of a record of the account that is kept, with what was paid for in the other one.
  static std::string Joined(const std::string& type, const std::string& kept, const std::string& givenUp);

  // When the account of this device is kept, only the cloud has the records of the other one. So they wait
  // here from the choice on.
  /// The records' texts by their names, and a session of their account.
  static void PutAside(std::map<std::string, std::string> records, const std::string& sessionToken);
  /// The player has chosen otherwise.
  static void Forget();
  /// The server has joined the accounts.
  static void PayIn();
  /// After a start: the server does what the former run has asked for, unless it has done it.
  static engine::Task<> Finish();
};

}  // namespace quillmoor
