#pragma once

#include "game/core/NullableSingletonBehaviour.h"
#include "game/shop/offerkit/Offer.h"

namespace quillmoor {

/// Knows all offers that can stand in screens, and chooses which one comes.
class OfferManager : public NullableSingletonBehaviour<OfferManager> {
  WIRED
 public:
  using Tags = std::vector<std::string>;

  /// A copy of one that fits, below the parent; none when there is none. The lowest priority wins, and chance
  /// decides between equals.
  engine::Ref<Offer> ShowOffer(Offer::Type type, engine::Ref<engine::SceneObject> parent, const Tags& tags);
  using Offers = std::vector<engine::Ref<Offer>>;
  /// All that fit, the lowest priority first, whenever they were shown. Asking shows none.
  Offers GetOffers(Offer::Type type, const Tags& tags);
  // The first of a list that are special, or are not: so many, and at least one.
  static Offers GetSpecialBlockOffersFromList(const Offers& offers, int offersCount);
  static Offers GetNormalOffersFromList(const Offers& offers, int offersCount);
  /// By its `saveId`.
  engine::Ref<Offer> Find(const std::string& saveId);

 private:
  struct Template {
    std::string address;
    engine::Ref<Offer> asked;  // is never switched on
  };
  const std::vector<Template>& Templates();
  const Template* GetOffer(Offer::Type type, const Tags& tags);
  static void RememberTime(Offer::Type type);

  std::vector<std::string> offers;  // their templates
  std::vector<Template> _templates;
};

}  // namespace quillmoor
