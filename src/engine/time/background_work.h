#pragma once

// What has to end also while nobody plays, such as an upload. The game stands still in a minimised
// window, but not as long as any of these lives.
class BackgroundWork {
 public:
  BackgroundWork() { ++_count; }
  BackgroundWork(const BackgroundWork&) = delete;
  BackgroundWork& operator=(const BackgroundWork&) = delete;
  ~BackgroundWork() { --_count; }
  static bool IsAny() { return _count > 0; }

 private:
  static inline int _count = 0;
};
