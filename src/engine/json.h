#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

// Writes compact JSON into a string. The caller keeps the nesting right.
class JsonWriter {
 public:
  void BeginObject() { Open('{'); }
  void EndObject() { Close('}'); }
  void BeginArray() { Open('['); }
  void EndArray() { Close(']'); }
  void Key(std::string_view name);
  void String(std::string_view text);
  void Int(std::int64_t value);
  void Float(float value);
  void Double(double value);
  void Bool(bool value);
  void Null();

  std::string Take() { return std::move(_text); }

 private:
  void Open(char bracket);
  void Close(char bracket);
  void Separate();
  void Quoted(std::string_view text);

  std::string _text;
  bool _needsComma = false;
};

// A place in a parsed document. It reads as "nothing" where the document has no such place, so a
// chain of look-ups needs no tests on the way. Numbers convert to each other; a value of another
// kind gives the fallback.
class JsonValue {
 public:
  JsonValue() = default;

  bool Exists() const { return _node != nullptr; }
  bool IsObject() const;
  bool IsArray() const;
  bool IsString() const;
  bool IsNumber() const;
  bool IsNull() const;

  std::int64_t Int(std::int64_t fallback = 0) const;
  double Double(double fallback = 0) const;
  bool Bool(bool fallback = false) const;
  std::string_view String(std::string_view fallback = {}) const;

  std::size_t Size() const;               // entries of an array, members of an object
  JsonValue At(std::size_t index) const;  // entry of an array, value of an object's member
  std::string_view KeyAt(std::size_t index) const;
  // `hint` is where the member is looked for first; it moves on to the one after the found one.
  JsonValue Member(std::string_view name, std::size_t* hint = nullptr) const;

 private:
  friend class JsonDocument;
  explicit JsonValue(const void* node) : _node(node) {}
  const void* _node = nullptr;
};

// A parsed text, which its values point into.
class JsonDocument {
 public:
  explicit JsonDocument(std::string text);
  ~JsonDocument();
  JsonDocument(JsonDocument&&) noexcept;

  bool Ok() const { return _error.empty(); }
  const std::string& Error() const { return _error; }  // "line 3: ..." for people
  JsonValue Root() const;

 private:
  struct Impl;
  std::unique_ptr<Impl> _impl;
  std::string _error;
};
