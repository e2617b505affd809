#include "data/savers.h"

#include <cerrno>
#include <cstring>
#include <fstream>
#include <iterator>
#include <pugixml.hpp>

#include "data/save_codec.h"
#include "engine/basics/log.h"

namespace {

bool CanNotRead(std::string_view reason) {
  LogError("Failed to deserialize. Reason: {}", reason);
  return false;
}

bool Written(bool success) {
  if (!success) LogError("Failed to serialize. Reason: {}", std::strerror(errno));
  return success;
}

// Returns nullopt if there is no such file.
std::optional<std::string> ContentOf(const std::string& fileName) {
  std::ifstream file(fileName, std::ios::binary);
  if (!file) return {};
  return std::string(std::istreambuf_iterator<char>(file), {});
}

std::string JsonOf(const void* value, const FieldOps& type) {
  JsonWriter json;
  type.writeJson(value, json);
  return json.Take();
}

// ---- XML: records and lists become nested elements; everything else is written as in a save.

void WriteElement(pugi::xml_node element, void* value, const FieldOps& type);
void ReadElement(pugi::xml_node element, void* value, const FieldOps& type);

struct ElementWriter final : FieldVisitor {
  explicit ElementWriter(pugi::xml_node record) : element(record) {}
  void Field(std::string_view name, void* value, const FieldOps& type) override {
    WriteElement(element.append_child(std::string(name).c_str()), value, type);
  }
  pugi::xml_node element;
};

struct ElementReader final : FieldVisitor {
  explicit ElementReader(pugi::xml_node record) : element(record) {}
  void Field(std::string_view name, void* value, const FieldOps& type) override {
    if (const auto field = element.child(std::string(name).c_str()))
      ReadElement(field, value, type);
  }
  pugi::xml_node element;
};

void WriteElement(pugi::xml_node element, void* value, const FieldOps& type) {
  if (type.visit) {
    ElementWriter writer(element);
    type.visit(value, writer);
  } else if (type.entry) {
    for (std::size_t i = 0; i < type.size(value); ++i) {
      WriteElement(element.append_child("Entry"), type.at(value, i), *type.entry);
    }
  } else {
    element.text().set(JsonOf(value, type).c_str());
  }
}

void ReadElement(pugi::xml_node element, void* value, const FieldOps& type) {
  if (type.visit) {
    ElementReader reader(element);
    type.visit(value, reader);
  } else if (type.entry) {
    const auto entries = element.children("Entry");
    type.resize(value, static_cast<std::size_t>(std::distance(entries.begin(), entries.end())));
    std::size_t at = 0;
    for (pugi::xml_node entry : entries) ReadElement(entry, type.at(value, at++), *type.entry);
  } else {
    const JsonDocument text(fmt::format("[{}]", element.child_value()));
    text.Root().ForEach([&](const JsonValue& only) { type.readJson(value, only); });
  }
}

}  // namespace

bool SaveBinary(const void* record, const FieldOps& type, const std::string& fileName) {
  std::ofstream file(fileName, std::ios::binary);
  file << GZipHelper::Compress(JsonOf(record, type));
  return Written(file.flush().good());
}

bool LoadBinary(void* record, const FieldOps& type, const std::string& fileName) {
  const auto content = ContentOf(fileName);
  if (!content) return false;
  auto text = GZipHelper::Decompress(*content);
  if (!text) return CanNotRead("the file is damaged");
  const JsonDocument document(std::move(*text));
  if (!document.Ok()) return CanNotRead(document.Error());
  type.readJson(record, document.Root());
  return true;
}

bool SaveXml(const void* record, const FieldOps& type, const std::string& fileName) {
  LogInfo("StartSaving");
  pugi::xml_document document;
  WriteElement(document.append_child("Record"), const_cast<void*>(record), type);
  return Written(document.save_file(fileName.c_str(), "  "));
}

bool LoadXml(void* record, const FieldOps& type, const std::string& fileName) {
  const auto content = ContentOf(fileName);
  if (!content) return false;
  pugi::xml_document document;
  const auto result = document.load_buffer(content->data(), content->size());
  if (!result) return CanNotRead(result.description());
  ReadElement(document.child("Record"), record, type);
  return true;
}
