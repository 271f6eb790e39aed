#include "game/data/records/CurrencyData.h"

#include <algorithm>

#include "game/data/config/RemoteConfigsLoader.h"
#include "game/flow/AnalyticsUtils.h"
#include "game/flow/NetworkManager.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using services::Tidewell;

namespace {

services::OakmereServer* ReadyServer() {
  const auto manager = NetworkManager::Instance();
  return manager && manager->server && manager->server->channel() ? manager->server.get() : nullptr;
}

}  // namespace

void CurrencyData::OnLoaded(const std::string& json) {
  if (!json.empty()) Fill(json);
  const bool isNew = json.empty() || IsStartOwed();
  const services::OakmereServer* server = isNew ? ReadyServer() : nullptr;
  loadFailed = isNew && !server;
  if (server && coins == 0 && server->isCreated()) GiveStart();
  if (Tidewell::IsPremium()) isPremium = true;
  if (isPremium) Tidewell::EnablePremium();
  isLoaded = true;
}

/// A first start without the server stores a record of zeros, which is no reason to start with nothing.
bool CurrencyData::IsStartOwed() const {
  return loadFailed && coins == 0 && retries == 0 && spentRetries == 0 && trophies == 0 && pickaxes == 0;
}

void CurrencyData::GiveStart() {
  coins = RemoteConfigsLoader::newUserRemoteConfig.coins;
  pickaxes = 5;
  AnalyticsUtils::HandleNewUserTransactionEvents();
  Tidewell::RestorePurchases();
}

PurchasedGoods::Balances CurrencyData::AllBalances() {
  return {{"coins", &coins}, {"retries", &retries}, {"trophies", &trophies}, {"pickaxes", &pickaxes}};
}

void CurrencyData::MergeWithOther(const BaseData& other) {
  const auto* copy = dynamic_cast<const CurrencyData*>(&other);
  if (!copy) return;
  CurrencyData theirs = *copy;
  MergeGoods(theirs);
  spentRetries = std::max(spentRetries, theirs.spentRetries);
  isPremium |= theirs.isPremium;
  if (isPremium) Tidewell::EnablePremium();
  Tidewell::RestorePurchases();
}

}  // namespace quillmoor
