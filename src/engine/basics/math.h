#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

// Small value types that all drawing and movement share. y grows upward.

struct Vec2 {
  float x = 0, y = 0;

  bool operator==(const Vec2&) const = default;
  Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
  Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
  Vec2 operator-() const { return {-x, -y}; }
  Vec2 operator*(float s) const { return {x * s, y * s}; }
  Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
  Vec2 operator/(float s) const { return {x / s, y / s}; }
  Vec2& operator+=(Vec2 o) { return *this = *this + o; }
  Vec2& operator-=(Vec2 o) { return *this = *this - o; }
  float Length() const { return std::hypot(x, y); }
  Vec2 Normalized() const {
    const float length = Length();
    return length > 0 ? *this / length : Vec2{};
  }
};

inline float Distance(Vec2 a, Vec2 b) {
  return (a - b).Length();
}

struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  bool operator==(const Color&) const = default;
  Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};

// A rectangle by its lower left corner and size.
struct Rect {
  float x = 0, y = 0, w = 0, h = 0;

  bool operator==(const Rect&) const = default;
  float Right() const { return x + w; }
  float Top() const { return y + h; }
  Vec2 Center() const { return {x + w / 2, y + h / 2}; }
  Vec2 Size() const { return {w, h}; }
  bool Contains(Vec2 p) const { return p.x >= x && p.x < x + w && p.y >= y && p.y < y + h; }
  bool Overlaps(const Rect& o) const {
    return x < o.Right() && o.x < Right() && y < o.Top() && o.y < Top();
  }
  Rect Intersection(const Rect& o) const {
    const float left = std::max(x, o.x), bottom = std::max(y, o.y);
    return {left, bottom, std::max(0.0f, std::min(Right(), o.Right()) - left),
            std::max(0.0f, std::min(Top(), o.Top()) - bottom)};
  }
};

constexpr float kPi = 3.14159265358979f;

template <class T>
T Lerp(T from, T to, float t) {
  return from + (to - from) * t;
}
inline Color Lerp(Color a, Color b, float t) {
  return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

// An affine map of the plane: x' = a x + c y + tx, y' = b x + d y + ty.
struct Matrix {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

  bool operator==(const Matrix&) const = default;
  static Matrix From(Vec2 position, float degrees, Vec2 scale) {
    if (degrees == 0) return {scale.x, 0, 0, scale.y, position.x, position.y};
    const float angle = degrees * kPi / 180, s = std::sin(angle), k = std::cos(angle);
    return {k * scale.x, s * scale.x, -s * scale.y, k * scale.y, position.x, position.y};
  }

  // The map that applies `inner` first.
  Matrix operator*(const Matrix& inner) const {
    return {a * inner.a + c * inner.b,        b * inner.a + d * inner.b,
            a * inner.c + c * inner.d,        b * inner.c + d * inner.d,
            a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
  }
  Vec2 Apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  Vec2 ApplyDirection(Vec2 p) const { return {a * p.x + c * p.y, b * p.x + d * p.y}; }

  // A map that flattens everything to a line has no inverse: returns the zero map.
  Matrix Inverse() const {
    const float det = a * d - b * c;
    if (det == 0) return {0, 0, 0, 0, 0, 0};
    const float n = 1 / det;
    return {d * n, -b * n, -c * n, a * n, (c * ty - d * tx) * n, (b * tx - a * ty) * n};
  }
};

// The smallest upright rectangle around a mapped one.
inline Rect BoundsOf(const Rect& rect, const Matrix& map) {
  const Vec2 center = map.Apply(rect.Center());
  const Vec2 half{(std::abs(map.a) * rect.w + std::abs(map.c) * rect.h) / 2,
                  (std::abs(map.b) * rect.w + std::abs(map.d) * rect.h) / 2};
  return {center.x - half.x, center.y - half.y, half.x * 2, half.y * 2};
}
