#pragma once

// Work that must finish even if nobody plays, such as an upload. A minimised game is paused, except
// while any of these exists.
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
