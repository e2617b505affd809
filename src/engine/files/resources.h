#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/drawing/texture.h"
#include "engine/files/fields.h"

class Object;
class SoundClip;
using SoundRef = std::shared_ptr<const SoundClip>;

// Everything that ships with the game, by path from the store's root and without an ending:
// "Data/GameFlow", "Prefabs/UI/common/ButtonYes", "art/ui/icons/gem". A path that is absolute or
// holds ".." is refused. What is missing gives nothing and one log line.
class ResourceStore {
 public:
  ResourceStore();
  ~ResourceStore();

  // `content` is the folder as it is written by people, `built` holds the atlases and fonts that
  // the build made of it.
  void Open(std::string content, std::string built);

  bool Exists(std::string_view path) const;
  std::optional<std::string> Text(std::string_view path);
  std::vector<std::string> List(std::string_view folder) const;     // sorted paths, without endings
  std::vector<std::string> ListAll(std::string_view folder) const;  // with those of inner folders

  // A data asset: a JSON file that fills the fields of T. Shared while anybody holds it.
  template <HasFields T>
  std::shared_ptr<const T> Data(std::string_view path) {
    return std::static_pointer_cast<const T>(
        DataOf(path, typeid(T), [](const JsonValue& json) -> std::shared_ptr<void> {
          auto data = std::make_shared<T>();
          FromJson(json, *data);
          return data;
        }));
  }

  // The template that copies are made of: an object outside every scene. It stands until the next
  // `ReleaseUnused`.
  const Object* Template(std::string_view path);
  // The path of the template that is called so anywhere in a folder: a file, or one inside a file.
  // The first by path counts; "" when there is none.
  std::string TemplateIn(std::string_view folder, std::string_view name);
  std::unique_ptr<Object> TakeTemplate(std::string_view path);  // for use once, as scenes are

  SpriteRef GetSprite(std::string_view path);
  std::vector<SpriteRef> SpritesIn(std::string_view folder);  // by path, sorted as people count
  // No frame waits for a page: one that was not loaded ahead is clear for a moment.
  TextureRef Page(const Sprite& sprite);
  // How much the picture covers at a place in it: shares of its size, from the lower left corner.
  float AlphaAt(const Sprite& sprite, Vec2 place);
  SoundRef Sound(std::string_view path);

  // The read-only streaming folder.
  std::optional<std::string> StreamingFile(std::string_view path) const;  // its whole content
  std::string StreamingPath(std::string_view path) const;  // for the sound player; "" when refused

  // Begins to read, beside the running game, the pages of all pictures that a template names, or
  // that lie in a folder.
  void LoadAhead(const Object& original);
  void LoadAhead(std::string_view folder);
  bool IsLoading() const;
  // Once a frame: takes to the graphics card what fits into it of the pages that have been read.
  void ContinueLoading();
  void FinishLoading();  // waits, so that a run without a display comes out the same each time
  // Off, for runs that nobody watches: a page is read only when it is drawn, and is waited for.
  void SetReadsAhead(bool isOn);

  // Between the two, a scene that comes asks for its pictures by `LoadAhead`; the others go.
  void ForgetWantedPictures();
  void ReleaseUnwantedPictures();
  // Off from then until that scene stands: what the old one draws behind its cover is not read
  // again.
  void SetReadsUnwanted(bool isOn);
  // For large ones: a small one takes its whole page along.
  void ReleasePicturesOf(const Object& shown);
  void ReleaseUnused();  // frees pages, sounds and data that nobody holds or wants

 private:
  using MakeData = std::shared_ptr<void> (*)(const JsonValue&);
  std::shared_ptr<void> DataOf(std::string_view path, std::type_index type, MakeData make);

  struct Impl;
  std::unique_ptr<Impl> _impl;
};

ResourceStore& Resources();

// "a/b" stays inside a folder; "/a", "a/../b" and "C:a" do not.
bool IsSafePath(std::string_view path);

template <>
struct FieldType<SpriteRef> {  // written as its path
  static bool FromText(SpriteRef& value, std::string_view text);
  static void FromJson(SpriteRef& value, const JsonValue& json);
  static void ToJson(const SpriteRef& value, JsonWriter& json);
};
template <>
struct FieldType<SoundRef> {
  static bool FromText(SoundRef& value, std::string_view text);
  static void FromJson(SoundRef& value, const JsonValue& json);
  static void ToJson(const SoundRef& value, JsonWriter& json);
};
