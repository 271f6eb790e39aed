#include "game/core/time/SerialDateTime.h"

#include "game/core/TrustedTime.h"

namespace quillmoor {

using namespace engine;

namespace {

const DateTime& FirstFileTime() {
  static const DateTime first(1601, 1, 1, 0, 0, 0, DateKind::Utc);
  return first;
}

}  // namespace

SerialDateTime::SerialDateTime() : SerialDateTime(TrustedTime::datetimeUTC()) {}

SerialDateTime::SerialDateTime(const DateTime& date)
    : _dateTimeStr{
          (date.Kind() == DateKind::Local ? TrustedTime::LocalToUTC(date) : date).WithKind(DateKind::Utc)} {}

DateTime SerialDateTime::dateTimeLocal() const {
  return TrustedTime::UTCToLocal(dateTimeUTC());
}

bool SerialDateTime::IsValid(const DateTime& dateTime) {
  return dateTime > TrustedTime::minDateTime && dateTime < TrustedTime::maxDateTime;
}

std::string SerialDateTime::Written::ToText() const {
  if (!IsValid(utc)) utc = TrustedTime::datetimeUTC();
  return utc.ToLocal().Write(serializationFormat);
}

bool SerialDateTime::Written::FromText(std::string_view text) {
  const auto read = DateTime::Read(text, serializationFormat);
  utc = read ? read->ToUtc() : TrustedTime::emptyDateTime;
  return true;
}

SerialDateTime SerialDateTime::FromString(std::string_view str) {
  SerialDateTime date;
  date._dateTimeStr.FromText(str);
  return date;
}

int64_t SerialDateTime::ToFileTimeUtc() const {
  return std::max<int64_t>(0, (dateTimeUTC() - FirstFileTime()).Ticks());
}

SerialDateTime SerialDateTime::FromFileTimeUtc(int64_t time) {
  return FirstFileTime() + TimeSpan(time);
}

}  // namespace quillmoor
