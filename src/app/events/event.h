#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <vector>

#include "app/events/event_data.h"
#include "engine/basics/ref.h"

class EventListener;

// Something that parts of the game tell each other without knowing one another. Whoever listens is
// called at once, inside `Call`, in the order in which they began to listen.
class Event {
 public:
  using Handler = std::function<void(const EventData&)>;

  // The listeners of this moment hear it: one that leaves meanwhile is still called, one that comes
  // meanwhile is called the next time.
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

// Holds what one object listens to, as a member of it:
//
//   void Created() override {
//     _events.On(EventManager::OnSceneLoadEvent, [this] { Show(); });
//   }
//
// It stops listening by itself when it is destroyed.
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

  void Off(Event& event);  // the latest of its handlers for this event
  void Clear();            // all of them

 private:
  void Add(Event& event, Event::Handler handler);

  std::vector<Event*> _events;
};
