#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

// Writes compact JSON into a string. The caller keeps the nesting right.
class JsonWriter {
 public:
  // Knowing about how long the text becomes saves time with a large one.
  explicit JsonWriter(std::size_t expectedLength = 0) : _text(expectedLength, '\0') {}

  void BeginObject();
  void EndObject();
  void BeginArray();
  void EndArray();
  void Key(std::string_view name);
  void String(std::string_view text);
  void Int(std::int64_t value);
  void Float(float value);
  void Double(double value);
  void Bool(bool value);
  void Null();

  std::string Take();

 private:
  char* Room(std::size_t length) {  // for that many letters behind the text
    if (_length + length > _text.size()) _text.resize((_length + length) * 2);
    return _text.data() + _length;
  }
  void Separate() {
    if (_needsComma) Put(',');
    _needsComma = true;
  }
  void Put(char c) {
    *Room(1) = c;
    ++_length;
  }
  void Quoted(std::string_view text);
  template <class T>
  void Number(T value);

  std::string _text;  // longer than what is written
  std::size_t _length = 0;
  bool _needsComma = false;
};

// A value inside a document. It reads as "nothing" where the document has no such place, so a chain
// of look-ups needs no tests on the way. Numbers convert to each other; a value of another kind
// gives the fallback.
//
//   for (const JsonValue& price : document.Root().Member("Prices")) total += price.Int();
//
// Values are read from the text when they are asked for, which is fast for whoever goes through it
// once and in order.
class JsonValue {
 public:
  class Iterator;

  JsonValue() = default;

  bool Exists() const { return _at != nullptr; }
  bool IsObject() const { return _at && *_at == '{'; }
  bool IsArray() const { return _at && *_at == '['; }
  bool IsString() const { return _at && *_at == '"'; }
  bool IsNumber() const { return _at && (*_at == '-' || (*_at >= '0' && *_at <= '9')); }

  std::int64_t Int(std::int64_t fallback = 0) const;
  double Double(double fallback = 0) const;
  bool Bool(bool fallback = false) const;
  std::string String(std::string_view fallback = {}) const;

  // The entries of an array or the members of an object, which know their names.
  Iterator begin() const&;
  Iterator begin() const&& = delete;  // it needs the value for as long as it goes on
  Iterator end() const;
  std::string Key() const;
  bool IsNamed(std::string_view name) const;
  JsonValue Member(std::string_view name) const;
  std::size_t Size() const;
  JsonValue At(std::size_t index) const;

 private:
  friend class JsonDocument;
  friend class JsonMembers;
  JsonValue(const char* key, const char* at) : _key(key), _at(at) {}
  const char* End() const { return _end ? _end : FindEnd(); }
  const char* FindEnd() const;

  const char* _key = nullptr;  // the quote before its name
  const char* _at = nullptr;
  mutable const char* _end = nullptr;  // behind it, once it was read
};

class JsonValue::Iterator {
 public:
  using difference_type = std::ptrdiff_t;
  using value_type = JsonValue;

  Iterator() = default;
  const JsonValue& operator*() const { return _value; }
  const JsonValue* operator->() const { return &_value; }
  Iterator& operator++();
  Iterator operator++(int) {
    Iterator old = *this;
    ++*this;
    return old;
  }
  bool operator==(const Iterator& other) const { return _value._at == other._value._at; }

 private:
  friend class JsonValue;
  void Enter(const char* at);

  const JsonValue* _parent = nullptr;
  JsonValue _value;
};

// Finds members of one object by their names: fast for whoever asks in the order in which they
// stand.
class JsonMembers {
 public:
  explicit JsonMembers(const JsonValue& object);
  ~JsonMembers();
  const JsonValue& Find(std::string_view name);  // good until the next call

 private:
  const JsonValue& _object;
  JsonValue _found;
  const char* _next;  // the name behind the last found member, or the object's end
};

// A text and the values in it.
class JsonDocument {
 public:
  // A text that a program wrote needs no check: if there are faults in it nevertheless, what stands
  // behind them is missing.
  enum class Check { All, None };
  explicit JsonDocument(std::string text, Check check = Check::All);

  bool Ok() const { return _error.empty(); }
  const std::string& Error() const { return _error; }  // "line 3: ..." for people
  JsonValue Root() const { return Ok() ? JsonValue(nullptr, _text->data() + _start) : JsonValue(); }

 private:
  std::unique_ptr<const std::string> _text;  // stays in its place when the document moves
  std::size_t _start = 0;
  std::string _error;
};
