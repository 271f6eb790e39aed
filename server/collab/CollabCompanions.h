#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Fields.h"
#include "server/CollabEvent.pb.h"

namespace server {

/// The server's own partners for those who find no other. Their names and figures stand in
/// `content/partner/server-partners.json`.
class CollabCompanions {
 public:
  /// How one of them plays in a partnership.
  struct Work {
    /// Tells one way of playing from another.
    int seed = 0;
    /// Since the partnership began, until the event ends; in seconds since 1970.
    int64_t since = 0, ends = 0;
    /// What they score in the end.
    int goal = 0;
  };

  CollabCompanions();

  int Count() const { return static_cast<int>(_people.size()); }
  oakmere::api::CollabEventPartner Show(int number, int level) const;
  /// The score at a moment. They play like people: a few spins in one sitting, then hours without any.
  static int Score(const Work& work, int64_t now);

 private:
  struct Person {
    std::string name, skin, hat;
    bool isPremium = false;
    FIELDS(name, skin, hat, isPremium)
  };
  std::vector<Person> _people;
};

}  // namespace server
