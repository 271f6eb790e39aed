#pragma once

#include <string>

namespace quillmoor {

/// Names for simulated players, as people choose them: "Rhino32", "stompSlaye", "User4711234". They are no
/// better than real ones: two players can have the same. A seed always gives the same name.
class NameGenerator {
 public:
  static std::string GetRandomName();
  static std::string GetRandomNameUpper();
  static std::string GetRandomNameLower();
  static std::string GetRandomName(double seed, int maxLength);

  /// A few figures, such as "^_^".
  static const std::string& GetRandomSymbolName(double seed);

  /// What a player is called who has not chosen a name: "User" and seven digits.
  static std::string GetDefaultName();
  static std::string GetDefaultName(double seed);
};

}  // namespace quillmoor
