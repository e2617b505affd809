#include "app/events/event.h"

#include <algorithm>

void EventListener::Add(Event& event, Event::Handler handler) {
  auto entries = event._entries ? std::make_shared<Event::Entries>(*event._entries)
                                : std::make_shared<Event::Entries>();
  entries->push_back({this, std::move(handler)});
  event._entries = std::move(entries);
  _events.push_back(&event);
}

void EventListener::Off(Event& event) {
  const auto known = std::find(_events.rbegin(), _events.rend(), &event);
  if (known == _events.rend()) return;
  _events.erase(std::next(known).base());

  auto entries = std::make_shared<Event::Entries>(*event._entries);
  const auto latest = std::find_if(entries->rbegin(), entries->rend(),
                                   [this](const auto& entry) { return entry.listener == this; });
  entries->erase(std::next(latest).base());
  event._entries = std::move(entries);
}

void EventListener::Clear() {
  while (!_events.empty()) Off(*_events.back());
}
