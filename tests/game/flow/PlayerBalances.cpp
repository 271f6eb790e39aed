#include "tests/game/flow/PlayerBalances.h"

#include <algorithm>

#include "engine/files/SafeFile.h"
#include "game/core/SavedFiles.h"
#include "game/data/GrantedGifts.h"
#include "game/data/PlayerProfile.h"
#include "game/modes/arena/AllStarArenaSaveData.h"
#include "services/server/LocalRecords.h"

namespace quillmoor {

using namespace engine;

namespace {

/// Returns how many names begin with `start`.
int Count(const std::vector<std::string>& names, const std::string& start) {
  return static_cast<int>(
      std::ranges::count_if(names, [&](const std::string& name) { return name.starts_with(start); }));
}

}  // namespace

Ledger::Balances PlayerBalances::Now() {
  auto all = Of([](const char* type) { return PlayerProfile::Instance().FindRecord(type)->ToJson(); });
  all.merge(TicketsOnDisk(SavedFiles::Folder()));  // tickets are always saved at once
  return all;
}

Ledger::Balances PlayerBalances::OnDisk(const std::string& folder) {
  services::LocalRecords files(folder, Disk::Device());
  return Of([&](const char* type) { return files.Get(type).data; });
}

Ledger::Balances PlayerBalances::TicketsOnDisk(const std::string& folder) {
  const auto bytes = SafeFile(folder, "AllStarArenaSaveData.qmr").Read();
  const auto arena = bytes ? AllStarArenaSaveData::Read(*bytes) : std::nullopt;
  const bool isOpen =
      arena && (arena->arenaState == EArenaState::Running || arena->arenaState == EArenaState::Finished);
  if (!isOpen) return {};
  return {{Ledger::kTicket, arena->ticketsCurrency}};
}

Ledger::Balances PlayerBalances::Of(const std::function<std::string(const char*)>& textOf) {
  const auto read = [&]<class T>(T record) {
    FromJson(textOf(T::kTypeName), record);
    return record;
  };
  BoosterData boosters;
  boosters.OnLoaded("");  // sets the boosters of a new player
  boosters = read(boosters);
  const auto purse = read(CurrencyData());
  const auto season = read(SeasonPassData());
  const auto partner = read(PartnerEventData());
  const auto album = read(CollectionsPlayerData());
  const auto looks = read(AppearanceData());
  const auto gifts =
      std::ranges::count_if(purse.transactions, &GrantedGifts::IsGift, &DeliveredPurchase::transactionId);
  return {{"Coin", purse.coins},
          {"Trophy", purse.trophies},
          {Ledger::kRetry, purse.retries},
          {Ledger::kPickaxe, purse.pickaxes},
          {Ledger::kToken, partner.eventTokens},
          {"BoosterUndo", boosters.boosterUndo},
          {"BoosterShuffle", boosters.boosterShuffle},
          {"BoosterExtraSpace", boosters.boosterTray},
          {"BoosterMagnet", boosters.boosterMagnet},
          {Ledger::kHat, Count(looks.unlockedItems, "Accessory") -
                             Count(looks.unlockedItems, PlayerProfile::ACCESSORY_NONE)},
          {Ledger::kPiggy, read(PiggyData()).content},
          {Ledger::KeysOf(season.id), season.currency},
          {Ledger::CardsOf(album.currentCollectionUid), static_cast<int>(album.collectedCards.size())},
          {Ledger::kPurchase, static_cast<int>(std::ssize(purse.transactions) - gifts)}};
}

}  // namespace quillmoor
