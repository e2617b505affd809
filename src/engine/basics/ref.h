#pragma once

#include <cstddef>
#include <type_traits>
#include <utility>

// Shared by a target and its handles. Outlives the target while handles remain.
struct RefLink {
  void* target = nullptr;
  int handles = 0;

  // Not inlined: with two handles in one function, the compiler would warn of a use after free.
  [[gnu::noinline]] static void End(RefLink* link) { delete link; }
};

// Base of everything that a Ref may point to.
class Referable {
 public:
  Referable() = default;
  Referable(const Referable&) = delete;
  Referable& operator=(const Referable&) = delete;

 protected:
  ~Referable() { DropRefs(); }

  // From now on, every handle reads as empty.
  void DropRefs() {
    _dropped = true;
    if (!_link) return;
    _link->target = nullptr;
    if (_link->handles == 0) delete _link;
    _link = nullptr;
  }

 private:
  template <class T>
  friend class Ref;

  RefLink* Link() const {
    if (!_link && !_dropped) _link = new RefLink{const_cast<Referable*>(this), 0};
    return _link;
  }

  mutable RefLink* _link = nullptr;
  bool _dropped = false;
};

// A checked handle to a scene object or component: it never owns its target and reads as empty
// once the target is destroyed.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) { Bind(target); }
  Ref(const Ref& other) : _link(other._link), _target(other._target) {
    if (_link) ++_link->handles;
  }
  Ref(Ref&& other) noexcept : _link(std::exchange(other._link, nullptr)), _target(other._target) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other)
      : Ref(static_cast<T*>(other.Get())) {}
  ~Ref() { Release(); }

  Ref& operator=(Ref other) noexcept {
    std::swap(_link, other._link);
    std::swap(_target, other._target);
    return *this;
  }

  T* Get() const { return _link && _link->target ? _target : nullptr; }
  T* operator->() const { return Get(); }
  T& operator*() const { return *Get(); }
  explicit operator bool() const { return Get() != nullptr; }
  bool operator==(const Ref& other) const { return Get() == other.Get(); }
  bool operator==(const T* other) const { return Get() == other; }

 private:
  void Bind(T* target) {
    if (!target) return;
    _link = static_cast<const Referable*>(target)->Link();
    if (!_link) return;
    _target = target;
    ++_link->handles;
  }
  void Release() {
    if (_link && --_link->handles == 0 && !_link->target) RefLink::End(_link);
    _link = nullptr;
  }

  RefLink* _link = nullptr;
  T* _target = nullptr;
};
