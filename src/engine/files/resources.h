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

// Everything that ships with the game, by path from the store's root and without its extension:
// "Data/GameFlow", "Prefabs/UI/common/ButtonYes", "art/ui/icons/gem". Absolute paths and those with
// ".." are refused. If something is missing, this is logged and nothing is returned.
class ResourceStore {
 public:
  ResourceStore();
  ~ResourceStore();

  // `content` is the folder that people write, `built` holds the atlases and fonts that the build
  // made from it.
  void Open(std::string content, std::string built);

  bool Exists(std::string_view path) const;
  std::optional<std::string> Text(std::string_view path);
  std::vector<std::string> List(std::string_view folder) const;     // sorted paths, no extensions
  std::vector<std::string> ListAll(std::string_view folder) const;  // including subfolders

  // A data asset: a JSON file that fills the fields of T. Shared while it is in use.
  template <HasFields T>
  std::shared_ptr<const T> Data(std::string_view path) {
    return std::static_pointer_cast<const T>(
        DataOf(path, typeid(T), [](const JsonValue& json) -> std::shared_ptr<void> {
          auto data = std::make_shared<T>();
          FromJson(json, *data);
          return data;
        }));
  }

  // The template that copies are made of: an object outside every scene, valid until the next
  // `ReleaseUnused`.
  const Object* Template(std::string_view path);
  // The path of the template with this name anywhere in a folder: a file, or one inside a file. If
  // there are several, the first by path; "" if there is none.
  std::string TemplateIn(std::string_view folder, std::string_view name);
  std::unique_ptr<Object> TakeTemplate(std::string_view path);  // to use once, like scenes

  SpriteRef GetSprite(std::string_view path);
  std::vector<SpriteRef> SpritesIn(std::string_view folder);  // by path, "chip_2" before "chip_10"
  // Frames don't wait for a page: one that wasn't loaded ahead is transparent for a moment.
  TextureRef Page(const Sprite& sprite);
  // The picture's opacity at a place, in fractions of its size from the lower left corner.
  float AlphaAt(const Sprite& sprite, Vec2 place);
  SoundRef Sound(std::string_view path);

  // The read-only streaming folder.
  std::optional<std::string> StreamingFile(std::string_view path) const;  // its whole content
  std::string StreamingPath(std::string_view path) const;  // for the sound player; "" if refused

  // Starts loading, in the background, the pages of all pictures that a template uses or a folder
  // contains.
  void LoadAhead(const Object& original);
  void LoadAhead(std::string_view folder);
  bool IsLoading() const;
  // Call once a frame: uploads as many of the pages read so far as the frame has time for.
  void ContinueLoading();
  void FinishLoading();  // waits, so that runs without a display are reproducible
  // Turn off for runs that nobody watches: each page is then read only when drawn, and waited for.
  void SetReadsAhead(bool isOn);

  // Between these two calls, a new scene requests its pictures by `LoadAhead`. The rest is
  // released.
  void ForgetWantedPictures();
  void ReleaseUnwantedPictures();
  // Turn off during a scene change, so that the covered old scene doesn't reload its pictures.
  void SetReadsUnwanted(bool isOn);
  // For large pictures: releasing a small one also releases the others on its page.
  void ReleasePicturesOf(const Object& shown);
  void ReleaseUnused();  // frees pages, sounds and data that are neither used nor wanted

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
