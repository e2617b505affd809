#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

// Writes compact JSON into a string. The caller must nest it correctly.
class JsonWriter {
 public:
  // An estimate of the length saves time with large texts.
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
  char* Room(std::size_t length) {  // for that many characters after the text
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

  std::string _text;  // longer than what has been written
  std::size_t _length = 0;
  bool _needsComma = false;
};

// A value in a text, valid only while the reader is at it. Strings, arrays and objects can be read
// only once. Numbers convert to each other; a value of another kind returns the fallback.
//
//   json.ForEach([&](const JsonValue& price) { total += price.Int(); });
class JsonValue {
 public:
  JsonValue() = default;  // no value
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

  mutable void* _parsed = nullptr;  // the parser's own type, hidden from this header
  std::string_view _key;
};

// A text that holds an array or an object.
class JsonDocument {
 public:
  // A large text that a program wrote may skip the check. An unexpected fault in it then throws a
  // std::runtime_error when the reader reaches it.
  enum class Check { All, None };
  explicit JsonDocument(std::string text, Check check = Check::All);
  ~JsonDocument();

  bool Ok() const { return _error.empty(); }
  const std::string& Error() const { return _error; }  // "line 3: ..." for people
  const JsonValue& Root() const;                       // each call starts again from the beginning

 private:
  struct Parsed;
  std::unique_ptr<Parsed> _parsed;
  std::string _error;
};
