#include <gtest/gtest.h>

#include "game/liveoffers/conditions/DayOfWeekUtility.h"
#include "game/liveoffers/download/ActionQueue.h"
#include "game/liveoffers/purchases/CurrencyHelper.h"

namespace zephro {

using engine::WeekDay;

TEST(LiveOffersHelpersTest, ConvertsCurrencyCodesAndDaysOfTheWeek) {
  for (const auto& [code, sign] : {std::pair("EUR", "€"), {"BRL", "R$"}, {"eur", "eur"}, {"SEK", "SEK"}})
    EXPECT_EQ(CurrencyHelper::GetCurrencyCharacter(code), sign);
  for (const auto& [day, number] :
       {std::pair(WeekDay::Monday, 1), {WeekDay::Saturday, 6}, {WeekDay::Sunday, 7}}) {
    EXPECT_EQ(DayOfWeekUtility::ToInt(day), number);
    EXPECT_EQ(DayOfWeekUtility::ToDayOfWeek(number), day);
  }
}

TEST(LiveOffersHelpersTest, QueuedActionsRunOneAfterAnother) {
  struct Owner : engine::Tracked {};
  const auto owner = engine::MakeTracked<Owner>();
  auto gone = engine::MakeTracked<Owner>();
  std::string done;
  ActionQueue queue;
  queue.EnqueueAction({*owner, [&] { done += "a"; }});
  queue.EnqueueAction({*gone, [&] { done += "lost"; }});
  queue.EnqueueAction({*owner, [&] {
                         done += "b";
                         queue.InvokeNext();
                       }});
  gone.reset();
  EXPECT_EQ(done, "a");
  queue.InvokeNext();
  queue.EnqueueAction({*owner, [&] { done += "c"; }});
  EXPECT_EQ(done, "abc");
}

}  // namespace zephro
