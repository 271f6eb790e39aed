#include "game/collections/albums/screens/CollectionsSetItem.h"

#include <algorithm>

#include "engine/content/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/LookPainter.h"
#include "engine/ui/PictureView.h"
#include "game/collections/CollectionsManager.h"
#include "game/collections/albums/CollectionData.h"
#include "game/collections/albums/screens/CollectionsSetPopup.h"
#include "game/data/PlayerProfile.h"
#include "game/ui/controls/ProgressBar.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CollectionsSetItem, Component, _themeBg, _icon, _setNameText, _notificationText, _progressBar,
          _rewardContainer, _completed, _notificationContainer)
OPERATIONS(CollectionsSetItem, ShowSet)

void CollectionsSetItem::InitWithSet(const CollectionSetData& setData) {
  _setData = &setData;
  _themeBg->SetLook(setData.ThemeLook());
  _icon->SetPicture(setData.Icon);
  _setNameText->SetText(setData.Title());
  const size_t all = setData.Cards.size();
  const size_t collected = CollectionsManager::GetSetCollectedCards(setData.Uid)->size();
  _progressBar->SetMaxValue(static_cast<int>(all));
  _progressBar->SetValue(static_cast<float>(collected) / static_cast<float>(std::max<size_t>(all, 1)));
  _progressBar->Owner().SetActive(collected < all);
  _completed->SetActive(collected >= all);
  const bool hasReward = static_cast<bool>(CollectionsManager::GetSetCompletionReward(setData.Uid).type);
  if (!hasReward) Log::Error(Format("Reward for set {} is null", setData.Uid));
  _rewardContainer->SetActive(hasReward && collected < all);
  RefreshNotification();
}

void CollectionsSetItem::RefreshNotification() {
  const CollectionsPlayerData& record = PlayerProfile::Instance().collectionsPlayerData();
  const auto unseen = std::ranges::count_if(_setData->Cards, [&](const CollectionCardData& card) {
    return record.IsCardCollected(card.Uid) && record.IsCardNew(card.Uid);
  });
  _notificationContainer->SetActive(unseen > 0);
  _notificationText->SetNumber(unseen);
}

void CollectionsSetItem::ShowSet() {
  const auto popup = Template::Load("albums/CollectionsSetPopup")->Show().FindBelow<CollectionsSetPopup>();
  popup->Show(false);
  popup->InitWithSet(*_setData);
}

}  // namespace quillmoor
