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

// A value in a text, handed to you while the reader stands at it. Take what you need at once: a
// string, an array or an object can be read a single time. Numbers convert to each other; a value
// of another kind gives the fallback.
//
//   json.ForEach([&](const JsonValue& price) { total += price.Int(); });
class JsonValue {
 public:
  JsonValue() = default;  // nothing
  JsonValue(const JsonValue&) = delete;

  bool IsArray() const;
  bool IsObject() const;
  bool IsString() const;

  std::int64_t Int(std::int64_t fallback = 0) const;
  double Double(double fallback = 0) const;
  bool Bool(bool fallback = false) const;
  std::string String(std::string_view fallback = {}) const;

  // Calls `visit(const JsonValue&)` for each entry of an array or member of an object.
  template <class Visit>
  void ForEach(Visit visit) const {
    const auto call = [](void* context, const JsonValue& value) {
      (*static_cast<Visit*>(context))(value);
    };
    Go(call, &visit);
  }
  std::string_view Key() const { return _key; }  // the member's name

 private:
  friend class JsonDocument;
  friend class JsonFieldReader;
  explicit JsonValue(void* parsed, std::string_view key = {}) : _parsed(parsed), _key(key) {}
  void Go(void (*visit)(void* context, const JsonValue& value), void* context) const;

  mutable void* _parsed = nullptr;  // the parser's own form, whose type stays out of here
  std::string_view _key;
};

// A text that holds an array or an object.
class JsonDocument {
 public:
  // A large text that a program wrote may be read without a check: a fault in it, which nobody
  // expects, is thrown as a std::runtime_error when the reader comes to it.
  enum class Check { All, None };
  explicit JsonDocument(std::string text, Check check = Check::All);
  ~JsonDocument();

  bool Ok() const { return _error.empty(); }
  const std::string& Error() const { return _error; }  // "line 3: ..." for people
  const JsonValue& Root() const;                       // each call begins at the front again

 private:
  struct Parsed;
  std::unique_ptr<Parsed> _parsed;
  std::string _error;
};
