#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <vector>

#include "app/events/event_data.h"
#include "engine/basics/ref.h"

class EventListener;

// Lets parts of the game notify each other without knowing one another. `Call` calls all listeners
// immediately, in the order in which they subscribed.
class Event {
 public:
  using Handler = std::function<void(const EventData&)>;

  // Changes made by handlers count from the next call: until then, a removed listener is still
  // called (unless it was destroyed), and a new one isn't.
  void Call(const EventData& data = {}) const {
    const std::shared_ptr<const Entries> entries = _entries;
    if (!entries) return;
    for (const Entry& entry : *entries) {
      if (entry.listener) entry.handler(data);
    }
  }

 private:
  friend class EventListener;
  struct Entry {
    Ref<EventListener> listener;
    Handler handler;
  };
  using Entries = std::vector<Entry>;

  std::shared_ptr<const Entries> _entries;  // replaced on every change
};

// Holds an object's subscriptions, as a member of it:
//
//   void Created() override {
//     _events.On(EventManager::OnSceneLoadEvent, [this] { Show(); });
//   }
//
// It stops listening when destroyed.
class EventListener : public Referable {
 public:
  EventListener() = default;
  ~EventListener() { Clear(); }

  template <std::invocable<const EventData&> F>
  void On(Event& event, F handler) {
    Add(event, std::move(handler));
  }
  template <std::invocable F>
  void On(Event& event, F handler) {
    Add(event, [handler = std::move(handler)](const EventData&) mutable { handler(); });
  }

  void Off(Event& event);  // removes its latest handler for this event
  void Clear();            // removes all

 private:
  void Add(Event& event, Event::Handler handler);

  std::vector<Event*> _events;
};
