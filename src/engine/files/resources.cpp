/*
 * Finds texts, data, templates, pictures and sounds by their path within the content folder,
 * mostly without the file's ending, and keeps much of what it has read for the next request. Open
 * comes first: it reads the lists of pictures, while the atlas pages themselves are loaded later.
 * LoadAhead marks and queues pages, and ContinueLoading, called again and again, starts reading
 * them and takes over their rows in small steps. Until a page is there, Page hands out a clear
 * texture. The Release methods give memory back, based on the `isWanted` marks of the pages and on
 * use counts.
 */
#include "engine/files/resources.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/basics/log.h"
#include "engine/files/atlas_page.h"
#include "engine/machine/audio.h"
#include "engine/scene/object.h"
#include "engine/scene/template_reader.h"

namespace fs = std::filesystem;

namespace {

// Tried in this order, so "a" finds a.xml before a.json. The empty ending lets a path name its
// file in full.
constexpr std::array<std::string_view, 6> kTextEndings = {"",     ".xml", ".json",
                                                          ".txt", ".tmx", ".csv"};

bool IsFile(const fs::path& file) {
  std::error_code error;  // errors count as missing
  return fs::is_regular_file(file, error);
}

std::optional<std::string> ReadFile(const fs::path& file) {
  std::error_code error;
  const auto size = fs::file_size(file, error);  // folders have none
  std::ifstream stream;
  // Binary mode leaves line ends as they are, so the bytes read agree with the size taken above.
  if (!error) stream.open(file, std::ios::binary);
  if (!stream.is_open()) return std::nullopt;
  std::string content(size, '\0');
  stream.read(content.data(), std::ssize(content));
  return content;
}

// "chip_2" comes before "chip_10".
bool CountsBefore(std::string_view a, std::string_view b) {
  std::size_t i = 0, k = 0;
  const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
  while (i < a.size() && k < b.size()) {
    if (isDigit(a[i]) && isDigit(b[k])) {
      std::size_t endA = i, endB = k;
      while (endA < a.size() && isDigit(a[endA])) ++endA;
      while (endB < b.size() && isDigit(b[endB])) ++endB;
      const std::string_view numberA = a.substr(i, endA - i), numberB = b.substr(k, endB - k);
      // The number with fewer digits counts as smaller, so nothing is converted and long numbers
      // can't overflow. Leading zeros count as digits: "10" comes before "007".
      if (numberA.size() != numberB.size()) return numberA.size() < numberB.size();
      // With equally many digits, the order as text is the order as numbers.
      if (numberA != numberB) return numberA < numberB;
      i = endA, k = endB;
    } else {
      if (a[i] != b[k]) return a[i] < b[k];
      ++i, ++k;
    }
  }
  // One text is the start of the other, and the shorter comes first. Equal texts give false, as
  // sorting requires.
  return a.size() - i < b.size() - k;
}

// Finds the pictures among a component's fields.
class PictureFinder final : public FieldVisitor {
 public:
  std::vector<SpriteRef> found;

 private:
  void Field(std::string_view, void* value, const FieldOps& ops) override { Look(value, ops); }

  // Handles a value according to its kind: a picture is collected, a record is visited with this
  // same finder, which leads back here through Field, and a list is searched entry by entry.
  void Look(void* value, const FieldOps& ops) {
    const FieldOps* picture = &FieldOpsOf<SpriteRef>();
    // A type is recognized by the address of its FieldOps, which relies on there being one such
    // object per type.
    if (&ops == picture) {
      if (const auto& sprite = *static_cast<SpriteRef*>(value)) found.push_back(sprite);
    } else if (ops.visit) {
      ops.visit(value, *this);
    } else if (ops.at && (ops.entry->visit || ops.entry == picture)) {
      // The kind of the entries is checked once before the loop, so a long list of numbers costs
      // nothing.
      for (std::size_t i = 0; i < ops.size(value); ++i) Look(ops.at(value, i), *ops.entry);
    }
  }
};

// A picture that is used twice is also listed twice, so callers must not mind handling a page
// repeatedly.
std::vector<SpriteRef> PicturesOf(const Object& root) {
  PictureFinder pictures;
  root.Visit([&pictures](Object& object) {
    for (const auto& component : object.Components()) component->Fields(pictures);
  });
  // A member isn't moved on return by itself; without std::move the list would be copied.
  return std::move(pictures.found);
}

}  // namespace

// Accepts relative paths with forward slashes that don't climb out of their folder. Only a whole
// part ".." is refused: "ui/../a" fails, "ui/a..b" passes. The empty path is refused too, so the
// content folder itself can't be listed.
bool IsSafePath(std::string_view path) {
  if (path.empty() || path.front() == '/' || path.find_first_of("\\:") != path.npos) return false;
  while (!path.empty()) {
    // Each turn checks the part before the next slash and then drops it together with the slash.
    const auto slash = path.find('/');
    if (path.substr(0, slash) == "..") return false;
    path = slash == path.npos ? std::string_view() : path.substr(slash + 1);
  }
  return true;
}

// Everything that belongs to one opened game, so that Open can start over by replacing it. The
// maps compare with std::less<>, which lets them be searched with a string_view without building a
// string.
struct ResourceStore::Impl {
  fs::path content, built;
  // Sprite::page is an index into this list, across all atlases, so pages must not be removed or
  // reordered.
  std::vector<AtlasPage> pages;
  // Without `readsAhead`, nothing is queued and Page returns the whole texture at once. Without
  // `readsUnwanted`, Page doesn't start reading a page that nobody has marked as wanted.
  bool readsAhead = true, readsUnwanted = true;
  TextureRef clear;  // shown instead of a page that is still loading
  std::map<std::string, SpriteRef, std::less<>> sprites;
  std::map<std::string, SoundRef, std::less<>> sounds;
  std::map<std::string, bool, std::less<>> folders;
  // A null entry records that there is no such file, so it isn't looked for again before the next
  // Open.
  std::map<std::string, std::unique_ptr<TemplateFile>, std::less<>> templateFiles;
  std::map<std::string, std::unique_ptr<Object>, std::less<>> templates;
  using TemplatePaths = std::map<std::string, std::string, std::less<>>;  // by name
  std::map<std::string, TemplatePaths, std::less<>> templatesIn;          // by folder
  // The type is kept beside the data because the pointer itself no longer tells it.
  struct DataEntry {
    std::type_index type;
    std::shared_ptr<void> data;
  };
  std::map<std::string, DataEntry, std::less<>> data;
  std::vector<std::string> beingRead;  // templates, to detect one that builds on itself

  // Returns an empty path if there is no such file or the path is refused.
  fs::path TextFile(std::string_view path) const {
    if (!IsSafePath(path)) return {};
    for (const std::string_view ending : kTextEndings) {
      const fs::path file = content / (std::string(path) + std::string(ending));
      if (IsFile(file)) return file;
    }
    return {};
  }

  template <class Walk>
  std::vector<std::string> List(std::string_view folder) const;
  void ReadAtlas(const fs::path& file);
  // The index isn't checked here: ReadAtlas has refused numbers beyond its pages. The sprite must
  // come from the latest Open.
  AtlasPage& PageOf(const Sprite& sprite) { return pages[static_cast<std::size_t>(sprite.page)]; }
  void Want(const Sprite& sprite);
  void ReadQueuedPages();
  bool HasFolder(std::string_view path);
  const TemplateFile* FileOfTemplates(std::string_view path);
  const Object* FindTemplate(std::string_view path);
};

ResourceStore& Resources() {
  static ResourceStore store;
  return store;
}

// There is an Impl from the start, as the methods use it without a check for null.
ResourceStore::ResourceStore() : _impl(std::make_unique<Impl>()) {}
// Defined here because the unique_ptr can only delete an Impl whose definition is known.
ResourceStore::~ResourceStore() = default;

// Drops everything known so far, including the templates, so pointers from Template become
// invalid.
void ResourceStore::Open(std::string content, std::string built) {
  _impl = std::make_unique<Impl>();
  _impl->content = std::move(content);
  _impl->built = std::move(built);
  std::error_code error;
  // With the error code, a missing folder gives an empty loop instead of an exception, and the
  // message below reports it.
  for (const auto& entry : fs::directory_iterator(_impl->built / "atlases", error)) {
    if (entry.path().extension() == ".atlas") _impl->ReadAtlas(entry.path());
  }
  if (_impl->sprites.empty() && !_impl->built.empty()) {
    LogError("There are no pictures in {}: build the game again", _impl->built.string());
  }
}

// ---- Text and data

bool ResourceStore::Exists(std::string_view path) const {
  // The pictures come first as they need no access to the disk. Unlike Text or Sound, this logs
  // nothing when the path is missing.
  return _impl->sprites.contains(path) || !_impl->TextFile(path).empty() ||
         (IsSafePath(path) && IsFile(_impl->content / (std::string(path) + ".ogg")));
}

std::optional<std::string> ResourceStore::Text(std::string_view path) {
  const fs::path file = _impl->TextFile(path);
  std::optional<std::string> text;
  if (!file.empty()) text = ReadFile(file);
  if (!text) LogError("there is no text \"{}\"", path);
  return text;
}

// `Walk` is the directory iterator, which decides whether folders within the folder are searched
// too.
template <class Walk>
std::vector<std::string> ResourceStore::Impl::List(std::string_view folder) const {
  std::vector<std::string> paths;
  if (!IsSafePath(folder)) return paths;
  std::error_code error;
  for (const auto& entry : Walk(content / folder, error)) {
    if (!entry.is_regular_file()) continue;
    // Gives paths in the form the other methods take: "ui/menu.xml" in the content folder becomes
    // "ui/menu". Files that differ only in their ending therefore give the same path twice.
    paths.push_back(entry.path().lexically_relative(content).replace_extension().generic_string());
  }
  // The order in which a directory iterator returns files is unspecified.
  std::ranges::sort(paths, CountsBefore);
  return paths;
}

std::vector<std::string> ResourceStore::List(std::string_view folder) const {
  return _impl->List<fs::directory_iterator>(folder);
}

std::vector<std::string> ResourceStore::ListAll(std::string_view folder) const {
  return _impl->List<fs::recursive_directory_iterator>(folder);
}

// Returns the data made from a JSON file, shared with earlier callers that asked for the same
// type. Failures aren't remembered, so the next call reads the file again.
std::shared_ptr<void> ResourceStore::DataOf(std::string_view path, std::type_index type,
                                            MakeData make) {
  const auto known = _impl->data.find(path);
  // The caller gets a bare void pointer, so data of another type must not be returned. It is made
  // anew and replaces the entry, while earlier holders keep theirs.
  if (known != _impl->data.end() && known->second.type == type) return known->second.data;
  const std::optional<std::string> text = Text(path);
  if (!text) return nullptr;
  const LogSource source([path] { return std::string(path); });
  const JsonDocument document(*text);
  if (!document.Ok()) {
    LogError("{}", document.Error());
    return nullptr;
  }
  std::shared_ptr<void> data = make(document.Root());
  _impl->data.insert_or_assign(std::string(path), Impl::DataEntry{type, data});
  return data;
}

// ---- Templates

// Templates are searched for in several places, most of which don't exist: checking a folder once
// saves checking for each file in it.
bool ResourceStore::Impl::HasFolder(std::string_view path) {
  const auto known = folders.find(path);
  if (known != folders.end()) return known->second;
  std::error_code error;
  return folders.emplace(path, fs::is_directory(content / path, error)).first->second;
}

const TemplateFile* ResourceStore::Impl::FileOfTemplates(std::string_view path) {
  const auto known = templateFiles.find(path);
  if (known != templateFiles.end()) return known->second.get();
  std::unique_ptr<TemplateFile> file;
  const auto slash = path.find_last_of('/');
  // A path without a slash lies in the content folder itself, for which HasFolder gets an empty
  // path.
  if (IsSafePath(path) && HasFolder(slash == path.npos ? "" : path.substr(0, slash))) {
    if (auto text = ReadFile(content / (std::string(path) + ".xml"))) {
      file = std::make_unique<TemplateFile>(std::string(path), std::move(*text));
    }
  }
  return templateFiles.emplace(path, std::move(file)).first->second.get();
}

// A path can mean two things: "ui/menu" is the file ui/menu.xml as a whole or, failing that, the
// template "menu" inside ui.xml. Reading a template can call this method again for the one it
// builds on.
const Object* ResourceStore::Impl::FindTemplate(std::string_view path) {
  const auto known = templates.find(path);
  if (known != templates.end()) return known->second.get();
  // If a builds on b and b on a, the list holds a and b when a is requested again. Without this
  // check the calls would never end.
  if (std::ranges::find(beingRead, path) != beingRead.end()) {
    LogError("the template \"{}\" builds on itself", path);
    return nullptr;
  }
  beingRead.emplace_back(path);
  const auto find = [this](std::string_view base) { return FindTemplate(base); };
  std::unique_ptr<Object> read;
  if (const TemplateFile* file = FileOfTemplates(path)) read = file->Read("", find);
  const auto slash = path.find_last_of('/');
  if (!read && slash != path.npos) {
    if (const TemplateFile* file = FileOfTemplates(path.substr(0, slash))) {
      read = file->Read(path.substr(slash + 1), find);
    }
  }
  // Must be reached on each way out after the entry was added, or a later request would be taken
  // for a circle.
  beingRead.pop_back();
  // A miss isn't stored among the templates, but the files searched for it are remembered.
  if (!read) return nullptr;
  return templates.emplace(path, std::move(read)).first->second.get();
}

// The store keeps ownership: the pointer is valid until ReleaseUnused, TakeTemplate for the same
// path, or Open.
const Object* ResourceStore::Template(std::string_view path) {
  const Object* found = _impl->FindTemplate(path);
  if (!found) LogError("there is no template \"{}\"", path);
  return found;
}

// Finds a template by its bare name anywhere below a folder and returns its full path, or an empty
// string. The first request for a folder lists its names, and that list stays until the next Open.
std::string ResourceStore::TemplateIn(std::string_view folder, std::string_view name) {
  auto known = _impl->templatesIn.find(folder);
  if (known == _impl->templatesIn.end()) {
    Impl::TemplatePaths paths;
    for (const std::string& file : ListAll(folder)) {
      const TemplateFile* templates = _impl->FileOfTemplates(file);
      if (!templates) continue;
      const std::vector<std::string> inFile = templates->Names();
      // A file without named templates is one itself: "ui/menu" is entered as "menu".
      if (inFile.empty()) paths.emplace(file.substr(file.rfind('/') + 1), file);
      // An existing name isn't overwritten, so of several templates with the same name the first
      // in the sorted list of files counts.
      for (const std::string& inner : inFile) paths.emplace(inner, file + "/" + inner);
    }
    known = _impl->templatesIn.emplace(folder, std::move(paths)).first;
  }
  const auto found = known->second.find(name);
  return found == known->second.end() ? std::string() : found->second;
}

// Hands the template over to the caller instead of lending it. The next request for the path has
// to build it again.
std::unique_ptr<Object> ResourceStore::TakeTemplate(std::string_view path) {
  if (!Template(path)) return nullptr;
  // The entry is there for certain, as Template has just found or added it.
  return std::move(_impl->templates.extract(std::string(path)).mapped());
}

// ---- Pictures

void ResourceStore::Impl::ReadAtlas(const fs::path& file) {
  // Each atlas counts its pages from 0, but they share one list: after 3 earlier pages, page 1 of
  // this file becomes 4.
  const std::size_t firstPage = pages.size();
  std::vector<Vec2> sizes;
  std::ifstream stream(file);
  std::string kind;
  while (stream >> kind) {
    // A page has to be listed before its pictures, which need its size.
    if (kind == "page") {
      std::string name;
      Vec2 size;
      stream >> name >> size.x >> size.y;
      pages.emplace_back((file.parent_path() / name).string(), static_cast<int>(size.x * size.y));
      sizes.push_back(size);
      continue;
    }
    auto sprite = std::make_shared<Sprite>();
    std::size_t page = 0;
    Rect onPage;
    float scale = 1;
    Vec2 offset;  // from the upper left corner
    stream >> sprite->path >> page >> onPage.x >> onPage.y >> onPage.w >> onPage.h >> scale >>
        offset.x >> offset.y >> sprite->size.x >> sprite->size.y >> sprite->pivot.x >>
        sprite->pivot.y >> sprite->border.left >> sprite->border.top >> sprite->border.right >>
        sprite->border.bottom;
    // Pictures read before the damaged entry stay usable.
    if (!stream || page >= sizes.size()) {
      LogError("{} is damaged: build the pictures again", file.string());
      return;
    }
    // `scale` is the size on the page relative to the real one: 50 pixels at a scale of 0.5 are
    // drawn 100 wide.
    const Vec2 drawn = onPage.Size() / scale;
    sprite->page = static_cast<int>(firstPage + page);
    sprite->uv = {onPage.x / sizes[page].x, onPage.y / sizes[page].y, onPage.w / sizes[page].x,
                  onPage.h / sizes[page].y};
    // The offset counts down from the top, but `drawn` counts up from the bottom: with a height of
    // 100, an offset of 10 and 60 drawn, y is 100 - 10 - 60 = 30.
    sprite->drawn = {offset.x, sprite->size.y - offset.y - drawn.y, drawn.x, drawn.y};
    sprites.emplace(sprite->path, sprite);
  }
}

SpriteRef ResourceStore::GetSprite(std::string_view path) {
  const auto found = _impl->sprites.find(path);
  if (found != _impl->sprites.end()) return found->second;
  LogError("there is no picture \"{}\"", path);
  return nullptr;
}

std::vector<SpriteRef> ResourceStore::SpritesIn(std::string_view folder) {
  // The slash keeps "ui" from also matching "ui2/button".
  const std::string start = std::string(folder) + "/";
  std::vector<SpriteRef> found;
  // The map is sorted, so the paths with the same start lie next to each other, those in inner
  // folders included.
  for (auto at = _impl->sprites.lower_bound(start);
       at != _impl->sprites.end() && at->first.starts_with(start); ++at) {
    found.push_back(at->second);
  }
  // The map's order puts "chip_10" before "chip_2".
  std::ranges::sort(found, CountsBefore,
                    [](const SpriteRef& sprite) -> std::string_view { return sprite->path; });
  return found;
}

// Marks and queues the whole page, so the sprite's neighbours on it come along.
void ResourceStore::Impl::Want(const Sprite& sprite) {
  AtlasPage& page = PageOf(sprite);
  page.isWanted = true;
  if (readsAhead) page.Queue();
}

TextureRef ResourceStore::Page(const Sprite& sprite) {
  AtlasPage& page = _impl->PageOf(sprite);
  if (page.IsThere() || !_impl->readsAhead) return page.WholeTexture();
  // This bypasses the queue and its limit, since the picture is needed now.
  if (page.isWanted || _impl->readsUnwanted) page.BeginReading();
  if (!_impl->clear) _impl->clear = MakeTexture(1, 1);
  return _impl->clear;
}

void ResourceStore::SetReadsAhead(bool isOn) {
  _impl->readsAhead = isOn;
}

void ResourceStore::SetReadsUnwanted(bool isOn) {
  _impl->readsUnwanted = isOn;
}

void ResourceStore::LoadAhead(const Object& original) {
  for (const SpriteRef& sprite : PicturesOf(original)) _impl->Want(*sprite);
}

void ResourceStore::LoadAhead(std::string_view folder) {
  for (const SpriteRef& sprite : SpritesIn(folder)) _impl->Want(*sprite);
  const auto single = _impl->sprites.find(folder);  // `folder` may also name a single picture
  if (single != _impl->sprites.end()) _impl->Want(*single->second);
}

bool ResourceStore::IsLoading() const {
  const auto isComing = [](const AtlasPage& page) { return page.IsQueued() || page.IsOnItsWay(); };
  // Without reading ahead this is false, so that FinishLoading doesn't wait.
  return _impl->readsAhead && std::ranges::any_of(_impl->pages, isComing);
}

// Loads a few small pages at a time, or one large one: a page that is loading is in memory twice.
void ResourceStore::Impl::ReadQueuedPages() {
  constexpr int kMostPixels = 2048 * 1024, kMostPages = 6;
  const auto weight = [=](const AtlasPage& page) {
    // The lower bound allows six pages at once, however small. The upper bound lets a page above
    // the limit start too, when no other is on its way.
    return std::clamp(page.Pixels(), kMostPixels / kMostPages, kMostPixels);
  };
  int room = kMostPixels;
  // Pages started by Page count as well and can push `room` below zero; then nothing new starts.
  for (const AtlasPage& page : pages) room -= page.IsOnItsWay() ? weight(page) : 0;
  for (AtlasPage& page : pages) {
    // A page that doesn't fit is passed over, and a smaller one further on may still start.
    if (!page.IsQueued() || weight(page) > room) continue;
    room -= weight(page);
    page.BeginReading();
  }
}

// Meant to be called repeatedly, as each call does only a little work and returns.
void ResourceStore::ContinueLoading() {
  constexpr auto kMostTime = std::chrono::milliseconds(3);
  const auto start = std::chrono::steady_clock::now();
  _impl->ReadQueuedPages();
  for (AtlasPage& page : _impl->pages) {
    while (page.TakeSomeRows()) {
      // The time is checked after each step, so every call makes progress but can exceed the limit
      // by one step. The next call goes on with the remaining rows.
      if (std::chrono::steady_clock::now() - start > kMostTime) return;
    }
  }
}

void ResourceStore::FinishLoading() {
  // The pause keeps the loop from spinning while there are no rows to take.
  for (; IsLoading(); ContinueLoading()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

// Returns how opaque the sprite is at a place given as a fraction of its size, with y counting up
// from the bottom.
float ResourceStore::AlphaAt(const Sprite& sprite, Vec2 place) {
  const Vec2 at = place * sprite.size;
  // The clear margin outside `drawn` isn't on the page, where neighbouring pictures may lie
  // instead.
  if (!sprite.drawn.Contains(at)) return 0;
  AtlasPage& page = _impl->PageOf(sprite);
  // On the page, y counts down: if `drawn` reaches from 30 to 90, a height of 75 lies (90 - 75) /
  // 60 = 0.25 of the way down.
  return page.Alpha().At(
      {sprite.uv.x + (at.x - sprite.drawn.x) / sprite.drawn.w * sprite.uv.w,
       sprite.uv.y + (sprite.drawn.Top() - at.y) / sprite.drawn.h * sprite.uv.h});
}

// ---- Sounds and streaming

SoundRef ResourceStore::Sound(std::string_view path) {
  const auto known = _impl->sounds.find(path);
  if (known != _impl->sounds.end()) return known->second;
  SoundRef sound;
  const fs::path file = _impl->content / (std::string(path) + ".ogg");
  if (IsSafePath(path) && IsFile(file)) {
    sound = LoadSound(file.string(), std::string(path));
  } else {
    LogError("there is no sound \"{}\"", path);
  }
  // A missing sound is stored as null, so its message isn't logged at each attempt to play it.
  _impl->sounds.emplace(path, sound);
  return sound;
}

// Returns an empty string for a refused path, but doesn't check whether the file exists. The path
// needs its ending.
std::string ResourceStore::StreamingPath(std::string_view path) const {
  return IsSafePath(path) ? (_impl->content / "Streaming" / path).string() : std::string();
}

std::optional<std::string> ResourceStore::StreamingFile(std::string_view path) const {
  const std::string file = StreamingPath(path);
  return file.empty() ? std::nullopt : ReadFile(file);
}

// ---- Memory

void ResourceStore::ForgetWantedPictures() {
  // Unloads nothing yet. Calling LoadAhead next and then ReleaseUnwantedPictures keeps the pages
  // that are needed both before and after a change.
  for (AtlasPage& page : _impl->pages) page.isWanted = false;
}

void ResourceStore::ReleaseUnwantedPictures() {
  for (AtlasPage& page : _impl->pages) {
    if (!page.isWanted) page.Release();
  }
}

// Pages go as a whole, even if other objects still show pictures from them; such pages have to be
// read again.
void ResourceStore::ReleasePicturesOf(const Object& shown) {
  for (const SpriteRef& sprite : PicturesOf(shown)) {
    _impl->PageOf(*sprite).isWanted = false;
    _impl->PageOf(*sprite).Release();
  }
}

// Frees what nobody outside the store holds. Pointers from Template must not be used afterwards.
void ResourceStore::ReleaseUnused() {
  _impl->templates.clear();  // they hold pictures and sounds; the next use reads them again
  std::vector<bool> used(_impl->pages.size());
  for (const auto& [path, sprite] : _impl->sprites) {
    // One use is the map's own entry. A single sprite held elsewhere keeps its whole page.
    if (sprite.use_count() > 1) used[static_cast<std::size_t>(sprite->page)] = true;
  }
  for (std::size_t i = 0; i < used.size(); ++i) {
    if (!used[i] && !_impl->pages[i].isWanted) _impl->pages[i].Release();
  }
  _impl->clear.reset();
  // Missing sounds, stored as null, have a count of 0 and go too, so they are looked for again.
  std::erase_if(_impl->sounds, [](const auto& entry) { return entry.second.use_count() <= 1; });
  std::erase_if(_impl->data, [](const auto& entry) { return entry.second.data.use_count() <= 1; });
}

// ---- As fields

bool FieldType<SpriteRef>::FromText(SpriteRef& value, std::string_view text) {
  // An empty text means no picture and isn't reported as missing.
  value = text.empty() ? nullptr : Resources().GetSprite(text);
  return true;  // GetSprite logs a missing picture
}
void FieldType<SpriteRef>::FromJson(SpriteRef& value, const JsonValue& json) {
  // A value of another kind leaves the field as it was.
  if (json.IsString()) FromText(value, json.String());
}
void FieldType<SpriteRef>::ToJson(const SpriteRef& value, JsonWriter& json) {
  // No picture is written as an empty string, which FromText turns back into null.
  json.String(value ? value->path : std::string_view());
}

bool FieldType<SoundRef>::FromText(SoundRef& value, std::string_view text) {
  value = text.empty() ? nullptr : Resources().Sound(text);
  // A missing sound counts as read, too: Sound has logged it, and the value is null.
  return true;
}
void FieldType<SoundRef>::FromJson(SoundRef& value, const JsonValue& json) {
  if (json.IsString()) FromText(value, json.String());
}
void FieldType<SoundRef>::ToJson(const SoundRef& value, JsonWriter& json) {
  json.String(value ? value->Path() : std::string_view());
}
