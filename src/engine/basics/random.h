#pragma once

#include <cstdint>
#include <random>
#include <vector>

// Random numbers. Rules have theirs passed in, so that a test or a replay can repeat them.
class Random {
 public:
  explicit Random(std::uint64_t seed = 1) : _engine(seed) {}
  void Seed(std::uint64_t seed) { _engine.seed(seed); }

  int Range(int from, int below) {  // `from` if the range is empty
    if (below <= from) return from;
    return from + static_cast<int>(_engine() % static_cast<std::uint64_t>(below - from));
  }
  float Range(float from, float to) { return from + (to - from) * Share(); }
  float Share() {  // 0 to 1, both included
    return static_cast<float>(_engine() >> 40) / static_cast<float>((1 << 24) - 1);
  }
  template <class List>
  auto& Pick(const List& list) {  // must not be empty
    return list.begin()[Range(0, static_cast<int>(list.size()))];
  }
  template <class T>
  void Shuffle(std::vector<T>& list) {
    for (int i = static_cast<int>(list.size()) - 1; i > 0; --i) {
      std::swap(list[static_cast<std::size_t>(i)], list[static_cast<std::size_t>(Range(0, i + 1))]);
    }
  }

 private:
  std::mt19937_64 _engine;
};

Random& GameRandom();
