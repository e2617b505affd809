#include <gmock/gmock.h>

#include "app/events/event_manager.h"
#include "app/ui_consts.h"

using testing::ElementsAre;

TEST(Event, CallsTheListenersThatItHadAtTheStart) {
  Event event;
  EventListener first, second, late;
  std::vector<std::string> heard;
  first.On(event, [&] {
    heard.push_back("first");
    second.Clear();
    if (heard.size() == 1) late.On(event, [&] { heard.push_back("late"); });
  });
  second.On(event, [&] { heard.push_back("second"); });

  event.Call();
  event.Call();
  EXPECT_THAT(heard, ElementsAre("first", "second", "first", "late"));
}

TEST(Event, HandlersComeAndGoOneByOne) {
  Event event;
  std::string heard;
  EventListener listener, other;
  auto add = [&](EventListener& to, char letter) {
    to.On(event, [&, letter] { heard += letter; });
  };
  add(listener, 'a');
  add(other, 'b');
  add(listener, 'c');
  listener.Off(event);
  event.Call();
  EXPECT_EQ(heard, "ab");
  listener.Off(event);
  listener.Off(event);
  event.Call();
  EXPECT_EQ(heard, "abb");
}

TEST(Event, NeverCallsADestroyedListener) {
  Event event;
  EventListener first;
  auto second = std::make_unique<EventListener>();
  first.On(event, [&] { second = nullptr; });
  second->On(event, [] { FAIL(); });
  event.Call();
  event.Call();
}

TEST(Event, ACallInsideACallEndsFirst) {
  Event event;
  EventListener listener;
  std::vector<int> heard;
  listener.On(event, [&](const EventData& data) {
    if (data.Get<int>("depth") == 0) event.Call({{"depth", 1}});
    heard.push_back(data.Get<int>("depth"));
  });
  listener.On(event, [&](const EventData& data) { heard.push_back(10 + data.Get<int>("depth")); });
  event.Call();
  EXPECT_THAT(heard, ElementsAre(1, 11, 0, 10));
}

TEST(EventData, ReadsNumbersAsEachOther) {
  const EventData data{{"form", UIConsts::FORM_ID::TUTOR}, {"x", 2.5f}, {"on", true}, {"id", "5"}};
  EXPECT_EQ(data.Get<int>("form"), 15);
  EXPECT_EQ(data.Get<int>("x"), 2);
  EXPECT_EQ(data.Get<double>("on"), 1);
  EXPECT_EQ(data.Get<std::string>("id"), "5");
  EXPECT_EQ(data.Get<int>("id", 7), 7);
  EXPECT_EQ(data.Get<UIConsts::FORM_ID>("none", UIConsts::FORM_ID::NONE), UIConsts::FORM_ID::NONE);
  EXPECT_FALSE(data.Has("none"));
}

TEST(EventData, HoldsCallsAndSceneThings) {
  auto target = std::make_unique<EventListener>();
  int calls = 0;
  EventData data{{"target", target.get()}, {"yes", [&] { ++calls; }}};
  data.Get<std::function<void()>>("yes")();
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(data.Get<EventListener*>("target"), target.get());
  target = nullptr;
  EXPECT_EQ(data.Get<EventListener*>("target"), nullptr);
}
