/*
 * Times two inner loops: one event call that reaches three listeners, and one update of a worker
 * with a thousand waiting actions.
 */
#include <benchmark/benchmark.h>

#include "app/events/event.h"
#include "app/qaction.h"

namespace {

void CallEventWithThreeListeners(benchmark::State& state) {
  Event event;
  EventListener listeners[3];
  int heard = 0;
  for (EventListener& listener : listeners) listener.On(event, [&heard] { ++heard; });
  const EventData data;
  for (auto _ : state) event.Call(data);
  benchmark::DoNotOptimize(heard);
}
BENCHMARK(CallEventWithThreeListeners);

// Goal: a frame under 0.1 ms.
void UpdateThousandActions(benchmark::State& state) {
  QActionWorker worker;
  // A wait of 1e30 can't run out in steps of 1/60, so each iteration updates all thousand.
  for (int i = 0; i < 1000; ++i) worker.AddParalelAction(std::make_shared<WaitAction>(1e30f));
  for (auto _ : state) worker.UpdateActions(1 / 60.0f);
}
BENCHMARK(UpdateThousandActions)->Unit(benchmark::kMicrosecond);

}  // namespace
