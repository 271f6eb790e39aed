#include "services/phone/FakeNotifications.h"

#include <algorithm>

#include "engine/time/Device.h"

namespace services {

using engine::Format;
using engine::Log;

namespace {

bool EraseId(std::vector<Notification>& list, int32_t id) {
  return std::erase_if(list, [id](const Notification& each) { return each.id == id; }) > 0;
}

void Sort(std::vector<Notification>& list) {
  std::ranges::stable_sort(list, {}, [](const Notification& each) { return each.time.ToUtc(); });
}

}  // namespace

FakeNotifications::FakeNotifications(std::optional<engine::SafeFile> file) : _file(std::move(file)) {
  Read();
  ShowDue();
  engine::Loop::Current().onFrameSettled.Add({*this, &FakeNotifications::ShowDue});
}

void FakeNotifications::Read() {
  const std::optional<std::string> text = _file ? _file->Read() : std::nullopt;
  if (!text) return;
  if (engine::FromJson(*text, _lists)) return Sort(_lists.pending);
  if (const auto result = _file->SetAside("invalid JSON"); !result) Log::Warning(result.problem);
}

void FakeNotifications::Save() {
  if (!_file) return;
  if (const auto result = _file->Write(engine::ToIndentedJson(_lists)); !result) Log::Warning(result.problem);
}

void FakeNotifications::Register(const NotificationChannel& channel) {
  std::erase_if(_channels, [&](const NotificationChannel& each) { return each.id == channel.id; });
  _channels.push_back(channel);
}

bool FakeNotifications::ScheduleOnPhone(const Notification& notification) {
  const auto isItsChannel = [&](const NotificationChannel& each) { return each.id == notification.channel; };
  if (std::ranges::none_of(_channels, isItsChannel)) {
    Log::Error(Format("Unknown channel \"{}\" of the notification \"{}\".", notification.channel,
                      notification.title));
    return false;
  }
  EraseId(_lists.pending, notification.id);
  _lists.pending.push_back(notification);
  Sort(_lists.pending);
  Save();
  return true;
}

void FakeNotifications::ShowDue() {
  bool isChanged = false;
  while (!_lists.pending.empty() && _lists.pending.front().time.ToUtc() <= engine::Device::UtcNow()) {
    const Notification due = _lists.pending.front();
    _lists.pending.erase(_lists.pending.begin());
    isChanged = true;
    if (_lists.permission == NotificationPermission::Refused) continue;
    EraseId(_lists.shown, due.id);
    _lists.shown.push_back(due);
    onShown(due);
  }
  if (isChanged) Save();
}

void FakeNotifications::Cancel(int32_t id) {
  if (EraseId(_lists.pending, id)) Save();
}
void FakeNotifications::CancelAll() {
  _lists.pending.clear();
  Save();
}
void FakeNotifications::Dismiss(int32_t id) {
  if (EraseId(_lists.shown, id)) Save();
}
void FakeNotifications::DismissAll() {
  _lists.shown.clear();
  Save();
}

bool FakeNotifications::Open(int32_t id) {
  const auto found = std::ranges::find(_lists.shown, id, &Notification::id);
  if (found == _lists.shown.end()) return false;
  _opened = *found;
  if (_opened->leavesWhenOpened) Dismiss(id);
  return true;
}

void FakeNotifications::SetPermission(NotificationPermission permission) {
  _lists.permission = permission;
  Save();
}

engine::Task<bool> FakeNotifications::AskPermission() {
  if (WouldAsk()) {
    co_await engine::RealSeconds(answerSeconds);
    if (!willAllow) ++_lists.refusals;
    SetPermission(willAllow ? NotificationPermission::Allowed : NotificationPermission::Refused);
  }
  co_return _lists.permission == NotificationPermission::Allowed;
}

}  // namespace services
